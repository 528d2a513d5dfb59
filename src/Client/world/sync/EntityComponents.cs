/*
 * Maps the number of a component type to its parser and to the action that writes the parsed
 * record into an entity's data. The static constructor fills the table once, and LandObjUtil looks
 * up each component of an entity in it. A data class receives a record by implementing the
 * interface for that record's type. An unknown type gives no entry and a skipped type gives no
 * action, and the caller passes over both.
 */
using Google.Protobuf;
using Protomsg;
using static Protomsg.EntityPropertyType;

namespace Client;

/// <summary>For each type of component: the record that it carries, and how that reaches an entity's data.</summary>
internal static class EntityComponents
{
    /// <summary>
    /// Indexed directly by the enum's number, so GuildManor must stay the highest type registered.
    /// A higher one would throw in the static constructor and make the whole class unusable.
    /// Numbers without a registration stay null.
    /// </summary>
    private static readonly Kind?[] s_kinds = new Kind?[(int)KEntityPropertyTypeGuildManor + 1];

    static EntityComponents()
    {
        Take(KEntityPropertyTypeMap, MapData.Parser);
        Take(KEntityPropertyTypeOwner, EntityOwnerData.Parser);
        Take(KEntityPropertyTypeMove, MoveData.Parser);
        Take(KEntityPropertyTypeGuildBuilding, GuildBuildingData.Parser);
        Take(KEntityPropertyTypeArmy, Protomsg.ArmyData.Parser);
        Take(KEntityPropertyTypePass, PassData.Parser);
        Take(KEntityPropertyTypeTemple, TempleData.Parser);
        Take(KEntityPropertyTypeCollect, CollectData.Parser);
        Take(KEntityPropertyTypeBarbarianFort, BarbarianFortData.Parser);
        Take(KEntityPropertyTypeBarbarian, BarbariansData.Parser);
        Take(KEntityPropertyTypeCityWall, CityWallData.Parser);
        Take(KEntityPropertyTypeEntityType, EntityTypeData.Parser);
        Take(KEntityPropertyTypeMarchCommand, MarchCommand.Parser);
        Take(KEntityPropertyTypeMarch, EntityMarchData.Parser);
        Take(KEntityPropertyTypeResource, ResourceData.Parser);
        Take(KEntityPropertyTypeCastleExtendData, CastleExtendData.Parser);
        Take(KEntityPropertyTypeAttackTarget, AttackTargetData.Parser);
        Take(KEntityPropertyTypeMoveSpeed, MoveSpeedData.Parser);
        Take(KEntityPropertyTypeSkillStatus, SkillStatusData.Parser);
        Take(KEntityPropertyTypeBattleStatus, BattleStatusData.Parser);
        Take(KEntityPropertyTypeScoutCommand, ScoutCommand.Parser);
        Take(KEntityPropertyTypeScout, EntityScoutData.Parser);
        Take(KEntityPropertyTypeSummon, SummonData.Parser);
        Take(KEntityPropertyTypeVillage, VillageData.Parser);
        Take(KEntityPropertyTypeCave, CaveData.Parser);
        Take(KEntityPropertyTypeMarchDot, AllMarchDot.Parser);
        Take(KEntityPropertyTypeTransport, TransportData.Parser);
        Take(KEntityPropertyTypeTransportCommand, TransportCommand.Parser);
        Take(KEntityPropertyTypeGuildResourceDot, GuildResourceDotData.Parser);
        Take(KEntityPropertyTypeGuildCollect, GuildCollectData.Parser);
        Take(KEntityPropertyTypeGuildManor, GuildManorData.Parser);
        // Registered by hand because this record needs isAdd, which Take discards, and goes
        // through an interface of its own.
        s_kinds[(int)KEntityPropertyTypeMultiStrike] = new(MultiStrikeData.Parser, (data, content, isAdd) =>
            (data as IMultiStrikeData)?.Set(MultiStrikeData.Parser.ParseFrom(content.Span), isAdd));

        // These keep a parser but have no action, so applying an entity passes over them without
        // parsing their bytes.
        Skip(KEntityPropertyTypeReenforce, DBReenforceData.Parser);
        Skip(KEntityPropertyTypeGuildMarch, GuildMarchData.Parser);
        Skip(KEntityPropertyTypeAlarm, MapAlarmSyncDatas.Parser);
        Skip(KEntityPropertyTypeStrongHold, MapCreateStrongHoldRequestData.Parser);
        Skip(KEntityPropertyTypeTrap, TrapData.Parser);
    }

    /// <summary>Null for a type that has no record.</summary>
    public static Kind? Of(uint type) => type < s_kinds.Length ? s_kinds[type] : null;

    /// <summary>
    /// T comes from the parser, which thus decides the interface the data must implement. Parsing
    /// sits inside the null-conditional call: data without that interface costs no parsing, and
    /// malformed bytes throw only for data that would take them. ConvertSyncDataToLandObj catches
    /// that exception for each component.
    /// </summary>
    private static void Take<T>(EntityPropertyType type, MessageParser<T> parser) where T : IMessage<T> =>
        s_kinds[(int)type] = new(parser, (data, content, _) => (data as IComponentTarget<T>)?.Set(parser.ParseFrom(content.Span)));

    /// <summary>No class of data takes it; only the dump reads it.</summary>
    private static void Skip(EntityPropertyType type, MessageParser parser) => s_kinds[(int)type] = new(parser, null);

    /// <summary>
    /// Apply receives the data to write into, the raw bytes, and whether the entity is being added.
    /// </summary>
    public sealed record Kind(MessageParser Parser, Action<LandObjDataBase, ByteString, bool>? Apply);
}
