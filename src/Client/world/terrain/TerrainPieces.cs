namespace Client;

/// <summary>
/// What draws the terrain's records: nine small pieces with groves and nine large ones with the ground from near, and one from afar.
/// </summary>
internal sealed class TerrainPieces(TerrainManager terrain)
{
    private readonly PieceBlock<TerrainPlane> m_small = new(terrain.Object, "MapPiece", terrain.GetDataInRange);
    private readonly PieceBlock<TerrainLargePlane> m_large = new(terrain.Object, "MapPieceLarge", terrain.GetTilePlaneDataInRange);
    private readonly TerrainDynamicPlane m_far = TerrainPiece.Make<TerrainDynamicPlane>(terrain.Object, "dynamic_piece");
    private Vector2 m_farCenter;

    /// <summary>Nothing below the pieces can be seen.</summary>
    public bool HideGround => TerrainManager.LodLevel > TerrainManager.LastNearLevel ? m_far.HidesGround
        : m_large.StandsAt(WorldMainCamera.Instance!.viewCenter, terrain.m_piece_plane_width);

    /// <inheritdoc cref="TerrainPiece.HasLoaded"/>
    public bool HasLoaded => m_far.HasLoaded && m_large.InUse.All(piece => piece.HasLoaded) && m_small.InUse.All(piece => piece.HasLoaded);

    public void Clear()
    {
        m_small.Clear();
        m_large.Clear();
        m_far.ClearAll();
    }

    public void LayOut(float x, float z, bool isAnew)
    {
        if (TerrainManager.LodLevel <= TerrainManager.LastNearLevel || isAnew)
        {
            m_large.LayOut(x, z, terrain.m_piece_plane_width, isAnew);
            m_small.LayOut(x, z, terrain.m_piece_width, isAnew);
        }

        // The footprint grows with the zoom too, within a level.
        var center = TerrainManager.GetCenterByPos(x, z, MapTiles.TileWidth);
        if (center == m_farCenter && !isAnew && m_far.CoversView(new Vector2(x, z)))
            return;

        m_farCenter = center;
        if (isAnew)
            m_far.ClearAll();
        m_far.UpdatePiece(new Vector2(x, z));
    }

    /// <summary>Clears the groves that are shown within a radius, and the undergrowth where a building stands.</summary>
    public void ClearGroves(float x, float z, float radius, float footing)
    {
        foreach (var piece in m_small.InUse)
            piece.UpdateGrove(x, z, radius);
        foreach (var piece in m_large.InUse)
            piece.UpdateGrove(x, z, footing);
        m_far.UpdateGrove(x, z, radius);
    }

    /// <summary>Clears where people work the ground, on which no relief stands. Woods stay.</summary>
    public void ClearUndergrowth(Func<Vector3, bool> isWorked)
    {
        foreach (var piece in m_large.InUse)
            Array.ForEach(piece.Fields, field => field.RemoveAll(isWorked));
        foreach (var piece in m_small.InUse)
            Array.ForEach(piece.Fields, field => field.RemoveAll(place => isWorked(place) && !terrain.Woodland.IsWooded(place)));
    }
}
