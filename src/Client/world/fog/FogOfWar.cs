namespace Client;

/// <summary>
/// The fog of war: a bit for each tile of the map, set where it is open. There is one grid for the process; the component on the fog's
/// template shows it. Tiles outside the grid have no fog and cannot be changed.
/// </summary>
public sealed partial class FogOfWar : Component
{
    private const int UsualGroupSize = 5;
    private const string NoiseKeyword = "_ENABLEDFOGOFWARNOISE";

    private static readonly HashSet<int> s_tempOpen = [];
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
        (s_bits, s_tileParent, s_connections) = (unlockedData, lowLevelTrans, null);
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
        s_groups.Clear();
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
        ExtendConnections(x, y);
    }

    public static void CloseFog(int x, int y)
    {
        if (!Change(x, y, isFogged: true))
            return;

        FogNumber++;
        s_connections?[Tile2Id(x, y)] = NotConnection;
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

    protected override void OnCreate()
    {
        s_shown = this;
        (m_plane, m_shadow) = (Object.Find("highLevelFog")!.Get<Renderer>()!, Object.Find("highLevelFogShadow")!.Get<Renderer>()!);
        ChangeFogSettings(GraphicManager.QualitySetData.FogOfWarSetting);
    }

    protected override void OnUpdate() => PulseGroups();

    protected override void OnDestroy() => ClearAllFogTileCache();

    private static bool IsInGrid(int x, int y) => (uint)x < MapSize && (uint)y < MapSize;

    private static bool Change(int x, int y, bool isFogged)
    {
        if (!IsInGrid(x, y) || HasFogAt(x, y, withTemp: false) == isFogged)
            return false;

        var id = Tile2Id(x, y);
        s_bits[id / 8] ^= (byte)(1 << (id % 8));
        PaintTile(x, y);
        return true;
    }

    private static void PaintTile(int x, int y)
    {
        if (!AllFogClear)
            s_masks?.SetPixel(x, y, HasFogAt(x, y) ? FogMasks.MaskHas : FogMasks.MaskClear);
    }

    private static void Forget()
    {
        Destroy();
        s_tileObjects.Clear();
        s_idleTileObjects.Clear();
        (s_bits, s_masks, s_connections) = ([], null, null);
        (MapSize, FogNumber, AllFogClear, GROUP_SIZE, LodLevel) = (0, 0, false, UsualGroupSize, 0);
    }
}
