namespace Client;

/// <summary>What is seen on the map, and which of it people walk between.</summary>
internal sealed class Landmarks
{
    public const float FarthestCity = 64, FarthestOther = 20;

    private const float Square = 32;

    private readonly Dictionary<(int X, int Z), List<Landmark>> m_bySquare = [];
    private readonly HashSet<Landmark> m_cities = [];

    public void Add(Landmark landmark)
    {
        if (!m_bySquare.TryGetValue(SquareOf(landmark.Place), out var beside))
            m_bySquare[SquareOf(landmark.Place)] = beside = [];
        beside.Add(landmark);
        if (landmark.IsCity)
            m_cities.Add(landmark);
    }

    public void Remove(Landmark landmark)
    {
        m_bySquare[SquareOf(landmark.Place)].Remove(landmark);
        m_cities.Remove(landmark);
    }

    public bool HasCity(Landmark city) => m_cities.Contains(city);

    /// <summary>All within a distance.</summary>
    public IEnumerable<Landmark> Near(Vector2 place, float distance)
    {
        var (first, last) = (SquareOf(place - new Vector2(distance)), SquareOf(place + new Vector2(distance)));
        for (var x = first.X; x <= last.X; x++)
        {
            for (var z = first.Z; z <= last.Z; z++)
            {
                foreach (var each in m_bySquare.GetValueOrDefault((x, z)) ?? [])
                {
                    if (Vector2.Distance(each.Place, place) < distance)
                        yield return each;
                }
            }
        }
    }

    public IEnumerable<Landmark> CitiesNear(Vector2 place, float distance) =>
        m_cities.Where(each => Vector2.Distance(each.Place, place) < distance);

    /// <summary>
    /// Two cities are joined unless another is nearer to both than they are to each other. All else is joined to the nearest city if
    /// nothing stands between, or tracks would run side by side. So both ends of a track always agree.
    /// </summary>
    public IEnumerable<Landmark> JoinedTo(Landmark city)
    {
        var cities = CitiesNear(city.Place, FarthestCity).ToArray();
        var others = Near(city.Place, FarthestOther).Where(each => !each.IsCity).ToArray();
        return cities.Where(other => IsApart(other) && !Array.Exists(cities, between => IsBetween(between, other)))
            .Concat(others.Where(other => IsApart(other) && !Array.Exists(others, between => IsBetween(between, other))
                && !Array.Exists(cities, nearer => nearer != city && Vector2.Distance(nearer.Place, other.Place) < DistanceTo(other))));

        float DistanceTo(Landmark other) => Vector2.Distance(city.Place, other.Place);

        bool IsApart(Landmark other) => DistanceTo(other) > city.Reach + other.Reach;

        bool IsBetween(Landmark between, Landmark other) => between != city && between != other
            && DistanceTo(between) < DistanceTo(other) && Vector2.Distance(between.Place, other.Place) < DistanceTo(other);
    }

    private static (int X, int Z) SquareOf(Vector2 place) => (Mathf.FloorToInt(place.X / Square), Mathf.FloorToInt(place.Y / Square));
}
