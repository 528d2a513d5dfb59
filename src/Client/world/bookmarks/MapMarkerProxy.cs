/*
 * Holds the personal bookmarks by server id and the alliance's by type, sends the requests that
 * change them, and answers what the windows ask about them. A request alters neither dictionary:
 * MapMarkerMsgGlobalMediator calls the Update and Delete methods once the server's reply or notice
 * arrives, and these announce the change by a command. Adding or editing a personal bookmark also
 * puts its future state into m_unanswered, from which the reply takes it in order. Store updates
 * known entries in place, so objects that windows hold stay valid.
 */
using System.Diagnostics.CodeAnalysis;
using Protomsg;

namespace Client;

/// <summary>
/// The player's bookmarks and those of the alliance, which has one of each type. Nothing changes before the server agrees.
/// </summary>
public sealed class MapMarkerProxy : GameProxy
{
    /// <summary>
    /// Types from here on belong to the alliance. Adding and deleting choose their message by this
    /// number alone, without asking the table.
    /// </summary>
    private const int FirstGuildType = 2000;
    private const int PersonKind = 1, GuildKind = 2;
    private const int DeletedText = 910004;

    /// <summary>Between these lie the pages of the three personal types: special, friends and enemies.</summary>
    private const int AllPage = 0, GuildPage = 4;
    private const int FirstPersonType = 1000;
    private const int OpenLandText = 101100, TaggedNameText = 300030;

    /// <summary>
    /// Both list their entries in the order in which they were added, which decides the match in
    /// IsAt when several bookmarks lie close together.
    /// </summary>
    private readonly OrderedDictionary<long, MapMarkerCoord> m_own = [], m_guild = [];

    /// <summary>A reply to adding or editing names only id and time, so replies are paired with requests by their order.</summary>
    private readonly Queue<MapMarkerCoord> m_unanswered = [];

    private readonly RequestLock m_deletion = new();

    private static PlayerProxy Player => Proxy<PlayerProxy>();

    /// <summary>The preference that is 1 once the player has seen the alliance's bookmark of a type.</summary>
    public static string ReadKey(long markerId) => $"MarkerId_{markerId}_{Player.StoredName}";

    public override void OnRemove() => Clear();

    /// <summary>For a new connection, which brings the lists again and answers nothing that was asked before.</summary>
    public void Clear()
    {
        // Sends no command, so a caller that shows bookmarks has to clear its own display. The
        // queue must go too: its requests get no reply on a new connection, and would otherwise be
        // paired with the replies to later ones.
        m_own.Clear();
        m_guild.Clear();
        m_unanswered.Clear();
    }

    /// <summary>By the server's id.</summary>
    public IReadOnlyDictionary<long, MapMarkerCoord> GetOwnerMapMarkers() => m_own;

    /// <summary>By type.</summary>
    public IReadOnlyDictionary<long, MapMarkerCoord> GetGuildMapMarkers() => m_guild;

    /// <summary>
    /// Null for an id that is not stored, which includes a bookmark whose adding has not been
    /// answered yet.
    /// </summary>
    public MapMarkerCoord? GetOwnerMapMarkerById(long markerIndex) => m_own.GetValueOrDefault(markerIndex);

    public MapMarkerCoord? GetGuildMapMarkerById(long markerId) => m_guild.GetValueOrDefault(markerId);

    public bool IsGuildContainsByMarkerId(long markerId) => m_guild.ContainsKey(markerId);

    public bool IsGuildContainsByPos(float x, float y, [NotNullWhen(true)] out MapMarkerCoord? marker) => IsAt(m_guild, x, y, out marker);

    public bool IsPersonContainsByPos(float x, float y, [NotNullWhen(true)] out MapMarkerCoord? marker) => IsAt(m_own, x, y, out marker);

    public void AddPersonOrGuildMapMarker(long markerId, string description, float x, float y)
    {
        var place = PosHelper.ClientPosToServerV2(new Vector2(x, y));
        // The alliance's bookmark is not queued, because the notice of the change carries all its
        // data, while the reply to a personal one does not.
        if (markerId >= FirstGuildType)
        {
            Send(new MsgCL2GSAddGuildLabelRequest { LabelId = (uint)markerId, Pos = place, Content = description });
            return;
        }

        // The place goes to server units and back, so that the stored position has passed through
        // the same conversion as one that comes in the server's list. It is queued before sending,
        // so that the entry is there when the reply comes.
        Await(markerIndex: 0, markerId, description, PosHelper.ServerPosToClientV2(place));
        Send(new MsgCL2GSAddLabelRequest { LabelId = (uint)markerId, Pos = place, Content = description,
            KingdomId = (uint)Player.GetGameNode() });
    }

