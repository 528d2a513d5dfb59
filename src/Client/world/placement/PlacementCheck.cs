namespace Client;

public enum WorldEditState
{
    Normal,

    /// <summary>The player's city or a building of the alliance is being placed.</summary>
    GuildBuildCreate,
}

/// <summary>
/// While something is being placed, the map shows what stands in its way. Marches and monsters move, so that is checked in every frame.
/// </summary>
internal sealed class PlacementCheck
{
    private readonly PlacementBlocks m_blocks = new();
    private WorldEditState m_mode;

    /// <summary>Nothing is being placed.</summary>
    public bool IsOff => m_mode == WorldEditState.Normal;

    public bool IsBlocked { get; private set; }

    public void Switch(WorldEditState state)
    {
        if (state == WorldEditState.Normal && !IsOff)
        {
            Clear();
            MathExtension.ClearMesh();
        }

        m_mode = state;
    }

    public void Place(Vector3 pos, float radius) => (m_blocks.Centre, m_blocks.Radius) = (pos.XZ(), radius);

    public void IgnoreOwnCity(bool ignore) => m_blocks.IgnoresOwnCity = ignore;

    public void Check()
    {
        var wasBlocked = IsBlocked;
        IsBlocked = !IsOff && m_blocks.Check();
        if (IsBlocked && !wasBlocked)
            Notify(CmdConstant.AllianceBlock, true);
    }

    public void Remove(long objectId) => m_blocks.Remove(objectId);

    public void Clear()
    {
        m_blocks.Clear();
        IsBlocked = false;
    }
}
