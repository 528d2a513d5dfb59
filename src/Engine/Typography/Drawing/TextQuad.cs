namespace Engine.Typography;

/// <summary>What one UTF-16 unit draws. A blank has its advance as a quad without ink; a tag or line break has an empty one.</summary>
public record struct TextQuad(Vector2 Min, Vector2 Max, Vector2 UvMin, Vector2 UvMax, Color32 Color)
{
    public readonly bool IsEmpty => Min == Max;

    public readonly bool HasInk => UvMin != UvMax;

    /// <summary>Corner 0 is the top left, 1 the top right, 2 the bottom right, 3 the bottom left.</summary>
    public readonly Vector2 Corner(int index) => Pick(Min, Max, index);

    public readonly Vector2 CornerUv(int index) => Pick(UvMin, UvMax, index);

    private static Vector2 Pick(Vector2 min, Vector2 max, int corner) => new(corner is 1 or 2 ? max.X : min.X, corner < 2 ? max.Y : min.Y);
}
