namespace Client;

/// <summary>
/// The fog of war: a bit for each tile of the map, set where it is open. There is one grid for the process; the component on the fog's
/// template shows it. Tiles outside the grid have no fog and cannot be changed.
/// </summary>
public sealed class FogOfWar : Component
{
    /// <summary>Not reached from the city; open and reached; fogged and next to such a tile.</summary>
    public const short NotConnection = 0, ConnectionOpen = 1, ConnectionClose = 2;

    /// <summary>Why a block is highlighted.</summary>
    public const int FADE_TYPE_NULL = 0, FADE_TYPE_CLICK = 1, FADE_TYPE_EXPLORE = 2;
    public const int ID_FORMATER = 100_000;

    private const int UsualGroupSize = 5;
    private const string NoiseKeyword = "_ENABLEDFOGOFWARNOISE";

    private static readonly HashSet<int> s_tempOpen = [];
    private static readonly FogHighlights s_highlights = new();
    private static readonly FogTileObjects s_tileObjects = new();
    private static FogConnections? s_connections;
    private static byte[] s_bits = [];
    private static FogMasks? s_masks;
    private static FogOfWar? s_shown;

    private Renderer m_plane = null!, m_shadow = null!;

    static FogOfWar() => GameLoop.Resetting += Forget;

    /// <summary>The side in tiles; 0 until it is initialised.</summary>
    public static int MapSize { get; private set; }

    /// <summary>How many tiles are fogged.</summary>
    public static int FogNumber { get; private set; }

    /// <summary>The whole map has been opened at once, and nothing is drawn any more.</summary>
    public static bool AllFogClear { get; private set; }

    /// <summary>The side of the block that a scout clears.</summary>
    public static int GROUP_SIZE { get; set; } = UsualGroupSize;

    public static int LodLevel { get; private set; }

    public static Texture? LodMask => s_masks?.Exploring;

    public static Texture? LodMaskAlpha => s_masks?.Density;

    /// <param name="mapSize">Below 1 it follows from the bits.</param>
    /// <param name="unlockedData">Is kept.</param>
    /// <param name="lowLevelTrans">The parent of the tiles' own objects.</param>
    public static void InitFogOfWar(int mapSize, byte[] unlockedData, SceneObject? lowLevelTrans = null)
    {
        Destroy();
        ClearAllFogTileCache();
        MapSize = mapSize < 1 ? (int)Math.Sqrt(8.0 * unlockedData.Length) : mapSize;
        (s_bits, s_tileObjects.Parent, s_connections) = (unlockedData, lowLevelTrans, null);
        AllFogClear = !unlockedData.AsSpan().ContainsAnyExcept(byte.MaxValue);
        FogNumber = (MapSize * MapSize) - unlockedData.Sum(bits => byte.PopCount(bits));
        Repaint();
    }

    /// <summary>Fogs everything, and leaves the picture as it is until <see cref="Repaint"/>.</summary>
    public static void ResetFogOfWarData()
    {
        Destroy();
        ClearAllFogTileCache();
        (FogNumber, AllFogClear) = (MapSize * MapSize, false);
        Array.Clear(s_bits);
    }

    /// <summary>Draws both masks anew from the bits.</summary>
    public static void Repaint()
    {
        if (AllFogClear)
            return;

        if (s_masks?.Tiles != MapSize)
        {
            s_masks?.Destroy();
            s_masks = new FogMasks(MapSize);
        }

        s_masks.Paint(static (x, y) => HasFogAt(x, y));
        if (s_shown.Exists())
            s_masks.Bind(s_shown.m_plane.SharedMaterial, s_shown.m_shadow.SharedMaterial);
    }

    /// <summary>Drops the highlights and the temporary openings.</summary>
    public static new void Destroy()
    {
        s_highlights.Clear();
        s_tempOpen.Clear();
    }

    /// <param name="arg">Bit 0 is the finest billows, bit 1 the shadow.</param>
    public static void ChangeFogSettings(int arg)
    {
        if (s_shown.IsMissing() || arg is < 0 or > 3)
            return;

        s_shown.m_shadow.Enabled = arg > 1;
        s_shown.m_plane.SharedMaterial.SetKeyword(NoiseKeyword, arg % 2 == 1);
        s_shown.m_shadow.SharedMaterial.SetKeyword(NoiseKeyword, arg % 2 == 1);
    }

    /// <summary>Unlike the server's index, it runs along y first.</summary>
    public static int Tile2Id(int x, int y) => (x * MapSize) + y;

    public static (int x, int y) Id2Tile(int id) => (id / MapSize, id % MapSize);

    public static int GetGroupIdByTile(int x, int y) => Tile2Id(x / GROUP_SIZE * GROUP_SIZE, y / GROUP_SIZE * GROUP_SIZE);

    /// <param name="x">The tile's column.</param>
    /// <param name="y">The tile's row.</param>
    /// <param name="withTemp">Whether a tile that a troop holds open counts as open.</param>
    public static bool HasFogAt(int x, int y, bool withTemp = true) => IsInGrid(x, y) && Tile2Id(x, y) is var id
        && (s_bits[id / 8] & (1 << (id % 8))) == 0 && !(withTemp && s_tempOpen.Count > 0 && s_tempOpen.Contains(id));

    public static bool IsAllFogOpen() => FogNumber < 1;

    public static bool IsAllFogClear() => AllFogClear;

    public static void OpenFog(int x, int y)
    {
        if (!Change(x, y, isFogged: false))
            return;

        FogNumber--;
        s_connections?.Extend(x, y);
    }

    public static void CloseFog(int x, int y)
    {
        if (!Change(x, y, isFogged: true))
            return;

        FogNumber++;
        s_connections?.Close(x, y);
    }

