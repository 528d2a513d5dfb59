using Protomsg;

namespace Client;

/// <summary>
/// Every conversion of coordinates. A client unit is 1000 server units; a map position, which players see, 6 client units; a grid cell 30;
/// a fog tile 18. Scaling is done in single precision and whole results are cut toward zero. Map y is scene z. Texts show coordinates as
/// players read them; unlike the conversions, they round down.
/// </summary>
public static partial class PosHelper
{
    public const float Const6 = 6, Const30 = 30, Const1000 = 1000;
    public const int ServerToClientShow = 6000;
    public const int TIlE_BASE_SIZE = 18;

    private const int FogTilesInRow = 400;

    /// <summary>In client units from the map's corner.</summary>
    private const float ExpeditionReach = 36_000;
    private const int PlaceText = 300032, KingdomAndPlaceText = 910010;

    /// <summary>The server counts a city's cells from a corner, the client from the middle.</summary>
    public static int ClientCoordOffset;

    public static void Init() => ClientCoordOffset = (int)MathF.Ceiling(MathF.Sqrt(Data.All<DefaultLandformDefine>().Count) * 0.5f);

    public static int ServerUnitToClientUnit(int unit) => (int)(unit / Const1000);

    public static float ServerUnitToClientUnit(float unit) => unit / Const1000;

    /// <summary>In whole client units.</summary>
    public static Vector3 ServerUnitToClientUnit((int x, int y) pos) =>
        new(ServerUnitToClientUnit(pos.x), 0, ServerUnitToClientUnit(pos.y));

    public static Vector3 ServerUnitToClientUnit_Vec3(Vector2 pos) => ServerPosToClient(pos);

    public static Vector2 ServerUnitToClientUnit_Vec2(Vector2 pos) => new(pos.X / Const1000, pos.Y / Const1000);

    public static Vector3 ServerPosToClient(Vector2 pos) => UnitV2ToClientUnitV3(ServerUnitToClientUnit_Vec2(pos));

    public static Vector3 ServerPosToClient(vector2d pos) => UnitV2ToClientUnitV3(ServerPosToClientV2(pos));

    public static Vector2 ServerPosToClientV2(vector2d pos) => ServerUnitToClientUnit_Vec2(OnMap(pos));

    /// <summary>In server units, and held to the map and the expedition's fields beyond it: much is laid out around what stands there.</summary>
    public static Vector2 OnMap(vector2d pos) =>
        Vector2.Clamp(new Vector2(pos.X, pos.Y), Vector2.Zero, new Vector2(ExpeditionReach * Const1000));

    public static Vector3 UnitV2ToClientUnitV3(Vector2 pos) => new(pos.X, 0, pos.Y);

    public static int ServerUnitToClientPos(float unit) => (int)(unit / Const6 / Const1000);

    public static (int x, int y) ServerUnitToClientPos((int x, int y) pos) => (ServerUnitToClientPos(pos.x), ServerUnitToClientPos(pos.y));

    /// <summary>The whole map position.</summary>
    public static Vector2 ServerPosToLocal(vector2d pos) => new(pos.X / ServerToClientShow, pos.Y / ServerToClientShow);

    public static int ServerUnitToClientGrid(float unit) => (int)(unit / Const1000 / Const30);

    public static int ClientUnitToServerUnit(float unit) => (int)(unit * Const1000);

    /// <param name="pos">In client units.</param>
    public static Vector2 ClientPosToServer(Vector2 pos) => pos * Const1000;

    public static Vector2 ClientV3PosToServer(Vector3 pos) => new Vector2(pos.X, pos.Z) * Const1000;

    /// <param name="pos">In client units.</param>
    public static vector2d ClientPosToServerV2(Vector2 pos) => new() { X = (long)(pos.X * Const1000), Y = (long)(pos.Y * Const1000) };

    public static int ClientPosToServerUnit(float mapPos) => (int)(mapPos * Const1000 * Const6);

    /// <summary>Despite its name it gives client units.</summary>
    public static int ClientPosToServerPos(float mapPos) => ClientPosToClientUnit(mapPos);

    public static (int x, int y) ClientUnitToClientPos(Vector3 pos) => (ClientUnitToClientPos(pos.X), ClientUnitToClientPos(pos.Z));

    public static (int x, int y) ClientUnitToClientPos(Vector2 pos) => (ClientUnitToClientPos(pos.X), ClientUnitToClientPos(pos.Y));

    public static int ClientUnitToClientPos(float unit) => (int)(unit / Const6);

    public static int ClientPosToClientUnit(float mapPos) => (int)(mapPos * Const6);

    public static (int x, int y) ClientUnitToClientGrid(Vector3 pos) => (ClientUnitToClientGrid(pos.X), ClientUnitToClientGrid(pos.Z));

    public static (int x, int y) ClientUnitToClientGrid(Vector2 pos) => (ClientUnitToClientGrid(pos.X), ClientUnitToClientGrid(pos.Y));

    public static int ClientUnitToClientGrid(float unit) => (int)(unit / Const30);

    public static int ClientGridToClientUnit(float cell) => (int)(cell * Const30);

    /// <summary>The cell's lower corner.</summary>
    public static Vector3 ClientGridToClientUnit(int x, int y) => new(x * Const30, 0, y * Const30);

    public static (int x, int y) ServerBuildingPosToClientPos(CityCoord? coord) =>
        coord == null ? (0, 0) : (ServerBuildingPosToClientPos(coord.X), ServerBuildingPosToClientPos(coord.Y));

    public static int ServerBuildingPosToClientPos(int coord) => coord - ClientCoordOffset;

    public static CityCoord ClientPosToServerBuildingPos((int x, int y) cell) => ClientPosToServerBuildingPos(cell.x, cell.y);

    public static CityCoord ClientPosToServerBuildingPos(int x, int y) => new() { X = x + ClientCoordOffset, Y = y + ClientCoordOffset };

    /// <summary>The middle of a fog tile.</summary>
    public static Vector3 TileToWorldPos(int x, int y) =>
        new((TIlE_BASE_SIZE * x) + (TIlE_BASE_SIZE / 2), 0, (TIlE_BASE_SIZE * y) + (TIlE_BASE_SIZE / 2));

    public static (int x, int y) WorldPosToTile(float x, float y) =>
        (Mathf.FloorToInt(x / TIlE_BASE_SIZE), Mathf.FloorToInt(y / TIlE_BASE_SIZE));

    public static (int x, int y) FogIndexToTile(int index) => (index % FogTilesInRow, index / FogTilesInRow);

    public static int TileToFogIndex(int x, int y) => x + (FogTilesInRow * y);

    /// <param name="pos">In client units.</param>
    public static string FormatClientPosToUnit(Vector2 pos) => Text(PlaceText, Shown(pos.X), Shown(pos.Y));

    /// <param name="pos">A map position.</param>
    public static string GetLinkPosText(Vector2 pos) => Text(PlaceText, pos.X, pos.Y);

    /// <summary>Keeps the fractions.</summary>
    public static string FormatServerPos(Vector2 pos) => Text(PlaceText, pos.X / ServerToClientShow, pos.Y / ServerToClientShow);

    /// <param name="pos">In client units.</param>
    public static string FormatPos(string gameNode, Vector2 pos) => FormatPos(gameNode, pos.X, pos.Y);

    public static string FormatPos(string gameNode, float x, float y) => Text(KingdomAndPlaceText, gameNode, Shown(x), Shown(y));

    private static int Shown(float clientUnit) => Mathf.FloorToInt(clientUnit / Const6);
}
