namespace Tables;

/// <summary>The objects of a tile's template, or of a tile that is placed in the world.</summary>
public sealed class TerrainTileData : ITerrainDataItem
{
    public List<TerrainTileObjectData> m_map_obj_data_list = [];

    /// <summary>Shares the list.</summary>
    public TerrainTileData Clone() => (TerrainTileData)MemberwiseClone();

    public void DeSpawn()
    {
        m_map_obj_data_list.ForEach(TerrainDatatPoolManager.MapObjectDataPool.DeSpawn);
        m_map_obj_data_list.Clear();
    }
}
