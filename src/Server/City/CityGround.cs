namespace Server;

/// <summary>What covers a cell of a city.</summary>
internal enum Cover : byte
{
    Nothing,
    Road,
    Building,
}

/// <summary>The cells inside a city's wall, as they are now. It is a copy: whoever changes the city keeps it in step.</summary>
internal sealed class CityGround
{
    private readonly Cover[,] _cells = new Cover[CellArea.LargestCity, CellArea.LargestCity];

    public CityGround(Turn turn, Player player)
    {
        Buildings = Building.Of(turn, player);
        Roads = turn.RowsOf<Road>(player);
        HallLevel = Buildings.First(building => building.Type == Building.TownHall).Level;
        Bounds = CityGrid.Ground(turn.Tables, HallLevel);
        Roads.ForEach(road => Mark(new CellArea(road.X, road.Y, 1), Cover.Road));
        foreach (var building in Buildings)
        {
            if (CityGrid.Footprint(turn.Tables, building.Kind, building.X, building.Y) is { } area)
                Mark(area, Cover.Building);
        }
    }

    public List<Building> Buildings { get; }

    public List<Road> Roads { get; }

    public int HallLevel { get; }

    public CellArea Bounds { get; }

    /// <summary>The lowest that no building has, so that planting and felling never runs out of ids.</summary>
    public int FreeNumber => Enumerable.Range(1, Buildings.Count + 1).Except(Buildings.Select(building => building.Number)).First();

    public int CountOf(int type) => Buildings.Count(building => building.Type == type);

    public int HighestLevel(EnumCityBuildingType type) =>
        Buildings.Where(building => building.Kind == type).Select(building => building.Level).DefaultIfEmpty().Max();

    public bool IsFree(CellArea area) => Bounds.Contains(area) && !Has(area, Cover.Road) && !Has(area, Cover.Building);

    public bool Has(CellArea area, Cover cover)
    {
        for (var y = Math.Max(0, area.Y); y < Math.Min(CellArea.LargestCity, area.Y + area.Size); y++)
        {
            for (var x = Math.Max(0, area.X); x < Math.Min(CellArea.LargestCity, area.X + area.Size); x++)
            {
                if (_cells[x, y] == cover)
                    return true;
            }
        }

        return false;
    }

    /// <summary>Covers the cells that a request names, or refuses it.</summary>
    public CellArea Take(CityCoord? at, int size, Cover cover)
    {
        Refusal.Unless(at != null, ErrorCode.KEccityInvalidPosition);
        var area = new CellArea(at.X, at.Y, size);
        Refusal.Unless(Bounds.Contains(area), ErrorCode.KEccityInvalidPosition);
        Refusal.Unless(IsFree(area), ErrorCode.KEccityPositionOccupied);
        Mark(area, cover);
        return area;
    }

    public void Mark(CellArea area, Cover cover)
    {
        foreach (var (x, y) in area.Cells)
            _cells[x, y] = cover;
    }
}
