/*
 * Turns a caravan's move state into a route line, a sound and a formation change, after Init has
 * looked the caravan up.
 */
namespace Client;

/// <summary>Shows a caravan, which only ever rolls: each time from the beginning of its present leg.</summary>
public sealed class TransportBehavior : Behavior
{
    private TransportLandObjData? m_caravan;
    private TroopAudio? m_sounds;

    public override bool Init(long id)
    {
        m_caravan = TroopHelp.GetTransportLandObjData(id);
        m_sounds = m_caravan == null ? null : SoundsOf(m_caravan);
        // True even when no caravan was found, which is why OnMOVE has to test for null itself.
        return true;
    }

    public override void OnMOVE()
    {
        if (m_caravan == null)
            Log.Error("数据空了不能移动");
        // Stops for the missing caravan logged above and also, without a log, for an empty path.
        if (m_caravan is not { objectId: var id, movePath: { Count: > 0 } path, autoMoveIndex: var index })
            return;

        if (NextPoint(path, index) is not { } next)
        {
            WarnOfPath("运输车", id);
            return;
        }

        m_sounds?.PlayMoveAudio();
        Lines?.AddTroopLine(id, path, Lines.GetLineColor(id));
        Formations.ChangeFormationState(
            ENMU_FORMATION_TYPE.COMMON, id, ENMU_FORMATION_STATE.MOVE, path[index], next, m_caravan.moveSpeed, false);
    }
}
