/*
 * Builds one mesh for a chart's axes, ticks, grid and data line from the settings in GraphBase and
 * the points in Formulas. BuildMesh lets its helpers work from an origin in the chart's middle and
 * shifts the finished vertices at the end. It also records the axis ends and marks the labels
 * stale, and OnBeforeDraw then places the unit labels there once per build. Ticks and grid lines
 * take their places from Marks, and the data line takes its joints from MitreAt.
 */
using Engine.Typography;
using Engine.UI;

namespace Client;

/// <summary>A line through points, over axes that meet in the middle of the rectangle. Call SetMeshDirty after a change.</summary>
public class PolyLineChart : Image
{
    public FunctionalGraphBase GraphBase = new();
    public List<FunctionFormula> Formulas = [];

    private const float ThinLine = 2;
    private const float LabelGap = 20;
    private const float SoftEdge = 1.2f, SharpestBend = 0.6f;
    private const float Sqrt3 = 1.7320508f;

    private static readonly Vector2[] s_directions = [Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY];

    /// <summary>
    /// The axis ends, measured from the chart's middle. They keep older values while the axes are
    /// hidden, but ShowUnit returns before it uses them then.
    /// </summary>
    private Vector2 m_xPoint;
    private Vector2 m_yPoint;
    private bool m_areLabelsStale;

    /// <summary>A segment thickened to a quad, its upper side first.</summary>
    public static Vertex[] GetQuad(Vector2 start, Vector2 end, Color color, float width)
    {
        // A segment without length gets a zero direction, since normalizing it would give NaN; its
        // quad then has no area.
        var along = start == end ? Vector2.Zero : Vector2.Normalize(end - start) * width / 2;
        // The side points up whether the segment runs left or right, which keeps the upper corners
        // first: from (0, 0) to (10, 0) at width 2 it is (0, 1). A segment straight up has its
        // right side first.
        var side = along.X > 0 ? new Vector2(-along.Y, along.X) : new Vector2(along.Y, -along.X);
        var quad = GetQuad(start + side, end + side, end - side, start - side, color);
        (quad[0].Uv, quad[1].Uv, quad[2].Uv) = (Vector2.UnitY, Vector2.One, Vector2.UnitX);
        return quad;
    }

    public static Vertex[] GetQuad(Vector2 first, Vector2 second, Vector2 third, Vector2 fourth, Color color) =>
        [GetUIVertex(first, color), GetUIVertex(second, color), GetUIVertex(third, color), GetUIVertex(fourth, color)];

    public static Vertex GetUIVertex(Vector2 point, Color color) => new() { Position = new Vector3(point, 0), Color = color };

    /// <summary>Adds the dashes of a line that runs rightwards or upwards. Any other, or one no longer than a dash, gives none.</summary>
    public static void GetImaglinaryLine(GraphicMesh mesh, Vector2 from, Vector2 to, Color color, float dashLength, float gap)
    {
        // A slanted line gets no direction and so a length of 0, and one that runs left or down
        // gets a negative length; neither yields a dash.
        var direction = from.Y == to.Y ? Vector2.UnitX : from.X == to.X ? Vector2.UnitY : Vector2.Zero;
        var length = Vector2.Dot(to - from, direction);
        // A step of zero or less would keep the loop from ever reaching the end.
        if (length <= dashLength || dashLength + gap <= 0)
            return;

        // The last dash is cut at the line's end: a length of 20 with dashes of 8 and gaps of 5
        // gives 0 to 8 and 13 to 20.
        for (var start = 0f; start < length; start += dashLength + gap)
            mesh.AddQuad(GetQuad(from + direction * start, from + direction * MathF.Min(start + dashLength, length), color, ThinLine));
    }

    protected override void BuildMesh(GraphicMesh mesh)
    {
        var half = RectTransform.Size / 2;
        m_areLabelsStale = true;
        if (GraphBase.ShowXYAxisUnit)
        {
            m_xPoint = AddAxis(mesh, half, Vector2.UnitX);
            m_yPoint = AddAxis(mesh, half, Vector2.UnitY);
        }

        if (GraphBase.ShowScale)
            AddTicks(mesh, half);
        if (GraphBase.MeshType != FunctionalGraphBase.E_MeshType.None)
            AddGrid(mesh, half);
        AddLine(mesh, half);

        // A template that places the chart by an edge has its pivot there.
        var middle = new Vector3(RectTransform.Rect.Center, 0);
        foreach (ref var vertex in mesh.Vertices)
            vertex.Position += middle;
    }

    // The labels are children, so that they scale, scroll and are covered with the chart.
    protected override void OnBeforeDraw()
    {
        if (!m_areLabelsStale)
            return;

        m_areLabelsStale = false;
        ShowUnit("lbl_xUnit", GraphBase.XAxisUnit, m_xPoint + new Vector2(LabelGap, 0), Alignment.MiddleLeft);
        ShowUnit("lbl_yUnit", GraphBase.YAxisUnit, m_yPoint + new Vector2(0, LabelGap), Alignment.MiddleCenter);
    }

    /// <returns>The end of the axis, where its arrowhead starts.</returns>
    private Vector2 AddAxis(GraphicMesh mesh, Vector2 half, Vector2 direction)
    {
        var (end, arrow) = (half * direction, 3 * GraphBase.XYAxisWidth);
        var side = (Vector2.One - direction) * arrow;
        mesh.AddQuad(GetQuad(-end, end, GraphBase.XYAxisColor, GraphBase.XYAxisWidth));
        // The second corner lies on the base between the first and the third, so this quad is a
        // triangle with equal sides. At an axis width of 2 its base is 12, and its tip lies about
        // 10.4 beyond the axis end.
        mesh.AddQuad(GetQuad(end + side, end, end - side, end + direction * arrow * Sqrt3, GraphBase.XYAxisColor));
        return end;
    }

