using System.Collections.Immutable;
using System.Text.RegularExpressions;

namespace Content;

/// <summary>A recipe line with the values that its <c>$names</c> have where it is used.</summary>
internal sealed partial class KitStep(RecipeLine line, ImmutableDictionary<string, string> values)
{
    public RecipeLine Line => line;

    public bool Has(string key) => line.Settings.ContainsKey(key);

    /// <summary>Whether the word follows the material and the colour.</summary>
    public bool Is(string word) => line.Words.Skip(2).Contains(word);

    public string Word(int index) => Filled(line.Word(index));

    public string Text(string key, string? fallback = null) => Filled(line.Text(key, fallback));

    /// <summary>A setting of the line, or else of the part or sprite that it belongs to.</summary>
    public string? Given(string key) => Has(key) ? Text(key) : values.GetValueOrDefault(key);

    public float Number(string key, float fallback) => Has(key) ? Numbers(key, 1)[0] : fallback;

    public float[] Numbers(string key, int atLeast)
    {
        var numbers = line.Convert(Text(key), text => Array.ConvertAll(text.Split(','), float.Parse));
        return numbers.Length >= atLeast ? numbers : throw line.Error($"'{key}' needs {atLeast} numbers");
    }

    public T Choice<T>(string key) where T : struct, Enum =>
        Enum.TryParse<T>(Text(key, "0"), true, out var choice) ? choice : throw line.Error($"'{Text(key)}' is no {key}");

    /// <summary>The values inside a part: this line's settings beat the part's defaults, which beat those from outside.</summary>
    public ImmutableDictionary<string, string> ValuesFor(RecipeLine part) =>
        values.SetItems(part.Settings).SetItems(line.Settings.Select(setting => KeyValuePair.Create(setting.Key, Filled(setting.Value))));

    private string Filled(string text) =>
        Name().Replace(text, name => values.GetValueOrDefault(name.Value[1..]) ?? throw line.Error($"{name.Value} has no value here"));

    [GeneratedRegex(@"\$[a-z]+")]
    private static partial Regex Name();
}
