/*
 * Adapts a rally to the battle system, where the guests inside it fight as one side. Muster builds
 * the fighter from those guests, Book enrols latecomers and puts the rally into its battle phase,
 * and Leave hands out the losses. Entity and Rally share one id, which is also the fighter's id in
 * Book.
 */
using Google.Protobuf;

namespace Server;

/// <summary>A rally in a battle: its guests are its armies, and share its losses.</summary>
internal sealed class RallyCombatant : Combatant
{
    public override bool Covers(EntityType type) => type == EntityType.KEntityTypeGuildMarch;

    /// <summary>
    /// Friendship is checked first, so the rally row is read only for a hostile attacker, who is
    /// refused until the rally has set out.
    /// </summary>
    protected override ErrorCode? Forbids(Turn turn, Entity entity, Player attacker, bool isRally) =>
        AreFriends(turn.PlayerOf(entity.OwnerId), attacker) ? ErrorCode.KEcmapBattleToFriend
        : turn.Find<Rally>(entity.Id)!.HasSetOut ? null : ErrorCode.KEcmapMarchInvalidTarget;

    public override BattleType TypeOfAttack(Turn turn, Entity entity) => BattleType.KBattleTypeWildPvp;

    public override (BRExtraType, IMessage) Identify(Turn turn, Entity entity) =>
        (BRExtraType.KBrextraTypeGuildMarch, BRExtraGuildMarch.Parser.ParseFrom(Lord(turn, entity).ToByteArray()));

    public override Fighter Muster(Turn turn, Entity entity) => Hosts.Muster(turn, entity);

    public override void Book(Turn turn, Fighter fighter)
    {
        var (entity, rally) = (turn.Find<Entity>(fighter.Id)!, turn.Find<Rally>(fighter.Id)!);
        Hosts.Enrol(turn, fighter, entity);
        // Enrolment runs on each call, the start of the fight only once: a guest who arrives in
        // the battle phase begins its own fight in ReinforceErrand.Arrive.
        if (fighter.TargetId == 0 || rally.Phase == GuildMarchStatus.KGuildMarchStatusBattle)
            return;

        Hosts.Inside(turn, entity).ForEach(guest => guest.BeginFight(turn, turn.Find<Entity>(fighter.TargetId)!));
        Rallies.Enter(turn, rally, GuildMarchStatus.KGuildMarchStatusBattle, 0);
    }

    /// <summary>Without its leader's army it falls apart.</summary>
    public override void Leave(Turn turn, Entity entity, Fighter fighter)
    {
        // Release must come first, since it orders guests without soldiers home, and the leader
        // may be one of them.
        Hosts.Release(turn, fighter, entity);
        if (turn.Find<Rally>(entity.Id) is { } rally && !Hosts.Inside(turn, entity).Exists(march => march.PlayerId == rally.LeaderId))
            Rallies.Part(turn, rally);
    }

    public override void LoseTarget(Turn turn, Entity entity, bool hasWon)
    {
        if (hasWon)
            Rallies.Part(turn, turn.Find<Rally>(entity.Id)!, beatenId: entity.TargetId);
        else
            AttackErrand.Approach(turn, turn.Find<March>(entity.Id)!);
    }
}
