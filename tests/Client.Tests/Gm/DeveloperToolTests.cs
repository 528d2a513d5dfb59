using System.Text;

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

        Assert.True(Net.MPassword.Length > 8);
        Assert.InRange(RecordFile.Read(recorder.filePath).Count, 20, int.MaxValue);
        Assert.DoesNotContain(Net.MPassword, Encoding.Latin1.GetString(File.ReadAllBytes(recorder.filePath)), StringComparison.Ordinal);
        Assert.DoesNotContain(Logged, line => line.Contains(Net.MPassword, StringComparison.Ordinal));
    }

    [Fact]
    public void Twenty_visits_to_its_windows_and_panels_leave_no_objects_and_no_timers()
    {
        StartInGame();
        Visit();
        var before = Census;

        for (var i = 0; i < 20; i++)
            Visit();

        Assert.Equal(before, Census);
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
        GlobalBehaviourManger.Instance.RemoveGlobalMediator(TroopLineMediator.NameMediator);
        Step(60);
    }
}
