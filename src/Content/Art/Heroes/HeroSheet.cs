/*
 * Lays out the whole cast on sheets for viewing, with three heroes side by side on a painted
 * ground. Compose reads the book and cuts the heroes into groups, and Row paints one group as one
 * picture.
 */
using SkiaSharp;

namespace Content;

/// <summary>The heroes at rest, three at a time, painted afresh from their recipes.</summary>
internal sealed class HeroSheet : ISheet
{
    private const float Width = 500;
    private const float Height = 760;

    public string Name => "cast";

    public IEnumerable<(string Name, SKBitmap Picture)> Compose(Workspace workspace, BuiltSprites sprites)
    {
        var book = HeroBook.Read(workspace, HeroBook.Cast);
        // Seven heroes would give cast_1 and cast_2 with three each and cast_3 with one, on a
        // sheet of the same width.
        return book.Heroes.Chunk(3).Select((heroes, index) => ($"cast_{index + 1}", Row(book, heroes)));
    }

    private static SKBitmap Row(HeroBook book, KitRecipe[] heroes) => Pictures.Draw(3 * Width, Height, HeroComposer.Density, canvas =>
    {
        using var ground = Paints.Linear(default, new(0, Height), Colours.Rgb(0xA8CFE0), Colours.Rgb(0x6E9A6A));
        canvas.Fill(Paints.Box(0, 0, 3 * Width, Height), ground);
        // Each hero is centred in its column, at 250, 750 and 1250, and placed 30 above the lower
        // edge.
        foreach (var (index, hero) in heroes.Index())
            new PaintedHero(book, hero).Draw(canvas, (index + 0.5f) * Width, Height - 30);
    });
}
