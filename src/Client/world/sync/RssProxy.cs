using Protomsg;

namespace Client;

/// <summary>
/// Tells the server which part of the world the camera shows, and knows the caves and villages that the player has visited.
/// </summary>
public sealed partial class RssProxy : GameProxy
{
    private const int CaveIdStart = 50_000, VillageIdStart = 55_000;
    private const int LastMapPos = 1199;

    private Vector2? m_mapMoveCenter;
    private MsgCL2GSViewMapRequest? m_lastView;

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

    public override void OnRegister() => CoreUtils.logService.Info(" RssProxy register");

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

    private static bool Holds(List<ulong> words, long bit) => bit >= 0 && bit / 64 < words.Count;

    private static bool HasBit(List<ulong> words, long bit) =>
        Holds(words, bit) && (words[(int)(bit / 64)] & (1UL << (int)(bit % 64))) != 0;

    private static void SetBit(List<ulong> words, long bit)
    {
        if (Holds(words, bit))
            words[(int)(bit / 64)] |= 1UL << (int)(bit % 64);
    }
}
