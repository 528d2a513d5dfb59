namespace Client;

// Rounding the corners of march lines and territory borders.
public static partial class Common
{
    public static readonly float m_smooth_angle = 10;

    /// <summary>Replaces each real turn by three points of a curve that begins and ends that far from the corner.</summary>
    public static Vector2[] SmoothTroopLine(Vector2[] path, float smooth_distance)
    {
        if (path.Length < 3)
            return path;

        var result = new List<Vector2> { path[0] };
        for (var i = 1; i < path.Length - 1; i++)
        {
            var corner = path[i];
            var turn = Vectors.Angle(new Vector3(corner - path[i - 1], 0), new Vector3(path[i + 1] - corner, 0));
            if (turn >= m_smooth_angle && TryCutCorner(path[i - 1], corner, path[i + 1], smooth_distance, out var entry, out var exit))
                result.AddRange(entry, (((entry + exit) / 2) + corner) / 2, exit);
            else
                result.Add(corner);
        }

        result.Add(path[^1]);
        return [.. result];
    }

    /// <summary>Cuts every inner corner, then does so <paramref name="iterate"/> more times at half the distance each.</summary>
    public static Vector2[] SmoothLine(Vector2[] path, float smooth_distance, int iterate = 0, int iterated_times = 0) =>
        SmoothLine(path, smooth_distance, false, null, iterate, iterated_times);

    /// <summary>As above, for a line that may be closed: its first corner can be cut too, and those in exPoints never are.</summary>
    public static Vector2[] SmoothLine(
        Vector2[] path, float smooth_distance, bool smooth_forst_point, ICollection<Vector2>? exPoints,
        int iterate = 0, int iterated_times = 0)
    {
        if (path.Length < 3)
            return path;

        var result = new List<Vector2>(path.Length * 2);
        var closed = path[0] == path[^1];
        var beforeFirst = closed ? path[^2] : path[^1];
        var firstIsStraight = Vector2.Distance((path[0] - beforeFirst).Normalized(), (path[1] - path[0]).Normalized()) < 1e-5f;
        if (smooth_forst_point && !firstIsStraight)
            AddCorner(beforeFirst, path[0], path[1]);
        else
            result.Add(path[0]);

        for (var i = 1; i < path.Length - 1; i++)
            AddCorner(path[i - 1], path[i], path[i + 1]);
        result.Add(closed ? result[0] : path[^1]);

        return iterate <= 0
            ? [.. result]
            : SmoothLine([.. result], smooth_distance / (iterated_times + 2), smooth_forst_point, exPoints, iterate - 1);

        void AddCorner(Vector2 before, Vector2 corner, Vector2 after)
        {
            if (exPoints?.Contains(corner) != true && TryCutCorner(before, corner, after, smooth_distance, out var entry, out var exit))
                result.AddRange(entry, exit);
            else
                result.Add(corner);
        }
    }

    // Both legs must have room for a cut at each of their ends.
    private static bool TryCutCorner(Vector2 before, Vector2 corner, Vector2 after, float distance, out Vector2 entry, out Vector2 exit)
    {
        var legIn = corner - before;
        var legOut = after - corner;
        entry = corner - (legIn.Normalized() * distance);
        exit = corner + (legOut.Normalized() * distance);
        return legIn.Length() > 2 * distance && legOut.Length() > 2 * distance;
    }
}
