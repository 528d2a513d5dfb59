using Protomsg;
using static Protomsg.EntityType;

namespace Client;

/// <summary>The name and picture by which mail shows a place that is nobody's city.</summary>
internal static class PlaceLook
{
    /// <summary>Null for a place that the tables lack.</summary>
    public static (string Name, string Icon)? Of(EntityType type, int id) => type switch
    {
        KEntityTypeTemple when Data.Find<TempleDefine>(id) is { } temple => (Text(temple.name), temple.icon_ui),
        KEntityTypePass when Data.Find<PassDefine>(id) is { } pass => (Text(pass.name, pass.level), pass.icon_ui),
        KEntityTypeGuildFort or KEntityTypeGuildFlag when Data.Find<AllianceBuildingTypeDefine>(id) is { } building =>
            (Text(building.l_nameId), building.iconImg),
        KEntityTypeCave => Of(Data.Find<CaveDefine>(id)?.type),
        KEntityTypeVillage => Of(Data.Find<VillageDefine>(id)?.type),
        _ => null,
    };

    private static (string, string)? Of(int? gatherType) =>
        Data.Find<ResourceGatherTypeDefine>(gatherType ?? 0) is { } row ? (Text(row.l_nameId), row.icon) : null;
}
