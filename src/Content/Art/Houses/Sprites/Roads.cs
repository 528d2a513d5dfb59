/*
 * Computes road cells pixel by pixel instead of drawing shapes. Draw maps samples of a pixel onto
 * the grid, where a cell spans -0.5 to 0.5, and averages what ColourAt gives for them. ColourAt
 * asks Inside for the distance to the road's edge and picks a surface by age: Track for 1 and 2,
 * Cobble for 3, Sett for 4 and 5. The patterns depend only on the position within a cell, which
 * lets neighbouring sprites join.
 */
using SkiaSharp;
using static Content.RoadLinks;

namespace Content;

/// <summary>Draws a cell of road. Its stones repeat from cell to cell, so that any shapes join.</summary>
public static class Roads
{
    private const int Width = 112;
    private const int Height = 80;
    private const int Fineness = 3;
    private const float HalfWidth = 0.43f;

    /// <summary>Joined ends reach a little into the next cell, or a hair of grass would show between the two.</summary>
    private const float End = 0.53f;

    /// <summary>
    /// The order is part of the sprite names: SpriteName uses the index plus one, so Up is 1, Left
    /// | Right is 5 and None is 16. All sixteen combinations occur once; moving one renames its
    /// sprite.
    /// </summary>
    private static readonly RoadLinks[] s_shapes =
    [
        Up, Down, Left, Right, Left | Right, Up | Down, Up | Left | Right, Down | Left | Right, Up | Down | Left, Up | Down | Right,
        Up | Left, Down | Right, Down | Left, Up | Right, Up | Down | Left | Right, None,
    ];

    /// <summary>
    /// Indexed by age minus one, so an age outside 1 to 5 throws.
    /// </summary>
    private static readonly SKColor[] s_colours = [.. new uint[] { 0xD2B07A, 0xD0BC94, 0xB4B0A8, 0xDCC8A4, 0xEEE6D2 }.Select(Colours.Rgb)];

    /// <summary>In the order of their numbers, 1 to 16.</summary>
    public static IReadOnlyList<RoadLinks> Shapes => s_shapes;

    /// <summary>A sprite's pixels, counted from its pivot.</summary>
    public static SKRectI Frame => new(-Width / 2, -Height / 2, Width / 2, Height / 2);

    public static string SpriteName(RoadLinks links, int age) => $"build_200_{age}_{Array.IndexOf(s_shapes, links) + 1}";

    public static SKBitmap Draw(RoadLinks links, int age)
    {
        // The steps apply from left to right: the pivot goes to the origin, pixels become cells,
        // then the city's yaw is applied. The y scale is negative because pixel rows run
        // downwards, and the sine undoes the foreshortening of the tilted view.
        var toGrid = Matrix3x2.CreateTranslation(-Width / 2f, -Height / 2f)
            * Matrix3x2.CreateScale(1 / HouseLens.PixelsPerCell,
                -1 / (HouseLens.PixelsPerCell * MathF.Sin(float.DegreesToRadians(Lens.GamePitch))))
            * Matrix3x2.CreateRotation(float.DegreesToRadians(Lens.CityYaw));
        var picture = Pictures.Blank(Width, Height);
        var bytes = picture.GetPixelSpan();
        for (var pixel = 0; pixel < Width * Height; pixel++)
        {
            var sum = Vector4.Zero;
            for (var sample = 0; sample < Fineness * Fineness; sample++)
            {
                // Samples sit in the middle of a 3 by 3 raster: sample 0 is at 0.17, 0.17 of the
                // pixel and sample 4 at its centre.
                var within = new Vector2(sample % Fineness + 0.5f, sample / Fineness + 0.5f) / Fineness;
                var at = Vector2.Transform(new Vector2(pixel % Width, pixel / Width) + within, toGrid);
                // Brightened colours can exceed one. Without the limit, a channel's average could
                // pass 255 and not fit its byte.
                sum += Vector4.Min(ColourAt(at, links, age), Vector4.One);
            }

            for (var channel = 0; channel < 4; channel++)
                bytes[pixel * 4 + channel] = (byte)(sum[channel] * 255 / (Fineness * Fineness));
        }

        return picture;
    }

    private static Vector4 ColourAt(Vector2 at, RoadLinks links, int age)
    {
        if (Math.Max(Math.Abs(at.X), Math.Abs(at.Y)) > End)
            return Vector4.Zero;

        // Measured in cells, positive on the road and negative on the grass.
        var inside = Inside(at, links);
        var colour = Surface.ToVector(s_colours[age - 1]);
        // Noise shifts the distance before Track sees it, which frays the edge of unpaved roads.
        // Paved ones use the exact distance.
        if (age <= 2)
            return Track(at, inside + 0.07f * Repeating(at, 7, 1) + 0.03f * Repeating(at, 17, 3) - 0.085f, colour, isGravel: age == 2);
        // Alpha and colour are scaled together, as the pixels are premultiplied.
        if (inside < 0)
            return new Vector4(Surface.ToVector(Colours.Ink), 1) * (0.45f * Noise.Step(-0.04f, 0, inside));
        if (age == 5 && inside is > 0.09f and < 0.13f)
            return new Vector4(0.86f, 0.68f, 0.3f, 1);
        // From the edge inwards, ages 4 and 5 have a light kerb up to 0.07 and a dark groove up to
        // 0.09. Age 5 adds the gold line up to 0.13, and paving follows.
        if (age > 3 && inside < 0.09f)
            return new Vector4(colour * (inside > 0.07f ? 0.66f : 1.08f), 1);

        var (joint, tone) = age == 3 ? Cobble(at, 5) : Sett(at, age == 4 ? 6 : 4);
        var warmth = new Vector3(1.03f, 0.99f, 0.92f);
        // Multiplying the tone and keeping the fraction draws a second variation from one hash:
        // tone 0.3 gives 0.1. The last factor darkens the joints, where the joint value is small.
        colour *= Vector3.Lerp(Vector3.One, warmth, tone * 7 % 1) * (0.88f + 0.14f * tone)
            * (0.68f + 0.32f * Noise.Step(0.04f, 0.12f, joint));
        return new Vector4(colour, 1);
    }

