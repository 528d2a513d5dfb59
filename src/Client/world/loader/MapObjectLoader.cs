/*
 * Leads an entity from its announcement to a scene object on the map, and back. Add enters it in
 * MapObjectBooks and in the queue, which is given TryLoad to decide whether it can be seen and to
 * start loading. OnLoadMapObj later receives the object, destroys it if it is no longer wanted, or
 * else places it and lets SetUp inform the features for its type. LoadStatus links these steps:
 * None admits an entity, Loading marks a request under way, and Removed tells the callback that
 * the entity has gone.
 */
namespace Client;

/// <summary>From an entity that has been announced to its scene object, and back.</summary>
internal sealed class MapObjectLoader
{
    private readonly WorldMgrMediator m_map;
    private readonly VisibleGrid m_grid;
    private readonly MapObjectQueue m_queue;

    /// <param name="grid">What lies outside it waits.</param>
    public MapObjectLoader(WorldMgrMediator map, VisibleGrid grid) => (m_map, m_grid, m_queue) = (map, grid, new MapObjectQueue(TryLoad));

    public MapMusic Music { get; } = new();

    public MapObjectEffects Effects { get; } = new();

    public void Add(LandObjDataBase data)
    {
        // An entity that is loading or already shown must not enter the books and the queue a
        // second time.
        if (data.LoadStatus != LandObjLoadStatus.None || data.gameobject.Exists())
            return;

        MapObjectBooks.Enter(data);
        m_queue.Add(data);
    }

    public void Remove(LandObjDataBase data)
    {
        // Marches and cities are taken away by those who have built them.
        if (data.gameobject.OrNull() is { } shown && !TroopHelp.IsTroopType(data.objectType) && data is not CastleLandObjData)
            FadeAway(data, shown);
        // The rest goes at once, even if the object itself stays a while to fade.
        Effects.RemoveByObjectId(data.objectId);
        m_queue.Remove(data.objectId);
        MapObjectBooks.Leave(data);
        Music.Remove(data);
    }

    public void Work() => m_queue.Work();

    /// <summary>What could not be seen is looked at again.</summary>
    public void LookAgain() => m_queue.MergeInvisibleMapObjects();

    /// <summary>
    /// Music and MapObjectBooks are not touched here.
    /// </summary>
    public void Clear()
    {
        Effects.Clear();
        m_queue.ClearMapObjectData();
    }

    private static void FadeAway(LandObjDataBase data, SceneObject shown)
    {
        if (shown.Get<MapFormation>() is { } formation)
        {
            MonsterFormations.FadeAway(data, formation);
        }
        else if (shown.Get<LevelDetailDeposit>() is { } fader)
        {
            fader.FadeOut();
            // The object must outlast its fade, so it is destroyed only when the fade's own time
            // is over.
            Timer.Start(fader.m_fade_out_time, () => LandObjNodeProxy.DestroySceneObject(data), owner: shown);
        }
        else
        {
            LandObjNodeProxy.DestroySceneObject(data);
        }
    }

    /// <summary>
    /// For an object that appears in the middle of a battle, whose state would otherwise not show
    /// it.
    /// </summary>
    private static void ShowBattle(LandObjDataBase data)
    {
        if (data is ArmedLandObjData { IsBattle: true })
            EntitySync.ChangeState(data.objectId, (long)ArmyStatus.BATTLEING);
    }

    /// <summary>False if the object has to be looked at again.</summary>
    private bool TryLoad(LandObjDataBase data)
    {
        if (data.LoadStatus != LandObjLoadStatus.None || !IsLandObjecttVisible(data))
            return false;

        // A scout in a cave or at work gets no object, yet counts as dealt with, so the answer is
        // still true.
        if (data is not (ScoutLandObjData { IsInCave: true } or ScoutLandObjData { IsInScoutWorking: true }))
            InstantiateMapObject(data);
        return true;
    }

