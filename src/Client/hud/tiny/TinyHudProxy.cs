using System.Diagnostics.CodeAnalysis;
using Engine.UI;

namespace Client;

/// <summary>Keeps the labels and icons of every map object. <see cref="GlobalViewLevelMediator"/> says when to look at them.</summary>
public sealed class TinyHudProxy : GameProxy
{
    /// <summary>The ids whose elements are about to be deleted.</summary>
    public readonly List<long> m_Lst_ID_Changed = [];

    private readonly Dictionary<long, LodPopViewData> m_dic_AllView = [];
    private readonly Dictionary<string, LodPopViewObjectCache> m_caches = [];
    private readonly TinyHudOrder m_order = new();
    private readonly TinyHudRoom m_room = new();

    public override void OnRegister() => Log.Info(" TinyHudProxy register");

    public override void OnRemove()
    {
        Log.Info(" TinyHudProxy remove");
        ClearAllView();
        foreach (var cache in m_caches.Values)
            cache.DestroyAll();
    }

    public void DoRefreshMapObjAndHud(LandObjDataBase entity) => RefreshTinyHudByData(entity);

    public void RefreshTinyHudByData(LandObjDataBase objData)
    {
        if (FilterGuideHudObject(objData.objectId))
            return;

        // What has left the registry comes back as another object.
        if (!m_dic_AllView.TryGetValue(objData.objectId, out var element) || element.dataContent.landObjData != objData)
        {
            if (TinyHudTable.Of(objData.objectType) == null)
                return;

            element = AddElement(new LodPopDataContent(objData));
            CheckOldElementAndDelete(element.dataContent);
            DeleteIdChangePlayerTroop();
        }

        element.RefreshElementView();
    }

    /// <summary>An element that is there keeps its views and takes the new data.</summary>
    public LodPopViewData AddElement(LodPopDataContent objData)
    {
        if (!m_dic_AllView.TryGetValue(objData.objectId, out var element))
            return m_dic_AllView[objData.objectId] = new LodPopViewData(objData, TinyHudTable.Of(objData.objectType) ?? []);

        element.dataContent = objData;
        return element;
    }

    /// <summary>One of the player's marches has come back under a new id: marks the element of the old one.</summary>
    public void CheckOldElementAndDelete(LodPopDataContent dataContent)
    {
        if (!TroopHelp.IsTroopType(dataContent.objectType) || !TinyHudHelper.IsPlayer(dataContent.armyRid))
            return;

        if (m_dic_AllView.Values.Select(element => element.dataContent).FirstOrDefault(other =>
            other.cacheObjectId != dataContent.objectId && SlotOf(other) == SlotOf(dataContent)) is { } old)
            AddIdChangePlayerTroop(old.cacheObjectId);

        static (RssType, long, long, int, int?) SlotOf(LodPopDataContent march) => (march.objectType, march.armyRid, march.armyIndex,
            march.scoutsIndex, (march.landObjData as TransportLandObjData)?.transportIndex);
    }

    public void AddIdChangePlayerTroop(long id) => m_Lst_ID_Changed.Add(id);

    public void DeleteIdChangePlayerTroop()
    {
        foreach (var id in m_Lst_ID_Changed)
            DeleteElement(id);
        m_Lst_ID_Changed.Clear();
    }

    /// <summary>The registry keeps the cities of allies, so one that it gives up is an ally's no longer.</summary>
    public void RemoveByMapEntity(List<LandObjDataBase> delObjs) => delObjs.ForEach(data => DeleteElement(data.objectId));

    public void RemoveMapObjLodAndHud(long id) => DeleteElement(id);

    public void DeleteElement(long mapObjId)
    {
        if (m_dic_AllView.Remove(mapObjId, out var element))
            Dispose(element);
    }

    public void ClearAllView()
    {
        foreach (var element in m_dic_AllView.Values)
            Dispose(element);
        m_dic_AllView.Clear();
    }

    public void ForceRefreshTinyHudByData(long objectId) => m_dic_AllView.GetValueOrDefault(objectId)?.ForceRefreshElementView();

    public void RefreshAllPlayerTroop()
    {
        foreach (var id in Proxy<TroopProxy>().MyTroopList)
            m_dic_AllView.GetValueOrDefault(id)?.RefreshElementView();
    }

    /// <summary>Once a frame: puts what is seen at this level to its object, the nearer labels over the farther, and each into room of its own.</summary>
    public void SortView()
    {
        m_order.Arrange(m_dic_AllView, TinyHudHelper.Level);
        m_room.Arrange(m_dic_AllView, TinyHudHelper.Level);
    }

    /// <summary>The object of its icon, if that is loaded.</summary>
    public SceneObject? GetTinyHudViewObj(long objectId) =>
        m_dic_AllView.GetValueOrDefault(objectId)?.lstViewContent.FirstOrDefault(view => view is TinyHudIcon)?.obj;

    /// <summary>Where the name plates of cities lie on the canvas that may reach a point of it. From afar there are none.</summary>
    public void AddCityNames(List<Rect> found, Vector2 point)
    {
        const float Reach = 300;
        var (projection, level) = (new HudProjection(Common.GetLodDistance()), TinyHudHelper.Level);
        foreach (var element in m_dic_AllView.Values)
        {
            if (element.dataContent.landObjData is CastleLandObjData
                && Array.Find(element.lstViewContent, static view => view is TinyHudCityHud_1 { obj: not null }) is { } name
                && Vector2.DistanceSquared(name.obj!.Rect()!.AnchoredPosition, point) < Reach * Reach && name.config.Holds(level))
                found.Add(name.Extent(projection));
        }
    }

    /// <summary>The mine whose sickle is under a finger, or whatever else has such a sign; 0 if there is none.</summary>
    public long FindBySign(Vector2 screenPoint)
    {
        var (level, camera) = (TinyHudHelper.Level, CoreUtils.uiManager.GetUICamera());
        return level <= MapViewLevel.Tactical
            ? m_dic_AllView.FirstOrDefault(element => Array.Exists(element.Value.lstViewContent, IsHit)).Key
            : 0;

        bool IsHit(LodPopViewContent view) => view.config.uiType == TerrainUIItem.TerrainUIType.RssStatus && view.config.Holds(level)
            && view is { GivesWay: false, obj: { } label } && label.GetChild(0) is { Active: true } sign
            && sign.Rect()!.ContainsScreenPoint(screenPoint, camera);
    }

    public bool ContainArmy(long id) => m_dic_AllView.ContainsKey(id);

    public bool TryGetViewObject(string assetName, [NotNullWhen(true)] out SceneObject? go) =>
        (go = m_caches.GetValueOrDefault(assetName)?.Pop()) != null;

    public void RecycleViewObject(string assetName, SceneObject? go, PopViewType viewType)
    {
        if (go.IsMissing())
            return;

        if (!m_caches.TryGetValue(assetName, out var cache))
            m_caches[assetName] = cache = new LodPopViewObjectCache(assetName, viewType);
        cache.Push(go);
    }

    /// <summary>Whether the guide wants the object without labels and icons.</summary>
    public bool FilterGuideHudObject(long mapObjectID)
        => GuideLimits.StagesMap || GuideFilm3.IsOnStage(mapObjectID);

    private static void Dispose(LodPopViewData element)
    {
        foreach (var view in element.lstViewContent)
            view.DisposeView();
    }
}
