namespace Content;

/// <summary>The heights of a mountain: crests join its summits, spurs run down from them, and the slopes hang between those.</summary>
internal sealed class Massif
{
    private readonly List<(Vector3 From, Vector3 To)> _crests = [];
    private readonly float _steepness;
    private readonly int _seed;

    /// <param name="summits">In order along the main crest.</param>
    /// <param name="steepness">The rise of a flank for each unit across.</param>
    /// <param name="chance">Bends the crests.</param>
    public Massif(IReadOnlyList<Vector3> summits, float steepness, Chance chance)
    {
        (_steepness, _seed) = (steepness, chance.Below(9999));
        foreach (var (from, to) in summits.Zip(summits.Skip(1)))
        {
            var saddle = Vector3.Lerp(from, to, chance.Next(0.4f, 0.6f)) + Flat(chance.InDisc(0.4f));
            AddCrest(from, saddle with { Y = Math.Min(from.Y, to.Y) * chance.Next(0.7f, 0.85f) }, to);
        }

        foreach (var summit in summits)
        {
            var (spurs, first) = (summits.Count == 1 ? 5 : 4, chance.Next(0, MathF.Tau));
            for (var spur = 0; spur < spurs; spur++)
            {
                var (sin, cos) = MathF.SinCos(first + (spur * MathF.Tau / spurs) + chance.Next(-0.4f, 0.4f));
                var run = Flat(new(sin, cos)) * (summit.Y / steepness * chance.Next(1.15f, 1.5f));
                var knee = summit + (run * 0.5f) + Flat(chance.InDisc(0.1f * summit.Y));
                AddCrest(summit, knee with { Y = summit.Y * chance.Next(0.42f, 0.56f) }, (summit + run) with { Y = 0.3f });
            }
        }
    }

    public float HeightAt(Vector2 place)
    {
        var bent = place + (new Vector2(Rough(place, 0.9f, 0), Rough(place, 0.9f, 7)) * 0.7f);
        var height = float.MinValue;
        foreach (var (from, to) in _crests)
        {
            var (start, along) = (new Vector2(from.X, from.Z), new Vector2(to.X - from.X, to.Z - from.Z));
            var share = Math.Clamp(Vector2.Dot(bent - start, along) / along.LengthSquared(), 0, 1);
            var aside = Vector2.Distance(bent, start + (along * share));
            height = Math.Max(height, float.Lerp(from.Y, to.Y, share) - (_steepness * 1.25f * aside));
        }

        // The foot runs out gently.
        const float Skirt = 1.3f;
        return height > Skirt ? height : Skirt * (MathF.Exp((height - Skirt) / Skirt / 1.25f) * 1.25f - 0.25f);
    }

    /// <summary>How far from the middle the mountain meets the ground.</summary>
    public float FootTowards(Vector2 direction)
    {
        var reach = 12f;
        while (reach > 0.1f && HeightAt(direction * reach) < 0)
            reach -= 0.04f;
        return reach;
    }

    private static Vector3 Flat(Vector2 at) => new(at.X, 0, at.Y);

    private float Rough(Vector2 place, float frequency, int seed) =>
        Noise.Fractal((place.X * frequency) + 20, (place.Y * frequency) + 20, 3, _seed + seed) - 0.5f;

    private void AddCrest(Vector3 from, Vector3 through, Vector3 to) => _crests.AddRange((from, through), (through, to));
}
