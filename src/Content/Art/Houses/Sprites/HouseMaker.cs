/*
 * Draws one age's buildings for each civilisation and writes them as sprites with matching masks.
 * Make groups the buildings by page, draws their models into a MaskedAtlas for that page and
 * writes it once the whole group is in. The nested classes only fix the age, from 1 to 5.
 */
namespace Content;

/// <summary>Draws every building of every civilisation in one age.</summary>
internal abstract class HouseMaker(int age) : IMaker
{
    public string Name => $"houses{age}";

    public IEnumerable<string> Inputs =>
    [
        .. HouseBook.Inputs, HouseBook.Buildings,
        "src/Content/Art/Houses/Sprites/HouseMaker.cs", "src/Content/Art/Houses/Sprites/MaskedAtlas.cs",
    ];

    public static string AtlasName(int age) => $"city_building_{age}";

    /// <summary>
    /// The first page has no suffix: for age 2 the name is city_mask_2_ and the civilisation's id,
    /// and page 2 adds _2 to that.
    /// </summary>
    public static string MaskName(HouseStyle style, HouseRecipe building) =>
        $"city_mask_{style.Age}_{style.Civilisation.Id}{(PageOf(building) == 1 ? "" : $"_{PageOf(building)}")}";

    public static string SpriteName(HouseRecipe building, Civilisation civilisation) =>
        $"build_{building.Head.Whole("type")}_{civilisation.Id}{(building.Head.Has("variant") ? "_" + building.Head.Text("variant") : "")}";

    public void Make(Workspace workspace, string output)
    {
        var book = new HouseBook(workspace);
        foreach (var style in book.Civilisations.Select(civilisation => book.Style(civilisation, age)))
        {
            foreach (var page in book.Section("buildings").GroupBy(PageOf))
            {
                // A group shares its page number, so its first building can name the mask for all.
                // Write throws when the masks need more than one picture; the recipes' "page"
                // setting is what divides them.
                var atlas = new MaskedAtlas($"houses-{style.Civilisation.Key}-{page.Key}", AtlasName(age), MaskName(style, page.First()));
                Work.Each(page, building => atlas.Add(SpriteName(building, style.Civilisation),
                    HouseLens.Draw(HouseBuilder.BuildForCity(style, building.Name).Model), HouseLens.Density));
                atlas.Write(output);
            }
        }
    }

    private static int PageOf(HouseRecipe building) => building.Head.Whole("page", 1);

    private sealed class Hearths() : HouseMaker(1);

    private sealed class Bronze() : HouseMaker(2);

    private sealed class Iron() : HouseMaker(3);

    private sealed class Banners() : HouseMaker(4);

    private sealed class Crowns() : HouseMaker(5);
}
