using Engine.UI;

namespace Client;

/// <summary>Scrolls its renderer's texture.</summary>
public sealed class UVAnimation : Component
{
    /// <summary>Widths of the texture a second.</summary>
    public Vector2 speed;

    private static readonly ShaderProperty s_mainTex = "_MainTex";

    protected override void OnUpdate()
    {
        if (Get<Renderer>()?.Material is { } own)
            own.SetTextureOffset(s_mainTex, own.GetTextureOffset(s_mainTex) + (speed * Time.Delta));
    }
}

/// <summary>Gives two textures of its renderer or widget offsets that a clip can animate.</summary>
public sealed class UVMaterialModifier : Component
{
    public string m_textureName1 = "", m_textureName2 = "";
    public Vector2 m_offsetValue1, m_offsetValue2;

    protected override void OnUpdate()
    {
        // Particles in a window are drawn with their emitter's material, so they follow by themselves.
        if ((Get<Renderer>()?.Material ?? Get<Graphic>()?.Material) is not { } material)
            return;

        Apply(m_textureName1, m_offsetValue1);
        Apply(m_textureName2, m_offsetValue2);

        void Apply(string texture, Vector2 offset)
        {
            if (texture.Length > 0 && material.HasProperty(texture))
                material.SetTextureOffset(texture, offset);
        }
    }
}

/// <summary>An offset for one texture of a material.</summary>
public sealed class UVOffsetMaterialModifierData : Component
{
    public string m_textureName = "_MainTex";
    public Vector2 m_offsetValue;

    public void Apply(Material material)
    {
        if (material.HasProperty(m_textureName))
            material.SetTextureOffset(m_textureName, m_offsetValue);
        else
            Log.Warning($"UVMaterialModifier   没有属性:[{m_textureName}]");
    }
}
