namespace Client;

/// <summary>
/// On the root of every city: where its figures can walk. A figure's cell stands for that cell's far corner, so the free last row and
/// column of a footprint let it walk along all four sides of a building. Cells are counted from the middle.
/// </summary>
public sealed class CityGridPathFinder : Component
{
    public const float CITY_GRID_SIZE = CityObjData.CITY_GRID_SIZE, CITY_GRID_SIZE_HALF = CityObjData.CITY_GRID_SIZE_HALF;
    public const int CITY_GRID_SIZE_RECIPROCAL = CityObjData.CITY_GRID_SIZE_RECIPROCAL;

    /// <summary>The heights of a figure's object.</summary>
    public const float CitizenHeight = 0.05f, TrainHeight = 0.1f;

    /// <summary>Logs the grid and failed searches, and lets the codes of road types be walked.</summary>
    public bool m_debug;

    private const int Margin = 3, MostDraws = 200;

    private readonly Astar m_astar = new();
    private int[] m_map = [];
    private int[][] m_grids = [];
    private int m_size;
    private SceneObject? m_cityBuildingContainer;

    /// <summary>In an even city the middle is the corner of four cells.</summary>
    private float Shift => m_size % 2 == 1 ? 0 : 0.5f;

    /// <summary>The codes of an odd city begin at 1, those of an even one at 0.</summary>
    public static int GetGridIndex(int gx, int gy, int size) => gx + (size / 2) + (size * (gy + (size / 2))) + (size % 2);

    public void SetMapData(int[] map, int size, SceneObject? container)
    {
        if (container == null)
            Log.Error("SetFinderMap: cityContainer null");
        if (map.Length != size * size)
            Log.Error($"SetFinderMap: size invalid ---- size = {size}, map.length = {map.Length}");
        if (size != m_size)
            m_grids = [.. Enumerable.Range(0, size).Select(_ => new int[size])];

        (m_map, m_size, m_cityBuildingContainer) = (map, size, container);
        for (var (cell, index) = (0, size % 2); cell < size * size; cell++, index++)
            m_grids[cell / size][cell % size] = index >= map.Length || IsWalkable(map[index]) ? 0 : 1;
        if (m_debug)
            Log.Info("设置线路*****\n" + string.Join('\n', m_grids.Select(row => string.Concat(row))));
    }

    /// <summary>Where there is no way, the straight line. The next search overwrites the list.</summary>
    public List<Vector2> GetGridPath(Vector2 s, Vector2 e)
    {
        var middle = new Vector2((m_size + 1) / 2);
        var path = m_astar.GetPath(m_grids, Nearest(s, middle), Nearest(e, middle), Astar.DiagonalFree);
        for (var i = 0; i < path.Count; i++)
            path[i] -= middle;
        if (path.Count > 0)
            return path;

        if (m_debug)
            Log.Info($"find path {s.X} ,{s.Y} ,{e.X} ,{e.Y} = 0");
        path.AddRange(s, e);
        return path;
    }

    /// <param name="start">A cell.</param>
    /// <param name="end">Another.</param>
    /// <param name="into">A list to fill, so that a walk allocates nothing.</param>
    public List<Vector2> GetWorldPaths(Vector2 start, Vector2 end, List<Vector2>? into = null) =>
        ConverGridPathToWorldPath(GetGridPath(start, end), into);

    public List<Vector2> ConverGridPathToWorldPath(List<Vector2> cells, List<Vector2>? into = null)
    {
        (into ??= []).Clear();
        foreach (var cell in cells)
        {
            var local = ConvertGridToLocal(cell.X, cell.Y);
            into.Add(GetWorldPosFrolLocal(local.X, local.Z));
        }

        return into;
    }

    public Vector3 ConvertGridToLocal(float gx, float gy, bool isTrain = false) => new(
        ((gx + Shift) * CITY_GRID_SIZE) + CITY_GRID_SIZE_HALF,
        isTrain ? TrainHeight : CitizenHeight,
        ((gy + Shift) * CITY_GRID_SIZE) + CITY_GRID_SIZE_HALF);

    public Vector2 ConverLocalToGrid(Vector3 local) => new(CellOf(local.X), CellOf(local.Z));

    /// <summary>The world's x and z, which no height changes: a city lies flat.</summary>
    public Vector2 GetWorldPosFrolLocal(float x, float z)
    {
        if (m_cityBuildingContainer.Exists())
            return Vector3.Transform(new Vector3(x, 0, z), m_cityBuildingContainer.LocalToWorld).XZ();

        Log.Error("CityMapFinder:CityBuildingContainer null  name:" + Object.Name);
        return Object.Position.XZ();
    }

    public bool CheckCanWalk(Vector2 cell) =>
        Nearest(cell, new Vector2(m_size / 2)) is var (x, y) && (uint)x < m_size && (uint)y < m_size && m_grids[y][x] == 0;

    /// <summary>A free cell away from the wall; the middle of a city that is too full to find one in.</summary>
    public Vector2 GetRandPos()
    {
        var reach = (m_size / 2) - Margin;
        for (var draw = 0; draw < MostDraws && reach > 0; draw++)
        {
            var (x, y) = (Dice.Range(-reach, reach), Dice.Range(-reach, reach));
            if (GetGridIndex(x, y, m_size) is var index && index < m_map.Length && m_map[index] == CityObjData.CITY_GRID_STATE_NORMAL)
                return new Vector2(x, y);
        }

        return Vector2.Zero;
    }

    private static (int X, int Y) Nearest(Vector2 cell, Vector2 middle) =>
        ((int)(MathF.Round(cell.X) + middle.X), (int)(MathF.Round(cell.Y) + middle.Y));

    private bool IsWalkable(int code) =>
        code is CityObjData.CITY_GRID_STATE_NORMAL or CityObjData.CITY_GRID_BODEDER
            || (m_debug && BuildingRules.IsRoad((EnumCityBuildingType)code));

    private float CellOf(float local) =>
        MathF.Floor(((local - (Shift * CITY_GRID_SIZE)) * CITY_GRID_SIZE_RECIPROCAL) - CITY_GRID_SIZE_HALF);
}
