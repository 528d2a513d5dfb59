using System.Collections.Immutable;

namespace Content;

/// <summary>What the <c>$names</c> of a recipe stand for where it is used, each with the line that says so.</summary>
internal sealed class KitValues
{
    public static readonly KitValues None = new(ImmutableDictionary<string, Value>.Empty);

    private readonly ImmutableDictionary<string, Value> _values;

    private KitValues(ImmutableDictionary<string, Value> values) => _values = values;

    public Value? Find(string name) => _values.GetValueOrDefault(name);

    /// <summary>With the settings of a line, as they are written.</summary>
    public KitValues With(RecipeLine line) => With(line.Settings.Select(setting => KeyValuePair.Create(setting.Key, new Value(setting.Value, line.GiverOf(setting.Key)))));

    public KitValues With(IEnumerable<KeyValuePair<string, Value>> values) => new(_values.SetItems(values));

    public sealed record Value(string Text, RecipeLine Giver);
}
