namespace Content;

/// <summary>
/// Paints the soldiers for windows, from the heroes' parts: a round head and the whole figure. An ordinary soldier is painted once more
/// for each civilisation that has a livery, under his name and its id.
/// </summary>
internal sealed class TroopMaker : IMaker
{
    private const float Size = 400;
    private const float Density = 1.5f;
    public const string Liveries = HeroBook.Folder + "/liveries";

    /// <summary>The civilisation whose dress the recipes themselves describe.</summary>
    private const string FirstCivilisation = "101";

    private static readonly string[] s_otherCivilisations = ["201", "301"];

    public string Name => "troops";

    public IEnumerable<string> Inputs => [.. HeroBook.Inputs, HeroBook.Troops, Liveries];

    public void Make(Workspace workspace, string output)
    {
        var atlases = new AtlasWriter(Name) { Padding = 4 };
        var book = HeroBook.Read(workspace, HeroBook.Troops);
        Work.Each(book.Heroes, recipe =>
            Paint(atlases, book, recipe, recipe.Head.Name, [.. recipe.Head.List("alias"), .. OfFirstCivilisation(recipe)]));
        Work.Each([.. InOtherLiveries(workspace)], soldier => Paint(atlases, soldier.Book, soldier.Recipe, soldier.Name, []));
        atlases.Write(output);
    }

    /// <summary>The ordinary soldiers of the other civilisations.</summary>
    public static IEnumerable<(string Name, HeroBook Book, KitRecipe Recipe)> InOtherLiveries(Workspace workspace) =>
        from id in s_otherCivilisations
        let book = HeroBook.Read(workspace, HeroBook.Troops, RecipeLine.Read(workspace, $"{Liveries}/{id}"))
        from recipe in book.Heroes.Where(IsOrdinary)
        select ($"{recipe.Head.Name}_{id}", book, recipe);

    private static string[] OfFirstCivilisation(KitRecipe recipe) =>
        IsOrdinary(recipe) ? [$"{recipe.Head.Name}_{FirstCivilisation}"] : [];

    /// <summary>Ordinary soldiers are named by their type and rank, but for the wounded one.</summary>
    private static bool IsOrdinary(KitRecipe recipe) => char.IsAsciiDigit(recipe.Head.Name[^1]) || recipe.Head.Name == "wounded";

    private static void Paint(AtlasWriter atlases, HeroBook book, KitRecipe recipe, string name, string[] aliases)
    {
        var soldier = new PaintedHero(book, recipe);
        atlases.Add("troops_head", new DrawnSprite(name, soldier.Portrait()) { Density = Medallion.Density, Aliases = aliases });
        if (recipe.Head.Has("head-only"))
            return;

        var whole = Pictures.Draw(Size, Size, Density, canvas => soldier.Draw(canvas, Size / 2 - 6, Size - 16, scale: 0.53f));
        atlases.Add("troops_show", new DrawnSprite(name, whole) { Density = Density, Aliases = aliases });
    }
}
