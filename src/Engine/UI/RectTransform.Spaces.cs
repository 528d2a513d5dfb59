namespace Engine.UI;

public sealed partial class RectTransform
{
    public Vector3 LocalToWorld(Vector2 point) => Object.TransformPoint(new Vector3(point, 0));

    /// <summary>Fills four places: lower left, upper left, upper right, lower right.</summary>
    public void GetWorldCorners(Span<Vector3> corners) => GetCorners(Rect, Object.LocalToWorld, corners);

    /// <summary>The upright rectangle around this one in the coordinates of another.</summary>
    public Rect BoundsIn(RectTransform other)
    {
        var matrix = Matrix4x4.Identity;
        var current = Object;
        // Towards an ancestor only local values count, which is exact and holds while the ancestor is scaled to nothing.
        for (; current != null && current != other.Object; current = current.Parent)
        {
            matrix *= Matrix4x4.CreateScale(current.LocalScale) * Matrix4x4.CreateFromQuaternion(current.LocalRotation);
            matrix.Translation += current.LocalPosition;
        }
        return BoundsOf(Rect, current == null ? matrix * other.Object.WorldToLocal : matrix);
    }

    /// <summary>Where a screen point falls on the rectangle's plane. On failure <paramref name="local"/> keeps its value.</summary>
    /// <param name="screenPoint">In logical pixels from the bottom left.</param>
    /// <param name="camera">The camera that shows the rectangle; null means that of its canvas.</param>
    /// <param name="local">The point in the rectangle's own coordinates.</param>
    public bool ScreenToLocal(Vector2 screenPoint, Camera? camera, ref Vector2 local) =>
        (camera ?? Canvas.Above(Object)?.ViewCamera) is { } view && Intersect(view.ScreenPointToRay(screenPoint), ref local);

    public bool ContainsScreenPoint(Vector2 screenPoint, Camera? camera = null)
    {
        var local = Vector2.Zero;
        return ScreenToLocal(screenPoint, camera, ref local) && Rect.Contains(local);
    }

    /// <summary>Where a point of the rectangle is on the screen; zero if its canvas has no camera.</summary>
    public Vector2 LocalToScreen(Vector2 point) =>
        Canvas.Above(Object)?.ViewCamera?.WorldToScreenPoint(LocalToWorld(point)).AsVector2() ?? Vector2.Zero;

    internal static Rect BoundsOf(Rect rect, in Matrix4x4 matrix)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        GetCorners(rect, matrix, corners);
        var min = Vector3.Min(Vector3.Min(corners[0], corners[1]), Vector3.Min(corners[2], corners[3]));
        var max = Vector3.Max(Vector3.Max(corners[0], corners[1]), Vector3.Max(corners[2], corners[3]));
        return Rect.FromCorners(min.AsVector2(), max.AsVector2());
    }

    /// <summary>Solves origin + t × direction = position + x × right + y × up, so a z scale of 0 does no harm.</summary>
    internal bool Intersect(Ray ray, ref Vector2 local)
    {
        ref readonly var matrix = ref Object.LocalToWorld;
        var right = new Vector3(matrix.M11, matrix.M12, matrix.M13);
        var up = new Vector3(matrix.M21, matrix.M22, matrix.M23);
        var across = Vector3.Cross(ray.Direction, up);
        var determinant = Vector3.Dot(right, across);
        if (determinant == 0)
            return false;
        var offset = ray.Origin - matrix.Translation;
        var along = Vector3.Cross(offset, right);
        if (Vector3.Dot(up, along) / determinant < 0)
            return false;
        local = new Vector2(Vector3.Dot(offset, across), Vector3.Dot(ray.Direction, along)) / determinant;
        return true;
    }

    private static void GetCorners(Rect rect, in Matrix4x4 matrix, Span<Vector3> corners)
    {
        corners[0] = Vector3.Transform(new Vector3(rect.X, rect.Y, 0), matrix);
        corners[1] = Vector3.Transform(new Vector3(rect.X, rect.YMax, 0), matrix);
        corners[2] = Vector3.Transform(new Vector3(rect.XMax, rect.YMax, 0), matrix);
        corners[3] = Vector3.Transform(new Vector3(rect.XMax, rect.Y, 0), matrix);
    }
}
