/*
 * Lists one icon for each cave and village row, and picks its sprite from the player's visit
 * record when the icon is made or redressed.
 */
namespace Client;

/// <summary>Caves and villages, and whether the player has been there.</summary>
internal sealed class ExploreOverlay : MapOverlay
{
    private const string Name = "Lod3_VilliageCaves";

    protected override IEnumerable<Icon> List() =>
        Data.All<CaveDefine>().Select(row => new Icon(row.id, "cave_lod3", Name, FixedPlaceOf(row.id)))
        .Concat(Data.All<VillageDefine>().Select(row => new Icon(row.id, "village_lod3", Name, FixedPlaceOf(row.id))));

    protected override void Dress(long id, SceneObject made)
    {
        // Index 1 is the picture for a visited place and 0 the other, so a visited cave gets
        // RS.cave_lod3_icon[1].
        var places = Proxy<RssProxy>();
        ClientUtils.LoadSprite(made.Get<SpriteRenderer>()!, places.GetCaveOrVillageTypeByObjectId(id) == RssType.Cave
            ? RS.cave_lod3_icon[places.IsCaveVisit(id) ? 1 : 0]
            : RS.village_lod3_icon[places.IsVillageVisit(id) ? 1 : 0]);
    }
}
