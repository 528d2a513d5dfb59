/*
 * Turns one side of a battle into what a report prints about it: name, picture, level and
 * experience. Of reads the payload that belongs to the side's kind and passes it on to Player,
 * Place or Monster, depending on whether a player, a held building or a creature of the map
 * fought. A kind without an arm, or a payload that cannot be read, ends as a party with blank
 * texts and zeros, so callers get a party and not null.
 */
using Protocol;
using Protomsg;
using static Protomsg.BRExtraType;
using static Protomsg.EntityType;

namespace Client;

/// <summary>How a report introduces one side of a battle.</summary>
/// <param name="Name">Ready for a label.</param>
/// <param name="Picture">A player's head, or a sprite.</param>
/// <param name="Level">Of what the land sets against players.</param>
/// <param name="Experience">What its defeat teaches.</param>
internal sealed record BattleParty(string Name, string Picture, int Level = 0, int Experience = 0)
{
    /// <summary>
    /// Temples and passes bring a level from their own tables; forts and flags pass none, which
    /// Place turns into 0.
    /// </summary>
    public static BattleParty Of(BREntity entity) => entity.ExtraType switch
    {
        KBrextraTypeMarch when entity.ExtraAny.Read<BRExtraMarch>() is { } it => Player(it.PlayerName, it.GuildShortName, it.Head),
        KBrextraTypeGuildMarch when entity.ExtraAny.Read<BRExtraGuildMarch>() is { } it =>
            Player(it.PlayerName, it.GuildShortName, it.Head),
        KBrextraTypeCastle when entity.ExtraAny.Read<BRExtraCastle>() is { } it => Player(it.PlayerName, it.GuildShortName, it.Head),
        KBrextraTypeGuildBuildingFort when entity.ExtraAny.Read<BRExtraGuildBuildingFort>() is { } it =>
            Place(KEntityTypeGuildFort, it.ConfigId, it.Owner?.GuildShortName, entity),
        KBrextraTypeGuildBuildingFlag when entity.ExtraAny.Read<BRExtraGuildBuildingFlag>() is { } it =>
            Place(KEntityTypeGuildFlag, it.ConfigId, it.Owner?.GuildShortName, entity),
        KBrextraTypeTemple when entity.ExtraAny.Read<BRExtraTemple>() is { } it =>
            Place(KEntityTypeTemple, it.ConfigId, it.GuildShortName, entity, Data.Find<TempleDefine>((int)it.ConfigId)?.level),
        KBrextraTypePass when entity.ExtraAny.Read<BRExtraPass>() is { } it =>
            Place(KEntityTypePass, it.ConfigId, it.GuildShortName, entity, Data.Find<PassDefine>((int)it.ConfigId)?.level),
        KBrextraTypeBarbarians => Monster(entity.ExtraAny.Read<BRExtraBarbarians>()?.ConfigId),
        KBrextraTypeBarbarianFort => Monster(entity.ExtraAny.Read<BRExtraBarbarianFort>()?.ConfigId),
        KBrextraTypeSummon => Monster(entity.ExtraAny.Read<BRExtraSummon>()?.ConfigId),
        _ => new("", ""),
    };

    private static BattleParty Player(string name, string tag, string head) => new(MailBody.PlayerName(name, tag), head);

    /// <summary>Its defenders' leader gives a held place his name.</summary>
    private static BattleParty Place(EntityType type, uint id, string? tag, BREntity entity, int? level = null)
    {
        var (name, icon) = PlaceLook.Of(type, (int)id) ?? ("", "");
        // The leader is looked up only if the place has both a leading entity and an alliance tag.
        // With leader entity 7, the first army whose EntityId is 7 gives the name; without such an
        // army, or with a blank name in it, the place's own name stays. The icon is the place's in
        // either case.
        var leader = entity.LeaderEntityId == 0 || string.IsNullOrEmpty(tag)
            ? null
            : entity.Army.FirstOrDefault(army => army.EntityId == entity.LeaderEntityId)?.PlayerName;
        return new(MailBody.PlayerName(string.IsNullOrEmpty(leader) ? name : leader, tag), icon, level ?? 0);
    }

    /// <summary>
    /// An unreadable payload arrives as null and is looked up as id 0; without a row the party is
    /// blank.
    /// </summary>
    private static BattleParty Monster(uint? configId) => Data.Find<WorldBarbarianDefine>((int)(configId ?? 0)) is { } row
        ? new(Text(row.l_nameId), row.mailIcon, row.level, row.exp)
        : new("", "");
}
