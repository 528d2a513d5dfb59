/*
 * Decides what stands where on a stretch. Settle places armies and listed sites first, then
 * AddWildSites fills free ground on each tile, and scenery takes only what room is left. This
 * order matters, because each step keeps clear of what came before. Everything becomes a Standing,
 * which the drawing code sorts and draws.
 */
using Tables;

namespace Content;

/// <summary>A sprite on the ground. From afar its <paramref name="Icon"/> stands for it, if it has one.</summary>
internal sealed record Standing(string Sprite, Vector2 At, float Scale = 1, string? Icon = null, bool Mirrored = false)
{
    /// <summary>Large scenery is still drawn from afar.</summary>
    public bool IsLarge { get; init; }
}

/// <summary>Puts scenery, sites and armies on a stretch of land.</summary>
internal sealed class Settlement(Stretch stretch, Func<Vector2, string> provinceAt)
{
    /// <summary>
    /// The number of tries on a tile, of which only those that find room become sites.
    /// </summary>
    private const int SitesOnATile = 520;

    private static readonly string[] s_wildSites =
    [
        "resource_food_1", "resource_food_2", "resource_food_3", "resource_wood_1", "resource_wood_2", "resource_wood_3",
        "resource_stone_1", "resource_stone_3", "resource_gold_2", "resource_gems_2", "barbarian_camp_1", "barbarian_camp_3",
        "village", "cave",
    ];

    public (List<Standing> Scenery, List<Standing> Sites, List<Standing> Soldiers) Settle()
    {
        // Made into a list at once, because the soldiers are gone through again for every wild
        // site and for the scenery.
        var soldiers = stretch["armies"].SelectMany(Muster).ToList();
        // Without an "icon" of its own, a site uses its sprite's name, and an empty one leaves it
        // without an icon.
        List<Standing> sites =
            [.. stretch["sites"].Select(line => new Standing(line.Name, Stretch.PlaceOf(line), Icon: line.Text("icon", line.Name)))];
        foreach (var tile in stretch.Tiles)
            AddWildSites(tile, sites, soldiers);

        // Listed sites with an icon need more room than wild ones, which have none.
        var taken = sites.Select(site => (site.At, Room: string.IsNullOrEmpty(site.Icon) ? 1.5f : 2.8f))
            .Concat(soldiers.Select(soldier => (soldier.At, Room: 0.7f)))
            .ToList();
        // Scenery is dropped when closer than both radii together: a grove within 4.8 units of a
        // site with an icon, other things within 1.9 of a wild one.
        var scenery =
            from tile in stretch.Tiles
            from thing in TileThing.Scatter(tile.Shape)
            let at = Vector2.Transform(thing.At, tile.ToWorld)
            let reach = thing.Kind == SceneryKind.Grove ? 2 : 0.4f
            where !taken.Exists(other => Vector2.Distance(other.At, at) < other.Room + reach)
            let sprite = thing.Look.SpriteIn(provinceAt(at))
            select new Standing(sprite, at, thing.Scale) { IsLarge = thing.Kind <= SceneryKind.Grove };
        return ([.. scenery], sites, soldiers);
    }

    private static void AddWildSites(LaidTile tile, List<Standing> sites, List<Standing> soldiers)
    {
        // Takes the tile's column and row, so that a tile's sites do not hang on how many tiles
        // came before.
        var chance = new Chance($"{tile.Column} {tile.Row}");
        for (var attempt = 0; attempt < SitesOnATile; attempt++)
        {
            var at = tile.Middle + new Vector2(chance.Next(-1, 1), chance.Next(-1, 1)) * TileShape.Half;
            // The sprite is picked before the place is tested, so every try draws the same amount
            // of chance and a changed test does not shift later tries.
            var site = new Standing($"map_site[{chance.Pick(s_wildSites)}]", at);
            // The list grows as sites are added, so the distance of 7 also holds between wild
            // sites, even across tiles.
            if (tile.At(at) is { Shore: > 3.5f, Ridge: > 6, Woods: < 0.3f }
                && sites.Concat(soldiers).All(other => Vector2.Distance(other.At, at) > 7))
                sites.Add(site);
        }
    }

    /// <summary>A line is a figure, its place, its heading in eighths of a turn from north, and the files and ranks.</summary>
    private static IEnumerable<Standing> Muster(RecipeLine line)
    {
        var (heading, block) = ((int)Stretch.Number(line.Word(3)), Stretch.PlaceOf(line, 4));
        // Turns first and moves second, or the block would swing around the world's origin. The
        // angle is negative because headings run clockwise: heading 2 faces east, with the ranks
        // behind to the west.
        var turn = Matrix3x2.CreateRotation(-heading * MathF.Tau / 8) * Matrix3x2.CreateTranslation(Stretch.PlaceOf(line));
        for (var index = 0; index < block.X * block.Y; index++)
        {
            // Files are centred on the place and ranks fall back behind it. In a block of 3 by 2,
            // index 4 is the middle of the second rank, at (0, -0.36) with the usual spacing.
            var offset = new Vector2(index % block.X - (block.X - 1) / 2, -MathF.Floor(index / block.X)) * line.Number("spacing", 0.36f);
            // The frame comes from a hash, so soldiers are out of step yet look the same each
            // time.
            var (at, frame) = (Vector2.Transform(offset, turn), (int)(Noise.Hash(index, heading) * 4));
            // Headings 5, 6 and 7 share the pictures of 3, 2 and 1, so a unit needs only 0 to 4.
            var sprite = $"unit_{line.Name}[{line.Text("state", "move")}_{Math.Min(heading, 8 - heading)}_{frame}]";
            // Slightly further north than the soldier, so that sorting from north to south draws
            // the shadow first.
            yield return new("unit_common[shadow]", at + new Vector2(0, 0.01f), line.Number("spacing", 0.36f) / 0.36f);
            yield return new(sprite, at, Mirrored: heading is > 0 and < 4);
        }
    }
}
