namespace Client;

/// <summary>The trees around the picture of a town: the same groves at every start, leaving the wall and the ways from its gates free.</summary>
internal static class TownWoods
{
    private const int Seed = 11;
    private const int Reach = 52;
    private const float Spacing = 1.5f;
    private const float Clearing = 3;

    private static readonly string[] s_kinds =
        ["city_props[build_51]", "city_props[build_52]", "city_props[build_53]", "city_props[build_54]"];

    public static IEnumerable<TownPlan.Piece> Around(int halfSide)
    {
        var random = new Random(Seed);
        for (var x = (float)-Reach; x < Reach; x += Spacing)
        {
            for (var y = (float)-Reach; y < Reach; y += Spacing)
            {
                var place = new Vector2(x + random.NextSingle() * Spacing, y + random.NextSingle() * Spacing);
                var (chance, kind, size) = (random.NextSingle(), random.NextSingle(), random.NextSingle());
                if (MathF.Abs(x) + MathF.Abs(y) < Reach * 1.3f && chance < Density(place, halfSide))
                    yield return new TownPlan.Piece(KindAt(place, kind), place, 1.05f + size * 0.55f);
            }
        }
    }

    private static float Density(Vector2 place, int halfSide)
    {
        var fromWall = MathF.Max(MathF.Abs(place.X), MathF.Abs(place.Y)) - halfSide;
        var beforeGate = (place.X < 0 && MathF.Abs(place.Y) < Clearing) || (place.Y < 0 && MathF.Abs(place.X) < Clearing);
        if (fromWall < Clearing || beforeGate)
            return 0;

        return Math.Clamp(Waves(place * 0.24f) * 0.7f + fromWall * 0.035f, 0.03f, 0.85f);
    }

    /// <summary>Firs and broad trees keep to their own groves; a few blossom or have turned.</summary>
    private static string KindAt(Vector2 place, float draw) => draw switch
    {
        < 0.05f => s_kinds[2],
        < 0.12f => s_kinds[3],
        _ => s_kinds[Waves(place * 0.13f + Vector2.One) + draw > 0.6f ? 1 : 0],
    };

    private static float Waves(Vector2 at) => (MathF.Sin(at.X + 1.7f * MathF.Sin(at.Y * 0.8f)) + MathF.Sin(at.Y + 1.3f * MathF.Cos(at.X))) / 2;
}
