/*
 * Turns a running battle into what clients see of its fighters. Describe builds an entity's
 * components from the stored battle, and TellOpponents pushes who fights whom when Battles has
 * begun or ended bouts. Both read the opponents from the bouts as they stand, so the bout list
 * must be up to date first.
 */
using static Protomsg.EntityPropertyType;

namespace Server;

/// <summary>What clients are told of a fighter, beyond the rounds.</summary>
internal static class BattleLooks
{
    /// <summary>The army's component of a fighter tells how the battle has left it.</summary>
    [Components(order: 2)]
    public static IEnumerable<SyncData> Describe(Turn turn, Entity entity)
    {
        if (Battles.Of(turn, entity) is not { } battle)
            return [];

        var fighter = battle[entity.Id];
        // The first army speaks for the whole fighter. A fighter without a bout would make
        // opponents[0] below throw, so it has to be taken out of the battle.
        var (leader, opponents) = (fighter.Armies[0], OpponentsOf(battle, fighter));
        // MaxTroopNum counts the fallen too: 60 alive, 20 slightly and 10 seriously wounded and 10
        // dead give 100.
        var army = new ArmyData
        {
            Hero1 = (uint)leader.Hero1,
            Hero1Level = (uint)leader.Hero1Level,
            Hero2 = (uint)leader.Hero2,
            Hero2Level = (uint)leader.Hero2Level,
            CurrentTroops = { fighter.Count(stack => stack.Alive).ToWire() },
            SlightWoundTroops = { fighter.Count(stack => stack.Slight).ToWire() },
            MaxTroopNum = uint.CreateSaturating(fighter.Stacks.Sum(stack => stack.Alive + stack.Slight + stack.Serious + stack.Dead)),
            MaxRage = Round.FullRage,
            Radius = (uint)Footprints.OwnRimOf(turn, entity),
        };
        var statuses = fighter.Statuses.Select(status => new SkillStatus
        {
            StatusId = status.StatusId,
            CasterEntityId = (ulong)status.CasterId,
            CasterHeroId = (uint)status.HeroId,
            StatusExpireTime = (ulong)status.EndTime,
            Overlap = 1,
        });
        return
        [
            army.As(KEntityPropertyTypeArmy),
            new AttackTargetData { TarEntityId = opponents[0] }.As(KEntityPropertyTypeAttackTarget),
            new SkillStatusData { StatusSet = { statuses } }.As(KEntityPropertyTypeSkillStatus),
            new MultiStrikeData { MultiStrike = opponents.Count, RptAtkId = { opponents } }.As(KEntityPropertyTypeMultiStrike),
            new BattleStatusData { IsBattle = 1 }.As(KEntityPropertyTypeBattleStatus),
        ];
    }

    /// <summary>A client shows a march as fighting only once it has heard with whom.</summary>
    public static void TellOpponents(Turn turn, Battle battle, long[] fighterIds)
    {
        foreach (var id in fighterIds)
        {
            // Settle calls this after it has removed the ended bouts but before it releases
            // anybody, so battle[id] is still found, and a fighter with no bout left is told an
            // empty list and target 0.
            var opponents = OpponentsOf(battle, battle[id]);
            turn.News.Announce(
                new MsgGS2CLEntityMultiStrikeNotice { EntityId = (ulong)id, RptAtkId = { opponents },
                    AtkTargetId = opponents.FirstOrDefault() }, id);
            turn.Touch(id);
        }
    }

    /// <summary>
    /// A count above 4294967295 is sent as that number and a negative one as 0, where a plain cast
    /// could wrap.
    /// </summary>
    public static IEnumerable<TroopData> ToWire(this IEnumerable<Amount> soldiers) =>
        soldiers.Select(kind => new TroopData { TroopId = (uint)kind.Id, TroopUints = uint.CreateSaturating(kind.Count) });

    public static List<Amount> ToAmounts(this IEnumerable<TroopData> soldiers) =>
        [.. soldiers.Select(kind => new Amount((int)kind.TroopId, kind.TroopUints))];

    /// <summary>
    /// One id for each bout, so the first bout decides the target that is shown, whatever the
    /// fighter's TargetId says.
    /// </summary>
    private static List<ulong> OpponentsOf(Battle battle, Fighter fighter) =>
        battle.BoutsOf(fighter).ConvertAll(bout => (ulong)bout.Against(fighter.Id).Id);
}
