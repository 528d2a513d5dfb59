namespace Client;

// The pieces that draw the records: nine small ones with groves and nine large ones with the ground from near, and one from afar.
public sealed partial class TerrainManager
{
    private Task<Woodland>? m_woodland;
    private SceneObject? m_globalTiledPlane;
    private bool m_isLoadingTiledPlane;
    private PieceBlock<TerrainPlane>? m_smallPieces;
    private PieceBlock<TerrainLargePlane>? m_largePieces;
    private TerrainDynamicPlane? m_dynamicPiece;
    private Vector2 m_currentDynamicPieceCenter;

    /// <summary>The looks of the provinces.</summary>
    internal Countries Countries => field ??= new Countries();

    /// <summary>A worker begins with it when the world is loaded.</summary>
    internal Woodland Woodland => (m_woodland ??= ReadWoodland()).Result;

    internal FreeHand FreeHand => field ??= new FreeHand();

    internal FarScenery? FarScenery { get; private set; }

    public void LoadTilePlane()
    {
        if (m_globalTiledPlane.Exists() || m_isLoadingTiledPlane)
            return;

        m_isLoadingTiledPlane = true;
        CoreUtils.assetService.Instantiate("TiledPlane", plane =>
        {
            m_isLoadingTiledPlane = false;
            if (Object.IsMissing())
                CoreUtils.assetService.Destroy(plane);
            else
                (m_globalTiledPlane = plane).SetParent(Object.Parent);
        });
    }

    /// <summary>Makes the pieces, or empties them for another login.</summary>
    public void LoadTiledPieces()
    {
        m_smallPieces ??= new PieceBlock<TerrainPlane>(Object, "MapPiece", GetDataInRange);
        m_largePieces ??= new PieceBlock<TerrainLargePlane>(Object, "MapPieceLarge", GetTilePlaneDataInRange);
        m_dynamicPiece ??= TerrainPiece.Make<TerrainDynamicPlane>(Object, "dynamic_piece");
        LevelDetailCamera.instance?.UpdateMapPieceWidth();
        Cleanup();
    }

    public void Cleanup()
    {
        m_smallPieces?.Clear();
        m_largePieces?.Clear();
        m_forceUpdateOnce = true;
    }

    public void UpdatePiece(float x, float z)
    {
        if (LodLevel <= LastNearLevel || m_forceUpdateOnce)
        {
            m_largePieces?.LayOut(x, z, m_piece_plane_width, m_forceUpdateOnce);
            m_smallPieces?.LayOut(x, z, m_piece_width, m_forceUpdateOnce);
        }

        // The footprint grows with the zoom too, within a level.
        var center = GetCenterByPos(x, z, TileWidth);
        if (m_dynamicPiece == null || (center == m_currentDynamicPieceCenter && !m_forceUpdateOnce && m_dynamicPiece.CoversView))
            return;

        m_currentDynamicPieceCenter = center;
        if (m_forceUpdateOnce)
            m_dynamicPiece.ClearAll();
        m_dynamicPiece.UpdatePiece();
    }

    /// <summary>Clears the groves that are shown within a radius.</summary>
    public void UpdateGrove(float x, float z, float radius)
    {
        foreach (var piece in m_smallPieces?.InUse ?? [])
            piece.UpdateGrove(x, z, radius);
        m_dynamicPiece?.UpdateGrove(x, z, radius);
    }

    private static Task<Woodland> ReadWoodland()
    {
        var file = Assets.FindFile("textures/map_chart.png") ?? throw new FileNotFoundException("The kingdom's chart is missing.");
        return Task.Run(() => new Woodland(file));
    }
}
