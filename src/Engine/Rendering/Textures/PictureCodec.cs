using SkiaSharp;

namespace Engine;

/// <summary>Turns picture files into textures and back. Files run from the top, textures from the bottom.</summary>
internal static unsafe class PictureCodec
{
    public static Texture Decode(ReadOnlySpan<byte> file, string name)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException($"\"{name}\" is not a picture.");
        var (width, height) = (codec.Info.Width, codec.Info.Height);
        if (width > Texture.MaxSize || height > Texture.MaxSize)
            throw new InvalidDataException($"\"{name}\" is too large: {width} x {height} pixels.");

        var texture = new Texture(width, height) { Name = name };
        var pixels = texture.EditPixels();
        fixed (byte* target = pixels)
        {
            var result = codec.GetPixels(Layout(width, height), (nint)target);
            if (result != SKCodecResult.Success)
                throw new InvalidDataException($"\"{name}\" is damaged: {result}.");
        }

        FlipRows(pixels, height);
        return texture;
    }

    public static byte[] Encode(Texture texture, SKEncodedImageFormat format, int quality)
    {
        var pixels = new Color32[texture.Width * texture.Height];
        for (var y = 0; y < texture.Height; y++)
        {
            for (var x = 0; x < texture.Width; x++)
                pixels[(texture.Height - 1 - y) * texture.Width + x] = texture.GetPixel(x, y);
        }

        fixed (Color32* source = pixels)
        {
            using var picture = new SKPixmap(Layout(texture.Width, texture.Height), (nint)source);
            using var data = format == SKEncodedImageFormat.Png
                ? picture.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, zLibLevel: 2))
                : picture.Encode(format, quality);
            return data?.ToArray() ?? throw new InvalidOperationException($"{texture} could not be encoded as {format}.");
        }
    }

    private static SKImageInfo Layout(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);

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
