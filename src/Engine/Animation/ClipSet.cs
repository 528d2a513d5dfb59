namespace Engine;

/// <summary>The clips of one file in their order, each also a state; the first is the default.</summary>
public sealed class ClipSet
{
    private readonly AnimatorState[] _states;

    internal ClipSet(string name, AnimatorState[] states)
    {
        Name = name;
        _states = states;
        Clips = Array.ConvertAll(states, state => state.Clip);
    }

    public string Name { get; }

    public IReadOnlyList<Clip> Clips { get; }

    public IReadOnlyList<AnimatorState> States => _states;

    public static ClipSet Load(string path) => Parse(File.ReadAllText(path), AppFolders.SourceOf(path));

    /// <exception cref="FormatException">Names the file and the line.</exception>
    public static ClipSet Parse(string text, string path = "clips") => new ClipSetReader(path).Read(text);

    public AnimatorState? FindState(string? name)
    {
        foreach (var state in _states)
        {
            if (state.Name == name)
                return state;
        }
        return null;
    }

    /// <summary>By the clip's own name, which need not be that of its state.</summary>
    public Clip? FindClip(string? name) => Array.Find(_states, state => state.Clip.Name == name)?.Clip;
}
