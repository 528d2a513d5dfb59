/*
 * Produces the city sprites that don't depend on a civilisation. Make renders the recipes of the
 * common section into a masked atlas, then adds the flames and the roads of every age through a
 * plain one. The windmill's sails and a black mask are saved as textures of their own.
 */
using SkiaSharp;

namespace Content;

/// <summary>Draws what all civilisations share: trees, scaffolds, ruins, fire and roads.</summary>
internal sealed class CityPropMaker : IMaker
{
    public const string Atlas = "city_props";
    public const string Mask = "city_mask_props";

    /// <summary>The cells from the middle of the sails' picture to its edge.</summary>
    public const float SailsReach = 1.1f;

    public string Name => "city-props";

    public IEnumerable<string> Inputs => [.. HouseBook.Inputs, $"{HouseBook.Buildings}/common.txt", "src/Content/Art/Houses/Sprites"];

    public void Make(Workspace workspace, string output)
    {
        var book = new HouseBook(workspace);
        // A recipe can only be built in some style, so the shared props take that of the first
        // civilisation at age 3.
        var style = book.Style(book.Civilisations[0], 3);
        var props = new MaskedAtlas(Name, Atlas, Mask);
        Work.Each(book.Section("common"), prop =>
            props.Add(prop.Name, HouseLens.Draw(HouseBuilder.Build(style, prop.Name)), HouseLens.Density));
        props.Write(output);

        var plain = new AtlasWriter("roads-and-fire") { Padding = 4 };
        // The pivot lies low in the picture, at 0.12 of its height, so a flame stands on its point
        // instead of being centred on it.
        for (var frame = 0; frame < Flames.Frames; frame++)
            plain.Add(Atlas, new($"fire_{frame}", Flames.Draw(frame)) { Pivot = new(0.5f, 0.12f), Density = HouseLens.Density });
        // Roads differ by age and go under the atlas name of that age's buildings, where the city
        // sheet also looks for them.
        for (var age = 1; age <= HouseBook.Ages; age++)
        {
            foreach (var links in Roads.Shapes)
                plain.Add(HouseMaker.AtlasName(age),
                    new DrawnSprite(Roads.SpriteName(links, age), Roads.Draw(links, age)) { Density = HouseLens.Density });
        }

        plain.Write(output);

        DrawSails(style, output);

        // The materials' mask for sprites that bring none.
        using var blank = Pictures.Draw(4, 4, 1, canvas => canvas.Clear(SKColors.Black));
        Pictures.Save(blank, Path.Combine(output, "textures", "city_mask_none.png"));
    }

    /// <summary>Seen from the front, with the hub in the middle: the game turns them.</summary>
    private static void DrawSails(HouseStyle style, string output)
    {
        const int half = 96;
        var model = new Model();
        // Shrinking the height by 1 / Stretch cancels a stretch of that factor. Sails that are
        // turned as a flat picture need equal proportions in both directions, or they would change
        // shape on the way round.
        using (model.Scaled(1, 1 / HouseBuilder.Stretch, 1))
            new HouseBuilder(model, style).Add("sails");
        // With 96 / 1.1, about 87.3 pixels per unit, SailsReach fills exactly the half width of
        // the frame, so whoever places the texture can rely on that constant for its size. The
        // pitch of 0 gives the view straight from the front.
        var lens = HouseLens.Near with
        {
            PixelsPerUnit = half / SailsReach, Pitch = 0, GroundShadow = 0, Mask = false, Frame = new SKRectI(-half, -half, half, half),
            Sun = Vector3.Normalize(new(-0.2f, 0.3f, -0.9f)), Outline = 1.8f,
        };
        Pictures.Save(lens.Draw(model).Picture, Path.Combine(output, "textures", "windmill_sails.png"));
    }
}
