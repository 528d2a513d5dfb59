// Serves the record schema, which the connection does not carry. Only the expedition's armies read it.
using SprotoType;

namespace Client;

/// <summary>
/// Map objects in the form of the record schema. The server sends none, so only tools and scripts fill this store; the live map is
/// <see cref="LandObjNodeProxy"/>. The lists that it announces are reused.
/// </summary>
public sealed partial class WorldMapObjectProxy : GameProxy
{
    private readonly Dictionary<long, MapObjectInfoEntity> m_byId = [], m_citiesByOwner = [], m_sitesByPoint = [];
    private readonly List<MapObjectInfoEntity> m_objects = [];
    private readonly Queue<Map_ObjectInfo.request> m_dueUpdates = [];
    private readonly Queue<long> m_dueRemovals = [];
    private readonly List<MapObjectChangeData> m_changed = [];
    private readonly List<MapObjectInfoEntity> m_removed = [];
    private Timer? m_drain;

    /// <summary>0 until a record of the player's city has come.</summary>
    public long MyCityId { get; private set; }

    public static int GetGrid(float unit) => PosHelper.ClientUnitToClientGrid(unit);

    public static (int x, int y) GetGrid(Vector3 pos) => PosHelper.ClientUnitToClientGrid(pos);

    public static Vector3 ServerPosToWorldPos(PosInfo pos) => PosHelper.ServerUnitToClientUnit(pos);

    public static (int x, int y) ServerPosToGamePos(PosInfo pos) => PosHelper.ServerUnitToClientPos(pos);

    public static (int x, int y) WorldPosToGamePos(Vector3 pos) => PosHelper.ClientUnitToClientPos(pos);

    public override void OnRegister() => Log.Info(" WorldMapObjectProxy register");

    public override void OnRemove()
    {
        ClearAllMapObject();
        m_dueUpdates.Clear();
        m_dueRemovals.Clear();
        m_drain?.Cancel();
    }

    /// <summary>The store's own list, in the order of arrival.</summary>
    public List<MapObjectInfoEntity> GetWorldMapObjects() => m_objects;

    public List<MapObjectInfoEntity> GetWorldMapObjectCitys() => [.. m_citiesByOwner.Values];

    public MapObjectInfoEntity? GetWorldMapObjectByRid(long rid) => m_citiesByOwner.GetValueOrDefault(rid);

    public MapObjectInfoEntity? GetWorldMapObjectByobjectId(long objectId) => m_byId.GetValueOrDefault(objectId);

    public MapObjectInfoEntity? GetWorldMapObjectByresourcePoint(long pointId) => m_sitesByPoint.GetValueOrDefault(pointId);

    /// <summary>The first that stands exactly there, in client units.</summary>
    public MapObjectInfoEntity? GetWorldMapObjectByPos(long x, long y) =>
        m_objects.Find(entity => entity.objectPos != null && entity.clientPos == new Vector2(x, y));

    /// <summary>Adds it without an index and tells nobody.</summary>
    public void AddWorldObj(MapObjectInfoEntity entity)
    {
        if (m_byId.TryAdd(entity.objectId, entity))
            m_objects.Add(entity);
    }

    /// <summary>Applies it in the next frame, by its list of tags, together with all others.</summary>
    public void UpdateMapObjectSlowly(Map_ObjectInfo.request update)
    {
        m_dueUpdates.Enqueue(update);
        DrainEachFrame();
    }

    public void DelMapObjectSlowly(long objectId)
    {
        m_dueRemovals.Enqueue(objectId);
        DrainEachFrame();
    }

    /// <param name="hasAttrEnum">Apply the fields that the request lists, if it has a list, not those that the record carries.</param>
    /// <returns>Null for a record that is refused.</returns>
    public MapObjectChangeData? UpdateMapObject(Map_ObjectInfo.request update, bool hasAttrEnum = false, bool sendEventImmediately = true)
    {
        if (update.mapObjectInfo is not { } info)
            return null;
        if (info.cityRid == Proxy<PlayerProxy>().Rid)
            MyCityId = info.objectId;

        AddWorldObj(new MapObjectInfoEntity { objectId = info.objectId });
        var entity = m_byId[info.objectId];
        if (hasAttrEnum && update.lstAttrEnum is { } tags)
            MapObjectInfoEntity.updateEntity(entity, info, tags);
        else
            MapObjectInfoEntity.updateEntity(entity, info);
        Index(entity, info);
        if (!IsComplete(entity, info.objectId))
            return null;

        if (info.HasObjectPos)
        {
            (entity.gridX, entity.gridY) = PosHelper.ClientUnitToClientGrid(entity.clientPos);
            entity.rssType = (RssType)entity.objectType;
        }

        Proxy<RssProxy>().UpdateRss(entity);
        var change = new MapObjectChangeData { Entity = entity, MapObjectInfo = info };
        if (sendEventImmediately)
            Announce(CmdConstant.MapObjectChange, m_changed, [change]);
        if (info.HasBeginBurnTime)
            Notify(CmdConstant.CityBeginBurnTimeChange, entity.cityRid);
        if (TroopHelp.IsTroopType((RssType)info.objectType))
            Proxy<TroopProxy>().Create(info);
        return change;
    }

    private static void Announce<T>(string name, List<T> body, IEnumerable<T?> entries)
    {
        body.Clear();
        body.AddRange(entries.OfType<T>());
        if (body.Count > 0)
            AppFacade.GetInstance().SendNotification(name, body);
    }

    private static IEnumerable<T> Taken<T>(Queue<T> queue)
    {
        while (queue.TryDequeue(out var next))
            yield return next;
    }

    private void DrainEachFrame() => m_drain ??= Timer.Start(0, onComplete: null, onUpdate: _ => Drain(), looped: true);

    private void Drain()
    {
        if (m_dueUpdates.Count > 0)
            Announce(CmdConstant.MapObjectChange, m_changed, Taken(m_dueUpdates).Select(update => UpdateMapObject(update, true, false)));
        if (m_dueRemovals.Count > 0)
            Announce(CmdConstant.MapObjectRemove, m_removed, Taken(m_dueRemovals).Select(id => DelMapObject(id, false)));
    }

    /// <summary>The first record wins.</summary>
    private void Index(MapObjectInfoEntity entity, MapObjectInfo info)
    {
        if ((RssType)info.objectType is RssType.Village or RssType.Cave)
            m_sitesByPoint.TryAdd(info.resourcePointId, entity);
        else if ((RssType)info.objectType == RssType.City)
            m_citiesByOwner.TryAdd(info.cityRid, entity);
    }

    /// <summary>A city without a place waits for a later record; an object without a kind is dropped.</summary>
    private bool IsComplete(MapObjectInfoEntity entity, long id)
    {
        if ((RssType)entity.objectType == RssType.City && entity.objectPos == null)
        {
            Log.Error($"{entity.objectType}没有接收到位置 objectId:{id}");
            return false;
        }

        if (entity.objectType != 0)
            return true;

        Log.Warning($"{entity.objectType}错误信息 objectId:{id}");
        m_byId.Remove(id);
        m_objects.Remove(entity);
        return false;
    }
}
