/*
 * Plays the server's part for one expedition stage. Begin puts every troop on the map and starts
 * the clock, Order sends troops marching, and a march that ends at a living target turns into a
 * fight. Round then takes losses once a second, removes the beaten and schedules itself again
 * until one side is gone. Finish reports the result once, and End clears the map shortly after.
 * All of them share the list of fighters, in which being listed means being alive, and one clock
 * for marches, rounds and the time limit.
 */
using Protomsg;
using SprotoType;
using static Client.LandObjSimulator;
using static Protomsg.EntityPropertyType;
using static Protomsg.MarchCommandStatus;
using static Protomsg.MarchCommandTarget;

namespace Client;

/// <summary>A battle of the expedition as a server would run it: troops march and fight as they are told, until one side is gone.</summary>
internal sealed class SampleBattle(int stage)
{
    public const int Seconds = 60;

    /// <summary>
    /// Ids are these bases plus the troop's index, so own troop 2 is 9002 and enemy 2 is 9102. Own
    /// indexes must stay below 100, since both sides are searched by id in one list. Speed is in
    /// server units.
    /// </summary>
    private const long OwnIds = 9000, EnemyIds = 9100, Speed = 2600;
    /// <summary>
    /// The distance from its target at which an attacker stops, in client units.
    /// </summary>
    private const float Reach = 2.6f;
    private const double LossShare = 0.03, EndSeconds = 4;
    private const int MarchRow = 5;

    private readonly List<Fighter> m_fighters = [];
    private readonly FilmClock m_clock = new();
    /// <summary>
    /// The time limit and a round can each end the battle; this lets only the first count.
    /// </summary>
    private bool m_isOver;

    private static ExpeditionProxy Expedition => Proxy<ExpeditionProxy>();

    private static WorldMapObjectProxy Records => Proxy<WorldMapObjectProxy>();

    public void Begin()
    {
        foreach (var troop in Expedition.GetAllPlayerTroopData())
            Appear(OwnIds + troop.Index, troop.Index, isOwn: true, troop.MainHeroId, troop.Soldiers, troop.BornPosisiton);
        foreach (var enemy in Expedition.GetAllMonsterTroopData())
            Appear(EnemyIds + enemy.Index, enemy.Index, isOwn: false, enemy.TroopsCfg.heroID1, enemy.Soldiers, enemy.BornPosisiton);
        m_clock.After(1, Round);
        // Stays pending after an early end. A win at second 59 is cleared away at 61, so the limit
        // still fires at 60 and Finish ignores it.
        m_clock.After(Seconds, () => Finish(ExpeditionFightResult.TimeoutFail));
    }

    /// <summary>
    /// Ids that are no longer in the battle are skipped. A target that is gone is not found either,
    /// and the march then goes to the position, if the order has one; its coordinates are
    /// hundredths, so 1250 means 12.5.
    /// </summary>
    public void Order(Expedition_March.request order)
    {
        foreach (var id in (order.otherObjectIndex ?? []).Prepend(order.objectIndex))
        {
            if (m_fighters.Find(fighter => fighter.Film.Id == id) is not { } fighter)
                continue;

            fighter.Target = m_fighters.Find(enemy => enemy.Film.Id == order.targetArg!.targetObjectIndex);
            if (fighter.Target != null)
                March(fighter, Beside(fighter.Target, fighter));
            else if (order.targetArg!.pos is { } pos)
                March(fighter, Expedition.ExpeditionPosToWorldPos(pos.x / 100f, pos.y / 100f));
        }
    }

    /// <summary>Takes everybody from the map.</summary>
    public void End()
    {
        // Stopped first, so that no round, arrival or time limit comes due for a battle that has
        // been cleared.
        m_clock.Stop();
        foreach (var fighter in m_fighters)
            Bury(fighter);
        m_fighters.Clear();
    }

