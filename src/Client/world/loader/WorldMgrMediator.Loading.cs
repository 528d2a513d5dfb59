/*
 * Takes an entity from its announcement to a scene object, and takes that object away again.
 * AddMapObject books and queues it, InternalUpdateMapObject starts the load once it is visible,
 * and OnLoadMapObj receives the object and hands it to SetUp. LoadStatus ties these steps
 * together: only None may start a load, Loading bars a second one, and Removed makes a late
 * arrival be destroyed. RemoveMapObject undoes the bookkeeping at once, while the object itself
 * may stay until it has faded.
 */
using static Client.RssType;

namespace Client;

// From an entity that has been announced to its scene object, and back.
public sealed partial class WorldMgrMediator
{
    /// <summary>
    /// Both delays run from the removal, so the fade has 1.2 of the 2 before the object is
    /// destroyed.
    /// </summary>
    private const float MonsterFadeDelay = 0.8f, MonsterGoneDelay = 2;

    public void AddMapObject(LandObjDataBase data)
    {
        // An entity that is loading, or has its object already, is not booked or queued a second
        // time.
        if (data.LoadStatus != LandObjLoadStatus.None || data.gameobject.Exists())
            return;

        MapObjectBooks.Enter(data);
        m_queue.Add(data);
    }

    public void RemoveMapObject(LandObjDataBase data)
    {
        // Marches and cities are taken away by those who have built them.
        if (data.gameobject.OrNull() is { } shown && !TroopHelp.IsTroopType(data.objectType) && data is not CastleLandObjData)
            FadeAway(data, shown);
        // These steps do not wait for the fade: effects, queue, books and music let go of the
        // entity while its object may still be seen.
        m_effects.RemoveByObjectId(data.objectId);
        m_queue.Remove(data.objectId);
        MapObjectBooks.Leave(data);
        m_music.Remove(data);
    }

    /// <summary>
    /// The way out depends on what the object carries: a formation fades and goes after fixed
    /// delays, a level-of-detail fader sets its own time, and anything else is destroyed at once.
    /// </summary>
    private static void FadeAway(LandObjDataBase data, SceneObject shown)
    {
        if (shown.Get<MapFormation>() is { } formation)
        {
            // The scene object owns both timers, which ties them to that object and not to the
            // entity.
            Timer.Start(MonsterFadeDelay, () => Troop.FadeOut_S(formation), owner: shown);
            Timer.Start(MonsterGoneDelay, () => RemoveMonster(data), owner: shown);
        }
        else if (shown.Get<LevelDetailDeposit>() is { } fader)
        {
            fader.FadeOut();
            Timer.Start(fader.m_fade_out_time, () => LandObjNodeProxy.DestroySceneObject(data), owner: shown);
        }
        else
        {
            LandObjNodeProxy.DestroySceneObject(data);
        }
    }

    private static void RemoveMonster(LandObjDataBase data)
    {
        if (DebugLogSetting.WorldObjDebug)
            CoreUtils.logService.Record("RemoveMapObject {0} {1}", data.objectId, data.gameobject?.GetHashCode());
        // The entity's text display is told to stop before the object is destroyed.
        Notify(CmdConstant.MapStopShottTextHud, data.objectId);
        LandObjNodeProxy.DestroySceneObject(data);
    }

    private static void ShowBattle(LandObjDataBase data)
    {
        // Called when the object has just been set up, so that an entity already in battle shows
        // it from the start.
        if (data is ArmedLandObjData { IsBattle: true })
            EntitySync.ChangeState(data.objectId, (long)ArmyStatus.BATTLEING);
    }

    /// <summary>False if the object has to be looked at again.</summary>
    private bool InternalUpdateMapObject(LandObjDataBase data)
    {
        // A load that has begun also gives false, as does an entity out of sight.
        if (data.LoadStatus != LandObjLoadStatus.None || !IsLandObjecttVisible(data))
            return false;

        // A scout in a cave or at work gets no object but still counts as settled, so it is not
        // looked at again.
        if (data is not (ScoutLandObjData { IsInCave: true } or ScoutLandObjData { IsInScoutWorking: true }))
            InstantiateMapObject(data);
        return true;
    }

