namespace Client;

/// <summary>What stands on the map, as far as it matters for the fields and tracks around it.</summary>
/// <param name="Place">Its middle.</param>
/// <param name="IsCity">Whether people live there.</param>
/// <param name="Footprint">How far from its middle it covers the ground; 0 for something small.</param>
internal readonly record struct Landmark(Vector2 Place, bool IsCity, float Footprint)
{
    /// <summary>How far from its middle a track ends that leads to it.</summary>
    public float Threshold => IsCity ? 0.8f * Reach : Reach - 0.8f;

    /// <summary>How far from its middle a field begins, and a track that leads elsewhere passes.</summary>
    public float Reach => IsCity ? 2.2f : Math.Max(1.5f, Footprint);
}
