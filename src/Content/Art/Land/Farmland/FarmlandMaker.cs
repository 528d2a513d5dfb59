/*
 * Paints the farmland sprites of all provinces into one atlas. Make reads the recipes, checks the
 * farmland lines, then adds the buildings that provinces share and, province by province, the
 * crops, track, hedges and tree. Crops and tracks are flat pictures from FieldPainter, while the
 * others are models built by HouseBuilder and drawn through one lens. The atlas is written once
 * everything has been added.
 */
using SkiaSharp;

namespace Content;

/// <summary>Draws the fields, hedges, farms and tracks that lie around the cities of each province.</summary>
internal sealed class FarmlandMaker : IMaker
{
    private const string Source = "assets/art/land/farmland.txt", Scenery = "assets/art/land/scenery.txt", Atlas = "map_farmland";
    /// <summary>
    /// How many different hedges a province gets, named hedge_1 and up.
    /// </summary>
    private const int Hedges = 3;

    /// <summary>World units for each cell of a recipe.</summary>
    private const float PlantScale = 0.66f, HouseScale = 0.34f;

    /// <summary>Duller and with a thinner line than what can be tapped.</summary>
    private static readonly Lens s_lens = HouseLens.Daylight with
    {
        PixelsPerUnit = 90, Mask = false, Outline = 0.7f, InnerLines = 0.3f, Occlusion = 5, GroundShadow = 0.26f,
    };

    public string Name => "farmland";

    public IEnumerable<string> Inputs =>
    [
        Source, Scenery, "src/Content/Art/Land/Farmland", "src/Content/Art/Land/Sites/LandBook.cs", "src/Content/Art/Land/Ground/Chance.cs",
        "src/Content/Art/Land/Ground/Raster.cs", .. HouseBook.Inputs,
    ];

    public void Make(Workspace workspace, string output)
    {
        // Lines of the farmland section hold the looks of provinces; the rest of the file goes to
        // the book along with the scenery.
        var lines = RecipeLine.Read(workspace, Source).ToLookup(line => line.Section == "farmland");
        var book = LandBook.Read(workspace, Scenery, lines[false]);
        // Everything is built in the style of the first civilisation, so the recipes are checked
        // against that style as well.
        var style = book.Style(book.Civilisations[0], 1);
        // Checks all lines before anything is drawn, so that a mistake is reported at its line and
        // not in the middle of the work.
        foreach (var looks in lines[true])
            Verify(looks, book, style);

        var atlas = new AtlasWriter(Name) { Padding = 8 };
        var provinces = book.Section("scenery").Select(province => province.Name).ToList();
        AddBuilding("stack", 1.1f);
        AddBuilding("barn", 1);
        AddBuilding("mill", 1);
        Work.Each(provinces, province =>
        {
            // A province without a line of its own borrows the first one, so the section needs at
            // least one line.
            var looks = lines[true].FirstOrDefault(line => line.Name == province) ?? lines[true].First();
            foreach (var crop in FieldPainter.Crops)
                Add(crop, FieldPainter.PaintStrip(crop, looks.Colour(crop), $"{province} {crop}"));
            Add("track", FieldPainter.PaintTrack(looks.Colour("track")));
            // The seed text names the province and the number, so hedges differ from one another
            // without depending on the order in which provinces are drawn.
            for (var hedge = 1; hedge <= Hedges; hedge++)
                AddModel($"hedge_{hedge}", Hedge(looks.Text("hedge"), new Chance($"{province} hedge {hedge}")));
            AddModel("tree", Place(looks.Text("tree"), PlantScale * 0.62f));

            void Add(string name, SKBitmap picture) => atlas.Add(Atlas, new DrawnSprite($"{province}_{name}", picture));

            void AddModel(string name, Model model) => atlas.Add(Atlas, Draw($"{province}_{name}", model));
        });
        atlas.Write(output);

        // Farms are built alike everywhere.
        void AddBuilding(string name, float scale)
        {
            // Drawn once under the first province's name, with the other provinces' names as
            // aliases for the same picture. There must be at least one province.
            string[] names = [.. provinces.Select(province => $"{province}_{name}")];
            atlas.Add(Atlas, Draw(names[0], Place(name, HouseScale * scale)) with { Aliases = names[1..] });
        }

        static DrawnSprite Draw(string name, Model model) =>
            HouseLens.Draw(model, s_lens).ToSprite(name, s_lens.PixelsPerUnit / 100) with { Trim = true };

        // Builds a recipe turned to the city's yaw. The scale holds inside the using block, so the
        // recipe must be added there: a barn gets 0.34 units for each cell, a stack 0.374.
        Model Place(string recipe, float scale)
        {
            var model = new Model { Sides = 8 };
            using (model.At(Vector3.Zero, Lens.CityYaw, scale: scale))
                new HouseBuilder(model, style).Add(recipe);
            return model;
        }

        // Sets the recipe three times in a loose row, each with its own shift, turn and size.
        // Sizes run from 0.6 to 0.9 of PlantScale, about 0.4 to 0.59 units for each cell. The
        // numbers are drawn in a fixed order, shift, turn, then size, so another draw in between
        // would change the hedges.
        Model Hedge(string recipe, Chance chance)
        {
            var model = new Model { Sides = 8 };
            foreach (var along in (ReadOnlySpan<float>)[-0.16f, 0.02f, 0.17f])
            {
                var at = new Vector3(along, 0, chance.Next(-0.06f, 0.06f));
                using (model.At(at, chance.Next(0, 360), scale: PlantScale * chance.Next(0.6f, 0.9f)))
                    new HouseBuilder(model, style).Add(recipe);
            }

            return model;
        }
    }

    /// <summary>
    /// Checks one province's line: its settings, its single word, that the scenery knows the
    /// province, and that its colours and both plant recipes can be read.
    /// </summary>
    private static void Verify(RecipeLine looks, HouseBook book, HouseStyle style)
    {
        // Built from the painter's own list, so a new crop becomes both an allowed setting and a
        // colour to check.
        string[] colours = [.. FieldPainter.Crops, "track"];
        looks.Allow([.. colours, "hedge", "tree"]);
        looks.AllowWords(1);
        if (book.Section("scenery").All(province => province.Name != looks.Name))
            throw looks.Error($"'{looks.Name}' is no province");
        // The colours are read just to try them, and the results are dropped.
        foreach (var colour in colours)
            looks.Colour(colour);
        HouseBuilder.Verify(style, looks, "hedge");
        HouseBuilder.Verify(style, looks, "tree");
    }
}
