namespace Client;

/// <summary>Draws the alliance's borders as if a building stood at a place.</summary>
/// <param name="side">Of the building's land, in cells; 0 if it holds none.</param>
internal sealed class TerritoryPreview(int side)
{
    /// <summary>No object of the map has it.</summary>
    private const long PreviewId = 99999;

    private readonly long m_alliance = Proxy<AllianceProxy>().GetGuildId();

    public void MoveTo(Vector3 place)
    {
        if (side < 1)
            return;

        var (column, row) = ((int)(place.X / TerritoryRules.CellSize), (int)(place.Z / TerritoryRules.CellSize));
        var owner = new ObjectTerritoryData
        {
            object_id = PreviewId,
            alliance_id = m_alliance,
            color = AllianceSigns.ColorOf(Proxy<AllianceProxy>().GuildFlagSigns.ElementAtOrDefault(1)),
            territory_pos_x = column,
            territory_pos_y = row,
            territorySize = side + 1,
        };
        var cells = TerritoryProxy.GenerateTerritoryTilePos(column, row, side)
            .Where(cell => TerritoryRules.IsOnGrid(cell.Column, cell.Row))
            .Select(cell => new DomainItem(owner, cell.Column, cell.Row, TerritoryState.Active)).ToList();
        if (cells.Count > 0 && Proxy<TerritoryProxy>().AddFakeTerritory(cells))
            Redraw();
    }

    public void Clear()
    {
        if (side < 1 || FindProxy<TerritoryProxy>() is not { } territory)
            return;

        territory.ClearFakeTerritory();
        Redraw();
    }

    private void Redraw() => FindMediator<WorldMgrMediator>()?.InsertToTerritoryWaitingQueue(new HashSet<long> { m_alliance });
}
