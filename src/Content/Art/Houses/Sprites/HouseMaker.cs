namespace Content;

/// <summary>Draws every building of every civilisation in one age.</summary>
internal abstract class HouseMaker(int age) : IMaker
{
    public string Name => $"houses{age}";

    public IEnumerable<string> Inputs =>
        [.. HouseBook.Inputs, "src/Content/Art/Houses/Sprites/HouseMaker.cs", "src/Content/Art/Houses/Sprites/MaskedAtlas.cs"];

    public static string AtlasName(int age) => $"city_building_{age}";

    public static string MaskName(HouseStyle style) => $"city_mask_{style.Age}_{style.Civilisation.Id}";

    public static string SpriteName(HouseRecipe building, Civilisation civilisation) =>
        $"build_{building.Head.Whole("type")}_{civilisation.Id}{(building.Head.Has("variant") ? "_" + building.Head.Text("variant") : "")}";

    public void Make(Workspace workspace, string output)
    {
        var book = new HouseBook(workspace);
        foreach (var style in book.Civilisations.Select(civilisation => book.Style(civilisation, age)))
        {
            var atlas = new MaskedAtlas($"houses-{style.Civilisation.Key}", AtlasName(age), MaskName(style));
            Work.Each(book.Section("buildings"), building =>
                atlas.Add(SpriteName(building, style.Civilisation),
                    HouseLens.Draw(HouseBuilder.Build(style, building.Name)), HouseLens.Density));
            atlas.Write(output);
        }
    }

    private sealed class Hearths() : HouseMaker(1);

    private sealed class Bronze() : HouseMaker(2);

    private sealed class Iron() : HouseMaker(3);

    private sealed class Banners() : HouseMaker(4);

    private sealed class Crowns() : HouseMaker(5);
}
