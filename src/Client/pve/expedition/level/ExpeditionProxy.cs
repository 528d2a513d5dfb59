/*
 * Holds the state of one expedition level and turns the player's commands into request records.
 * SetMapRange has to come first, because InitData and AddPlayerTroop compute world positions once,
 * from the map's lower corner. InitData then builds the enemies from the level's rows, and the
 * troop methods fill the player's slots. During the battle the march methods build an order and
 * pass it through Order to Ask, which sends it and hands it to Answerer. Windows read and write
 * ExpeditionStatus and IsBattleFinish here to agree on the phase.
 */
using SprotoType;

namespace Client;

/// <summary>
/// The level of the expedition that is being played: its enemies, the player's troops and their orders. Slots count from 1. The expedition
/// speaks through records, having no other messages; no server hears them.
/// </summary>
public sealed class ExpeditionProxy : GameProxy
{
    private const int Slots = 5;

    /// <summary>Orders give positions in hundredths.</summary>
    private const int OrderUnits = 100;

    private const int NotOpenYetText = 100045;

    /// <summary>
    /// Keyed by slot. Insertion order is kept, so the enemies are listed by rising slot number.
    /// </summary>
    private readonly OrderedDictionary<long, ExpeditionMosnterTroopData> m_expeditionMonsterTroopData = [];
    /// <summary>
    /// Keyed by slot, but listed in the order in which the slots were first filled; replacing a
    /// troop keeps its place.
    /// </summary>
    private readonly OrderedDictionary<long, ExpeditionPlayerTroopData> m_expeditionPlayerTroopData = [];
    /// <summary>
    /// Survives ClearAllData, so that a new attempt can offer the same troops.
    /// </summary>
    private ExpeditionPlayerTroopData[] m_playerTroopDataCache = [];

    public int LastSelectedLevelId { get; set; }

    public int MaxExpeditionLevel { get; set; }

    public ExpeditionDefine? ExpeditionCfg { get; private set; }

    public ExpeditionBattleDefine? ExpeditionBattleCfg { get; private set; }

    public ExpeditionFightStatus ExpeditionStatus { get; set; }

    public long ExpeditionFightEndTime { get; private set; }

    /// <summary>The corners of the expedition's map in the world.</summary>
    public Vector2 MapMinPos { get; private set; }

    public Vector2 MapMaxPos { get; private set; }

    /// <summary>From the result of a battle until its window closes. No orders are given meanwhile.</summary>
    public bool IsBattleFinish { get; set; }

    /// <summary>Hears the expedition's requests in place of the server, which knows none of them. Only the sample has one.</summary>
    public Action<object>? Answerer { get; set; }

    /// <summary>
    /// Null while no level is taken up, which matches none of the level types.
    /// </summary>
    private ExpeditionLevelType? LevelType => (ExpeditionLevelType?)ExpeditionCfg?.type;

    /// <summary>
    /// The arguments come in pairs per axis, the corners in pairs per point. Troops already created
    /// keep the positions computed from the earlier range.
    /// </summary>
    public void SetMapRange(int xMin, int xMax, int yMin, int yMax) => (MapMinPos, MapMaxPos) = (new(xMin, yMin), new(xMax, yMax));

    /// <summary>
    /// With the lower corner at (1000, 2000), the level's (30, 40) becomes (1030, 2040).
    /// </summary>
    public Vector2 ExpeditionPosToWorldPos(float x, float y) => MapMinPos + new Vector2(x, y);

    public Vector2 WorldPosToExpeditionPos(float x, float y) => new Vector2(x, y) - MapMinPos;

    public void SetFightEndTime(long endTime) => ExpeditionFightEndTime = endTime;

