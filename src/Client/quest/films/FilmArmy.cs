/*
 * Plays the server's part for one army in a scripted fight, by sending the client made-up entity
 * records and battle notices. Publish sends the record, and the other methods make its components
 * or add the notices of a fight. Units, rage and radius are not kept here but read back from the
 * map's data under the id, so the army must have been published before it can strike.
 */
using Google.Protobuf;
using Protomsg;
using static Client.LandObjSimulator;
using static Protomsg.EntityPropertyType;

namespace Client;

/// <summary>A march or a band of barbarians in a film's fight: an entity of the client's map of which the server knows nothing.</summary>
internal sealed class FilmArmy(long id, EntityType kind, uint hero, uint troop, uint maxUnits)
{
    public const int PlainBlow = 1;

    /// <summary>
    /// Rage gained by a plain blow, cut off at the maximum. With a maximum of 100, a rage of 99
    /// becomes 100, and the next strike is the hero's skill.
    /// </summary>
    private const int RageOfBlow = 33;
    private const uint HeroLevel = 1;

    public long Id => id;

    /// <summary>
    /// Null while the map has no armed entity under this id. Units, Radius and TravelSeconds are 0
    /// then.
    /// </summary>
    public ArmedLandObjData? Data => TroopHelp.GetLandObjData(id) as ArmedLandObjData;

    public long Units => Data?.armyCount ?? 0;

    public ulong Radius => (ulong)PosHelper.ClientUnitToServerUnit(Data?.armyRadius ?? 0);

    /// <summary>Seconds that the path which it was given last takes.</summary>
    public long TravelSeconds => Data is { } data ? data.arrivalTime - data.startTime : 0;

    /// <summary>
    /// Made from the hero's first skill: 12 gives 1201. A hero who is not found or has no skills
    /// falls back to the plain blow.
    /// </summary>
    private int HeroSkill => Tables.Find<HeroDefine>((int)hero)?.skill is [var first, ..] ? (first * 100) + 1 : PlainBlow;

    private static ITables Tables => Shortcuts.Data;

    /// <summary>Its record comes as the server's would. The loader tells by the mark that it belongs to the guide.</summary>
    public void Publish(params ReadOnlySpan<(EntityPropertyType Type, IMessage Content)> components)
    {
        // If a type is given twice, the later content replaces the earlier.
        var parts = new OrderedDictionary<EntityPropertyType, IMessage>();
        foreach (var (type, content) in components)
            parts[type] = content;
        // The notice goes before the mark, as a new entity has no Data to mark until then.
        Notify(CmdConstant.GuideMapObjectInfo, Get_SyncEntityData(id, kind, parts));
        (Data as MovingLandObjData)?.isGuide = true;
    }

    public (EntityPropertyType, IMessage) Army(long units) =>
        (KEntityPropertyTypeArmy, Get_PropertyField_ArmyData(hero, HeroLevel, [Troops(maxUnits)], [Troops(units)], maxUnits));

    public void Fight(FilmArmy enemy)
    {
        Simulate_EntityMultiStrikeNotice(id, [(ulong)enemy.Id], enemy.Id);
        Publish((KEntityPropertyTypeAttackTarget, Get_PropertyField_AttackTargetData(enemy.Id)),
            (KEntityPropertyTypeBattleStatus, Get_PropertyField_BattleStatusData(1)));
    }

    /// <summary>
    /// Undoes Fight: the list of targets is emptied, the battle status goes back to 0, and the army
    /// is told to stand.
    /// </summary>
    public void Rest()
    {
        Simulate_EntityMultiStrikeNotice(id, [], 0);
        Publish((KEntityPropertyTypeBattleStatus, Get_PropertyField_BattleStatusData(0)),
            (KEntityPropertyTypeMarchCommand, Get_PropertyField_MarchCommand(
                0, MarchCommandTarget.KMarchCommandTargetNone, MarchCommandStatus.KMarchCommandStatusStation)));
    }

    /// <summary>One second of a fight. The hero strikes when the rage is full, and empties it.</summary>
    public void Strike(FilmArmy enemy, int loss, int ownLoss)
    {
        if (Data is not { } own || enemy.Data is null)
            return;

        var isSkill = own.anger >= own.angerMax;
        // Both counts are taken before any notice goes out, because Units reads the live map data.
        // They stop at 0: 30 units that lose 50 leave 0 and count as dead, though the blow still
        // reports -50.
        var (left, enemyLeft) = (Math.Max(0, Units - ownLoss), Math.Max(0, enemy.Units - loss));
        var blow = new SkillResult
        {
            SrcEntityId = (ulong)id,
            SkillId = (uint)(isSkill ? HeroSkill : PlainBlow),
            CounterattackTroopMod = -ownLoss,
            SrcRemainTroop = { Troops(left) },
            RemainRage = isSkill ? 0 : (int)Math.Min(own.anger + RageOfBlow, own.angerMax),
            Herocfgid = HeroSkill,
            SkillImpacts =
            {
                new SkillImpact
                {
                    TarEntityId = (ulong)enemy.Id, TarTroopMod = -loss, TarRemainTroop = { enemy.Troops(enemyLeft) }, TarDead = enemyLeft == 0,
                },
            },
        };
        Simulate_BattleRoundDataNotice(id, enemy.Id, [blow]);
        enemy.Publish(enemy.Army(enemyLeft));
        Publish(Army(left));
    }

    /// <summary>
    /// The cast needs a count that is not negative, which Strike ensures by its lower limit of 0.
    /// </summary>
    private Protomsg.TroopData Troops(long units) => new() { TroopId = troop, TroopUints = (uint)units };
}
