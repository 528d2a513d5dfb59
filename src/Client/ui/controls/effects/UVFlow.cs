/*
 * Adds speed times frame time to an offset and writes it, with the tiling, into the renderer's
 * material each frame. A ParticleGraphic beside it is handed that material at start.
 */
using Engine.UI;

namespace Client;

/// <summary>Scrolls a texture of its renderer's own material.</summary>
public class UVFlow : Component
{
    public float speedX;
    public float speedY = 0.5f;
    public float tileX = 24;
    public float tileY = 1;
    public string UVName = "_MainTex";

    private float m_timeWentX;
    private float m_timeWentY;
    private Renderer? m_renderer;

    protected override void OnStart()
    {
        m_renderer = Get<Renderer>();
        if (m_renderer != null)
            Get<ParticleGraphic>()?.Material = m_renderer.Material;
    }

    protected override void OnUpdate()
    {
        m_timeWentX += Time.Delta * speedX;
        m_timeWentY += Time.Delta * speedY;
        if (m_renderer.IsMissing())
            return;

        m_renderer.Material.SetTextureOffset(UVName, new Vector2(m_timeWentX, m_timeWentY));
        // The scale is the inverse of the tile, so a tileX of 24 shows 1/24 of the texture's
        // width; neither tile may be 0.
        m_renderer.Material.SetTextureScale(UVName, new Vector2(1 / tileX, 1 / tileY));
    }
}
