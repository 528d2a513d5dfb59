namespace Content;

/// <summary>An indented line of a recipe, as one style reads it.</summary>
internal sealed class HousePart(RecipeLine line, HouseStyle style)
{
    private readonly float[] _numbers = [.. line.Words.Skip(1).Where(IsNumber).Select(word => style.Number(line, word))];

    public RecipeLine Line => line;

    /// <summary>How many numbers follow the name.</summary>
    public int Count => _numbers.Length;

    public float this[int index] => index < Count ? _numbers[index] : throw line.Error($"at least {index + 1} numbers are needed");

    public float Or(int index, float fallback) => index < Count ? _numbers[index] : fallback;

    public Vector3 Point(int index) => new(this[index], this[index + 1], this[index + 2]);

    /// <summary>Three numbers, or one for all three.</summary>
    public Vector3 Radii(int index) => Count > index + 1 ? Point(index) : new(this[index]);

    public Vector2[] Pairs(int index) => [.. _numbers.Skip(index).Chunk(2).Select(pair => new Vector2(pair[0], pair[^1]))];

    /// <summary>What is neither the name nor a number.</summary>
    public IEnumerable<string> Words => line.Words.Skip(1).Where(word => !IsNumber(word));

    public bool Has(string key) => line.Has(key);

    public string Text(string key, string fallback) => style.Pick(line.Text(key, fallback));

    public float Number(string key, float fallback) => line.Has(key) ? style.Number(line, line.Text(key)) : fallback;

    private static bool IsNumber(string word) => char.IsAsciiDigit(word[0]) || word[0] is '-' or '.' or ',';
}
