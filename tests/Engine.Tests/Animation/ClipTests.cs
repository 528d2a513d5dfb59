/*
 * Plays short clips written as text on a small scene, a root with one child named a, and reads the
 * outcome from a recording component on the root. The shared text is parsed afresh for each test,
 * AddAnimator attaches a player and poses it, and Run steps the clock in tenths of a second.
 * Assertions then compare Probe and the child with values worked out from the keys. Clips reach
 * Probe and StateReporter by name in text, so renaming a member there means changing the clip
 * texts too. Some tests parse small texts of their own for one rule each.
 */
namespace Engine.Tests;

public class ClipTests : AnimationTest
{
    /// <summary>
    /// Each clip lasts one second at speed 1, the time of its last key. The end event is written
    /// before the start event, yet notes must arrive by time, and gone names no child, which must
    /// not disturb the other tracks.
    /// </summary>
    private const string Text = """
        # The first is the default.
        clip Open
          .      Probe.Level    0: 0, 1: 10
          a      scale          0: 0 0, 1: 2 4
          a      active         0: false, 0.5: true
          .      Probe.Tint.a   0: 0, 1: 1
          gone   position       0: 0, 1: 1
          event 1 Note end
          event 0 Note start

        clip Spin loop when=action:2
          a      rotation.z     0: 0, 1: 360
          event 0.5 Tick

        clip Hit speed=2 next=Spin
          .      Probe.Level    0: 50, 1: 60
        """;

    private readonly ClipSet _clips = ClipSet.Parse(Text);
    private readonly SceneObject _root;
    private readonly SceneObject _child;
    private readonly Probe _probe;

    public ClipTests()
    {
        // Names such as Probe must be registered before a clip is played. Field initializers run
        // before this body, so Text is already parsed here, while the clip with a StateReporter
        // line is parsed later, inside its test.
        TemplateTypes.RegisterNeighboursOf<ClipTests>();
        _root = new SceneObject("root");
        _child = new SceneObject("a", _root);
        _probe = _root.Add<Probe>();
    }

    [Fact]
    public void TheDefaultStatePosesSendsItsEventsAndHoldsItsLastFrame()
    {
        // AddAnimator has already posed time 0, so the child is inactive before any frame has run.
        AddAnimator();
        Assert.False(_child.Active);
        Run(0.6);
        Assert.Equal(6, _probe.Level, 1e-3);
        Assert.Equal(0.6, _probe.Tint.A, 1e-3);
        // Only the alpha of Tint is animated; setting it to 1 for the comparison shows that red,
        // green and blue kept their values.
        Assert.Equal((true, Color.Red), (_child.Active, _probe.Tint.WithAlpha(1)));

        Run(0.4);
        Assert.Equal(["start", "end"], _probe.Notes);
        // The finished state goes on writing its last pose, so this -1 is overwritten with 10, but
        // its two events are not sent again. Scale gives two numbers, which leaves Z at 1.
        _probe.Level = -1;
        Run(2);
        Assert.Equal((10, new Vector3(2, 4, 1), 2), (_probe.Level, _child.LocalScale, _probe.Notes.Count));
    }

    [Fact]
    public void WhatTheLateUpdateBringsIsPosedBeforeItIsDrawn()
    {
        // The animator is added during the late update of the only frame that runs, and nobody
        // calls Advance here, so the inactive child proves that it was posed within that same
        // frame.
        _root.Add(new Latecomer { Clips = _clips });
        Run(0.1);
        Assert.False(_child.Active);
    }

    [Fact]
    public void PlayRestartsOnlyWhenGivenATime()
    {
        var animator = AddAnimator();
        Run(0.5);
        // Without a time, playing the current state changes nothing, and an unknown name is
        // ignored, so the time stays at 0.5.
        animator.Play("Open");
        animator.Play("Unknown");
        Assert.Equal(0.5, animator.NormalizedTime, 1e-3);

        // The restart at 0.2 plus one frame gives 0.3 and so level 3. The event at 0 lies before
        // the new start and is not sent a second time.
        animator.Play("Open", 0, 0.2f);
        Run(0.1);
        Assert.Equal(3, _probe.Level, 1e-3);
        Assert.Equal(["start"], _probe.Notes);
    }

