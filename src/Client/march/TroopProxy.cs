using Protomsg;
using static Client.ArmyStatus;

namespace Client;

/// <summary>
/// The player's marches: which there are, and which are selected. It keeps ids; their state is the map's. For orders, reinforcements
/// and figures it hands on to their classes.
/// </summary>
public sealed partial class TroopProxy : GameProxy
{
    private const int ReturnedHome = 200006;

    private readonly MarchOrders m_orders;
    private readonly Reinforcements m_reinforcements = new();
    private bool? m_situStation;
    private Vector2 m_openGround;

    public TroopProxy() => m_orders = new MarchOrders(this);

    /// <summary>The entities of the player's marches, in the order in which they came onto the map.</summary>
    public List<long> MyTroopList { get; } = [];

    /// <summary>The marches that are selected together for one order.</summary>
    public List<long> MultiSelectTroopList { get; } = [];

    public long CurSelectTroopId { get; set; }

    /// <summary>Those that are selected have got an order since, and are let go when the server accepts it.</summary>
    internal bool IsSelectionOrdered { get; set; }

    public TroopSave troopSave { get; } = new();

    /// <summary>
    /// A march or a caravan that is to leave the city. The next one is composed after the answer, from the heroes and soldiers at home.
    /// </summary>
    public RequestLock Departure { get; } = new();

    /// <summary>Whether marches stay where they have fought. It goes out with every order, and begins as the player chose last.</summary>
    public bool SituStation
    {
        get => m_situStation ??= troopSave.GetSituStationType() == 1;
        set => m_situStation = value;
    }

    /// <summary>Whether the pop-up that chooses a march is open; then the two next tell its target, the place in server units.</summary>
    public bool IsArmyPopUITargetMarch { get; set; }

    public long PopUITargetMarchEntityId { get; set; }

    public Vector2 TroopSelectTargetPos { get; set; }

    private static ITroopMgr? Formations => WorldMapLogicMgr.Instance.TroopMgr;

    private IEnumerable<ArmyLandObjData> Armies => MyTroopList.Select(TroopHelp.GetArmyLandObjData).OfType<ArmyLandObjData>();

    public override void Init()
    {
        FormationTables.InitCfgData();
        GetSquareHelper().InitUnitPrefabDict();
    }

    public override void OnRemove()
    {
        troopSave.Clear();
        m_situStation = null;
        MyTroopList.Clear();
        Departure.Release();
        ForgetOrders();
    }

    /// <summary>
    /// A reconnect empties the map without a word and loses all answers. The server then names the marches that are still out.
    /// </summary>
    public void OnReconnecting()
    {
        ForgetOrders();
        if (MyTroopList.RemoveAll(id => TroopHelp.GetLandObjData(id) == null) > 0)
            Notify(CmdConstant.OnTroopDataChanged);
    }

    /// <summary>Remembers the open ground to which the next march goes.</summary>
    public void SetTroopMoveSpacePos(Vector2 pos) => m_openGround = pos;

    public Vector2 GetTroopMoveSpacePos() => m_openGround;

    public void AddMyTroopId(long entityId)
    {
        if (!IsMyTroopId(entityId))
            MyTroopList.Add(entityId);
        Notify(CmdConstant.OnTroopDataChanged);
    }

    public void RemoveMyTroopId(long entityId)
    {
        if (MyTroopList.Remove(entityId))
        {
            Formations?.RemoveTroop(entityId);
            if (GameModeManager.Instance.CurGameMode == GameModeType.World)
                Tip.CreateTip(ReturnedHome).Show();
        }

        Notify(CmdConstant.OnTroopDataChanged);
    }

    public bool IsMyTroopId(long entityId) => MyTroopList.Contains(entityId);

    /// <summary>Also true of the player's scouts and caravans.</summary>
    public bool IsPlayOwnTroop(long entityId) => TroopDataHelp.IsPlayerTroopObject(TroopHelp.GetLandObjData(entityId));

    public int GetArmyCount() => MyTroopList.Count;

    public int GetTransportCount() => Proxy<TransportProxy>().GetTransportCount();

    public int GetAllTroopCount() => GetArmyCount() + GetTransportCount();

    /// <summary>Whether another march may leave.</summary>
    public bool GetIsCityCreateTroop() =>
        GameModeManager.Instance.CurGameMode != GameModeType.World || GetFreeSlots() > 0;

    /// <summary>How many marches may still leave.</summary>
    public int GetFreeSlots() => ArmyFigures.Slots() - GetAllTroopCount();

    public List<ArmyLandObjData> GetPlayerArmys() => [.. Armies];

