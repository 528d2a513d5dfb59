namespace Client;

/// <summary>
/// What people have made of the land: fields around each city, and worn tracks to its neighbours. A worker lays it out a few times a
/// second, whenever there is news; frames only show what he brings.
/// </summary>
internal sealed class Countryside
{
    private const float WorkSeconds = 0.12f;

    /// <summary>By the zoom, with a margin: half of what the screen shows from corner to corner.</summary>
    private const float WatchedByZoom = 0.03f;

    private readonly TerrainManager m_terrain;
    private readonly Lookout m_lookout = new();

    // All of this is the worker's alone until his task has ended.
    private readonly Surveyor m_surveyor;
    private readonly Growth m_growth;
    private readonly Parcels m_parcels;

    private Task? m_work;
    private Squares m_worked = new();
    private double m_lastWork;

    public Countryside(TerrainManager terrain)
    {
        var art = new FarmlandArt(terrain.Countries);
        var root = new SceneObject("Countryside");
        root.SetParent(terrain.Object);
        m_terrain = terrain;
        m_surveyor = new Surveyor(art, new BlockedGround(Assets.Require<TextAsset>(MapFile.BlockedGround).Bytes),
            new Pools(terrain.Countries), new Woods(terrain));
        m_growth = new Growth(m_parcels = new Parcels(root, art));
    }

    /// <inheritdoc cref="Lookout.Add"/>
    public void Add(string id, Vector2 place, bool isCity, float footprint) => m_lookout.Add(id, place, isCity, footprint);

    /// <summary>Its fields and tracks grow over.</summary>
    public void Remove(string id) => m_lookout.Remove(id);

    public void Clear() => m_lookout.Clear();

    /// <summary>Whether people work or walk there, so that no undergrowth grows.</summary>
    public bool Covers(Vector2 point) => m_worked.Contains(point);

    public void Update()
    {
        m_lookout.FollowFog();
        m_parcels.FollowZoom();
        if (m_work is { IsCompleted: false })
            return;

        if (m_work != null)
            TakeOver();
        else if (!m_parcels.ShowNext() && Time.Now - m_lastWork is var seconds and (< 0 or >= WorkSeconds))
            GoOn((float)seconds);
    }

    private void TakeOver()
    {
        var work = m_work!;
        m_work = null;
        work.GetAwaiter().GetResult();
        m_worked = m_growth.Worked;
        if (!m_growth.Broken.IsEmpty)
            m_terrain.ClearUndergrowth(place => m_growth.Broken.Contains(place.XZ()));
    }

    private void GoOn(float seconds)
    {
        m_lastWork = Time.Now;
        if (m_lookout.HasNews || !m_surveyor.IsDone || !m_growth.IsDone)
            Begin(seconds);
    }

    private void Begin(float seconds)
    {
        var (news, middle) = (m_lookout.TakeNews(), WorldMainCamera.Instance?.viewCenter ?? Vector2.Zero);
        var watched = WatchedByZoom * (LevelDetailManager.Instance?.GetLodDistance() ?? 0);
        m_work = Workers.Watch(Task.Run(() => Work(news, seconds, place => Vector2.Distance(place, middle) < watched)));
    }

    private void Work(List<News> news, float seconds, Func<Vector2, bool> isWatched)
    {
        news.ForEach(m_surveyor.Take);
        if (!m_surveyor.IsDone)
            m_surveyor.LayOut();
        m_growth.Follow(m_surveyor.Patches);
        if (m_growth.Grow(seconds, isWatched))
            m_surveyor.Forget();
        m_parcels.Write();
    }
}
