using Protomsg;

namespace Client;

/// <summary>The server knows roads by their cells. Here each cell is a building with an index of the client's own.</summary>
internal sealed class RoadIndexes
{
    private const int First = 2001;

    private readonly Dictionary<int, long> m_own = [];
    private readonly Dictionary<long, long> m_lastOfOthers = [];
    private long m_next = First;

    public static int Key(int x, int y) => (x * 10_000) + y;

    public static BuildingInfo Laid(long index, uint type, CityCoord at) =>
        new() { Id = (uint)index, Type = type, Level = 1, Position = at, Status = BuildingStatus.KBuildingStatusNormal };

    /// <summary>0 if no road lies there.</summary>
    public long At(int x, int y) => m_own.GetValueOrDefault(Key(x, y));

    public bool IsTaken(int x, int y) => m_own.ContainsKey(Key(x, y));

    public void Take(int x, int y, long index) => m_own[Key(x, y)] = index;

    /// <summary>Leaves the cell alone if another road has taken it.</summary>
    public void Free(int x, int y, long index)
    {
        if (At(x, y) == index)
            m_own.Remove(Key(x, y));
    }

    public void Clear() => m_own.Clear();

    public long Next() => m_next++;

    public long NextOf(long rid) => m_lastOfOthers[rid] = m_lastOfOthers.GetValueOrDefault(rid, First - 1) + 1;

    /// <summary>A city's buildings, then its road cells. A cell that is known already keeps its index.</summary>
    /// <param name="other">What is known of it, if it is another player's.</param>
    public List<BuildingInfo> BuildingsOf(CityInfo city, long rid, CityObjData? other)
    {
        var isOwn = rid == Proxy<PlayerProxy>().Rid;
        var known = isOwn ? m_own : RoadsOf(other);
        var roads =
            from row in city.Road?.Rows ?? []
            from run in row.E
            from cell in run.V.Index()
            select Road(new CityCoord { X = (int)run.X + cell.Index, Y = (int)row.Y }, cell.Item);
        return [.. city.Buildings, .. roads];

        BuildingInfo Road(CityCoord at, uint type)
        {
            var (x, y) = PosHelper.ServerBuildingPosToClientPos(at);
            if (!known.TryGetValue(Key(x, y), out var index))
                index = isOwn ? Next() : NextOf(rid);
            return Laid(index, type, at);
        }
    }

    private static Dictionary<int, long> RoadsOf(CityObjData? city)
    {
        var roads = new Dictionary<int, long>();
        foreach (var building in city?.buildingList.Values ?? Enumerable.Empty<BuildingObjData>())
        {
            var (x, y) = building.buildingInfoEntity.pos;
            if (BuildingRules.IsRoad(building.type))
                roads[Key(x, y)] = building.index;
        }

        return roads;
    }
}
