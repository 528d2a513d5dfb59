/*
 * Checks timers, routines and main-thread posts frame by frame. Step and Clock.Step drive the
 * time, and the callbacks made by Note write to _calls, whose order is then compared. Nothing
 * fires between steps except the first part of a routine, which runs inside StartRoutine.
 */
using System.Collections;

namespace Engine.Tests;

public sealed class TimerTests : EngineTest
{
    private readonly List<string> _calls = [];

    [Fact]
    public void A_timer_started_in_a_frame_first_ticks_in_the_next()
    {
        Timer.Start(0, () => Timer.Start(0, Note("inner")));
        Step();
        Assert.Empty(_calls);
        Step(3);
        Assert.Equal(["inner"], _calls);
    }

    [Fact]
    public void A_loop_updates_every_frame_and_completes_at_most_once_in_one()
    {
        Timer.Start(1, Note("done"), elapsed => _calls.Add($"{elapsed:0.0}"), looped: true);
        // The frame of 5 s caps elapsed at the length of 1 and completes once. The excess is
        // dropped, so the next frame starts from zero and shows 0.7, and 0.3 more completes the
        // second round.
        foreach (var frame in (double[])[0.5, 5, 0.7, 0.3])
            Clock.Step(frame);
        Assert.Equal(["0.5", "1.0", "done", "0.7", "1.0", "done"], _calls);
    }

    [Fact]
    public void Timers_due_together_fire_by_due_time_then_age_and_can_cancel_each_other()
    {
        var last = Timer.Start(3, Note("cancelled"));
        Timer.Start(2, Note("older"));
        // The combined delegate notes its call and then cancels last, which is due in the same
        // frame but comes later in the order.
        Timer.Start(2, Note("younger") + last.Cancel);
        Timer.Start(1, Note("soonest"));
        Clock.Step(4);
        Assert.Equal(["soonest", "older", "younger"], _calls);
    }

    [Fact]
    public void Scale_pause_and_owners_decide_which_timers_fire()
    {
        Time.Scale = 0.5f;
        var gone = new SceneObject("gone");
        Timer.Start(1, Note("game"));
        Timer.Start(1, Note("real"), realTime: true);
        Timer.Start(0, Note("hidden"), owner: new SceneObject("hidden") { Active = false });
        Timer.Start(0, Note("gone"), owner: gone);
        var paused = Timer.Start(1.5, Note("paused"), realTime: true);
        gone.Destroy();

        Clock.Step(1);
        paused.Pause();
        // Thirty days make about 2.6 million seconds, where a float moves in steps of 0.25. The
        // paused timer must still tell 1.49 from 1.5 after that. The game timer, at half speed,
        // also comes due in this step.
        Clock.Step(86400 * 30);
        paused.Resume();
        Clock.Step(0.49);
        Assert.Equal(["hidden", "real", "game"], _calls);
        Clock.Step(0.01);
        Assert.True(paused.IsCompleted);
    }

    [Fact]
    public void A_routine_runs_at_once_up_to_its_first_wait_and_does_not_resume_after_deactivation()
    {
        var host = new SceneObject("host").Add(new Probe("host", []));
        var routine = host.StartRoutine(Steps())!;
        Assert.Equal(["begun"], _calls);
        Clock.Step(0.9);
        Assert.Single(_calls);
        Clock.Step(0.1);

        // Deactivation ends the routine for good: "resumed" never appears, and the refused second
        // start adds no other "begun".
        host.Object.Active = false;
        Assert.Null(host.StartRoutine(Steps()));
        host.Object.Active = true;
        Step(3);
        Assert.Equal(["begun", "waited"], _calls);
        Assert.True(routine.IsDone);

        IEnumerator Steps()
        {
            _calls.Add("begun");
            yield return Wait.Seconds(1);
            _calls.Add("waited");
            yield return null;
            _calls.Add("resumed");
        }
    }

    [Fact]
    public void The_main_thread_runs_one_paced_action_a_frame_and_resumes_awaits()
    {
        var answer = new TaskCompletionSource();
        // No managed thread has the id 0, so the last check fails if the code after the await
        // never ran.
        var thread = 0;
        MainThread.PostPaced(async () =>
        {
            await answer.Task;
            thread = Environment.CurrentManagedThreadId;
        });
        MainThread.PostPaced(Note("second"));
        Step();
        Assert.Empty(_calls);

        // The result is set on another thread, yet the code after the await has to run in the next
        // Step on this one. Join makes sure that the result is there by then.
        var worker = new Thread(answer.SetResult);
        worker.Start();
        worker.Join();
        Step();
        Assert.Equal(["second"], _calls);
        Assert.Equal(Environment.CurrentManagedThreadId, thread);
    }

    private Action Note(string call) => () => _calls.Add(call);
}
