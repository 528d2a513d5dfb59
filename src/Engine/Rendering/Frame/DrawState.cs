namespace Engine;

/// <summary>How some triangles are drawn. Neighbours in the drawing order that agree in all of it become one draw.</summary>
/// <param name="Texture">The shader's "_MainTex"; without one the material's own, else white.</param>
/// <param name="Material">Without one, <see cref="Material.Default"/>.</param>
public record struct DrawState(Texture? Texture, Material? Material = null)
{
    /// <summary>Values that win over the material's.</summary>
    public PropertyBlock? Properties { get; set; }

    /// <summary>Wins over the material's way of blending.</summary>
    public BlendMode? Blend { get; set; }

    /// <summary>Nothing is drawn outside this rectangle of world x and y. Shaders get it as "_ClipRect".</summary>
    public Rect? Clip { get; set; }

    public StencilState Stencil { get; set; }

    internal readonly bool IsPlain(Texture texture, Material material, PropertyBlock? properties) =>
        Texture == texture && Material == material && Properties == properties && Blend is null && Clip is null && Stencil == default;

    internal readonly bool CanShareDraw(in DrawState other) =>
        Texture == other.Texture
        && Material == other.Material
        && Blend == other.Blend
        && Clip == other.Clip
        && Stencil == other.Stencil
        && (Properties == other.Properties || (other.Properties != null && Properties?.HasSameValues(other.Properties) == true));
}
