namespace Client;

/// <summary>What a garrison stands in, as far as it never changes.</summary>
/// <param name="Name">Empty for a city, which is called after its lord.</param>
/// <param name="Icon">Its picture; empty for a city.</param>
/// <param name="Capacity">In soldiers.</param>
/// <param name="Goal">The points of the finished building.</param>
/// <param name="Research">The type of research that a member needs to join; 0 for none.</param>
/// <param name="ReturnHp">The thousandths of durability that a second of repair gives back.</param>
internal sealed record GarrisonHost(
    string Name, string Icon, long Capacity, int Goal = 0, int Research = 0, int ReturnHp = 0)
{
    public static GarrisonHost Of(LandObjDataBase place) => place switch
    {
        CastleLandObjData => new("", "", Proxy<TroopProxy>().GetReenforceInfo(place.objectId)?.Capacity ?? 0),
        PassLandObjData { passDefine: { } row } => new(AllianceHolyLands.NameOf(row.id, isPass: true), row.icon_ui, row.army_capacity),
        TempleLandObjData { templeDefine: { } row } => new(AllianceHolyLands.NameOf(row.id, isPass: false), row.icon_ui, row.army_capacity),
        _ when Data.Find<AllianceBuildingTypeDefine>(place.ConfigId) is { } row =>
            new(Text(row.l_nameId), row.iconImg, row.army_capacity, row.construction_value, row.scienceReq, row.return_hp),
        _ => new("", "", 0),
    };
}
