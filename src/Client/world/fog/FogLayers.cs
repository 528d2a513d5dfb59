namespace Client;

/// <summary>Draws the fog: from afar as one plane, from near as the three by three blocks around the view's centre.</summary>
internal sealed class FogLayers(SceneObject root)
{
    /// <summary>The camera's first level with the plane.</summary>
    private const int FirstFarLevel = 3;

    private const int BlockSide = FogQuadGrid.FogGridSize * PosHelper.TIlE_BASE_SIZE;
    private const int LastBlock = FogSystemMediator.TilesInRow / FogQuadGrid.FogGridSize;

    private readonly SceneObject m_plane = root.Find("highLevelFog")!, m_planeShadow = root.Find("highLevelFogShadow")!;
    private readonly SceneObject m_grids = root.Find("highLevelFogGrids")!, m_gridShadows = root.Find("highLevelFogShadowGrids")!;
    private readonly Dictionary<(int x, int y), FogQuadGrid> m_shown = [];
    private readonly Queue<FogQuadGrid> m_unused = new();
    private readonly HashSet<FogQuadGrid> m_changed = [];
    private FogBlock m_window;

    public void Follow(Vector2 viewCentre)
    {
        var window = new FogBlock(Mathf.FloorToInt(viewCentre.X / BlockSide) - 1, Mathf.FloorToInt(viewCentre.Y / BlockSide) - 1, 3);
        if (window == m_window)
            return;

        foreach (var block in m_window)
        {
            if (!window.Contains(block.x, block.y) && m_shown.Remove(block, out var left))
            {
                left.Fog.Enabled = left.Shadow.Enabled = false;
                m_unused.Enqueue(left);
            }
        }

        foreach (var block in m_window = window)
        {
            if (block is (>= 0 and <= LastBlock, >= 0 and <= LastBlock) && !m_shown.ContainsKey(block))
                (m_shown[block] = m_unused.TryDequeue(out var unused) ? unused : new FogQuadGrid(m_grids, m_gridShadows)).MoveTo(block);
        }

        Show();
    }

    /// <summary>Shows what belongs to the camera's level and the graphics setting; nothing once all is clear.</summary>
    public void Show()
    {
        foreach (var layer in (ReadOnlySpan<SceneObject>)[m_plane, m_planeShadow, m_grids, m_gridShadows])
            layer.SetActive(!FogOfWar.AllFogClear);

        var isFar = LevelDetailCamera.instance?.GetCurrentLodLevel() >= FirstFarLevel;
        var hasShadow = GraphicManager.QualitySetData.FogOfWarSetting > 1;
        (m_plane.Get<Renderer>()!.Enabled, m_planeShadow.Get<Renderer>()!.Enabled) = (isFar, isFar && hasShadow);
        foreach (var grid in m_shown.Values)
            (grid.Fog.Enabled, grid.Shadow.Enabled) = (!isFar, !isFar && hasShadow);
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
        foreach (var grid in m_changed)
            grid.RefreshTriangles();
        m_changed.Clear();
    }

    public void Destroy()
    {
        foreach (var grid in m_shown.Values.Concat(m_unused))
            grid.Mesh.Destroy();
        root.Destroy();
    }
}