    [Fact]
    public void SpeedsMultiplyAndTheSuccessorLoops()
    {
        var animator = AddAnimator();
        animator.Play("Hit");
        // Hit has speed 2, and 2 times 0.5 is 1, so it takes a full second and is still current
        // after 0.9.
        animator.Speed = 0.5f;
        Run(0.9);
        Assert.Equal("Hit", animator.CurrentState!.Name);

        Run(0.1);
        animator.Speed = 1;
        // Two and a half rounds of Spin end at 180 degrees and pass the event at 0.5 three times.
        // Spin has no track for Level, so the 60 that Hit left behind remains.
        Run(2.5);
        Assert.Equal(("Spin", 60, 3), (animator.CurrentState.Name, _probe.Level, _probe.Ticks));
        Assert.Equal(180, _child.LocalAngles.Z, 0.01);
    }

    [Theory]
    [InlineData(false, true, "Open")]
    [InlineData(false, false, "Open")]
    [InlineData(true, true, "Spin")]
    public void ReactivationReturnsToTheDefaultUnlessKept(bool keep, bool enabledMeanwhile, string expected)
    {
        var animator = AddAnimator();
        animator.KeepState = keep;
        // Spin has the condition action:2, so this makes the animator leave Open. A kept state
        // goes on from 0.3 to 0.4; otherwise Open stands at 0 after the frame, and the old integer
        // does not lead back to Spin.
        animator.SetInteger("action", 2);
        Run(0.3);
        // The reset must happen even if the animator is disabled while its object is switched off
        // and on.
        animator.Enabled = enabledMeanwhile;
        _root.SetActive(false);
        _root.SetActive(true);
        animator.Enabled = true;
        Run(0.1);
        Assert.Equal(expected, animator.CurrentState!.Name);
        Assert.Equal(keep ? 0.4 : 0, animator.NormalizedTime, 1e-3);
    }

    [Fact]
    public void ADisabledAnimatorLeavesThePoseAndGoesOnFromThere()
    {
        var animator = AddAnimator();
        Run(0.3);
        animator.Enabled = false;
        Run(1);
        Assert.Equal(3, _probe.Level, 1e-3);
        // The second spent disabled does not count: the time goes on from 0.3 to 0.4, which gives
        // level 4.
        animator.Enabled = true;
        Run(0.1);
        Assert.Equal(4, _probe.Level, 1e-3);
    }

    [Fact]
    public void BehavioursAreToldOfTheirState()
    {
        var clips = ClipSet.Parse("clip A length=0.2 next=B\nbehaviour StateReporter label=\"a b\"\nclip B");
        var animator = _root.Add(new Animator { Clips = clips });
        // A lasts 0.2, so frames of 0.1 report 0.0, 0.5 and 1.0 before the exit. B has no
        // behaviour and adds no notes.
        Run(0.5);
        Assert.Equal(["enter a b", "0.0", "0.5", "1.0", "exit"], _probe.Notes);
        Assert.Equal("B", animator.CurrentState!.Name);
    }

    [Fact]
    public void AStateIsPlayedByItsNameAndMeasuredByThatOfItsClip()
    {
        var animator = _root.Add(new Animator { Clips = ClipSet.Parse("clip Rest\nclip Leaving state=Close length=0.5") });
        animator.Play("Close");
        // Play looks for the state name Close, while GetClipLength looks for the clip name Leaving
        // and answers 0 for a name it does not find.
        Assert.Equal(("Close", 0.5f, 0f), (animator.CurrentState!.Name, animator.GetClipLength("Leaving"), animator.GetClipLength("Close")));
    }

    [Fact]
    public void TheClipPlayerLetsGoAtTheEnd()
    {
        var player = _root.Add<Animation>();
        // The clip is added under the name Show, so its own name Open is unknown to this player
        // and Play returns false. Sample poses without starting to play.
        player.AddClip(_clips.Clips[0], "Show");
        player.Sample("Show", 0.7f);
        Assert.Equal(7, _probe.Level, 1e-3);
        Assert.False(player.IsPlaying || player.Play("Open"));

        Assert.True(player.Play("Show"));
        Run(0.9);
        Assert.True(player.IsPlaying);
        Run(0.1);
        Assert.Equal((false, 10), (player.IsPlaying, _probe.Level));
        // Unlike the animator, this player stops writing once it has ended, so the -1 stays.
        _probe.Level = -1;
        Run(0.1);
        Assert.Equal(-1, _probe.Level);
    }

