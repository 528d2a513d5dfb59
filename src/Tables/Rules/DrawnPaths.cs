using System.Numerics;

namespace Tables;

/// <summary>A path as a client walks it: in client units and single precision. <see cref="Paths"/> is the server's exact form.</summary>
public static class DrawnPaths
{
    public static float Length(ReadOnlySpan<Vector2> points)
    {
        var length = 0f;
        for (var i = 1; i < points.Length; i++)
            length += Vector2.Distance(points[i - 1], points[i]);
        return length;
    }

    /// <summary>The nearest whole second, a half going to the even one; 0 without a speed.</summary>
    public static long Seconds(ReadOnlySpan<Vector2> points, float speed) => speed == 0 ? 0 : (long)Math.Round(Length(points) / speed);

    /// <summary>
    /// The place so long after the start, and the point at which its leg begins. Before the start it lies behind the path.
    /// </summary>
    public static (Vector2 Place, int Leg) At(ReadOnlySpan<Vector2> points, long milliseconds, float speed)
    {
        var travelled = milliseconds / 1000f * speed;
        for (var leg = 0; leg < points.Length - 1; leg++)
        {
            var step = points[leg + 1] - points[leg];
            var length = step.Length();
            if (travelled <= length)
                return (length == 0 ? points[leg] : points[leg] + (step / length * travelled), leg);
            travelled -= length;
        }

        return travelled > 0 ? (points[^1], points.Length - 1) : default;
    }
}
