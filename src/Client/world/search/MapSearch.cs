/*
 * Sends one map search to the server and turns the reply into a camera flight or a tip. Ask
 * records level and kind and sends them; OnResources or OnBarbarians takes the reply. A resource
 * point becomes a candidate, which ShowNearest picks, flies to and marks as shown, while a
 * cooldown count starts over; barbarians go to FoundTarget. Ask has to come before the reply
 * handlers, because they read Level.
 */
using Protomsg;
using ResourcePosInfo = Client.RssProxy.ResourcePosInfo;

namespace Client;

/// <summary>Asks the server for the nearest resource point or barbarians, and goes through what it has named.</summary>
internal sealed class MapSearch(FoundTarget found)
{
    public const int NothingFound = 500100;

    /// <summary>What was asked for last.</summary>
    public int Level;
    /// <summary>
    /// None until the first Ask, which sets this and Level before a reply is there, so both
    /// describe the request and not what was found.
    /// </summary>
    public SearchType Type = SearchType.None;

    private const int FurtherIn = 500105, FoundUnderFog = 500102, GatherText = 170014, BarbariansText = 500200, AttackText = 500012;
    /// <summary>
    /// Config rows are found by number: a resource's is its kind times RowsOfKind plus the level,
    /// so Stone (3) at level 4 reads row 30004; barbarians of level 7 read row 1007.
    /// </summary>
    private const int HighestResourceLevel = 6, RowsOfKind = 10000, FirstBandRow = 1000;
    private const uint FreeOnly = 1, HeldToo = 2;

    /// <summary>The points of the last answer, and those of them that the camera has shown.</summary>
    private readonly List<ResourcePosInfo> m_candidates = [], m_shown = [];
    private Timer? m_cooldown;
    private int m_secondsSinceAnswer;
    private bool m_isCooling;

    public static int CooldownSeconds => Data.Config.resourceGatherSearchCd / 1000;

    public void Stop() => m_cooldown?.Cancel();

    public void Ask(int type, int level, bool searchOccupied)
    {
        (Level, Type) = (level, (SearchType)type);
        Send(new MsgCL2GSMapSearchRequest
        {
            SearchType = (MapSearchType)type,
            SearchLevel = (uint)level,
            SearchParam = Type == SearchType.Barbarian ? 0 : searchOccupied ? HeldToo : FreeOnly,
        });
    }

    public void OnResources(MsgGS2CLMapSearchReply reply)
    {
        var type = (SearchType)reply.SearchType;
        if (reply.ErrorCode != 0 || reply.Position == null)
        {
            reply.IsHandled = true;
            var home = Proxy<CityBuildingProxy>().RolePos;
            // A level above what the city's own zone holds gets the FurtherIn hint; otherwise the
            // tip takes its name from the config row, and without such a row there is no tip.
            if (Level > MineRules.LevelsIn(TerrainManager.Instance!.GetMapZoneLevel(home.X, home.Y)).Highest)
                Tip.CreateTip(FurtherIn, Tip.TipStyle.Middle).Show();
            else if (Data.Find<ResourceGatherTypeDefine>(((int)type * RowsOfKind) + Level) is { } row)
                TellNothingFound(Text(row.l_nameId));
            return;
        }

        BeginCooldown();
        // Has to be emptied with each answer: Nearest skips positions that were shown, so a point
        // found again would not be visited.
        m_shown.Clear();
        m_candidates.Clear();
        m_candidates.Add(new ResourcePosInfo(PosHelper.ServerPosToClientV2(reply.Position), (long)reply.EntityId, (int)reply.SearchLevel));
        ShowNearest(point =>
        {
            TellIfFogged(point.pos, Proxy<SearchProxy>().GetNameByType(type), GatherText);
            found.PointAt(point.objectId);
        });
    }

