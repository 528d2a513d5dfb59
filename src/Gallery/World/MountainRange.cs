namespace Gallery;

/// <summary>Draws all mountains as instances of one mesh.</summary>
internal sealed class MountainRange(Mesh peak, Matrix4x4[] placements) : Component
{
    protected override void OnUpdate() => DirectDraw.Instances(peak, placements, Material.Lit);
}
