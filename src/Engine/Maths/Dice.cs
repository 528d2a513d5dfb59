namespace Engine;

/// <summary>The game's random numbers. Main thread only, and not for secrets.</summary>
public static class Dice
{
    private static Random s_random = new();

    /// <summary>From 0 to 1, both included.</summary>
    public static float Value => s_random.Next((1 << 24) + 1) / (float)(1 << 24);

    public static Vector2 InsideUnitCircle
    {
        get
        {
            var (sin, cos) = MathF.SinCos(Value * MathF.Tau);
            return new Vector2(cos, sin) * MathF.Sqrt(Value);
        }
    }

    /// <summary>Makes what follows repeatable, for scripts and tests.</summary>
    public static void Seed(int seed) => s_random = new Random(seed);

    /// <summary>The upper end is excluded; an empty range gives the lower.</summary>
    public static int Range(int min, int max) => max <= min ? min : s_random.Next(min, max);

    /// <summary>The upper end is included; an empty range gives the lower.</summary>
    public static float Range(float min, float max) => max <= min ? min : float.Lerp(min, max, Value);
}
