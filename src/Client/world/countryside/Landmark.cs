namespace Client;

/// <summary>What stands on the map, as far as it matters for the fields and tracks around it.</summary>
internal sealed class Landmark(Vector2 place, bool isCity)
{
    public Vector2 Place => place;

    public bool IsCity => isCity;

    /// <summary>How far from its middle a track ends, and a field begins.</summary>
    public float Reach => isCity ? 2.2f : 1.5f;

    /// <summary>Neither fog nor the guide hides it.</summary>
    public bool IsSeen { get; set; }

    /// <summary>It no longer stands there.</summary>
    public bool IsGone { get; set; }

    /// <summary>The land around it has to be looked at.</summary>
    public bool IsWaiting { get; set; }
}
