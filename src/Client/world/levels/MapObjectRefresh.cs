namespace Client;

/// <summary>Keeps the map's objects and their labels up to date: a few in each frame, and those that have news at once.</summary>
internal sealed class MapObjectRefresh
{
    private readonly GlobalViewLevelMediator m_levels;
    private readonly CitiesInView m_cities;
    private readonly RefreshQueue m_queue = new();
    private readonly Func<long, bool> m_refresh;

    public MapObjectRefresh(GlobalViewLevelMediator levels, CitiesInView cities) =>
        (m_levels, m_cities, m_refresh) = (levels, cities, TryRefresh);

    public static void OnMarch(LandObjDataBase? march)
    {
        if (march is { objectId: not 0 })
            Proxy<TinyHudProxy>().RefreshTinyHudByData(march);
    }

    public void Add(long objectId) => m_queue.Add(objectId);

    public void Advance()
    {
        var huds = Proxy<TinyHudProxy>();
        if (huds.m_Lst_ID_Changed.Count == 0)
            m_queue.Walk(m_refresh);
        huds.RefreshAllPlayerTroop();
        huds.SortView();
    }

    public void OnHudUpdate(IEnumerable<long> ids)
    {
        foreach (var id in ids)
        {
            if (!Proxy<LandObjNodeProxy>().TryGetLandObjDataById(id, out var data))
                continue;

            Add(id);
            Proxy<TinyHudProxy>().RefreshTinyHudByData(data);
            if (data is GuildFlagLandObjData flag && flag.gameobject.Exists())
                AllianceSigns.setFlag(flag.gameobject, flag.guildFlagSigns);
        }
    }

    public void OnRemoved(List<LandObjDataBase> removed)
    {
        Proxy<TinyHudProxy>().RemoveByMapEntity(removed);
        foreach (var data in removed)
        {
            if (data is CastleLandObjData city && m_levels.IsInSide(city.objectPos.X, city.objectPos.Y))
                m_cities.RiseFrom(city.playerRid);

            // A city may flee from under a visitor, who must get his main screen back: nobody would tell it later.
            m_cities.LeaveNear(data);
            m_cities.LeaveTactical(data);
            m_cities.LeaveInside(data);
            Add(data.objectId);
        }
    }

    private bool TryRefresh(long objectId)
    {
        var isKnown = Proxy<LandObjNodeProxy>().TryGetLandObjDataById(objectId, out var data);
        m_levels.DoRefreshMapObjAndHud(data);
        return isKnown;
    }
}
