namespace Client;

/// <summary>
/// Finds how people walk from one landmark to another: out between a city's fields, round water, ridges and buildings. Through the pools
/// of a marsh, where they can't go round them, they wade.
/// </summary>
internal sealed class TrackFinder(FarmlandArt art, BlockedGround ground, Pools pools)
{
    /// <summary>How far its middle keeps from water, ridges and buildings.</summary>
    public const float Shoulder = 0.5f;

    private const float Step = 0.7f;
    private const float CityTrack = 0.78f, Footpath = 0.56f;

    /// <summary>After so many steps the sprite begins anew.</summary>
    private const int StepsOfSprite = 4;

    /// <summary>How far to the side the way may lead, as shares of its length. The straightest comes first.</summary>
    private static readonly float[] s_bends = [0.06f, -0.06f, 0.2f, -0.2f, 0.38f, -0.38f];

    /// <summary>No bush may hang over it.</summary>
    private static readonly Vector2[] s_verges = [new(-0.6f, -0.6f), new(0.6f, -0.6f), new(-0.6f, 0.6f), new(0.6f, 0.6f)];

    public Track Find(Landmark from, Landmark to, Landmarks landmarks)
    {
        var (middle, length) = ((from.Place + to.Place) / 2, Vector2.Distance(from.Place, to.Place));
        var inTheWay = landmarks.Near(middle, length).Where(each => each != from && each != to).ToArray();
        var avoided = new HashSet<Landmark>();
        Vector2[]? driest = null;
        var least = int.MaxValue;
        foreach (var bend in s_bends)
        {
            var way = WayBetween(from, to, length, bend);
            if (Array.Exists(way, point => ground.Touches(point, Shoulder)))
                continue;

            var crossed = Array.FindAll(inTheWay,
                each => Array.Exists(way, point => Vector2.Distance(point, each.Place) < each.Reach + Shoulder));
            avoided.UnionWith(crossed);
            if (crossed.Length > 0)
                continue;

            var wet = way.Count(pools.Cover);
            if (wet < least)
                (driest, least) = (way, wet);
            if (wet == 0)
                break;
        }

        return driest == null
            ? new Track([], new Patch(middle), avoided)
            : new Track(driest, Draw(driest, from.IsCity && to.IsCity ? CityTrack : Footpath), avoided);
    }

    private static Vector2[] WayBetween(Landmark from, Landmark to, float length, float bend)
    {
        var (away, aside) = ((to.Place - from.Place) / length, new Vector2(from.Place.Y - to.Place.Y, to.Place.X - from.Place.X) * bend);
        var (gate, otherGate) = (GateTowards(from, away), GateTowards(to, -away));
        var (first, last) = (from.Place + (gate * from.Threshold), to.Place + (otherGate * to.Threshold));
        var reach = length * 0.36f;
        var (second, third) = (first + (gate * reach) + aside, last + (otherGate * reach) + aside);
        var steps = Math.Max(2, (int)(Vector2.Distance(first, last) / Step));
        var way = new Vector2[steps + 1];
        for (var step = 0; step <= steps; step++)
        {
            var (done, left) = ((float)step / steps, 1 - ((float)step / steps));
            way[step] = (left * left * ((left * first) + (3 * done * second))) + (done * done * ((3 * left * third) + (done * last)));
        }

        return way;
    }

    /// <summary>A city's gates are in the middle of its walls, and its fields leave lanes to them.</summary>
    private static Vector2 GateTowards(Landmark landmark, Vector2 away) =>
        landmark.IsCity ? new Vector2(MathF.CopySign(1, away.X), MathF.CopySign(1, away.Y)) / MathF.Sqrt(2) : away;

    private Patch Draw(Vector2[] way, float width)
    {
        var patch = new Patch(way[way.Length / 2]);
        var before = EdgeAt(0, 0);
        for (var index = 1; index < way.Length; index++)
        {
            patch.Lay(art.At(way[index], "track"), before with { Along = (index - 1) % StepsOfSprite / (float)StepsOfSprite },
                before = EdgeAt(index, (((index - 1) % StepsOfSprite) + 1) / (float)StepsOfSprite));
            foreach (var verge in s_verges)
                patch.Squares.Add(Squares.At(way[index] + verge));
        }

        return patch;

        Patch.Edge EdgeAt(int index, float along)
        {
            var ahead = Vector2.Normalize(way[Math.Min(way.Length - 1, index + 1)] - way[Math.Max(0, index - 1)]);
            var aside = new Vector2(-ahead.Y, ahead.X) * (width / 2);
            var opacity = pools.Cover(way[index]) ? 0 : Math.Min(1, Math.Min(index, way.Length - 1 - index) / 2f);
            return new(way[index] + aside, way[index] - aside, along, opacity);
        }
    }
}