    private static vector2d At(Vector2 place) =>
        new() { X = PosHelper.ClientUnitToServerUnit(place.X), Y = PosHelper.ClientUnitToServerUnit(place.Y) };

    /// <summary>
    /// Place changes only on arrival, so during a march the object on the map tells the position;
    /// Place serves while there is no such object.
    /// </summary>
    private static Vector2 PlaceOf(Fighter fighter) =>
        (fighter.Film.Data as ArmyLandObjData)?.gameobject.OrNull()?.Position.XZ() ?? fighter.Place;

    /// <summary>
    /// Lies on the line between the two, on the attacker's side. For a target at (10, 0) and an
    /// attacker at (0, 0) it gives (7.4, 0).
    /// </summary>
    private static Vector2 Beside(Fighter target, Fighter from) =>
        PlaceOf(target) + ((PlaceOf(from) - PlaceOf(target)).Normalized() * Reach);

    private static void Bury(Fighter fighter)
    {
        Post(new MsgGS2CLRemovePlayerEntityNotice { EntityIds = { (ulong)fighter.Film.Id } });
        Records.DelMapObject(fighter.Film.Id);
    }

    /// <summary>
    /// Needs at least one kind of soldier, since the most numerous kind stands for the whole army:
    /// 300 of one and 200 of another make 500 of the first.
    /// </summary>
    private void Appear(long id, long slot, bool isOwn, int hero, Dictionary<long, SprotoType.SoldierInfo> soldiers, Vector2 place)
    {
        var count = (uint)soldiers.Values.Sum(kind => kind.num);
        var film = new FilmArmy(id, EntityType.KEntityTypeMarch, (uint)hero, (uint)soldiers.Values.MaxBy(kind => kind.num)!.id, count);
        var record = new MapObjectInfoEntity
        {
            objectId = id, armyCount = count, armyCountMax = count, armyIndex = slot, armyRid = isOwn ? Proxy<PlayerProxy>().Rid : 0,
        };
        m_fighters.Add(new Fighter(film, record, isOwn) { Place = place });
        Records.AddWorldObj(record);
        SummonerTroopMgr.Instance.ExpeditionTroop.CreateArmyData(
            new MapObjectInfo { objectId = id, armyIndex = slot, monsterIndex = slot, armyRid = record.armyRid });
        film.Publish(film.Army(count),
            (KEntityPropertyTypeOwner, Get_PropertyField_EntityOwnerData(record.armyRid, "")),
            (KEntityPropertyTypeEntityType, Get_PropertyField_EntityTypeData(MarchRow, 1)),
            (KEntityPropertyTypeMap, Get_PropertyField_MapData(At(place))));
    }

    private void March(Fighter fighter, Vector2 goal)
    {
        var (from, id) = (PlaceOf(fighter), fighter.Film.Id);
        fighter.IsFighting = false;
        fighter.Film.Rest();
        Simulate_MarchCommandUpdateNotice(
            id, At(from), At(goal), fighter.Target == null ? KMarchCommandTargetPosition : KMarchCommandTargetBattle, KMarchCommandStatusMoving);
        Simulate_EntityMovePathNotice(id, (ulong)Speed, fighter.Film.Radius, [At(from), At(goal)]);
        // A later order raises the number, so the arrival of an earlier march no longer matches
        // and does nothing. If order 2 comes while march 1 is under way, the callback of march 1
        // holds 1, finds 2 and gives up.
        var order = ++fighter.Orders;
        // The distance is in client units, so the speed is converted before dividing.
        m_clock.After(Vector2.Distance(from, goal) / PosHelper.ServerUnitToClientUnit((float)Speed), () =>
        {
            if (order == fighter.Orders && m_fighters.Contains(fighter))
                Arrive(fighter, goal);
        });
    }

