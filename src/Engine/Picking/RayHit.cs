namespace Engine;

/// <summary>Where a ray has met a collider.</summary>
public readonly record struct RayHit(BoxCollider Collider, Vector3 Point, float Distance)
{
    public SceneObject Object => Collider.Object;

    public SceneObject? Parent => Collider.Object.Parent;
}
