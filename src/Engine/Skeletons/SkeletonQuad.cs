namespace Engine;

/// <summary>A sprite with the matrix that takes the unit square to its place in the skeleton.</summary>
internal readonly record struct SkeletonQuad(Sprite Sprite, Matrix3x2 Placement, Vector4 Tint, bool Additive)
{
    private static readonly Vector2[] s_corners = [Vector2.Zero, Vector2.UnitY, Vector2.One, Vector2.UnitX];

    public void Write(Span<Vertex> quad, in Matrix4x4 pixelsToTarget, Color color)
    {
        color *= Color.FromVector(Tint);
        for (var i = 0; i < s_corners.Length; i++)
        {
            var position = Vector3.Transform(Vector2.Transform(s_corners[i], Placement).WithZ(), pixelsToTarget);
            quad[i] = new Vertex(position, color, Vector2.Lerp(Sprite.UvMin, Sprite.UvMax, s_corners[i]));
        }
    }
}
