using System.Globalization;

namespace Tables;

/// <summary>A price in currencies and at most one kind of item.</summary>
public readonly record struct Cost(long Food = 0, long Wood = 0, long Stone = 0, long Gold = 0, long Gems = 0, Amount Item = default)
{
    /// <summary>
    /// Reads entries "kind*id*count": kind 2 is an item, kind 1 or no number a currency. A later entry for the same thing replaces the
    /// earlier one; malformed entries are passed over.
    /// </summary>
    public static Cost Parse(IEnumerable<string>? entries)
    {
        Cost cost = default;
        foreach (var entry in entries ?? [])
        {
            if (entry.Split(Cell.PartSeparator) is not [var kind, var what, var howMany]
                || !int.TryParse(what, CultureInfo.InvariantCulture, out var id)
                || !long.TryParse(howMany, CultureInfo.InvariantCulture, out var count))
                continue;

            cost = (int.TryParse(kind, CultureInfo.InvariantCulture, out var number) ? number : 1, id) switch
            {
                (1, 1) => cost with { Gems = count },
                (1, 2) => cost with { Gold = count },
                (1, 3) => cost with { Food = count },
                (1, 4) => cost with { Wood = count },
                (1, 5) => cost with { Stone = count },
                (2, _) => cost with { Item = new Amount(id, count) },
                _ => cost,
            };
        }

        return cost;
    }

    /// <summary>The four resources, each changed by itself.</summary>
    public Cost Each(Func<long, long> change) => new(change(Food), change(Wood), change(Stone), change(Gold));

    /// <summary>The four resources, each combined with the other's.</summary>
    public Cost Each(Cost other, Func<long, long, long> combine) =>
        new(combine(Food, other.Food), combine(Wood, other.Wood), combine(Stone, other.Stone), combine(Gold, other.Gold));

    /// <summary>Whether these resources pay for the other's.</summary>
    public bool Covers(Cost other) => Food >= other.Food && Wood >= other.Wood && Stone >= other.Stone && Gold >= other.Gold;
}
