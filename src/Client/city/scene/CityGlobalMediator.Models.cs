/*
 * Gives each building record the scene model it should have, and replaces, moves or removes that
 * model as the record changes. Requests from the first build, from single changes and from a
 * change of age meet in Load, which numbers each one; PutUp then hangs the model under the city
 * root and registers it. A record's LoadingIndex is 0 while nothing loads for it, and a model
 * whose number no longer matches is destroyed on arrival. The handlers further down turn events
 * into these calls and add menus, effects and soldiers. The city root must be set before anything
 * can load.
 */
using Protomsg;
using static Tables.EnumCityBuildingType;

namespace Client;

// The models of the player's buildings: making, replacing and removing them as the records change.
public sealed partial class CityGlobalMediator
{
    /// <summary>
    /// Load holds back CityBuildingDone below this many records, since equal counts alone would
    /// also pass with one model for one record.
    /// </summary>
    private const int FewestBuildings = 3;

    private readonly BuildingLevelLabels m_levelLabels = new();
    private TownCenterGroundPlane? m_buildGroundHelper;
    /// <summary>
    /// The number of the latest load, shared by all buildings. Load raises it before use, so the
    /// first load gets 1 and 0 stays free to mean that nothing is loading.
    /// </summary>
    private long m_loads;

    /// <summary>Gives a record the model that it should have. One that is right already stays.</summary>
    /// <param name="building">The record.</param>
    /// <param name="ready">Does not come if a newer model is asked for meanwhile, or the building or the city goes.</param>
    /// <param name="replace">It is part of a change of age.</param>
    public void CreateCityBuilding(CityBuildingInfo building, Action<SceneObject>? ready = null, bool replace = false) =>
        CreateWithAssetName(City.GetModelIdByType(building.type, building.pos), building, ready, replace);

    public void CreateWithAssetName(string assetName, CityBuildingInfo building, Action<SceneObject>? ready = null, bool replace = false) =>
        Load(assetName, building, replace, model =>
        {
            // Null means that the request was overtaken or the city went, and then ready is not
            // called. CreatePlayerCity goes to Load directly because it has to count those ends
            // too.
            if (model != null)
                ready?.Invoke(model);
        });

    /// <summary>
    /// Setting LoadingIndex to 0 also disowns a model still on its way: it fails the number check
    /// in Load and is destroyed there, instead of standing up for a removed building.
    /// </summary>
    public void RemoveCityBuild(CityBuildingInfo building)
    {
        if (CityBuildingContainer == null)
            return;

        CoreUtils.assetService.Destroy(building.sceneObject.OrNull());
        (building.sceneObject, building.LoadingIndex) = (null, 0);
        City.RemoveBuild(building);
        UpdateBuildGrids();
    }

    public void RefreshBuildingPos(CityBuildingInfo building)
    {
        if (building.sceneObject.OrNull() is not { } model)
            return;

        model.LocalPosition = Layout.ConvertCityObjTileToLocal(building.type, building.pos);
        if (building.type != TownCenter)
            return;

        // From afar it slides to the middle, from where it stands now.
        TerrainCollider.ResetInitLocalPosS(model.Get<TerrainCollider>());
        CityRoots.ForceUpdateScaleS(CityBuildingContainer);
    }

    public List<CityBuildingInfo> GetSpecialBuildingInfos() =>
        [.. City.CityBuildingInfoDic.Values.Where(building => CityBuildingProxy.IsRoad(building.type))];

    /// <summary>The courier station looks different while the merchant is there.</summary>
    public void UpdateMysteryStoreBuilding()
    {
        // A station that is still loading is left alone. Otherwise the model's name is worked out
        // anew, and Load keeps the present model if the name is unchanged.
        if (PlayerProxy.LoadCityFinished && City.GetBuildingInfoByType(CourierStation) is { LoadingIndex: 0 } station)
            CreateCityBuilding(station);
    }

    private static void ShowAgain(long index)
    {
        if (View.IsInCity())
            City.GetBuildObjByID(index)?.SetActive(true);
    }

