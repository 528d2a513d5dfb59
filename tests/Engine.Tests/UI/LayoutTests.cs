/*
 * Checks layout groups, the content fitter and the layout pass against positions that can be
 * worked out by hand. Tests build a group on a Box, add children, run a Step or
 * LayoutPass.RebuildNow and read the result. Placed gives a rectangle within its parent, with y
 * counted down from the top. Padding is ordered left, bottom, right, top.
 */
using Engine.UI;

namespace Engine.Tests;

public sealed class LayoutTests : UITest
{
    /// <summary>
    /// Children and gap take 105 of the 260 that the padding leaves. Centred, x is 10 + 155 / 2 =
    /// 87.5; at the right it is 300 - 30 - 105 = 165. Vertically 40 remain, so a child 20 high
    /// starts at 40, 50 or 60.
    /// </summary>
    [Theory]
    [InlineData(Alignment.UpperLeft, 10, 40)]
    [InlineData(Alignment.MiddleCenter, 87.5f, 50)]
    [InlineData(Alignment.LowerRight, 165, 60)]
    public void RowKeepsSizesAndHonoursPaddingSpacingAndAlignment(Alignment alignment, float x, float y)
    {
        var row = Box(Root, 0, 0, 300, 100).Object;
        row.Add(new HorizontalLayoutGroup { Spacing = 5, Padding = new Vector4(10, 20, 30, 40), ChildAlignment = alignment });
        var (first, second) = (Box(row, 0, 0, 40, 20), Box(row, 0, 0, 60, 20));
        Step();

        Assert.Equal(new Rect(x, y, 40, 20), Placed(first));
        Assert.Equal(new Rect(x + 45, y, 60, 20), Placed(second));
    }

    [Fact]
    public void ARowIsMirroredForLanguagesThatAreReadFromTheRight()
    {
        var row = Box(Root, 0, 0, 300, 100).Object;
        row.Add(new HorizontalLayoutGroup { Spacing = 5, Padding = new Vector4(10, 0, 30, 0) });
        var (first, second) = (Box(row, 0, 0, 40, 20), Box(row, 0, 0, 60, 20));
        // Static, so it is reset even when the step throws; otherwise later layouts would be
        // mirrored too.
        LayoutGroup.IsMirrored = true;
        try
        {
            Step();
        }
        finally
        {
            LayoutGroup.IsMirrored = false;
        }

        // The left padding changes sides as well: 300 - 10 - 40 = 250, then 250 - 5 - 60 = 185.
        Assert.Equal((250, 185), (Placed(first).X, Placed(second).X));
    }

    /// <summary>
    /// The minimums of 20 and 40 hold even in a room of 40. At 130 the spare 70 is half of the 140
    /// missing to the preferred sizes, so each child gets half of what it lacks. At 280 the 80 left
    /// over are split 1 to 3.
    /// </summary>
    [Theory]
    [InlineData(40, 20, 40)]
    [InlineData(130, 60, 70)]
    [InlineData(200, 100, 100)]
    [InlineData(280, 120, 160)]
    public void ControlledChildrenGrowFromMinimumToPreferredAndThenByFlexibility(float room, float firstWidth, float secondWidth)
    {
        var row = Box(Root, 0, 0, room, 50).Object;
        row.Add(new HorizontalLayoutGroup { ControlChildWidth = true });
        var first = Box(row, 0, 0, 1, 1).Object.Add(new LayoutElement { MinWidth = 20, PreferredWidth = 100, FlexibleWidth = 1 });
        var second = Box(row, 0, 0, 1, 1).Object.Add(new LayoutElement { MinWidth = 40, PreferredWidth = 100, FlexibleWidth = 3 });
        Step();

        Assert.Equal((firstWidth, secondWidth), (first.RectTransform.Width, second.RectTransform.Width));
    }

