namespace Client;

/// <summary>Draws the fog: from afar as one plane, from near as the blocks around and within the view.</summary>
internal sealed class FogLayers(SceneObject root)
{
    /// <summary>The camera's first level with the plane.</summary>
    private const int FirstFarLevel = 3;

    /// <summary>From the middle one. At the last zoom before the plane, no window sees farther.</summary>
    private const int FarthestBlock = 2;

    private const int BlockSide = FogQuadGrid.FogGridSize * PosHelper.TIlE_BASE_SIZE;
    private const int LastBlock = FogSystemMediator.TilesInRow / FogQuadGrid.FogGridSize;

    private static readonly ShaderProperty s_veil = "_FogShade", s_hides = "_FogHides";

    private readonly SceneObject m_plane = root.Find("highLevelFog")!, m_planeShadow = root.Find("highLevelFogShadow")!;
    private readonly SceneObject m_grids = root.Find("highLevelFogGrids")!, m_gridShadows = root.Find("highLevelFogShadowGrids")!;
    private readonly Dictionary<(int x, int y), FogQuadGrid> m_shown = [];
    private readonly Queue<FogQuadGrid> m_unused = new();
    private readonly HashSet<FogQuadGrid> m_changed = [];
    private ((int x, int y) Low, (int x, int y) High) m_window = ((0, 0), (-1, -1));

    private static bool HasShadow => GraphicManager.QualitySetData.FogOfWarSetting > 1;

    private static bool IsFar => LevelDetailCamera.instance?.GetCurrentLodLevel() >= FirstFarLevel;

    /// <summary>Three by three blocks, and more where a very wide or narrow view reaches beyond them.</summary>
    public void Follow(WorldMainCamera camera)
    {
        ShowPlaneShadow();
        var middle = BlockAt(camera.viewCenter);
        var (low, high) = ((x: middle.x - 1, y: middle.y - 1), (x: middle.x + 1, y: middle.y + 1));
        foreach (var corner in IsFar ? [] : Common.GetCameraCornors(camera.GetCamera(), new Plane(Vector3.UnitY, 0)))
        {
            var (x, y) = BlockAt(corner.XZ());
            low = (Math.Clamp(x, middle.x - FarthestBlock, low.x), Math.Clamp(y, middle.y - FarthestBlock, low.y));
            high = (Math.Clamp(x, high.x, middle.x + FarthestBlock), Math.Clamp(y, high.y, middle.y + FarthestBlock));
        }

        if ((low, high) == m_window)
            return;

        m_window = (low, high);
        foreach (var block in m_shown.Keys
            .Where(block => block.x < low.x || block.x > high.x || block.y < low.y || block.y > high.y).ToList())
        {
            m_shown.Remove(block, out var left);
            left!.Fog.Enabled = left.Shadow.Enabled = false;
            m_unused.Enqueue(left);
        }

        for (var x = Math.Max(0, low.x); x <= Math.Min(LastBlock, high.x); x++)
        {
            for (var y = Math.Max(0, low.y); y <= Math.Min(LastBlock, high.y); y++)
            {
                if (m_shown.ContainsKey((x, y)))
                    continue;

                var grid = m_unused.TryDequeue(out var unused) ? unused : new FogQuadGrid(m_grids, m_gridShadows);
                (m_shown[(x, y)] = grid).MoveTo((x, y));
            }
        }

        Show();
    }

    /// <summary>Shows what belongs to the camera's level and the graphics setting; nothing once all is clear.</summary>
    public void Show()
    {
        foreach (var layer in (ReadOnlySpan<SceneObject>)[m_plane, m_planeShadow, m_grids, m_gridShadows])
            layer.SetActive(!FogOfWar.AllFogClear);

        var isFar = IsFar;
        m_plane.Get<Renderer>()!.Enabled = isFar;
        ShowPlaneShadow();
        foreach (var grid in m_shown.Values)
            (grid.Fog.Enabled, grid.Shadow.Enabled) = (!isFar, !isFar && HasShadow);
        TellLand();
    }

    /// <summary>A tile also has quads in its neighbours, which may lie in other blocks.</summary>
    public void Mark(int x, int y)
    {
        foreach (var tile in new FogBlock(x - 1, y - 1, 3))
        {
            if (m_shown.TryGetValue((tile.x / FogQuadGrid.FogGridSize, tile.y / FogQuadGrid.FogGridSize), out var grid))
                m_changed.Add(grid);
        }
    }

    public void MarkAll() => m_changed.UnionWith(m_shown.Values);

    public void RefreshMarked()
    {
        if (m_changed.Count == 0)
            return;

        foreach (var grid in m_changed)
            grid.RefreshTriangles();
        m_changed.Clear();
        TellLand();
    }

    public void Destroy()
    {
        foreach (var grid in m_shown.Values.Concat(m_unused))
            grid.Mesh.Destroy();
        root.Destroy();
        ShaderGlobals.Values.SetFloat(s_hides, 0);
    }

    /// <summary>Once the whole kingdom is in view the fog is a veil, which casts none.</summary>
    private void ShowPlaneShadow() =>
        m_planeShadow.Get<Renderer>()!.Enabled = IsFar && HasShadow && ShaderGlobals.Values.GetFloat(s_veil) < 1;

    /// <summary>The land's shader works out nothing that lies hidden, and asks for that only while fog is near.</summary>
    private void TellLand() => ShaderGlobals.Values.SetFloat(s_hides,
        !FogOfWar.AllFogClear && (IsFar || m_shown.Values.Any(grid => grid.Mesh.Triangles.Length > 0)) ? 1 : 0);

    private static (int x, int y) BlockAt(Vector2 place) => (Mathf.FloorToInt(place.X / BlockSide), Mathf.FloorToInt(place.Y / BlockSide));
}
