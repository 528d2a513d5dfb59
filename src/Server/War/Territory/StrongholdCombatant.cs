/*
 * Fits alliance fortresses and flags into the battle system: who may attack them, who fights for
 * them, and what defeat does. The armies inside come from Hosts, which musters, enrols and
 * releases them. Leave settles the outcome and hands the building to Construction, which removes
 * or ignites it.
 */
using Google.Protobuf;

namespace Server;

/// <summary>A fortress or a flag is defended by the armies inside. Beaten, it burns; a site is razed.</summary>
internal sealed class StrongholdCombatant : Combatant
{
    public override bool Covers(EntityType type) => type is EntityType.KEntityTypeGuildFort or EntityType.KEntityTypeGuildFlag;

    /// <summary>
    /// Null lets the attack go ahead. Players without an alliance are turned away first, so the
    /// comparison below it works on a real alliance.
    /// </summary>
    protected override ErrorCode? Forbids(Turn turn, Entity entity, Player attacker, bool isRally) =>
        attacker.AllianceId == 0 ? ErrorCode.KEcguildNotJoinGuildYet : Hosts.AllianceOf(turn, entity) == attacker.AllianceId
            ? ErrorCode.KEcmapBattleToFriend : null;

    public override BattleType TypeOfAttack(Turn turn, Entity entity) =>
        entity.Type == EntityType.KEntityTypeGuildFort ? BattleType.KBattleTypeGuildFort : BattleType.KBattleTypeGuildFlag;

    /// <summary>
    /// The first army inside gives its player as the owner; an empty building is shown under its
    /// alliance alone.
    /// </summary>
    public override (BRExtraType, IMessage) Identify(Turn turn, Entity entity)
    {
        var owner = Hosts.Inside(turn, entity) is [var leader, ..]
            ? Alliances.OwnerData(turn, turn.PlayerOf(leader.PlayerId))
            : Alliances.OwnerData(turn.Find<Alliance>(Hosts.AllianceOf(turn, entity)));
        return entity.Type == EntityType.KEntityTypeGuildFort
            ? (BRExtraType.KBrextraTypeGuildBuildingFort, new BRExtraGuildBuildingFort { ConfigId = (uint)entity.ConfigId, Owner = owner })
            : (BRExtraType.KBrextraTypeGuildBuildingFlag, new BRExtraGuildBuildingFlag { ConfigId = (uint)entity.ConfigId, Owner = owner });
    }

    public override Fighter Muster(Turn turn, Entity entity)
    {
        var fighter = Hosts.Muster(turn, entity);
        fighter.IsGarrison = true;
        return fighter;
    }

    public override void Book(Turn turn, Fighter fighter) => Hosts.Enrol(turn, fighter, turn.Find<Entity>(fighter.Id)!);

    /// <summary>
    /// A player with several armies among the victors gets one deed, not one for each army.
    /// </summary>
    public override void Fall(Turn turn, Entity entity, IReadOnlyList<Victor> victors) =>
        victors.SelectMany(victor => victor.Fighter.Armies).Select(army => army.PlayerId).Distinct().ToList()
            .ForEach(id => turn.Raise(turn.PlayerOf(id), new Deed(DeedKind.Conquered, Subject: (long)entity.Type)));

    public override void Leave(Turn turn, Entity entity, Fighter fighter)
    {
        Hosts.Release(turn, fighter, entity);
        var building = turn.Find<Stronghold>(entity.Id)!;
        if (!fighter.IsBeaten)
            return;

        // Set before the building is handed on, so Construction already sees the new victor. It is
        // null if he has no alliance.
        building.BeatenBy = Alliances.Of(turn, turn.PlayerOf(fighter.BeatenBy))?.Name;
        if (!building.IsFinished)
        {
            Construction.Remove(turn, building, MailType.KMailGuildBuildingDestroyedOnBuild);
            return;
        }

        // Tested before Ignite is called. A building that burns already sends no second mail, but
        // is still ignited again.
        if (building.Status != MapBuildingStatus.KMapBuildingStatusBurn)
            Construction.Mail(turn, building, MailType.KMailGuildBuildingBeAttacked, turn.PlayerOf(fighter.BeatenBy));

        Construction.Ignite(turn, building);
    }
}
