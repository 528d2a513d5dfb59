using Protomsg;
using static Client.CityGlobalMediator;
using static Tables.EnumCityBuildingType;

namespace Client;

/// <summary>The models of the player's buildings: made, replaced and removed as the records change.</summary>
internal sealed class BuildingModels(CityGlobalMediator scene)
{
    private const int FewestBuildings = 3;

    private readonly BuildingLevelLabels m_levelLabels = new();
    private TownCenterGroundPlane? m_buildGroundHelper;
    private long m_loads;

    private static bool IsWhole => City.CityBuildingInfoDic.Count >= FewestBuildings
        && City.CityBuildingInfoDic.Keys.All(index => City.GetBuildObjByID(index) != null);

    public static void ShowAgain(long index)
    {
        if (View.IsInCity())
            City.GetBuildObjByID(index)?.SetActive(true);
    }

    /// <summary>Every outcome counts, or a building that fails or goes would keep the loading from its end.</summary>
    public void CreatePlayerCity(Action done)
    {
        var (root, awaited) = (scene.CityBuildingContainer, City.CityBuildingInfoDic.Count + 1);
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
    public void Load(string assetName, CityBuildingInfo building, bool replace, Action<SceneObject?> ended)
    {
        if (scene.CityBuildingContainer is not { } root)
            return;
        if (building.assetName == assetName && building.LoadingIndex == 0 && building.sceneObject != null)
        {
            ended(building.sceneObject);
            Place(building);
            return;
        }

        var load = building.LoadingIndex = ++m_loads;
        building.Shown.curmodelId = assetName;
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
            if (replace ? building.type == GuardTower : building.level != 0 && IsWhole)
                Notify(CmdConstant.CityBuildingDone);
        });
    }

    /// <summary>Puts a model where its record says.</summary>
    public void Place(CityBuildingInfo building)
    {
        if (building.sceneObject is not { } model)
            return;

        model.LocalPosition = scene.Layout.ConvertCityObjTileToLocal(building.type, building.pos);
        if (building.type != TownCenter)
            return;

        // From afar it slides to the middle, from where it stands now.
        TerrainCollider.ResetInitLocalPosS(model.Get<TerrainCollider>());
        CityRoots.ForceUpdateScaleS(scene.CityBuildingContainer);
    }

    public void Remove(CityBuildingInfo building)
    {
        if (scene.CityBuildingContainer == null)
            return;

        CoreUtils.assetService.Destroy(building.sceneObject);
        building.Shown.sceneObject = null;
        City.RemoveBuild(building);
        scene.UpdateBuildGrids();
    }

    /// <summary>The town hall's ground has another picture on the map.</summary>
    public void ShowGround(bool isNear) => m_buildGroundHelper.OrNull()?.BuildingGroundChange(
        isNear ? TownCenterGroundPlane.TownCenterStatus.INCITY : TownCenterGroundPlane.TownCenterStatus.INMAP);

    /// <summary>Also makes the models of buildings that the player has not placed: gifts, and what a refusal brings back.</summary>
    public void OnChanged(List<CityBuildingInfo> changed)
    {
        if (scene.CityBuildingContainer == null)
            return;

        scene.Hand.Drop(changed.Contains);
        foreach (var building in changed.Where(building => building.IsConfirmed))
        {
            if (building.sceneObject == null && building.LoadingIndex == 0)
                scene.CreateCityBuilding(building);
            if (!scene.Hand.Holds(building))
                Place(building);
        }

        scene.UpdateBuildGrids();
        scene.RefreshUpgradeBoard();
        CityPeople.Own?.WorkAssignAfterBuildInfoChange(changed);
    }

    public void OnDone()
    {
        scene.RefreshUpgradeBoard();
        if (City.MyCityObjData is { fireState: FireState.FIRED })
            CityFires.SetFireState();
    }

    public void OnStart(long index)
    {
        scene.Placement.EndAccepted();
        if (City.GetBuildingInfoByindex(index) is not { } building || City.GetBuildObjByID(index) is not { } model)
            return;

        scene.ShowMenu(building, isNewBuild: true);
        CityEffects.AddEffect(CityEffects.Dust, model.Position);
        scene.UpdateBuildGrids();
        if (CityBuildingProxy.IsTranBuild(building.type))
            CityPeople.Own?.CreateTrainSoldiers();
    }

    public void OnLevelUp(long index)
    {
        if (scene.CityBuildingContainer == null || City.GetBuildingInfoByindex(index) is not { } building)
            return;

        scene.Hand.Drop(lifted => lifted == building);

        // A new age has a show of its own, and a model that is still loading has nothing to celebrate on.
        if ((building.type == TownCenter && City.NewAgeByLevel(building.level)) || building.LoadingIndex != 0)
            return;

        scene.RefreshUpgradeBoard();
        if (City.GetBuildObjByID(index) is not { } model)
        {
            CoreUtils.logService.Error("建筑找不到 BuildingIndex:{0}", index);
            return;
        }

        Celebrate(model, building);
        CityEffects.AddEffect(CityEffects.LevelUp, (model.FindDescendant("effect") ?? scene.GetTargetSceneObject(index)!).Position);
        AudioManager.Instance.Play3DSound(AudioEvent.BuildFinished, model);
    }

    public void OnRemoved(CityBuildingInfo building)
    {
        if (CityBuildingProxy.IsTranBuild(building.type))
            CityPeople.Own?.RemoveTrainSoldier(building.buildingIndex);
        if (scene.tempBuildingInfoEntity == null)
            scene.ResetBuildMovePos(false);
        Remove(building);
    }

    private void PutUp(CityBuildingInfo building, SceneObject model, SceneObject root)
    {
        model.SetParent(root);
        if (building.sceneObject is { } old)
        {
            model.SiblingIndex = old.SiblingIndex;
            CoreUtils.assetService.Destroy(old);
        }

        (model.LocalAngles, building.LoadingIndex) = (Vector3.Zero, 0);
        City.AddBuild(building, model);
        Place(building);
        CityRoots.AddCollider(root, model, building.type);
        if (CityRoots.IsDecoration(building.type))
            CityPeople.Own?.AddHideSprite(model.Find("sprite")?.Get<SpriteRenderer>());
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
        if (PlayerProxy.LoadCityFinished && View.IsInCity())
            scene.StartBuilder();
    }

    private void Celebrate(SceneObject model, CityBuildingInfo building)
    {
        var above = BuildingRules.TakesCells(building.type) ? model : scene.GetTargetSceneObject(building.buildingIndex)!;
        m_levelLabels.Show(above, building.level);
        model.Get<CityBuildingLogic>()?.PlayBuildingLvUpAnim();
    }
}
