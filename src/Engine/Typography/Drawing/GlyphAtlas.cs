using SkiaSharp;

namespace Engine.Typography;

/// <summary>A picture in the atlas: its bounds in ems from the pen on the baseline (y up), and its texture coordinates.</summary>
internal readonly record struct AtlasGlyph(Vector2 Min, Vector2 Max, Vector2 UvMin, Vector2 UvMax)
{
    public bool HasInk => Max.X > Min.X;
}

/// <summary>
/// The one texture from which all text is drawn. Glyphs are kept at about twice their size on screen: filtering then gives the right
/// coverage wherever a quad falls between pixels, so that text is sharp without being snapped.
/// </summary>
public static class GlyphAtlas
{
    private const int FirstSide = 2048;
    private const int LargestSide = 4096;
    private const int Margin = 2;
    private const int LargestPicture = 1024;

    private static readonly int[] s_rasterSizes = [16, 20, 24, 28, 32, 36, 40, 44, 48, 56, 64, 72, 80, 96, 128, 192];
    private static readonly Dictionary<(GlyphImage Image, int Size), AtlasGlyph> s_glyphs = [];
    private static readonly SKPaint s_paint = new() { IsAntialias = true };
    private static ShelfPacker s_packer = new(FirstSide);
    private static Texture? s_texture;
    private static Texture? s_retired;

    /// <summary>Raised when the atlas was full and has started afresh: quads made before must be made again.</summary>
    public static event Action? Replaced;

    public static Texture Texture => s_texture ??= new Texture(s_packer.Side, s_packer.Side, TextureFormat.Alpha) { Name = "glyphs" };

    /// <summary>The size in which glyphs are kept that are drawn so many pixels high.</summary>
    internal static int RasterSize(float pixels)
    {
        // Large glyphs look sharp with less to spare, and would fill the atlas.
        var wanted = Math.Max(Math.Min(pixels * 2, 64), pixels * 1.25f);
        foreach (var size in s_rasterSizes)
        {
            if (size >= wanted * 0.95f)
                return size;
        }

        return s_rasterSizes[^1];
    }

    internal static AtlasGlyph Find(GlyphImage image, int rasterSize)
    {
        if (!s_glyphs.TryGetValue((image, rasterSize), out var glyph))
        {
            glyph = Draw(image, rasterSize);
            s_glyphs[(image, rasterSize)] = glyph;
        }

        return glyph;
    }

    /// <summary>Empties the atlas. The old texture stays until the next time, for what is drawn before it has been rebuilt.</summary>
    internal static void Replace()
    {
        s_retired?.Destroy();
        s_retired = s_texture;
        s_texture = null;
        s_packer = new ShelfPacker(LargestSide);
        s_glyphs.Clear();
        Replaced?.Invoke();
    }

    private static AtlasGlyph Draw(GlyphImage image, int size)
    {
        using var outline = image.Outline(size);
        if (outline.IsEmpty)
            return default;

        // Marks can be piled on a letter without end; what does not fit is cut off.
        var bounds = SKRectI.Ceiling(outline.TightBounds, outwards: true);
        bounds.Intersect(new SKRectI(-size, -2 * size, LargestPicture - size, size));
        bounds.Inflate(Margin, Margin);
        int x, y;
        while (!s_packer.TryPlace(bounds.Width, bounds.Height, out x, out y))
            Replace();

        using var bitmap = new SKBitmap(new SKImageInfo(bounds.Width, bounds.Height, SKColorType.Alpha8));
        using (var canvas = new SKCanvas(bitmap))
        {
            // Textures have their first row at the bottom.
            canvas.Clear(SKColors.Transparent);
            canvas.Scale(1, -1);
            canvas.Translate(-bounds.Left, -bounds.Bottom);
            canvas.DrawPath(outline, s_paint);
        }

        Texture.SetPixels(x, y, bounds.Width, bounds.Height, bitmap.GetPixelSpan());
        return new AtlasGlyph(
            new Vector2(bounds.Left, -bounds.Bottom) / size,
            new Vector2(bounds.Right, -bounds.Top) / size,
            new Vector2(x, y) / s_packer.Side,
            new Vector2(x + bounds.Width, y + bounds.Height) / s_packer.Side);
    }
}
