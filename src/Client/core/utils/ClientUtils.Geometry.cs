namespace Client;

// Geometry of the world map.
public static partial class ClientUtils
{
    /// <summary>What <see cref="LineInterCircle"/> leaves in a point for which it has no crossing.</summary>
    public static readonly Vector2 NoCrossing = new(65536, 65536);

    public static Vector2 GetCenterByPos(Vector2 pos, float tileWidth) => Common.GetCenterByPos(pos, tileWidth);

    public static Vector2 GetCenterByPos(float x, float y, float tileWidth) => Common.GetCenterByPos(new Vector2(x, y), tileWidth);

    public static bool RectLeftBottomContains(Rect rect, Vector2 point) => Common.RectLeftBottomContains(rect, point);

    public static Vector3[] GetCameraCornors(Camera camera, Plane plane) => Common.GetCameraCornors(camera, plane);

    /// <summary>Whether the endless line meets the circle. The points are where the segment enters and leaves it, if it does.</summary>
    public static bool LineInterCircle(
        Vector2 start, Vector2 end, Vector2 centre, double radiusSquared, out Vector2 point1, out Vector2 point2)
    {
        const double Tolerance = 0.00001;

        point1 = point2 = NoCrossing;
        var length = Vector2.Distance(start, end);
        var direction = (end - start) / length;
        var toCentre = centre - start;
        var nearest = Vector2.Dot(toCentre, direction);
        var discriminant = radiusSquared - toCentre.LengthSquared() + ((double)nearest * nearest);
        if (discriminant < 0)
            return false;

        var half = (float)Math.Sqrt(discriminant);
        point1 = OnSegment(nearest - half);
        point2 = OnSegment(nearest + half);
        return true;

        Vector2 OnSegment(float along) => along > -Tolerance && along - length < Tolerance ? start + (direction * along) : NoCrossing;
    }
}
