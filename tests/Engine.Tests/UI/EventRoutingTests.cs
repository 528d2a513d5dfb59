/*
 * Feeds pointer and key input into the event system and checks which element receives which event,
 * in what order, and what becomes of a press when the pointer or the element goes away. Listen
 * records events by name and kind in _events, CountClicks counts a button's clicks, and HitsAt
 * lists what lies under a point without sending input. Several tests clear _events after the
 * press, so that the expected string covers just what follows.
 */
using Engine.UI;

namespace Engine.Tests;

public sealed class EventRoutingTests : UITest
{
    private readonly List<string> _events = [];

    [Fact]
    public void TapGoesToTheNearestHandlerInOrderAndHoveringSendsNothing()
    {
        var outer = Listen(Plate(Root, 0, 0, 300, 300, "outer"));
        // A box has no graphic, so the hit falls on the plate inside it and goes up to the nearest
        // listener; outer receives nothing.
        var inner = Listen(Box(outer, 0, 0, 100, 100, "inner").Object);
        Plate(inner, 0, 0, 100, 100);
        MoveTo(50, 50);
        AssertEvents("");

        Tap(50, 50);
        AssertEvents("inner Enter, inner Select, inner Press, inner DragSetup, inner Release, inner Click, inner Exit");
    }

    [Fact]
    public void ReleaseElsewhereReachesWhatTookThePressWithoutAClick()
    {
        var clicks = CountClicks(Plate(Root, 0, 0, 100, 100), out var button);
        Press(50, 50);
        Assert.Equal(ControlState.Pressed, button.State);
        MoveTo(500, 50);
        Assert.NotEqual(ControlState.Pressed, button.State);
        Release();
        Assert.Equal((0, false), (clicks(), button.IsPressed));

        Press(50, 50);
        MoveTo(500, 50);
        // Leaving and returning before the release does not lose the click, as nothing here takes
        // drags.
        MoveTo(60, 50);
        Release();
        Assert.Equal(1, clicks());
    }

    [Fact]
    public void DisabledRowLeavesItsButtonWorkingAndDisabledButtonSwallowsItsClick()
    {
        var rowClicks = CountClicks(Plate(Root, 0, 0, 300, 100), out var row);
        var clicks = CountClicks(Plate(row.Object, 0, 0, 100, 100), out var button);
        row.Interactable = false;
        Tap(50, 50);
        (row.Interactable, button.Interactable) = (true, false);
        // The disabled button keeps the tap to itself; passed on, it would be counted by the row,
        // which is enabled again.
        Tap(50, 50);

        Assert.Equal((0, 1), (rowClicks(), clicks()));
    }

    [Fact]
    public void DragOfAnotherElementTakesTheClickAwayOnlyBeyondTheThreshold()
    {
        var list = Plate(Root, 0, 0, 300, 300);
        var drags = list.Add<DragCounter>();
        var clicks = CountClicks(Plate(list, 0, 0, 300, 100), out var button);
        Press(50, 50);
        // Nine units stay below the drag threshold; the later move to 60 makes ten and starts a
        // drag.
        MoveTo(59, 50);
        Release();
        Assert.Equal((1, 0), (clicks(), drags.Count));

        Press(50, 50);
        MoveTo(60, 50);
        // The list has taken the drag, so the button loses its press before the pointer is
        // released.
        Assert.False(button.IsPressed);
        Release();
        Assert.Equal((1, 1), (clicks(), drags.Count));
    }

    [Fact]
    public void DragOfThePressedElementEndsInAClickMarkedAsDrag()
    {
        var card = Listen(Plate(Root, 0, 0, 300, 300, "card"));
        var marked = false;
        // Read inside the listener, because Click comes before EndDrag and the drag is still on at
        // that moment.
        card.Get<EventRelay>()!.On(UIEventKind.Click).AddListener(e => marked = ((PointerEvent)e).IsDragging);
        Press(50, 50);
        _events.Clear();
        MoveTo(100, 50);
        Release();

        AssertEvents("card BeginDrag, card Drag, card Release, card Click, card Drop, card EndDrag, card Exit");
        Assert.True(marked);
    }

