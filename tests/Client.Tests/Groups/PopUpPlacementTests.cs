/*
 * Checks where UIHelper places a pop-up and which of its arrows it turns on. The constructor
 * builds the view, the pop-up, the target and four arrows; a test then moves the target or names a
 * point, calls one placement method and compares the text from Placement. In "left 0 -70 at 280
 * 120" the left arrow is shown, moved down by 70, and the pop-up stands at 280, 120. An arrow is
 * named after the side of the pop-up it sits on, so "left" means that the pop-up is right of its
 * target.
 */
using Engine.UI;

namespace Client.Tests;

/// <summary>A pop-up of 300 by 200 on a canvas of 1440 by 810, whose parent counts from the lower left corner.</summary>
public class PopUpPlacementTests : GroupTest
{
    private readonly RectTransform _view;
    private readonly RectTransform _popUp;
    private readonly SceneObject _target;
    private readonly SceneObject[] _arrows;

    public PopUpPlacementTests()
    {
        _view = new SceneObject("view", Layer).Add<RectTransform>();
        _view.Pivot = Vector2.Zero;
        _view.Stretch();
        _popUp = new SceneObject("popUp", _view.Object).Add<RectTransform>();
        _popUp.Set(Vector2.Zero, Vector2.Zero, Vector2.Zero, new Vector2(300, 200));
        _target = new SceneObject("target", _view.Object);
        string[] sides = ["left", "right", "top", "bottom"];
        _arrows = [.. sides.Select(name => new SceneObject(name, _popUp.Object).Add<RectTransform>().Object)];
        Step();
    }

    /// <summary>
    /// With a gap of 30, a target at x 100 gives 100 + 30 + 150 = 280. The array keeps 10 free at
    /// the top and 20 at the bottom, so a target at y 780 gives 810 - 10 - 100 = 700 and an arrow
    /// 80 up; the arrow stops at 86. Direction 3 prefers above and 4 below, unless room is lacking;
    /// 5 shows no arrow.
    /// </summary>
    [Theory]
    [InlineData(100, 200, 2, "left 0 0 at 280 200")]
    [InlineData(1000, 780, 2, "right 0 80 at 820 700")]
    [InlineData(1000, 1000, 2, "right 0 86 at 820 700")]
    [InlineData(100, 50, 2, "left 0 -70 at 280 120")]
    [InlineData(700, 300, 3, "bottom 0 0 at 700 430")]
    [InlineData(1400, 700, 3, "top 110 0 at 1290 570")]
    [InlineData(40, 100, 4, "bottom -110 0 at 150 230")]
    [InlineData(700, 300, 4, "top 0 0 at 700 170")]
    [InlineData(40, 300, 5, "at 40 300")]
    public void By_direction_within_an_indent(float x, float y, int direction, string expected)
    {
        _target.LocalPosition = new Vector3(x, y, 0);
        UIHelper.CalcPopupPos2(
            _view, _view, _popUp, _target.Position, _arrows[0], _arrows[1], _arrows[2], _arrows[3], 30, direction, true, [0, 10, 0, 20]);
        Assert.Equal(expected, Placement());
    }

    /// <summary>
    /// Results count from the middle of the canvas, 720, 405, with a gap of 80 and no push away
    /// from the edge: 0, 100 gives x -720 and y -305 + 80 + 100 = -125.
    /// </summary>
    [Theory]
    [InlineData(0, 100, "bottom 0 0 at -720 -125")]
    [InlineData(200, 700, "top 0 0 at -520 115")]
    [InlineData(1300, 300, "right 0 0 at 350 -105")]
    [InlineData(600, 100, "left 0 0 at 110 -305")]
    public void From_the_middle_of_the_screen(float x, float y, string expected)
    {
        UIHelper.CalcPopupPos(new Vector2(x, y), _popUp, _arrows[0], _arrows[1], _arrows[2], _arrows[3]);
        Assert.Equal(expected, Placement());
    }