    /// <summary>Every outcome counts, or a building that fails or goes would keep the loading from its end.</summary>
    private void CreatePlayerCity(Action done)
    {
        // The extra one belongs to the closing Count(null), so loads that end at once cannot reach
        // zero while others are still to be asked for. With 3 buildings it starts at 4: two that
        // end at once leave 2, the closing call leaves 1, and the last model brings 0.
        var (root, awaited) = (CityBuildingContainer, City.CityBuildingInfoDic.Count + 1);
        foreach (var building in City.CityBuildingInfoDic.Values.ToList())
            Load(City.GetModelIdByType(building.type, building.pos), building, replace: false, Count);
        Count(null);

        void Count(SceneObject? model)
        {
            if (--awaited == 0 && root.Exists())
                done();
        }
    }

    /// <summary>The callback always comes; with null if the model was not needed any more.</summary>
    private void Load(string assetName, CityBuildingInfo building, bool replace, Action<SceneObject?> ended)
    {
        if (CityBuildingContainer is not { } root)
            return;
        // The right name alone is not enough: assetName is written when a load begins, so it may
        // belong to a model that is still on its way.
        if (building.assetName == assetName && building.LoadingIndex == 0 && building.sceneObject.Exists())
        {
            ended(building.sceneObject);
            RefreshBuildingPos(building);
            return;
        }

        // Each request keeps its own number. If a building asks with 4 and again with 5 before the
        // first model comes, the model of 4 finds 5 in the record and is destroyed, whereas that
        // of 5 is put up.
        var load = building.LoadingIndex = ++m_loads;
        building.assetName = assetName;
        City.RemoveBuildObject(building.buildingIndex);
        CoreUtils.assetService.InstantiateSlowly(assetName, model =>
        {
            if (load != building.LoadingIndex || root.IsMissing())
            {
                CoreUtils.logService.Info(root.IsMissing() ? "建筑创建失败:主城被销毁" : $"建筑创建失败:创建序号错误 type:{building.type}");
                CoreUtils.assetService.Destroy(model);
                ended(null);
                return;
            }

            PutUp(building, model, root);
            ended(model);
            var (models, records) = (City.BuildObjDic.Count, City.CityBuildingInfoDic.Count);
            // In a change of age only the guard tower's model reports. Otherwise models and
            // records must be equal in number, and this building's level must not be 0; 5 models
            // for 6 records stay silent.
            if (replace ? building.type == GuardTower : models == records && records >= FewestBuildings && building.level != 0)
                Notify(CmdConstant.CityBuildingDone);
        });
    }

    private void PutUp(CityBuildingInfo building, SceneObject model, SceneObject root)
    {
        model.SetParent(root);
        if (building.sceneObject.OrNull() is { } old)
        {
            model.SiblingIndex = old.SiblingIndex;
            CoreUtils.assetService.Destroy(old);
        }

        (building.sceneObject, building.LoadingIndex) = (model, 0);
        (model.Name, model.LocalAngles) = (City.GetBuildingName(building.type, building.buildingIndex), Vector3.Zero);
        // This reads the model from the record and does nothing without one, so the record must
        // already hold the new model.
        RefreshBuildingPos(building);
        City.AddBuild(building, model);
        CityRoots.AddCollider(root, model, building.type);
        if (CityRoots.IsDecoration(building.type))
            m_npcManager?.AddHideSprite(model.Find("sprite")?.Get<SpriteRenderer>());
        else if (building.type == TownCenter)
            TakeGroundOf(model);
        else if (building.type == CityWall)
            TakeWall(model);
    }

    private void TakeGroundOf(SceneObject hall)
    {
        m_buildGroundHelper = hall.GetInChildren<TownCenterGroundPlane>(includeInactive: true);
        if (m_buildGroundHelper == null && !hall.IsMissingAsset)
            CoreUtils.logService.Error("市政厅需要挂上 BuildingGroundHelper");
        ShowGround(IsNear);
    }

    private void TakeWall(SceneObject wall)
    {
        CityRoots.TakeWall(City.MyCityObjData, wall);
        // FlyIn sets LoadCityFinished, so during the first arrival the people wait for
        // FirstInitCityBuildEnd. A wall that is replaced later starts them here.
        if (PlayerProxy.LoadCityFinished && View.IsInCity())
            StartBuilder();
    }

