/*
 * Shades a layer pixel by pixel as if it were a raised or sunken piece of material. Draw renders
 * the shape to a mask, has HeightField derive depths and heights from it, and turns the height
 * differences into normals. Shade then makes a colour from the normal, the finish, the grain and
 * the depth, which Draw weights with the mask before putting the picture on the canvas. All
 * buffers cover the same area row by row, so one index means the same pixel in each.
 */
using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Content;

/// <summary>Paints a layer as a lit relief of its material.</summary>
internal sealed class ReliefShader(Layer layer)
{
    /// <summary>
    /// Empty pixels around the shape, so that the slope at its edge has neighbours on all sides.
    /// </summary>
    private const int Margin = 4;

    /// <summary>With the mask and the picture.</summary>
    private const int BytesOfPixel = HeightField.BytesOfPixel + 5;

    private static readonly Vector3 s_halfway = Vector3.Normalize(Colours.Sun + Vector3.UnitZ);
    private static readonly Vector4 s_scorch = new(0.8f, 0.62f, 0.4f, 1);
    private static readonly Vector4 s_glint = new(1, 0.99f, 0.93f, 1);

    private readonly SKRect _bounds = layer.Shape.TightBounds;
    private readonly ToneRamp _near = ToneRamp.Of(layer.Colour);
    private readonly ToneRamp _far = ToneRamp.Of(layer.To);

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Draw(SKCanvas canvas)
    {
        var area = SKRectI.Inflate(SKRectI.Ceiling(_bounds, outwards: true), Margin, Margin);
        var (width, height) = (area.Width, area.Height);
        // The cast makes the whole product a long, so a large area can't overflow an int.
        using var memory = new DrawingMemory((long)width * height * BytesOfPixel);
        using var shape = Mask(area);
        var mask = shape.GetPixelSpan();
        var depths = HeightField.Depths(memory, mask, width, height);
        var heights = HeightField.Heights(memory, depths, width, Math.Abs(layer.Bevel), layer.Finish.IsCut);
        // Half, because the differences below span two pixels. A negative bevel turns the slopes
        // around, and a bevel of 0 leaves the surface flat.
        var rise = 0.5f * Math.Sign(layer.Bevel);
        using var picture = Pictures.Blank(width, height);
        var pixels = picture.GetPixelSpan();
        // Leaves out the first and last row, which have no neighbour above or below.
        for (var i = width; i < mask.Length - width; i++)
        {
            if (mask[i] == 0)
                continue;
            var slope = new Vector2(heights[i - 1] - heights[i + 1], heights[i - width] - heights[i + width]);
            var normal = Vector3.Normalize(new Vector3(slope * rise, 1));
            // Positions are those of the finished picture, not of the mask, so they can be
            // compared with the shape's bounds.
            var colour = Shade(area.Left + i % width, area.Top + i / width, normal, depths[i]);
            // Colour is multiplied by alpha and coverage, and the mask's 0 to 255 also scales it
            // to bytes. The 0.4 rounds, as the cast cuts off fractions: 0.5 under an opaque mask
            // of 128 gives 64.4, stored as 64.
            colour = Vector4.Clamp(colour with { W = 1 }, Vector4.Zero, Vector4.One) * (colour.W * mask[i]) + new Vector4(0.4f);
            pixels[4 * i] = (byte)colour.X;
            pixels[4 * i + 1] = (byte)colour.Y;
            pixels[4 * i + 2] = (byte)colour.Z;
            pixels[4 * i + 3] = (byte)colour.W;
        }

        using var image = SKImage.FromBitmap(picture);
        canvas.DrawImage(image, area.Left, area.Top, SKSamplingOptions.Default);
    }