    /// <summary>Takes up a level. An enemy whose rows are missing is left out.</summary>
    public void InitData(ExpeditionDefine? cfg, ExpeditionBattleDefine? battleCfg)
    {
        // If either row is missing, the former level stays in place untouched.
        if (cfg == null || battleCfg == null)
            return;

        (ExpeditionCfg, ExpeditionBattleCfg) = (cfg, battleCfg);
        m_expeditionMonsterTroopData.Clear();
        // Read after the level is stored, since LevelType comes from it. Rally and garrison levels
        // get no enemies.
        var count = LevelType switch { ExpeditionLevelType.Boss => 1, ExpeditionLevelType.Normal => Slots, _ => 0 };
        for (var index = 1; index <= count; index++)
        {
            // A skipped enemy leaves a gap: if slot 2 fails, slots 1, 3, 4 and 5 keep their
            // numbers and the count is 4.
            if (CreateMosnterTroopData(index) is { } monster)
                m_expeditionMonsterTroopData[index] = monster;
        }
    }

    /// <summary>Leaves the level. The troops of the last challenge stay on offer.</summary>
    public void ClearAllData()
    {
        (ExpeditionCfg, ExpeditionBattleCfg, ExpeditionStatus) = (null, null, ExpeditionFightStatus.None);
        m_expeditionMonsterTroopData.Clear();
        m_expeditionPlayerTroopData.Clear();
    }

    public ExpeditionMosnterTroopData? GetMonsterTroopData(long index) => m_expeditionMonsterTroopData.GetValueOrDefault(index);

    public List<ExpeditionMosnterTroopData> GetAllMonsterTroopData() => [.. m_expeditionMonsterTroopData.Values];

    /// <summary>
    /// Counts the enemies created for the level, beaten ones included.
    /// </summary>
    public int GetMonsterTroopCount() => m_expeditionMonsterTroopData.Count;

    /// <summary>Where an enemy starts, on the expedition's map, and its direction in degrees; zeros if the level does not say.</summary>
    public void GetMonsterTroopInitParam(long index, out int x, out int y, out int direction) =>
        (x, y, direction) = Start(MonsterSlot(index).Born);

    /// <inheritdoc cref="GetMonsterTroopInitParam"/>
    public void GetPlayerTroopInitParam(long index, out int x, out int y, out int direction) => (x, y, direction) = Start(index switch
    {
        1 => ExpeditionBattleCfg?.playerBornInfo1,
        2 => ExpeditionBattleCfg?.playerBornInfo2,
        3 => ExpeditionBattleCfg?.playerBornInfo3,
        4 => ExpeditionBattleCfg?.playerBornInfo4,
        5 => ExpeditionBattleCfg?.playerBornInfo5,
        _ => null,
    });

    /// <summary>
    /// Each unit id may occur once; ToDictionary throws on a duplicate.
    /// </summary>
    public void Deploy(long index, int mainHeroId, int deputyHeroId, IEnumerable<FormationUnit> units) =>
        AddPlayerTroop(index, mainHeroId, deputyHeroId, units.ToDictionary(
            unit => (long)unit.unitId,
            unit => new SoldierInfo { id = unit.unitId, type = unit.unitType, level = unit.unitLevel, num = unit.unitCount }));

    /// <summary>Replaces the troop in that slot.</summary>
    public void AddPlayerTroop(
        long index, int mainHeroId, int deputyHeroId, Dictionary<long, SoldierInfo> soldiers, bool isFromCache = false)
    {
        // A slot outside 1 to 5, or one without a start, yields zeros, which puts the troop at the
        // map's lower corner.
        GetPlayerTroopInitParam(index, out var x, out var y, out var direction);
        m_expeditionPlayerTroopData[index] = new ExpeditionPlayerTroopData
        {
            Index = index,
            MainHeroId = mainHeroId,
            DeputyHeroId = deputyHeroId,
            Soldiers = soldiers,
            BornPosisiton = ExpeditionPosToWorldPos(x, y),
            Forward = GetForwardByNum(direction),
        };
        // A troop restored from the cache is stored without the notification, so the caller has to
        // update the display.
        if (!isFromCache)
            Notify(CmdConstant.CreateExpeditionTroop, index);
    }

    /// <summary>
    /// Sends no notification, unlike AddPlayerTroop; an empty slot is no error.
    /// </summary>
    public void RemovePlayerTroop(long index) => m_expeditionPlayerTroopData.Remove(index);

