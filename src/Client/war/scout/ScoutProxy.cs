using Protomsg;
using static Protomsg.PlayerExtendAttribute;
using static Protomsg.ScoutCommandStatus;
using static Protomsg.ScoutCommandTarget;

namespace Client;

/// <summary>The player's scouts, one slot each. The fog that they have cleared and their orders are classes of their own.</summary>
public sealed class ScoutProxy : GameProxy
{
    public const string ProxyNAME = nameof(ScoutProxy);

    /// <summary>Far more than any camp has: it bounds the slots that a number from the server can make.</summary>
    private const int MostScouts = 64;

    private static readonly int[] s_nameTexts = [181156, 181157, 181158];

    private readonly List<ScoutInfo> m_slots = [];
    private readonly ClearedFog m_fog = new();
    private readonly ScoutOrders m_orders = new();

    /// <summary>What spying on an object costs by.</summary>
    public enum ScoutType
    {
        None,
        City,
        Other,
    }

    public static ArmyStatus ConverScoutStatus(ScoutCommandTarget target, ScoutCommandStatus status) => (target, status) switch
    {
        (KScoutCommandTargetNone, _) => ArmyStatus.STANBY,
        (KScoutCommandTargetMoveBack, _) => ArmyStatus.RETURN,
        (KScoutCommandTargetDoScout, _) => ArmyStatus.SCOUNT,
        (KScoutCommandTargetClearFog, KScoutCommandStatusMoving) => ArmyStatus.DISCOVER,
        (KScoutCommandTargetClearFog, KScoutCommandStatusWaiting) => ArmyStatus.STATIONING,
        (KScoutCommandTargetVisitCave, _) => ArmyStatus.SURVEYING,
        _ => ArmyStatus.None,
    };

    /// <summary>Of the scout with this number, from 1.</summary>
    public static string GetScoutIcon(int id) => id switch
    {
        1 => Data.Config.toScoutsIcon1,
        2 => Data.Config.toScoutsIcon2,
        3 => Data.Config.toScoutsIcon3,
        _ => "",
    };

    /// <summary>Of the scout with this number, from 1.</summary>
    public string GetNameById(int id) => id >= 1 && id <= s_nameTexts.Length ? Text(s_nameTexts[id - 1]) : "";

    public int GetScoutNum() => m_slots.Count;

    /// <param name="index">From 0.</param>
    public ScoutInfo? GetScoutInfo(int index) => m_slots.ElementAtOrDefault(index);

    public ScoutInfo? GetSoutInfoById(long objectId) => objectId == 0 ? null : m_slots.Find(slot => slot.objectId == objectId);

    /// <summary>Those at home count, too.</summary>
    public int GetActiveScountCount() => m_slots.Count(slot => slot.state != ArmyStatus.None);

    /// <summary>Those that are out.</summary>
    public List<ScoutInfo> GetAllActiveScounts() => m_slots.FindAll(slot => slot.state != ArmyStatus.STANBY);

    public bool isHaveScoutMap() => m_slots.Exists(slot => slot.state != ArmyStatus.STANBY);

    /// <summary>Whether one can take an order.</summary>
    public bool HasFreeScout() => m_slots.Exists(slot => slot.state is ArmyStatus.STATIONING or ArmyStatus.RETURN or ArmyStatus.STANBY);

    /// <summary>The number of the last scout that is spying, or 0.</summary>
    public int isHaveExploreScout() => m_slots.FindLast(slot => slot.state == ArmyStatus.SCOUNT)?.scoutIndex ?? 0;

    /// <summary>The object of the player's scout that is inside a cave, or 0.</summary>
    public long GetVisitScoutId(long caveId) => m_slots
        .Where(slot => slot.TargetId == caveId)
        .Select(slot => Proxy<LandObjNodeProxy>().GetLandObjDataById<ScoutLandObjData>(slot.objectId))
        .FirstOrDefault(scout => scout?.IsInCave == true)?.objectId ?? 0;

    public int GetScoutCampLevel() => Proxy<CityBuildingProxy>().GetMaxLevelofType(EnumCityBuildingType.ScoutCamp);

    public bool isScoutBuildingExit() => Proxy<CityBuildingProxy>().GetBuildingInfoByType(EnumCityBuildingType.ScoutCamp) != null;

    /// <summary>In client units a second.</summary>
    public float GetScoutSpeed() =>
        ScoutRules.Speed(Data.Config, Proxy<PlayerAttributeProxy>().GetCityAttribute(KExtendAttrIncRateScoutSpeed).value);

    /// <summary>Adds the slots that the camp has gained. None is ever taken away.</summary>
    public void UpdateScoutNumber()
    {
        var scouts = Data.Find<BuildingScoutCampDefine>(GetScoutCampLevel())?.scoutnumber;
        while (m_slots.Count < scouts)
            Notify(CmdConstant.ScoutQueueUpdate, AddSlot().scoutIndex);
    }

