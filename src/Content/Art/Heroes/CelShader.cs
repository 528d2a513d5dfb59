/*
 * Paints a patch by treating its flat shape as a swollen body. Draw renders the shape into a
 * coverage mask, measures how thick it is, and blurs the mask's gradient at two widths to get a
 * slope for each pixel. Shade turns that slope into a normal and picks among the three tones by
 * its angle to the sun. Mask, slopes and picture are all indexed as y * width + x, so their widths
 * have to agree.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Content;

/// <summary>Swells a flat shape into a body and paints it in three tones, with a cool light on its far rim.</summary>
internal sealed class CelShader(Patch patch)
{
    /// <summary>
    /// The canvas has y running down, so this light comes from the upper left and from the viewer's
    /// side.
    /// </summary>
    private static readonly Vector3 s_sun = Vector3.Normalize(new(-0.62f, -0.5f, 0.6f));
    private static readonly Vector3 s_rim = new(0.62f, 0.8f, 0.95f);

    /// <summary>What the dark band of polished metal takes from its colour.</summary>
    private static readonly Vector3 s_core = new(0.22f, 0.26f, 0.2f);

    private readonly Tones _top = new(patch.Colour, patch.Stuff);
    private readonly Tones _bottom = new(patch.To, patch.Stuff);

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Draw(SKCanvas canvas)
    {
        // The margin leaves an empty rim round the shape, which the comparisons with neighbouring
        // pixels need.
        var area = SKRectI.Inflate(SKRectI.Ceiling(patch.Shape.Bounds, outwards: true), 2, 2);
        var (width, height) = (area.Width, area.Height);
        var mask = Mask(area);
        var thickness = Thickness(mask, width);
        // The blur grows with the shape, so thick bodies curve broadly and thin ones tightly: a
        // thickness of 40 and a roundness of 1 give 21, and 7 for the fine slope.
        var radius = Math.Max(1, (int)MathF.Round(0.52f * thickness * patch.Roundness));
        var (broad, fine) = (Slopes(mask, width, radius), Slopes(mask, width, Math.Max(1, radius / 3)));
        // A small radius has few pixels to change tone in, so its tone borders are widened: at
        // radius 1 the softness is at least 0.3.
        var (softness, rim) = (Math.Max(patch.Stuff.Softness, 0.3f / radius), Noise.Step(8, 22, thickness));

        using var picture = Pictures.Blank(width, height);
        var pixels = MemoryMarshal.Cast<byte, uint>(picture.GetPixelSpan());
        for (var index = 0; index < mask.Length; index++)
        {
            if (mask[index] == 0)
                continue;
            var (y, x) = Math.DivRem(index, width);
            var tones = patch.To == patch.Colour ? _top : Tones.Between(_top, _bottom, Noise.Step(0, height, y));
            // The broad slope carries the form and the fine one sharpens its edge. The weights add
            // up to 1.04, so a slope can be longer than 1, which Shade allows for.
            var slope = broad[index] * 0.78f + fine[index] * 0.26f;
            // Canvas coordinates keep the grain continuous from patch to patch. It changes faster
            // across than down, which makes upright streaks.
            var grain = patch.Stuff.Grain > 0 ? patch.Stuff.Grain * (Noise.Smooth((area.Left + x) / 5f, (area.Top + y) / 16f) - 0.5f) : 0;
            var colour = Shade(tones, slope, grain, softness, rim) * (1.04f - 0.1f * y / height);
            // Colour is multiplied by coverage as well as alpha: a red of 0.5 under a mask of 128
            // is stored as 64 with an alpha of 128. The clamp comes first, because tones and
            // highlights can exceed 1 and would spill into the next byte.
            var value = new Vector4(Vector3.Clamp(colour, Vector3.Zero, Vector3.One), 1) * mask[index];
            pixels[index] = (uint)value.X | (uint)value.Y << 8 | (uint)value.Z << 16 | (uint)value.W << 24;
        }

        using var image = SKImage.FromBitmap(picture);
        canvas.DrawImage(image, area.Left, area.Top, SKSamplingOptions.Default);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private Vector3 Shade(in Tones tones, Vector2 slope, float grain, float softness, float rim)
    {
        // The floor keeps the root real where the slope is 1 or longer.
        var normal = new Vector3(slope, MathF.Sqrt(Math.Max(0.02f, 1 - slope.LengthSquared())));
        var light = Vector3.Dot(normal, s_sun) + grain;
        // The tones change at 0.4 and 0.8. A flat middle has the normal (0, 0, 1) and a light of
        // about 0.6, so without grain it shows its own colour.
        var colour = Vector3.Lerp(tones.Shade, tones.Own, Noise.Step(0.4f - softness, 0.4f + softness, light));
        colour = Vector3.Lerp(colour, tones.Light, Noise.Step(0.8f - softness, 0.8f + softness, light));
        colour *= 0.92f + 0.14f * light;
        // The first step has its limits reversed and fades as light rises, the second fades in
        // from below 0. Their product leaves a dark band at a light of roughly 0 to 0.2.
        if (patch.Stuff.Glint > 0.5f)
            colour *= Vector3.One - s_core * Noise.Step(0.2f + softness, 0.2f - softness, light) * Noise.Step(-0.15f, 0, light);
        colour = Vector3.Lerp(colour, new(1, 0.99f, 0.93f), patch.Stuff.Glint * Noise.Step(0.945f, 0.96f + softness / 2, light));
        // The rim light weakens with dark colours: its factor is 0.45 for black and about 1 for
        // white, where the length is capped at 1.4.
        var glow = Vector3.Lerp(tones.Light, s_rim * (0.45f + 0.4f * Math.Min(1.4f, tones.Own.Length())), 0.42f);
        // Takes effect where the slope points right, away from the sun.
        return Vector3.Lerp(colour, glow, 0.62f * rim * Noise.Step(0.78f, 0.86f, slope.X - 0.1f * slope.Y));
    }

    private byte[] Mask(SKRectI area)
    {
        // A row is exactly as many bytes as it has pixels, with no padding, so that the other
        // methods can index the bytes directly.
        using var mask = new SKBitmap(new SKImageInfo(area.Width, area.Height, SKColorType.Alpha8), area.Width);
        using var canvas = new SKCanvas(mask);
        canvas.Clear();
        canvas.Translate(-area.Left, -area.Top);
        canvas.Fill(patch.Shape, SKColors.White);
        return mask.Bytes;
    }

    /// <summary>Twice the area for each length of edge: the radius of a disc, the width of a strip.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static float Thickness(byte[] mask, int width)
    {
        // The edge starts at 1 so that an empty mask does not divide by zero.
        var (area, edge) = (0d, 1d);
        for (var index = width; index < mask.Length; index++)
        {
            area += mask[index];
            edge += new Vector2(mask[index] - mask[index - 1], mask[index] - mask[index - width]).Length();
        }

        return (float)(2 * area / edge);
    }

    /// <summary>The fall of the blurred mask, which is 1 long at a straight edge and points outwards.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static Vector2[] Slopes(byte[] mask, int width, int radius)
    {
        var (field, spare, height) = (new Vector2[mask.Length], new Vector2[mask.Length], mask.Length / width);
        // Makes up for the blur, whose peak weight is 1 / (2 * radius + 1). A hard straight edge
        // of 255 at radius 10 comes out about 0.98 long.
        var gain = (radius + 0.5f) / 255;
        for (var index = width; index < mask.Length - width; index++)
            field[index] = new Vector2(mask[index - 1] - mask[index + 1], mask[index - width] - mask[index + width]) * gain;

        // A tent filter as two running sums, which run on past the picture's border so that nothing is lost there.
        var line = new Vector2[Math.Max(width, height) + 4 * radius + 2];
        for (var y = 0; y < height; y++)
            Blur(field, spare, y * width, 1, width);
        for (var x = 0; x < width; x++)
            Blur(spare, field, x, width, height);
        return field;

        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        void Blur(Vector2[] from, Vector2[] to, int start, int stride, int count)
        {
            // Each output is the sum of the last span box sums, written 2 * radius steps late to
            // centre it. At radius 1 a lone 9 becomes 1, 2, 3, 2, 1. The two arrays must differ,
            // because values are read again after their place in the target has been written.
            var (span, first, second) = (2 * radius + 1, Vector2.Zero, Vector2.Zero);
            for (var step = 0; step < count + 2 * radius; step++)
            {
                first += step < count ? from[start + step * stride] : default;
                first -= step >= span ? from[start + (step - span) * stride] : default;
                line[step] = first;
                second += first - (step >= span ? line[step - span] : default);
                if (step >= 2 * radius)
                    to[start + (step - 2 * radius) * stride] = second / (span * span);
            }
        }
    }

    private readonly record struct Tones(Vector3 Shade, Vector3 Own, Vector3 Light)
    {
        public Tones(SKColor colour, Stuff stuff) : this(default, new Vector3(colour.Red, colour.Green, colour.Blue) / 255, default)
        {
            // Yellows that only darken turn olive, so they lean towards amber.
            var yellow = Math.Clamp(Math.Min(Own.X, Own.Y) - Own.Z - 0.2f, 0, 0.35f) / 0.35f;
            // Channels lie between 0 and 1, so a power above 1 darkens them and one below 1, as in
            // Light, brightens them.
            Shade = Power(Own, 1.22f) * Vector3.Lerp(stuff.Shade, new(0.88f, 0.68f, 0.5f), yellow);
            Light = Vector3.Lerp(Own, Power(Own, 0.72f) * new Vector3(1.1f, 1.06f, 0.98f) + new Vector3(0.03f, 0.02f, 0), stuff.Light);
        }

        public static Tones Between(in Tones from, in Tones to, float share) => new(
            Vector3.Lerp(from.Shade, to.Shade, share),
            Vector3.Lerp(from.Own, to.Own, share),
            Vector3.Lerp(from.Light, to.Light, share));

        private static Vector3 Power(Vector3 colour, float power) =>
            new(MathF.Pow(colour.X, power), MathF.Pow(colour.Y, power), MathF.Pow(colour.Z, power));
    }
}
