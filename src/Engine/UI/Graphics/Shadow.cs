namespace Engine.UI;

/// <summary>Draws a shifted copy of the graphic behind it.</summary>
public class Shadow : MeshEffect
{
    public Color EffectColor { get; set => SetMeshValue(ref field, value); } = new(0, 0, 0, 0.5f);
    public Vector2 EffectDistance { get; set => SetMeshValue(ref field, value); } = new(1, -1);

    public override void ModifyMesh(GraphicMesh mesh) => mesh.AddCopiesBehind([EffectDistance], EffectColor);
}
