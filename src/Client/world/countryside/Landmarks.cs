namespace Client;

/// <summary>
/// What stands on the map, as far as the client knows, and which of it people walk between. What fog or the guide hides does not count, or
/// the land would tell of it.
/// </summary>
internal sealed class Landmarks
{
    private const float FarthestCity = 64, FarthestOther = 20;
    private const int LooksInFrame = 8;

    private readonly Dictionary<string, Landmark> m_byId = [];
    private readonly List<Landmark> m_all = [];
    private int m_nextLook;

    public IEnumerable<Landmark> Seen => m_all.Where(each => each.IsSeen);

    public Landmark? Find(string id) => m_byId.GetValueOrDefault(id);

    /// <summary>The player's city is told of before its id is known, and then once more.</summary>
    public Landmark Add(string id, Vector2 place, bool isCity)
    {
        if (m_all.Find(each => each.Place == place) is not { } landmark)
            m_all.Add(landmark = new Landmark(place, isCity) { IsSeen = IsOpen(place) });
        return m_byId[id] = landmark;
    }

    public void Remove(string id)
    {
        if (!m_byId.Remove(id, out var landmark))
            return;

        m_all.Remove(landmark);
        landmark.IsSeen = false;
    }

    public void Clear()
    {
        m_byId.Clear();
        m_all.Clear();
    }

    /// <summary>Looks at the next few, and gives one over which fog has opened or closed.</summary>
    public Landmark? NextChanged()
    {
        // While a lost link comes back, nothing is known of the fog.
        if (FogOfWar.FogNumber == FogOfWar.MapSize * FogOfWar.MapSize)
            return null;

        for (var left = Math.Min(LooksInFrame, m_all.Count); left > 0; left--)
        {
            var landmark = m_all[m_nextLook = (m_nextLook + 1) % m_all.Count];
            if (landmark.IsSeen != IsOpen(landmark.Place))
                return landmark;
        }

        return null;
    }

    /// <summary>The cities whose tracks may change with a landmark.</summary>
    public IEnumerable<Landmark> CitiesNear(Vector2 place, float distance = FarthestCity) =>
        m_all.Where(each => each is { IsSeen: true, IsCity: true } && Vector2.Distance(each.Place, place) < distance);

    /// <summary>
    /// Two cities are joined unless another is nearer to both than they are to each other; all else is joined to the nearest city. So both
    /// ends of a track always agree.
    /// </summary>
    public IEnumerable<Landmark> JoinedTo(Landmark city)
    {
        var cities = CitiesNear(city.Place).Select(each => each.Place).ToArray();
        return Seen.Where(other => Vector2.Distance(city.Place, other.Place) is var distance
            && distance > city.Reach + other.Reach && distance < (other.IsCity ? FarthestCity : FarthestOther)
            && !Array.Exists(cities, between => Vector2.Distance(between, other.Place) < distance
                && (!other.IsCity || Vector2.Distance(between, city.Place) < distance) && between != other.Place && between != city.Place))
            .DistinctBy(other => other.Place);
    }

    private static bool IsOpen(Vector2 place)
    {
        var (x, y) = PosHelper.WorldPosToTile(place.X, place.Y);
        return FogOfWar.MapSize > 0 && !FogOfWar.HasFogAt(x, y) && (!GuideLimits.StagesMap || IsHome(place));
    }

    private static bool IsHome(Vector2 place) =>
        Vector2.Distance(PosHelper.ServerUnitToClientUnit(Proxy<PlayerProxy>().CastlePos).XZ(), place) < 1;
}
