/*
 * Decoding runs from Open, which checks the codec, through Read, which fills a buffer in the
 * format that Layout gives, to a turning of the rows. Decode fills a texture's own pixels,
 * unpremultiplied; DecodeForDrawing fills premultiplied bitmaps that the caller must dispose of.
 * Encode goes the other way, from a texture's pixels to the bytes of a file.
 */
using SkiaSharp;

namespace Engine;

/// <summary>Turns picture files into textures and back. Files run from the top, textures from the bottom.</summary>
internal static unsafe class PictureCodec
{
    public static Texture Decode(ReadOnlySpan<byte> file, string name)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = Open(SKCodec.Create(data), name);
        var texture = new Texture(codec.Info.Width, codec.Info.Height) { Name = name };
        Read(codec, Layout(texture.Width, texture.Height), texture.EditPixels(), name);
        FlipRows(texture.EditPixels(), texture.Height);
        return texture;
    }

    /// <summary>Reads no more than the file's head.</summary>
    public static (int Width, int Height) Measure(string path)
    {
        using var file = File.OpenRead(path);
        // The size limit holds here too, so an oversized picture throws instead of being measured.
        using var codec = Open(SKCodec.Create(file), path);
        return (codec.Info.Width, codec.Info.Height);
    }

    /// <summary>The picture with so many of its smaller levels; the others are made when they are asked for.</summary>
    public static DrawnPicture DecodeForDrawing(string path, bool halved, int smallerLevels)
    {
        var picture = new DrawnPicture(DecodeForDrawing(path, halved));
        // Reading a level makes all those before it, so 2 leaves three bitmaps ready: the picture
        // and two halvings.
        _ = picture[smallerLevels];
        return picture;
    }

    /// <param name="flips">Turns the picture upside down.</param>
    public static SKBitmap Halve(SKBitmap whole, bool flips)
    {
        // Odd lengths round down and none falls below 1: 5 x 1 becomes 2 x 1. The caller still
        // owns the whole picture.
        var half = new SKBitmap(whole.Info.WithSize(Halving.Of(whole.Width), Halving.Of(whole.Height)));
        Halving.Apply(PixelsOf<uint>(whole), whole.Width, whole.Height, PixelsOf<uint>(half), flips);
        return half;
    }

    private static SKBitmap DecodeForDrawing(string path, bool halved)
    {
        // The build has put a copy of half its size beside most pages of sprites.
        var copy = halved ? Path.ChangeExtension(path, ".half.png") : path;
        // With a ready copy nothing is left to halve. Without one, the full picture is decoded and
        // halved below.
        if (File.Exists(copy))
            (path, halved) = (copy, false);

        using var data = SKData.Create(path) ?? throw new IOException($"\"{path}\" cannot be read.");
        using var codec = Open(SKCodec.Create(data), path);
        // Halving mixes neighbouring pixels, and premultiplied ones keep the colour of clear
        // pixels out of the result.
        var layout = Layout(codec.Info.Width, codec.Info.Height).WithAlphaType(SKAlphaType.Premul);
        var bitmap = new SKBitmap(layout);
        Read(codec, layout, PixelsOf<byte>(bitmap), path);
        if (halved)
        {
            // Halving turns the rows in the same pass, so this path needs no FlipRows, and the
            // full-size bitmap is freed at once.
            using (bitmap)
                return Halve(bitmap, flips: true);
        }

        FlipRows(PixelsOf<byte>(bitmap), layout.Height);
        return bitmap;
    }

    public static byte[] Encode(Texture texture, SKEncodedImageFormat format, int quality)
    {
        var pixels = new Color32[texture.Width * texture.Height];
        // The bottom row of the texture becomes the last of the file: at height 4, y = 0 lands in
        // row 3.
        for (var y = 0; y < texture.Height; y++)
        {
            for (var x = 0; x < texture.Width; x++)
                pixels[(texture.Height - 1 - y) * texture.Width + x] = texture.GetPixel(x, y);
        }

        fixed (Color32* source = pixels)
        {
            // The pixmap only points at the pinned array, so encoding has to finish inside the
            // fixed block.
            using var picture = new SKPixmap(Layout(texture.Width, texture.Height), (nint)source);
            // PNG is lossless and ignores the quality.
            using var data = format == SKEncodedImageFormat.Png
                ? picture.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, zLibLevel: 2))
                : picture.Encode(format, quality);
            return data?.ToArray() ?? throw new InvalidOperationException($"{texture} could not be encoded as {format}.");
        }
    }

    /// <summary>
    /// Takes over the codec: the caller gets it back to dispose of, or it is disposed of here
    /// before the throw.
    /// </summary>
    private static SKCodec Open(SKCodec? codec, string name)
    {
        if (codec == null)
            throw new InvalidDataException($"\"{name}\" is not a picture.");

        var (width, height) = (codec.Info.Width, codec.Info.Height);
        if (width <= Texture.MaxSize && height <= Texture.MaxSize)
            return codec;

        codec.Dispose();
        throw new InvalidDataException($"\"{name}\" is too large: {width} x {height} pixels.");
    }

    /// <summary>
    /// The span must hold the whole layout, since the codec writes through a bare pointer. Anything
    /// but Success throws, a file that was cut short included.
    /// </summary>
    private static void Read(SKCodec codec, SKImageInfo layout, Span<byte> pixels, string name)
    {
        fixed (byte* target = pixels)
        {
            if (codec.GetPixels(layout, (nint)target) is not SKCodecResult.Success and var result)
                throw new InvalidDataException($"\"{name}\" is damaged: {result}.");
        }
    }

    /// <summary>
    /// A view of the bitmap's own memory, valid only until the bitmap is disposed of.
    /// </summary>
    private static Span<T> PixelsOf<T>(SKBitmap bitmap) where T : unmanaged =>
        new((void*)bitmap.GetPixels(), bitmap.ByteCount / sizeof(T));

    private static SKImageInfo Layout(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);

    /// <summary>
    /// Swaps rows from the outside in. At height 5, rows 0 and 4 and rows 1 and 3 change places,
    /// and row 2 stays.
    /// </summary>
    private static void FlipRows(Span<byte> pixels, int height)
    {
        var length = pixels.Length / height;
        var spare = new byte[length];
        for (var y = 0; y < height / 2; y++)
        {
            var upper = pixels.Slice(y * length, length);
            var lower = pixels.Slice((height - 1 - y) * length, length);
            upper.CopyTo(spare);
            lower.CopyTo(upper);
            spare.CopyTo(lower);
        }
    }
}
