namespace Content;

/// <summary>The echo of a hall: eight delay lines that feed each other and grow duller on each round.</summary>
internal static class Room
{
    private const float Seconds = 2.2f;

    // Primes, so that no two echoes fall together.
    private static readonly int[] s_delays = [907, 1153, 1399, 1637, 1913, 2179, 2441, 2753];

    /// <param name="track">Gets its echo added.</param>
    /// <param name="amount">From 0 (dry) to about 0.6 (a cathedral).</param>
    public static void Add(Track track, float amount)
    {
        if (amount <= 0)
            return;

        var lines = Array.ConvertAll(s_delays, delay => new float[delay]);
        var gains = Array.ConvertAll(s_delays, delay => MathF.Pow(0.001f, delay / (Seconds * Track.Rate)));
        var heard = new float[lines.Length];
        for (var i = 0; i < track.Frames; i++)
        {
            var sum = 0f;
            for (var n = 0; n < lines.Length; n++)
                sum += heard[n] = float.Lerp(heard[n], lines[n][i % lines[n].Length] * gains[n], 0.6f);

            // A reflection about the mean spreads each line over all others and keeps the energy; the tiny offset keeps denormals away.
            for (var n = 0; n < lines.Length; n++)
                lines[n][i % lines[n].Length] =
                    heard[n] - (sum * 2 / lines.Length) + (n % 2 == 0 ? track.Left[i] : track.Right[i]) + 1e-12f;
            track.Left[i] += (heard[0] - heard[3] + heard[5] - heard[6]) * amount * 0.5f;
            track.Right[i] += (heard[1] - heard[2] + heard[4] - heard[7]) * amount * 0.5f;
        }
    }
}
