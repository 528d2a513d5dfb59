namespace Server;

/// <summary>Hands out places in a square of the map that are dry, level and clear of everything that stands there.</summary>
internal sealed class FreeGround
{
    /// <summary>In thousandths of a client unit, between the middles. A patrol stays out of a city and of its neighbours.</summary>
    public const long FromCity = 8_500, FromOthers = 6_500, FromLandmark = 11_000;

    public const int Attempts = 80;

    /// <summary>In client units: what a patrol needs of dry land, and of land without trees.</summary>
    private const float DryRadius = 4, OpenRadius = 4.5f;

    private readonly Land _land;
    private readonly Random _dice;
    private readonly MapPoint _centre;
    private readonly List<(MapPoint Place, long Distance)> _taken;

    public FreeGround(Turn turn, Random dice, MapPoint centre, long reach)
    {
        (_land, _dice, _centre) = (Land.Of(turn), dice, centre);
        reach += 2 * FromCity;
        _taken = turn.Query<Entity>("select * from entities where MinX between ? and ? and MinY between ? and ?",
                centre.X - reach, centre.X + reach, centre.Y - reach, centre.Y + reach)
            .ConvertAll(entity => (entity.Place, DistanceFrom(Footprints.RadiusOf(turn, entity))));
    }

    /// <summary>A place within so much of the centre; null where there is no room. Forest is taken only for want of open ground.</summary>
    /// <param name="reach">Half the side of the square.</param>
    /// <param name="apart">For a city: the least distance from everything else, of which a quarter has to be free.</param>
    /// <param name="suits">Whether a place will do.</param>
    /// <param name="attempts">More, the fewer places there are that will do.</param>
    public MapPoint? Take(long reach, long apart = 0, Predicate<MapPoint>? suits = null, int attempts = Attempts)
    {
        for (var attempt = 0; attempt < attempts; attempt++)
        {
            var place = new MapPoint(_centre.X + _dice.NextInt64(-reach, reach), _centre.Y + _dice.NextInt64(-reach, reach));
            if (!(apart == 0 ? _land.IsDry(place, DryRadius) : _land.IsFree(place, Math.Max(DryRadius, apart / 4000f))) || suits?.Invoke(place) == false
                || _taken.Exists(other => other.Place.DistanceTo(place) < Math.Max(apart, other.Distance))
                || (attempt < attempts * 3 / 4 && !_land.IsClearing(place, OpenRadius)))
                continue;

            _taken.Add((place, FromOthers));
            return place;
        }

        return null;
    }

    private static long DistanceFrom(int radius) => radius switch { > 3000 => FromLandmark, > 2000 => FromCity, _ => FromOthers };
}
