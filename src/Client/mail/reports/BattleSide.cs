using Protocol;
using Protomsg;
using static Protomsg.BRExtraType;

namespace Client;

/// <summary>Who one side of a battle is, whatever its kind. The names are as players typed them.</summary>
/// <param name="LeaderId">A player; for a holy place or a pass, the alliance that holds it.</param>
/// <param name="Name">"tag,name" or a name for players, else the id of its row.</param>
/// <param name="GuildName">Of the holder, for buildings.</param>
internal sealed record BattleSide(long? LeaderId, string Name, string? GuildName = null)
{
    public static BattleSide? Of(BREntity entity) => entity.ExtraType switch
    {
        KBrextraTypeMarch when entity.ExtraAny.Read<BRExtraMarch>() is { } it => Player(it.PlayerId, it.GuildShortName, it.PlayerName),
        KBrextraTypeGuildMarch when entity.ExtraAny.Read<BRExtraGuildMarch>() is { } it =>
            Player(it.PlayerId, it.GuildShortName, it.PlayerName),
        KBrextraTypeCastle when entity.ExtraAny.Read<BRExtraCastle>() is { } it => Player(it.PlayerId, it.GuildShortName, it.PlayerName),
        KBrextraTypeGuildBuildingFort when entity.ExtraAny.Read<BRExtraGuildBuildingFort>() is { } it => Building(it.ConfigId, it.Owner),
        KBrextraTypeGuildBuildingFlag when entity.ExtraAny.Read<BRExtraGuildBuildingFlag>() is { } it => Building(it.ConfigId, it.Owner),
        KBrextraTypeTemple when entity.ExtraAny.Read<BRExtraTemple>() is { } it => new((long)it.GuildId, $"{it.ConfigId}", it.GuildName),
        KBrextraTypePass when entity.ExtraAny.Read<BRExtraPass>() is { } it => new((long)it.GuildId, $"{it.ConfigId}", it.GuildName),
        KBrextraTypeBarbarians when entity.ExtraAny.Read<BRExtraBarbarians>() is { } it => new(null, $"{it.ConfigId}"),
        KBrextraTypeBarbarianFort when entity.ExtraAny.Read<BRExtraBarbarianFort>() is { } it => new(null, $"{it.ConfigId}"),
        KBrextraTypeStrongHold when entity.ExtraAny.Read<BRExtraStrongHold>() is { } it => new(null, $"{it.ConfigId}"),
        KBrextraTypeSummon when entity.ExtraAny.Read<BRExtraSummon>() is { } it => new(null, $"{it.ConfigId}"),
        _ => null,
    };

    private static BattleSide Player(ulong id, string tag, string name) => new((long)id, MailBody.Tagged(tag, name));

    private static BattleSide Building(uint configId, EntityOwnerData? owner) =>
        new((long)(owner?.PlayerId ?? 0), $"{configId}", owner?.GuildName ?? "");
}
