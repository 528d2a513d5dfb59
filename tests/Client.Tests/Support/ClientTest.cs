using Tables;

namespace Client.Tests;

/// <summary>
/// Gives a test an empty engine without a window, the built content, a clock stepped by hand and a data folder of its own.
/// <see cref="Boot"/> starts the real modules. A test fails if an exception was logged that it did not take.
/// </summary>
public abstract class ClientTest : IDisposable
{
    private readonly List<string> _logged = [];
    private readonly List<string> _exceptions = [];
    private int _recorders;

    protected ClientTest()
    {
        GameLoop.Reset(Clock);
        Dice.Seed(1);
        Screen.Resize(Screen.DefaultWidth, Screen.DefaultHeight);
        AppFolders.Use(ContentFolder.Find(), DataFolder);
        Preferences.SetFloat(PerformanceTester.ScoreKey, 100);
        Log.Output = null;
        Log.Filter = LogKind.Log;
        Log.Written += Record;
        Protocol.ProtocolLog.Error = Log.Error;
    }

    protected static AppFacade Facade => AppFacade.GetInstance();

    protected ManualClock Clock { get; } = new();

    /// <summary>The player's data folder, deleted after the test.</summary>
    protected string DataFolder { get; } = Directory.CreateTempSubdirectory("client-test-").FullName;

    /// <summary>Every message logged so far, exceptions excepted.</summary>
    protected string[] Logged
    {
        get
        {
            lock (_logged)
                return [.. _logged];
        }
    }

    public virtual void Dispose()
    {
        Quit();
        GameSettings.Current = null;
        Log.Written -= Record;
        Preferences.Open(null);
        Directory.Delete(DataFolder, recursive: true);
        Assert.True(_exceptions.Count == 0, string.Join('\n', _exceptions));
    }

    /// <summary>Starts the application and runs frames until every module is ready.</summary>
    /// <param name="startGame">Whether the start-up command runs too, and with it the loading window and the login.</param>
    protected ClientApp Boot(bool startGame = false)
    {
        if (!startGame)
            Facade.RemoveCommand(AppFacade.STARTUP);

        var app = Launch();
        StepUntil(() => app.mCanUpdate || app.StartFailure != null, "the modules to be ready");
        Assert.True(app.StartFailure == null, app.StartFailure);
        return app;
    }

    /// <summary>Opens the start scene; the application starts with the next frame.</summary>
    protected ClientApp Launch()
    {
        var app = ClientApp.OpenStartScene();
        app.logLevel = LogKind.Log;
        return app;
    }

    /// <summary>Ends the application as closing the window does. The data stays, so another <see cref="Boot"/> is a restart.</summary>
    protected void Quit()
    {
        GameLoop.Shutdown();
        GameLoop.Reset(Clock);
    }

    protected void Step(int frames = 1)
    {
        for (; frames > 0; frames--)
            Clock.Step();
    }

    /// <summary>Runs frames until the condition holds. Before each, the workers and the server finish what they have.</summary>
    protected void StepUntil(Func<bool> condition, string what = "the condition", double seconds = 30)
    {
        for (var frame = 0; !condition(); frame++)
        {
            if (frame > seconds * 60)
                Assert.Fail($"Waited {seconds} s for {what}. The log ends:\n{string.Join('\n', [.. Logged.TakeLast(15), .. _exceptions])}");
            Clock.Settle();
            Step();
        }
    }

    /// <summary>A list that gets every notification of these names from now on.</summary>
    protected List<Notification> Listen(params string[] names)
    {
        var heard = new List<Notification>();
        Facade.RegisterMediator(new TestMediator($"Recorder{++_recorders}", heard.Add, names));
        return heard;
    }

    /// <summary>The exceptions logged so far, those caught by guards too; they now count as expected.</summary>
    protected string[] TakeExceptions()
    {
        lock (_logged)
        {
            string[] taken = [.. _exceptions];
            _exceptions.Clear();
            return taken;
        }
    }

    private void Record(string message, string stackTrace, LogKind kind)
    {
        lock (_logged)
        {
            if (stackTrace.Length > 0)
                _exceptions.Add(stackTrace);
            else
                _logged.Add(message);
        }
    }
}
