namespace Client;

/// <summary>One triangle of a strip of woods, with the trees that stand in it.</summary>
public sealed class AutoTreeBox
{
    private readonly List<Vector3> m_treePoints = [];

    public AutoTreeBox(Vector3 a, Vector3 b, Vector3 c)
    {
        (PointA, PointB, PointC) = (a, b, c);
        var (least, most) = (Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)));
        (X, Y, Width, Height) = (least.X, least.Z, most.X - least.X, most.Z - least.Z);
    }

    public Vector3 PointA { get; }

    public Vector3 PointB { get; }

    public Vector3 PointC { get; }

    /// <summary>The rectangle around it, on the ground.</summary>
    public float X { get; }

    public float Y { get; }

    public float Width { get; }

    public float Height { get; }

    /// <summary>From 0 to 1.</summary>
    public float Density { get; set; }

    /// <summary>How often a place is tried.</summary>
    public int TreeCountInRect { get; set; }

    /// <summary>How many trees are enough.</summary>
    public int TreeCountInTriangle { get; set; }

    /// <summary>Its neighbours in the strip, whose ends are neighbours too.</summary>
    public AutoTreeBox? Next { get; set; }

    public AutoTreeBox? Previous { get; set; }

    public int Index { get; set; }

    public float RectArea => Width * Height;

    public float TriangleArea => Vector3.Cross(PointB - PointA, PointC - PointA).Length() / 2;

    public Vector3 Center => (PointA + PointB + PointC) / 3;

    public IReadOnlyList<Vector3> ExistentTree => m_treePoints;

    public Vector3[] GetRectanglePoints() => [new(X, 0, Y), new(X + Width, 0, Y), new(X + Width, 0, Y + Height), new(X, 0, Y + Height)];

    public bool HaveTreePoint(Vector3 point) => m_treePoints.Contains(point);

    public bool AddTreePoint(Vector3 point)
    {
        if (HaveTreePoint(point))
            return false;

        m_treePoints.Add(point);
        return true;
    }
}
