/*
 * Supplies the battle rules for temples and passes: who may attack, which force defends, how a
 * report names the place and what follows a defeat. An alliance id of 0 from Hosts.AllianceOf
 * means that the place's own guards hold it, and several answers turn on that. When the defence is
 * over, Leave frees the fighter and, if it was beaten, hands the place to the victor's alliance
 * through HolyPlaces.Take.
 */
using Google.Protobuf;
using static Protomsg.BattleType;

namespace Server;

/// <summary>A temple or a pass fights with its own guards, or with its holder's armies. It goes to whoever has felled the most.</summary>
internal sealed class HolyPlaceCombatant : Combatant
{
    public override bool Covers(EntityType type) => type is EntityType.KEntityTypeTemple or EntityType.KEntityTypePass;

    /// <summary>
    /// The first reason that applies is returned, so the order matters. A player without an
    /// alliance has to be turned away first: his 0 would otherwise equal the 0 of a place held by
    /// its guards and be refused as his own alliance's.
    /// </summary>
    protected override ErrorCode? Forbids(Turn turn, Entity entity, Player attacker, bool isRally) =>
        attacker.AllianceId == 0 ? ErrorCode.KEcguildNotJoinGuildYet
        : Hosts.AllianceOf(turn, entity) == attacker.AllianceId ? ErrorCode.KEctempleAttackMyGuild
        : !HolyPlaces.IsOpen(turn, entity)
        ? (entity.Type == EntityType.KEntityTypePass ? ErrorCode.KEcpassNotOpenLevel : ErrorCode.KEctempleNotOpenLevel)
        : HolyPlaces.IsProtected(turn, entity) ? ErrorCode.KEctempleInProtect
        : !Territory.ActivePlots(turn, attacker.AllianceId).Any(HolyPlaces.GroundOf(turn, entity).Touches)
        ? ErrorCode.KEcguildBuildingNotNeighborBeAttacked
        : null;

    /// <summary>
    /// Relies on the battle types of each kind being numbered by level without gaps: a held temple
    /// of level 3 gives KBattleTypeTemplePlayer1 + 2.
    /// </summary>
    public override BattleType TypeOfAttack(Turn turn, Entity entity) =>
        (entity.Type == EntityType.KEntityTypeTemple, Hosts.AllianceOf(turn, entity) != 0) switch
    {
        (true, false) => KBattleTypeTempleNpc1,
        (true, true) => KBattleTypeTemplePlayer1,
        (false, false) => KBattleTypePassNpc1,
        (false, true) => KBattleTypePassPlayer1,
    } + (entity.Level - 1);

    public override (BRExtraType, IMessage) Identify(Turn turn, Entity entity)
    {
        var who = Alliances.OwnerData(turn.Find<Alliance>(Hosts.AllianceOf(turn, entity)));
        var record = new BRExtraTemple { ConfigId = (uint)entity.ConfigId, GuildId = who.GuildId, GuildName = who.GuildName,
            GuildShortName = who.GuildShortName, GuildIcon = who.GuildIcon };
        // The pass record is made by parsing the bytes of the temple record, which works only
        // while both messages give these fields the same numbers and types.
        return entity.Type == EntityType.KEntityTypeTemple
            ? (BRExtraType.KBrextraTypeTemple, record) : (BRExtraType.KBrextraTypePass, BRExtraPass.Parser.ParseFrom(record.ToByteArray()));
    }

    public override Fighter Muster(Turn turn, Entity entity)
    {
        var fighter = Hosts.AllianceOf(turn, entity) == 0
            ? MonsterCombatant.Muster(turn, entity.Id, HolyPlaces.RulesOf(turn, entity).Guards) : Hosts.Muster(turn, entity);
        fighter.IsGarrison = true;
        return fighter;
    }

    public override void ShowWhetherFighting(Turn turn, Entity entity)
    {
        if (Hosts.AllianceOf(turn, entity) != 0)
            HolyPlaces.Tell(turn, entity.Id);
    }

    public override void Book(Turn turn, Fighter fighter) => Hosts.Enrol(turn, fighter, turn.Find<Entity>(fighter.Id)!);

    public override void Fall(Turn turn, Entity entity, IReadOnlyList<Victor> victors)
    {
        // Distinct gives a player with several armies among the victors one deed, not one for each
        // army.
        foreach (var playerId in victors.SelectMany(victor => victor.Fighter.Armies).Select(army => army.PlayerId).Distinct())
            turn.Raise(turn.PlayerOf(playerId), new Deed(DeedKind.Conquered, Subject: (long)entity.Type, Detail: entity.Level));
    }

    public override void Leave(Turn turn, Entity entity, Fighter fighter)
    {
        // The defenders are released while the old holder is still on record, for Take changes it.
        // A victor without an alliance leaves the holder as it was.
        Hosts.Release(turn, fighter, entity);
        if (fighter.IsBeaten && Alliances.Of(turn, turn.PlayerOf(fighter.BeatenBy)) is { } alliance)
            HolyPlaces.Take(turn, entity, alliance);
    }
}
