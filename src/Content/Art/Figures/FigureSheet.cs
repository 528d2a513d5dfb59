/*
 * Draws overview pages from the recipes instead of the built sprites. Compose makes rows of
 * pictures in two ways, and Pages cuts both into numbered sheets. The rows are lazy queries, so
 * the models are drawn while Pages goes through them.
 */
using SkiaSharp;

namespace Content;

/// <summary>All figures side by side, and a strip of frames for each way of moving, drawn afresh from the recipes.</summary>
internal sealed class FigureSheet : ISheet
{
    private const float Width = 1600;
    private const float RowHeight = 130;
    private const int Rows = 7;

    public string Name => "muster";

    public IEnumerable<(string Name, SKBitmap Picture)> Compose(Workspace workspace, BuiltSprites sprites)
    {
        // One book holds the whole folder, so names must be unique across families here, while
        // FigureMaker reads one family with the library.
        var book = new FigureBook(RecipeLine.Read(workspace, FigureBook.Folder));
        var figures = book.Figures.Select(recipe => new Figure(book, recipe)).Where(figure => figure.States.Count > 0).ToList();
        var ranks = figures.Chunk(7).Select(row => row.SelectMany(figure => new[]
        {
            FigureMaker.Draw(figure, figure.States[0], facing: 3, frame: 0),
            FigureMaker.Draw(figure, figure.States[1], facing: 1, frame: 0),
        }));
        // Figures with the same moves share one strip set. The first state is left out and the
        // others go two to a row, so five states give two rows.
        var strips =
            from figure in figures.DistinctBy(figure => figure.Head.Text("moves"))
            from states in figure.States.Skip(1).Chunk(2)
            select states.SelectMany(state => Enumerable.Range(0, state.Frames).Select(frame => FigureMaker.Draw(figure, state, 2, frame)));
        return [.. Pages("muster", ranks, gap: 112), .. Pages("drill", strips, gap: 98)];
    }

    /// <summary>
    /// Up to 7 rows go on a page, which is 7 * 130 + 40 = 950 high; numbers start at 1, as in
    /// 'muster_1'.
    /// </summary>
    private static IEnumerable<(string, SKBitmap)> Pages(string name, IEnumerable<IEnumerable<ModelPicture>> rows, float gap) =>
        rows.Chunk(Rows).Select((page, number) => ($"{name}_{number + 1}", Pictures.Draw(Width, Rows * RowHeight + 40, 1.25f, canvas =>
        {
            canvas.Clear(Colours.Rgb(0x6E9A58));
            foreach (var (row, pictures) in page.Index())
            {
                foreach (var (column, picture) in pictures.Index())
                    picture.Draw(canvas, 60 + column * gap, (row + 1) * RowHeight + 10);
            }
        })));
}
