using SkiaSharp;

namespace Content;

/// <summary>Every figure side by side, each in a few facings and moments, drawn afresh from the recipes.</summary>
internal sealed class FigureSheet : ISheet
{
    private const int Columns = 4;
    private const int Rows = 4;

    private static readonly SKSize s_cell = new(400, 190);

    public string Name => "muster";

    public IEnumerable<(string Name, SKBitmap Picture)> Compose(Workspace workspace, BuiltSprites sprites)
    {
        var book = new FigureBook(RecipeLine.Read(workspace, FigureBook.Folder));
        var figures = book.Figures.Select(recipe => new Figure(book, recipe)).Where(figure => figure.States.Count > 0);
        return figures.Chunk(Columns * Rows).Select((page, index) => ($"muster_{index + 1}", Page(page)));
    }

    private static SKBitmap Page(Figure[] figures) => Pictures.Draw(Columns * s_cell.Width, Rows * s_cell.Height, 1.25f, canvas =>
    {
        canvas.Clear(Colours.Rgb(0x6E9A58));
        foreach (var (index, figure) in figures.Index())
        {
            var (x, y) = (index % Columns * s_cell.Width, (index / Columns + 1) * s_cell.Height - 32);
            FigureMaker.Draw(figure, figure.States[0], facing: 3, frame: 0).Draw(canvas, x + 70, y);
            FigureMaker.Draw(figure, figure.States[1], facing: 1, frame: 0).Draw(canvas, x + 180, y);
            FigureMaker.Draw(figure, figure.States[2], facing: 2, frame: 2).Draw(canvas, x + 310, y);
        }
    });
}
