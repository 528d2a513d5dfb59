using SkiaSharp;

namespace Engine.Typography;

/// <summary>A picture in the atlas: its bounds in ems from the pen on the baseline (y up), and its texture coordinates.</summary>
internal readonly record struct AtlasGlyph(Vector2 Min, Vector2 Max, Vector2 UvMin, Vector2 UvMax)
{
    public bool HasInk => Max.X > Min.X;
}

/// <summary>
/// The one texture from which all text is drawn. Glyphs are kept at about twice their size on screen: filtering then gives the right
/// coverage wherever a quad falls between pixels, so that text is sharp without being snapped. What other people write can ask for any
/// number of pictures, so a frame draws only so many, and long texts leave room for the others.
/// </summary>
public static class GlyphAtlas
{
    private const int FirstSide = 2048;
    private const int LargestSide = 4096;
    private const int Margin = 2;
    private const int LargestPicture = 1024;

    /// <summary>More units than any caption has.</summary>
    private const int LongText = 80;

    /// <summary>
    /// The work that a frame takes on, in the points of the outlines that it draws, and the part of it that long texts may ask for: a hundred
    /// ideographs. So many texels cost as much as a point.
    /// </summary>
    private const int MostWork = 120_000, MostWorkForLongTexts = 20_000, TexelsPerPoint = 32;

    /// <summary>The rows that long texts leave free, as a share of all.</summary>
    private const float RowsForShortTexts = 0.25f;

    /// <summary>If the texts on the screen fill the atlas again in less time, they do not fit into it together.</summary>
    private const double LeastSeconds = 3;

    private static readonly int[] s_rasterSizes = [16, 20, 24, 28, 32, 36, 40, 44, 48, 56, 64, 72, 80, 96, 128, 192];
    private static readonly Dictionary<(GlyphImage Image, int Size), AtlasGlyph> s_glyphs = [];
    private static readonly SKPaint s_paint = new() { IsAntialias = true };
    private static ShelfPacker s_packer = new(FirstSide);
    private static Texture? s_texture;
    private static Texture? s_retired;
    private static double s_startedAt = double.NegativeInfinity;
    private static (long Frame, int Work) s_drawn;

    /// <summary>Longer texts have found the atlas full.</summary>
    private static int s_longestServed = int.MaxValue;

    static GlyphAtlas() => GameLoop.Resetting += static () => (s_startedAt, s_drawn) = (double.NegativeInfinity, default);

    /// <summary>Raised when the atlas was full and has started afresh: quads made before must be made again.</summary>
    public static event Action? Replaced;

    public static Texture Texture => s_texture ??= new Texture(s_packer.Side, s_packer.Side, TextureFormat.Alpha) { Name = "glyphs" };

    private static bool IsJustStarted => s_packer.Side == LargestSide && Time.RealNow - s_startedAt < LeastSeconds;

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

    /// <param name="image">What is wanted.</param>
    /// <param name="rasterSize">One of <see cref="RasterSize"/>.</param>
    /// <param name="length">The units of the text that wants it.</param>
    /// <param name="glyph">Without ink if the picture has none, or if the atlas has no room for it.</param>
    /// <returns>False if this frame has drawn enough: the text has to ask again in the next.</returns>
    internal static bool TryFind(GlyphImage image, int rasterSize, int length, out AtlasGlyph glyph)
    {
        if (s_glyphs.TryGetValue((image, rasterSize), out glyph))
            return true;

        if (length > s_longestServed && IsJustStarted)
            return true;

        if (s_drawn.Frame != Time.Frame)
            s_drawn = (Time.Frame, 0);
        if (s_drawn.Work >= (length > LongText ? MostWorkForLongTexts : MostWork))
            return false;

        if (Draw(image, rasterSize, length > LongText ? RowsForShortTexts : 0) is { } drawn)
            s_glyphs[(image, rasterSize)] = glyph = drawn;
        else
            s_longestServed = length > LongText ? LongText : 0;
        return true;
    }

    /// <summary>Empties the atlas. The old texture stays until the next time, for what is drawn before it has been rebuilt.</summary>
    private static void Replace()
    {
        (s_startedAt, s_longestServed) = (Time.RealNow, int.MaxValue);
        s_retired?.Destroy();
        s_retired = s_texture;
        s_texture = null;
        s_packer = new ShelfPacker(LargestSide);
        s_glyphs.Clear();
        Replaced?.Invoke();
    }

    /// <summary>Null if there is no room, and will not be soon.</summary>
    private static AtlasGlyph? Draw(GlyphImage image, int size, float freeRows)
    {
        using var outline = image.Outline(size);
        if (outline.IsEmpty)
            return default(AtlasGlyph);

        // Marks can be piled on a letter without end; what does not fit is cut off.
        var bounds = SKRectI.Ceiling(outline.TightBounds, outwards: true);
        bounds.Intersect(new SKRectI(-size, -2 * size, LargestPicture - size, size));
        bounds.Inflate(Margin, Margin);
        int x, y;
        s_drawn.Work += outline.PointCount + (bounds.Width * bounds.Height / TexelsPerPoint);
        while (!s_packer.TryPlace(bounds.Width, bounds.Height, freeRows, out x, out y))
        {
            if (IsJustStarted)
                return null;
            Replace();
        }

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
