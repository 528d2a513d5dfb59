using System.Globalization;

namespace Tables;

/// <summary>
/// What a column says of its cells, where they are neither empty nor 0. The content compiler holds them to it; the game, whose files may
/// come from elsewhere, passes over what it cannot use.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property, AllowMultiple = true)]
public abstract class CellAttribute : Attribute
{
    /// <summary>All entries, or all of an entry.</summary>
    public const int Whole = -1;

    /// <summary>The rows that it holds for, by their other columns: "type=5 subType!=3,4". By default, all.</summary>
    public string If { get; init; } = "";

    /// <summary>The one entry that it is about, from 0. By default, each.</summary>
    public int Entry { get; init; } = Whole;

    /// <summary>The last entry is something else, as the goal of a task after what narrows it down.</summary>
    public bool ButLast { get; init; }

    /// <summary>The part of an entry that it is about, from 0.</summary>
    public int Part { get; init; } = Whole;

    /// <summary>What of an entry it is about, as a pattern, where a column mixes several things.</summary>
    public string Like { get; init; } = "";
}

/// <summary>What the entries of a column may be, beyond their type.</summary>
public abstract class CellRuleAttribute(string form) : CellAttribute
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
        char.IsAsciiDigit(entry.FirstOrDefault()) && default(Cost).TryAdd(entry, out _);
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

/// <summary>A member of an enumeration.</summary>
public sealed class AmongAttribute<TEnum>() : CellRuleAttribute(string.Join(", ", Enum.GetValues<TEnum>().Select(member => $"{member:D} {member}")))
    where TEnum : struct, Enum
{
    public override bool Allows(string entry) =>
        int.TryParse(entry, CultureInfo.InvariantCulture, out var number) && Enum.IsDefined(typeof(TEnum), number);
}

/// <summary>A number that a slip of the pen could turn into nothing, or into taking instead of giving. Here alone an empty cell is a fault.</summary>
public sealed class AtLeastAttribute(int least) : CellRuleAttribute($"{least} or more")
{
    public override bool Allows(string entry) => int.TryParse(entry, CultureInfo.InvariantCulture, out var number) && number >= least;
}

/// <summary>Numbers that may be below 0. All others may not.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class SignedAttribute : Attribute;

/// <summary>Marks a column that follows the rules of another.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public abstract class SameAsAttribute(Type record, string column) : Attribute
{
    public Type Record => record;

    public string Column => column;
}

/// <inheritdoc/>
public sealed class SameAsAttribute<TRecord>(string column) : SameAsAttribute(typeof(TRecord), column);

/// <summary>What no two rows may name both.</summary>
public sealed class OnceAttribute : CellAttribute;