    public ExpeditionPlayerTroopData? GetPlayerTroopData(long index) => m_expeditionPlayerTroopData.GetValueOrDefault(index);

    public List<ExpeditionPlayerTroopData> GetAllPlayerTroopData() => [.. m_expeditionPlayerTroopData.Values];

    public int GetPlayerTroopCount() => m_expeditionPlayerTroopData.Count;

    /// <summary>
    /// Copies the list but not the troops, so later changes to the slots leave the cache as it is.
    /// </summary>
    public void CachePlayerTroopData(IEnumerable<ExpeditionPlayerTroopData> troops) => m_playerTroopDataCache = [.. troops];

    public void ClearPlayerTroopDataCache() => m_playerTroopDataCache = [];

    public List<ExpeditionPlayerTroopData> GetPlayeyTroopDataCache() => [.. m_playerTroopDataCache];

    /// <summary>Those whom no troop in another slot has.</summary>
    public List<HeroProxy.Hero> GetAvailableHeros(long index) =>
        [.. Proxy<HeroProxy>().GetSummonerHeros().Where(hero => !IsHeroInScene(hero.config.hero_id, index))];

    /// <summary>
    /// The slot itself is excluded, so a troop that is being edited can keep its own heroes.
    /// </summary>
    public bool IsHeroInScene(long heroId, long index) =>
        Others(index).Any(troop => troop.MainHeroId == heroId || troop.DeputyHeroId == heroId);

    /// <summary>Of all soldiers that the player has ever had, those whom no troop in another slot has.</summary>
    public List<SoldiersData> GetAvailableSoldiers(long index) =>
    [
        .. from kind in Proxy<PlayerProxy>().CurrentRoleInfo.historySoldiers?.Values.AsEnumerable() ?? []
        let free = kind.num - GetSoldierNumInScene(kind.id, index)
        where free >= 1
        let id = (int)kind.id
        select new SoldiersData { Id = id, ArmysCfg = Data.Find<TroopDefine>(id), Number = (int)free },
    ];

    /// <summary>
    /// With 1000 soldiers of a kind on record and 300 in other slots, GetAvailableSoldiers offers
    /// 700; at zero the kind is left out.
    /// </summary>
    public long GetSoldierNumInScene(long soldierId, long index) =>
        Others(index).Sum(troop => troop.Soldiers.GetValueOrDefault(soldierId)?.num ?? 0);

    /// <summary>The soldiers of all the player's troops, by kind.</summary>
    public Dictionary<int, int> GetReadySoldiers() => m_expeditionPlayerTroopData.Values
        .SelectMany(troop => troop.Soldiers.Values)
        .AggregateBy(kind => (int)kind.id, 0, (sum, kind) => sum + (int)kind.num)
        .ToDictionary();

    public void TroopMarchToEnemy(long objectId, long enemyId, List<long>? others)
    {
        if (!IsBattleFinish)
            Order(objectId, TroopAttackType.Attack, new MarchTargetArg { targetObjectIndex = enemyId }, others);
    }

    public void TroopMarchToSpace(long objectId, Vector3 worldPos, List<long>? others)
    {
        if (IsBattleFinish)
            return;

        // The world's X and Z become the order's x and y. Scaling precedes the cast, so 12.75
        // units are sent as 1275.
        var pos = WorldPosToExpeditionPos(worldPos.X, worldPos.Z) * OrderUnits;
        // MarkTarget receives the order as a callback, so it goes out when that is invoked, with
        // the position computed here.
        TroopLineMgr.MarkTarget(worldPos, () => Order(objectId, TroopAttackType.Space, At((long)pos.X, (long)pos.Y), others));
    }

    public void TroopStation(long objectId, Vector3 worldPos)
    {
        var pos = WorldPosToExpeditionPos(worldPos.X, worldPos.Z);
        // The cast binds before the multiplication, so positions drop to whole units: 12.75 is
        // sent as 1200.
        if (!IsBattleFinish)
            Order(objectId, TroopAttackType.Stationed, At((long)pos.X * OrderUnits, (long)pos.Y * OrderUnits), null);
    }

