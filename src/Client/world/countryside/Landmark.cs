namespace Client;

/// <summary>What stands on the map, as far as it matters for the fields and tracks around it.</summary>
internal readonly record struct Landmark(Vector2 Place, bool IsCity)
{
    /// <summary>How far from its middle a track ends, and a field begins.</summary>
    public float Reach => IsCity ? 2.2f : 1.5f;
}
