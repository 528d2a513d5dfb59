using System.Globalization;

namespace Tables;

/// <summary>An entry "id*count" of a table's list. Further parts of the entry are ignored.</summary>
public readonly record struct Amount(int Id, long Count)
{
    public static Amount Parse(string entry) =>
        TryParse(entry, out var amount) ? amount : throw new FormatException($"\"{entry}\" is no id*count.");

    public static bool TryParse(string entry, out Amount amount)
    {
        amount = default;
        if (entry.Split(Cell.PartSeparator) is not [var first, var second, ..]
            || !int.TryParse(first, CultureInfo.InvariantCulture, out var id)
            || !long.TryParse(second, CultureInfo.InvariantCulture, out var count))
            return false;

        amount = new Amount(id, count);
        return true;
    }

    /// <summary>The entries of a list cell that are well formed.</summary>
    public static List<Amount> ParseAll(IEnumerable<string>? entries)
    {
        var amounts = new List<Amount>();
        foreach (var entry in entries ?? [])
        {
            if (TryParse(entry, out var amount))
                amounts.Add(amount);
        }

        return amounts;
    }
}
