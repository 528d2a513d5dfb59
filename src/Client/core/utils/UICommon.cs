using Engine.UI;

namespace Client;

/// <summary>Small chores on widgets.</summary>
public static class UICommon
{
    /// <summary>Shows the first frame of a clip and stops it.</summary>
    public static void ResetAnimation(SceneObject go, string ani_name)
    {
        if (go.Get<Animation>() is not { } animation)
            return;

        animation.Sample(ani_name, 0);
        animation.Stop(ani_name);
    }

    /// <summary>"RRGGBB" or "RRGGBBAA", without a hash sign.</summary>
    public static Color HexRGBToColor(string hex) => hex.Length >= 8 ? ClientUtils.HexRGBAToColor(hex) : ClientUtils.HexRGBToColor(hex);

    public static void SetLocalEulerAngles(SceneObject go, float z) => go.LocalAngles = new Vector3(0, 0, z);

    public static void SetRectSizeDelta(RectTransform rt, float x, float y) => rt.SizeDelta = new Vector2(x, y);

    /// <summary>Where the world camera shows a scene point, in canvas units from the lower left corner.</summary>
    public static void WorldToUIPos(SceneObject go_canvas, float x, float y, float z, ref float rx, ref float ry)
    {
        if (Camera.Main is not { } camera || go_canvas.Rect() is not { } canvas)
            return;

        var point = camera.WorldToScreenPoint(new Vector3(x, y, z)).XY() * canvas.SizeDelta / Screen.Size;
        (rx, ry) = (point.X, point.Y);
    }
}
