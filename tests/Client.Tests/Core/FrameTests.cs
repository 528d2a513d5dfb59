/*
 * Checks code that depends on the passing of frames: countdowns, the detected frame rate and the
 * one-time measurement of the machine. Step advances by frames, while Clock.Run and Clock.Step
 * advance by seconds, so a test chooses whichever its subject counts in.
 */
namespace Client.Tests;

public sealed class FrameTests : ClientTest
{
    [Fact]
    public void CountdownsFireInTheirFrameUnlessCancelledOrOrphaned()
    {
        var start = Time.Frame;
        var fired = new List<string>();
        Action Note(string name) => () => fired.Add($"{name} {Time.Frame - start}");
        var owner = new SceneObject("owner").Add<ViewBinder>();
        // The failure is collected as the one exception below and must not stop the other
        // countdowns.
        FrameCountDown.Register(1, () => throw new TimeoutException());
        FrameCountDown.Register(3, Note("three"));
        // A count below zero fires in the next frame, and the one registered during it waits a
        // further frame, hence "nested 2".
        FrameCountDown.Register(-5, () => FrameCountDown.Register(1, Note("nested")));
        FrameCountDown.Register(1, Note("cancelled")).Cancel();
        FrameCountDown.Register(2, Note("orphan"), owner);

        Step();
        // The owner goes after frame 1, just before its countdown would fire in frame 2.
        owner.Destroy();
        Step(4);

        Assert.Equal(["nested 2", "three 3"], fired);
        Assert.Single(TakeExceptions());
    }

    [Fact]
    public void TheDetectedRateIsValidAfterOneWindowAndStaysWhenSuspended()
    {
        var detector = new SceneObject("detector").Add<DetectionFPS>();
        Clock.Run(1);
        // Restore starts a window of half a second, so the second before it does not count: 0.4 is
        // too short and 0.6 is enough.
        detector.Restore(0.5f);
        Clock.Run(0.4);
        Assert.False(detector.isVaild);

        Clock.Run(0.2);
        detector.Suspend();
        // Frames of 0.05 seconds are 20 per second. The suspended frameRate keeps its 60, while
        // ExactFrameRate goes on following.
        for (var frame = 0; frame < 20; frame++)
            Clock.Step(0.05);

        Assert.True(detector.isVaild);
        Assert.Equal(60, detector.frameRate, 0.1);
        Assert.Equal(20, detector.ExactFrameRate, 0.1);
    }

    [Fact]
    public void TheMachineIsMeasuredOnTheFirstStartOnly()
    {
        // A score that is already stored would make the first tester skip the measurement too.
        Preferences.Delete(PerformanceTester.ScoreKey);
        var first = new SceneObject("first").Add<PerformanceTester>();
        StepUntil(() => Preferences.Has(PerformanceTester.ScoreKey));
        var second = new SceneObject("second").Add<PerformanceTester>();
        Step();

        Assert.InRange(Preferences.GetFloat(PerformanceTester.ScoreKey), 0.001f, float.MaxValue);
        Assert.True(second.IsDestroyed);
        Assert.Equal(300, first.Score(cpuMilliseconds: 25, GPUaverageTime: 100, GPUaverageCount: 4000));
    }
}