    /// <summary>Tells the player if nobody answers. Nothing may wait for an answer then.</summary>
    public bool RequireOpen()
    {
        if (Answerer == null)
            Tip.CreateTip(NotOpenYetText).Show();
        return Answerer != null;
    }

    /// <summary>
    /// The answerer runs within this call and may reply before it returns, so callers must set
    /// their own state first.
    /// </summary>
    public void Ask(object request)
    {
        Facade.SendSproto(request);
        if (RequireOpen())
            Answerer!(request);
    }

    /// <summary>
    /// Directions are counted in degrees from the X axis.
    /// </summary>
    private static Vector2 GetForwardByNum(int direction) => TroopHelp.Rotated(Vector2.UnitX, direction);

    /// <summary>
    /// Takes the first three numbers and ignores further ones. [120, 80, 90] gives position (120,
    /// 80) and direction 90; null or a list of two gives zeros.
    /// </summary>
    private static (int X, int Y, int Direction) Start(List<int>? born) =>
        born is [var x, var y, var direction, ..] ? (x, y, direction) : default;

    private static MarchTargetArg At(long x, long y) => new() { pos = new PosInfo { x = x, y = y } };

    private void Order(long objectId, TroopAttackType type, MarchTargetArg target, List<long>? others)
    {
        var request = new Expedition_March.request { objectIndex = objectId, targetType = (long)type, targetArg = target };
        // Left unset for a troop that marches alone.
        if (others != null)
            request.otherObjectIndex = others;
        Ask(request);
    }

    /// <summary>
    /// Evaluated anew on each enumeration, so it reflects the slots at that moment.
    /// </summary>
    private IEnumerable<ExpeditionPlayerTroopData> Others(long index) =>
        m_expeditionPlayerTroopData.Values.Where(troop => troop.Index != index);

    /// <summary>
    /// The boss case stands first, so a boss level answers with the boss for any index. Without a
    /// level the result is id 0 and no start.
    /// </summary>
    private (int MonsterId, List<int>? Born) MonsterSlot(long index) => ExpeditionBattleCfg is not { } battle ? default : index switch
    {
        _ when LevelType == ExpeditionLevelType.Boss => (battle.bossID, battle.bossBornInfo),
        1 => (battle.monster1ID, battle.monster1BornInfo),
        2 => (battle.monster2ID, battle.monster2BornInfo),
        3 => (battle.monster3ID, battle.monster3BornInfo),
        4 => (battle.monster4ID, battle.monster4BornInfo),
        5 => (battle.monster5ID, battle.monster5BornInfo),
        _ => default,
    };

    private ExpeditionMosnterTroopData? CreateMosnterTroopData(int index)
    {
        // Two steps: the level's id finds the barbarian row, and that row's monster_id finds the
        // troops row. If either is missing, InitData skips the slot.
        if (Data.Find<WorldBarbarianDefine>(MonsterSlot(index).MonsterId) is not { } monster
            || Data.Find<WorldMonsterTroopsDefine>(monster.monster_id) is not { } troops)
            return null;

        GetMonsterTroopInitParam(index, out var x, out var y, out var direction);
        var data = new ExpeditionMosnterTroopData
        {
            Index = index,
            MonsterCfg = monster,
            TroopsCfg = troops,
            BornPosisiton = ExpeditionPosToWorldPos(x, y),
            Forward = GetForwardByNum(direction),
        };
        // The attribute rows of one group together make up the army, one kind of soldier per row.
        foreach (var row in Data.All<WorldMonsterTroopsAttrDefine>().Where(row => row.group == troops.troopsId))
        {
            // Unknown kinds are skipped. Soldiers are keyed by kind, so a second row of the same
            // kind would replace the first.
            if (Data.Find<TroopDefine>(row.armType) is { } troop)
                data.Soldiers[troop.id] = SoldierInfos.Of(troop, row.armNum);
        }

        return data;
    }
}
