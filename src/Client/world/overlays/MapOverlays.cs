/*
 * Defines four layers of the far map on top of MapOverlay. Ids tie the steps together: the id that
 * List puts into an Icon comes back to IsWanted and Dress, which look up the current data by it.
 * The alliance layer mixes player ids for cities with object ids for buildings, so its methods
 * must cope with both. The resource layer also holds one map-wide picture beside its icons.
 */
namespace Client;

/// <summary>The allies' cities that the server does not show at this zoom, and the alliance's resource centres.</summary>
internal sealed class AllianceOverlay : MapOverlay
{
    private const string City = "city_lod3";

    protected override IEnumerable<Icon> List()
    {
        var (places, player) = (Proxy<MinimapProxy>(), Proxy<PlayerProxy>());
        // Without an alliance (GuildId 0) no city is listed, and the player's own is left out.
        foreach (var (id, place) in places.MemberPos.Where(member => player.GuildId != 0 && member.Key != player.Rid))
            yield return new Icon(id, City, "Lod3_GuildCity", place.XZ());

        foreach (var (id, place) in places.AllianceBuildingPos)
        {
            // The difference is the index into Kinds: GuildFoodResCenter + 2 gives kind 2 and so
            // alliance_super_mine_stone_lod3. Missing data makes the difference null, which fails
            // the pattern, so the building is skipped until the list is drawn up again.
            if (TroopHelp.GetLandObjData(id)?.objectType - RssType.GuildFoodResCenter is >= 0 and < 4 and var kind)
                yield return new Icon(id, $"alliance_super_mine_{ResourceOverlay.Kinds[kind]}_lod3", "Lod3_GuildBuilding", place.XZ());
        }
    }

    /// <summary>
    /// A building's id finds no member and passes. A member's city is left out while its object is
    /// among the world's nodes.
    /// </summary>
    protected override bool IsWanted(long id) =>
        Proxy<AllianceProxy>().GetGuildMember(id) is not { } member || !Proxy<LandObjNodeProxy>().ContainsId((long)member.CityObjectIndex);

    protected override void Dress(long id, SceneObject made)
    {
        var color = id == Proxy<AllianceProxy>().GetGuildMasterId() ? RS.purple : RS.blue;
        // Buildings are not in MemberPos and keep the colours of their template.
        if (Proxy<MinimapProxy>().MemberPos.ContainsKey(id))
            made.Get<ChangeColorHelper>()!.SetColor(color, RS.Lod3IconColorIndex(color));
    }
}

/// <summary>Caves and villages, and whether the player has been there.</summary>
internal sealed class ExploreOverlay : MapOverlay
{
    private const string Name = "Lod3_VilliageCaves";

    protected override IEnumerable<Icon> List() =>
        Data.All<CaveDefine>().Select(row => new Icon(row.id, "cave_lod3", Name, FixedPlaceOf(row.id)))
        .Concat(Data.All<VillageDefine>().Select(row => new Icon(row.id, "village_lod3", Name, FixedPlaceOf(row.id))));

    protected override void Dress(long id, SceneObject made)
    {
        var places = Proxy<RssProxy>();
        ClientUtils.LoadSprite(made.Get<SpriteRenderer>()!, places.GetCaveOrVillageTypeByObjectId(id) == RssType.Cave
            ? RS.cave_lod3_icon[places.IsCaveVisit(id) ? 1 : 0]
            : RS.village_lod3_icon[places.IsVillageVisit(id) ? 1 : 0]);
    }
}

/// <summary>The alliances' resource points, over a wash that tells how rich each zone is.</summary>
internal sealed class ResourceOverlay : MapOverlay
{
    /// <summary>
    /// The order is a rule: both the type numbers of AllianceResourceDefine and the RssType values
    /// from GuildFoodResCenter on are turned into indices here.
    /// </summary>
    public static readonly string[] Kinds = ["food", "wood", "stone", "coin"];

    private const string Wash = "resource_minimap";
    private const int FirstPoint = 4;

    private readonly LoadedObjects<string> m_wash = new();

    public override void Show(bool isOn)
    {
        base.Show(isOn);
        if (!isOn)
            m_wash.Remove(Wash);
        else if (!m_wash.Contains(Wash))
            m_wash.Load(Wash, Wash, Lay);
    }

    /// <summary>
    /// Types 4 to 7 give the plain points and 8 to 11 the super mines. Type 9, for example, gives
    /// kind 5, then 5 % 4 = 1, hence alliance_super_mine_wood_lod3.
    /// </summary>
    protected override IEnumerable<Icon> List() =>
        from row in Data.All<AllianceResourceDefine>()
        let kind = row.type - FirstPoint
        where kind >= 0 && kind < 2 * Kinds.Length
        let size = kind < Kinds.Length ? "" : "super_mine_"
        select new Icon(row.id, $"alliance_{size}{Kinds[kind % Kinds.Length]}_lod3", "Lod3_GuildRss", FixedPlaceOf(row.id));

    private static void Lay(SceneObject wash)
    {
        wash.SetParent(Global<GlobalViewLevelMediator>().GetLodRoot());
        wash.LocalPosition = new Vector3(Data.Config.kingdomMapWidth, 0, Data.Config.kingdomMapLength) / 2;
    }
}

/// <summary>The player's own bookmarks.</summary>
internal sealed class BookmarkOverlay : MapOverlay
{
    private const string Pin = "book_lod3";

    protected override bool IgnoresFog => true;

    protected override IEnumerable<Icon> List() =>
        Proxy<MapMarkerProxy>().GetOwnerMapMarkers().Values.Select(marker => new Icon(marker.markerIndex, Pin, Pin, marker.pos));

    protected override void Dress(long id, SceneObject made)
    {
        // A marker that is not found, or has no type row, leaves the icon as its template made it.
        if (Data.Find<MapMarkerTypeDefine>(Proxy<MapMarkerProxy>().GetOwnerMapMarkerById(id)?.markerId ?? 0) is { } row)
            AllianceMarkers.Dress(made, row);
    }
}
