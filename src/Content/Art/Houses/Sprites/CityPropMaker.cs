using SkiaSharp;

namespace Content;

/// <summary>Draws what all civilisations share: trees, scaffolds, ruins, fire and roads.</summary>
internal sealed class CityPropMaker : IMaker
{
    public const string Atlas = "city_props";
    public const string Mask = "city_mask_props";

    public string Name => "city-props";

    public IEnumerable<string> Inputs => [.. HouseBook.Inputs, "src/Content/Art/Houses/Sprites"];

    public void Make(Workspace workspace, string output)
    {
        var book = new HouseBook(workspace);
        var style = book.Style(book.Civilisations[0], 3);
        var props = new MaskedAtlas(Name, Atlas, Mask);
        Work.Each(book.Section("common"), prop =>
            props.Add(prop.Name, HouseLens.Draw(HouseBuilder.Build(style, prop.Name)), HouseLens.Density));
        props.Write(output);

        var plain = new AtlasWriter("roads-and-fire") { Padding = 4 };
        for (var frame = 0; frame < Flames.Frames; frame++)
            plain.Add(Atlas, new($"fire_{frame}", Flames.Draw(frame)) { Pivot = new(0.5f, 0.12f), Density = HouseLens.Density });
        for (var age = 1; age <= HouseBook.Ages; age++)
        {
            foreach (var links in Roads.Shapes)
                plain.Add(HouseMaker.AtlasName(age),
                    new DrawnSprite(Roads.SpriteName(links), Roads.Draw(links, age)) { Density = HouseLens.Density });
        }

        plain.Write(output);

        // The materials' mask for sprites that bring none.
        using var blank = Pictures.Draw(4, 4, 1, canvas => canvas.Clear(SKColors.Black));
        Pictures.Save(blank, Path.Combine(output, "textures", "city_mask_none.png"));
    }
}
