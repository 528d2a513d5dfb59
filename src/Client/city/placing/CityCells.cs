using static Client.CityObjData;

namespace Client;

/// <summary>Which cells of a city are taken, and the searches for free ones.</summary>
/// <param name="emptyMap">The codes of the cells without any building, by <see cref="CityLayout.MakeCityGridKey"/>.</param>
public sealed class CityCells(CityLayout layout, int[] emptyMap)
{
    private const int SmallestSearchedSide = 4;

    /// <summary>The free cells between two houses that leave room for what hangs over both, and for the people between them.</summary>
    private const int WantedRoom = 3;

    /// <summary>So many cells behind the notice board lie under its bubble, which hangs there as long as a notice is unread.</summary>
    private const int CoveredByNotices = 4;

    /// <summary>A sign over a house so many cells before the builders' lodge would cover the lodge's own.</summary>
    private const int BeforeLodge = 2;

    /// <summary>
    /// With the city in the middle of the screen, the main screen's tasks lie over what hangs there above a house: so many cells to the side
    /// of the middle, counted across both axes, and between these up the screen.
    /// </summary>
    private const int TasksSide = 16, TasksBottom = -1, TasksTop = 14;

    private readonly List<(int x, int y, int Size)> m_standing = [];
    private (int x, int y, int Size)? m_lodge;

    public CityLayout Layout => layout;

    public int[] GridState { get; } = [.. emptyMap];

    /// <summary>All on which something could be built.</summary>
    public IEnumerable<(int x, int y)> Ground => Enumerable.Range(layout.Side % 2, Math.Max(0, emptyMap.Length - (layout.Side % 2)))
        .Where(key => emptyMap[key] == CITY_GRID_STATE_NORMAL).Select(layout.SplitCityGridLogicPos);

    /// <summary>Takes the cells of these buildings, and frees all others. People may walk along a building's far edges.</summary>
    public void Mark(IEnumerable<CityBuildingInfo> buildings)
    {
        emptyMap.CopyTo(GridState, 0);
        m_standing.Clear();
        m_lodge = null;
        foreach (var building in buildings.Where(building => BuildingRules.TakesCells(building.type)))
        {
            var size = CityLayout.GetBuildCellRow(building.type);
            if (!BuildingRules.IsRoad(building.type))
                m_standing.Add((building.pos.x, building.pos.y, size + (building.type == EnumCityBuildingType.BulletinBoard ? CoveredByNotices : 0)));
            if (building.type == EnumCityBuildingType.BuilderHut)
                m_lodge = (building.pos.x - BeforeLodge, building.pos.y - BeforeLodge, size + BeforeLodge);
            for (var i = 0; i < size * size; i++)
            {
                var (row, column) = Math.DivRem(i, size);
                var key = layout.MakeCityGridKey(building.pos.x + column, building.pos.y + row);
                if ((uint)key < GridState.Length)
                    GridState[key] = Math.Max(row, column) == size - 1 ? CITY_GRID_BODEDER : CITY_GRID_RESERVED_OFFSET;
            }
        }
    }

    /// <summary>Whether a square from that cell on touches a taken one or leaves the city.</summary>
    public bool CheckGridIsUeded((int x, int y) cell, int size = 1)
    {
        for (var i = 0; i < size * size; i++)
        {
            var key = layout.MakeCityGridKey(cell.x + (i / size), cell.y + (i % size));
            if ((uint)key >= GridState.Length || GridState[key] != CITY_GRID_STATE_NORMAL)
                return true;
        }

        return false;
    }

    /// <summary>The first free square on the rings around a building; without one, or without room there, around the middle.</summary>
    /// <param name="beside">That building.</param>
    /// <param name="size">Of the square.</param>
    /// <param name="hasSign">Words will hang over what is built there.</param>
    public (int x, int y) GetBuildLogicPos(CityBuildingInfo? beside, int size, bool hasSign = false) =>
        (beside == null ? null : FirstFree(RingsAround(beside), size, hasSign)) ?? GetRandBuildLogic(size);

    /// <summary>The first free square on the rings around the middle; a cell beside the middle if there is none.</summary>
    public (int x, int y) GetRandBuildLogic(int size) =>
        (layout.Side < SmallestSearchedSide ? null : FirstFree(RingsAroundMiddle(), size)) ?? (-size, -size);

    /// <summary>A free cell well inside the wall; null if there is none.</summary>
    public (int x, int y)? GetRandPosLogic()
    {
        var reach = (layout.Side - 8) / 2;
        var free = Ground.Where(cell => Math.Min(cell.x, cell.y) >= -reach && Math.Max(cell.x, cell.y) < reach && !CheckGridIsUeded(cell))
            .ToList();
        return free.Count == 0 ? null : free[Dice.Range(0, free.Count)];
    }

    /// <summary>A house keeps away from the others as far as it can, and then out from under the tasks; a tree or a road need not.</summary>
    private (int x, int y)? FirstFree(IEnumerable<(int x, int y)> cells, int size, bool hasSign = false)
    {
        var free = cells.Where(cell => !CheckGridIsUeded(cell, size)).Cast<(int x, int y)?>().ToList();
        for (var room = WantedRoom; room > 0 && size > 1; room--)
        {
            var sites = free.FindAll(cell => HasRoom(cell!.Value, size, room)
                && !(hasSign && m_lodge is { } lodge && Gap(cell.Value, size, lodge) < room));
            if (sites.Count > 0)
                return sites.Find(cell => !IsUnderTasks(cell!.Value, size)) ?? sites[0];
        }

        return free.FirstOrDefault();
    }

    private static bool IsUnderTasks((int x, int y) cell, int size) =>
        (LanguageUtils.IsArabic() ? cell.x - cell.y : cell.y - cell.x) >= TasksSide && cell.x + cell.y + size is >= TasksBottom and <= TasksTop;

    /// <summary>Nothing hangs over a tree, so one cell is enough there.</summary>
    private bool HasRoom((int x, int y) cell, int size, int room) => m_standing.TrueForAll(other =>
        Gap(cell, size, other) >= (other.Size > 1 ? room : 1));

    private static int Gap((int x, int y) cell, int size, (int x, int y, int Size) other) =>
        Math.Max(Between(cell.x, size, other.x, other.Size), Between(cell.y, size, other.y, other.Size));

    private static int Between(int from, int size, int other, int otherSize) => Math.Max(other - (from + size), from - (other + otherSize));

    private IEnumerable<(int x, int y)> RingsAround(CityBuildingInfo building)
    {
        var half = (CityLayout.GetBuildCellRow(building.type) - 1) / 2;
        var (x, y, (min, max)) = (building.pos.x + half, building.pos.y + half, layout.GetBound());
        for (var radius = half + 1; radius < layout.Side; radius++)
        {
            var (left, right) = (Math.Max(x - radius, min), Math.Min(x + radius, max));
            var (bottom, top) = (Math.Max(y - radius, min), Math.Min(y + radius, max));
            for (var along = left; along < right; along++)
            {
                yield return (along, top);
                yield return (along, bottom);
            }

            for (var along = bottom; along < top; along++)
            {
                yield return (right, along);
                yield return (left, along);
            }
        }
    }

    private IEnumerable<(int x, int y)> RingsAroundMiddle() =>
        from radius in Enumerable.Range(1, (layout.Side / 2) - 1)
        from side in Enumerable.Range(0, 4)
        from along in Enumerable.Range(-radius, 2 * radius)
        select side switch
        {
            0 => (along, radius),
            1 => (-radius, along),
            2 => (along, -radius),
            _ => (radius, along),
        };
}
