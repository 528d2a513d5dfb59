namespace Engine;

/// <summary>Sums the voices into stereo samples that never clip.</summary>
internal static class Mixer
{
    public const int Rate = 32000;

    private const float Ceiling = 0.95f;

    /// <summary>How much of its way back to full gain the limiter makes each frame: it recovers in about a quarter of a second.</summary>
    private const float Recovery = 4f / Rate;

    private static readonly List<Voice> s_voices = [];
    private static readonly Lock s_lock = new();
    private static float s_gain = 1;

    public static void Add(Voice voice)
    {
        lock (s_lock)
            s_voices.Add(voice);
    }

    public static void Remove(Voice voice)
    {
        lock (s_lock)
            s_voices.Remove(voice);
    }

    /// <summary>Fills interleaved samples. The sound device calls it on its own thread.</summary>
    public static void Mix(Span<float> output)
    {
        output.Clear();
        lock (s_lock)
        {
            foreach (var voice in s_voices)
                voice.AddTo(output);
        }

        for (var i = 0; i + 1 < output.Length; i += 2)
        {
            var peak = MathF.Max(MathF.Abs(output[i]), MathF.Abs(output[i + 1]));
            s_gain = MathF.Min(s_gain + ((1 - s_gain) * Recovery), Ceiling / MathF.Max(peak, Ceiling));
            output[i] *= s_gain;
            output[i + 1] *= s_gain;
        }
    }
}