    private bool IsLandObjecttVisible(LandObjDataBase data)
    {
        // For troops the camera's level comes first: above level 1 even the player's own are
        // hidden. Below that, own troops and those of the expedition are visible wherever they
        // are, without a test of grid or fog.
        if (TroopHelp.IsTroopType(data.objectType))
        {
            if (LevelDetailCamera.instance?.GetCurrentLodLevel() > 1)
                return false;
            if (TroopDataHelp.IsPlayerTroopObject(data) || SummonerTroopMgr.Instance.ExpeditionTroop.GetArmyData(data.objectId) != null)
                return true;
        }

        // While the guide shields the map, its own objects alone pass; grid, view level and fog
        // are not asked.
        if (GuideProxy.IsGuidingShieldMapObject)
            return GuideProxy.IsGuide(data);

        // The server tells no places between the ends of a path.
        var place = (data as MovingLandObjData)?.GetMovePos() ?? data.objectPos;
        // The place is flat, so its Y is the Z of the world in the fog test.
        return m_grid.Contains(PosHelper.ClientUnitToClientGrid(place)) && ViewLevel <= MapViewLevel.Tactical
            && !Global<FogSystemMediator>().HasFogAtWorldPos(place.X, place.Y);
    }

    private void InstantiateMapObject(LandObjDataBase data)
    {
        // Without a prefab name the status stays None and no load begins, yet the caller reports
        // the entity as settled. A new AddMapObject can queue it again.
        if (data.PrefabName.Value is not { Length: > 0 } template)
            return;

        // Set before the request, so that another look at the entity meanwhile cannot start a
        // second load.
        data.LoadStatus = LandObjLoadStatus.Loading;
        // The place on the screen chooses how the service makes the object; both ways end in
        // OnLoadMapObj, where the entity may have changed in the meantime.
        if (Common.IsInViewPort2DS(null, data.objectPos.X, data.objectPos.Y))
            CoreUtils.assetService.InstantiateSlowly(template, made => OnLoadMapObj(made, data));
        else
            CoreUtils.assetService.InstantiateOnePerFrame(template, made => OnLoadMapObj(made, data));
    }

    private void OnLoadMapObj(SceneObject made, LandObjDataBase data)
    {
        // The entity went while its object was loading, so the new object has no owner and is
        // destroyed.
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

        // Must come before SetUp, as the label of a resource point, for one, looks for its object
        // through the entity.
        data.gameobject = made;
        // Whatever moves hangs under the troops' root, the rest under the general one.
        var parent = data is MovingLandObjData ? GetTroopsRoot() : GetRoot();
        if (made.Parent != parent)
            made.SetParent(parent);
        made.Position = data.Pos.Value;
        made.Name = LandObjUtil.GetPrefabLogicName(data.objectType, data.objectId);
        SetUp(made, data);
    }

    private void SetUp(SceneObject made, LandObjDataBase data)
    {
        // The first case that fits wins, so a monster does not reach the case for marches. An
        // entity that fits none has just its parent, position and name.
        switch (data)
        {
            case BarbarianLandObjData monster:
                MonsterFormations.InitMonsterObj(made, data);
                MarchSync.ShowOutsideCity(monster);
                break;
            case MovingLandObjData march:
                WorldMapLogicMgr.Instance.TroopMgr?.InitTroopObj(made, data);
                MarchSync.ShowOutsideCity(march);
                break;
            // Fits only while a scout visits the cave. The scout's id is stored before the notice,
            // so that listeners can read it.
            case CaveLandObjData cave when Proxy<ScoutProxy>().GetVisitScoutId(cave.objectId) is not 0 and var scoutId:
                cave.VisitingScoutId = scoutId;
                Notify(CmdConstant.MapCreateVisitCaveHud, cave.objectId);
                break;
            case GuildBuildingLandObjData building:
                AllianceSigns.setFlag(made, building.guildFlagSigns);
                m_effects.UpdateMapObjectEffect(data, MapObjEffectEvent.None);
                ShowBattle(data);
                break;
            case GuildResPointLandObjData point:
                ResourcePointYield.UpdateGuildRssHUD(point);
                break;
            case PassLandObjData pass:
                // A pass is turned by its row; without a row it keeps the angle 0.
                made.LocalAngles = new Vector3(0, pass.passDefine?.rotation ?? 0, 0);
                m_effects.UpdateMapObjectEffect(data, MapObjEffectEvent.None);
                m_music.Add(data);
                ShowBattle(data);
                break;
            case TempleLandObjData:
                m_effects.UpdateMapObjectEffect(data, MapObjEffectEvent.None);
                m_music.Add(data);
                break;
            case BarbarianFortLandObjData:
                m_music.Add(data);
                ShowBattle(data);
                break;
        }
    }
}
