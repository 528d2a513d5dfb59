namespace Client;

/// <summary>One city as it stands on the map, the player's or another's: its objects, its buildings and its colour.</summary>
public sealed class CityObjData
{
    /// <summary>The side of a cell in the units of the city's root.</summary>
    public const float CITY_GRID_SIZE = 0.1f;

    public const float CITY_GRID_SIZE_HALF = CITY_GRID_SIZE / 2;
    public const int CITY_GRID_SIZE_RECIPROCAL = 10;

    /// <summary>The code of a free cell.</summary>
    public const int CITY_GRID_STATE_NORMAL = CityGrid.FreeCell;

    /// <summary>The code of a cell under a building.</summary>
    public const int CITY_GRID_RESERVED_OFFSET = 7;

    /// <summary>The code of a building's last row and column, where people can walk.</summary>
    public const int CITY_GRID_BODEDER = 8;

    /// <summary>In the grid file, a fixed building is its type and this.</summary>
    public const int CITY_BUILDING_TYPE_OFFSET = 100;

    public readonly OrderedDictionary<long, BuildingObjData> buildingList = [];
    public readonly Dictionary<EnumCityBuildingType, OrderedDictionary<long, BuildingObjData>> buildingListByType = [];

    /// <summary>The template of <see cref="townCenter"/>.</summary>
    public string modelObjId = "";

    public SceneObject? townCenter;

    /// <summary>On the map, in client units.</summary>
    public Vector2 pos;

    /// <summary>The owner.</summary>
    public long rid;

    /// <summary>The city's entity on the map.</summary>
    public long objectId;

    public CastleLandObjData? castleLandObjData;
    public EnumAgeType AgeType;

    /// <summary>Holds the effects of its statuses.</summary>
    public SceneObject? transform_buffEffect;

    /// <summary>The shield's effect.</summary>
    public SceneObject? cityType2BuffEffect;

    /// <summary>From its wall's model.</summary>
    public CityWallPatrolSoldier? cityWallPatrolSoldierDummy;

    public FireState fireState;

    /// <summary>What the effect over the whole city shows.</summary>
    public FireState fireobjState;

    public bool fireLoading;
    public bool isPlayingFireSound;

    /// <summary>Holds the effect over the whole city.</summary>
    public SceneObject? transform_effect;

    /// <summary>From when the wall can be repaired again, in server seconds.</summary>
    public long serviceTime;

    private long m_nextRefreshBuildingTime;

    private readonly WallDamage m_damage = new();
    private readonly CityLook m_look;

    public CityObjData() => m_look = new CityLook(this);

    /// <summary>The root: buildings, people and effects are its children.</summary>
    public SceneObject? go
    {
        get => field.OrNull();
        set
        {
            field = value;
            if (value != null)
                castleLandObjData?.LoadStatus = LandObjLoadStatus.Loaded;
        }
    }

    /// <summary>The text id of its province, in digits; empty until the terrain is read.</summary>
    public string ProvinceName => TerrainManager.Instance?.GetMapProvinceName(pos.X, pos.Y) ?? "";

    public CityNPC m_cityNPCManager => field ??= new CityNPC(this);

    public CityGridPathFinder? cityMapFinder { get; private set; }

    public CastleContainer? CastleContainer => go?.Get<CastleContainer>();

    /// <inheritdoc cref="WallDamage.Lost"/>
    public long lostHp { get => m_damage.Lost; set => m_damage.Lost = value; }

    public bool isLostHp => lostHp != 0;

    public long BeginBurnTime { get; set; }

    public long EndBurnTime
    {
        get => m_damage.BurnsUntil;
        set
        {
            var hasChanged = m_damage.BurnsUntil != value;
            m_damage.BurnsUntil = value;
            CheckFireState();
            if (hasChanged)
                Notify(CmdConstant.CityBeginBurnTimeChange, rid);
        }
    }

    public Color cityColor { get => m_look.Color; set => m_look.Color = value; }

    private bool IsOwn => rid == Proxy<PlayerProxy>().Rid;

    public static Color ColorOf(ColorEnumType color) => ColorHelper.Instance?.GetColor(color) ?? Color.White;

    public void SetSceneObject(SceneObject? root)
    {
        go = root;
        castleLandObjData?.gameobject = root;
        if (!IsOwn)
            CityMiniature.SkipThinning(root?.Get<LevelDetailCity>());
    }

    public void SetPos(Vector2 clientPos) => pos = clientPos;

    public void SetPos(int serverX, int serverY) =>
        pos = new Vector2(PosHelper.ServerUnitToClientUnit(serverX), PosHelper.ServerUnitToClientUnit(serverY));

    public void SetAgeType(EnumAgeType age) => AgeType = age;

    public void AddBuilding(BuildingObjData building)
    {
        RemoveBuilding(building.index);
        buildingList[building.index] = building;
        AddBuildingByType(building);
        building.SetCityObj(this);
    }

