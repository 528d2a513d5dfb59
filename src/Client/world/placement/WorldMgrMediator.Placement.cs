namespace Client;

public enum WorldEditState
{
    Normal,

    /// <summary>The player's city or a building of the alliance is being placed.</summary>
    GuildBuildCreate,
}

// While something is being placed, the map shows what stands in its way. Marches and monsters move, so that is checked in every frame.
public sealed partial class WorldMgrMediator
{
    private readonly PlacementBlocks m_blocks = new();
    private WorldEditState m_mode;
    private bool m_isCollideMap;

    public bool IsWorldMapStateNormal() => m_mode == WorldEditState.Normal;

    public bool HasCollideMapObject() => m_isCollideMap;

    public void SetWorldMapState(WorldEditState state)
    {
        if (state == WorldEditState.Normal && !IsWorldMapStateNormal())
        {
            ClearBlocks();
            MathExtension.ClearMesh();
        }

        m_mode = state;
    }

    public void SetGuildCreateBuildPos(Vector3 pos, float radius) => (m_blocks.Centre, m_blocks.Radius) = (pos.XZ(), radius);

    public void SetIgnoreOwn(bool ignore) => m_blocks.IgnoresOwnCity = ignore;

    public void CheckAllBlockOnlyData()
    {
        var collided = m_isCollideMap;
        m_isCollideMap = !IsWorldMapStateNormal() && m_blocks.Check();
        if (m_isCollideMap && !collided)
            Notify(CmdConstant.AllianceBlock, true);
    }

    public void RemoveBlockBuild(LandObjDataBase data) => m_blocks.Remove(data.objectId);

    public void ClearBlocks()
    {
        m_blocks.Clear();
        m_isCollideMap = false;
    }
}