    /// <summary>Also makes the models of buildings that the player has not placed: gifts, and what a refusal brings back.</summary>
    private void OnBuildingsChanged(List<CityBuildingInfo> changed)
    {
        if (CityBuildingContainer == null)
            return;
        if (m_lifted != null && changed.Contains(m_lifted))
            ResetBuildMovePos(false);

        foreach (var building in changed.Where(building => building.IsConfirmed))
        {
            // A building already loading is not asked for again. PutUp places it by the record as
            // it stands when the model comes, so a move made meanwhile is kept.
            if (building.sceneObject.IsMissing() && building.LoadingIndex == 0)
                CreateCityBuilding(building);
            RefreshBuildingPos(building);
        }

        UpdateBuildGrids();
        RefreshUpgradeBoard();
        m_npcManager?.WorkAssignAfterBuildInfoChange(changed);
    }

    private void OnBuildingsDone()
    {
        RefreshUpgradeBoard();
        if (City.MyCityObjData is { fireState: FireState.FIRED })
            CityFires.SetFireState();
    }

    private void OnBuildingStart(long index)
    {
        EndAcceptedPlacement();
        if (City.GetBuildingInfoByindex(index) is not { } building || City.GetBuildObjByID(index) is not { } model)
            return;

        ShowMenu(building, isNewBuild: true);
        if (building.buildingStatus == BuildingStatus.KBuildingStatusNormal && GuideProxy.IsGuideing)
            Timer.Start(0.01, () => Notify(CmdConstant.CityBuildingLevelUP, index), owner: model);
        CityEffects.AddEffect(CityEffects.Dust, model.Position);
        UpdateBuildGrids();
        if (CityBuildingProxy.IsTranBuild(building.type))
            m_npcManager?.CreateTrainSoldiers();
    }

    private void OnLevelUp(long index)
    {
        if (CityBuildingContainer == null || City.GetBuildingInfoByindex(index) is not { } building)
            return;
        if (building == m_lifted)
            ResetBuildMovePos(false);

        // A new age has a show of its own, and a model that is still loading has nothing to celebrate on.
        if ((building.type == TownCenter && City.NewAgeByLevel(building.level)) || building.LoadingIndex != 0)
            return;

        RefreshUpgradeBoard();
        if (City.GetBuildObjByID(index) is not { } model)
        {
            CoreUtils.logService.Error("建筑找不到 BuildingIndex:{0}", index);
            return;
        }

        AddLvUpEffect(model, building);
        CityEffects.AddEffect(CityEffects.LevelUp, (model.FindDescendant("effect") ?? GetTargetSceneObject(index)!).Position);
        AudioManager.Instance.Play3DSound(AudioEvent.BuildFinished, model);
    }

    private void AddLvUpEffect(SceneObject model, CityBuildingInfo building)
    {
        m_levelLabels.Show(BuildingRules.TakesCells(building.type) ? model : GetTargetSceneObject(building.buildingIndex)!, building.level);
        model.Get<CityBuildingLogic>()?.PlayBuildingLvUpAnim();
    }

    private void OnRemoveBuild(CityBuildingInfo building)
    {
        if (CityBuildingProxy.IsTranBuild(building.type))
            m_npcManager?.RemoveTrainSoldier(building.buildingIndex);
        // A move under way is ended before the record goes, but not while tempBuildingInfoEntity
        // is set, so that a new building being placed is left undisturbed.
        if (tempBuildingInfoEntity == null)
            ResetBuildMovePos(false);
        RemoveCityBuild(building);
    }

    private void OnAgeChange()
    {
        Notify(CmdConstant.CityAgeChangeLevelUpEffect);
        City.MyCityObjData?.SetAgeType(City.GetAgeType());
        // True when the player is not looking at city level: the show is then not played here and
        // the flag stays set. At city level it becomes false and the show starts at once.
        City.AgeChange = View.GetViewLevel() != MapViewLevel.City;
        if (!City.AgeChange)
        {
            CloseWindows();
            AgeShow.AgeChangeEffect();
        }

        if (CityBuildingContainer != null)
            CityRoots.Resize(CityBuildingContainer, City.GetAgeType());
    }
}