    private void AddTicks(GraphicMesh mesh, Vector2 half)
    {
        foreach (var (point, across) in Marks(half))
            mesh.AddQuad(GetQuad(point, point + across * GraphBase.ScaleLenght, GraphBase.XYAxisColor, ThinLine));
    }

    private void AddGrid(GraphicMesh mesh, Vector2 half)
    {
        foreach (var (point, across) in Marks(half))
        {
            // Across is never negative, so the line starts at its left or lower end, as
            // GetImaglinaryLine requires.
            var (from, to) = (point - across * half, point + across * half);
            if (GraphBase.MeshType == FunctionalGraphBase.E_MeshType.FullLine)
                mesh.AddQuad(GetQuad(from, to, GraphBase.MeshColor, GraphBase.MeshLineWidth));
            else
                GetImaglinaryLine(mesh, from, to, GraphBase.MeshColor, GraphBase.ImaglinaryLineWidth, GraphBase.SpaceingWidth);
        }
    }

    /// <summary>The places of ticks and grid lines on the axes, each with the direction across its axis.</summary>
    private IEnumerable<(Vector2 Point, Vector2 Across)> Marks(Vector2 half)
    {
        var step = GraphBase.ScaleValue;
        foreach (var direction in s_directions)
        {
            var axis = Vector2.Abs(direction);
            // Counting from 1 leaves out the other axis, and the strict comparison leaves out the
            // chart's edge: half a length of 150 with a step of 50 gives 50 and 100. A step of
            // zero or less gives no marks instead of an endless loop.
            for (var n = 1; step > 0 && n * step < Vector2.Dot(half, axis); n++)
                yield return (direction * n * step, Vector2.One - axis);
        }
    }

    private void AddLine(GraphicMesh mesh, Vector2 half)
    {
        if (Formulas is [var only])
            mesh.AddQuad(GetQuad(Offset(only) with { X = 0 }, Offset(only), only.FormulaColor, only.FormulaWidth));

        // Shares count from the lower left corner: in a chart of 200 by 100, a length of 0.25 and
        // a height of 0.5 become (-50, 0). The indices stay those of Formulas.
        var places = Formulas.ConvertAll(point => Offset(point) - half);
        for (var i = 0; i + 1 < places.Count; i++)
        {
            var (from, to, color) = (places[i], places[i + 1], Formulas[i].FormulaColor);
            var (side, nextSide) = (MitreAt(places, i), MitreAt(places, i + 1));
            var (inner, outer) = (Formulas[i].FormulaWidth / 2, Formulas[i].FormulaWidth / 2 + SoftEdge);
            mesh.AddQuad(GetQuad(from + side * inner, to + nextSide * inner, to - nextSide * inner, from - side * inner, color));
            foreach (var way in (ReadOnlySpan<int>)[1, -1])
            {
                var edge = GetQuad(
                    from + way * side * outer, to + way * nextSide * outer, to + way * nextSide * inner, from + way * side * inner, color);
                // The two outer corners come first in the quad. Making them transparent lets the
                // colour fade out across the soft edge on either side.
                edge[0].Color = edge[1].Color = color with { A = 0 };
                mesh.AddQuad(edge);
            }
        }

        Vector2 Offset(FunctionFormula point) => 2 * half * new Vector2(point.lengthPercent, point.heightPercent);
    }

    /// <summary>From a point of a line to its edge, for half a width of 1: segments meet there without a gap.</summary>
    private static Vector2 MitreAt(List<Vector2> places, int index)
    {
        // A missing neighbour, or one at the same place, counts as zero, so the other segment
        // alone sets the direction.
        var before = index > 0 ? Direction(places[index - 1], places[index]) : Vector2.Zero;
        var after = index + 1 < places.Count ? Direction(places[index], places[index + 1]) : Vector2.Zero;
        var along = Direction(Vector2.Zero, before + after);
        // This is the cosine of half the turn: 1 on a straight run or at an end, about 0.71 at a
        // right angle, where the result is 1.41 long. SharpestBend limits that length to about
        // 1.67, so that a sharp turn grows no long spike. Where the line turns straight back, the
        // sum is zero and the line narrows to a point.
        var slant = Vector2.Dot(along, after == Vector2.Zero ? before : after);
        return new Vector2(-along.Y, along.X) / MathF.Max(slant, SharpestBend);

        static Vector2 Direction(Vector2 from, Vector2 to) => from == to ? Vector2.Zero : Vector2.Normalize(to - from);
    }

    private void ShowUnit(string name, string unit, Vector2 place, Alignment alignment)
    {
        var child = Object.Find(name);
        // A label that exists is switched on or off with the axes. A missing one is made only when
        // they are shown, and later builds find it by its name.
        child?.SetActive(GraphBase.ShowXYAxisUnit);
        if (!GraphBase.ShowXYAxisUnit)
            return;

        var label = (child ?? new SceneObject(name, Object) { Layer = Object.Layer }).GetOrAdd<Text>();
        label.RaycastTarget = label.Wrap = false;
        label.FontStyle = TextStyle.Bold;
        label.FontSize = GraphBase.FontSize;
        label.Color = GraphBase.FontColor;
        label.Alignment = alignment;
        label.text = unit;
        // The anchors sit in the rectangle's middle, from which the place is measured, so the
        // label needs no shift like that of the vertices.
        label.RectTransform.Set(new Vector2(0.5f), new Vector2(0.5f), place, Vector2.Zero);
    }
}
