namespace Client;

/// <summary>The scenery of a whole tile from afar.</summary>
public sealed class TileModel : Component, ITerrainPlaced
{
    /// <summary>On a picture with more rows the small pictures of far scenery would be enlarged, and blur.</summary>
    private const int MostRowsOfSmall = 1440;

    public SpriteField scenery = null!;

    public void OnPlaced(TerrainTileBrief tile, int lod)
    {
        scenery.Clear();
        scenery.Object.Angles = new Vector3(45, 0, 0);
        var terrain = TerrainManager.Instance!;
        var isSmall = lod >= FarScenery.FarthestLevels && Screen.Height * Screen.Density <= MostRowsOfSmall;
        foreach (var thing in terrain.FarScenery?.Of(tile.m_tile_id, lod) ?? [])
        {
            var place = tile.PlaceOf(thing.Place);
            if ((thing.Look.Kind <= SceneryKind.Hill
                    || (thing.IsFiller ? terrain.Woodland.IsForest(place) : terrain.Woodland.IsWooded(place)))
                && !terrain.IsCleared(thing.Look, place)
                && terrain.FreeHand.Draw(thing.Look, place, lod) is { } drawn
                && terrain.Countries.PictureOf(thing.Look, place, isSmall) is { } picture)
                scenery.Add(picture, drawn, thing.Scale);
        }
    }
}
