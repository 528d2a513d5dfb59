using System.Globalization;

namespace Tables;

/// <summary>
/// What the entries of a column may be, beyond their type. The content build refuses a row that breaks it; the game, whose files may come
/// from elsewhere, passes over what it cannot use.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public abstract class CellRuleAttribute(string form) : Attribute
{
    /// <summary>What would be right, for whoever has to mend the cell.</summary>
    public string Form => form;

    public abstract bool Allows(string entry);
}

/// <summary>Numbers joined by "*", one for each part of the form: "item*count".</summary>
public sealed class PartsAttribute(string form) : CellRuleAttribute(form)
{
    public override bool Allows(string entry)
    {
        var parts = entry.Split(Cell.PartSeparator);
        return parts.Length == Form.Split(Cell.PartSeparator).Length
            && Array.TrueForAll(parts, part => double.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out _));
    }
}

/// <summary>An entry of a price, as <see cref="Cost"/> reads it.</summary>
public sealed class PriceAttribute() : CellRuleAttribute("kind*id*amount: 1*2 to 1*5 for gold, food, wood and stone, 1*1 for gems, 2*ITEM for an item")
{
    public override bool Allows(string entry) =>
        char.IsAsciiDigit(entry.FirstOrDefault()) && !entry.Contains('-') && default(Cost).TryAdd(entry, out _);
}

/// <summary>A colour in hexadecimal digits, of which a shorter form has half and a longer one gives the opacity.</summary>
public sealed class ColourAttribute() : CellRuleAttribute("#rrggbb")
{
    public override bool Allows(string entry) =>
        entry.Length is 4 or 7 or 9 && entry[0] == '#' && uint.TryParse(entry.AsSpan(1), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out _);
}

/// <summary>One of a few numbers, each of which the game treats in its own way.</summary>
public sealed class AmongAttribute(params int[] choices) : CellRuleAttribute(string.Join(", ", choices))
{
    public override bool Allows(string entry) => int.TryParse(entry, CultureInfo.InvariantCulture, out var number) && choices.Contains(number);
}

/// <summary>A number that a slip of the pen could turn into nothing, or into taking instead of giving.</summary>
public sealed class AtLeastAttribute(int least) : CellRuleAttribute($"{least} or more")
{
    public override bool Allows(string entry) => int.TryParse(entry, CultureInfo.InvariantCulture, out var number) && number >= least;
}