    [Fact]
    public void PressedElementThatIsHiddenGetsReleaseAndExitOnce()
    {
        var element = Listen(Plate(Root, 0, 0, 100, 100, "a"));
        Press(50, 50);
        _events.Clear();
        element.SetActive(false);
        Step();
        AssertEvents("a Deselect, a Release, a Exit");

        // Shown again before the release, which must not revive the press and turn it into a
        // click.
        element.SetActive(true);
        Release();
        Assert.DoesNotContain("a Click", _events);
    }

    [Fact]
    public void ElementReusedFromItsPoolInMidPressIsNotClicked()
    {
        var clicks = CountClicks(Plate(Root, 0, 0, 100, 100), out var button);
        Press(50, 50);
        // Parked and brought back without a frame between, so the button is in place again at the
        // release; the press must still have ended.
        button.Object.Park(null);
        button.Object.Unpark(Root);
        Release();

        Assert.Equal(0, clicks());
    }

    [Fact]
    public void ButtonDestroyedInItsClickRunsItsOtherListeners()
    {
        var button = Plate(Root, 0, 0, 100, 100).Add<Button>();
        // Runs first and destroys the button. The other two listeners still run, and the exception
        // from the second is collected for TakeExceptions.
        button.Clicked.AddListener(button.Object.Destroy);
        button.Clicked.AddListener(() => throw new InvalidOperationException());
        button.Clicked.AddListener(() => _events.Add("last"));
        Tap(50, 50);

        AssertEvents("last");
        Assert.Single(TakeExceptions());
        Assert.Null(EventDispatcher.Selected);
    }

    [Fact]
    public void PressSelectsOrClearsAndKeysGoToTheSelection()
    {
        var element = Listen(Plate(Root, 0, 0, 100, 100, "a"));
        Tap(50, 50);
        Assert.Same(element, EventDispatcher.Selected);
        _events.Clear();
        // Left, Return and Escape become Move, Submit and Cancel, sent in that order within one
        // step.
        InputFeed.PressKey(Key.Left);
        InputFeed.PressKey(Key.Return);
        InputFeed.PressKey(Key.Escape);
        Step();
        Tap(500, 500);

        AssertEvents("a Move, a Submit, a Cancel, a Deselect");
    }

    [Fact]
    public void SwitchingTheDispatcherOffEndsThePressAndIgnoresInput()
    {
        Listen(Plate(Root, 0, 0, 100, 100, "a"));
        Press(50, 50);
        _events.Clear();
        // Ends the press without a click; the release and the tap that follow add no events.
        EventDispatcher.Enabled = false;
        Release();
        Tap(50, 50);

        AssertEvents("a Release, a Exit");
    }

    [Fact]
    public void HitsAreOrderedByCanvasThenTree()
    {
        var raised = Plate(Root, 0, 0, 100, 100, "raised").Add(new Canvas { SortingOrder = 5 });
        Plate(Plate(Root, 0, 0, 100, 100, "parent"), 0, 0, 100, 100, "child");
        // Shares its sorting order with the root canvas, so its place in the tree decides.
        Plate(Root, 0, 0, 100, 100, "equal").Add<Canvas>();
        Plate(Root, 0, 0, 100, 100, "last");
        Assert.Equal("raised last equal child parent", HitsAt(50, 50));

        raised.SortingOrder = -1;
        Assert.Equal("last equal child parent raised", HitsAt(50, 50));
    }

