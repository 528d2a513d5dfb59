namespace Engine;

/// <summary>A point of a curve with its slopes; with an ease, that shapes the way from the key before instead of the slopes.</summary>
public readonly record struct CurveKey(float Time, float Value, float InTangent = 0, float OutTangent = 0, Ease? Ease = null);

/// <summary>A number that depends on another through keys with tangents; beyond the ends it is the end value.</summary>
public sealed class Curve(params IEnumerable<CurveKey> keys)
{
    private readonly CurveKey[] _keys = [.. keys.OrderBy(key => key.Time)];

    public IReadOnlyList<CurveKey> Keys => _keys;

    public static Curve Constant(float value) => new(new CurveKey(0, value));

    public static Curve Linear(float startTime, float startValue, float endTime, float endValue)
    {
        var slope = startTime == endTime ? 0 : (endValue - startValue) / (endTime - startTime);
        return new Curve(new CurveKey(startTime, startValue, 0, slope), new CurveKey(endTime, endValue, slope));
    }

    /// <summary>Reads <c>0: 1, 0.5: 2 outQuad, 1: 0 tangents -4 0</c>; keys without tangents are joined by straight lines.</summary>
    public static Curve Parse(string text)
    {
        if (string.IsNullOrWhiteSpace(text))
            return new Curve();

        var written = KeyText.ParseAll(text);
        var words = Array.ConvertAll(written, key => KeyText.Words(key.Value));
        var values = Array.ConvertAll(words, value => KeyText.Number(value[0]));
        return new Curve(written.Select((key, i) =>
        {
            var (slopeIn, slopeOut) = words[i] switch
            {
                [_] => (SlopeAfter(i - 1), SlopeAfter(i)),
                [_, "tangents", var before, var after] => (KeyText.Number(before), KeyText.Number(after)),
                _ => throw new FormatException($"'{key.Value}' is not a number with an ease or tangents."),
            };
            return new CurveKey(key.Time, values[i], slopeIn, slopeOut, key.Ease == Ease.Linear ? null : key.Ease);
        }));

        float SlopeAfter(int i) =>
            i < 0 || i == values.Length - 1 ? 0 : (values[i + 1] - values[i]) / (written[i + 1].Time - written[i].Time);
    }

    /// <summary>The value at a time; 0 for a curve without keys.</summary>
    public float Evaluate(float time)
    {
        if (_keys.Length == 0)
            return 0;
        if (time <= _keys[0].Time)
            return _keys[0].Value;

        for (var i = 1; i < _keys.Length; i++)
        {
            if (time < _keys[i].Time)
                return Between(_keys[i - 1], _keys[i], time);
        }
        return _keys[^1].Value;
    }

    private static float Between(in CurveKey from, in CurveKey to, float time)
    {
        var span = to.Time - from.Time;
        var t = (time - from.Time) / span;
        var rise = to.Value - from.Value;
        if (to.Ease is { } ease)
            return from.Value + rise * ease.Apply(t);
        if (!float.IsFinite(from.OutTangent + to.InTangent))
            return from.Value;

        // A cubic Hermite segment, as the straight line plus what the slopes add to it.
        var bend = (1 - t) * (from.OutTangent * span - rise) - t * (to.InTangent * span - rise);
        return from.Value + t * rise + t * (1 - t) * bend;
    }
}
