namespace Engine;

/// <summary>A program's arguments. Each option is taken out as it is read, so that what is left over can be refused.</summary>
public sealed class CommandLine(IEnumerable<string> arguments)
{
    private readonly List<string> _words = [.. arguments];

    /// <summary>Whether a word was given.</summary>
    public bool Flag(string name) => _words.Remove(name);

    /// <summary>The word that follows an option, or null if it was not given.</summary>
    public string? Value(string name)
    {
        if (_words.IndexOf(name) is not (>= 0 and var index))
            return null;
        var value = _words.ElementAtOrDefault(index + 1) ?? throw new FormatException($"{name} needs a value.");
        _words.RemoveRange(index, 2);
        return value;
    }

    /// <summary>The first word that is left, or null if there is none or it looks like an option. Read the options before.</summary>
    public string? Next()
    {
        if (_words is not [var word, ..] || word.StartsWith("--", StringComparison.Ordinal))
            return null;
        _words.RemoveAt(0);
        return word;
    }

    /// <summary>The "WxH" of "--size", or the default window size.</summary>
    public (int Width, int Height) Size() => GivenSize() ?? (Screen.DefaultWidth, Screen.DefaultHeight);

    /// <summary>The "WxH" of "--size", or null.</summary>
    public (int Width, int Height)? GivenSize() => Value("--size")?.Split('x') switch
    {
        null => null,
        [var across, var down] when int.TryParse(across, out var width) && int.TryParse(down, out var height) => (width, height),
        _ => throw new FormatException("--size takes a width and a height, such as 1440x810."),
    };

    public void RefuseRest()
    {
        if (_words.Count > 0)
            throw new FormatException($"\"{_words[0]}\" is not understood.");
    }
}