    /// <summary>Copies the state of one of the player's scouts on the map into its slot.</summary>
    public void UpdateActiveScout(ScoutLandObjData? scout)
    {
        if (scout is not { scoutsIndex: >= 1 and <= MostScouts })
            return;

        if (m_slots.Count == 0)
            UpdateScoutNumber();
        while (m_slots.Count < scout.scoutsIndex)
            AddSlot();

        var slot = m_slots[(int)scout.scoutsIndex - 1];
        (slot.startTime, slot.endTime) = scout is { StatusStartTime: not 0, StatusEndTime: not 0 }
            ? (scout.StatusStartTime, scout.StatusEndTime)
            : (scout.startMillTime / 1000, scout.arrivalMillTime / 1000);
        (slot.state, slot.objectId, slot.TargetId) = ((ArmyStatus)scout.armyStatus, scout.objectId, scout.targetId);
        slot.posInfos.Clear();
        slot.posInfos.AddRange(scout.movePath);
        var goal = slot.posInfos is [_, .., var last] ? last : Vector2.Zero;
        (slot.TargetPosX, slot.TargetPosY) = ((int)MathF.Floor(goal.X), (int)MathF.Floor(goal.Y));
        Announce(slot);
    }

    public void RemoveActiveScout(long scoutObjectId)
    {
        if (GetSoutInfoById(scoutObjectId) is not { } slot)
            return;

        (slot.objectId, slot.state, slot.startTime, slot.endTime) = (0, ArmyStatus.STANBY, 0, 0);
        Announce(slot);
    }

    /// <summary>Counts all as at home. Those that are out come again with the map.</summary>
    public void Clear()
    {
        m_orders.Forget();
        GetAllActiveScounts().ForEach(slot => RemoveActiveScout(slot.objectId));
    }

    // The fog: ClearedFog
    /// <inheritdoc cref="ClearedFog.Words"/>
    public List<ulong> MapFogData { get => m_fog.Words; set => m_fog.Words = value; }
    /// <inheritdoc cref="ClearedFog.IsAllClear"/>
    public bool IsUnLockAllFog { get => m_fog.IsAllClear; set => m_fog.IsAllClear = value; }
    public void UpdateAllMapFogData(IEnumerable<ulong> words, bool isAllClear) => m_fog.Take(words, isAllClear);
    public void ClearMapFog(IEnumerable<int> tiles, bool isAllClear) => m_fog.Clear(tiles, isAllClear);
    public bool IsFogTileOpen(int fogIndex) => m_fog.IsClear(fogIndex);
    /// <summary>The side, in tiles, of the block that one trip clears.</summary>
    /// <param name="scoutCampLevel">0 for that of the player's camp.</param>
    public int GetSoutView(int scoutCampLevel = 0) => ScoutRules.View(Data, scoutCampLevel == 0 ? GetScoutCampLevel() : scoutCampLevel);

    // Orders: ScoutOrders
    /// <inheritdoc cref="ScoutOrders.StaysInFog"/>
    public bool IsStationAfterClearFog { get => m_orders.StaysInFog; set => m_orders.StaysInFog = value; }
    public static ScoutType GetScoutType(RssType type) => ScoutOrders.TypeOf(type);
    /// <inheritdoc cref="ScoutOrders.CostOf"/>
    public ScoutCost? GetScoutCostDefine(long id) => ScoutOrders.CostOf(id);
    /// <inheritdoc cref="ScoutOrders.Check"/>
    public void CheckScoutCondition(long id, Action callback) => ScoutOrders.Check(id, callback);
    /// <inheritdoc cref="ScoutOrders.SendTo"/>
    public void SearchPos(int scoutIndex, float worldX, float worldY, long targetObjectId) =>
        m_orders.SendTo(scoutIndex, worldX, worldY, targetObjectId);
    public void ScoutMoveBack(int scoutIndex) => m_orders.Recall(scoutIndex);
    /// <inheritdoc cref="ScoutOrders.OnAnswered"/>
    public void OnAnswered(bool isRefused) => m_orders.OnAnswered(isRefused);
    /// <inheritdoc cref="ScoutOrders.IsOrdered"/>
    public bool IsOrdered(int scoutIndex) => m_orders.IsOrdered(scoutIndex);
    /// <inheritdoc cref="ScoutOrders.OrderedFog"/>
    public IEnumerable<int> OrderedFog => m_orders.OrderedFog;

    private static void Announce(ScoutInfo slot)
    {
        Notify(CmdConstant.ScoutQueueUpdate, slot.scoutIndex);
        Notify(CmdConstant.OnTroopDataChanged);
    }

    private ScoutInfo AddSlot()
    {
        m_slots.Add(new ScoutInfo(m_slots.Count + 1));
        return m_slots[^1];
    }

    public sealed record ScoutCost(int currencyId, int number);

    /// <summary>One scout. Times are server seconds, places client units.</summary>
    public sealed class ScoutInfo(int index)
    {
        /// <summary>From 1.</summary>
        public readonly int scoutIndex = index;

        /// <summary>The path.</summary>
        public readonly List<Vector2> posInfos = [];

        public ArmyStatus state = ArmyStatus.STANBY;
        public int TargetPosX;
        public int TargetPosY;
        public long startTime;
        public long endTime;

        /// <summary>On the map; 0 at home.</summary>
        public long objectId;

        public long TargetId;
    }
}
