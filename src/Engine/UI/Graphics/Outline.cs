namespace Engine.UI;

/// <summary>A shadow towards all four corners.</summary>
public class Outline : Shadow
{
    public override void ModifyMesh(GraphicMesh mesh)
    {
        var (x, y) = (EffectDistance.X, EffectDistance.Y);
        mesh.AddCopiesBehind([new(x, y), new(x, -y), new(-x, y), new(-x, -y)], EffectColor);
    }
}
