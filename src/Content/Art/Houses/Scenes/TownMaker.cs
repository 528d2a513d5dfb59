/*
 * Renders whole town recipes into atlases at three scales. For each civilisation, Make writes one
 * masked atlas with a miniature for every age. The portraits, all at PortraitAge, and the single
 * left_behind picture need no mask and share a plain atlas, which is written once after both have
 * been added.
 */
namespace Content;

/// <summary>
/// Draws whole towns: the picture of each civilisation, the miniatures that stand for cities on the map, and what stays where one has fled.
/// </summary>
internal sealed class TownMaker : IMaker
{
    private const int PortraitAge = 5;
    private const float MiniatureDensity = 1.5f;

    public string Name => "towns";

    public IEnumerable<string> Inputs =>
    [
        .. HouseBook.Inputs, $"{HouseBook.Folder}/towns.txt",
        "src/Content/Art/Houses/Scenes/TownMaker.cs", "src/Content/Art/Houses/Sprites/MaskedAtlas.cs",
    ];

    public void Make(Workspace workspace, string output)
    {
        var book = new HouseBook(workspace);
        // Drawn at 27 * 1.5 = 40.5 pixels per unit. The same density is passed along with each
        // miniature, so the extra pixels add sharpness and not size.
        var small = HouseLens.Daylight with { PixelsPerUnit = 27 * MiniatureDensity, Occlusion = 8, InnerLines = 0.45f, Outline = 1.2f };
        foreach (var civilisation in book.Civilisations)
        {
            var miniatures = new MaskedAtlas($"miniatures-{civilisation.Key}", "city_map", $"city_mask_map_{civilisation.Id}");
            Work.Each(Enumerable.Range(1, HouseBook.Ages), age => miniatures.Add($"city_{civilisation.Id}_{age}",
                HouseLens.Draw(HouseBuilder.Build(book.Style(civilisation, age), "miniature"), small), MiniatureDensity));
            miniatures.Write(output);
        }

        var pictures = new AtlasWriter(Name);
        // The ground shadow is off, so large.Draw is called directly, without the fading strip
        // that HouseLens.Draw adds for shadows.
        var large = HouseLens.Daylight with { PixelsPerUnit = 38, Pitch = 32, Mask = false, InnerLines = 0.4f, GroundShadow = 0 };
        Work.Each(book.Civilisations, civilisation =>
        {
            var town = large.Draw(HouseBuilder.Build(book.Style(civilisation, PortraitAge), "town_portrait"));
            pictures.Add("civ", new DrawnSprite($"city_{civilisation.Key}", town.Picture) { Density = 2 });
        });

        // Particles turn about their middle, so the town's middle is the picture's.
        var flat = HouseLens.Daylight with { PixelsPerUnit = 27, Mask = false, Outline = 1, Frame = new(-616, -452, 616, 452) };
        // One picture serves all civilisations, so it is built in the style of the first one at
        // age 3.
        var ground = flat.Draw(HouseBuilder.Build(book.Style(book.Civilisations[0], 3), "left_behind"));
        pictures.Add("city_map", new DrawnSprite("left_behind", ground.Picture));
        pictures.Write(output);
    }
}
