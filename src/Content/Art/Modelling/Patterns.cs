/*
 * Gives a spot on a surface its colour. ColourAt divides the coordinates by the surface's size, so
 * that one unit is about one course or board, and hands them to the function of the pattern. That
 * returns a light and a share: the share blends towards the second colour, then the light
 * multiplies the result. Blotches, Foliage and Rock work from the place in the model, the others
 * from the uv.
 */
namespace Content;

/// <summary>Works out the patterns. Each gives a brightness around 1 and the share of the surface's second colour.</summary>
internal static class Patterns
{
    public static Vector3 ColourAt(Surface surface, Vector2 uv, Vector3 position)
    {
        var colour = Surface.ToVector(surface.Colour);
        if (surface.Pattern == Pattern.Plain)
            return colour;

        var (u, v) = (uv.X / surface.Size, uv.Y / surface.Size);
        // Boards are planks with the axes swapped. Earth has no case of its own and takes the last
        // one, as would a newly added pattern.
        var (light, share) = surface.Pattern switch
        {
            Pattern.Stone => Stone(u, v),
            Pattern.Rubble => Rubble(u, v),
            Pattern.Planks => Planks(u, v),
            Pattern.Boards => Planks(v, u),
            Pattern.Logs => Logs(u, v),
            Pattern.Shingles => Shingles(u, v),
            Pattern.Tiles => Tiles(u, v),
            Pattern.Thatch => Thatch(u, v),
            Pattern.Plaster => Blotches(position / surface.Size * 0.5f, 0.12f),
            Pattern.Cloth => (0.92f + 0.16f * Noise.Smooth(u * 2, v * 0.3f), 0),
            Pattern.Stripes => (1, Fraction(u / 2) < 0.5f ? 0 : 1),
            Pattern.Foliage => Foliage(position / surface.Size),
            Pattern.Rock => Rock(position / surface.Size),
            _ => Blotches(position / surface.Size, 0.2f),
        };
        if (surface.Second is { } second)
            colour = Vector3.Lerp(colour, Surface.ToVector(second), share);
        return colour * light;
    }

    private static (float, float) Stone(float u, float v)
    {
        var row = Floor(v);
        u = u / 1.7f + row * 0.5f + Noise.Hash(row, 1) * 0.3f;
        var (column, up) = (Floor(u), v - row);
        // Distance to the nearest edge. Widths were divided by 1.7 above, so multiplying gives
        // joints the same thickness both ways.
        var joint = Math.Min(Math.Min(u - column, column + 1 - u) * 1.7f, Math.Min(up, 1 - up));
        var light = (0.9f + 0.15f * Noise.Hash(column, row) + 0.1f * up) * (0.7f + 0.3f * Noise.Step(0.02f, 0.14f, joint));
        return (light, Square(Noise.Hash(column, row, 2)));
    }

    private static (float, float) Rubble(float u, float v)
    {
        var (nearest, next, chance, _) = Cells(u * 0.75f, v);
        // The two nearest points are equally far on the border between stones, so a small
        // difference marks the joint.
        return ((0.94f + 0.16f * chance - 0.1f * nearest) * (0.72f + 0.28f * Noise.Step(0.02f, 0.18f, next - nearest)),
            Fraction(chance * 7));
    }

    private static (float, float) Planks(float u, float v)
    {
        var board = Floor(u);
        var gap = Noise.Step(0.02f, 0.16f, Math.Min(u - board, board + 1 - u));
        // Grain changes ten times faster across a board than along it. The board's number shifts
        // it, so that it does not run on into the next.
        var fibre = Noise.Smooth(u * 4, v * 0.4f + board * 3);
        return ((0.86f + 0.18f * Noise.Hash(board, 0) + 0.12f * fibre) * (0.66f + 0.34f * gap), Noise.Hash(board, 5));
    }

    private static (float, float) Logs(float u, float v)
    {
        var log = Floor(v);
        // A round profile about 0.56 of the way up. At the lower edge 1 - (0.56 * 1.8)² is about
        // -0.016, so without the Max the root would be NaN.
        var round = MathF.Sqrt(Math.Max(0, 1 - Square((v - log - 0.56f) * 1.8f)));
        return (0.48f + 0.52f * round + 0.14f * Noise.Smooth(u * 0.5f + log * 7, v * 3), Noise.Hash(log, 3));
    }

