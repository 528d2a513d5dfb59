namespace Tables;

/// <summary>A place on the map in thousandths of a client unit, as on the wire.</summary>
public readonly record struct MapPoint(long X, long Y)
{
    public double DistanceTo(MapPoint other) => double.Hypot(other.X - X, other.Y - Y);

    /// <summary>In radians from the map's x towards its y.</summary>
    public double AngleTo(MapPoint other) => Math.Atan2(other.Y - Y, other.X - X);

    public MapPoint Moved(double distance, double angle) =>
        new(X + (long)(Math.Cos(angle) * distance), Y + (long)(Math.Sin(angle) * distance));
}

/// <summary>Where something is that moves along a line of points at a constant speed.</summary>
public static class Paths
{
    public static double Length(ReadOnlySpan<MapPoint> points)
    {
        var length = 0d;
        for (var i = 1; i < points.Length; i++)
            length += points[i - 1].DistanceTo(points[i]);
        return length;
    }

    /// <summary>The whole seconds after which the end is reached.</summary>
    public static long Seconds(ReadOnlySpan<MapPoint> points, long speed) => (long)Math.Ceiling(Length(points) / speed);

    /// <summary>The place after so much of the way, and the index of the point that comes next; beyond the last point at the end.</summary>
    public static (MapPoint Place, int Next) At(ReadOnlySpan<MapPoint> points, double travelled)
    {
        travelled = Math.Max(0, travelled);
        for (var next = 1; next < points.Length; next++)
        {
            var (from, to) = (points[next - 1], points[next]);
            var leg = from.DistanceTo(to);
            if (travelled < leg)
                return (new MapPoint(Between(from.X, to.X, travelled / leg), Between(from.Y, to.Y, travelled / leg)), next);
            travelled -= leg;
        }

        return (points[^1], points.Length);
    }

    /// <summary>What is left of a path after so much of the way, beginning with the present place.</summary>
    public static MapPoint[] Rest(ReadOnlySpan<MapPoint> points, double travelled)
    {
        var (place, next) = At(points, travelled);
        return [place, .. points[next..]];
    }

    private static long Between(long from, long to, double share) => (long)Math.Round(double.Lerp(from, to, share));
}
