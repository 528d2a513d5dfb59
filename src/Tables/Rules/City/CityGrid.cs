namespace Tables;

/// <summary>A city's cells as the server numbers them, and the file that tells which cells of each age are free.</summary>
public static class CityGrid
{
    /// <summary>Scrambled text: a line for each age, with the codes of its cells row by row, separated by commas.</summary>
    public const string FilePath = "CityGrid/CityGrid.bytes";

    public const int FreeCell = 5;

    /// <summary>The cells inside the wall.</summary>
    public static CellArea Ground(ITables tables, long hallLevel) => CellArea.Ground(AgeRules.SideOf(tables, hallLevel));

    /// <summary>What a building covers from its lowest cell; null for one that takes no cells, or an unknown type.</summary>
    public static CellArea? Footprint(ITables tables, EnumCityBuildingType type, int x, int y) =>
        BuildingRules.TakesCells(type) && tables.Find<CityBuildingDefine>((int)type) is { } row ? new CellArea(x, y, row.size) : null;
}
