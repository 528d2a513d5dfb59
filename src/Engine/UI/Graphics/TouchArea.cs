namespace Engine.UI;

/// <summary>A rectangle that can be hit and draws nothing.</summary>
public class TouchArea : Graphic
{
    protected override void BuildMesh(GraphicMesh mesh)
    {
    }
}
