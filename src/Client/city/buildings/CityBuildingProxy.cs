using Protomsg;
using static Client.CityShortcuts;

namespace Client;

/// <summary>
/// The buildings and roads of the player's city: their records, their scene objects, and the building that is being placed. For the
/// cities around it, for looks, limits, menus and requests it hands on to their classes.
/// </summary>
public sealed partial class CityBuildingProxy : GameProxy
{
    public const string ProxyNAME = nameof(CityBuildingProxy);

    internal const long TempIndex = 200_000;

    private const int FirstLocalIndex = 1001;
    private const int LocalIndexes = 99;

    /// <summary>The link was lost, and the city has not been told again yet.</summary>
    public bool IsReconnect;

    public CityBuildingProxy() => (News, Cities) = (new BuildingNews(this), new KnownCities(this));

    /// <summary>What the HUDs of a building follow, as "model|child"; empty for the model itself.</summary>
    public string FollowTarget { get; set; } = "";

    /// <summary>The city's place on the map, in client units.</summary>
    public Vector2 RolePos => PosHelper.ServerUnitToClientUnit_Vec2(new Vector2(Player.CastlePos.x, Player.CastlePos.y));

    /// <summary>A new age has been reached, and the city still shows the last one.</summary>
    public bool AgeChange { get; set; }

    /// <summary>The age that the player's buildings wear: the last one while its change waits to be shown.</summary>
    public EnumAgeType ShownAge => AgeChange ? CityAges.Now - 1 : CityAges.Now;

    /// <summary>The city is on its way to another place, and takes no taps.</summary>
    public bool LockMoveEvent { get; set; }

    /// <summary>Null until the city's buildings have arrived.</summary>
    public CityObjData? MyCityObjData => News.IsCityKnown ? Cities.Of(Player.Rid) : null;

    internal BuildingNews News { get; }

    internal BuildingRecords Records { get; } = new();

    internal RoadIndexes RoadCells { get; } = new();

    internal KnownCities Cities { get; }

    private CityGridFile Grid =>
        field ??= new CityGridFile(CoreUtils.assetService.LoadFile(Path.Combine(AppFolders.Content, CityGrid.FilePath), readHotfix: true));

    public override void OnRegister() => Log.Info(" CityBuildingProxy register");

    public override void OnRemove() => Log.Info(" CityBuildingProxy remove");

    /// <summary>Forgets all cities. The next list of buildings is a first one again.</summary>
    public void ResetData()
    {
        RemoveAllBuildObjects();
        Records.Clear();
        RoadCells.Clear();
        Cities.ByOwner.Clear();
        News.Forget();
        IsReconnect = true;
    }

    /// <summary>Any status but the normal one counts.</summary>
    public bool IsUpgrading(long index) => GetBuildingInfoByindex(index) is { buildingStatus: not BuildingStatus.KBuildingStatusNormal };

    public bool IsPlaceStatus(long index) => GetBuildingInfoByindex(index) is { level: 0, IsConfirmed: false };

    /// <summary>An index that nothing has; 0 if there is none left for a building.</summary>
    public long GenServerBuildIndexID(EnumCityBuildingType type) => IsRoad(type) || IsPaving(type)
        ? RoadCells.Next()
        : Enumerable.Range(FirstLocalIndex, LocalIndexes).FirstOrDefault(index => !CityBuildingInfoDic.ContainsKey(index));

    /// <summary>Enters a record, and gives it its model.</summary>
    public void AddBuild(CityBuildingInfo building, SceneObject? model)
    {
        Records.Add(building);
        if (model == null)
            return;

        model.Name = GetBuildingName(building.type, building.buildingIndex);
        building.Shown.cityObj = MyCityObjData;
        building.Shown.SetSceneObject(model);
        if (!IsRoad(building.type))
            return;

        Roads.RefreshRoadDataByInfo(building);
        Roads.RefreshAllRoadSprite();
    }

    /// <summary>Gives the building that was placed the server's id.</summary>
    public void ChangeBuildIndex(CityBuildingInfo building, long newIndex)
    {
        Records.Remove(building.buildingIndex);
        building.buildingIndex = newIndex;
        AddBuild(building, building.sceneObject);
    }

    /// <summary>Forgets a building. Its model is the scene's to destroy.</summary>
    public void RemoveBuild(CityBuildingInfo building)
    {
        building.LoadingIndex = 0;
        Records.Remove(building.buildingIndex);
        MyCityObjData?.RemoveBuilding(building.buildingIndex);
        Roads.RemoveRoadDataByInfo(building);
        RoadCells.Free(building.pos.x, building.pos.y, building.buildingIndex);
    }

    /// <summary>The server has put the building that was asked for on another cell: the new record takes over its model.</summary>
    public void RemoveTempBuilding(long newIndex)
    {
        // Roads are confirmed under their own indexes, and the others that wait are their neighbours.
        if (GetBuildingInfoByindex(newIndex) is not { } built || IsRoad(built.type)
            || Records.Of(built.type).LastOrDefault(building => building is { level: 1, IsConfirmed: false }) is not { } placed)
            return;

        var model = placed.sceneObject;
        RemoveBuild(placed);
        built.Shown.curmodelId = placed.assetName;
        AddBuild(built, model);
    }

    /// <summary>Another model is on its way to a building: nothing may hang on the old one any more.</summary>
    public void RemoveBuildObject(long index)
    {
        if (GetBuildingInfoByindex(index)?.Shown is not { LastingObject: not null } shown)
            return;

        shown.isSceneObjectLoading = true;
        Notify(CmdConstant.CityBuildingObjDestroy, index);
    }

    public void RemoveAllBuildObjects()
    {
        foreach (var building in CityBuildingInfoDic.Values)
            building.Shown.sceneObject = null;
        FollowTarget = "";
    }

    /// <summary>A building that the server has confirmed is one of the player's city.</summary>
    internal void RefreshData(CityBuildingInfo building)
    {
        if (GetBuldingObjDataByIndex(building.buildingIndex) == null)
            MyCityObjData?.AddBuilding(building.Shown);
    }
}
