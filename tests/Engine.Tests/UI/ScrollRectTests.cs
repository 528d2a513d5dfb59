/*
 * Scrolls a content 1000 high in a view of 200 by 200 through drags, flings, the wheel, a
 * scrollbar and code. The constructor builds both before each test and steps once, and the tests
 * read the result from Offset, which runs from 0 at the top to 1000 - 200 = 800 at the end. Press,
 * MoveTo and Release each run one frame, so every call is a movement of its own to the scroll
 * area. Pointer positions count from the lower left, where the view covers y from 200 to 400.
 */
using Engine.UI;

namespace Engine.Tests;

public sealed class ScrollRectTests : UITest
{
    private readonly ScrollRect _scroll;
    private readonly RectTransform _content;

    public ScrollRectTests()
    {
        var view = Plate(Root, 0, 200, 200, 200);
        _content = new SceneObject("content", view).Add(new RectTransform { Pivot = new Vector2(0.5f, 1) });
        // Both anchors lie on the view's top edge, as does the pivot, so a growing y pushes the
        // content up and brings its lower parts into view.
        _content.Set(Vector2.UnitY, Vector2.One, Vector2.Zero, new Vector2(0, 1000));
        _scroll = view.Add(new ScrollRect { Content = _content, Horizontal = false });
        Step();
    }

    private float Offset => _content.AnchoredPosition.Y;

    [Fact]
    public void EveryMovementIsReportedOnceAlsoByCode()
    {
        var reports = new List<float>();
        _scroll.ValueChanged.AddListener(position => reports.Add(position.Y));
        // 200 of the 800 are scrolled, and 1 is the top: 1 - 200 / 800 = 0.75. Position 0 is the
        // end, so the offset becomes 800. Stepping three frames each time would show a report that
        // repeats.
        _content.AnchoredPosition = new Vector2(0, 200);
        Step(3);
        _scroll.VerticalNormalizedPosition = 0;
        Step(3);

        Assert.Equal([0.75f, 0], reports);
        Assert.Equal(800, Offset);
    }

    [Fact]
    public void FlingGlidesOnAlongItsAxisUntilStopped()
    {
        Press(100, 210);
        // The finger goes sideways as far as it goes up, from x 130 to 230, yet the content's x
        // has to stay 0.
        for (var y = 230; y <= 330; y += 20)
            MoveTo(y - 100, y);
        Release();
        var released = Offset;
        Step(5);
        Assert.True(Offset > released + 20);
        Assert.Equal(0, _content.AnchoredPosition.X);

        _scroll.StopMovement();
        var stopped = Offset;
        Step(5);
        Assert.Equal(stopped, Offset);
    }

    /// <summary>
    /// From the top the finger pulls 100 further down, where nothing is left to show. Elastic
    /// content follows part of the way, so it lies between -99 and -10; clamped content stays at 0.
    /// </summary>
    [Theory]
    [InlineData(ScrollEnds.Elastic, -99, -10)]
    [InlineData(ScrollEnds.Clamped, -0.01, 0.01)]
    public void PulledPastItsEndItComesToRestThere(ScrollEnds ends, float least, float most)
    {
        _scroll.Ends = ends;
        Press(100, 390);
        MoveTo(100, 370);
        MoveTo(100, 270);
        Assert.InRange(Offset, least, most);

        Release();
        // The 90 frames give elastic content time to spring back. The velocity must then be
        // exactly zero, not just small.
        Step(90);
        Assert.Equal(0, Offset, 0.01);
        Assert.Equal(Vector2.Zero, _scroll.Velocity);
    }

    [Fact]
    public void WheelScrollsWithinTheEndsAndShrunkContentComesBack()
    {
        MoveTo(100, 300);
        // A turn far beyond the end must stop at 800. Content of 50 is lower than the view, which
        // leaves nothing to scroll, so it returns to 0.
        InputFeed.TurnWheel(-100);
        Step();
        Assert.Equal(800, Offset, 0.01);

        _content.Height = 50;
        Step(90);
        Assert.Equal(0, Offset, 0.01);
    }

