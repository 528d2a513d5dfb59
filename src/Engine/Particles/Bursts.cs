namespace Engine;

/// <summary>The moments of an emitter's cycle at which many particles are born at once.</summary>
public sealed class Bursts(params (float Time, int Count)[] bursts)
{
    /// <summary>Reads <c>0: 20, 0.3: 8</c>.</summary>
    public static Bursts Parse(string text) =>
        new(Array.ConvertAll(KeyText.ParseAll(text), key => (key.Time, (int)KeyText.Number(key.Value))));

    /// <summary>How many particles are due from one time up to, but not at, another.</summary>
    public int CountBetween(float from, float to)
    {
        var total = 0;
        foreach (var (time, count) in bursts)
        {
            if (time >= from && time < to)
                total += count;
        }
        return total;
    }
}
