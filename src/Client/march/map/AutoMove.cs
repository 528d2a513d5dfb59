namespace Client;

/// <summary>
/// Watches one formation, and starts the next leg of its path when it reaches a corner. The last point is the server's to tell.
/// </summary>
public sealed class AutoMove
{
    private const float Reached = 0.01f;

    private readonly MovingLandObjData m_landData;

    public AutoMove(MovingLandObjData data)
    {
        m_landData = data;
        Trace(data, () => $"AutoMove {data.objectId} , movePath:{string.Join(' ', data.movePath)} targetIndex:{data.autoMoveIndex + 1}");
    }

    /// <summary>Its entity has left the map.</summary>
    public bool IsOver => m_landData.LoadStatus == LandObjLoadStatus.Removed;

    public void Update()
    {
        var (corner, path) = (m_landData.autoMoveIndex + 1, m_landData.movePath);
        if (corner < 1 || corner >= path.Count - 1 || m_landData.gameobject.OrNull() is not { } formation
            || Vector2.Distance(formation.Position.XZ(), path[corner]) >= Reached)
            return;

        SetAutoMoveIndex(corner);
        WorldMapLogicMgr.Instance.BehaviorHandler?.ChageState(m_landData.objectId, m_landData.armyStatus);
    }

    public void SetAutoMoveIndex(int index)
    {
        m_landData.autoMoveIndex = index;
        Trace(m_landData, () => $"AutoMove SetAutoMoveIndex {m_landData.objectId} autoMoveIndex:{index}");
    }

    internal static void Trace(LandObjDataBase data, Func<string> line)
    {
        if (DebugLogSetting.ScoutMoveDebug && data is ScoutLandObjData)
            CoreUtils.logService.Record(line());
    }
}
