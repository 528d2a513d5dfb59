using static Client.RssType;

namespace Client;

/// <summary>What a garrison stands in, as far as it never changes.</summary>
/// <param name="NameText">0 for a city, which is called after its lord.</param>
/// <param name="Icon">Its picture; empty for a city.</param>
/// <param name="Capacity">In soldiers.</param>
/// <param name="Goal">The points of the finished building.</param>
/// <param name="Research">The type of research that a member needs to join; 0 for none.</param>
/// <param name="ReturnHp">The thousandths of durability that a second of repair gives back.</param>
internal sealed record GarrisonHost(
    int NameText, string Icon, long Capacity, int Goal = 0, int Research = 0, int ReturnHp = 0)
{
    public static GarrisonHost Of(LandObjDataBase place) => place switch
    {
        CastleLandObjData => new(0, "", Proxy<TroopProxy>().GetReenforceInfo(place.objectId)?.Capacity ?? 0),
        PassLandObjData { passDefine: { } row } => new(row.name, row.icon_ui, row.army_capacity),
        TempleLandObjData { templeDefine: { } row } => new(row.name, row.icon_ui, row.army_capacity),
        _ when Data.Find<AllianceBuildingTypeDefine>(place.ConfigId) is { } row =>
            new(row.l_nameId, row.iconImg, row.army_capacity, row.construction_value, row.scienceReq, row.return_hp),
        _ => new(0, "", 0),
    };

    public static bool IsCentre(LandObjDataBase place) => place.objectType is >= GuildFoodResCenter and <= GuildGemResCenter;
}
