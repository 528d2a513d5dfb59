/*
 * Splits a table entry such as "101*5" into id 101 and count 5, and throws a FormatException
 * unless there are exactly two parts.
 */
using System.Globalization;

namespace Server;

/// <summary>An entry "id*count" of a table's list.</summary>
internal readonly record struct Amount(int Id, long Count)
{
    public static Amount Parse(string entry) => entry.Split('*') is [var id, var count]
        ? new Amount(int.Parse(id, CultureInfo.InvariantCulture), long.Parse(count, CultureInfo.InvariantCulture))
        : throw new FormatException($"\"{entry}\" is no id*count.");
}