    [Theory]
    [InlineData("hide")]
    [InlineData("destroy")]
    [InlineData("park")]
    [InlineData("ignore")]
    [InlineData("move")]
    public void ChildThatLeavesClosesItsGapInTheSameFrame(string how)
    {
        var column = FittedColumn(Root);
        var (first, second) = (Box(column.Object, 0, 0, 50, 30), Box(column.Object, 0, 0, 50, 20));
        Step();
        Assert.Equal(50, column.Height);

        Action leave = how switch
        {
            "hide" => () => first.Object.SetActive(false),
            "destroy" => first.Object.Destroy,
            "park" => () => first.Object.Park(null),
            "ignore" => () => first.Object.Add(new LayoutElement { IgnoreLayout = true }),
            _ => () => first.Object.SetParent(Root),
        };
        leave();
        // A single step must close the gap and also shrink the column from 50 to 20.
        Step();
        Assert.Equal((20, 0), (column.Height, Placed(second).Y));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void RebuildNowSettlesNestedFittersInOneCall(bool shown)
    {
        var outer = FittedColumn(Root);
        outer.Object.SetActive(shown);
        var inner = FittedColumn(outer.Object);
        Box(inner.Object, 0, 0, 50, 30);
        Box(inner.Object, 0, 0, 50, 40);
        var last = Box(outer.Object, 0, 0, 50, 10);
        // No step is run: the inner column must reach 30 + 40 = 70 before the outer one adds 10,
        // even while hidden.
        LayoutPass.RebuildNow(outer);

        Assert.Equal((70, 80, 70), (inner.Height, outer.Height, Placed(last).Y));
    }

    [Fact]
    public void HeightsAreMeasuredForTheWidthsOfTheSameRebuildAndThenEverythingRests()
    {
        var column = FittedColumn(Root);
        var group = column.Get<VerticalLayoutGroup>()!;
        group.ControlChildWidth = group.ControlChildHeight = group.ExpandChildWidth = true;
        Box(column.Object, 0, 0, 1, 1).Object.Add<Paragraph>();
        column.Width = 200;
        Step();
        // Right only if the width is set before the height is measured: 6000 / 200 = 30, and later
        // 6000 / 100 = 60.
        Assert.Equal(30, column.Height);

        column.Width = 100;
        Step();
        Assert.Equal(60, column.Height);

        var layouts = UIStats.Layouts;
        Step(3);
        Assert.Equal(layouts, UIStats.Layouts);
    }

    [Fact]
    public void GroupBehindAPlainRectangleFollowsTheOuterLayoutInTheSameFrame()
    {
        var row = Box(Root, 0, 0, 100, 50);
        row.Object.Add(new HorizontalLayoutGroup { ControlChildWidth = true, ExpandChildWidth = true });
        // The rectangle between the two groups has no layout component and passes the new width on
        // by its size alone. The leaf, aligned right, then starts at 300 - 10 = 290.
        var inner = Box(Box(row.Object, 0, 0, 1, 50).Object, 0, 0, 0, 0);
        inner.Stretch();
        inner.Object.Add(new HorizontalLayoutGroup { ChildAlignment = Alignment.UpperRight });
        var leaf = Box(inner.Object, 0, 0, 10, 10);
        Step();
        row.Width = 300;
        Step();

        Assert.Equal(290, Placed(leaf).X);
    }

    /// <summary>
    /// Three cells of 30 with gaps of 5 fill the width of 100, so a flexible grid starts its second
    /// row with the fourth cell. The fixed cases expect two columns or two rows. With two columns
    /// filled downwards, the first takes three cells and the fourth heads the second. With two rows
    /// filled from below, the fourth is the upper cell of the second column.
    /// </summary>
    [Theory]
    [InlineData(GridConstraint.Flexible, Axis.Horizontal, GridCorner.UpperLeft, 0, 25, 45)]
    [InlineData(GridConstraint.Flexible, Axis.Horizontal, GridCorner.UpperRight, 70, 25, 45)]
    [InlineData(GridConstraint.FixedColumnCount, Axis.Horizontal, GridCorner.UpperLeft, 35, 25, 70)]
    [InlineData(GridConstraint.FixedColumnCount, Axis.Vertical, GridCorner.UpperLeft, 35, 0, 70)]
    [InlineData(GridConstraint.FixedRowCount, Axis.Vertical, GridCorner.LowerLeft, 35, 0, 45)]
    public void GridPlacesItsFourthOfFiveCells(GridConstraint constraint, Axis axis, GridCorner corner, float x, float y, float height)
    {
        var grid = Box(Root, 0, 0, 100, 1);
        grid.Object.Add(new GridLayoutGroup
        {
            CellSize = new Vector2(30, 20), Spacing = new Vector2(5), Constraint = constraint, StartAxis = axis, StartCorner = corner,
        });
        grid.Object.Add(new ContentSizeFitter { VerticalFit = SizeFit.Preferred });
        var cells = Enumerable.Range(0, 5).Select(_ => Box(grid.Object, 0, 0, 1, 1)).ToList();
        Step();

        Assert.Equal(new Rect(x, y, 30, 20), Placed(cells[3]));
        Assert.Equal(height, grid.Height);
    }

    private static RectTransform FittedColumn(SceneObject parent)
    {
        var column = Box(parent, 0, 0, 50, 1);
        column.Object.Add<VerticalLayoutGroup>();
        column.Object.Add(new ContentSizeFitter { VerticalFit = SizeFit.Preferred });
        return column;
    }

    /// <summary>Has a fixed area, as wrapped text nearly does.</summary>
    private sealed class Paragraph : UIComponent, ILayoutItem
    {
        /// <summary>
        /// The height depends on the width at the moment of the call, so measuring too early shows
        /// in the result.
        /// </summary>
        public LayoutSize Measure(Axis axis) => new(0, axis == Axis.Horizontal ? 1000 : 6000 / RectTransform.Width, -1);
    }
}
