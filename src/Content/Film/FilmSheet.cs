/*
 * Lays twelve stills of each film out row by row, three across and four down, each at half the
 * film's width and height.
 */
using SkiaSharp;

namespace Content;

/// <summary>Stills of each film, in order.</summary>
internal sealed class FilmSheet : ISheet
{
    private const int Columns = 3, Stills = 12;

    public string Name => "film";

    public IEnumerable<(string Name, SKBitmap Picture)> Compose(Workspace workspace, BuiltSprites sprites)
    {
        foreach (var film in Film.ReadAll(workspace))
        {
            var (width, height) = (film.Format.Width / 2f, film.Format.Height / 2f);
            yield return (film.Name, Pictures.Draw(width * Columns, height * Stills / Columns, 1, canvas =>
            {
                for (var index = 0; index < Stills; index++)
                {
                    // The shift by 0.7 avoids time 0, which is black: a film of 12 seconds is
                    // caught at 0.7, 1.7 and so on to 11.7.
                    using var still = film.Picture((index + 0.7f) * film.Seconds / Stills);
                    canvas.DrawImage(still, SKRect.Create(index % Columns * width, index / Columns * height, width, height), Pictures.Smooth);
                }
            }));
        }
    }
}