    public void EditPersonMapMarker(long markerIndex, long markerId, string description)
    {
        // Without a stored bookmark there is no position to keep, so nothing is queued or sent.
        // The request itself carries no place, as editing does not move a personal bookmark.
        if (GetOwnerMapMarkerById(markerIndex) is not { } marker)
            return;

        Await(markerIndex, markerId, description, marker.pos);
        Send(new MsgCL2GSModifyLabelRequest { Id = (ulong)markerIndex, LabelId = (uint)markerId, Content = description });
    }

    /// <summary>Sets the bookmark of a type anew or, given the type that it has had, changes that where it stands.</summary>
    public void EditGuildMapMarker(long markerId, string description, float x, float y, long oldMarkerId = 0)
    {
        // With the default of 0 this is the same request as for a new bookmark. Given old type
        // 2001 and new type 2003, it sends LabelId 2003 and OldLabelId 2001, and x and y are not
        // used.
        if (oldMarkerId == 0)
            AddPersonOrGuildMapMarker(markerId, description, x, y);
        else
            Send(new MsgCL2GSModifyGuildLabelRequest { LabelId = (uint)markerId, OldLabelId = (uint)oldMarkerId, Content = description });
    }

    public void DeleteMapMarker(long markerIndex, long markerId)
    {
        // An alliance bookmark is named by its type and a personal one by its id, so only one of
        // the two arguments is used. The entry stays stored until the server confirms.
        if (markerId >= FirstGuildType)
            m_deletion.Send(new MsgCL2GSCancelGuildLabelRequest { LabelId = (uint)markerId });
        else
            m_deletion.Send(new MsgCL2GSDeleteLabelRequest { Id = (ulong)markerIndex });
    }

    /// <summary>The bookmark of the oldest unanswered request, with what its reply says; null if there is none.</summary>
    public MapMarkerCoord? GetOwnerByWillRequestQueue(long id, long time)
    {
        // The reply's id replaces the 0 of a new bookmark. The entry is only handed over here; the
        // caller has to pass it to UpdateMapMarkerByOwner to store it.
        if (m_unanswered.TryDequeue(out var marker))
            (marker.markerIndex, marker.markerTime, marker.isRead) = (id, time, true);
        return marker;
    }

    /// <summary>The oldest unanswered request was refused. Left in the queue, it would take the next one's reply.</summary>
    public void DropUnanswered() => m_unanswered.TryDequeue(out _);

    public void UpdateMapMarkerByOwner(IEnumerable<MapMarkerCoord> markers)
    {
        // Merges the entries and removes none: a bookmark that is missing from the list stays
        // until it is deleted or Clear is called. The read mark is set on the object that Store
        // returns, which may be an older one than the one passed in.
        foreach (var marker in markers)
            Store(m_own, marker.markerIndex, marker).isRead = true;
        Notify(CmdConstant.MapMarkerInfoChangedFromOwner);
    }

    public void DeleteMapMarkerByPersonLabelId(long id)
    {
        // The tip needs an entry that was really removed and whose type is personal in the table.
        // The command below is sent in either case.
        if (m_own.Remove(id, out var marker) && TypeOf(marker)?.type == PersonKind)
            Tip.CreateTip(DeletedText).SetStyle(Tip.TipStyle.Middle).Show();
        Notify(CmdConstant.MapMarkerInfoChangedFromOwner);
    }

    /// <summary>
    /// The list is built in full before the command goes out, so listeners find all the new data
    /// stored. It carries the types and not the server's ids.
    /// </summary>
    public void UpdateMapMarkerByGuild(IEnumerable<MapMarkerCoord> markers) =>
        AnnounceGuild([.. markers.Select(marker => Store(m_guild, marker.markerId, marker).markerId)]);

    public void DeleteMapMarkerByGuildLabelId(long markerId)
    {
        m_guild.Remove(markerId);
        // No type has new data, hence the empty list. The command is still needed, since its
        // listener refreshes the map and the red point.
        AnnounceGuild([]);
    }

    public void DeleteAllMapMarkerByGuild()
    {
        m_guild.Clear();
        AnnounceGuild([]);
    }

    /// <summary>The player has seen all of the alliance's bookmarks.</summary>
    public void UpdateMapMarker()
    {
        foreach (var marker in m_guild.Values)
        {
            // The preference outlives the session and is read when the server sends the list
            // again; the flag below serves the objects already in memory. Both have to be set, or
            // the red point would return with the next list.
            Preferences.SetInt(ReadKey(marker.markerId), 1);
            marker.isRead = true;
        }

        Notify(CmdConstant.MapMarkerInfoRefreshRedPoint);
    }

    public int CalPersonMapMarkerInfoNum() => m_own.Count;

    public int CalGuildMapMarkerInfoNum() => m_guild.Count;

