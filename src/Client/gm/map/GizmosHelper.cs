namespace Client;

/// <summary>Plants woods over a strip of triangles: each about as dense as its neighbours, and no two trees too close.</summary>
public sealed class GizmosHelper : MapGizmo
{
    /// <summary>What is drawn: the edges of the triangles, the rectangles around them, their numbers, and a stake at each marked point.</summary>
    public bool DrawTriangle, DrawRect, DrawIndexLabel, DrawTreeLine;

    /// <summary>The height of every tree's foot.</summary>
    public float m_treeHheight;

    private const float DensityStep = 0.1f;
    private const int CornersPerBox = 3;

    private static readonly Vector3 s_stake = new(0, 2, 0);

    private readonly List<AutoTreeBox> m_autoTreeBoxes = [];
    private readonly List<Vector3> m_treePoints = [];

    public IReadOnlyList<AutoTreeBox> Boxes => m_autoTreeBoxes;

    /// <summary>Three points make a triangle.</summary>
    public void SetData(IReadOnlyList<Vector3> points)
    {
        m_autoTreeBoxes.Clear();
        for (var i = 0; i + CornersPerBox <= points.Count; i += CornersPerBox)
            m_autoTreeBoxes.Add(new AutoTreeBox(points[i], points[i + 1], points[i + 2]) { Index = i / CornersPerBox });
        for (var i = 0; m_autoTreeBoxes.Count > 1 && i < m_autoTreeBoxes.Count; i++)
        {
            var (box, next) = (m_autoTreeBoxes[i], m_autoTreeBoxes[(i + 1) % m_autoTreeBoxes.Count]);
            (box.Next, next.Previous) = (next, box);
        }
    }

    /// <param name="initDensity">From 0 to 1; 0 leaves it to the dice.</param>
    public void SetDensity(float initDensity)
    {
        var density = initDensity == 0 ? Dice.Value : initDensity;
        foreach (var box in m_autoTreeBoxes)
            box.Density = density = Dice.Range(Math.Max(0, density - DensityStep), Math.Min(1, density + DensityStep));
    }

    /// <summary>Adds trees to those that stand already.</summary>
    public void SetTrees(int treeVolumePerSquareMeter, float prohibitRadius)
    {
        foreach (var box in m_autoTreeBoxes)
        {
            box.TreeCountInRect = (int)(box.RectArea * box.Density * treeVolumePerSquareMeter);
            box.TreeCountInTriangle = box.RectArea > 0 ? (int)(box.TriangleArea * box.TreeCountInRect / box.RectArea) : 0;
        }

        foreach (var box in m_autoTreeBoxes)
            Plant(box, prohibitRadius);
    }

    public List<Vector3> GetTreesPoint() => [.. m_autoTreeBoxes.SelectMany(box => box.ExistentTree)];

    public void AddTreePoints(IEnumerable<Vector3> points) => m_treePoints.AddRange(points);

    public void ClearTreePoints() => m_treePoints.Clear();

    /// <summary>A point on an edge is inside. A triangle without area holds none.</summary>
    public static bool PointinTriangle(Vector3 a, Vector3 b, Vector3 c, Vector3 point)
    {
        var (toC, toB, toPoint) = (c - a, b - a, point - a);
        var (cc, cb, cp) = (Vector3.Dot(toC, toC), Vector3.Dot(toC, toB), Vector3.Dot(toC, toPoint));
        var (bb, bp) = (Vector3.Dot(toB, toB), Vector3.Dot(toB, toPoint));
        var scale = 1 / ((cc * bb) - (cb * cb));
        var (u, v) = (((bb * cp) - (cb * bp)) * scale, ((cc * bp) - (cb * cp)) * scale);
        return u >= 0 && v >= 0 && u + v <= 1;
    }

    /// <summary>Whether no tree of the triangle is nearer.</summary>
    public static bool ValidLocation(AutoTreeBox box, Vector3 point, float radius) =>
        box.ExistentTree.All(tree => Vector3.Distance(tree, point) >= radius);

    /// <summary>The same for two neighbours on either side too.</summary>
    public static bool CheckNearbyAutoTreeBox(AutoTreeBox box, Vector3 point, float radius)
    {
        AutoTreeBox?[] near = [box, box.Next, box.Next?.Next, box.Previous, box.Previous?.Previous];
        return near.OfType<AutoTreeBox>().All(each => ValidLocation(each, point, radius));
    }

    protected override void OnDrawGizmos()
    {
        foreach (var box in m_autoTreeBoxes)
        {
            if (DrawTriangle)
                DrawLine(Color.Green, box.PointA, box.PointB, box.PointC, box.PointA);
            if (DrawRect)
                DrawLine(Color.Green, [.. box.GetRectanglePoints(), box.GetRectanglePoints()[0]]);
        }

        if (!DrawTreeLine || m_autoTreeBoxes.Count == 0)
            return;

        foreach (var point in m_treePoints)
            DrawLine(Color.Green, point, point + s_stake);
    }

    protected override void OnGui(DebugGui gui)
    {
        if (DrawIndexLabel)
            m_autoTreeBoxes.ForEach(box => DrawLabel(gui, box.Center, $"{box.Index}"));
    }

    private void Plant(AutoTreeBox box, float radius)
    {
        for (var tries = box.TreeCountInRect; tries > 0; tries--)
        {
            var point = new Vector3(Dice.Range(box.X, box.X + box.Width), m_treeHheight, Dice.Range(box.Y, box.Y + box.Height));
            if (!PointinTriangle(box.PointA, box.PointB, box.PointC, point) || !CheckNearbyAutoTreeBox(box, point, radius))
                continue;

            box.AddTreePoint(point);
            if (box.ExistentTree.Count >= box.TreeCountInTriangle)
                return;
        }
    }
}
