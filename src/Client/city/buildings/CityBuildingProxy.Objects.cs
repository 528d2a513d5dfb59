namespace Client;

// The scene objects of the player's own buildings, and the building that is being placed.
public sealed partial class CityBuildingProxy
{
    private const long TempIndex = 200_000;

    /// <summary>The model of each building that has one.</summary>
    public OrderedDictionary<long, SceneObject> BuildObjDic { get; } = [];

    public OrderedDictionary<long, SceneObject> MBuildObjDic => BuildObjDic;

    public OrderedDictionary<long, BuildingObjData> BuldingObjDataDic => MyCityObjData?.buildingList ?? [];

    public Dictionary<EnumCityBuildingType, OrderedDictionary<long, BuildingObjData>> BuildingListByType =>
        MyCityObjData?.buildingListByType ?? [];

    /// <summary>What the HUDs of a building follow, as "model|child"; empty for the model itself.</summary>
    public string FollowTarget { get; set; } = "";

    /// <summary>The index of the building that is being placed.</summary>
    public long GetTempId() => TempIndex;

    public SceneObject? GetBuildObjByID(long index) => BuildObjDic.GetValueOrDefault(index).OrNull();

    /// <summary>The name of a building's model, by which a tap finds it.</summary>
    public string GetBuildingName(EnumCityBuildingType type, long index) => $"{type}_{index}";

    public SceneObject? GetBuildingByName(string name) => BuildObjDic.Values.FirstOrDefault(model => model.Exists() && model.Name == name);

    public BuildingObjData? GetBuldingObjDataByIndex(long index) => MyCityObjData?.GetBuldingObjData(index);

    public List<BuildingObjData> GetAllBuldingObjData() => [.. BuldingObjDataDic.Values];

    public BuildingObjData? GetBuldingObjDataByType(EnumCityBuildingType type) =>
        BuildingListByType.GetValueOrDefault(type)?.Values.FirstOrDefault();

    public void BuildPosChange(long index) => Notify(CmdConstant.CityBuildingPosChange, index);

    /// <summary>Enters a record and its model. A model that is entered already stays.</summary>
    public void AddBuild(CityBuildingInfo building, SceneObject? model)
    {
        AddRecord(building);
        if (model == null)
            return;

        BuildObjDic.TryAdd(building.buildingIndex, model);
        if (GetBuldingObjDataByIndex(building.buildingIndex) is { } shown)
        {
            shown.Describe(building);
            shown.SetSceneObject(model);
        }
        else if (model.GetInChildren<CityBuildingLogic>(includeInactive: true) is { } logic)
        {
            logic.SetChildrenColor(CityObjData.ColorOf(ColorEnumType.BuildingBlue));
            logic.ShowUpgradeIcon(false);
            if (MyCityObjData is { } city)
                logic.FindBuildMaskSprite()?.SetSpriteSortingOrder(city.SortingOrderOf(building.type));
        }

        if (!IsRoad(building.type))
            return;

        Roads.RefreshRoadDataByInfo(building);
        Roads.RefreshAllRoadSprite();
    }

    /// <summary>Gives a record, its model and its building object the server's id.</summary>
    public void ChangeBuildIndex(CityBuildingInfo building, long newIndex)
    {
        DropRecord(building.buildingIndex);
        BuildObjDic.Remove(building.buildingIndex, out var model);
        if (MyCityObjData?.RemoveBuilding(building.buildingIndex) is { } shown)
        {
            shown.index = newIndex;
            MyCityObjData.AddBuilding(shown);
        }

        building.buildingIndex = newIndex;
        building.sceneObject = building.sceneObject.OrNull() ?? model.OrNull();
        building.sceneObject?.Name = GetBuildingName(building.type, newIndex);
        AddBuild(building, building.sceneObject);
    }

    /// <summary>Forgets a building. Its model is the scene's to destroy.</summary>
    public void RemoveBuild(CityBuildingInfo building)
    {
        DropRecord(building.buildingIndex);
        BuildObjDic.Remove(building.buildingIndex);
        MyCityObjData?.RemoveBuilding(building.buildingIndex);
        Roads.RemoveRoadDataByInfo(building);
        RemoveRoadInMap(building.pos.x, building.pos.y, building.buildingIndex);
    }

    /// <summary>The server has put the building that was asked for on another cell: the new record takes over its model.</summary>
    public void RemoveTempBuilding(long newIndex)
    {
        // Roads are confirmed under their own indexes, and the others that wait are their neighbours.
        if (GetBuildingInfoByindex(newIndex) is not { } built || IsRoad(built.type)
            || m_recordsByType[built.type].FindLast(building => building is { level: 1, IsConfirmed: false }) is not { } placed)
            return;

        var model = GetBuildObjByID(placed.buildingIndex);
        RemoveBuild(placed);
        if (model == null)
            return;

        (built.sceneObject, built.assetName, BuildObjDic[newIndex]) = (model, placed.assetName, model);
        model.Name = GetBuildingName(built.type, newIndex);
    }

    public void RemoveBuildObject(long index)
    {
        if (BuildObjDic.Remove(index))
            Notify(CmdConstant.CityBuildingObjDestroy, index);
    }

    public void RemoveAllBuildObjects()
    {
        BuildObjDic.Clear();
        FollowTarget = "";
    }

    /// <summary>Brings a record's building object up to date, or makes it.</summary>
    private void RefreshData(CityBuildingInfo building)
    {
        if (GetBuldingObjDataByIndex(building.buildingIndex) is { } shown)
        {
            shown.Describe(building);
            return;
        }

        MyCityObjData?.AddBuilding(new BuildingObjData(building) { curmodelId = GetModelIdByType(building.type) });
        if (GetBuildObjByID(building.buildingIndex) is { } model)
            AddBuild(building, model);
    }
}
