using System.Text.RegularExpressions;

namespace Content;

/// <summary>A recipe line with the values that its <c>$names</c> have where it is used.</summary>
internal sealed partial class KitStep(RecipeLine line, KitValues values)
{
    public RecipeLine Line => line;

    public bool Has(string key) => line.Settings.ContainsKey(key);

    /// <summary>Whether the word follows the material and the colour.</summary>
    public bool Is(string word) => line.Words.Skip(2).Contains(word);

    public string Word(int index) => Filled(line.Word(index));

    /// <summary>Reads a word with any parser; its <see cref="FormatException"/> becomes an error at the line that gave the value.</summary>
    public T Word<T>(int index, Func<string, T> parse) => Read(line.Word(index), parse);

    public string Text(string key, string? fallback = null) => Filled(line.Text(key, fallback));

    /// <summary>The same as for a word.</summary>
    public T Text<T>(string key, Func<string, T> parse, string? fallback = null) => Read(line.Text(key, fallback), parse, key);

    /// <summary>Reads a setting of the line, or else of the part or sprite that it belongs to, if either has it.</summary>
    public T? Given<T>(string key, Func<string, T> parse) where T : class =>
        Has(key) ? Text(key, parse) : values.Find(key) is { } value ? value.Giver.Convert(value.Text, parse) : null;

    public float Number(string key, float fallback) => Has(key) ? Numbers(key, 1, 1)[0] : fallback;

    /// <param name="key">The setting.</param>
    /// <param name="least">How many numbers it needs.</param>
    /// <param name="most">How many it can have, if that is more.</param>
    public float[] Numbers(string key, int least, int most = 0) => Text(key, text =>
    {
        var numbers = Array.ConvertAll(text.Split(','), RecipeLine.ToNumber);
        if (key == "scale" && numbers.Contains(0))
            throw new FormatException($"'scale={text}' leaves nothing to be seen: a decimal number has a point");
        return numbers.Length >= least && numbers.Length <= Math.Max(least, most) ? numbers
            : throw new FormatException($"'{key}' needs {(most > least ? $"{least} to {most} numbers" : least == 1 ? "one number" : $"{least} numbers")}, and has {numbers.Length}");
    });

    public T Choice<T>(string key) where T : struct, Enum => Text(key, text => Enum.TryParse<T>(text, true, out var choice) ? choice
        : throw new FormatException($"'{text}' is none of {string.Join(", ", Enum.GetNames<T>()).ToLowerInvariant()}"), "0");

    /// <summary>The values inside a part: this line's settings beat the part's defaults, which beat those from outside.</summary>
    public KitValues ValuesFor(RecipeLine part) => values.With(part)
        .With(line.Settings.Select(setting => KeyValuePair.Create(setting.Key, new KitValues.Value(Filled(setting.Value), GiverOf(setting.Value, setting.Key)))));

    /// <summary>An error about a word, at the line that gave it.</summary>
    public ContentException Error(int word, string problem) => GiverOf(line.Word(word)).Error(problem);

    private T Read<T>(string written, Func<string, T> parse, string key = "") => GiverOf(written, key).Convert(Filled(written), parse);

    private RecipeLine GiverOf(string written, string key = "") =>
        Name().Match(written) is { Success: true } name && values.Find(name.Value[1..]) is { } value ? value.Giver : line.GiverOf(key);

    private string Filled(string text) =>
        Name().Replace(text, name => values.Find(name.Value[1..])?.Text ?? throw line.Error($"{name.Value} has no value here"));

    [GeneratedRegex(@"\$[a-z]+")]
    private static partial Regex Name();
}
