using Engine.UI;

namespace Client;

/// <summary>What the screen shows fades over what comes next, where one scene takes another's place in a single frame.</summary>
internal sealed class Afterglow : RawImage
{
    private const float Seconds = 0.4f, WorldSeconds = 0.2f;

    private static bool IsSeen => !CoreUtils.IsClearCore && FrameRenderer.IsWatched;

    /// <summary>Called while the old scene still stands.</summary>
    /// <param name="isHeld">As long as this holds, the next one is not there yet.</param>
    public static void Leave(Func<bool>? isHeld = null)
    {
        if (IsSeen)
            Show(Camera.TakePictureOfScreen(), CoreUtils.uiManager.GetUILayer(UILayer.LoadingLayer).Object, Seconds, isHeld);
    }

    /// <summary>The same for the world alone, under all windows. One that still fades is enough.</summary>
    public static void LeaveWorld(Camera world)
    {
        if (IsSeen && world.LayerMask != 0 && CoreUtils.uiManager.GetBackgroundRT() is { Object: { ChildCount: 0 } behindWindows })
            Show(world.TakePicture(), behindWindows, WorldSeconds);
    }

    protected override void OnDestroy()
    {
        Texture?.Destroy();
        base.OnDestroy();
    }

    private static void Show(Texture picture, SceneObject parent, float seconds, Func<bool>? isHeld = null)
    {
        var glow = new SceneObject(nameof(Afterglow), parent) { Layer = parent.Layer };
        glow.GetOrAdd<RectTransform>().Stretch();
        var image = glow.Add<Afterglow>();
        (image.Texture, image.Covers, image.RaycastTarget) = (picture, true, false);
        Tween.Fade(image, 0, seconds).HoldWhile(isHeld).OnComplete(glow.Destroy);
    }
}