    private void Arrive(Fighter fighter, Vector2 goal)
    {
        fighter.Place = goal;
        Simulate_EntityStopMoveNotice(fighter.Film.Id, At(goal));
        // The target can have been beaten during the march; the fighter then just rests where it
        // has arrived.
        if (fighter.Target is not { } enemy || !m_fighters.Contains(enemy))
        {
            fighter.Film.Rest();
            return;
        }

        fighter.IsFighting = true;
        fighter.Film.Fight(enemy.Film);
        // An enemy that stands idle turns on its attacker. One already fighting keeps the target
        // it has.
        if (!enemy.IsFighting)
        {
            (enemy.IsFighting, enemy.Target) = (true, fighter);
            enemy.Film.Fight(fighter.Film);
        }
    }

    /// <summary>Those who fight lose by the strength of the other side; one's own half as many.</summary>
    private void Round()
    {
        // Only own fighters are gone through, which counts each of their fights once. An enemy
        // that two of them attack is struck twice in a round.
        foreach (var fighter in m_fighters.FindAll(fighter => fighter is { IsOwn: true, IsFighting: true, Target: not null }))
        {
            var enemy = fighter.Target!;
            if (m_fighters.Contains(enemy))
            {
                // Both numbers come from the strengths before the blow: 1010 against 810 gives 31
                // and 13. The added 1 keeps small armies shrinking, where the share alone would
                // round down to 0.
                fighter.Film.Strike(enemy.Film, (int)(fighter.Film.Units * LossShare) + 1, (int)(enemy.Film.Units * LossShare / 2) + 1);
                (fighter.Record.armyCount, enemy.Record.armyCount) = (fighter.Film.Units, enemy.Film.Units);
            }
            else
            {
                (fighter.IsFighting, fighter.Target) = (false, null);
                fighter.Film.Rest();
            }
        }

        Notify(CmdConstant.MapObjectChange, new List<MapObjectChangeData>());
        // FindAll returns a list of its own, so fighters can be removed during the loop.
        foreach (var beaten in m_fighters.FindAll(fighter => fighter.Film.Units <= 0))
        {
            m_fighters.Remove(beaten);
            Bury(beaten);
        }

        // Asked first, so a round that wipes out both sides counts as a win.
        if (!m_fighters.Exists(fighter => !fighter.IsOwn))
            Finish(ExpeditionFightResult.Win);
        else if (!m_fighters.Exists(fighter => fighter.IsOwn))
            Finish(ExpeditionFightResult.FightFail);
        else
            m_clock.After(1, Round);
    }

    private void Finish(ExpeditionFightResult result)
    {
        if (m_isOver)
            return;

        m_isOver = true;
        var role = Proxy<PlayerProxy>().CurrentRoleInfo;
        // Asked before the win is entered below, so that it tells of earlier results only.
        var isFirst = ExpeditionProgress.RecordOf(stage) == null;
        if (result == ExpeditionFightResult.Win)
        {
            role.expeditionInfo![stage] = new ExpeditionInfo { id = stage, star = 3, finishTime = ServerNow };
            role.expeditionCoin += 80;
        }

        AppFacade.GetInstance().SendNotification(Expedition_BattleInfo.TagName, new Expedition_BattleInfo.request
        {
            win = (long)result, star = 3, firstReward = isFirst, starResult = [1, 1, 1],
            rewardInfo = [new() { expeditionCoin = 80 }, new() { wood = 8000 }],
        });
        // Leaves the armies on the map for 2 more seconds.
        m_clock.After(EndSeconds / 2, End);
    }

    private sealed class Fighter(FilmArmy film, MapObjectInfoEntity record, bool isOwn)
    {
        public FilmArmy Film => film;

        public MapObjectInfoEntity Record => record;

        public bool IsOwn => isOwn;

        public Vector2 Place { get; set; }

        /// <summary>
        /// Can still name a fighter that has been beaten, so whoever uses it checks that the list
        /// contains it.
        /// </summary>
        public Fighter? Target { get; set; }

        public bool IsFighting { get; set; }

        /// <summary>How many it has had; an arrival counts only for the last.</summary>
        public int Orders { get; set; }
    }
}
