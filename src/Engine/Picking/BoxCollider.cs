namespace Engine;

/// <summary>A box in its object's space that rays can hit while it is running. It may be flat.</summary>
public sealed class BoxCollider : Component
{
    public Vector3 Center { get; set; }

    public Vector3 Size { get; set; } = Vector3.One;

    /// <summary>The box around it along the world's axes.</summary>
    public Bounds Bounds => LocalBox.Transformed(Object.LocalToWorld);

    private Bounds LocalBox => new(Center, Vector3.Abs(Size));

    /// <summary>Whether the <see cref="Bounds"/> of the two touch.</summary>
    public bool Overlaps(BoxCollider other) => Bounds.Intersects(other.Bounds);

    /// <summary>Whether a ray meets it, running or not; from inside the distance is 0.</summary>
    public bool IsHitBy(Ray ray, out float distance)
    {
        // Most boxes are far from the ray, and this test needs no inverse.
        var bounds = Bounds;
        if (!ray.Hits(bounds with { Size = bounds.Size + new Vector3(0.01f) }, out distance))
            return false;

        // A flat box often comes from a scale of 0, which has no inverse: such an axis is moved into the size.
        var toWorld = Object.LocalToWorld;
        var box = LocalBox;
        for (var axis = 0; axis < 3; axis++)
        {
            if (toWorld[axis] != Vector4.Zero)
                continue;

            var normal = Vector3.Cross(toWorld[(axis + 1) % 3].AsVector3(), toWorld[(axis + 2) % 3].AsVector3());
            toWorld[axis] = new Vector4(normal, 0);
            box = new Bounds(box.Center.WithElement(axis, 0), box.Size.WithElement(axis, 0));
        }

        // The offset is taken off first: far from the origin it would swallow the digits of a small box.
        var origin = ray.Origin - toWorld.Translation;
        toWorld.Translation = Vector3.Zero;
        return Matrix4x4.Invert(toWorld, out var toLocal)
            && new Ray(Vector3.Transform(origin, toLocal), Vector3.Transform(ray.Direction, toLocal)).Hits(box, out distance);
    }

    protected override void OnRunningChanged() => _ = IsRunning ? Picking.Colliders.Add(this) : Picking.Colliders.Remove(this);
}
