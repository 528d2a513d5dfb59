namespace Engine.Tests;

/// <summary>Gives a test an empty engine on a clock of its own, and fails it if an exception was logged that it did not expect.</summary>
public abstract class EngineTest : IDisposable
{
    private readonly List<string> _exceptions = [];

    protected EngineTest()
    {
        GameLoop.Reset(Clock);
        Dice.Seed(1);
        AppFolders.Use(Tables.ContentFolder.Find());
        Log.Output = null;
        Log.Filter = LogKind.Log;
        Log.Written += Record;
    }

    protected ManualClock Clock { get; } = new();

    /// <summary>Every message logged since the test began, exceptions excepted.</summary>
    protected List<string> Logged { get; } = [];

    public virtual void Dispose()
    {
        GameLoop.Reset(Clock);
        Log.Written -= Record;
        Assert.True(_exceptions.Count == 0, string.Join('\n', _exceptions));
    }

    protected void Step(int frames = 1)
    {
        for (; frames > 0; frames--)
            Clock.Step();
    }

    /// <summary>The exceptions logged so far, which now count as expected.</summary>
    protected string[] TakeExceptions()
    {
        string[] taken = [.. _exceptions];
        _exceptions.Clear();
        return taken;
    }

    private void Record(string message, string stackTrace, LogKind kind)
    {
        lock (Logged)
        {
            if (kind == LogKind.Exception)
                _exceptions.Add(stackTrace);
            else
                Logged.Add(message);
        }
    }
}
