namespace Client;

/// <summary>The trees in the picture of a civilisation's town: the same groves at every start.</summary>
/// <param name="Common">The tree of most groves.</param>
/// <param name="Second">The tree of the others.</param>
/// <param name="Rare">A tree that stands singly among both.</param>
/// <param name="TreeScale">The map's trees are drawn larger than a city's.</param>
internal sealed record TownLand(string Common, string Second, string Rare, float TreeScale = 1)
{
    private const string Broad = "city_props[build_51]", Fir = "city_props[build_52]";
    private const string Blossom = "city_props[build_53]", Autumn = "city_props[build_54]";
    private const int Seed = 11;
    private const int Reach = 44;
    private const float Spacing = 1.4f;

    /// <summary>What trees keep clear of the wall, of roads and of the ways from the gates, in cells.</summary>
    private const float Clearing = 2;

    private const float AroundBuildings = 4.2f;

    public static TownLand Of(int civilisation) => civilisation switch
    {
        201 => new("map_tree_atlas[steppe_tree_2]", "map_tree_atlas[steppe_tree_1]", "map_tree_atlas[steppe_tree_3]", 0.21f),
        301 => new(Fir, Blossom, Broad),
        _ => new(Broad, Fir, Autumn),
    };

    public IEnumerable<TownPlan.Piece> Trees(TownPlan plan)
    {
        var random = new Random(Seed);
        var (buildings, roads) = (plan.Buildings().ToList(), plan.Roads().ToList());
        for (var x = (float)-Reach; x < Reach; x += Spacing)
        {
            for (var y = (float)-Reach; y < Reach; y += Spacing)
            {
                var place = new Vector2(x + random.NextSingle() * Spacing, y + random.NextSingle() * Spacing);
                var (chance, kind, size) = (random.NextSingle(), random.NextSingle(), random.NextSingle());
                if (chance < Density(place, plan.HalfSide) && IsClear(place, buildings, AroundBuildings) && IsClear(place, roads, Clearing))
                    yield return new TownPlan.Piece(KindAt(place, kind), place, TreeScale * (0.9f + size * 0.45f));
            }
        }
    }

    private static bool IsClear(Vector2 place, List<TownPlan.Piece> pieces, float distance) =>
        pieces.TrueForAll(piece => Vector2.Distance(piece.Place, place) > distance);

    /// <summary>The woods thicken away from the wall; inside it there are a few trees along the edge.</summary>
    private static float Density(Vector2 place, int halfSide)
    {
        var fromWall = MathF.Max(MathF.Abs(place.X), MathF.Abs(place.Y)) - halfSide;
        var isGateway = (place.X < 0 && MathF.Abs(place.Y) < 2 * Clearing) || (place.Y < 0 && MathF.Abs(place.X) < 2 * Clearing);
        var isOutOfSight = MathF.Abs(place.X + place.Y) > Reach || MathF.Abs(place.X - place.Y) > Reach * 1.5f;
        if (MathF.Abs(fromWall) < Clearing || isGateway || isOutOfSight)
            return 0;

        var grove = Waves(place * 0.3f);
        return fromWall < 0 ? grove * 0.5f + 0.42f + fromWall * 0.06f : Math.Clamp(grove * 0.6f + 0.1f + fromWall * 0.05f, 0.04f, 0.85f);
    }

    private static float Waves(Vector2 at) =>
        (MathF.Sin(at.X + 1.7f * MathF.Sin(at.Y * 0.8f)) + MathF.Sin(at.Y + 1.3f * MathF.Cos(at.X))) / 2;

    private string KindAt(Vector2 place, float draw) => draw < 0.08f ? Rare : Waves(place * 0.16f) + draw > 0.85f ? Second : Common;
}
