/*
 * Answers for a march in battle, reading the March row by the entity's id wherever the march's own
 * state matters. Leave books the losses and reckons the gathering first, and only then sends a
 * march without strength home. LoseTarget decides how an attacking march goes on.
 */
using Google.Protobuf;

namespace Server;

/// <summary>A march in a battle. Beaten, it runs home.</summary>
internal sealed class MarchCombatant : Combatant
{
    public override bool Covers(EntityType type) => type == EntityType.KEntityTypeMarch;

    /// <summary>
    /// Friendship is tested first; then marches already forced home and those reinforcing somebody
    /// are refused.
    /// </summary>
    protected override ErrorCode? Forbids(Turn turn, Entity entity, Player attacker, bool isRally) =>
        AreFriends(turn.PlayerOf(entity.OwnerId), attacker) ? ErrorCode.KEcmapBattleToFriend
        : entity.Errand == MarchCommandTarget.KMarchCommandTargetForceMoveBack
            || turn.Find<March>(entity.Id)!.Status == MarchCommandStatus.KMarchCommandStatusReenforce ? ErrorCode.KEcmapMarchInvalidTarget
        : null;

    /// <summary>
    /// A march that is gathering is fought over as a collector, any other as an encounter in the
    /// open.
    /// </summary>
    public override BattleType TypeOfAttack(Turn turn, Entity entity) =>
        turn.Find<March>(entity.Id)!.Status == MarchCommandStatus.KMarchCommandStatusCollect
            ? BattleType.KBattleTypeCollect : BattleType.KBattleTypeWildPvp;

    public override (BRExtraType, IMessage) Identify(Turn turn, Entity entity) => (BRExtraType.KBrextraTypeMarch, Lord(turn, entity));

    public override Fighter Muster(Turn turn, Entity entity) => turn.Find<March>(entity.Id)!.Muster(turn);

    public override void Leave(Turn turn, Entity entity, Fighter fighter)
    {
        var march = turn.Find<March>(entity.Id)!;
        march.TakeLosses(turn, fighter, 0);
        Gathering.Reckon(turn, march);
        if (fighter.Strength == 0)
            Marches.Order(turn, march, MarchCommandTarget.KMarchCommandTargetForceMoveBack);
    }

    /// <summary>
    /// A winner finishes its errand, while one that has not won approaches again.
    /// </summary>
    public override void LoseTarget(Turn turn, Entity entity, bool hasWon)
    {
        var march = turn.Find<March>(entity.Id)!;
        if (hasWon)
            Marches.Finish(turn, march, entity.TargetId);
        else
            AttackErrand.Approach(turn, march);
    }
}
