namespace Client;

/// <summary>Plane geometry for the markers at the edge of the screen and for territory checks.</summary>
public static class MathUtil
{
    private static readonly Vector2 s_viewportCentre = new(0.5f, 0.5f);

    /// <summary>The edges belong to the rectangle.</summary>
    public static bool RectContainsPoint(MapUIRect rect, Vector2 point) =>
        rect.x1 <= point.X && point.X <= rect.x2 && rect.y1 <= point.Y && point.Y <= rect.y2;

    /// <summary>Whether segment a–b meets segment c–d, and where. Touching counts; segments on one line always meet, at NaN.</summary>
    public static bool SegmentsIntersect(Vector2 a, Vector2 b, Vector2 c, Vector2 d, ref Vector2 intersectPoint)
    {
        intersectPoint = Vector2.Zero;
        var abc = Cross(a - c, b - c);
        var abd = Cross(a - d, b - d);
        if (abc * abd > 0)
            return false;

        var cda = Cross(c - a, d - a);
        var cdb = cda + abc - abd;
        if (cda * cdb > 0)
            return false;

        intersectPoint = a + (cda / (abd - abc) * (b - a));
        return true;
    }

    /// <summary>Where the segment meets the left, top, right and bottom edge, in that order; a corner counts twice.</summary>
    public static List<Vector2> GetIntersectPoint(Vector2 p1, Vector2 p2, Vector2 LT, Vector2 LD, Vector2 RT, Vector2 RD)
    {
        var crossings = new List<Vector2>();
        var point = Vector2.Zero;
        foreach (var (from, to) in (ReadOnlySpan<(Vector2, Vector2)>)[(LT, LD), (LT, RT), (RT, RD), (LD, RD)])
        {
            if (SegmentsIntersect(p1, p2, from, to, ref point))
                crossings.Add(point);
        }

        return crossings;
    }

    /// <summary>The two ends of the part of the segment that lies in the rectangle, a crossing first; none if it passes by.</summary>
    public static List<Vector2> RectIntersectSegment(MapUIRect rect, Vector2 p1, Vector2 p2)
    {
        var crossings = GetIntersectPoint(p1, p2, rect.LT, rect.LD, rect.RT, rect.RD);
        var startsInside = RectContainsPoint(rect, p1);
        if (startsInside || RectContainsPoint(rect, p2))
            return crossings.Count == 0 ? [p1, p2] : [crossings[0], startsInside ? p1 : p2];
        return crossings.Count == 0 ? [] : [crossings[0], crossings[Math.Min(1, crossings.Count - 1)]];
    }

    /// <summary>The point nearer to the centre of the viewport, unless the second is the centre itself. A tie gives the first.</summary>
    public static Vector2 FindClosestPoint(float x1, float y1, float x2, float y2)
    {
        var first = new Vector2(x1, y1);
        var second = new Vector2(x2, y2);
        return second != s_viewportCentre && SquaredDistanceToCentre(second) < SquaredDistanceToCentre(first) ? second : first;
    }

    public static bool RectIntersectCircle(float circleX, float circleZ, float rdPow2, float up, float down, float left, float right)
    {
        var nearest = new Vector2(MathF.Max(MathF.Min(circleX, right), left), MathF.Max(MathF.Min(circleZ, up), down));
        return Vector2.DistanceSquared(nearest, new Vector2(circleX, circleZ)) <= rdPow2;
    }

    private static float Cross(Vector2 u, Vector2 v) => (u.X * v.Y) - (u.Y * v.X);

    private static float SquaredDistanceToCentre(Vector2 point) => (float)(Math.Pow(point.X - 0.5, 2) + Math.Pow(point.Y - 0.5, 2));
}
