namespace Client;

/// <summary>
/// What stands on the map, as far as the client knows, and which of it people walk between. What fog or the guide hides does not count, or
/// the land would tell of it.
/// </summary>
internal sealed class Landmarks
{
    private const float FarthestCity = 64, FarthestOther = 20, Square = 32;
    private const int LooksInFrame = 8;

    private readonly Dictionary<string, Landmark> m_byId = [];
    private readonly Dictionary<(int X, int Z), List<Landmark>> m_bySquare = [];
    private readonly List<Landmark> m_cities = [];

    /// <summary>They take turns, and those that have gone are left out.</summary>
    private readonly Queue<Landmark> m_watched = [];

    public Landmark? Find(string id) => m_byId.GetValueOrDefault(id);

    /// <summary>The player's city is told of before its id is known, and then once more.</summary>
    public Landmark Add(string id, Vector2 place, bool isCity)
    {
        if (!m_bySquare.TryGetValue(SquareOf(place), out var beside))
            m_bySquare[SquareOf(place)] = beside = [];
        if (beside.Find(each => each.Place == place) is not { } landmark)
        {
            beside.Add(landmark = new Landmark(place, isCity) { IsSeen = IsOpen(place) });
            m_watched.Enqueue(landmark);
            if (isCity)
                m_cities.Add(landmark);
        }

        return m_byId[id] = landmark;
    }

    public void Remove(string id)
    {
        if (!m_byId.Remove(id, out var landmark))
            return;

        m_bySquare[SquareOf(landmark.Place)].Remove(landmark);
        m_cities.Remove(landmark);
        (landmark.IsSeen, landmark.IsGone) = (false, true);
    }

    public void Clear()
    {
        m_byId.Clear();
        m_bySquare.Clear();
        m_cities.Clear();
        m_watched.Clear();
    }

    /// <summary>Looks at the next few, and gives one over which fog has opened or closed.</summary>
    public Landmark? NextChanged()
    {
        // While a lost link comes back, nothing is known of the fog.
        if (FogOfWar.FogNumber == FogOfWar.MapSize * FogOfWar.MapSize)
            return null;

        for (var left = LooksInFrame; left > 0 && m_watched.TryDequeue(out var landmark);)
        {
            if (landmark.IsGone)
                continue;

            left--;
            m_watched.Enqueue(landmark);
            if (landmark.IsSeen != IsOpen(landmark.Place))
                return landmark;
        }

        return null;
    }

    /// <summary>What is seen within a distance.</summary>
    public IEnumerable<Landmark> Near(Vector2 place, float distance)
    {
        var (first, last) = (SquareOf(place - new Vector2(distance)), SquareOf(place + new Vector2(distance)));
        for (var x = first.X; x <= last.X; x++)
        {
            for (var z = first.Z; z <= last.Z; z++)
            {
                foreach (var each in m_bySquare.GetValueOrDefault((x, z)) ?? [])
                {
                    if (each.IsSeen && Vector2.Distance(each.Place, place) < distance)
                        yield return each;
                }
            }
        }
    }

    /// <summary>The cities whose tracks may change with a landmark.</summary>
    public IEnumerable<Landmark> CitiesNear(Vector2 place) =>
        m_cities.Where(each => each.IsSeen && Vector2.Distance(each.Place, place) < FarthestCity);

    /// <summary>
    /// Two cities are joined unless another is nearer to both than they are to each other; all else is joined to the nearest city. So both
    /// ends of a track always agree.
    /// </summary>
    public IEnumerable<Landmark> JoinedTo(Landmark city)
    {
        var cities = CitiesNear(city.Place).ToArray();
        return cities.Concat(Near(city.Place, FarthestOther).Where(each => !each.IsCity))
            .Where(other => Vector2.Distance(city.Place, other.Place) is var distance && distance > city.Reach + other.Reach
                && !Array.Exists(cities, between => Vector2.Distance(between.Place, other.Place) < distance
                    && (!other.IsCity || Vector2.Distance(between.Place, city.Place) < distance) && between != other && between != city));
    }

    private static (int X, int Z) SquareOf(Vector2 place) => (Mathf.FloorToInt(place.X / Square), Mathf.FloorToInt(place.Y / Square));

    private static bool IsOpen(Vector2 place)
    {
        var (x, y) = PosHelper.WorldPosToTile(place.X, place.Y);
        return FogOfWar.MapSize > 0 && !FogOfWar.HasFogAt(x, y) && (!GuideLimits.StagesMap || IsHome(place));
    }

    private static bool IsHome(Vector2 place) =>
        Vector2.Distance(PosHelper.ServerUnitToClientUnit(Proxy<PlayerProxy>().CastlePos).XZ(), place) < 1;
}
