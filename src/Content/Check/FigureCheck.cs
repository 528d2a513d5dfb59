using System.Text.RegularExpressions;

namespace Content;

/// <summary>Figures of a building's levels that the client shows and no rule reads: an upgrade would promise what it does not bring.</summary>
internal sealed partial class FigureCheck : ICheck
{
    private static readonly string[] s_levels =
    [
        "BuildingCastle", "BuildingFreight", "BuildingScoutCamp", "CityArrowtowerBuilding", "CityArrowtowerLv", "CityCastleLv", "CityHospitalLv",
        "CityResourcesLv", "CityWallLv",
    ];

    /// <summary>
    /// Only looks (when the harvest's sign appears, how battered the tower is) and what follows from other figures: a damaged tower has
    /// lost soldiers and so attack, and the hospital's health stands among its bonuses.
    /// </summary>
    private static readonly string[] s_pardoned = ["resources_min", "des", "hp_pct", "attackPer", "allHpBuff"];

    public string Kind => "rule for the figure";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var read = sources.InCode(Member()).ToLookup(mention => mention.Place.File.Contains("Client"), mention => mention.Name);
        var (shown, ruled) = (read[true].ToHashSet(), read[false].ToHashSet());
        return
            from table in s_levels
            from column in sources.Tables[table].Columns
            where shown.Contains(column.Name) && !ruled.Contains(column.Name) && !s_pardoned.Contains(column.Name)
            from cell in sources.InCells(table, column.Name).Where(cell => long.TryParse(cell.Name, out _)).Take(1)
            select cell with { Name = $"{table}.{column.Name}" };
    }

    [GeneratedRegex(@"\.(?<name>\w+)\b")]
    private static partial Regex Member();
}
