namespace Client;

/// <summary>The white lines of orders that are not given yet: of a drag, of each march of a group, and to a chosen target.</summary>
internal sealed class OrderLines(CommandSource source)
{
    private const string Asset = "troop_line_drag_move";

    private readonly Dictionary<long, TroopLineInfo> m_groupLines = [];
    private TroopLineInfo? m_troopLine, m_drawLine;

    /// <summary>The end of the line to a chosen target, which is laid anew in every frame because its march may move.</summary>
    private Vector2? m_drawnTo;

    public void LayDragLine(Vector2 end, long targetId) => Lay(m_troopLine ??= NewLine(), source.Id, end, targetId);

    public void LayGroupLines(IReadOnlyList<long> group, Vector2 end, long targetId)
    {
        foreach (var id in group)
        {
            if (TroopHelp.GetLandObjData(id) == null)
                continue;

            if (!m_groupLines.TryGetValue(id, out var line))
                m_groupLines[id] = line = NewLine();

            Lay(line, id, end, targetId);
        }
    }

    public void SetDrawLine(Vector2 end) => m_drawnTo = end;

    /// <summary>It starts at the city while no march is selected.</summary>
    public void DrawLine()
    {
        if (m_drawnTo is { } end)
            Lay(m_drawLine ??= NewLine(), source.Id, end, 0);
    }

    public void RemoveDrawLine()
    {
        Remove(m_drawLine);
        (m_drawLine, m_drawnTo) = (null, null);
    }

    public void RemoveTroopLine()
    {
        m_troopLine?.Destroy();
        m_troopLine = null;
    }

    public void RemoveGroupLines()
    {
        foreach (var line in m_groupLines.Values)
            Remove(line);

        m_groupLines.Clear();
    }

    private static TroopLineInfo NewLine()
    {
        var line = new TroopLineInfo();
        line.LoadTroopLine(false, Asset, Proxy<TroopProxy>().IsArmyPopUITargetMarch);
        line.ChangeLineColor(RS.white);
        return line;
    }

    /// <summary>Stays until the line has come that may take its place.</summary>
    private static void Remove(TroopLineInfo? line)
    {
        if (line != null)
            Timer.Start(0, line.Destroy);
    }

    private static void Lay(TroopLineInfo line, long fromId, Vector2 end, long targetId)
    {
        Vector2[] path =
        [
            CommandSource.GetSelectTroopPos(fromId).XZ(),
            TroopHelp.GetLandObjData(targetId) is { } target ? TroopHelp.GetShownPos(target).XZ() : end,
        ];
        TroopHelp.ConvertMovePathToLinePath(fromId, path, targetId);
        line.SetActive(path[0] != path[1]);
        if (path[0] != path[1])
            line.SetTroopLinePath(path);
    }
}
