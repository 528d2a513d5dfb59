namespace Client;

/// <summary>Colours one renderer of a small object: by a value of its shader, or for a map icon by a sprite drawn in that colour.</summary>
public sealed class ChangeColorHelper : Component
{
    private static readonly ShaderProperty s_color = "_Color", s_scale = "_Scale";

    /// <summary>The object whose renderer it changes.</summary>
    public SceneObject? m_change_color_sprite;

    /// <summary>In the order of <see cref="RS.Lod3IconColorIndex"/>.</summary>
    public Sprite[] m_color_sprites = [];

    private Color m_color = Color.White;
    private float m_scale = 1;

    public Renderer? GetRenderer() => m_change_color_sprite.OrNull()?.Get<Renderer>();

    public bool IsMapIcon() => GetRenderer() is SpriteRenderer { Sprite.Texture.Name: "map_icon" };

    public void SetColor(Color color, int colorToSpriteIndex = 0)
    {
        if (color == m_color || GetRenderer() is not { } renderer)
            return;

        m_color = color;
        if ((uint)colorToSpriteIndex < m_color_sprites.Length && IsMapIcon())
            ((SpriteRenderer)renderer).Sprite = m_color_sprites[colorToSpriteIndex];
        else
            renderer.Properties.SetColor(s_color, color);
    }

    public void SetScale(float scale)
    {
        if (scale != m_scale)
            GetRenderer()?.Properties.SetFloat(s_scale, m_scale = scale);
    }

    /// <summary>Without a renderer the whole object is switched.</summary>
    public void SetVisible(bool visible)
    {
        if (GetRenderer() is { } renderer)
            renderer.Enabled = visible;
        else
            Object.SetActive(visible);
    }

    public void SetLayerOrder(int order) => GetRenderer()?.SortingOrder = order;
}
