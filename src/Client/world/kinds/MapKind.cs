/*
 * Maps the object types of the map to their shared traits: family, scene name prefix, template
 * lookup, node class and tap sound. Small factories build the rows; Sent gives a row its node
 * class and Unsent leaves it null. Of finds the row of a client type, and its overload leads from
 * a server entity to a client type through s_byEntity, which is derived from the rows with nodes
 * and counts a guild march as a march.
 */
using Protomsg;
using static Client.AudioEvent;
using static Client.RssType;
using static Protomsg.EntityType;

namespace Client;

/// <summary>
/// What the map knows of a kind of object. A new kind is a new row here; <see cref="TinyHudTable"/> has its labels.
/// </summary>
/// <param name="Entity">As what the server sends it, which also names the rows of its footprint.</param>
/// <param name="Name">How the name of its scene object begins; empty for one that others name.</param>
/// <param name="ModelOf">Its template, by a row of its own table.</param>
/// <param name="Node">The class of its nodes; null for a kind that the server never sends.</param>
/// <param name="Sound">Answers a tap.</param>
internal sealed record MapKind(EntityType Entity, MapFamily Family, string Name, Func<int, string?> ModelOf,
    Type? Node, AudioEvent Sound)
{
    /// <summary>
    /// Returned for a type without a row, so callers of Of get a record and not null. It has no
    /// nodes, name or sound, and its template is sought among the gathering sites.
    /// </summary>
    private static readonly MapKind s_unknown = Unsent(MapFamily.None, Site);

    /// <summary>
    /// Static fields are filled from top to bottom, so s_byEntity, which reads this table, must
    /// stay below it. The order of rows counts where several share an entity, since the first is
    /// taken: KEntityTypeCollect gives Stone, KEntityTypeSummon gives SummonAttackMonster. A key
    /// written twice would raise no error; the later row would replace the earlier.
    /// </summary>
    private static readonly Dictionary<RssType, MapKind> s_rows = new()
    {
        [RssType.Troop] = March<ArmyLandObjNode>(KEntityTypeMarch, UICheckArmyOthers),
        [Scouts] = March<ScoutLandObjNode>(KEntityTypeScout, UICheckScout),
        [Transport] = March<TransportLandObjNode>(KEntityTypeTransport, UICheckTransportteam),
        [Expedition] = Unsent(MapFamily.March, Formation),
        [RssType.Monster] = Monsters(KEntityTypeBarbarians, "BarbarianFormation"),
        [SummonAttackMonster] = Monsters(KEntityTypeSummon, "SummonBarbarianFormation"),
        [SummonConcentrateMonster] = Monsters(KEntityTypeSummon, "SummonBarbarianFormation"),
        [RssType.Guardian] = Unsent(MapFamily.Monster, Band, UICheckGuard) with { Name = "GuardianFormation" },
        [BarbarianCitadel] =
            Sent<BarbarianFortLandObjNode>(KEntityTypeBarbarianFort, MapFamily.Fort, "BarbarianWalled", Band, UICheckRobbercamp),
        [City] = Sent<CastleLandObjNode>(KEntityTypeCastle, MapFamily.City, "", Nothing, AudioEvent.None),
        [Stone] = Mine(UICheckMine),
        [Farmland] = Mine(UICheckFood),
        [Wood] = Mine(UICheckWood),
        [Gold] = Mine(UICheckGold),
        [Gem] = Mine(UICheckJade),
        [Village] = Sent<VillageLandObjNode>(KEntityTypeVillage, MapFamily.Sight, "RssItem", Site, UICheckVillage),
        [Cave] = Sent<CaveLandObjNode>(KEntityTypeCave, MapFamily.Sight, "RssItem", Site, UICheckCave),
        [GuildCenter] = Fortress(),
        [GuildFortress1] = Fortress(),
        [GuildFortress2] = Fortress(),
        [GuildFlag] =
            Sent<GuildFlagLandObjNode>(KEntityTypeGuildFlag, MapFamily.AllianceBuilding, "GuildBuild", Building, UICheckFlag),
        [GuildFood] = AlliancePoint(UICheckFood),
        [GuildWood] = AlliancePoint(UICheckWood),
        [GuildStone] = AlliancePoint(UICheckMine),
        [GuildGold] = AlliancePoint(UICheckGold),
        [GuildFoodResCenter] = AllianceMine(UICheckFood),
        [GuildWoodResCenter] = AllianceMine(UICheckWood),
        [GuildGoldResCenter] = AllianceMine(UICheckGold),
        [GuildGemResCenter] = AllianceMine(UICheckJade),
        [Rune] = Unsent(MapFamily.Rune, Nothing, UICheckRune) with { Name = "RuneItem" },
        [CheckPoint] = Sent<PassLandObjNode>(
            KEntityTypePass, MapFamily.Pass, "CheckPoint", id => Data.Find<PassDefine>(id)?.model, UICheckCitygate),
        [Checkpoint_1] = Unsent(MapFamily.Pass, Nothing, UICheckCitygate),
        [Checkpoint_2] = Unsent(MapFamily.Pass, Nothing, UICheckCitygate),
        [Checkpoint_3] = Unsent(MapFamily.Pass, Nothing, UICheckCitygate),
        [HolyLand] = Sent<TempleLandObjNode>(
            KEntityTypeTemple, MapFamily.HolySite, "HolyLand", id => Data.Find<TempleDefine>(id)?.model, UICheckCity),
        [Sanctuary] = Unsent(MapFamily.HolySite, Nothing),
        [Altar] = Unsent(MapFamily.HolySite, Nothing),
        [Shrine] = Unsent(MapFamily.HolySite, Nothing),
        [LostTemple] = Unsent(MapFamily.HolySite, Nothing, UICheckLuoyang),
    };

    /// <summary>The first of the kinds that the server sends as such an entity. They all have the same nodes.</summary>
    private static readonly Dictionary<EntityType, RssType> s_byEntity = s_rows.Where(row => row.Value.Node != null)
        .GroupBy(row => row.Value.Entity, row => row.Key).ToDictionary(kinds => kinds.Key, kinds => kinds.First());

    public static MapKind Of(RssType type) => s_rows.GetValueOrDefault(type, s_unknown);

    /// <summary><see cref="RssType.None"/> for an entity that the client does not show.</summary>
    public static RssType Of(EntityType entity) => s_byEntity.GetValueOrDefault(entity == KEntityTypeGuildMarch ? KEntityTypeMarch : entity);

    /// <summary>
    /// The node class stored here is what brings a row into s_byEntity.
    /// </summary>
    private static MapKind Sent<T>(EntityType entity, MapFamily family, string name, Func<int, string?> modelOf, AudioEvent sound)
        where T : LandObjNodeBase, new() => new(entity, family, name, modelOf, typeof(T), sound);

    /// <summary>
    /// Without a node class the row stays out of s_byEntity, so no entity leads to it. The name is
    /// empty; a row that needs one sets it by a with expression, as RssType.Guardian does.
    /// </summary>
    private static MapKind Unsent(MapFamily family, Func<int, string?> modelOf, AudioEvent sound = AudioEvent.None) =>
        new(KEntityTypeNone, family, "", modelOf, null, sound);

    private static MapKind March<T>(EntityType entity, AudioEvent sound) where T : LandObjNodeBase, new() =>
        Sent<T>(entity, MapFamily.March, "", Formation, sound);

    /// <summary>
    /// The rows made here differ in entity and name alone and draw their templates from the same
    /// table.
    /// </summary>
    private static MapKind Monsters(EntityType entity, string name) =>
        Sent<BarbarianLandObjNode>(entity, MapFamily.Monster, name, Band, UICheckRobber);

    /// <summary>
    /// The five gathering rows share one entity and differ in their sound alone, so the entity does
    /// not tell which resource it is.
    /// </summary>
    private static MapKind Mine(AudioEvent sound) =>
        Sent<RssCollectLandObjNode>(KEntityTypeCollect, MapFamily.Mine, "RssItem", Site, sound);

    /// <summary>
    /// Three types have this same content, and an entity of this kind comes back as GuildCenter,
    /// the first of them.
    /// </summary>
    private static MapKind Fortress() => Sent<GuildFortressLandObjNode>(
        KEntityTypeGuildFort, MapFamily.AllianceBuilding, "GuildBuild", Building, UICheckUnionCenter);

    private static MapKind AlliancePoint(AudioEvent sound) =>
        Sent<GuildResPointLandObjNode>(KEntityTypeGuildResource, MapFamily.AlliancePoint, "GuildBuild", Building, sound);

    /// <summary>
    /// Reuses the node class of the fortresses, but its own entity keeps the two apart in
    /// s_byEntity.
    /// </summary>
    private static MapKind AllianceMine(AudioEvent sound) =>
        Sent<GuildFortressLandObjNode>(KEntityTypeGuildCollect, MapFamily.AllianceMine, "GuildBuild", Building, sound);

    private static string? Nothing(int id) => null;

    private static string? Formation(int id) => "Formation";

    /// <summary>
    /// An id without a row gives null, as in the lookups below, so a caller must be ready for no
    /// template.
    /// </summary>
    private static string? Band(int id) => Data.Find<WorldBarbarianDefine>(id)?.modelId;

    private static string? Building(int id) => Data.Find<AllianceBuildingTypeDefine>(id)?.modelId;

    private static string? Site(int id) => Data.Find<ResourceGatherTypeDefine>(id)?.modelId;
}
