/*
 * Tests the developer tools inside a running game: the message record, the tool windows and the
 * test troops. The constructor turns developer mode on before StartInGame, which each test calls
 * first. The leak test compares a Census from before and after many visits, while the troop test
 * steps frames until a state or an opacity is reached.
 */
using System.Text;
using static Client.ENMU_FORMATION_STATE;
using static Client.ENMU_FORMATION_TYPE;

namespace Client.Tests;

public sealed class DeveloperToolTests : LoginTest
{
    public DeveloperToolTests() => GameSettings.Current.DeveloperMode = true;

    private static (int Objects, int Timers) Census =>
        (Scene.Roots.Sum(root => root.SelfAndDescendants().Count), Timer.Running);

    [Fact]
    public void Neither_the_record_nor_the_log_holds_the_key_of_the_session()
    {
        StartInGame();
        var recorder = Facade.RetrieveMediator<MessageRecordMediator>()!;
        recorder.SaveToFile();

        // Guards for the checks below: they would prove little with a very short key or a record
        // that holds hardly anything.
        Assert.True(Net.MPassword.Length > 8);
        Assert.InRange(RecordFile.Read(recorder.filePath).Count, 20, int.MaxValue);
        // Latin-1 turns each byte into one character, so a binary file can be searched for the key
        // as text.
        Assert.DoesNotContain(Net.MPassword, Encoding.Latin1.GetString(File.ReadAllBytes(recorder.filePath)), StringComparison.Ordinal);
        Assert.DoesNotContain(Logged, line => line.Contains(Net.MPassword, StringComparison.Ordinal));
    }

    [Fact]
    public void Twenty_visits_to_its_windows_and_panels_leave_no_objects_and_no_timers()
    {
        StartInGame();

        // By then the greetings of a login have gone.
        Step(900);
        // The first visit creates what is made once and then kept, so it must come before the
        // count.
        Visit();
        var before = Census;

        for (var i = 0; i < 20; i++)
            Visit();

        var after = Census;
        Assert.Equal(before.Objects, after.Objects);
        // Timers may be fewer, since some that ran at the first count can have ended by now.
        Assert.InRange(after.Timers, 0, before.Timers);
    }

    [Fact]
    public void The_test_troops_walk_fight_fade_and_fall()
    {
        StartInGame();
        var troop = MakeFirst();
        var start = troop.Object.Position;

        TestTroops.Move(new Vector2(0, 3));
        Step(30);
        Assert.Equal(MOVE, troop.State);
        Assert.InRange(Vector3.Distance(start, troop.Object.Position), 1, 8);

        TestTroops.Fight(Vector2.Zero, 0.001f, 1.2f, times: 2);
        Assert.Equal(FIGHT, troop.State);

        troop.FadeOut();
        StepUntil(() => Opacity(troop) == 0, "the troop to fade out");
        troop.FadeIn();
        StepUntil(() => Opacity(troop) == 1, "the troop to fade in");

        // Five losses leave the troop fighting; the sixth kills it.
        for (var i = 0; i < 5; i++)
            TestTroops.Thin();
        Assert.Equal(FIGHT, troop.State);
        TestTroops.Thin();
        Assert.Equal(DEAD, troop.State);

        troop = MakeFirst();
        TestTroops.CreateFormationTwo(COMMON, () => TestTroops.CreateAttackFormation());
        StepUntil(() => troop.State == MOVE, "the troop to set out");
        StepUntil(() => troop.State == FIGHT && TestTroops.m_FormationTwo!.State == FIGHT, "the two to fight");
    }

    /// <summary>
    /// The highest alpha among the troop's figures, so 0 means that each has faded. Without figures
    /// it is -1, which matches neither 0 nor 1 and keeps StepUntil waiting.
    /// </summary>
    private static float Opacity(Troop troop) =>
        troop.Object.GetAllInChildren<SpriteAniBase>().Select(figure => figure.Get<SpriteRenderer>()!.Color.A).DefaultIfEmpty(-1).Max();

    private Troop MakeFirst()
    {
        TestTroops.CreateFormation(COMMON);
        StepUntil(() => TestTroops.m_Formation.Exists(), "the first troop");
        Step(60);
        return TestTroops.m_Formation!;
    }

    private void Visit()
    {
        foreach (var window in new[] { UI.s_gameTool, UI.s_gameToolViewParticleDebug, UI.s_testUICompoment, UI.s_listView })
        {
            window.Show();
            WaitFor(window);
            window.Close();
            WaitUntilClosed(window);
        }

        var inspector = GlobalBehaviourManger.Instance.AddGlobalMeditor<TroopLineMediator>();
        inspector.ShowUI(true);
        inspector.ShowTroopLine("");
        Step(2);
        // Removed by name, as the inspector is a global mediator and not a window that Close would
        // end; the steps after it let its objects go before the next count.
        GlobalBehaviourManger.Instance.RemoveGlobalMediator(TroopLineMediator.NameMediator);
        Step(60);
    }
}