    /// <summary>
    /// The leaf is 200 wide in a parent of 100, so x 150 lies on the leaf but outside the parent,
    /// where a clip or mask on the parent refuses the hit. With OverrideSorting the leaf's own
    /// canvas escapes that clip.
    /// </summary>
    [Theory]
    [InlineData("none", "leaf")]
    [InlineData("no target", "")]
    [InlineData("group", "")]
    [InlineData("transparent", "leaf")]
    [InlineData("clip", "")]
    [InlineData("clip off", "leaf")]
    [InlineData("clip, own canvas", "leaf")]
    [InlineData("mask", "")]
    [InlineData("filter", "")]
    [InlineData("canvas off", "")]
    public void HitMustPassClipsGroupsAndFilters(string obstacle, string expected)
    {
        var parent = Plate(Root, 0, 0, 100, 100);
        var leaf = Plate(parent, 0, 0, 200, 100, "leaf");
        leaf.Get<Image>()!.RaycastTarget = obstacle != "no target";
        // Zero opacity does not stop hits; turning BlocksRaycasts off does.
        parent.Add(new CanvasGroup { BlocksRaycasts = obstacle != "group", Alpha = obstacle == "transparent" ? 0 : 1 });
        parent.Add(new RectMask2D { Enabled = obstacle is "clip" or "clip, own canvas" });
        parent.Add(new Mask { Enabled = obstacle == "mask" });
        leaf.Add(new RefusingFilter { Enabled = obstacle == "filter" });
        leaf.Add(new Canvas { OverrideSorting = obstacle == "clip, own canvas", Enabled = obstacle != "canvas off" });

        Assert.Equal(expected, HitsAt(150, 50));
    }

    [Fact]
    public void CatcherGetsOnlyItsOwnHitsAndTheWheelsFingers()
    {
        var catcher = Plate(Root, 0, 0, 1440, 810).Add<Catcher>();
        Plate(catcher.Object, 0, 0, 100, 100);
        Plate(Root, 200, 0, 100, 100).Add<ScrollRect>();
        // Hits the plate inside the catcher. An ordinary handler would receive the press from its
        // child, a background catcher does not.
        Tap(50, 50);
        Assert.Equal(0, catcher.Presses);

        MoveTo(250, 50);
        // Over the scroll area the wheel must not be played as a pinch.
        InputFeed.TurnWheel(1);
        Step(2);
        Assert.Null(Input.PinchPhase);

        MoveTo(600, 400);
        InputFeed.TurnWheel(1);
        // Gives the pinch played for the wheel time to end, so that the press is matched by a
        // release.
        Step(30);
        Assert.Equal((1, 1), (catcher.Presses, catcher.Releases));
    }

    private static string HitsAt(float x, float y)
    {
        var hits = new List<UIHit>();
        UIRaycast.All(new Vector2(x, y), hits);
        return string.Join(' ', hits.Select(hit => hit.Object!.Name));
    }

    private static Func<int> CountClicks(SceneObject element, out Button button)
    {
        var clicks = 0;
        button = element.Add<Button>();
        button.Clicked.AddListener(() => clicks++);
        // Returns a function and not a number, so that callers read the count at the time of the
        // check.
        return () => clicks;
    }

    private SceneObject Listen(SceneObject element)
    {
        var relay = element.Add<EventRelay>();
        // UpdateSelected is not recorded. The relay handles the other kinds, drags included, so an
        // element listened to is a drag target as well.
        foreach (var kind in Enum.GetValues<UIEventKind>().Except([UIEventKind.UpdateSelected]))
            relay.On(kind).AddListener(_ => _events.Add($"{element.Name} {kind}"));
        return element;
    }

    private void AssertEvents(string expected) => Assert.Equal(expected, string.Join(", ", _events));

    private sealed class DragCounter : Component, IDragTarget
    {
        public int Count { get; private set; }

        public void OnDrag(PointerEvent e) => Count++;
    }

    private sealed class RefusingFilter : Component, IHitFilter
    {
        public bool AcceptsHit(Vector2 screenPoint, Camera? camera) => false;
    }

    private sealed class Catcher : Component, IBackgroundCatcher, IPressTarget, IReleaseTarget
    {
        public int Presses { get; private set; }

        public int Releases { get; private set; }

        public void OnPointerDown(PointerEvent e) => Presses++;

        public void OnPointerUp(PointerEvent e) => Releases++;
    }
}
