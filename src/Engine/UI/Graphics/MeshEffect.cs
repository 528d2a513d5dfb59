namespace Engine.UI;

/// <summary>Changes the mesh of the graphic on its object after it is built. Several effects run in component order.</summary>
public abstract class MeshEffect : UIComponent
{
    public abstract void ModifyMesh(GraphicMesh mesh);

    protected override void OnRunningChanged()
    {
        base.OnRunningChanged();
        SetMeshDirty();
    }

    protected void SetMeshValue<T>(ref T field, T value)
    {
        if (Change(ref field, value))
            SetMeshDirty();
    }

    private void SetMeshDirty() => Object?.Get<Graphic>()?.SetMeshDirty();
}
