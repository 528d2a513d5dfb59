using System.Text.RegularExpressions;

namespace Content;

/// <summary>Rows, written <c>Table:key</c>, that code asks for by a number or a constant of the same file.</summary>
internal sealed partial class RowCheck : ICheck
{
    /// <summary>The leaderboard of the expedition, whose button says that it is not open.</summary>
    private const string NotOpen = "Ranking:208";

    public string Kind => "row";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var rows = sources.Tables.Values.SelectMany(table => table.Rows.Select(row => $"{table.Name}:{row.Cells[0]}")).ToHashSet();
        var constants = sources.InCode(Constants())
            .SelectMany(line => line.Name.Split(", ").Select(constant => (line.Place.File, Sides: constant.TrimEnd(';', ',').Split(" = "))))
            .Where(constant => constant.Sides.Length == 2).DistinctBy(constant => (constant.File, constant.Sides[0]))
            .ToDictionary(constant => (constant.File, constant.Sides[0]), constant => constant.Sides[1].Replace("_", ""));
        return
            from query in sources.InCode(Query())
            let sides = query.Name.Split("Define>(")
            let key = constants.GetValueOrDefault((query.Place.File, sides[1]), sides[1])
            let row = $"{sides[0]}:{key}"
            where key.All(char.IsAsciiDigit) && !rows.Contains(row) && row != NotOpen
            select query with { Name = row };
    }

    [GeneratedRegex(@"\b(?:QueryRecord|Find|Get)<(?<name>\w+Define>\(\w+)[,)]")]
    private static partial Regex Query();

    [GeneratedRegex(@"\bconst int (?<name>.*)")]
    private static partial Regex Constants();
}
