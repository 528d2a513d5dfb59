namespace Content;

/// <summary>Brings sounds to a common loudness as the ear judges it, and keeps their peaks below full scale.</summary>
internal static class Loudness
{
    public const float Ceiling = 0.89f;

    private const float Knee = 0.6f;

    /// <summary>The ear judges a short sound by its loudest fifth of a second.</summary>
    private const int Moment = Track.Rate / 5;

    /// <summary>The loudness in dB below full scale: of the whole for a loop, else of the loudest moment.</summary>
    public static float Measure(Track track, bool isLoop)
    {
        var window = isLoop ? track.Frames : Moment;
        var power = new float[track.Frames];
        foreach (var channel in (float[][])[track.Left, track.Right])
        {
            // The ear hears little of the lowest tones and more of the high ones.
            var (bass, treble) = (new Filter(70, 0.5f), new Filter(1500, 0.5f));
            for (var i = 0; i < channel.Length; i++)
            {
                var sample = bass.Pass(channel[i]).High;
                sample += treble.Pass(sample).High * 0.6f;
                power[i] += sample * sample / 2;
            }
        }

        var (sum, most) = (0.0, 0.0);
        for (var i = 0; i < power.Length; i++)
            most = Math.Max(most, sum += power[i] - (i >= window ? power[i - window] : 0));
        return 10 * (float)Math.Log10(most / window);
    }

    public static void Match(Track track, float level, bool isLoop)
    {
        var gain = MathF.Pow(10, (level - Measure(track, isLoop)) / 20);
        foreach (var channel in (float[][])[track.Left, track.Right])
        {
            for (var i = 0; i < channel.Length; i++)
                channel[i] = Soften(channel[i] * gain);
        }
    }

    /// <summary>Leaves a sample alone below the knee and bends it towards the ceiling above.</summary>
    private static float Soften(float sample) => MathF.Abs(sample) <= Knee
        ? sample
        : MathF.CopySign(Knee + ((Ceiling - Knee) * MathF.Tanh((MathF.Abs(sample) - Knee) / (Ceiling - Knee))), sample);
}