    private SKBitmap Mask(SKRectI area)
    {
        // Rows are exactly as long as the area is wide, without padding, so that mask indices
        // match the other buffers.
        var mask = new SKBitmap(new SKImageInfo(area.Width, area.Height, SKColorType.Alpha8), area.Width);
        using var canvas = new SKCanvas(mask);
        canvas.Clear();
        canvas.Translate(-area.Left, -area.Top);
        canvas.Fill(layer.Shape, SKColors.White);
        return mask;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private Vector4 Shade(float x, float y, Vector3 normal, float depth)
    {
        var finish = layer.Finish;
        var (across, down) = ((x - _bounds.Left) / _bounds.Width, (y - _bounds.Top) / _bounds.Height);
        var along = 0.8f * down + 0.2f * across;
        // Zero for a level surface, which therefore keeps its own colour apart from sweep, mirror
        // and grain. Slopes towards the sun gain more than those turned away lose.
        var facing = Vector3.Dot(normal, Colours.Sun) - Colours.Sun.Z;
        var light = finish.Relief * facing * (facing > 0 ? 1.5f : 0.72f);
        // The sweep runs from +0.5 at the top left to -0.5 at the bottom right. A sunken shape is
        // lit the other way round, from -0.6 to +0.4.
        light += finish.Sweep * (layer.Bevel < 0 ? along - 0.6f : 0.5f - along) + GrainAt(x, y);
        if (finish.Mirror > 0)
            light += finish.Mirror * MathF.Sin(8 * along + 3 * across + 4 * normal.Y + 2 * normal.X);

        var colour = layer.To == layer.Colour ? _near[light] : Vector4.Lerp(_near[light], _far[light], FadeAt(across, down));
        if (finish.Grain == Grain.Fibre)
            colour *= Vector4.Lerp(Vector4.One, s_scorch, 0.13f * Noise.Step(0.4f, 1, Stain(x, y, 40)));
        // Squaring makes the burn fall off quickly: halfway in, a quarter of its strength is left.
        // A Burn of 0 never passes the test for a depth of 0 or more, so nothing is divided by it.
        if (depth < layer.Burn)
        {
            var nearness = 1 - depth / layer.Burn;
            var strength = nearness * nearness * (0.5f + 0.3f * Stain(x, y, 22));
            colour *= Vector4.Lerp(Vector4.One, s_scorch, strength);
        }

        var glint = Vector3.Dot(normal, s_halfway);
        // Below 0.92 the power is under 0.003, too faint to be worth working out.
        return glint < 0.92f ? colour : Vector4.Lerp(colour, s_glint, finish.Gloss * MathF.Pow(glint, 70));
    }

    /// <summary>
    /// The share of To in the colour. Out is measured from a point slightly above the middle.
    /// </summary>
    private float FadeAt(float across, float down) => layer.Fade switch
    {
        Fade.Down => Noise.Step(0, 1, down),
        Fade.Across => Noise.Step(0, 1, across),
        Fade.Sides => Noise.Step(0.15f, 0.5f, Math.Abs(across - 0.5f)),
        _ => Noise.Step(0, 0.62f, new Vector2(across - 0.5f, down - 0.44f).Length()),
    };

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private float GrainAt(float x, float y)
    {
        // Around a frame, a point 5 from the left and 40 from the top is nearest to an upright
        // side. Swapping x and y there lets the grains below be written for one direction.
        var isUpright = layer.Run == GrainRun.Down || layer.Run == GrainRun.Around &&
            Math.Min(x - _bounds.Left, _bounds.Right - x) < Math.Min(y - _bounds.Top, _bounds.Bottom - y);
        (x, y) = isUpright ? (y / layer.Scale, x / layer.Scale) : (x / layer.Scale, y / layer.Scale);
        return layer.Finish.Grain switch
        {
            Grain.Brush => 0.1f * Signed(x / 7, y / 4, 1),
            Grain.Wood => WoodAt(x, y + 5 * Signed(x / 45, y / 14, 2)),
            Grain.Fibre => 0.02f * Signed(x / 5, y / 4, 6) + 0.055f * Signed(x / 2.2f, y * 1.3f, 7),
            Grain.Speckle => 0.2f * Signed(x / 8, y / 8, 8) + 0.12f * Signed(x / 2, y / 2, 9),
            Grain.Weave => 0.09f * Signed(x / 20, y / 30, 10) + 0.06f * (Signed(x / 4, y * 1.2f, 11) + Signed(x * 1.2f, y / 4, 12)),
            _ => 0,
        };
    }

    private float Stain(float x, float y, float size) => Noise.Fractal(x / layer.Scale / size, y / layer.Scale / size, 3);

    /// <summary>
    /// The larger divisor stretches the noise along x: streaks of 60 by 3.2 units, with finer ones
    /// on top.
    /// </summary>
    private static float WoodAt(float x, float y) => 0.26f * Signed(x / 60, y / 3.2f, 3) + 0.2f * Signed(x / 18, y * 1.1f, 4);

    /// <summary>
    /// Centres noise of 0 to 1 on zero, so that grain lightens as much as it darkens.
    /// </summary>
    private static float Signed(float x, float y, int seed) => Noise.Smooth(x, y, seed) - 0.5f;
}
