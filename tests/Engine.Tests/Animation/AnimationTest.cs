namespace Engine.Tests;

/// <summary>Runs the engine in frames of a tenth of a second, so that expected values are round.</summary>
public abstract class AnimationTest : EngineTest
{
    private const double FrameSeconds = 0.1;

    protected void Run(double seconds)
    {
        for (var frames = Math.Round(seconds / FrameSeconds); frames > 0; frames--)
            Clock.Step(FrameSeconds);
    }

    protected void AssertFramesAllocateNothing()
    {
        Run(5);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Run(5);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
