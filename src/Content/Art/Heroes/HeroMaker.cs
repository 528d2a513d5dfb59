/*
 * Reads the cast once and turns each recipe into a skeleton file, the sprites of its own atlas and
 * a round portrait. The pieces of one PaintedHero serve both the atlas and the skeleton, so their
 * names agree. Sprites only gather in the AtlasWriter until the loop is over, and the atlases are
 * written last.
 */
namespace Content;

/// <summary>Paints the heroes: for each a skeleton with its own atlas, and a round portrait cut from the same pieces.</summary>
internal sealed class HeroMaker : IMaker
{
    public string Name => "heroes";

    public IEnumerable<string> Inputs => [.. HeroBook.Inputs, HeroBook.Cast];

    public void Make(Workspace workspace, string output)
    {
        var book = HeroBook.Read(workspace, HeroBook.Cast);
        var atlases = new AtlasWriter(Name) { Padding = 4 };
        var skeletons = Directory.CreateDirectory(Path.Combine(output, "skeletons"));
        Work.Each(book.Heroes, recipe =>
        {
            var (key, hero) = (recipe.Head.Name, new PaintedHero(book, recipe));
            foreach (var piece in hero.Pieces)
                atlases.Add($"hero_{key}", piece.ToSprite());
            // Must get the same atlas name as the pieces above, since the skin refers to them as
            // hero_key[piece].
            var skeleton = new HeroSkeleton(book, hero.Rig, hero.Pieces).ToJson($"hero_{key}");
            File.WriteAllText(Path.Combine(skeletons.FullName, $"hero_{key}.json"), skeleton.ToJsonString());

            var portrait = new DrawnSprite($"hero_{key}", hero.Portrait()) { Density = Medallion.Density };
            atlases.Add("hero_head", portrait);
            // Reuses the portrait under a second name instead of painting it again.
            if (!recipe.Head.Has("villain") && !recipe.Head.Has("speaker"))
                atlases.Add("player_head", portrait with { Name = $"head_{key}" });
        });
        atlases.Write(output);
    }
}
