using Engine.UI;

namespace Client;

/// <summary>What the screen shows fades over what comes next, where one scene takes another's place in a single frame.</summary>
internal sealed class Afterglow : RawImage
{
    private const float Seconds = 0.4f;

    /// <summary>Called while the old scene still stands.</summary>
    /// <param name="isHeld">As long as this holds, the next one is not there yet.</param>
    public static void Leave(Func<bool>? isHeld = null)
    {
        if (CoreUtils.IsClearCore)
            return;

        var picture = Camera.TakePictureOfScreen();
        var layer = CoreUtils.uiManager.GetUILayer(UILayer.LoadingLayer).Object;
        var glow = new SceneObject(nameof(Afterglow), layer) { Layer = layer.Layer };
        glow.GetOrAdd<RectTransform>().Stretch();
        var image = glow.Add<Afterglow>();
        (image.Texture, image.Covers, image.RaycastTarget) = (picture, true, false);
        Tween.Fade(image, 0, Seconds).HoldWhile(isHeld).OnComplete(glow.Destroy);
    }

    protected override void OnDestroy()
    {
        Texture?.Destroy();
        base.OnDestroy();
    }
}