    /// <summary>Trodden earth between low banks of turf, with a few stones or full of them.</summary>
    private static Vector4 Track(Vector2 at, float inside, Vector3 earth, bool isGravel)
    {
        if (inside < 0)
            return new Vector4(0.27f, 0.24f, 0.1f, 1) * (0.55f * Noise.Step(-0.035f, -0.015f, inside));

        var light = 0.8f + 0.06f * Repeating(at, 4, 2) + 0.05f * Repeating(at, 23, 4) + 0.13f * Noise.Step(0.03f, 0.07f, inside);
        var (gap, chance) = Cobble(at, isGravel ? 6 : 9);
        var edge = isGravel ? 0.16f : 0.42f;
        // The gap grows towards a stone's middle. Above the edge value lies the stone, and the
        // 0.12 below it is a dark rim of earth. Gravel has the lower thresholds, so more and
        // fuller stones show.
        if (chance > (isGravel ? 0.25f : 0.8f) && inside > 0.03f && gap > edge - 0.12f)
            return new Vector4(gap > edge ? new Vector3(0.84f, 0.8f, 0.72f) * (0.85f + 0.2f * (chance * 9 % 1)) : earth * 0.72f, 1);
        return new Vector4(earth * light, 1);
    }

    /// <summary>How far a point lies within the road's edge.</summary>
    private static float Inside(Vector2 at, RoadLinks links)
    {
        const float rounding = 0.3f;
        // Only the links on the point's own side count, so each quarter of the cell is shaped by
        // itself.
        var (alongX, alongZ) = (links.HasFlag(at.X < 0 ? Left : Right), links.HasFlag(at.Y < 0 ? Down : Up));
        var corner = Vector2.Abs(at);
        // With both links the grass is a disc of radius 0.07 around the cell's corner. At (0.5, 0)
        // this gives 0.43, the same as the straight road below, so the two meet without a step.
        if (alongX && alongZ)
            return Vector2.Distance(corner, new(0.5f)) - (0.5f - HalfWidth);
        if (alongX || alongZ)
            return HalfWidth - (alongX ? corner.Y : corner.X);
        // A quarter without links ends in a rounded corner: (0.43, 0) gives 0.3 - 0.3, which is
        // the edge.
        return rounding - Vector2.Max(corner - new Vector2(HalfWidth - rounding), Vector2.Zero).Length();
    }

    private static float Repeating(Vector2 at, int count, int seed) => Noise.Smooth(at.X * count, at.Y * count, seed, count);

    private static (float Joint, float Tone) Cobble(Vector2 at, int count)
    {
        // Adding two whole cells keeps the pattern but makes the coordinates positive, so that the
        // cast rounds down and the remainders below are not negative.
        at = (at + new Vector2(2)) * count;
        var (nearest, next, tone) = (9f, 9f, 0f);
        for (var neighbour = 0; neighbour < 9; neighbour++)
        {
            var (x, y) = ((int)at.X + neighbour % 3 - 1, (int)at.Y + neighbour / 3 - 1);
            // The remainder gives a stone the same hash one cell further on: with a count of 5,
            // columns 7 and 12 both use 2. Middles stay 0.2 away from the borders of their
            // squares.
            var middle = new Vector2(x + 0.2f + 0.6f * Noise.Hash(x % count, y % count),
                y + 0.2f + 0.6f * Noise.Hash(x % count, y % count, 1));
            var distance = Vector2.Distance(at, middle);
            if (distance < nearest)
                (next, nearest, tone) = (nearest, distance, Noise.Hash(x % count, y % count, 2));
            else
                next = Math.Min(next, distance);
        }

        // Zero where two stones are equally near, which is the joint between them.
        return (next - nearest, tone);
    }

    private static (float Joint, float Tone) Sett(Vector2 at, int count)
    {
        at = (at + new Vector2(2)) * count;
        var row = (int)at.Y;
        // Every other row is shifted by half a stone. The count must be even, or the shift would
        // not match in the next cell.
        var along = at.X + row % 2 * 0.5f;
        var (across, up) = (along % 1, at.Y % 1);
        return (Math.Min(Math.Min(across, 1 - across), Math.Min(up, 1 - up)) * 1.3f, Noise.Hash((int)along % count, row % count));
    }
}
