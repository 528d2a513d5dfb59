/*
 * Creates a render texture of the raw image's size in pixels and makes it both the camera's target
 * and the image's texture. Init runs at start, or once a UIResAdapta that is not yet ready calls
 * back. It releases the previous texture first, as destruction does.
 */
using Engine.UI;

namespace Client;

/// <summary>Shows a camera's picture in the raw image beside it, at the widget's size on screen.</summary>
public class UIRenderTexture : Component
{
    public Camera? m_Camera;

    private RawImage? m_rawImage;
    private RenderTexture? m_renderTexture;

    public void Init()
    {
        Release();
        m_rawImage = Get<RawImage>();
        if (m_rawImage == null)
            return;

        // Pixels per canvas unit: a screen height of 1080 over a canvas height of 720 gives 1.5.
        var pixelsInUnit =
            Canvas.Above(Object)?.RootCanvas is { Camera: not null } canvas ? Screen.Height / canvas.RectTransform.Height : 1;
        var size = Vector2.Max(Vector2.Round(m_rawImage.RectTransform.Size * pixelsInUnit * Screen.Density), Vector2.One);
        m_renderTexture = new RenderTexture((int)size.X, (int)size.Y);
        m_rawImage.Texture = m_renderTexture;
        m_Camera?.TargetTexture = m_renderTexture;
    }

    protected override void OnStart()
    {
        if (Get<UIResAdapta>() is { Inited: false } adapter)
            adapter.OnInitCallback += Init;
        else
            Init();
    }

    protected override void OnDestroy() => Release();

    private void Release()
    {
        if (m_renderTexture == null)
            return;

        // A target that was set on the camera since then is left alone.
        if (m_Camera?.TargetTexture == m_renderTexture)
            m_Camera.TargetTexture = null;
        m_rawImage?.Texture = null;
        m_renderTexture.Destroy();
        m_renderTexture = null;
    }
}
