using Protomsg;

namespace Client;

/// <summary>
/// Tells the server which part of the world the camera shows, and knows the caves and villages that the player has visited. Searches and
/// pop-ups are classes of their own.
/// </summary>
public sealed class RssProxy : GameProxy
{
    private const int CaveIdStart = 50_000, VillageIdStart = 55_000;
    private const int LastMapPos = 1199;

    private readonly FoundTarget m_found = new();
    private Vector2? m_mapMoveCenter;
    private MsgCL2GSViewMapRequest? m_lastView;

    public RssProxy() => Search = new MapSearch(m_found);

    internal MapSearch Search { get; }

    /// <summary>The map is seen at a strategic level, where the server sends only cities, alliance buildings and holy lands.</summary>
    public bool IsSeenFromAfar { get; set; }

    /// <summary>A bit for each cave, from the lowest of the first word. It is as long as the server has sent it.</summary>
    public List<ulong> MapCaveData { get; set; } = [];

    public List<ulong> MapVillageData { get; set; } = [];

    /// <summary>A request for the area around a point in server units, which is moved onto the map.</summary>
    public static MsgCL2GSViewMapRequest ViewRequest(long x, long y, bool isFromAfar)
    {
        var edge = PosHelper.ClientPosToServerUnit(LastMapPos);
        return new MsgCL2GSViewMapRequest
        {
            KingdomId = (uint)Proxy<PlayerProxy>().KingdomId,
            Position = new vector2d { X = Math.Clamp(x, 0, edge), Y = Math.Clamp(y, 0, edge) },
            ViewLod = isFromAfar ? 1u : 0,
        };
    }

    public override void OnRegister() => Log.Info(" RssProxy register");

    public override void OnRemove()
    {
        m_found.Forget();
        Search.Stop();
    }

    /// <summary>Asks for the area around a point in client units, unless that is what was asked for last.</summary>
    public void SendMapMove(long x, long y)
    {
        var request = ViewRequest(PosHelper.ClientUnitToServerUnit(x), PosHelper.ClientUnitToServerUnit(y), IsSeenFromAfar);
        if (!request.Equals(m_lastView))
            Send(m_lastView = request);
    }

    /// <summary>A new connection knows no view, so the next request must go out even if it repeats the last.</summary>
    public void ForgetView() => m_lastView = null;

    /// <summary>The middle of the area that the server has confirmed, in client units; at first the player's city.</summary>
    public Vector2 GetMapMoveCenter() => m_mapMoveCenter
        ?? PosHelper.ServerUnitToClientUnit_Vec2(new Vector2(Proxy<PlayerProxy>().CastlePos.x, Proxy<PlayerProxy>().CastlePos.y));

    /// <summary>The middle of the area that was asked for last. The server may not have confirmed it yet.</summary>
    public Vector2 GetAskedCenter() => m_lastView == null ? GetMapMoveCenter() : PosHelper.ServerPosToClientV2(m_lastView.Position);

    /// <summary>Whether the server would tell of a monster at that place, in client units.</summary>
    public bool IsWithinView(Vector2 place)
    {
        var distance = Vector2.Abs(place - GetMapMoveCenter());
        return !IsSeenFromAfar && PosHelper.ClientUnitToServerUnit(Math.Max(distance.X, distance.Y)) <= ViewRules.Reach;
    }

    public void SetMapMoveCenter(Vector2 center) => m_mapMoveCenter = center;

    /// <summary>The sign over a point that somebody gathers at.</summary>
    public string GetHudUIIconByRssPointState(RssPointState state) => state switch
    {
        RssPointState.CollectedByMe => RS.StateCollect1,
        RssPointState.CollectedByally => RS.StateCollect2,
        RssPointState.CollectedNoByally => RS.StateCollect3,
        _ => "",
    };

    public void InitCaveData(IEnumerable<ulong> words) => MapCaveData = [.. words];

    public void InitVillageData(IEnumerable<ulong> words) => MapVillageData = [.. words];

    public void UpdateMapCave(long objectId) => SetBit(MapCaveData, objectId - CaveIdStart);

    public void UpdateMapVillage(long objectId) => SetBit(MapVillageData, objectId - VillageIdStart);

    public bool IsCaveVisit(long objectId) => HasBit(MapCaveData, objectId - CaveIdStart);

    public bool IsVillageVisit(long objectId) => HasBit(MapVillageData, objectId - VillageIdStart);

