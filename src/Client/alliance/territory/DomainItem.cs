namespace Client;

/// <summary>How a cell is held. Only an active one counts as the alliance's land.</summary>
public enum TerritoryState
{
    Active,

    /// <summary>Cut off from the rest.</summary>
    InValid,

    /// <summary>Planned by a building under construction, or around a holy land or pass that nobody holds.</summary>
    PreBuild,
}

/// <summary>One claimed cell of the territory grid. Its square is in client units.</summary>
public sealed class DomainItem(IDomainItemOwner owner, int column, int row, TerritoryState state)
{
    public IDomainItemOwner Owner { get; set; } = owner;

    public TerritoryState territoryState { get; set; } = state;

    public int startPosX { get; } = column * TerritoryRules.CellSize;

    public int startPosY { get; } = row * TerritoryRules.CellSize;

    public int endPosX => startPosX + TerritoryRules.CellSize;

    public int endPosY => startPosY + TerritoryRules.CellSize;

    public long objectId => Owner.object_id;

    public long allianceId => Owner.alliance_id;

    public Color color => Owner.color;

    public long createTime => Owner.createTime;

    public int TerritorySize => Owner.territorySize;

    public int TerritoryPosX => Owner.territory_pos_x;

    public int TerritoryPosY => Owner.territory_pos_y;
}
