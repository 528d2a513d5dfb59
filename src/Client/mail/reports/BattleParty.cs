using Engine.Typography;
using Protocol;
using Protomsg;
using static Protomsg.BRExtraType;

namespace Client;

/// <summary>How a report introduces one side of a battle.</summary>
/// <param name="Name">Ready for a label.</param>
/// <param name="Picture">A player's head, or a sprite.</param>
/// <param name="Level">Of what the land sets against players.</param>
/// <param name="Barbarians">Their row, if that is what they are.</param>
internal sealed record BattleParty(string Name, string Picture, int Level = 0, WorldBarbarianDefine? Barbarians = null)
{
    public static BattleParty Of(BREntity entity) => entity.ExtraType switch
    {
        KBrextraTypeMarch when entity.ExtraAny.Read<BRExtraMarch>() is { } it => Player(it.PlayerName, it.GuildShortName, it.Head),
        KBrextraTypeGuildMarch when entity.ExtraAny.Read<BRExtraGuildMarch>() is { } it =>
            Player(it.PlayerName, it.GuildShortName, it.Head),
        KBrextraTypeCastle when entity.ExtraAny.Read<BRExtraCastle>() is { } it => Player(it.PlayerName, it.GuildShortName, it.Head),
        KBrextraTypeGuildBuildingFort when entity.ExtraAny.Read<BRExtraGuildBuildingFort>() is { } it =>
            Building(it.ConfigId, it.Owner, entity),
        KBrextraTypeGuildBuildingFlag when entity.ExtraAny.Read<BRExtraGuildBuildingFlag>() is { } it =>
            Building(it.ConfigId, it.Owner, entity),
        KBrextraTypeTemple when entity.ExtraAny.Read<BRExtraTemple>() is { } it && Data.Find<TempleDefine>((int)it.ConfigId) is { } row =>
            new(Held(Text(row.name), it.GuildId, it.GuildShortName, entity), row.icon_ui, row.level),
        KBrextraTypePass when entity.ExtraAny.Read<BRExtraPass>() is { } it && Data.Find<PassDefine>((int)it.ConfigId) is { } row =>
            new(Held(Text(row.name, row.level), it.GuildId, it.GuildShortName, entity), row.icon_ui, row.level),
        KBrextraTypeBarbarians => Monster(entity.ExtraAny.Read<BRExtraBarbarians>()?.ConfigId),
        KBrextraTypeBarbarianFort => Monster(entity.ExtraAny.Read<BRExtraBarbarianFort>()?.ConfigId),
        KBrextraTypeSummon => Monster(entity.ExtraAny.Read<BRExtraSummon>()?.ConfigId),
        _ => new("", ""),
    };

    private static BattleParty Player(string name, string tag, string head) => new(Shown(name, tag), head);

    private static BattleParty Building(uint configId, EntityOwnerData? owner, BREntity entity) =>
        Data.Find<AllianceBuildingTypeDefine>((int)configId) is { } row
            ? new(Shown(LeaderOf(entity) ?? Text(row.l_nameId), owner?.GuildShortName), row.iconImg)
            : new("", "");

    private static string Held(string place, ulong holder, string tag, BREntity entity) =>
        holder == 0 ? place : Shown(LeaderOf(entity) ?? place, tag);

    private static BattleParty Monster(uint? configId) => Data.Find<WorldBarbarianDefine>((int)(configId ?? 0)) is { } row
        ? new(Text(row.l_nameId), row.mailIcon, row.level, row)
        : new("", "");

    private static string? LeaderOf(BREntity entity) => entity.LeaderEntityId == 0
        ? null
        : entity.Army.FirstOrDefault(army => army.EntityId == entity.LeaderEntityId)?.PlayerName is { Length: > 0 } name ? name : null;

    private static string Shown(string name, string? tag) => RichText.Escape(UIHelper.GetPlayerName(name, tag));
}
