using Engine.UI;

namespace Client;

/// <summary>What the screen shows fades over what comes next, where one full window takes another's place in a single frame.</summary>
internal sealed class Afterglow : RawImage
{
    private const float Seconds = 0.4f;

    /// <summary>Called while the old window still stands. It covers the world, so the camera of the windows sees all.</summary>
    public static void Leave()
    {
        if (CoreUtils.IsClearCore)
            return;

        var picture = CoreUtils.uiManager.GetUICamera().TakePicture();
        var layer = CoreUtils.uiManager.GetUILayer(UILayer.GuideLayer).Object;
        var glow = new SceneObject(nameof(Afterglow), layer) { Layer = layer.Layer };
        glow.GetOrAdd<RectTransform>().Stretch();
        var image = glow.GetOrAdd<Afterglow>();
        (image.Texture, image.RaycastTarget) = (picture, false);
        Tween.Fade(image, 0, Seconds).OnComplete(glow.Destroy);
    }

    protected override void OnDestroy()
    {
        Texture?.Destroy();
        base.OnDestroy();
    }
}
