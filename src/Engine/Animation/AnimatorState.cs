namespace Engine;

/// <summary>A clip as a state of a machine: how fast it runs, when it is entered and what follows it.</summary>
public sealed class AnimatorState
{
    internal AnimatorState(Clip clip) => (Clip, Name) = (clip, clip.Name);

    public string Name { get; internal set; }

    public Clip Clip { get; }

    public float Speed { get; internal set; } = 1;

    /// <summary>The state that begins when this one has run once.</summary>
    public string? Next { get; internal set; }

    /// <summary>The value of an integer parameter on which the machine comes here from any state.</summary>
    internal (string Parameter, int Value)? Condition { get; set; }

    internal List<StateBehaviour> Behaviours { get; } = [];
}
