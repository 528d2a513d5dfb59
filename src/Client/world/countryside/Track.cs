namespace Client;

/// <summary>A worn way between two landmarks. One that finds no way has no points.</summary>
internal sealed class Track(Vector2[] points, Patch patch, IReadOnlySet<Landmark> avoided)
{
    /// <summary>How far undergrowth, fields and buildings keep from its middle.</summary>
    private const float Verge = 0.55f;

    private readonly Bounds m_bounds = points.Select(ToGround).Aggregate(
        new Bounds(ToGround(points.FirstOrDefault()), Vector3.Zero), (bounds, point) => bounds.Including(point));

    public Patch Patch => patch;

    /// <summary>Whether it might run another way if that did not stand there.</summary>
    public bool Avoids(Landmark landmark) => avoided.Contains(landmark);

    public bool IsNear(Vector2 place, float distance)
    {
        if (!m_bounds.Intersects(new Bounds(ToGround(place), new Vector3(2 * distance))))
            return false;

        foreach (var point in points)
        {
            if (Vector2.DistanceSquared(point, place) < distance * distance)
                return true;
        }

        return false;
    }

    public bool Crosses(Plot plot)
    {
        if (!IsNear(plot.Middle, plot.Radius + Verge))
            return false;

        foreach (var point in points)
        {
            if (plot.Contains(point, Verge))
                return true;
        }

        return false;
    }

    private static Vector3 ToGround(Vector2 point) => new(point.X, 0, point.Y);
}
