namespace Client;

/// <summary>One building as it stands in the scene.</summary>
public sealed partial class BuildingObjData
{
    /// <summary>The child of a model that says that an upgrade is possible.</summary>
    public const string UpgradeBoard = "UpgradeBoard";

    public long index;
    public EnumCityBuildingType type;
    public int level;

    /// <summary>In the player's language.</summary>
    public string name = "";

    /// <summary>The template of the model that it has.</summary>
    public string modelObjId = "";

    /// <summary>The template of the model that it should have.</summary>
    public string curmodelId = "";

    public SceneObject? sceneObject;
    public List<BoxCollider> boxCollider = [];
    public bool isSceneObjectLoading;
    public CityObjData? cityObj;
    public CityBuildingInfo? buildingInfoEntity;
    public CityBuildingDefine? buildingTypeConfigDefine;
    public CityBuildingLevelDefine? buildingLevelDataDefine;

    /// <summary>The outline of its cells, shown while another building is in hand.</summary>
    public ChangeColorHelper? bottomLineColorHelper;
    public bool bottomLineLoading;

    public BuildingObjData(CityBuildingInfo building) => Describe(building);

    public CityBuildingLogic? cityBuildingHelper => sceneObject.OrNull()?.GetInChildren<CityBuildingLogic>(includeInactive: true);

    /// <summary>Takes a record's state, and the rows and the name that go with it.</summary>
    public void Describe(CityBuildingInfo building)
    {
        (buildingInfoEntity, index, type, level) = (building, building.buildingIndex, building.type, building.level);
        buildingTypeConfigDefine = Data.Find<CityBuildingDefine>((int)type);
        buildingLevelDataDefine = BuildingRules.Level(Data, type, level);
        name = buildingTypeConfigDefine is { } row ? Text(row.l_nameId) : "";
    }

    public void SetCityObj(CityObjData city) => cityObj = city;

    public void SetSceneObject(SceneObject? model)
    {
        sceneObject = model;
        if (model.IsMissing())
            return;

        (modelObjId, isSceneObjectLoading) = (curmodelId, false);
        model.Find(UpgradeBoard)?.SetActive(false);
        boxCollider = model.GetAllInChildren<BoxCollider>(includeInactive: true);
        FindFireAnchors(model);
        SetSortingOrder();
    }

    public void SetSortingOrder() => cityObj?.Paint(sceneObject, type);

    public bool IsDay() => true;
}
