/*
 * Answers the questions of the bookmark windows from the two dictionaries m_own and m_guild,
 * without changing either. A page index is turned into a type or a kind, ListWhere filters both
 * dictionaries through the type table, and NewestFirst sorts what is left. The counts use the same
 * page numbers, so the two switches on pageIndex must be kept in agreement. GetDefaultDescription
 * is separate: it picks a name for a place by the class of the object that stands there.
 */
namespace Client;

// What the windows show: the pages of the list, their counts, and the words that a new bookmark starts with.
public sealed partial class MapMarkerProxy
{
    /// <summary>Between these lie the pages of the three personal types: special, friends and enemies.</summary>
    private const int AllPage = 0, GuildPage = 4;
    private const int FirstPersonType = 1000;
    private const int OpenLandText = 101100, TaggedNameText = 300030;

    public int CalPersonMapMarkerInfoNum() => m_own.Count;

    public int CalGuildMapMarkerInfoNum() => m_guild.Count;

    /// <summary>
    /// The alliance has at most one bookmark of each type, so the number of its types in the table
    /// is also its limit.
    /// </summary>
    public int CalGuildMapMarkerInfoMaxNum() => Data.All<MapMarkerTypeDefine>().Count(row => row.type == GuildKind);

    public int CalNewGuildMapMarkerInfoNum() => m_guild.Values.Count(marker => !marker.isRead);

    public List<MapMarkerCoord> GetMapMarkerInfoListById(long markerId) => ListWhere(row => row.id == markerId);

    /// <param name="type">1 for personal bookmarks, 2 for the alliance's.</param>
    public List<MapMarkerCoord> GetMapMarkerInfoListByType(int type) => ListWhere(row => row.type == type);

    /// <summary>The alliance's come first.</summary>
    public List<MapMarkerCoord> GetMapMarkerInfoListAll() => [.. NewestFirst(m_guild.Values), .. NewestFirst(m_own.Values)];

    public List<MapMarkerCoord> GetMapMarkerInfoListByPageIndex(int pageIndex)
    {
        switch (pageIndex)
        {
            case AllPage:
                return GetMapMarkerInfoListAll();
            case > AllPage and < GuildPage:
                // Pages 1 to 3 stand for types 1000 to 1002: page 2 gives 1000 + 2 - 1 = 1001.
                return GetMapMarkerInfoListById(FirstPersonType + pageIndex - 1);
            case GuildPage:
                return GetMapMarkerInfoListByType(GuildKind);
            default:
                CoreUtils.logService.Error("Get MapMarkerInfoList By PageIndex Error.");
                return [];
        }
    }

    /// <summary>The personal pages share one limit, and each counts all personal bookmarks.</summary>
    public (int Current, int Max) CalMapMarkerProgress(int pageIndex)
    {
        // With 3 personal bookmarks, 2 of the alliance, a limit of 50 and 5 alliance types, page 0
        // gives (5, 55), page 2 gives (3, 50) and page 4 gives (2, 5).
        var limit = Data.Config.personMarkerLimit;
        switch (pageIndex)
        {
            case AllPage:
                return (m_own.Count + m_guild.Count, limit + CalGuildMapMarkerInfoMaxNum());
            case > AllPage and < GuildPage:
                return (m_own.Count, limit);
            case GuildPage:
                return (m_guild.Count, CalGuildMapMarkerInfoMaxNum());
            default:
                CoreUtils.logService.Error("Calculate MapMarker Progress pageIndex Error.");
                return (0, 0);
        }
    }

    /// <summary>The name of what stands there; empty for what moves, and for what the tables do not know.</summary>
    public string GetDefaultDescription(LandObjDataBase? land, bool isTerrainSpace) => land switch
    {
        null => isTerrainSpace ? Text(OpenLandText) : "",
        CastleLandObjData { guildId: 0, guildAbbName: "" } city => city.playerName,
        CastleLandObjData city => Text(TaggedNameText, city.guildAbbName, city.playerName),
        RssCollectLandObjData when TroopHelp.IsResourcePoint(land.objectType) => GatherName(land.configId),
        VillageLandObjData => GatherName(Data.Find<VillageDefine>((int)land.objectId)?.type),
        CaveLandObjData => GatherName(Data.Find<CaveDefine>((int)land.objectId)?.type),
        GuildBuildingLandObjData { guildAbbName: not "" } building when BuildingName(land) is not "" and var name =>
            Text(TaggedNameText, building.guildAbbName, name),
        GuildBuildingLandObjData or GuildResPointLandObjData => BuildingName(land),
        PassLandObjData => AllianceHolyLands.NameOf(land.configId, isPass: true),
        TempleLandObjData => AllianceHolyLands.NameOf(land.configId, isPass: false),
        BarbarianFortLandObjData => TextOrEmpty(Data.Find<WorldBarbarianDefine>(land.configId)?.l_nameId),
        _ => "",
    };

    /// <summary>
    /// A lookup that finds no row passes null on to here, so a gap in the tables ends as an empty
    /// description and not as an exception.
    /// </summary>
    private static string TextOrEmpty(int? textId) => textId is { } id ? Text(id) : "";

    private static string GatherName(int? row) => TextOrEmpty(row is { } id ? Data.Find<ResourceGatherTypeDefine>(id)?.l_nameId : null);

    /// <summary>
    /// The object's type is the server's and has to be converted before the table is asked.
    /// GetDefaultDescription adds the alliance's tag only if this is not empty.
    /// </summary>
    private static string BuildingName(LandObjDataBase land) =>
        TextOrEmpty(Data.Find<AllianceBuildingTypeDefine>(AllianceBuildings.GetBuildServerTypeToConfigType(land.objectType))?.l_nameId);

    /// <summary>
    /// The sort is stable: bookmarks with equal times keep the order in which they came in.
    /// </summary>
    private static IEnumerable<MapMarkerCoord> NewestFirst(IEnumerable<MapMarkerCoord> markers) =>
        markers.OrderByDescending(marker => marker.markerTime);

    /// <summary>
    /// A bookmark whose type has no row in the table is left out here, though
    /// GetMapMarkerInfoListAll still lists it.
    /// </summary>
    private List<MapMarkerCoord> ListWhere(Func<MapMarkerTypeDefine, bool> fits) =>
        [.. NewestFirst(m_own.Values.Concat(m_guild.Values).Where(marker => TypeOf(marker) is { } row && fits(row)))];
}
