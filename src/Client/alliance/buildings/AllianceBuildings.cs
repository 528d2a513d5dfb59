/*
 * Holds the alliance's buildings by entity id and its resource points by type of building.
 * OnUpdateGuildBuildingList replaces both, with the counts, from one reply of the server, and the
 * queries search what it left. GetTerritoryUIList writes the present numbers into four group heads
 * that are made once and reused. CleanTerritoryData empties it all and drops the heads.
 */
using Protomsg;

namespace Client;

/// <summary>The alliance's buildings and resource points, as the server last listed them.</summary>
public sealed class AllianceBuildings
{
    private const int FortressLimit = 3;
    private const int ResourceCenterKinds = 4;

    private readonly Dictionary<long, AllianceBuildInfo> m_buildings = [];
    private readonly Dictionary<int, AllianceResPointInfo> m_resPoints = [];
    /// <summary>
    /// Null until the window first asks for the heads, and again after CleanTerritoryData. A new
    /// list from the server leaves it alone.
    /// </summary>
    private List<AllianceBuildTypeTag>? m_tags;

    public int GuildFlagCount { get; private set; }

    public int GuildFlagCountLimit { get; private set; }

    public int GuildFortCount { get; private set; }

    public int GuildFortCountLimit { get; private set; }

    public static int GetBuildServerTypeToConfigType(RssType objectType) => AllianceBuildingType.Of(objectType);

    /// <summary>Empty for an object that is no building of an alliance.</summary>
    public static string GetBuildModle(RssType objectType) =>
        Data.Find<AllianceBuildingTypeDefine>(AllianceBuildingType.Of(objectType))?.modelId ?? "";

    /// <summary>A fortress or resource centre, if it is on the map.</summary>
    public static GuildFortLandObjData? GetResCenterObjData(long entityId) =>
        Proxy<LandObjNodeProxy>().GetLandObjDataById<GuildFortLandObjData>(entityId);

    /// <summary>
    /// Null if there is none. A building whose type is not in the tables has no cfg and matches no
    /// type.
    /// </summary>
    public AllianceBuildInfo? GetFortressesByType(long type) => m_buildings.Values.FirstOrDefault(building => building.cfg?.id == type);

    /// <summary>
    /// Relies on the ids of the four kinds of centre being consecutive, 8 to 11.
    /// </summary>
    public AllianceBuildInfo? FindResourceCenter() => m_buildings.Values.FirstOrDefault(
        building => building.data.ConfigId is >= AllianceBuildingType.FoodCenter and <= AllianceBuildingType.GemCenter);

    /// <summary>Something is under construction.</summary>
    public bool IsSomeoneInBuilding() =>
        m_buildings.Values.Any(building => building.data.BuildingStatus == MapBuildingStatus.KMapBuildingStatusBuild);

    public IReadOnlyDictionary<int, AllianceResPointInfo> GetResPoint() => m_resPoints;

    public long GetResPointCount() => m_resPoints.Values.Sum(points => (long)points.count);

    /// <summary>The heads of the four groups, with their counts of now. They stay the same objects until the player leaves.</summary>
    public List<AllianceBuildTypeTag> GetTerritoryUIList()
    {
        // Select hands each icon's position to NewTag as the group, so the order of the icons must
        // be that of the groups, and there must be at least four.
        m_tags ??= [.. RS.AllianceBuildTypeTag.Select(NewTag)];
        var (fortresses, centres, flags, points) = (m_tags[0], m_tags[1], m_tags[2], m_tags[3]);
        (fortresses.num, fortresses.max) = (GuildFortCount, FortressLimit);
        (centres.num, centres.max) = (FindResourceCenter() == null ? 0 : 1, ResourceCenterKinds);
        (flags.num, flags.max) = (GuildFlagCount, GuildFlagCountLimit);
        // A new dictionary at each call: whoever kept the former one goes on seeing the old flags.
        flags.TagFlagData = m_buildings.Where(entry => entry.Value.data.ConfigId == AllianceBuildingType.Flag).ToDictionary();
        points.num = GetResPointCount();
        return m_tags;
    }

    public void OnUpdateGuildBuildingList(QueryGuildBuildingListInfo info)
    {
        // The reply is the full list, so what it leaves out must vanish. Entries are made anew,
        // and an AllianceBuildInfo kept from before no longer follows the server.
        m_buildings.Clear();
        foreach (var building in info.Buildings)
            m_buildings[(long)building.EntityId] = new AllianceBuildInfo(building);

        m_resPoints.Clear();
        foreach (var points in info.Resources)
            m_resPoints[(int)points.ConfigId] = new AllianceResPointInfo((int)points.ConfigId, (int)points.Count);

        (GuildFlagCount, GuildFlagCountLimit) = ((int)info.FlagCount, (int)info.FlagCountLimit);
        (GuildFortCount, GuildFortCountLimit) = ((int)info.FortCount, (int)info.FortCountLimit);
    }

    public void CleanTerritoryData()
    {
        // An empty message clears both dictionaries, and its numbers, zero by default, reset the
        // counts and limits.
        OnUpdateGuildBuildingList(new QueryGuildBuildingListInfo());
        m_tags = null;
    }

    private static AllianceBuildTypeTag NewTag(string icon, int group) => new()
    {
        buildType = group,
        HeadIcon = icon,
        HeadTitle = Text(RS.AllianceTerrtriyTagTitle[group]),
        isSelected = group == 0,
        LockList = [.. Data.All<AllianceBuildingTypeDefine>().Where(type => type.imgShowIndex == group)],
    };
}