    public void OnBarbarians(MsgGS2CLMapSearchReply reply)
    {
        // This code has no text of its own.
        if (reply.ErrorCode == (int)ErrorCode.KEcmapMapSearchNone)
            ShowBarbarians(Level, null);
        if (reply.ErrorCode != 0)
            return;

        // An object the client already has is approached at its own Pos; the position in the reply
        // serves only when the object is unknown here.
        if (TroopHelp.GetLandObjData((long)reply.EntityId) is { } known)
            ShowBarbarians((int)reply.SearchLevel, known);
        else if (reply.Position != null)
            Approach(PosHelper.ServerPosToClient(reply.Position), (long)reply.EntityId);
    }

    /// <summary>To barbarians.</summary>
    public void Approach(Vector3 pos, long id) =>
        found.Approach(pos.XZ(), id, () => TellIfFogged(pos.XZ(), Text(BarbariansText), AttackText));

    /// <summary>Shows another point of the last answer; false if there is none.</summary>
    public bool ShowNext() => ShowNearest(null);

    /// <summary>Whether the same search again has to do with the last answer.</summary>
    public bool IsCoolingDown()
    {
        // Before any answer the count is 0 and the flag false, so the result is false; the first
        // tick, one second after an answer, turns it true.
        if (m_secondsSinceAnswer < CooldownSeconds)
            return m_isCooling;

        m_cooldown?.Cancel();
        return m_isCooling = false;
    }

    public void BeginCooldown()
    {
        m_secondsSinceAnswer = 0;
        m_cooldown?.Cancel();
        // Ticks on until cancelled: by Stop, by the next resource answer, or by IsCoolingDown once
        // the count has reached CooldownSeconds.
        m_cooldown = Timer.Start(1, () => (m_isCooling, m_secondsSinceAnswer) = (true, m_secondsSinceAnswer + 1), looped: true);
    }

    /// <summary>The point nearest to the city, of the lowest level from the given one on, that is neither shown nor taken.</summary>
    public ResourcePosInfo? Nearest(int level, List<Vector2> collecting) => m_candidates
        .Where(point => point.resourceLevel >= level && point.resourceLevel <= Math.Max(level, HighestResourceLevel))
        .Where(point => !collecting.Contains(point.pos) && !m_shown.Exists(shown => shown.pos == point.pos))
        .OrderBy(point => point.resourceLevel)
        .ThenBy(point => Vector2.DistanceSquared(point.pos, Proxy<CityBuildingProxy>().RolePos))
        .FirstOrDefault();

    public void ShowBarbarians(int level, LandObjDataBase? data)
    {
        if (data is BarbarianLandObjData)
            Approach(data.Pos.Value, data.objectId);
        else if (Data.Find<WorldBarbarianDefine>(FirstBandRow + level) is { } row)
            TellNothingFound(Text(row.l_nameId));
        else
            Log.Error($"not find level{FirstBandRow + level} ");
    }

    public static void TellNothingFound(string name) => Tip.CreateTip(Text(NothingFound, name), Tip.TipStyle.Middle).Show();

    private static void TellIfFogged(Vector2 place, string name, int actionText)
    {
        // Without a fog mediator this compares null with true, which is false, so no tip appears.
        if (FindMediator<FogSystemMediator>()?.HasFogAtWorldPos(place.X, place.Y) == true)
            Tip.CreateTip(Text(FoundUnderFog, name, Text(actionText)), Tip.TipStyle.Middle).Show();
    }

    private bool ShowNearest(Action<ResourcePosInfo>? arrived)
    {
        if (Nearest(Level, []) is not { } point)
            return false;

        FoundTarget.FlyTo(point.pos, () => arrived?.Invoke(point));
        FoundTarget.ZoomIn();
        Proxy<RssProxy>().SendMapMove((long)point.pos.X, (long)point.pos.Y);
        // Marked at once and not on arrival, so a second call during the flight picks another
        // point or returns false.
        m_shown.Add(point);
        return true;
    }
}
