namespace Content;

/// <summary>A sprite on the ground. From afar its <paramref name="Icon"/> stands for it, if it has one.</summary>
internal sealed record Standing(string Sprite, Vector2 At, float Scale = 1, string? Icon = null, bool Mirrored = false);

/// <summary>Puts scenery, sites and armies on a stretch of land.</summary>
internal sealed class Settlement(Stretch stretch, Func<Vector2, string> provinceAt)
{
    private const int SitesOnATile = 380;

    private static readonly string[] s_wildSites =
    [
        "resource_food_1", "resource_food_2", "resource_food_3", "resource_wood_1", "resource_wood_2", "resource_wood_3",
        "resource_stone_1", "resource_stone_3", "resource_gold_2", "resource_gems_2", "barbarian_camp_1", "barbarian_camp_3", "village", "cave",
    ];

    public (List<Standing> Scenery, List<Standing> Sites, List<Standing> Soldiers) Settle()
    {
        var soldiers = stretch["armies"].SelectMany(Muster).ToList();
        var sites = stretch["sites"].Select(line => new Standing(line.Name, Stretch.PlaceOf(line), Icon: line.Text("icon", line.Name))).ToList();
        foreach (var tile in stretch.Tiles)
            AddWildSites(tile, sites, soldiers);

        var taken = sites.Select(site => (site.At, Room: site.Icon == null ? 3.4f : 4.6f)).Concat(soldiers.Select(one => (one.At, Room: 2.6f))).ToList();
        var scenery =
            from tile in stretch.Tiles
            from thing in TileThing.Scatter(tile.Shape)
            let at = Vector2.Transform(thing.At, tile.ToWorld)
            where !taken.Exists(other => Vector2.Distance(other.At, at) < other.Room)
            select new Standing($"{TileThing.AtlasOf(thing.Kind)}[{thing.NameIn(provinceAt(at))}]", at, thing.Scale);
        return ([.. scenery], sites, soldiers);
    }

    private static void AddWildSites(LaidTile tile, List<Standing> sites, List<Standing> soldiers)
    {
        var chance = new Chance($"{tile.Column} {tile.Row}");
        for (var attempt = 0; attempt < SitesOnATile; attempt++)
        {
            var at = tile.Middle + new Vector2(chance.Next(-1, 1), chance.Next(-1, 1)) * TileShape.Half;
            var site = new Standing($"map_site[{chance.Pick(s_wildSites)}]", at);
            if (tile.At(at) is { Shore: > 3.5f, Ridge: > 6, Woods: < 0.3f } && sites.Concat(soldiers).All(other => (other.At - at).Length() > 7))
                sites.Add(site);
        }
    }

    /// <summary>A line is a figure's sprite, the place, the heading in degrees from north, and the files and ranks.</summary>
    private static IEnumerable<Standing> Muster(RecipeLine line)
    {
        var (heading, block) = (Stretch.Number(line.Word(3)), Stretch.PlaceOf(line, 4));
        var turn = Matrix3x2.CreateRotation(-float.DegreesToRadians(heading));
        for (var index = 0; index < block.X * block.Y; index++)
        {
            var offset = new Vector2(index % block.X - (block.X - 1) / 2, -MathF.Floor(index / block.X)) * line.Number("spacing", 0.42f);
            yield return new(line.Name, Stretch.PlaceOf(line) + Vector2.Transform(offset, turn), Mirrored: line.Has("mirrored"));
        }
    }
}
