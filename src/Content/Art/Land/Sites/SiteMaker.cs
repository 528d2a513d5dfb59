/*
 * Builds a model for every size of every site in the recipes and draws it into the masked atlas
 * that its section names. Make first builds all of them once as a check, then goes through the
 * atlases, building each model again, drawing it with earth beneath and adding it. Sites that ask
 * for a picture also go into a separate atlas, which is written last because any of the four may
 * add to it.
 */
using SkiaSharp;

namespace Content;

/// <summary>Draws what stands on the map: resource points, villages, caves, camps, forts, passes and holy places.</summary>
internal sealed class SiteMaker : IMaker
{
    private const string Source = "assets/art/land/sites.txt";

    private static readonly (string Atlas, float PixelsPerCell)[] s_atlases =
        [("map_site", 54), ("map_landmark", 72), ("map_alliance", 72), ("td_site", 72)];
    private static readonly SKColor s_earth = Colours.Rgb(0xB89C68);

    public string Name => "sites";

    public IEnumerable<string> Inputs =>
        [Source, "src/Content/Art/Land/Sites", "src/Content/Art/Houses/Sprites/MaskedAtlas.cs", .. HouseBook.Inputs];

    public void Make(Workspace workspace, string output)
    {
        var book = LandBook.Read(workspace, Source);
        // A site with three sizes becomes three items, numbered 1 to 3, grouped under the name of
        // its atlas.
        var sites = s_atlases.SelectMany(atlas => book.Section(atlas.Atlas))
            .SelectMany(site => Enumerable.Range(1, SizesOf(site)), (site, size) => (Site: site, Size: size)).ToLookup(item => item.Site.Head.Section);

        // What one of them cannot be built of is told before the first is drawn.
        Work.Each(sites.SelectMany(atlas => atlas), item => HouseBuilder.Build(StyleOf(item.Site, item.Size), item.Site.Name));

        var pictures = new AtlasWriter(Name);
        foreach (var (name, pixelsPerCell) in s_atlases)
        {
            var atlas = new MaskedAtlas(Name, name, $"{name}_mask");
            var lens = HouseLens.Daylight with { PixelsPerUnit = pixelsPerCell, Outline = 1.4f };
            Work.Each(sites[name], item =>
            {
                var (site, size) = item;
                var (head, style) = (site.Head, StyleOf(site, size));
                // The lens draws a unit of the model at pixelsPerCell, so a larger "cell" lowers
                // the density: 54 / 0.4 / 100 = 1.35.
                var density = pixelsPerCell / head.Number("cell", 0.4f) / 100;
                var drawn = Draw(HouseBuilder.Build(style, site.Name), lens, style.Number(head, head.Text("ground")));
                atlas.Add(SizesOf(site) > 1 ? $"{site.Name}_{size}" : site.Name, drawn, density);
                // Only the largest size gives the picture, so a site adds it once.
                if (size == SizesOf(site) && head.Has("picture"))
                    pictures.Add("map_object", new(head.Text("picture", site.Name), drawn.Picture) { Density = 2 });
            });
            atlas.Write(output);
        }

        pictures.Write(output);

        HouseStyle StyleOf(HouseRecipe site, int size)
        {
            // Runs in the checking pass too, so a wrong key in a recipe is told before drawing. A
            // site without an age takes its size for it.
            site.Head.Allow("cell", "age", "sizes", "ground", "picture");
            site.Head.AllowWords(1, "picture");
            site.Head.Positive("cell", 1);
            return book.Style(book.Civilisations[0], site.Head.Whole("age", size));
        }
    }

    private static int SizesOf(HouseRecipe site) => site.Head.Whole("sizes", 1);

    /// <summary>The earth under a site is partly clear, so that it suits the ground of any province.</summary>
    private static ModelPicture Draw(Model model, Lens lens, float groundRadius)
    {
        // Specks too small to see stretch the frame around the earth.
        foreach (var side in new[] { Vector3.UnitX, -Vector3.UnitX, -Vector3.UnitZ, Vector3.UnitZ })
            model.Ball(new Surface(s_earth) { Outlined = false }, side * groundRadius, 0.001f);
        var drawn = HouseLens.Draw(model, lens);
        using var canvas = new SKCanvas(drawn.Picture);
        canvas.Translate(drawn.Origin.X, drawn.Origin.Y);
        // The root of a half flattens circles as ground looks from 45 degrees above.
        canvas.Scale(1, MathF.Sqrt(0.5f));
        for (var layer = 0; layer < 3; layer++)
        {
            var reach = groundRadius * lens.PixelsPerUnit * (0.78f + 0.11f * layer);
            using var patch = Paints.Polygon([.. Enumerable.Range(0, 96).Select(step => Rim(step, reach, layer))]);
            // DstOver paints behind what is there, so the site stays on top and each wider,
            // fainter layer slips under the last. Reaches of 0.78, 0.89 and 1 with strengths of
            // 0.55, 0.4 and 0.25 make the edge fade in steps.
            canvas.Fill(patch, s_earth.Faded(0.55f - 0.15f * layer), 1.2f + layer, SKBlendMode.DstOver);
        }

        return drawn;

        static SKPoint Rim(int step, float reach, int seed)
        {
            var (sin, cos) = MathF.SinCos(step * MathF.Tau / 96);
            // The noise repeats after 12, which is 96 steps / 8, so the outline closes without a
            // jump.
            reach *= 0.78f + 0.22f * Noise.Fractal(step / 8f, 0, 4, seed, 12);
            return new(cos * reach, sin * reach);
        }
    }
}
