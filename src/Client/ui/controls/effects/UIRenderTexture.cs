using Engine.UI;

namespace Client;

/// <summary>Shows a camera's picture in the raw image beside it, at the widget's size.</summary>
public class UIRenderTexture : Component
{
    public Camera? m_Camera;

    private RawImage? m_RawImage;
    private RenderTexture? m_RenderTexture;

    public void Init()
    {
        Release();
        m_RawImage = Get<RawImage>();
        if (m_RawImage == null)
            return;

        var size = Vector2.Max(m_RawImage.RectTransform.Size, Vector2.One);
        m_RenderTexture = new RenderTexture((int)size.X, (int)size.Y);
        m_RawImage.Texture = m_RenderTexture;
        m_Camera?.TargetTexture = m_RenderTexture;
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
        if (m_RenderTexture == null)
            return;

        if (m_Camera?.TargetTexture == m_RenderTexture)
            m_Camera.TargetTexture = null;
        m_RawImage?.Texture = null;
        m_RenderTexture.Destroy();
        m_RenderTexture = null;
    }
}
