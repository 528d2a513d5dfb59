/*
 * Paints a placeholder on an in-memory bitmap and copies its pixels into a new texture and sprite;
 * SpriteSource.Find keeps the result by name, so repeated lookups share one tile until its Clear.
 */
using SkiaSharp;

namespace Engine;

/// <summary>Draws the tile that stands in for a sprite which nobody has drawn: a coloured square with the sprite's name.</summary>
internal static class MissingTile
{
    private const int Side = 128;
    private const int LettersInLine = 11;
    private const int MostLines = 5;
    private const float LineHeight = 22;

    public static Sprite Draw(string name)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(Side, Side, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        using var font = new SKFont(SKTypeface.Default, 18);
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };

        // Textures begin with their bottom row.
        canvas.Scale(1, -1, 0, Side / 2f);
        // The hue comes from the letters alone, so a name keeps its colour: "ab" gives (97 + 98) *
        // 37 % 360 = 15.
        canvas.Clear(SKColor.FromHsl(name.Sum(letter => letter * 37) % 360, 35, 38));
        // "icons[button_large_red]" becomes "icons", "button_larg", "e_red"; lines past the fifth
        // are dropped.
        var lines = name.TrimEnd(']').Split('[').SelectMany(part => part.Chunk(LettersInLine)).Take(MostLines).ToList();
        // Text is placed by its baseline, hence the 16 below the centred block's top: three lines
        // start at 47.
        var baseline = ((Side - (lines.Count * LineHeight)) / 2) + 16;
        for (var i = 0; i < lines.Count; i++)
            canvas.DrawText(new string(lines[i]), Side / 2f, baseline + (i * LineHeight), SKTextAlign.Center, font, paint);

        paint.Style = SKPaintStyle.Stroke;
        // Half the stroke falls outside the bitmap, leaving a border 2 pixels wide.
        paint.StrokeWidth = 4;
        canvas.DrawRect(0, 0, Side, Side, paint);

        var texture = new Texture(Side, Side) { Name = name };
        texture.SetPixels(0, 0, Side, Side, bitmap.GetPixelSpan());
        return new Sprite(texture, new Rect(0, 0, Side, Side), new Vector2(0.5f), density: 2) { Name = name };
    }
}
