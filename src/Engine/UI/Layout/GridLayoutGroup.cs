/*
 * Arranges children in a grid whose cells all have CellSize, whatever the children ask for.
 * LayoutPass finishes the width before it starts the height, and on each axis MeasureContent runs
 * before ArrangeContent. Both work out columns and rows afresh through Shape, so a flexible grid
 * that fills row by row gets its height from the width it was just given.
 */
namespace Engine.UI;

/// <summary>The corner of a grid that holds the first child.</summary>
public enum GridCorner
{
    UpperLeft,
    UpperRight,
    LowerLeft,
    LowerRight,
}

/// <summary>What decides the number of a grid's columns and rows.</summary>
public enum GridConstraint
{
    Flexible,
    FixedColumnCount,
    FixedRowCount,
}

/// <summary>Places children in cells of one size.</summary>
public class GridLayoutGroup : LayoutGroup
{
    // A rectangle that is exactly wide enough must not lose a column to rounding.
    private const float Tolerance = 0.001f;

    public Vector2 CellSize { get; set => SetLayoutValue(ref field, value); } = new(100, 100);
    public Vector2 Spacing { get; set => SetLayoutValue(ref field, value); }
    public GridCorner StartCorner { get; set => SetLayoutValue(ref field, value); }

    /// <summary>Horizontal fills row by row, vertical column by column.</summary>
    public Axis StartAxis { get; set => SetLayoutValue(ref field, value); }

    public GridConstraint Constraint { get; set => SetLayoutValue(ref field, value); }
    /// <summary>
    /// At least 1, because Shape divides by it.
    /// </summary>
    public int ConstraintCount { get; set => SetLayoutValue(ref field, Math.Max(1, value)); } = 2;

    protected override LayoutSize MeasureContent(List<RectTransform> children, Axis axis)
    {
        var count = children.Count;
        // The columns will depend on a width that is not settled yet, so this asks for one column
        // at least and prefers a roughly square grid: 10 children prefer 4 columns.
        if (Constraint == GridConstraint.Flexible && StartAxis == Axis.Horizontal && axis == Axis.Horizontal)
            return new LayoutSize(Length(axis, Math.Min(count, 1)), Length(axis, (int)MathF.Ceiling(MathF.Sqrt(count))), -1);
        var (columns, rows) = Shape(count);
        var length = Length(axis, axis == Axis.Horizontal ? columns : rows);
        return new LayoutSize(length, length, -1);
    }

    protected override void ArrangeContent(List<RectTransform> children, Axis axis)
    {
        var (columns, rows) = Shape(children.Count);
        var perLine = StartAxis == Axis.Horizontal ? columns : rows;
        var cells = axis == Axis.Horizontal ? columns : rows;
        var backwards = axis == Axis.Horizontal
            ? StartCorner is GridCorner.UpperRight or GridCorner.LowerRight
            : StartCorner is GridCorner.LowerLeft or GridCorner.LowerRight;
        var start = AlignedStart(axis, Length(axis, cells));
        for (var i = 0; i < children.Count; i++)
        {
            // With 3 columns filled row by row, index 4 lands in column 1 of row 1.
            var cell = axis == StartAxis ? i % perLine : i / perLine;
            if (backwards)
                cell = cells - 1 - cell;
            Place(children[i], axis, start + cell * Step(axis), CellSize[(int)axis]);
        }
    }

    /// <summary>The columns and rows that this many children occupy.</summary>
    private (int Columns, int Rows) Shape(int count)
    {
        if (count == 0)
            return (0, 0);
        var limited = Constraint switch
        {
            GridConstraint.FixedColumnCount => Axis.Horizontal,
            GridConstraint.FixedRowCount => Axis.Vertical,
            _ => StartAxis,
        };
        // The cap at the child count also keeps int.MaxValue out of the sum below.
        var cells = Math.Min(count, Constraint == GridConstraint.Flexible ? CellsThatFit(limited) : ConstraintCount);
        var lines = (count + cells - 1) / cells;
        // Filling across the limit can leave lines unused: 5 children in 4 fixed columns need 2
        // rows, and filled column by column they take only 3 columns.
        if (limited != StartAxis)
            cells = (count + lines - 1) / lines;
        return limited == Axis.Horizontal ? (cells, lines) : (lines, cells);
    }

    /// <summary>
    /// The last cell has no gap after it, so one spacing is added first: 320 wide with cells of 100
    /// and gaps of 10 gives 330 / 110 = 3.
    /// </summary>
    private int CellsThatFit(Axis axis) =>
        Step(axis) <= 0 ? int.MaxValue : Math.Max(1, (int)((InnerSize(axis) + Spacing[(int)axis] + Tolerance) / Step(axis)));

    private float Step(Axis axis) => CellSize[(int)axis] + Spacing[(int)axis];

    private float Length(Axis axis, int cells) => cells == 0 ? 0 : cells * Step(axis) - Spacing[(int)axis];
}
