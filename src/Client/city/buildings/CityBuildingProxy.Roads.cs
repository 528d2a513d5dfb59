using Protomsg;

namespace Client;

// The server knows roads by their cells. Here each cell is a building with an index of the client's own.
public sealed partial class CityBuildingProxy
{
    private const int FirstRoadIndex = 2001;
    private const int FirstLocalIndex = 1001;
    private const int LocalIndexes = 99;

    private readonly Dictionary<int, long> m_roadInfoMap = [];
    private readonly Dictionary<long, long> m_otherRoadIndex = [];
    private long m_roadBeginIndex = FirstRoadIndex;

    public int GenPosKey(int x, int y) => (x * 10_000) + y;

    public bool HasRoadAt(int x, int y) => m_roadInfoMap.ContainsKey(GenPosKey(x, y));

    public void AddRoadInMap(int x, int y, long index) => m_roadInfoMap[GenPosKey(x, y)] = index;

    /// <summary>Leaves the cell alone if another road has taken it.</summary>
    public void RemoveRoadInMap(int x, int y, long index)
    {
        if (m_roadInfoMap.GetValueOrDefault(GenPosKey(x, y)) == index)
            m_roadInfoMap.Remove(GenPosKey(x, y));
    }

    /// <summary>0 if no road lies there.</summary>
    public long GetRoadBuildingIDByServerPos(int x, int y) =>
        m_roadInfoMap.GetValueOrDefault(GenPosKey(PosHelper.ServerBuildingPosToClientPos(x), PosHelper.ServerBuildingPosToClientPos(y)));

    /// <summary>An index that nothing has; 0 if there is none left for a building.</summary>
    public long GenServerBuildIndexID(EnumCityBuildingType type) => IsRoad(type) || IsPaving(type)
        ? m_roadBeginIndex++
        : Enumerable.Range(FirstLocalIndex, LocalIndexes).FirstOrDefault(index => !m_cityBuildingInfoDic.ContainsKey(index));

    public long GetRoadBuildingIndexForOther(long rid) =>
        m_otherRoadIndex[rid] = m_otherRoadIndex.GetValueOrDefault(rid, FirstRoadIndex - 1) + 1;

    /// <summary>A city's buildings, then its road cells. A cell that is known already keeps its index.</summary>
    public List<BuildingInfo> GetBuildingInfos(CityInfo city, long rid)
    {
        var isOwn = rid == Player.Rid;
        var known = isOwn ? m_roadInfoMap : RoadsOf(GetCityObjData(rid));
        var roads =
            from row in city.Road?.Rows ?? []
            from run in row.E
            from cell in run.V.Index()
            select Road(new CityCoord { X = (int)run.X + cell.Index, Y = (int)row.Y }, cell.Item);
        return [.. city.Buildings, .. roads];

        BuildingInfo Road(CityCoord at, uint type)
        {
            var (x, y) = PosHelper.ServerBuildingPosToClientPos(at);
            if (!known.TryGetValue(GenPosKey(x, y), out var index))
                index = isOwn ? m_roadBeginIndex++ : GetRoadBuildingIndexForOther(rid);
            return Laid(index, type, at);
        }
    }

    /// <summary>The server has moved roads, or without <paramref name="olds"/> laid those that the player placed.</summary>
    public void UpdateRoadInfo(IReadOnlyList<CityCoord>? news, IReadOnlyList<CityCoord>? olds = null)
    {
        // All are looked up before one moves: a line may slide along itself.
        var moved = new List<BuildingInfo>();
        foreach (var (i, to) in (news ?? []).Index())
        {
            var from = olds?.ElementAtOrDefault(i);
            if (GetBuildingInfoByindex(GetRoadBuildingIDByServerPos((from ?? to).X, (from ?? to).Y)) is not { } road)
            {
                CoreUtils.logService.Error("道路数据错误,找不到位置{0}对应的BuildingID,旧位置:{1}", to, from?.ToString() ?? "");
                continue;
            }

            moved.Add(Laid(road.buildingIndex, (uint)road.type, to));
        }

        UpdateCityBuildInfo(moved);
    }

    private static BuildingInfo Laid(long index, uint type, CityCoord at) =>
        new() { Id = (uint)index, Type = type, Level = 1, Position = at, Status = BuildingStatus.KBuildingStatusNormal };

    private Dictionary<int, long> RoadsOf(CityObjData? city)
    {
        var roads = new Dictionary<int, long>();
        foreach (var building in city?.buildingList.Values ?? Enumerable.Empty<BuildingObjData>())
        {
            if (IsRoad(building.type) && building.buildingInfoEntity is { pos: var (x, y) })
                roads[GenPosKey(x, y)] = building.index;
        }

        return roads;
    }
}