    public void AddBuildingByType(BuildingObjData building)
    {
        buildingListByType.TryAdd(building.type, []);
        buildingListByType[building.type][building.index] = building;
    }

    /// <summary>Returns the building, if the city had it.</summary>
    public BuildingObjData? RemoveBuilding(long index)
    {
        if (buildingList.Remove(index, out var building))
            buildingListByType[building.type].Remove(index);
        return building;
    }

    public BuildingObjData? GetBuldingObjData(long index) => buildingList.GetValueOrDefault(index);

    /// <summary>Of equal ones the first.</summary>
    public BuildingObjData? GetMaxBuildingObjDataByType(EnumCityBuildingType type) =>
        buildingListByType.GetValueOrDefault(type)?.Values.MaxBy(building => building.level);

    /// <summary>Its buildings have just been asked for.</summary>
    public void SetIsGetDetailInfo() => m_nextRefreshBuildingTime = ServerNow + Data.Config.OtherCityRefreshTime;

    public bool NeedRefresh() => ServerNow >= m_nextRefreshBuildingTime;

    /// <summary>Where a point on the root's ground lies on the map.</summary>
    public Vector2 MakeWorldPosFormLocal(float x, float y) =>
        go?.TransformPoint(new Vector3(x, 0, y)) is { } world ? new Vector2(world.X, world.Z) : pos;

    public void RemoveType2CityBuffEffect()
    {
        CoreUtils.assetService.Destroy(cityType2BuffEffect.OrNull());
        cityType2BuffEffect = null;
    }

    public void OnRemove()
    {
        m_cityNPCManager.ClearNPC();
        CoreUtils.assetService.Destroy(go);
    }

    public void SetMapFinder(CityGridPathFinder? finder) => cityMapFinder = finder;

    public (List<Vector2> Posts, List<Vector2> Directions) GetTrainSoldierPosByType(EnumCityBuildingType type)
    {
        if (CastleContainer is not { } lists)
        {
            Log.Error("CastleContainer 为空");
            return ([], []);
        }

        return type switch
        {
            EnumCityBuildingType.Barracks => (lists.SoldierPosBarracks, lists.SoldierDirBarracks),
            EnumCityBuildingType.Stable => (lists.SoldierPosStable, lists.SoldierDirStable),
            EnumCityBuildingType.ArcheryRange => (lists.SoldierPosArcheryRange, lists.SoldierDirArcheryRange),
            EnumCityBuildingType.SiegeWorkshop => (lists.SoldierPosSiegeWorkshop, lists.SoldierDirSiegeWorkshop),
            _ => ([], []),
        };
    }

    /// <summary>Tells the finder of another player's city where its buildings stand.</summary>
    public void RefreshCityMap()
    {
        if (cityMapFinder.Exists() && go != null && !IsOwn)
            CityGround.Describe(this, cityMapFinder, go);
    }

    public void StartBuilder()
    {
        RefreshCityMap();
        m_cityNPCManager.StartNPC();
    }

    public void StopBuilder() => m_cityNPCManager.HideNPC();

    public void CreateTrainSoldiers() => m_cityNPCManager.CreateTrainSoldiers();

    public void CreateRunCitizen() => m_cityNPCManager.CreateRunCitizen();

    public List<CityBuildingInfo> GetTrainBuilds() => CityNPC.GetTrainBuilds(buildingList.Values);

    public int GetWorkerCount() => m_cityNPCManager.GetWorkerNum();

    /// <summary>The patrols.</summary>
    public int GetSoliderCount() => m_cityNPCManager.GetPatrolsNum();

    public void AddHideSprite(SpriteRenderer? sprite) => m_cityNPCManager.AddHideSprite(sprite);

    public void RemoveHideSprite(SpriteRenderer sprite) => m_cityNPCManager.RemoveHideSprite(sprite);

    public bool IsInFire() => ServerNow < EndBurnTime;

    public void CheckFireState() => fireState = IsInFire() ? FireState.FIRED : FireState.NONE;

    public int CountSortingOrder() => m_look.BuildingOrder;

    public int CountTrainArmySortingOrder() => m_look.SoldierOrder;

    public void SetTownCenter(SceneObject? model)
    {
        townCenter = model;
        Paint(model, EnumCityBuildingType.TownCenter);
    }

    public void RefreshColor(Color color)
    {
        if (color == cityColor)
            return;

        cityColor = color;
        ResetBuldingSortingOrder();
        m_cityNPCManager.RefreshNPCColor(color);
    }

    public void ResetBuldingSortingOrder() => m_look.Repaint();

    /// <inheritdoc cref="CityLook.Paint"/>
    public void Paint(SceneObject? model, EnumCityBuildingType type) => m_look.Paint(model, type);
}
