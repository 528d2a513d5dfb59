// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using static Client.ENMU_FORMATION_STATE;

namespace Client;

/// <summary>Shows a guardian by its entry in the store of records, which the live server does not fill.</summary>
public sealed class GuardianBehavior : Behavior
{
    /// <summary>
    /// How many units of a record's position make one unit of the drawn map.
    /// </summary>
    private const int RecordUnits = 100;

    /// <summary>
    /// Both fields are empty until Init has returned true, so no state method may run before that.
    /// </summary>
    private MapObjectInfoEntity m_record = null!;
    private Guardian m_formation = null!;

    private Vector2 Drawn => m_formation.Object.Position.XZ();

    /// <summary>
    /// Null when the path has no point to go to, which each caller has to allow for.
    /// </summary>
    private Vector2? Next => NextPoint(m_record.path, m_record.autoMoveIndex);

    private Vector2 Enemy => GetAttackPos(m_record.atkId, m_record.targetAngle, m_record.gameobject);

    private float Speed => TroopHelp.GetMoveSpeed(m_record.path, m_record.arrivalTime, m_record.startTime);

    public override bool Init(long id)
    {
        if (Proxy<WorldMapObjectProxy>().GetWorldMapObjectByobjectId(id) is not { } record)
            return false;

        // Written before the formation is looked up, so the record takes the state even if Init
        // then returns false.
        record.monsterArmyStatus = State;
        // An id that the troop formations already hold is refused. Passing this test also proves
        // that GuardianHandler exists, which Command and NoFight rely on.
        if (Map.GuardianHandler?.GetFormationGuardian(id) is not { } formation || Formations.IsContainTroop(id))
            return false;

        (m_record, m_formation) = (record, formation);
        return true;
    }

    public override void OnIDLE()
    {
        Command(IDLE, Drawn, Ahead(m_formation.Object), Pace);
        NoFight();
        // The cast comes before the product, so a drawn 12.7 is stored as 1200. The record is
        // changed before the notice that carries it.
        m_record.objectPos = new() { x = (long)Drawn.X * RecordUnits, y = (long)Drawn.Y * RecordUnits };
        Notify(CmdConstant.MapObjectHUDUpdate, m_record);
    }

    public override void OnMOVE()
    {
        // Without a next point the formation keeps its last order, and its fight signs stay as
        // they are.
        if (Next is not { } next)
        {
            WarnOfPath("守护者", m_record.objectId);
            return;
        }

        // Starts from the path's current point, not from where the formation is drawn.
        Command(MOVE, m_record.path[m_record.autoMoveIndex], next, Speed);
        NoFight();
    }

    public override void OnFIGHT()
    {
        Command(FIGHT, Drawn, Enemy, Pace, times: 2);
        SendFightEvent(m_record.objectId);
    }

    public override void OnFIGHTMOVE()
    {
        if (Next is { } next)
            Command(FIGHT, next, Enemy, Pace, times: 3);
        // Sent even when there was no next point and so no order.
        SendFightEvent(m_record.objectId);
    }

    public override void OnFIGHTANDFOLLOWUP()
    {
        if (Next is { } next)
            Command(MOVE, Drawn, next, Speed);
    }

    /// <summary>
    /// Gives the formation the same order as many times as asked, one straight after the other.
    /// </summary>
    private void Command(ENMU_FORMATION_STATE state, Vector2 from, Vector2 to, float speed, int times = 1)
    {
        for (var i = 0; i < times; i++)
            Map.GuardianHandler!.SetStates(m_formation, state, from, to, speed);
    }

    private void NoFight()
    {
        if (m_record.objectId < 1)
            return;

        // A beaten guardian fades out instead of having its fight label removed by notice.
        if (TroopHelp.IsHaveState(m_record.status, ArmyStatus.MONSTER_FAILED))
            Map.GuardianHandler!.FadeOut_S(m_formation);
        else
            Notify(CmdConstant.MapRemoveMonsterFightHud, m_record.objectId);
    }
}
