/*
 * Keeps the map's objects and their labels up to date and gives them colours and scene roots. Ids
 * enter m_queue through AddToCheckList, and LateUpdate lets the queue call TryRefresh, which
 * refreshes the object's city state and its label. Notices take a second path: ListenToObjects
 * binds them to handlers that refresh or remove labels directly. Colours and beacons depend on the
 * holder's alliance and partly on the view level.
 */
using static Client.MapViewLevel;

namespace Client;

// The map's objects and their labels: refreshed a few in each frame, in the colours of their owners.
public sealed partial class GlobalViewLevelMediator
{
    private const string HudLayerPath = "UIRoot/Container/HUDLayer/";

    private readonly RefreshQueue m_queue = new();
    private SceneObject? m_root, m_hudRoot, m_fightHudRoot, m_worldBarHudRoot, m_worldTroopHudRoot;
    /// <summary>
    /// Kept so that LateUpdate does not create a new delegate in each frame.
    /// </summary>
    private Func<long, bool>? m_refresh;

    public SceneObject? GetLodRoot() => Root(ref m_root, "SceneObject/lod3_root");

    public SceneObject? GetHudRoot() => Root(ref m_hudRoot, HudLayerPath + "pl_world");

    public SceneObject? GetFightHudRoot() => Root(ref m_fightHudRoot, HudLayerPath + "pl_fight");

    public SceneObject? GetWorldBarbarianHudRoot() => Root(ref m_worldBarHudRoot, HudLayerPath + "pl_world_barbarian");

    public SceneObject? GetWorldTroopHudRoot() => Root(ref m_worldTroopHudRoot, HudLayerPath + "pl_world_fighttroop");

    /// <summary>From afar the leader of the player's alliance stands out.</summary>
    public Color GetCityColor(long cityRid, long guildId) =>
        cityRid == Proxy<PlayerProxy>().Rid ? RS.green
        : !IsOwnAlliance(guildId) ? RS.white
        : m_viewLevel > Tactical && cityRid == Proxy<AllianceProxy>().GetGuildMasterId() ? RS.purple
        : RS.blue;

    /// <summary>
    /// A guild id of 0 means that nobody holds the place, which gives the last colour.
    /// </summary>
    public Color GetCheckPointColor(long guildId) => ByHolder(guildId, RS.blue, RS.red, RS.white);

    public Color GetHolyLandColor(long guildId) => ByHolder(guildId, RS.blue, RS.red, RS.yellow);

    /// <summary>The beacon over a holy land; empty from near.</summary>
    public string GetHolyLandEffect(long guildId) => m_viewLevel switch
    {
        TacticsToStrategy_2 => ByHolder(guildId, RS.MyHolylandEffect2, RS.OtherHolylandEffect2, RS.normalHolylandEffect2),
        >= Strategic => ByHolder(guildId, RS.MyHolylandEffect1, RS.OtherHolylandEffect1, RS.normalHolylandEffect1),
        _ => "",
    };

    /// <summary>From now on the object is refreshed in its turn, for as long as it exists.</summary>
    public void AddToCheckList(long objectId) => m_queue.Add(objectId);

    public void DoRefreshMapObjAndHud(LandObjDataBase? data)
    {
        if (data == null)
            return;

        RefreshCityObj(data);
        Proxy<TinyHudProxy>().DoRefreshMapObjAndHud(data);
    }

    public void RemoveMapObjLodAndHud(long objectId) => Proxy<TinyHudProxy>().AddIdChangePlayerTroop(objectId);

    public override void LateUpdate()
    {
        var huds = Proxy<TinyHudProxy>();
        // The queue rests in a frame in which the proxy still lists changed ids; the troop refresh
        // and the sorting run regardless.
        if (huds.m_Lst_ID_Changed.Count == 0)
            m_queue.Walk(m_refresh ??= TryRefresh);
        huds.RefreshAllPlayerTroop();
        huds.SortView();
    }

    /// <summary>
    /// Looks the path up again when OrNull yields nothing for the kept object, and stores the
    /// result; a failed search stores null, so the next call tries again.
    /// </summary>
    private static SceneObject? Root(ref SceneObject? known, string path) => known = known.OrNull() ?? Scene.Find(path);

    /// <summary>
    /// Without the test for 0, a place held by nobody would count as the player's own whenever his
    /// own guild id is 0 too.
    /// </summary>
    private static bool IsOwnAlliance(long guildId) => guildId != 0 && guildId == Proxy<AllianceProxy>().GetGuildId();

    private static T ByHolder<T>(long guildId, T own, T other, T nobody) => IsOwnAlliance(guildId) ? own : guildId == 0 ? nobody : other;

    private static void RefreshMarch(LandObjDataBase? march)
    {
        if (march is { objectId: not 0 })
            Proxy<TinyHudProxy>().RefreshTinyHudByData(march);
    }

    private void ListenToObjects()
    {
        On<IEnumerable<long>>(CmdConstant.LandObjHUDUpdate, OnHudUpdate);
        // A body of another type becomes an empty list, so OnRemoved needs no null check.
        OnRaw(CmdConstant.LandObjRemove, note => OnRemoved(note.Body as List<LandObjDataBase> ?? []));
        On<LandObjDataBase>(CmdConstant.ArmyDataLodPopAdd, RefreshMarch);
        On<LandObjDataBase>(CmdConstant.ArmyDataLodPopUpdate, RefreshMarch);
        OnRaw(CmdConstant.ArmyDataLodPopRemove, note =>
        {
            // Hands over the id first, since the delete call below takes none itself.
            RemoveMapObjLodAndHud(note.Body as long? ?? 0);
            Proxy<TinyHudProxy>().DeleteIdChangePlayerTroop();
        });
    }

    /// <summary>
    /// The result tells the queue whether the object is still known; for an unknown id data may be
    /// null, which the refresh accepts.
    /// </summary>
    private bool TryRefresh(long objectId)
    {
        var isKnown = Proxy<LandObjNodeProxy>().TryGetLandObjDataById(objectId, out var data);
        DoRefreshMapObjAndHud(data);
        return isKnown;
    }

    private void OnHudUpdate(IEnumerable<long> ids)
    {
        foreach (var id in ids)
        {
            // Ids without data are skipped and do not enter the queue.
            if (!Proxy<LandObjNodeProxy>().TryGetLandObjDataById(id, out var data))
                continue;

            AddToCheckList(id);
            Proxy<TinyHudProxy>().RefreshTinyHudByData(data);
            if (data is GuildFlagLandObjData flag && flag.gameobject.Exists())
                AllianceSigns.setFlag(flag.gameobject, flag.guildFlagSigns);
        }
    }

    private void OnRemoved(List<LandObjDataBase> removed)
    {
        Proxy<TinyHudProxy>().RemoveByMapEntity(removed);
        foreach (var data in removed)
        {
            // A city may flee from under a visitor, who must get his main screen back: nobody would tell it later.
            RemoveViewCity(data);
            RemoveViewCityTactical(data);
            RemoveViewCityDefault(data);
            // The removed id is queued too; once its data is gone, TryRefresh answers false for
            // it.
            AddToCheckList(data.objectId);
        }
    }
}