    [Fact]
    public void NoSignalFollowsAStopEvenInTheSameFrame()
    {
        // Both events fall within one frame of 0.1, so a stop in the handler of First has to
        // suppress Tick and the finish in the middle of that frame.
        var timeline = _root.Add(new Timeline { Clip = ClipSet.Parse("clip T\nevent 0.01 First\nevent 0.02 Tick").Clips[0] });
        timeline.Signalled += _probe.Notes.Add;
        timeline.Finished += () => _probe.Notes.Add("finished");
        timeline.Play();
        Run(0.2);
        // This handler is added after Notes.Add, so the second First is still noted before the
        // stop.
        timeline.Signalled += _ => timeline.Stop();
        timeline.Play();
        Run(0.2);
        Assert.Equal(["First", "Tick", "finished", "First"], _probe.Notes);
        Assert.Equal(1, _probe.Ticks);
    }

    [Fact]
    public void AFaultyTrackIsReportedAndTheOthersPlay()
    {
        // The misspelt member must stay misspelt: it has to match nothing on Probe. Three frames
        // run, yet only one message may be logged.
        _root.Add(new Animator { Clips = ClipSet.Parse("clip A\n. Probe.Levle 1\n. Probe.Level 4") });
        Run(0.3);
        Assert.Contains("Levle", Assert.Single(Logged));
        Assert.Equal(4, _probe.Level);
    }

    /// <summary>
    /// Blank lines count, as the second case shows, and an unknown successor is reported at the
    /// clip that names it, not at the end of the text.
    /// </summary>
    [Theory]
    [InlineData(". scale 0: 1", 1)]
    [InlineData("clip A\n\n. scael 0: 1", 3)]
    [InlineData("clip A\nclip B next=C\nclip D", 2)]
    [InlineData("clip A\nclip A", 2)]
    [InlineData("clip A\nbehaviour Nobody", 2)]
    public void ErrorsNameFileAndLine(string text, int line) =>
        Assert.StartsWith($"w.anim({line})", Assert.Throws<FormatException>(() => ClipSet.Parse(text, "w.anim")).Message);

    [Fact]
    public void PlayingAllocatesNothing()
    {
        AddAnimator().Play("Spin");
        // At speed 0.01 a clip of one second needs 100 seconds, so it cannot end within the ten
        // seconds that are run.
        _root.Add(new Animation { Clips = _clips, Speed = 0.01f });
        Tween.LocalMoveX(_root, 1, 1).PingPong();
        AssertFramesAllocateNothing();
    }

    private Animator AddAnimator()
    {
        var animator = _root.Add(new Animator { Clips = _clips });
        // Advancing by 0 applies the first pose at once without using up any time, so a following
        // Run(0.5) ends at exactly 0.5.
        animator.Advance(0);
        return animator;
    }

    private sealed class Latecomer : Component
    {
        public ClipSet? Clips { get; init; }

        protected internal override void OnLateUpdate()
        {
            // The late update comes every frame, so the check keeps it from adding a second
            // animator.
            if (Get<Animator>() == null)
                Object.Add(new Animator { Clips = Clips });
        }
    }

    /// <summary>
    /// Covers the kinds of member that a clip can reach: a field, one channel of a struct property,
    /// a method with a text argument and a private method without one.
    /// </summary>
    internal sealed class Probe : Component
    {
        public float Level;

        public Color Tint { get; set; } = Color.Red;

        public List<string> Notes { get; } = [];

        public int Ticks { get; private set; }

        public void Note(string text) => Notes.Add(text);

        private void Tick() => Ticks++;
    }
}

/// <summary>Stands outside the tests' class, where clip files can name it.</summary>
internal sealed class StateReporter : StateBehaviour
{
    public string Label { get; set; } = "";

    public override void OnEnter(Animator animator, AnimatorState state) => animator.Get<ClipTests.Probe>()!.Note($"enter {Label}");

    public override void OnUpdate(Animator animator, AnimatorState state, float normalizedTime) =>
        animator.Get<ClipTests.Probe>()!.Note($"{normalizedTime:0.0}");

    public override void OnExit(Animator animator, AnimatorState state) => animator.Get<ClipTests.Probe>()!.Note("exit");
}