    /// <summary>
    /// Counts the table's types and not the stored bookmarks, as each type can be set once.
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
                // The three personal pages follow the order of the type ids: page 1 is type 1000
                // and page 3 is type 1002.
                return GetMapMarkerInfoListById(FirstPersonType + pageIndex - 1);
            case GuildPage:
                return GetMapMarkerInfoListByType(GuildKind);
            default:
                Log.Error("Get MapMarkerInfoList By PageIndex Error.");
                return [];
        }
    }

    /// <summary>The personal pages share one limit, and each counts all personal bookmarks.</summary>
    public (int Current, int Max) CalMapMarkerProgress(int pageIndex)
    {
        // The total page adds both limits: a personal limit of 40 and 6 alliance types make 46.
        // Any other page shows only the count and limit of its own kind.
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
                Log.Error("Calculate MapMarker Progress pageIndex Error.");
                return (0, 0);
        }
    }

    /// <summary>The name of what stands there; empty for what moves, and for what the tables do not know.</summary>
    public string GetDefaultDescription(LandObjDataBase? land, bool isTerrainSpace) => land switch
    {
        null => isTerrainSpace ? Text(OpenLandText) : "",
        CastleLandObjData { guildId: 0, guildAbbName: "" } city => city.playerName,
        CastleLandObjData city => Text(TaggedNameText, city.guildAbbName, city.playerName),
        { Family: MapFamily.Mine } => GatherName(land.configId),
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
    /// Null for a type that the table does not have; callers must allow for that, as the type comes
    /// from the server.
    /// </summary>
    private static MapMarkerTypeDefine? TypeOf(MapMarkerCoord marker) => Data.Find<MapMarkerTypeDefine>(marker.markerId);

    private static void AnnounceGuild(List<long> changedTypes) => Notify(CmdConstant.MapMarkerInfoChangedFromGuild, changedTypes);

    /// <summary>
    /// Matches within one client unit on each axis, the edge included, and takes the entry that was
    /// added first. A bookmark at (10, 20) is found from (11, 19) but not from (11.5, 20).
    /// </summary>
    private static bool IsAt(OrderedDictionary<long, MapMarkerCoord> markers, float x, float y,
        [NotNullWhen(true)] out MapMarkerCoord? found) =>
        (found = markers.Values.FirstOrDefault(marker => MathF.Abs(marker.pos.X - x) <= 1 && MathF.Abs(marker.pos.Y - y) <= 1)) != null;

    /// <summary>
    /// Copies into the entry that is already there instead of replacing it, because windows keep
    /// references to it. Callers must go on with the returned object and not with their own.
    /// </summary>
    private static MapMarkerCoord Store(OrderedDictionary<long, MapMarkerCoord> markers, long key, MapMarkerCoord marker)
    {
        if (!markers.TryAdd(key, marker))
            markers[key].CopyFrom(marker);
        return markers[key];
    }

    private static string TextOrEmpty(int? textId) => textId is { } id ? Text(id) : "";

    /// <summary>
    /// Both the id and its row may be missing, for instance when the village itself was not found;
    /// either way the result is empty.
    /// </summary>
    private static string GatherName(int? row) => TextOrEmpty(row is { } id ? Data.Find<ResourceGatherTypeDefine>(id)?.l_nameId : null);

    /// <summary>
    /// Empty if the converted type has no row. GetDefaultDescription relies on that to avoid a text
    /// with a tag but no name.
    /// </summary>
    private static string BuildingName(LandObjDataBase land) =>
        TextOrEmpty(Data.Find<AllianceBuildingTypeDefine>(AllianceBuildings.GetBuildServerTypeToConfigType(land.objectType))?.l_nameId);

    private static IEnumerable<MapMarkerCoord> NewestFirst(IEnumerable<MapMarkerCoord> markers) =>
        markers.OrderByDescending(marker => marker.markerTime);

    /// <summary>
    /// Call this once for each personal add or edit request and in the order of sending. If A is
    /// added and then B edited, the first reply completes A and the second B; a missing or extra
    /// entry would shift all that follow.
    /// </summary>
    private void Await(long markerIndex, long markerId, string description, Vector2 pos) => m_unanswered.Enqueue(new MapMarkerCoord
    {
        markerIndex = markerIndex,
        markerId = (int)markerId,
        kingdomId = (int)Player.GetGameNode(),
        createName = Player.PlayerName,
        description = description,
        pos = pos,
    });

    /// <summary>
    /// Personal bookmarks come before the alliance's when their times are equal, since the sort is
    /// stable. A bookmark of an unknown type is left out.
    /// </summary>
    private List<MapMarkerCoord> ListWhere(Func<MapMarkerTypeDefine, bool> fits) =>
        [.. NewestFirst(m_own.Values.Concat(m_guild.Values).Where(marker => TypeOf(marker) is { } row && fits(row)))];
}
