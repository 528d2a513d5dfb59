namespace Content;

/// <summary>Chance that is the same in every build. All results lie between 0 and 1.</summary>
public static class Noise
{
    /// <summary>A seed from a name; <see cref="string.GetHashCode()"/> differs from run to run.</summary>
    public static int Seed(string name) => (int)(name.Aggregate(2166136261, (hash, letter) => (hash ^ letter) * 16777619) >> 1);

    public static float Hash(int x, int y, int seed = 0)
    {
        var hash = (uint)x * 0x8DA6B343 ^ (uint)y * 0xD8163841 ^ (uint)seed * 0xCB1AB31F;
        hash = (hash ^ hash >> 15) * 0x2C1B3C6D;
        hash = (hash ^ hash >> 12) * 0x297A2D39;
        return ((hash ^ hash >> 15) >> 8) / 16777216f;
    }

    /// <summary>Soft blotches about one unit wide. With a period it repeats after that many units, so that tiles join.</summary>
    public static float Smooth(float x, float y, int seed = 0, int period = 0)
    {
        var (left, top) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
        var (across, down) = (Step(0, 1, x - left), Step(0, 1, y - top));
        var (x0, x1, y0, y1) = (Wrap(left, period), Wrap(left + 1, period), Wrap(top, period), Wrap(top + 1, period));
        var upper = float.Lerp(Hash(x0, y0, seed), Hash(x1, y0, seed), across);
        var lower = float.Lerp(Hash(x0, y1, seed), Hash(x1, y1, seed), across);
        return float.Lerp(upper, lower, down);
    }

    /// <summary>Layers of <see cref="Smooth"/>, each twice as fine and half as strong.</summary>
    public static float Fractal(float x, float y, int octaves, int seed = 0, int period = 0)
    {
        var (sum, total) = (0f, 0f);
        for (var octave = 0; octave < octaves; octave++)
        {
            var scale = 1 << octave;
            sum += Smooth(x * scale, y * scale, seed + octave, period * scale) / scale;
            total += 1f / scale;
        }

        return sum / total;
    }

    /// <summary>Eases from 0 at <paramref name="from"/> to 1 at <paramref name="to"/>.</summary>
    public static float Step(float from, float to, float value)
    {
        var share = Math.Clamp((value - from) / (to - from), 0, 1);
        return share * share * (3 - 2 * share);
    }

    private static int Wrap(int cell, int period) => period == 0 ? cell : (cell % period + period) % period;
}
