using Engine.UI;

namespace Client;

/// <summary>Base of the components that fit their object to the root canvas, at start and whenever its size changes.</summary>
public abstract class UIResAdaptaBase : Component
{
    protected Vector2 m_cacheCanvasSize;

    private RectTransform? m_canvasRect;

    /// <summary>Zero outside any canvas.</summary>
    public Vector2 GetCanvasSize() => (m_canvasRect ??= Canvas.Above(Object)?.RootCanvas.RectTransform)?.Size ?? Vector2.Zero;

    public abstract void UpdateSize();

    protected override void OnStart()
    {
        m_cacheCanvasSize = GetCanvasSize();
        UpdateSize();
    }

    protected override void OnUpdate()
    {
        var size = GetCanvasSize();
        if (size == m_cacheCanvasSize)
            return;

        m_cacheCanvasSize = size;
        UpdateSize();
    }
}
