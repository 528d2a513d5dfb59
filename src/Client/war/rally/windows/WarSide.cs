using Protomsg;
using static Protomsg.EntityType;

namespace Client;

/// <summary>What a rally is aimed at, as its rows show it. A player has a head, anything else a picture.</summary>
public sealed record WarSide(string Name, string Picture, bool IsPlayer)
{
    private const int TaggedText = 300030;

    /// <summary>Nothing is known of a target whose row is missing: its name and picture are empty.</summary>
    public static WarSide Of(EntityBaseData target)
    {
        var configId = (int)target.ConfigId;
        return target.Type switch
        {
            KEntityTypeNone or KEntityTypeMarch or KEntityTypeGuildMarch or KEntityTypeCastle => new(target.Name, "", IsPlayer: true),
            KEntityTypeTemple => Thing(AllianceHolyLands.NameOf(configId, isPass: false), Data.Find<TempleDefine>(configId)?.icon_ui),
            KEntityTypePass => Thing(AllianceHolyLands.NameOf(configId, isPass: true), Data.Find<PassDefine>(configId)?.icon_ui),
            KEntityTypeBarbarianFort or KEntityTypeSummon => Data.Find<WorldBarbarianDefine>(configId) is { } monster
                ? Thing(Text(monster.l_nameId), monster.headIcon) : Thing("", null),
            _ => BuildingOf(target) is { } building ? Thing(Text(building.l_nameId), building.iconImg) : Thing("", null),
        };
    }

    /// <summary>The kind of an alliance's building, which may be out of view.</summary>
    public static AllianceBuildingTypeDefine? BuildingOf(EntityBaseData target) =>
        Data.Find<AllianceBuildingTypeDefine>(TroopHelp.GetLandObjData((long)target.EntityId) is { } building
            ? AllianceBuildings.GetBuildServerTypeToConfigType(building.objectType)
            : (int)target.ConfigId);

    public static string Tagged(string? alliance, string name) =>
        name == "" || alliance is null or "" or "0" ? name : Text(TaggedText, alliance, name);

    private static WarSide Thing(string name, string? picture) => new(name, picture ?? "", IsPlayer: false);
}