    public int GetArmyIndex(long entityId) => TroopHelp.GetArmyLandObjData(entityId)?.armyIndex ?? 0;

    public ArmyLandObjData? GetArmyDataByIndex(long armyIndex) => Armies.FirstOrDefault(army => army.armyIndex == armyIndex);

    /// <summary>Whether the order of one of the player's marches aims at this object.</summary>
    public bool GetIsMyMarchId(long objectId) => Armies.Any(army => army.marchTargetId == objectId);

    public void AddMultiSelectTroopId(long entityId)
    {
        if (!MultiSelectTroopList.Contains(entityId))
            MultiSelectTroopList.Add(entityId);
    }

    public void ClearMultiSelectTroopList() => MultiSelectTroopList.Clear();

    // What any of them does now
    public bool IsHaveFight() => Armies.Any(army => TroopHelp.GetTroopState(army.armyStatus) == ENMU_FORMATION_STATE.FIGHT);
    public bool IsHaveRun() => AnyArmyIs((ArmyStatus)TroopHelp.RunMask);
    public bool IsHaveCollect() => AnyArmyIs(COLLECTING);
    public bool IsHaveStationing() => AnyArmyIs(STATIONING);
    public bool IsHaveRally() => AnyArmyIs(RALLY_WAIT | RALLY_JOIN_MARCH | RALLY_BATTLE);
    public bool IsHaveGarrison() => AnyArmyIs(GARRISONING);
    public bool IsHavePlayMarch() => AnyArmyIs(RALLY_MARCH);
    public bool IsHaveMap() => Armies.Any();

    public bool IsWarByHero(long heroId) => Armies.Any(army => army.mainHeroId == heroId || army.deputyHeroId == heroId);

    public List<HeroProxy.Hero> GetAvailableHeros() =>
        [.. Proxy<HeroProxy>().GetSummonerHeros().Where(hero => !IsWarByHero(hero.config.hero_id))];

    /// <summary>The soldiers at home.</summary>
    public List<SoldiersData> GetAvailableSoldiers()
    {
        var available = new List<SoldiersData>();
        foreach (var kind in Proxy<PlayerProxy>().GetSoldiersInCity().Values.Where(kind => kind.num >= 1))
        {
            var count = int.CreateSaturating(kind.num);
            if (Data.Find<TroopDefine>(kind.id) is { } troop)
                available.Add(new SoldiersData { Id = troop.id, ArmysCfg = troop, Number = count });
            else
                Log.Error($"armysCfg is null!!! errod id: {kind.id}");
        }

        return available;
    }

    public int GetStationingArmyIndex(long objectId) => Garrison(objectId).FirstOrDefault()?.armyIndex ?? 0;

    public long GetStationingArmyId(long objectId) => Garrison(objectId).FirstOrDefault()?.objectId ?? 0;

    public List<long> GetStationingAllArmyId(long objectId) => [.. Garrison(objectId).Select(army => army.objectId)];

    public Vector3 GetStationingArmyPos(long objectId) => Garrison(objectId).FirstOrDefault()?.Pos.Value ?? default;

    /// <summary>A building has begun or ended a fight, and with it the player's marches there.</summary>
    public void ChangeGarrisonBattle(long buildId, bool isBattle)
    {
        var concerned = Armies.Where(army => army.marchTargetId == buildId).ToList();
        concerned.ForEach(army => army.garrisonBattle = isBattle);
        if (concerned.Count > 0)
            Notify(CmdConstant.OnTroopDataChanged);
    }

    public SquareHelper GetSquareHelper() => SquareHelper.Instance;

    public string GetMonsterSoldiersDes(int heroId, int viceId, IReadOnlyDictionary<int, int>? soldiers) =>
        GetSquareHelper().GetMapCreateTroopDes(heroId, viceId, soldiers, ENMU_FORMATION_TYPE.BARBARIAN);

    /// <summary>Where the formation of a march is drawn; zero without one.</summary>
    public Vector3 GetTroopFormationPos(long entityId) => Formations?.GetTroop(entityId)?.GetShowPosition() ?? default;

    private void ForgetOrders()
    {
        m_orders.Forget();
        m_reinforcements.Forget();
        ClearMultiSelectTroopList();
    }

    private bool AnyArmyIs(ArmyStatus flags) => Armies.Any(army => TroopHelp.IsHaveAnyState(army.armyStatus, flags));

    private IEnumerable<ArmyLandObjData> Garrison(long objectId) =>
        Armies.Where(army => army.marchTargetId == objectId && TroopHelp.IsHaveState(army.armyStatus, GARRISONING));
}
