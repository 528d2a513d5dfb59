namespace Engine;

/// <summary>Keys for properties of an object and its children, and the methods to call on the way. Shared by all who play it.</summary>
public sealed class Clip
{
    internal Clip(string name) => Name = name;

    public string Name { get; }

    /// <summary>Seconds for one run at speed 1.</summary>
    public float Length { get; internal set; }

    public bool Loop { get; internal set; }

    internal List<Track> Tracks { get; } = [];

    /// <summary>In order of time.</summary>
    internal List<ClipEvent> Events { get; } = [];
}
