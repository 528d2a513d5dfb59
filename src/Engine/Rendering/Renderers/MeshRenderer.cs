namespace Engine;

/// <summary>Draws a mesh at its object; lit and solid unless it is given another material.</summary>
public sealed class MeshRenderer : Renderer
{
    public Mesh? Mesh { get; set; }

    /// <summary>In place of the material's.</summary>
    public Texture? Texture { get; set; }

    public override Bounds Bounds => Mesh?.Bounds.Transformed(Object.LocalToWorld) ?? base.Bounds;

    protected internal override Vector3 SortPoint => Bounds.Center;

    protected override Material DefaultMaterial => Material.Lit;

    protected internal override void Submit(DrawList list)
    {
        if (Mesh.Exists() && list.Frustum.Sees(Mesh.Bounds, Object.LocalToWorld))
            list.AddMesh(StateFor(Texture), Mesh, Object.LocalToWorld);
    }
}