    /// <summary>Fogs a tile without counting it.</summary>
    public static void AddFog(int x, int y) => Change(x, y, isFogged: true);

    public static void CloseGroupFog(int x, int y)
    {
        foreach (var tile in FogBlock.Around(x, y, GROUP_SIZE))
            CloseFog(tile.x, tile.y);
    }

    /// <returns>Whether the tile was fogged and not held open yet.</returns>
    public static bool AddTempOpenFog(int x, int y)
    {
        if (!HasFogAt(x, y))
            return false;

        s_tempOpen.Add(Tile2Id(x, y));
        PaintTile(x, y);
        return true;
    }

    public static void RemoveTempOpenFog(int x, int y)
    {
        if (IsInGrid(x, y) && s_tempOpen.Remove(Tile2Id(x, y)))
            PaintTile(x, y);
    }

    public static void ChangeLevel(int level) => LodLevel = level;

    public static bool IsHighLevel() => LodLevel > 1;

    public static int FadeTile2Id(int x, int y) => x + (y * ID_FORMATER);

    public static (int x, int y) FadeId2Tile(int id) => (id % ID_FORMATER, id / ID_FORMATER);

    /// <summary>Exploring replaces the highlight of a tap, never the other way round.</summary>
    /// <param name="id">Of the block's corner, by <see cref="FadeTile2Id"/>.</param>
    /// <param name="type">Why it is highlighted.</param>
    /// <param name="groupSize">The block's side.</param>
    public static void CreateFadeGroup(int id, int type, int groupSize = UsualGroupSize) => s_highlights.Add(id, type, groupSize);

    public static void RemoveFadeGroupById(int id) => s_highlights.Remove(id);

    /// <summary>Only the oldest of the type.</summary>
    public static void RemoveFadeGroupByType(int type) => s_highlights.RemoveOldest(type);

    public static void SetFogTileColor(int x, int y, Color color, float fadeTime) => s_tileObjects.SetColor(x, y, color * fadeTime);

    public static void CreateFogAt(int tileX, int tileY, Action<SceneObject>? action) => s_tileObjects.Create(tileX, tileY, action);

    public static void ReleaseFogAt(int tileX, int tileY) => s_tileObjects.Release(tileX, tileY);

    public static void ClearFogMap() => s_tileObjects.ReleaseAll();

    public static void ClearAllFogTileCache() => s_tileObjects.Destroy();

    /// <summary>Floods from a tile through all that is open.</summary>
    public static void BuildConnections(int x, int y, bool isAllOpen, bool clear = true) =>
        (s_connections ??= new FogConnections()).Build(x, y, isAllOpen, clear);

    public static short GetConnection(int x, int y) => s_connections?.StateOf(x, y) ?? NotConnection;

    /// <summary>Open for land; else whether the tile's block touches what is reached from the city.</summary>
    public static int CanExploreTile(int x, int y, bool IsJumpHasFog = false) =>
        s_connections == null || (!IsJumpHasFog && !HasFogAt(x, y)) ? ConnectionOpen
        : s_connections.IsReached(x, y) ? ConnectionClose
        : NotConnection;

    /// <summary>The nearest fogged tile outside the highlights. If only those are left, their last; (0, 0) without any fog.</summary>
    /// <param name="x">The column to search from.</param>
    /// <param name="y">The row to search from.</param>
    /// <param name="ignoreGroupDic">Blocks to pass over, by <see cref="GetGroupIdByTile"/>.</param>
    public static (int x, int y) FindFogClosestAt(int x, int y, IReadOnlyDictionary<int, bool>? ignoreGroupDic = null) =>
        FogSearch.Closest(x, y, [.. s_highlights.Blocks.Select(block => block with { Size = GROUP_SIZE })], ignoreGroupDic);

    /// <inheritdoc cref="FogSearch.CountIn"/>
    public static int FindGroup(int row, int col, int groupSize) => FogSearch.CountIn(row, col, groupSize);

    /// <inheritdoc cref="FogSearch.BlockFor"/>
    public static (int x, int y) FindGroupForUseItem(int groupSize, float ratio, int x, int y) =>
        FogSearch.BlockFor(groupSize, ratio, x, y);

    public static bool IsAllOpenedArround(int x, int y, int size) =>
        new FogBlock(x - (size / 2), y - (size / 2), size / 2 * 2).CountFog(withTemp: false) == 0;

    internal static bool IsInGrid(int x, int y) => (uint)x < MapSize && (uint)y < MapSize;

    internal static void PaintTile(int x, int y)
    {
        if (!AllFogClear)
            s_masks?.SetPixel(x, y, HasFogAt(x, y) ? FogMasks.MaskHas : FogMasks.MaskClear);
    }

    protected override void OnCreate()
    {
        s_shown = this;
        (m_plane, m_shadow) = (Object.Find("highLevelFog")!.Get<Renderer>()!, Object.Find("highLevelFogShadow")!.Get<Renderer>()!);
        ChangeFogSettings(GraphicManager.QualitySetData.FogOfWarSetting);
    }

    protected override void OnUpdate() => s_highlights.Pulse(s_masks);

    protected override void OnDestroy() => ClearAllFogTileCache();

    private static bool Change(int x, int y, bool isFogged)
    {
        if (!IsInGrid(x, y) || HasFogAt(x, y, withTemp: false) == isFogged)
            return false;

        var id = Tile2Id(x, y);
        s_bits[id / 8] ^= (byte)(1 << (id % 8));
        PaintTile(x, y);
        return true;
    }

    private static void Forget()
    {
        Destroy();
        s_tileObjects.Forget();
        (s_bits, s_masks, s_connections) = ([], null, null);
        (MapSize, FogNumber, AllFogClear, GROUP_SIZE, LodLevel) = (0, 0, false, UsualGroupSize, 0);
    }
}
