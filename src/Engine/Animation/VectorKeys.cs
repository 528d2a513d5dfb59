namespace Engine;

/// <summary>Keys of up to four numbers each, blended by their eases: the stuff of tracks and gradients.</summary>
internal sealed class VectorKeys
{
    private readonly KeyText[] _keys;
    private readonly Vector4[] _values;

    /// <param name="keys">The keys as written.</param>
    /// <param name="missingZ">The z of a value of two numbers.</param>
    public VectorKeys(KeyText[] keys, float missingZ = 0)
    {
        _keys = keys;
        _values = Array.ConvertAll(keys, key => ParseValue(key.Value, missingZ));
    }

    /// <summary>Whether a value is written as numbers or a colour, and so can be blended.</summary>
    public static bool CanBlend(string value) => value[0] is '#' or '-' or '+' or '.' || (char.IsDigit(value[0]) && !value.Contains('['));

    public Vector4 Evaluate(float time)
    {
        var index = KeyText.IndexAt(_keys, time);
        if (index == _keys.Length - 1)
            return _values[index];

        var from = _keys[index].Time;
        ref readonly var to = ref _keys[index + 1];
        return _values[index] + (_values[index + 1] - _values[index]) * to.Ease.Apply((time - from) / (to.Time - from));
    }

    private static Vector4 ParseValue(string text, float missingZ)
    {
        if (text[0] == '#')
            return Color.Parse(text).ToVector();

        var (numbers, count) = (Vector4.Zero, 0);
        for (var rest = text.AsSpan(); !rest.IsEmpty; count++)
        {
            if (count == 4)
                throw new FormatException($"'{text}' has more than four numbers.");
            var space = rest.IndexOf(' ') is >= 0 and var index ? index : rest.Length;
            numbers[count] = KeyText.Number(rest[..space]);
            rest = rest[Math.Min(space + 1, rest.Length)..];
        }

        return count switch
        {
            1 => new Vector4(numbers.X),
            2 => numbers with { Z = missingZ, W = 1 },
            3 => numbers with { W = 1 },
            _ => numbers,
        };
    }
}
