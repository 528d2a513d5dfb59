/*
 * Ties a city to its people: the finder whose grid they walk on, and the manager that the calls
 * about figures pass to. StartBuilder writes the buildings of another player's city into that grid
 * and then starts the people, so the finder and the root have to be set before it; without them
 * the grid stays as it was.
 */
namespace Client;

// The city's people, and the ground that they walk on.
public sealed partial class CityObjData
{
    /// <summary>From its wall's model.</summary>
    public CityWallPatrolSoldier? cityWallPatrolSoldierDummy;

    /// <summary>
    /// Made on the first read and then kept, so even StopBuilder on a city that never showed people
    /// creates one.
    /// </summary>
    public CityNPC m_cityNPCManager => field ??= new CityNPC(this);

    public CityGridPathFinder? cityMapFinder { get; private set; }

    public CastleContainer? CastleContainer => go?.Get<CastleContainer>();

    private bool IsOwn => rid == Proxy<PlayerProxy>().Rid;

    public void SetMapFinder(CityGridPathFinder? finder) => cityMapFinder = finder;

    /// <summary>Tells the finder of another player's city where its buildings stand. The own city's is told as they are placed.</summary>
    public void RefreshCityMap()
    {
        if (cityMapFinder.IsMissing() || go == null || IsOwn)
            return;

        var buildings = Proxy<CityBuildingProxy>();
        var (map, size) = (buildings.MakeCityMapEmpty(AgeType), buildings.GetCityAgeSizeByAge(AgeType));
        foreach (var building in buildingList.Values)
        {
            if (building is not { buildingInfoEntity.pos: var (x, y), buildingTypeConfigDefine: { } type }
                || !BuildingRules.TakesCells(building.type))
                continue;

            foreach (var cell in new CellArea(x, y, type.size).Cells)
            {
                var isBorder = cell.X == x + type.size - 1 || cell.Y == y + type.size - 1;
                // A negative index turns huge as uint and fails the test with those past the end.
                // In a city of size 5 cell (0, 0) has index 13, and the last cell (2, 2) has 25,
                // one past a map of 25 codes; SetMapData takes such a cell as walkable.
                if (CityGridPathFinder.GetGridIndex(cell.X, cell.Y, size) is var index && (uint)index < map.Length)
                    map[index] = isBorder ? CITY_GRID_BODEDER : CITY_GRID_RESERVED_OFFSET;
            }
        }

        cityMapFinder.SetMapData(map, size, go);
    }

    /// <summary>
    /// Both lists are empty for a type without posts, and also, with a logged error, while the root
    /// or its container is missing.
    /// </summary>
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

    public void StartBuilder()
    {
        // The grid comes first, so that the people start on the buildings' present places.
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
}
