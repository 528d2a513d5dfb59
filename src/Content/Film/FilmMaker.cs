/*
 * Writes each film to the folder Video as one WebP: Shoot asks the film for pictures at even steps
 * of time, encodes them and has them joined.
 */
using SkiaSharp;

namespace Content;

/// <summary>Writes each film as an animated picture.</summary>
internal sealed class FilmMaker : IMaker
{
    public string Name => "film";

    public IEnumerable<string> Inputs => Film.Inputs;

    public void Make(Workspace workspace, string output)
    {
        var folder = Directory.CreateDirectory(Path.Combine(output, "Video")).FullName;
        foreach (var film in Film.ReadAll(workspace))
            File.WriteAllBytes(Path.Combine(folder, $"{film.Name}.webp"), Shoot(film));
    }

    private static byte[] Shoot(Film film)
    {
        // A started picture is dropped: 2.55 seconds at 10 a second give 25.
        var frames = new byte[(int)(film.Seconds * film.Rate)][];
        Work.Each(Enumerable.Range(0, frames.Length), number =>
        {
            using var picture = film.Picture(number / (float)film.Rate);
            using var data = picture.Encode(SKEncodedImageFormat.Webp, film.Quality);
            // Each picture has its own slot, so the order stays whichever is done first.
            frames[number] = data.ToArray();
        });
        return AnimatedWebp.Join(film.Format.Width, film.Format.Height, film.Rate, frames);
    }
}
