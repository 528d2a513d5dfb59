/*
 * Collects thumbnails on one drawing surface that is reused for each page of 16 cells. Add fills
 * the next cell and saves the page once its last cell is taken; Dispose saves a page that is only
 * partly filled, so the sheet must be disposed to be complete. Draw cuts a picture to the part
 * found by Shown and fits it into its cell.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>Lays labelled thumbnails out on pages "_sheet1.png", "_sheet2.png" and so on, each cut to what it shows.</summary>
internal sealed class ContactSheet(string folder) : IDisposable
{
    private const int Columns = 4;
    private const int Rows = 4;
    private const int CellWidth = 480;
    private const int CellHeight = 300;
    private const int LabelHeight = 24;
    private const int Gap = 6;

    private static readonly SKSamplingOptions s_smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private readonly SKSurface _page = SKSurface.Create(new SKImageInfo(Columns * CellWidth, Rows * CellHeight));
    private readonly SKFont _font = new(SKTypeface.Default, 15);
    /// <summary>
    /// Counts entries over all pages; both the cell and the page number follow from it.
    /// </summary>
    private int _count;

    /// <summary>A template without a picture gets a red label.</summary>
    public void Add(string name, Texture? picture)
    {
        // The 17th entry has the count 16 and gets place 0, which wipes the page that was saved
        // after the 16th.
        var place = _count++ % (Columns * Rows);
        if (place == 0)
            _page.Canvas.Clear(new SKColor(32, 32, 36));

        // Place 6 is column 2 of row 1, so its cell begins at 960, 300.
        var cell = SKRect.Create(place % Columns * CellWidth, place / Columns * CellHeight, CellWidth, CellHeight);
        using var ink = new SKPaint { Color = picture == null ? SKColors.OrangeRed : SKColors.White, IsAntialias = true };
        _page.Canvas.DrawText(name, cell.MidX, cell.Bottom - 8, SKTextAlign.Center, _font, ink);
        if (picture != null)
            Draw(picture, new SKRect(cell.Left + Gap, cell.Top + Gap, cell.Right - Gap, cell.Bottom - LabelHeight));
        if (place == (Columns * Rows) - 1)
            SavePage();
    }

    public void Dispose()
    {
        if (_count % (Columns * Rows) != 0)
            SavePage();

        _page.Dispose();
        _font.Dispose();
    }

    /// <summary>The rectangle around all that differs from the corner pixel, with a margin.</summary>
    private static SKRect Shown(Texture picture)
    {
        // Each pixel is compared as one number of four bytes.
        var pixels = MemoryMarshal.Cast<byte, uint>(picture.Pixels);
        var shown = SKRect.Empty;
        for (var y = 0; y < picture.Height; y++)
        {
            var row = pixels.Slice(y * picture.Width, picture.Width);
            // A row wholly in the corner's colour gives -1 and is passed over.
            if (row.IndexOfAnyExcept(pixels[0]) is not (>= 0 and var left))
                continue;

            // The right and lower edges are exclusive, hence the + 1. Differing pixels 10 to 19
            // give a span from 4 to 26, which may leave the picture until the intersection below
            // trims it.
            var line = new SKRect(left - Gap, y - Gap, row.LastIndexOfAnyExcept(pixels[0]) + 1 + Gap, y + 1 + Gap);
            shown = shown.IsEmpty ? line : SKRect.Union(shown, line);
        }

        var whole = SKRect.Create(picture.Width, picture.Height);
        // A picture of one colour has nothing to cut to and is shown whole.
        return shown.IsEmpty ? whole : SKRect.Intersect(shown, whole);
    }

    private void Draw(Texture picture, SKRect frame)
    {
        var format = new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using var image = SKImage.FromPixelCopy(format, picture.Pixels);
        var shown = Shown(picture);
        // Small pictures are never enlarged. The frame is 468 by 270, so a part of 936 by 270 is
        // halved to 468 by 135.
        var scale = Math.Min(1, Math.Min(frame.Width / shown.Width, frame.Height / shown.Height));
        var (width, height) = (shown.Width * scale, shown.Height * scale);

        // Textures begin with their bottom row.
        var canvas = _page.Canvas;
        canvas.Save();
        // With the origin at the frame's centre, the flip turns the picture over in place.
        canvas.Translate(frame.MidX, frame.MidY);
        canvas.Scale(1, -1);
        canvas.DrawImage(image, shown, SKRect.Create(-width / 2, -height / 2, width, height), s_smooth);
        canvas.Restore();
    }

    private void SavePage()
    {
        using var image = _page.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        // Runs after the count has grown: 16 entries give page 1 and 17 give page 2.
        Files.Write(Path.Combine(folder, $"_sheet{((_count - 1) / (Columns * Rows)) + 1}.png"), png.AsSpan());
    }
}