    [Theory]
    [InlineData(100, 400, "left 0 0 at 300 400")]
    [InlineData(100, 50, "bottom -50 0 at 150 200")]
    [InlineData(100, 760, "top -50 0 at 150 610")]
    [InlineData(1400, 400, "right 0 0 at 1200 400")]
    [InlineData(1400, 50, "bottom 110 0 at 1290 200")]
    [InlineData(1400, 760, "right 0 50 at 1200 710")]
    [InlineData(1000, 760, "top 0 0 at 1000 610")]
    public void Beside_an_object_of_the_map(float x, float y, string expected)
    {
        (bool, bool)? side = null;
        Assert.Equal(expected, OnMap(x, y, ref side));
    }

    [Fact]
    public void One_that_follows_its_object_changes_sides_only_for_want_of_room()
    {
        (bool, bool)? side = null;
        Assert.Equal("right 0 0 at 530 400", OnMap(730, 400, ref side));
        Assert.Equal("right 0 0 at 500 400", OnMap(700, 400, ref side));
        Assert.Equal("right 0 -50 at 500 100", OnMap(700, 50, ref side));
        // At 160 the pop-up is held at x 150 and keeps its side; at 140 it changes over to 140 +
        // 200 = 340.
        Assert.Equal("right 0 0 at 150 400", OnMap(160, 400, ref side));
        Assert.Equal("left 0 0 at 340 400", OnMap(140, 400, ref side));
        // The first call chose "right" at this same place; side now carries "left" from the call
        // before.
        Assert.Equal("left 0 0 at 930 400", OnMap(730, 400, ref side));
    }

    [Theory]
    [InlineData(1440, 1000, 400, true, "right -2 0 at 1000 400", 1, 0.5f)]
    [InlineData(1440, 100, 40, true, "left 2 -60 at 100 100", 0, 0.5f)]
    [InlineData(2880, 1000, 770, true, "right -2 60 at 1000 710", 1, 0.5f)]
    [InlineData(2880, 1400, 600, false, "top 110 -2 at 1290 600", 0.5f, 1)]
    public void Beside_a_widget_on_a_screen_of_any_size(
        int width, float x, float y, bool beside, string expected, float pivotX, float pivotY)
    {
        // Keeps the 16 to 9 shape, so doubling the pixels leaves the expected places in the same
        // canvas units.
        Screen.Resize(width, width * 9 / 16);
        Step(2);
        _target.LocalPosition = new Vector3(x, y, 0);

        UIHelper.SelfAdaptPopViewPos(_target, _view, _popUp, _arrows[0], _arrows[1], _arrows[2], _arrows[3], 80, beside);

        // The pivot moves to the edge that faces the widget, so a pivot x of 1 puts the right edge
        // at 1000.
        Assert.Equal((expected, new Vector2(pivotX, pivotY)), (Placement(), _popUp.Pivot));
    }

    private string OnMap(float x, float y, ref (bool IsBeside, bool IsBefore)? side)
    {
        WorldCamera.At(100, 100, 980);
        _target.Position = Camera.Main!.ScreenToWorldPoint(new Vector3(x, y, 10));
        // A test may call this several times with the same arrows, and what an earlier call left
        // must not show up in Placement.
        foreach (var arrow in _arrows)
        {
            arrow.LocalPosition = default;
            arrow.SetActive(false);
        }

        UIHelper.SelfAdaptPopViewPos(_target, _view, _view, _popUp, _arrows[0], _arrows[1], _arrows[2], _arrows[3], ref side);
        return Placement();
    }

    /// <summary>
    /// The cast to int turns a rounded -0 into 0, which would otherwise print as "-0".
    /// </summary>
    private static string Rounded(RectTransform rect) =>
        $"{(int)MathF.Round(rect.AnchoredPosition.X)} {(int)MathF.Round(rect.AnchoredPosition.Y)}";

    private string Placement() =>
        string.Concat(_arrows.Where(arrow => arrow.Active).Select(arrow => $"{arrow.Name} {Rounded(arrow.Rect()!)} "))
        + $"at {Rounded(_popUp)}";
}
