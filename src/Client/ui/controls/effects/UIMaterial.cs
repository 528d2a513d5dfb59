using Engine.UI;

namespace Client;

/// <summary>Writes two values, which clips can animate, into the material of the image beside it.</summary>
public class UIMaterial : Component
{
    public float N_mask;
    public Color Color;

    private static readonly ShaderProperty s_mask = "_N_mask";
    private static readonly ShaderProperty s_tint = "_TintColor";

    private Material? m_material;

    protected override void OnCreate() => m_material = Get<Image>()?.Material;

    protected override void OnStart() => Apply();

    protected override void OnUpdate() => Apply();

    private void Apply()
    {
        m_material?.SetFloat(s_mask, N_mask);
        m_material?.SetColor(s_tint, Color);
    }
}
