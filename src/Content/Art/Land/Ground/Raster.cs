using System.Runtime.InteropServices;
using SkiaSharp;

namespace Content;

/// <summary>Pictures that are worked out pixel by pixel, and the noise that suits them.</summary>
public static class Raster
{
    /// <summary>A picture from the colour (0 to 1, straight alpha) of each pixel; y runs down.</summary>
    public static SKBitmap Of(int width, int height, Func<int, int, Vector4> colourAt)
    {
        var bitmap = Pictures.Blank(width, height);
        var pixels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        for (var index = 0; index < pixels.Length; index++)
        {
            var colour = Vector4.Clamp(colourAt(index % width, index / width), Vector4.Zero, Vector4.One);
            colour = new Vector4(colour.AsVector3() * colour.W, colour.W) * 255 + new Vector4(0.5f);
            pixels[index] = (uint)colour.X | (uint)colour.Y << 8 | (uint)colour.Z << 16 | (uint)colour.W << 24;
        }

        return bitmap;
    }

    public static SKBitmap Opaque(int side, Func<int, int, Vector3> colourAt) => Of(side, side, (x, y) => new(colourAt(x, y), 1));

    /// <summary>Writes the texture that materials ask for by <paramref name="name"/>, and frees the picture.</summary>
    public static void SaveTexture(string output, string name, SKBitmap picture)
    {
        using (picture)
            Pictures.Save(picture, Path.Combine(output, "textures", $"{name}.png"));
    }

    /// <summary>Like <see cref="Noise.Fractal"/>, but of slopes rather than values, so that no grid shows in it.</summary>
    public static float Swell(float x, float y, int octaves, int seed, int period = 0)
    {
        var sum = 0f;
        for (var octave = 0; octave < octaves; octave++)
        {
            var scale = 1 << octave;
            sum += Slopes(x * scale + 0.37f * octave, y * scale + 0.61f * octave, seed + octave, period * scale) / scale;
        }

        return 0.5f + 0.8f * sum;
    }

    private static float Slopes(float x, float y, int seed, int period)
    {
        var (left, top) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
        var (across, down) = (Ease(x - left), Ease(y - top));
        return float.Lerp(float.Lerp(From(left, top), From(left + 1, top), across),
            float.Lerp(From(left, top + 1), From(left + 1, top + 1), across), down);

        float From(int column, int row)
        {
            var hash = Noise.Hash(Wrap(column), Wrap(row), seed);
            return (2 * hash - 1) * (x - column) + (2 * (hash * 977 % 1) - 1) * (y - row);
        }

        int Wrap(int cell) => period == 0 ? cell : (cell % period + period) % period;

        static float Ease(float share) => share * share * share * (share * (share * 6 - 15) + 10);
    }
}
