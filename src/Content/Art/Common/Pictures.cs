using SkiaSharp;

namespace Content;

/// <summary>Makes, draws and saves bitmaps. All of them are RGBA with premultiplied alpha unless they say otherwise.</summary>
public static class Pictures
{
    public static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    public static SKBitmap Blank(int width, int height, SKAlphaType alpha = SKAlphaType.Premul)
    {
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, alpha));
        bitmap.Erase(SKColors.Transparent);
        return bitmap;
    }

    /// <summary>Draws a picture of the given logical size; it has <paramref name="density"/> pixels for each unit.</summary>
    public static SKBitmap Draw(float width, float height, float density, Action<SKCanvas> draw)
    {
        var bitmap = Blank((int)MathF.Ceiling(width * density), (int)MathF.Ceiling(height * density));
        using var canvas = new SKCanvas(bitmap);
        canvas.Scale(density);
        draw(canvas);
        return bitmap;
    }

    /// <summary>Draws a bitmap into a rectangle, smoothly scaled.</summary>
    public static void Put(this SKCanvas canvas, SKBitmap bitmap, SKRect target, SKPaint? paint = null)
    {
        using var image = SKImage.FromBitmap(bitmap);
        canvas.DrawImage(image, target, Smooth, paint);
    }

    /// <summary>The smallest rectangle around everything visible; empty if nothing is.</summary>
    public static SKRectI VisibleBounds(SKBitmap bitmap)
    {
        var pixels = bitmap.GetPixelSpan();
        var (width, height, stride) = (bitmap.Width, bitmap.Height, bitmap.RowBytes);
        var (left, top, right, bottom) = (width, height, 0, 0);
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
            {
                if (pixels[y * stride + x * 4 + 3] == 0)
                    continue;
                (left, right) = (Math.Min(left, x), Math.Max(right, x + 1));
                (top, bottom) = (Math.Min(top, y), y + 1);
            }
        }

        return right == 0 ? SKRectI.Empty : new SKRectI(left, top, right, bottom);
    }

    /// <summary>Writes a PNG and makes its folder. Of what is read as quickly as the plainest file, this is the smallest.</summary>
    public static void Save(SKBitmap bitmap, string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var pixels = bitmap.PeekPixels();
        using var file = File.Create(path);
        var filters = SKPngEncoderFilterFlags.None | SKPngEncoderFilterFlags.Sub | SKPngEncoderFilterFlags.Up;
        if (!pixels.Encode(file, new SKPngEncoderOptions(filters, zLibLevel: 6)))
            throw new IOException($"{path} could not be encoded.");
    }

    /// <summary>The game's own font for lettering in pictures, or the system's on a machine without the package.</summary>
    public static SKTypeface Typeface(Workspace workspace, string weight = "700Bold") =>
        workspace.Package("@expo-google-fonts/noto-sans") is { } package
            ? SKTypeface.FromFile(Path.Combine(package, weight, $"NotoSans_{weight}.ttf"))
            : SKTypeface.Default;
}
