using System.Globalization;

namespace Tables;

/// <summary>A price in currencies and at most one kind of item.</summary>
public readonly record struct Cost(long Food = 0, long Wood = 0, long Stone = 0, long Gold = 0, long Gems = 0, Amount Item = default)
{
    /// <summary>The sum of a table's list. What is no price costs nothing: the content build refuses it.</summary>
    public static Cost Parse(IEnumerable<string>? entries)
    {
        Cost cost = default;
        foreach (var entry in entries ?? [])
            cost.TryAdd(entry, out cost);
        return cost;
    }

    /// <summary>
    /// Reads an entry "kind*id*count": kind 2 is an item, kind 1 or no number a currency. It replaces an earlier one for the same thing.
    /// </summary>
    /// <returns>False if the entry is malformed or names something that nothing can cost.</returns>
    public bool TryAdd(string entry, out Cost cost)
    {
        cost = this;
        if (entry.Split(Cell.PartSeparator) is not [var kind, var what, var howMany]
            || !int.TryParse(what, CultureInfo.InvariantCulture, out var id)
            || !long.TryParse(howMany, CultureInfo.InvariantCulture, out var count))
            return false;

        Cost? sum = (int.TryParse(kind, CultureInfo.InvariantCulture, out var number) ? number : 1, id) switch
        {
            (1, 1) => this with { Gems = count },
            (1, 2) => this with { Gold = count },
            (1, 3) => this with { Food = count },
            (1, 4) => this with { Wood = count },
            (1, 5) => this with { Stone = count },
            (2, _) => this with { Item = new Amount(id, count) },
            _ => null,
        };
        cost = sum ?? this;
        return sum != null;
    }

    /// <summary>The four resources, each changed by itself.</summary>
    public Cost Each(Func<long, long> change) => new(change(Food), change(Wood), change(Stone), change(Gold));

    /// <summary>The four resources, each combined with the other's.</summary>
    public Cost Each(Cost other, Func<long, long, long> combine) =>
        new(combine(Food, other.Food), combine(Wood, other.Wood), combine(Stone, other.Stone), combine(Gold, other.Gold));

    /// <summary>Whether these resources pay for the other's.</summary>
    public bool Covers(Cost other) => Food >= other.Food && Wood >= other.Wood && Stone >= other.Stone && Gold >= other.Gold;
}
