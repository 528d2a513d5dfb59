using static Client.CityShortcuts;
using static Tables.EnumCityBuildingType;

namespace Client;

/// <summary>The player's buildings in the scene: their models, made, replaced and removed as the records change, and their cells.</summary>
internal sealed class BuildingModels(BuildingFocus focus)
{
    private const int FewestBuildings = 3;

    private TownCenterGroundPlane? m_buildGroundHelper;
    private long m_loads;

    private static bool IsWhole => City.CityBuildingInfoDic.Count >= FewestBuildings
        && City.CityBuildingInfoDic.Values.All(building => building.Shown.LastingObject != null);

    /// <summary>The cells of the player's city, without those of a building that he has lifted; null while it is not in the scene.</summary>
    public CityCells? Cells { get; private set; }

    public CityLayout Layout => Cells?.Layout ?? new CityLayout(City.GetCitySize());

    /// <summary>The board says that an upgrade is possible. True if it was shown, and is hidden.</summary>
    public static bool ShowBoard(SceneObject? model, bool isShown)
    {
        var board = model.OrNull()?.Find(BuildingObjData.UpgradeBoard);
        var wasShown = board is { Active: true };
        board?.SetActive(isShown);
        return wasShown && !isShown;
    }

    public void MakeCells()
    {
        Cells = CityRoot == null ? null : new CityCells(new CityLayout(City.GetCitySize()), City.MakeCityMapEmpty());
        Debug($"初始化网格数据{City.GetAgeType()}");
        Refresh();
    }

    /// <summary>Marks the cells anew from the records, so that none is ever left behind, and shows them to the people.</summary>
    public void Refresh()
    {
        Cells?.Mark(City.CityBuildingInfoDic.Values.Where(building => building.IsConfirmed && !focus.IsLifted(building)));
        if (Cells != null && CityRoot is { } root)
            root.Get<CityGridPathFinder>()?.SetMapData(Cells.GridState, Cells.Layout.Side, root);
        RefreshBoards();
    }

    /// <summary>The scene is going.</summary>
    public void Clear() => Cells = null;

    /// <summary>From the map the town hall stands for the city, and has no board.</summary>
    public void RefreshBoards()
    {
        var isInCity = View.GetViewLevel() == MapViewLevel.City;
        foreach (var (index, building) in City.CityBuildingInfoDic)
        {
            if (building.type < Road)
                ShowBoard(building.sceneObject,
                    !focus.IsLifted(building) && (isInCity || building.type != TownCenter) && City.ShowUpgradeBoard(index));
        }
    }

    /// <summary>Every outcome counts, or a building that fails or goes would keep the loading from its end.</summary>
    public void CreatePlayerCity(Action done)
    {
        var (root, awaited) = (CityRoot, City.CityBuildingInfoDic.Count + 1);
        foreach (var building in City.CityBuildingInfoDic.Values.ToList())
            Load(City.GetModelIdByType(building.type, building.pos), building, replace: false, Count);
        Count(null);

        void Count(SceneObject? model)
        {
            if (--awaited == 0 && root.Exists())
                done();
        }
    }

    /// <summary>Gives a record the model that it should have. One that is right already stays.</summary>
    /// <param name="building">The record.</param>
    /// <param name="ready">Does not come if a newer model is asked for meanwhile, or the building or the city goes.</param>
    /// <param name="replace">It is part of a change of age.</param>
    /// <param name="assetName">Another template than its own.</param>
    public void Create(CityBuildingInfo building, Action<SceneObject>? ready = null, bool replace = false, string? assetName = null) =>
        Load(assetName ?? City.GetModelIdByType(building.type, building.pos), building, replace, model =>
        {
            if (model != null)
                ready?.Invoke(model);
        });

    /// <summary>Puts a model where its record says.</summary>
    public void Place(CityBuildingInfo building)
    {
        if (building.sceneObject is not { } model)
            return;

        model.LocalPosition = Layout.ConvertCityObjTileToLocal(building.type, building.pos);
        if (building.type != TownCenter)
            return;

        // From afar it slides to the middle, from where it stands now.
        TerrainCollider.ResetInitLocalPosS(model.Get<TerrainCollider>());
        CityRoots.ForceUpdateScaleS(CityRoot);
    }

    public void Remove(CityBuildingInfo building)
    {
        if (CityRoot == null)
            return;

        CoreUtils.assetService.Destroy(building.sceneObject);
        building.Shown.sceneObject = null;
        City.RemoveBuild(building);
        Refresh();
    }

    /// <summary>The town hall's ground has another picture on the map.</summary>
    public void ShowGround(bool isNear) => m_buildGroundHelper.OrNull()?.BuildingGroundChange(
        isNear ? TownCenterGroundPlane.TownCenterStatus.INCITY : TownCenterGroundPlane.TownCenterStatus.INMAP);

    /// <summary>The callback always comes; with null if the model was not needed any more.</summary>
    private void Load(string assetName, CityBuildingInfo building, bool replace, Action<SceneObject?> ended)
    {
        if (CityRoot is not { } root)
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
                Log.Info(root.IsMissing() ? "建筑创建失败:主城被销毁" : $"建筑创建失败:创建序号错误 type:{building.type}");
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
            Log.Error("市政厅需要挂上 BuildingGroundHelper");
        ShowGround(IsNear);
    }

    private void TakeWall(SceneObject wall)
    {
        CityRoots.TakeWall(City.MyCityObjData, wall);
        if (PlayerProxy.LoadCityFinished && View.IsInCity())
            CityPeople.Start();
    }
}
