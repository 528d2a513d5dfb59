namespace Client;

/// <summary>Plants woods over a strip of triangles: each about as dense as its neighbours, and no two trees too close.</summary>
public sealed class GizmosHelper : Component
{
    /// <summary>The height of every tree's foot.</summary>
    public float m_treeHheight;

    private const float DensityStep = 0.1f;
    private const int CornersPerBox = 3;

    private readonly List<AutoTreeBox> m_autoTreeBoxes = [];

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
