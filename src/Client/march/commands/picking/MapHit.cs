namespace Client;

/// <summary>What lies under a finger, as the names of a collider and of its parent tell it.</summary>
/// <param name="Id">An entity; for another player's city its owner.</param>
public readonly record struct MapHit(string ParentName, string ColliderName, MapHitKind Kind, long Id)
{
    public static readonly MapHit Ground = new("", "", MapHitKind.None, 0);

    private static readonly string[] s_cityPrefixes = TroopHelp.GetOnClickTargetType(RssType.City);
    private static readonly string[] s_monsterPrefixes = TroopHelp.GetOnClickTargetType(RssType.Monster);

    public bool IsGround => ParentName.Length == 0 && ColliderName.Length == 0;

    /// <summary>Null if the map does not hold it.</summary>
    public LandObjDataBase? Target => Kind switch
    {
        MapHitKind.None => null,
        MapHitKind.OwnCity => TroopHelp.GetLandObjData(Proxy<PlayerProxy>().MyCityEntityId),
        MapHitKind.OtherCity => Proxy<CityBuildingProxy>().GetCastleDataByRid(Id),
        _ => TroopHelp.GetLandObjData(Id),
    };

    public static MapHit Of(RayHit hit) => Of(hit.Parent?.Name ?? "", hit.Object.Name);

    public static MapHit Of(string parentName, string colliderName)
    {
        var (kind, digits) = (parentName.Split('_'), colliderName.Split('_')) switch
        {
            (["BarbarianWalled", var id, ..], _) => (MapHitKind.Fort, id),
            ([_, "other", var owner], _) => (MapHitKind.OtherCity, owner),
            ([var building, not "other"], _) when s_cityPrefixes.Contains(building) => (MapHitKind.OwnCity, "0"),
            (["RssItem", var id], _) => (MapHitKind.RssItem, id),
            (["RuneItem", var id], _) => (MapHitKind.Rune, id),
            (["GuildBuild", var id], _) => (MapHitKind.AllianceBuilding, id),
            (["CheckPoint" or "HolyLand", var id], _) => (MapHitKind.Stronghold, id),
            (_, [var monster, var id]) when s_monsterPrefixes.Contains(monster) => (MapHitKind.Monster, id),
            (_, ["Formation", var id]) => (MapHitKind.March, id),
            _ => (MapHitKind.None, ""),
        };
        return new MapHit(parentName, colliderName, long.TryParse(digits, out var number) ? kind : MapHitKind.None, number);
    }
}
