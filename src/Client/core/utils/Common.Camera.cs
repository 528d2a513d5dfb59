namespace Client;

// Cameras, rays and the viewport, which runs from 0 to 1 on both axes.
public static partial class Common
{
    public static float m_previous_lod_Distance;

    public static float GetLodDistance() => WorldMainCamera.Instance?.getCurrentCameraDxf() ?? 0;

    public static float GetCameraDist() => WorldMainCamera.Instance?.getCurrentCameraDist() ?? 0;

    public static float GetCameraFov() => Camera.Main?.FieldOfView ?? 0;

    public static float GetPreviousLodDistance() => m_previous_lod_Distance;

    /// <summary>Where the corners of the view meet a plane: bottom left, bottom right, top right, top left.</summary>
    public static Vector3[] GetCameraCornors(Camera camera, Plane plane)
    {
        return [Corner(0, 0), Corner(1, 0), Corner(1, 1), Corner(0, 1)];

        // A corner that looks above the horizon meets the plane behind the camera.
        Vector3 Corner(float x, float y)
        {
            var ray = camera.ViewportPointToRay(new Vector2(x, y));
            return DistanceTo(plane, ray) is { } distance and not 0 ? ray.GetPoint(distance) : Vector3.Zero;
        }
    }

    public static Vector3 WorldToViewportPoint(Camera camera, Vector3 pos) => camera.WorldToViewportPoint(pos);

    public static Vector3 CalcRayEnterPos(Ray ray, float enter) => ray.GetPoint(enter);

    public static bool GetRayPlaneIntersection(ref Plane plane, Ray ray, ref Vector3 intersection)
    {
        var distance = DistanceTo(plane, ray);
        intersection = distance >= 0 ? ray.GetPoint(distance.Value) : Vector3.Zero;
        return distance >= 0;
    }

    /// <param name="camera">Null for the main camera.</param>
    /// <param name="border">Widens the viewport on every side. A point exactly on the edge is outside.</param>
    public static bool IsInViewPort(Camera? camera, Vector3 pos, float border = 0)
    {
        if ((camera.OrNull() ?? Camera.Main) is not { } viewer)
            return false;

        var point = viewer.WorldToViewportPoint(pos);
        return point.X > -border && point.X < 1 + border && point.Y > -border && point.Y < 1 + border;
    }

    /// <summary>The same for a point of the map.</summary>
    public static bool IsInViewPort2D(Camera? camera, float x, float y, float border = 0) =>
        IsInViewPort(camera, new Vector3(x, 0, y), border);

    public static bool IsInViewPort2DS(Camera? camera, float x, float y, string name = "") => IsInViewPort2D(camera, x, y);

    /// <summary>Draws the camera's view once, at the size <paramref name="wh"/>. The caller destroys the sprite's texture.</summary>
    /// <param name="pos">The point of that picture that becomes the bottom left corner.</param>
    public static Sprite ScreenShot(Camera camera, Vector2 pos, Vector2 wh, int mode = 0)
    {
        var rt = new RenderTexture((int)wh.X, (int)wh.Y);
        camera.TargetTexture = rt;
        camera.Render();
        camera.TargetTexture = null;
        var drawn = rt.Read();
        rt.DestroyNow();

        var picture = ImageUtil.Remap(drawn, drawn.Width, drawn.Height, (x, y) => (x + (int)pos.X, y + (int)pos.Y));
        drawn.DestroyNow();
        return new Sprite(picture, Vector2.Zero) { Name = $"Screenshot_{(long)(Time.UnscaledNow * 1000)}" };
    }

    public static void GetScreenSize(ref int w, ref int h) => (w, h) = (Screen.Width, Screen.Height);

    /// <summary>Negative behind the ray's origin; null for a ray that runs along the plane.</summary>
    private static float? DistanceTo(Plane plane, Ray ray)
    {
        var approach = Vector3.Dot(plane.Normal, ray.Direction);
        return MathF.Abs(approach) < 1e-6f ? null : -Plane.DotCoordinate(plane, ray.Origin) / approach;
    }
}
