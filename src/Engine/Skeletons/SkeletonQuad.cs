namespace Engine;

/// <summary>A sprite with the matrix that takes the unit square to its place in the skeleton.</summary>
internal readonly record struct SkeletonQuad(Sprite Sprite, Matrix3x2 Placement, Vector4 Tint, bool Additive)
{
    private static readonly Vector2[] Corners = [Vector2.Zero, Vector2.UnitY, Vector2.One, Vector2.UnitX];

    public void Write(Span<Vertex> quad, in Matrix4x4 pixelsToTarget, Color color)
    {
        color *= Color.FromVector(Tint);
        for (var i = 0; i < Corners.Length; i++)
        {
            var position = Vector3.Transform(Vector2.Transform(Corners[i], Placement).WithZ(), pixelsToTarget);
            quad[i] = new Vertex(position, color, Vector2.Lerp(Sprite.UvMin, Sprite.UvMax, Corners[i]));
        }
    }
}
