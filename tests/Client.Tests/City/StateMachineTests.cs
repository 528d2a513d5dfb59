/*
 * Checks nested state machines by the order in which their states record entering, leaving and
 * manual steps. Machine runs Outer and Away, while Outer runs a machine of its own with First and
 * Leaving. The hooks write to one static list, which the constructor empties because xUnit builds
 * a new instance for each test.
 */
namespace Client.Tests;

public class StateMachineTests : ClientTest
{
    private static readonly List<string> s_calls = [];

    public StateMachineTests() => s_calls.Clear();

    /// <summary>
    /// Leaving switches the outer machine while the inner change is still running, so it must be
    /// left before Away is entered. Going back enters Outer afresh, at its initial First.
    /// </summary>
    [Fact]
    public void An_inner_state_leaves_its_hierarchy_within_its_own_hook_and_the_hierarchy_begins_anew()
    {
        var machine = new SceneObject("machine").Add<Machine>();
        Step(2);
        var inner = machine.Fsm.GetState<Outer>().Fsm;

        inner.ChangeState<Leaving>();
        Assert.True(machine.Fsm.IsCurrentState<Away>());
        machine.Fsm.GoToPreviousState();

        Assert.Equal(["+First", "-First", "+Leaving", "-Leaving", "+Away", "-Away", "+First"], s_calls);
    }

    /// <summary>
    /// First belongs to Outer's machine, not to this one, so the request is logged and nothing is
    /// left.
    /// </summary>
    [Fact]
    public void A_state_that_is_not_there_changes_nothing()
    {
        var machine = new SceneObject("machine").Add<Machine>();
        Step(2);

        machine.Fsm.ChangeState<First>();

        Assert.Equal(["+First"], s_calls);
        Assert.Contains(Logged, line => line.Contains("could not be found in the state machine"));
    }

    /// <summary>
    /// The interval of 5 yields one step before the stop; 0.4 seconds then yields three, at about
    /// 0, 0.4 and 0.8. A second routine would raise the count.
    /// </summary>
    [Fact]
    public void Manual_steps_come_at_their_frequency_from_one_routine()
    {
        var machine = new SceneObject("machine").Add<Machine>();
        Step(2);

        machine.SetUpdateFrequency(5);
        machine.StopManualExecute();
        machine.SetUpdateFrequency(0.4f);
        machine.SetUpdateFrequency(0.4f);
        StepUntil(() => Time.Now > 1);

        Assert.Equal(1 + 3, s_calls.Count(call => call == "step"));
    }

    private sealed class Machine : MonoFSM
    {
        public override void AddStates()
        {
            Fsm.AddState<Outer>();
            Fsm.AddState<Away>();
            Fsm.SetInitialState<Outer>();
        }
    }

    private sealed class Outer : BHState
    {
        public override void AddStates()
        {
            Fsm.AddState<First>();
            Fsm.AddState<Leaving>();
            Fsm.SetInitialState<First>();
        }
    }

    private class Noted : BState
    {
        public override void Enter() => s_calls.Add("+" + StateName);

        public override void Exit() => s_calls.Add("-" + StateName);

        public override void ManualExecute() => s_calls.Add("step");
    }

    private sealed class First : Noted;

    private sealed class Away : Noted;

    private sealed class Leaving : Noted
    {
        public override void Enter()
        {
            base.Enter();
            SuperMachine!.Fsm.ChangeState<Away>();
        }
    }
}
