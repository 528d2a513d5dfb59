namespace Client;

/// <summary>A rectangle on the ground that is turned by 45°, as everything in a city is.</summary>
public sealed class RotateRect
{
    /// <summary>Edges that are this near count as touching: inside for containing, outside for overlapping.</summary>
    public const float Inaccuracy = 0.05f;

    private const float Sin45 = 0.70721f;

    // In the turned frame, where the rectangle is upright.
    private Vector2 m_min, m_max;

    public RotateRect(Vector3 centre, Vector2 size) => UpdateRect(centre, size);

    public static bool IsOverlaps(RotateRect r0, RotateRect r1)
    {
        var (low, high) = (r0.m_min + new Vector2(Inaccuracy), r0.m_max - new Vector2(Inaccuracy));
        return (Between(r1.m_min.X, low.X, high.X) || Between(r1.m_max.X, low.X, high.X))
            && (Between(r1.m_min.Y, low.Y, high.Y) || Between(r1.m_max.Y, low.Y, high.Y));

        static bool Between(float value, float low, float high) => value >= low && value <= high;
    }

    /// <summary>The size's y runs along the world's diagonal (1, 1).</summary>
    public void UpdateRect(Vector3 centre, Vector2 size)
    {
        var middle = Sin45 * new Vector2(centre.X + centre.Z, centre.Z - centre.X);
        var half = Sin45 * Sin45 * new Vector2(size.Y, size.X);
        (m_min, m_max) = (middle - half, middle + half);
    }

    public bool Contains(RotateRect other) =>
        other.m_min.X >= m_min.X - Inaccuracy && other.m_max.X <= m_max.X + Inaccuracy
        && other.m_min.Y >= m_min.Y - Inaccuracy && other.m_max.Y <= m_max.Y + Inaccuracy;

    /// <summary>A corner of one lies in the other; two that only cross do not overlap.</summary>
    public bool Overlaps(RotateRect other) => IsOverlaps(this, other) || IsOverlaps(other, this);
}
