namespace Client;

/// <summary>On the root of the field: the parts that the battle uses.</summary>
public sealed class TDWorldContent : Component
{
    public Camera? TdCamera;

    /// <summary>Carries the army that is being dragged.</summary>
    public SceneObject? TdDragObject;
    public SceneObject? GridsGo;

    /// <summary>Lights up the cell under that army.</summary>
    public Renderer? SelectedMat;
}
