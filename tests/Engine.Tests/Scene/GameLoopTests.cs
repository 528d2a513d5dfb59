/*
 * Checks that the frame loop and what hangs on it (timers, log, workers, requests, debug panels)
 * survive failures, stop when told to and run without allocating. Tests set something going,
 * advance frames or the clock by hand, and then look at counters, at TakeExceptions or at the
 * thread's allocated bytes. Much of the state is static, so whatever a test hooks up outlives it
 * unless it is taken off again.
 */
using Engine.UI;

namespace Engine.Tests;

public sealed class GameLoopTests : UITest
{
    [Fact]
    public void A_failing_listener_of_the_log_does_not_end_the_frame()
    {
        var fired = false;
        Timer.Start(0, () => throw new InvalidOperationException("first"));
        // This timer comes after the throwing one, so it fires only if neither the failure nor the
        // failing listener has ended the frame.
        Timer.Start(0, () => fired = true);
        Log.Written += Fail;
        try
        {
            Step();
        }
        finally
        {
            Log.Written -= Fail;
        }

        Assert.True(fired);
        // Only the timer's exception is counted; the listener's own must not add a second.
        Assert.Single(TakeExceptions());

        static void Fail(string message, string stackTrace, LogKind kind) => throw new IOException("The disk is full.");
    }

    [Fact]
    public void A_parallel_loop_has_ended_when_its_failure_arrives()
    {
        var running = 0;
        Assert.Throws<AggregateException>(() => Workers.For(8, step =>
        {
            if (step == 0)
                throw new InvalidOperationException();

            Interlocked.Increment(ref running);
            Thread.Sleep(20);
            Interlocked.Decrement(ref running);
        }));

        // Step 0 fails at once while others may still sleep. Zero here means that For waited for
        // them before it threw.
        Assert.Equal(0, running);
    }

    [Fact]
    public void A_debug_button_that_throws_does_so_once_for_its_click()
    {
        new SceneObject("panel").Add<FaultyPanel>();
        // The panel runs for two frames before the tap, and three follow it, so a click that was
        // not used up would throw again.
        Step(2);
        Tap(100, Screen.Height - 20);
        Step(3);

        Assert.Single(TakeExceptions());
    }

    [Fact]
    public void Cancelling_all_timers_spares_repeated_calls_and_delayed_destroys()
    {
        var (calls, effect) = (0, new SceneObject("effect"));
        // The repeated call comes at 0.1 and 0.3, which makes 2 by 0.4. A surviving timer would
        // add 100, and a surviving repeat would go on counting in the second run.
        Canvas.Repeat(() => calls++, 0.1, 0.2);
        effect.DestroyAfter(0.2);
        Timer.Start(0.1, () => calls += 100);
        Timer.CancelAll();
        Clock.Run(0.4);
        Canvas.CancelRepeat();
        Clock.Run(0.4);

        Assert.Equal((2, true), (calls, effect.IsMissing()));
    }

    [Fact]
    public void A_reset_leaves_nothing_of_the_run_before()
    {
        var answered = false;
        (Time.TargetFrameRate, Screen.KeepAwake, Device.Clipboard) = (30, true, "secret");
        // Port 0 lets the system choose a free one. Nothing accepts the connection, so the first
        // request is still open when the reset comes.
        using var server = new System.Net.Sockets.TcpListener(System.Net.IPAddress.Loopback, 0);
        server.Start();
        WebRequest.Get($"http://{server.LocalEndpoint}/").Send(_ => answered = true);
        GameLoop.Reset(Clock);

        // A request that is made later and fails the same way tells when the first would have been answered.
        var isOver = false;
        // Read before Stop, because a stopped listener no longer reports the port it was given.
        var address = $"http://{server.LocalEndpoint}/";
        server.Stop();
        WebRequest.Get(address).Send(_ => isOver = true);
        var driver = new ScriptDriver(Clock);
        driver.WaitUntil(() => isOver, () => "no answer");
        driver.Pause(1);

        Assert.False(answered);
        Assert.Equal((60, false, ""), (Time.TargetFrameRate, Screen.KeepAwake, Device.Clipboard));
    }

    [Fact]
    public void A_frame_allocates_nothing_while_everything_runs_on_by_itself()
    {
        var list = Plate(Root, 300, 0, 200, 200).Add(new ScrollRect());
        list.Content = Box(list.Object, 0, 0, 200, 900);
        list.Content.Object.Add<VerticalLayoutGroup>();
        var plate = Plate(Root, 0, 0, 200, 40);
        plate.Add(new InputField { textComponent = Box(plate, 0, 0, 200, 40).Object.Add<Text>(), text = "Ada" });
        var badge = Plate(list.Content.Object, 0, 0, 50, 50);
        badge.Add(new Animator { Clips = ClipSet.Parse("clip Pulse loop\n. scale 0: 1, 1: 2") });
        badge.Add(new ParticleEmitter { Rate = 20 });
        badge.Add<ParticleGraphic>();
        Tween.Fade(badge.Get<Image>()!, 0, 1).PingPong();
        Timer.Start(0, () => { }, looped: true);
        badge.Get<Image>()!.Repeat(() => { }, 0, 0);
        new SceneObject("panel").Add<FaultyPanel>();
        // The tap puts the field into text entry, so the focused state is measured too.
        Tap(20, 20);
        Assert.True(Input.TextEntry);

        // The first 300 frames let buffers grow to their lasting size; only the second 300 must be
        // free of allocations.
        RunFrames();
        var before = GC.GetAllocatedBytesForCurrentThread();
        RunFrames();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void RunFrames()
        {
            for (var frame = 0; frame < 300; frame++)
                Frame();
        }
    }

    /// <summary>
    /// Throws only in the frame in which its button reports a click; otherwise it merely draws the
    /// button.
    /// </summary>
    private sealed class FaultyPanel : DebugPanel
    {
        protected override void OnGui(DebugGui gui)
        {
            if (gui.Button("Fail"))
                throw new InvalidOperationException("The command has failed.");
        }
    }
}