    public RssType GetCaveOrVillageTypeByObjectId(long objectId) => objectId switch
    {
        >= VillageIdStart => RssType.Village,
        >= CaveIdStart => RssType.Cave,
        _ => RssType.None,
    };

    public bool GetViallAgeState(LandObjDataBase? data) => data is VisitedLandObjData { villageState: true };

    /// <summary>The mark over a target onto which a march is dragged.</summary>
    public string GetHudUIIcon(RssType type) => type switch
    {
        RssType.Monster or RssType.Guardian or RssType.SummonAttackMonster => "ui_map[img_map_state_war]",
        RssType.City => "ui_map[img_map_state_back]",
        RssType.BarbarianCitadel or RssType.SummonConcentrateMonster => "ui_map[img_map_state_stop1]",
        _ => RS.StateCollect1,
    };

    /// <summary>Where an object is drawn, in client units. The id 0 is the open ground that was chosen last.</summary>
    public Vector2 GetV2(long id) => id == 0 ? Proxy<TroopProxy>().GetTroopMoveSpacePos() : TroopHelp.GetLandObjData(id) switch
    {
        null => Vector2.Zero,
        FightingLandObjData mover when mover.gameobject.OrNull() is { } model => model.Position.XZ(),
        var data => data.objectPos,
    };

    public double GetDistance(Vector2 a, Vector2 b) => Vector2.Distance(a, b);

    /// <inheritdoc cref="MarchRules.Weight"/>
    public int GetResWeight(int resourceType) => MarchRules.Weight(Data, resourceType);

    // Searching: MapSearch
    public int OldLevel { get => Search.Level; set => Search.Level = value; }
    public SearchType OldSearchType { get => Search.Type; set => Search.Type = value; }
    public void SendSearchRss(int type, int level, bool searchOccupied) => Search.Ask(type, level, searchOccupied);
    public void SearchRssCallBack(MsgGS2CLMapSearchReply reply) => Search.OnResources(reply);
    public void SearchBarbarianCallBack(MsgGS2CLMapSearchReply reply) => Search.OnBarbarians(reply);
    /// <inheritdoc cref="MapSearch.ShowNext"/>
    public bool SearchRssDef() => Search.ShowNext();
    /// <inheritdoc cref="MapSearch.IsCoolingDown"/>
    public bool IsCd() => Search.IsCoolingDown();
    public void OpenTimeCd(SearchType type, int level) => Search.BeginCooldown();
    /// <inheritdoc cref="MapSearch.Nearest"/>
    public ResourcePosInfo? GetNearestDistance(int level, List<Vector2> collecting) => Search.Nearest(level, collecting);
    public void SearchNearlyBarbarian(int level, LandObjDataBase? data) => Search.ShowBarbarians(level, data);

    // What was found: FoundTarget. Places are in client units.
    public void MoveCamera(Vector3 pos, long id) => Search.Approach(pos, id);
    public void MoveCameraBySummon(Vector3 pos, long id) => m_found.ApproachSummoned(pos.XZ(), id);
    /// <inheritdoc cref="FoundTarget.Seek"/>
    public void SeekNearest(RssType kind) => m_found.Seek(kind);
    /// <inheritdoc cref="FoundTarget.PointLater"/>
    public void CreateShowFingerTimer(long id) => m_found.PointLater(id);
    public bool ShowFingerAttachObject(long id) => FoundTarget.TryPointAt(id);
    public void CancleFindSearchObjectTimer() => m_found.Forget();

    // Taps: MapPopUps
    /// <inheritdoc cref="MapPopUps.Open"/>
    public void OpenUI(string name) => MapPopUps.Open(name);
    /// <inheritdoc cref="MapPopUps.Open"/>
    public void OpenMonsterUI(string name) => MapPopUps.OpenMonster(name);
    public void SendMapScountVillage(long entityId) => MapPopUps.Visit(entityId);

    private static bool Holds(List<ulong> words, long bit) => bit >= 0 && bit / 64 < words.Count;

    private static bool HasBit(List<ulong> words, long bit) =>
        Holds(words, bit) && (words[(int)(bit / 64)] & (1UL << (int)(bit % 64))) != 0;

    private static void SetBit(List<ulong> words, long bit)
    {
        if (Holds(words, bit))
            words[(int)(bit / 64)] |= 1UL << (int)(bit % 64);
    }

    /// <summary>A resource point that was found; its place is in client units.</summary>
    public sealed record ResourcePosInfo(Vector2 pos, long objectId, int resourceLevel);
}
