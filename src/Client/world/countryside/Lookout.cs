namespace Client;

/// <summary>
/// Gathers the news of what stands on the map, as far as the client knows. What fog or the guide hides does not count, or the land would
/// tell of it.
/// </summary>
internal sealed class Lookout
{
    private const int LooksInFrame = 8;

    private readonly Dictionary<string, Sight> m_byId = [];
    private readonly Dictionary<Vector2, Sight> m_byPlace = [];

    /// <summary>They take turns, and those that have gone are left out.</summary>
    private readonly Queue<Sight> m_watched = [];

    private List<News> m_news = [];

    public bool HasNews => m_news.Count > 0;

    /// <summary>What is told of twice at one place counts once.</summary>
    public void Add(string id, Vector2 place, bool isCity, float footprint)
    {
        if (m_byId.GetValueOrDefault(id)?.Place == place)
            return;

        Remove(id);
        if (!m_byPlace.TryGetValue(place, out var sight))
        {
            m_byPlace[place] = sight = new Sight(new Landmark(place, isCity, footprint));
            m_watched.Enqueue(sight);
            Look(sight);
        }

        sight.Names++;
        m_byId[id] = sight;
    }

    public void Remove(string id)
    {
        if (!m_byId.Remove(id, out var sight) || --sight.Names > 0)
            return;

        m_byPlace.Remove(sight.Place);
        if (sight.IsSeen)
            m_news.Add(new News(sight.Landmark, News.Kind.Leaves));
    }

    public void Clear()
    {
        foreach (var sight in m_byPlace.Values)
        {
            if (sight.IsSeen)
                m_news.Add(new News(sight.Landmark, News.Kind.IsHidden));
        }

        m_byId.Clear();
        m_byPlace.Clear();
        m_watched.Clear();
    }

    /// <summary>Looks at the next few, whether fog has opened or closed over them.</summary>
    public void FollowFog()
    {
        // While a lost link comes back, nothing is known of the fog.
        if (FogOfWar.FogNumber == FogOfWar.MapSize * FogOfWar.MapSize)
            return;

        for (var left = Math.Min(LooksInFrame, m_watched.Count); left > 0; left--)
        {
            var sight = m_watched.Dequeue();
            if (sight.IsGone)
                continue;

            m_watched.Enqueue(sight);
            Look(sight);
        }
    }

    public List<News> TakeNews()
    {
        var news = m_news;
        m_news = [];
        return news;
    }

    private static bool IsOpen(Vector2 place)
    {
        var (x, y) = PosHelper.WorldPosToTile(place.X, place.Y);
        return FogOfWar.MapSize > 0 && !FogOfWar.HasFogAt(x, y) && (!GuideLimits.StagesMap || IsHome(place));
    }

    private static bool IsHome(Vector2 place) =>
        Vector2.Distance(Proxy<CityBuildingProxy>().RolePos, place) < 1;

    private void Look(Sight sight)
    {
        if (sight.IsSeen == IsOpen(sight.Place))
            return;

        sight.IsSeen = !sight.IsSeen;
        m_news.Add(new News(sight.Landmark, sight.IsSeen ? News.Kind.Appears : News.Kind.IsHidden));
    }

    private sealed class Sight(Landmark landmark)
    {
        public Landmark Landmark => landmark;

        public Vector2 Place => landmark.Place;

        public bool IsSeen { get; set; }

        /// <summary>Under how many ids it is known: what has been built anew has another one before the old one goes.</summary>
        public int Names { get; set; }

        public bool IsGone => Names == 0;
    }
}
