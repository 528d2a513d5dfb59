namespace Content;

/// <summary>A row of numbers that look random and are the same in every build.</summary>
public sealed class Chance(string name)
{
    private readonly int _seed = Noise.Seed(name);
    private int _draws;

    public float Next(float least = 0, float most = 1) => float.Lerp(least, most, Noise.Hash(_draws++, 31, _seed));

    public int Below(int count) => (int)Next(0, count);

    public T Pick<T>(IReadOnlyList<T> choices) => choices[Below(choices.Count)];

    /// <summary>Any point of a disc around the origin, all equally likely.</summary>
    public Vector2 InDisc(float radius)
    {
        var (sin, cos) = MathF.SinCos(Next(0, MathF.Tau));
        return new Vector2(cos, sin) * (radius * MathF.Sqrt(Next()));
    }
}