    [Fact]
    public void ARowGoesWithASidewaysTurnAndWithAnUprightOne()
    {
        (_scroll.Horizontal, _scroll.Vertical, _content.Width) = (true, false, 1000);
        MoveTo(100, 300);

        // Each entry holds the turn down, the turn right and the sign of the content's movement.
        // Turning right moves the row left, and so does an upright turn of -1, although the area
        // cannot scroll upright.
        foreach (var (down, right, way) in new[] { (0, 1, -1), (0, -1, 1), (-1, 0, -1) })
        {
            var before = _content.AnchoredPosition.X;
            InputFeed.TurnWheel(down, right);
            Step();
            Assert.Equal(way, MathF.Sign(_content.AnchoredPosition.X - before));
        }
    }

    [Fact]
    public void TheWheelPassesOverAnInnerAreaAtItsEndAndStaysWithOneForATurnOfTheHand()
    {
        // The inner area fills the top 200 of the content and so lies just under the pointer. Its
        // own content of 260 leaves 60 to scroll, which is one turn of the wheel.
        var inner = Plate(_content.Object, 0, 800, 200, 200);
        var innerContent = new SceneObject("inner content", inner).Add(new RectTransform { Pivot = new Vector2(0.5f, 1) });
        innerContent.Set(Vector2.UnitY, Vector2.One, Vector2.Zero, new Vector2(0, 260));
        inner.Add(new ScrollRect { Content = innerContent, Horizontal = false });
        Step();
        MoveTo(100, 300);

        Turn();
        // The inner area is at its end, but this turn follows at once and still belongs to it, so
        // the outer one rests. After a pause of 0.5 s the next turn goes to the outer area.
        Turn();
        Assert.Equal((60, 0), (innerContent.AnchoredPosition.Y, Offset));

        Clock.Run(0.5);
        Turn();
        Assert.Equal((60, 60), (innerContent.AnchoredPosition.Y, Offset));

        void Turn()
        {
            InputFeed.TurnWheel(-1);
            Step();
        }
    }

    [Fact]
    public void ADragGoesOnFromWhereCodeHasMovedTheContent()
    {
        Press(100, 210);
        MoveTo(100, 230);
        MoveTo(100, 280);
        var before = Offset;
        // The drag has to add its last unit to the shifted place, 90 + 1 = 91. Counting from where
        // the drag began would undo the shift.
        _scroll.Shift(new Vector2(0, 90));
        MoveTo(100, 281);

        Assert.Equal(before + 91, Offset, 0.01);
    }

    /// <summary>
    /// The move to 230 only starts the drag; the one to 280 scrolls by 50. A slider that takes
    /// input keeps that for itself, and the offset stays 0.
    /// </summary>
    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 50)]
    public void SliderInTheContentKeepsItsDragsOnlyWhileItTakesInput(bool interactable, float offset)
    {
        Plate(_content.Object, 0, 800, 200, 200).Add(new Slider { Interactable = interactable });
        Press(100, 210);
        MoveTo(100, 230);
        MoveTo(100, 280);

        Assert.Equal(offset, Offset, 0.01);
    }

    [Fact]
    public void FingerRestingOnAScrolledListAllocatesNothing()
    {
        Plate(_content.Object, 0, 800, 200, 200).Add<Button>();
        Press(100, 210);
        MoveTo(100, 230);
        MoveTo(100, 280);
        // The finger stays down, and two frames run first, so that the measured one has no
        // movement left to deal with.
        Frame();
        Frame();

        var before = GC.GetAllocatedBytesForCurrentThread();
        Frame();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void ScrollbarShowsAndSetsThePosition()
    {
        var track = Plate(Root, 300, 200, 20, 200);
        var bar = track.Add(new Scrollbar { Direction = TrackDirection.BottomToTop, Handle = Box(track, 0, 0, 0, 0) });
        _scroll.VerticalScrollbar = bar;
        Step();
        // The handle takes the visible share of the track: 200 / 1000 of 200 is 40, which leaves
        // 160 to travel. Pulling it down by 80 is half of that, hence the offset of 400.
        Assert.Equal(40, bar.Handle!.Height, 0.01);

        Press(310, 390);
        MoveTo(310, 310);
        Assert.Equal(400, Offset, 0.1);
    }
}
