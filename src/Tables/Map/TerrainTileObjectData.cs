using System.Numerics;

namespace Tables;

/// <summary>A piece of ground, or something that stands on it.</summary>
public sealed class TerrainTileObjectData : ITerrainDataItem
{
    public string m_prefab_id = "";

    /// <summary>In a sample, from the tile's corner.</summary>
    public Vector3 m_pos;

    /// <summary>Degrees about the vertical.</summary>
    public float m_rot_y;
    public Vector3 m_scale = Vector3.One;
    public bool m_river_flow_direction = true;

    /// <summary>The level of detail that it was made for.</summary>
    public int m_lod = -1;

    public TerrainTileObjectData SetData(string prefabId, Vector3 pos, float rotY, Vector3 scale, bool riverFlowDirection, int lod)
    {
        (m_prefab_id, m_pos, m_rot_y, m_scale, m_river_flow_direction, m_lod) = (prefabId, pos, rotY, scale, riverFlowDirection, lod);
        return this;
    }

    public TerrainTileObjectData SetData(TerrainTileObjectData other) =>
        SetData(other.m_prefab_id, other.m_pos, other.m_rot_y, other.m_scale, other.m_river_flow_direction, other.m_lod);
}