    private static (float, float) Shingles(float u, float v)
    {
        var row = Floor(v);
        u += row * 0.5f;
        var column = Floor(u);
        var (side, up) = (Math.Abs(u - column - 0.5f) * 2, v - row);
        // The cube bends the lower edge: it starts at 0 in the middle of a shingle and at 0.22 at
        // its sides.
        var lip = Noise.Step(0, 0.14f, up - 0.22f * side * side * side);
        var light = (1.1f - 0.26f * up + 0.14f * (Noise.Hash(column, row) - 0.5f)) * (0.7f + 0.3f * lip);
        return (light * (1 - 0.14f * Noise.Step(0.8f, 1, side)),
            0.6f * Square(Noise.Hash(column, row, 1)) + 0.4f * Noise.Smooth(u / 4, v / 3));
    }

    private static (float, float) Tiles(float u, float v)
    {
        var (column, row) = (Floor(u), Floor(v * 0.7f));
        var round = 1 - Square((u - column - 0.45f) * 1.8f);
        var light = (0.72f + 0.38f * round) * (1.05f - 0.15f * Square(v * 0.7f - row));
        return (light, 0.5f * Noise.Hash(column, row) + 0.5f * Noise.Smooth(u / 4, v / 4));
    }

    private static (float, float) Thatch(float u, float v)
    {
        var straw = Noise.Smooth(u * 3.5f, v * 0.5f);
        var layer = Fraction(v * 0.5f + 0.22f * Noise.Smooth(u * 2.5f, 0, 4));
        return ((0.9f + 0.24f * straw) * (1.06f - 0.28f * layer * layer), Noise.Smooth(u * 0.5f, v * 0.4f, 2));
    }

    private static (float, float) Blotches(Vector3 at, float strength)
    {
        // Mixes Y into both coordinates, so that a face square to any of the three axes still
        // varies in both directions.
        var (x, y) = (at.X + at.Y * 0.37f, at.Z + at.Y * 0.9f);
        var broad = Noise.Smooth(x * 0.6f, y * 0.6f);
        return (1 + strength * (0.5f * broad + 0.5f * Noise.Smooth(x * 2.3f, y * 2.3f, 1) - 0.5f), Noise.Step(0.35f, 0.8f, broad));
    }

    // Leaves are laid out as the tilted view sees them, so that they are not stretched on any side of a crown.
    private static (float, float) Foliage(Vector3 at)
    {
        var up = (at.Y + at.Z) * 0.9f;
        var (nearest, _, chance, above) = Cells(at.X + up * 0.45f, up);
        return (1.04f - 0.2f * above - 0.2f * nearest * nearest + 0.1f * (chance - 0.5f), chance * chance);
    }

    private static (float, float) Rock(Vector3 at)
    {
        var strata = Noise.Smooth((at.X + at.Z) * 0.35f, at.Y * 2.2f + at.X * 0.4f);
        var (light, share) = Blotches(at, 0.16f);
        return (light * (0.9f + 0.16f * Noise.Step(0.35f, 0.55f, strata)), share);
    }

    private static (float Nearest, float Next, float Chance, float Above) Cells(float u, float v)
    {
        // Takes the four cells around the spot: for u = 3.2 columns 2 and 3, for 3.7 columns 3 and
        // 4.
        var (left, bottom) = (Floor(u - 0.5f), Floor(v - 0.5f));
        // No offset exceeds 1.3, so squared distances stay below 3.4 and replace both 9s.
        var (nearest, next, chance, above) = (9f, 9f, 0f, 0f);
        for (var corner = 0; corner < 4; corner++)
        {
            var (x, y) = (left + (corner & 1), bottom + (corner >> 1));
            var hash = Noise.Hash(x, y);
            // One hash places the point: the two factors give separate fractions, and each keeps
            // it between 0.2 and 0.8 of its cell.
            var rise = v - y - 0.2f - 0.6f * Fraction(hash * 61);
            var distance = Square(u - x - 0.2f - 0.6f * Fraction(hash * 523)) + rise * rise;
            if (distance < nearest)
                (next, nearest, chance, above) = (nearest, distance, hash, rise);
            else
                next = Math.Min(next, distance);
        }

        return (MathF.Sqrt(nearest), MathF.Sqrt(next), chance, above);
    }

    /// <summary>
    /// Rounds down before the cast, which alone would turn -0.3 into 0 and merge the cells on
    /// either side of zero.
    /// </summary>
    private static int Floor(float value) => (int)MathF.Floor(value);

    private static float Fraction(float value) => value - MathF.Floor(value);

    private static float Square(float value) => value * value;
}