    private bool IsLandObjecttVisible(LandObjDataBase data)
    {
        if (TroopHelp.IsTroopType(data.objectType))
        {
            // Without a camera the comparison with null is false, and the troop is judged by the
            // rules below.
            if (LevelDetailCamera.instance?.GetCurrentLodLevel() > 1)
                return false;
            // The player's own troops and expedition armies load wherever they are: grid, view
            // level and fog are not asked.
            if (TroopDataHelp.IsPlayerTroopObject(data) || SummonerTroopMgr.Instance.ExpeditionTroop.GetArmyData(data.objectId) != null)
                return true;
        }

        // While the guide stages the map, it alone decides, and place and fog do not count.
        if (GuideLimits.StagesMap)
            return GuideProxy.IsGuide(data);

        // The server tells no places between the ends of a path.
        var place = (data as MovingLandObjData)?.GetMovePos() ?? data.objectPos;
        // All three must hold. The view levels run from near to far, so None and City pass as
        // well, while Strategic and beyond do not.
        return m_grid.Contains(PosHelper.ClientUnitToClientGrid(place))
            && Global<GlobalViewLevelMediator>().GetViewLevel() <= MapViewLevel.Tactical
            && !Global<FogSystemMediator>().HasFogAtWorldPos(place.X, place.Y);
    }

    private void InstantiateMapObject(LandObjDataBase data)
    {
        // Without a template nothing is requested and the status stays None.
        if (data.PrefabName.Value is not { Length: > 0 } template)
            return;

        // Set before the request: if the callback came at once, setting it afterwards would
        // overwrite Loaded.
        data.LoadStatus = LandObjLoadStatus.Loading;
        if (Common.IsInViewPort2DS(null, data.objectPos.X, data.objectPos.Y))
            CoreUtils.assetService.InstantiateSlowly(template, made => OnLoadMapObj(made, data));
        else
            CoreUtils.assetService.InstantiateOnePerFrame(template, made => OnLoadMapObj(made, data));
    }

    private void OnLoadMapObj(SceneObject made, LandObjDataBase data)
    {
        // The entity left the map while its object was loading, so the object is destroyed before
        // anything refers to it.
        if (data.LoadStatus == LandObjLoadStatus.Removed)
        {
            CoreUtils.assetService.Destroy(made);
            return;
        }

        // A march that is rebuilt while it loads gets two objects. The first has been set up, so the second is the one to go.
        data.LoadStatus = LandObjLoadStatus.Loaded;
        if (data.gameobject.Exists() && data.gameobject != made)
        {
            Log.Warning($"OnLoadMapObj gameObject != null {data.objectId} {data.gameobject.GetHashCode()}");
            CoreUtils.assetService.Destroy(made);
            return;
        }

        // A march may have gone into a mine or a building meanwhile.
        if (data is ArmyLandObjData march && MarchSync.IsInside(march))
        {
            CoreUtils.assetService.Destroy(made);
            return;
        }

        // This must come before SetUp, because UpdateMapObjectEffect takes an entity without a
        // scene object for one that has gone and drops its effects.
        data.gameobject = made;
        var parent = data is MovingLandObjData ? m_map.GetTroopsRoot() : m_map.GetRoot();
        if (made.Parent != parent)
            made.SetParent(parent);
        made.Position = data.Pos.Value;
        made.Name = LandObjUtil.GetPrefabLogicName(data.objectType, data.objectId);
        SetUp(made, data);
    }

    private void SetUp(SceneObject made, LandObjDataBase data)
    {
        switch (data)
        {
            case MovingLandObjData march:
                MarchSync.SetUp(made, march);
                break;
            // A cave that no scout visits yields 0, matches no case and needs no further work. The
            // id is kept on the cave because MapObjectBooks.Leave reads it to remove the display.
            case CaveLandObjData cave when Proxy<ScoutProxy>().GetVisitScoutId(cave.objectId) is not 0 and var scoutId:
                cave.VisitingScoutId = scoutId;
                Notify(CmdConstant.MapCreateVisitCaveHud, cave.objectId);
                break;
            case GuildBuildingLandObjData building:
                AllianceSigns.setFlag(made, building.guildFlagSigns);
                Effects.UpdateMapObjectEffect(data, MapObjEffectEvent.None);
                ShowBattle(data);
                break;
            case GuildResPointLandObjData point:
                ResourcePointYield.UpdateGuildRssHUD(point);
                break;
            case PassLandObjData pass:
                // A pass is turned as its definition says, or not at all if it has none.
                made.LocalAngles = new Vector3(0, pass.passDefine?.rotation ?? 0, 0);
                Effects.UpdateMapObjectEffect(data, MapObjEffectEvent.None);
                Music.Add(data);
                ShowBattle(data);
                break;
            case TempleLandObjData:
                Effects.UpdateMapObjectEffect(data, MapObjEffectEvent.None);
                Music.Add(data);
                break;
            case BarbarianFortLandObjData:
                Music.Add(data);
                ShowBattle(data);
                break;
        }
    }
}
