namespace Content;

/// <summary>Paints the soldiers for windows, from the heroes' parts: a round head and the whole figure.</summary>
internal sealed class TroopMaker : IMaker
{
    private const float Size = 400;
    private const float Density = 1.5f;

    public string Name => "troops";

    public IEnumerable<string> Inputs => [.. HeroBook.Inputs, HeroBook.Troops];

    public void Make(Workspace workspace, string output)
    {
        var book = HeroBook.Read(workspace, HeroBook.Troops);
        var atlases = new AtlasWriter(Name) { Padding = 4 };
        Work.Each(book.Heroes, recipe =>
        {
            var (name, soldier) = (recipe.Head.Name, new PaintedHero(book, recipe));
            atlases.Add("troops_head", new DrawnSprite(name, soldier.Portrait()) { Density = Medallion.Density });
            if (recipe.Head.Has("head-only"))
                return;
            var whole = Pictures.Draw(Size, Size, Density, canvas => soldier.Draw(canvas, Size / 2 - 6, Size - 16, scale: 0.53f));
            atlases.Add("troops_show", new DrawnSprite(name, whole) { Density = Density });
        });
        atlases.Write(output);
    }
}
