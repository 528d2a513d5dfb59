namespace Engine;

/// <summary>The switches and parameters of one object that sounds, or, without an object, the states and parameters of all.</summary>
internal sealed class SoundSource(SceneObject? sceneObject, SoundSource? fallback)
{
    private readonly Handle _life = new(sceneObject);

    public SceneObject? Object => sceneObject;

    /// <summary>An event has been posted on it.</summary>
    public bool IsRegistered { get; set; }

    public bool IsUnregistered { get; set; }

    public bool HasEnded => IsUnregistered || _life.HasEnded;

    public Dictionary<string, string> Switches { get; } = [];

    public Dictionary<string, float> Parameters { get; } = [];

    public string? SwitchOf(string group) => Switches.GetValueOrDefault(group) ?? fallback?.SwitchOf(group);

    public float ValueOf(string parameter) => Parameters.TryGetValue(parameter, out var value) ? value : fallback?.ValueOf(parameter) ?? 0;
}
