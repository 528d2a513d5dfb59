/*
 * Turns a scout's idle and move states into formation changes. Init has to return true first,
 * because both handlers read the map object it binds without checking for null, and both finish in
 * Command, which also tells the HUD when the scout is the player's own.
 */
namespace Client;

/// <summary>Shows a scout, who rides and stops but never fights.</summary>
public sealed class ScoutBehavior : Behavior
{
    private ScoutLandObjData m_scout = null!;
    private TroopAudio? m_sounds;

    public override bool Init(long id)
    {
        if (TroopHelp.GetScoutLandObjData(id) is not { } scout || scout.gameobject.IsMissing())
            return false;

        (m_scout, m_sounds) = (scout, SoundsOf(scout));
        return true;
    }

    /// <summary>He stands facing away from the map's origin.</summary>
    public override void OnIDLE()
    {
        Lines?.RemoveTroopLine(m_scout.objectId);
        // The end point serves as a direction, one unit further out than the position: a scout at
        // (30, 40) is told to face (30.6, 40.8).
        Command(ENMU_FORMATION_STATE.IDLE, m_scout.objectPos, m_scout.objectPos + m_scout.gameobject!.Position.XZ().Normalized(), Pace);
    }

    public override void OnMOVE()
    {
        var (id, path) = (m_scout.objectId, m_scout.movePath);
        CatchUp(m_scout);
        if (NextPoint(path, m_scout.autoMoveIndex) is not { } next)
        {
            // An empty path ends the move in silence; only a path that has points but no next one
            // is warned of.
            if (path.Count > 0)
                WarnOfPath("斥候", id);
            return;
        }

        m_sounds?.PlayMoveAudio();
        Lines?.RemoveTroopLine(id);
        Lines?.AddTroopLine(id, path, Lines.GetLineColor(id));
        Command(ENMU_FORMATION_STATE.MOVE, m_scout.GetMovePos(), next, m_scout.moveSpeed);
        AutoMove.Trace(m_scout, () => $"ScoutMove: {id} startV2:{m_scout.GetMovePos()} endV2:{next} moveSpeed:{m_scout.moveSpeed}");
    }

    private void Command(ENMU_FORMATION_STATE state, Vector2 from, Vector2 to, float speed)
    {
        Formations.ChangeFormationState(ENMU_FORMATION_TYPE.COMMON, m_scout.objectId, state, from, to, speed, false);
        if (m_scout.isPlayerHave)
            Notify(CmdConstant.MapUpdateTroopHud, m_scout.objectId);
    }
}
