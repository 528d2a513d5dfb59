namespace Client;

/// <summary>How one kind of map object shows what it is doing. One instance serves them all, and is bound to each before it acts.</summary>
public abstract class Behavior
{
    /// <summary>The speed with which figures walk to their places when their formation stands.</summary>
    protected const float Pace = 2;

    /// <summary>The status that is being shown.</summary>
    public long State { get; set; }

    /// <summary>The one before, of whichever object.</summary>
    public long LastState { get; set; }

    protected static WorldMapLogicMgr Map => WorldMapLogicMgr.Instance;

    protected static ITroopMgr Formations => Map.TroopMgr!;

    protected static ITroopLine? Lines => Map.TroopLinesHandler?.GetITroopLine();

    protected string StateText => $"{TroopHelp.GetTroopState(State)} {HotfixUtil.ArmyStatusToString(State)}";

    /// <returns>False if there is nothing to show it with; then no other call follows.</returns>
    public abstract bool Init(long id);

    public virtual void OnMOVE()
    {
    }

    public virtual void OnIDLE()
    {
    }

    public virtual void OnFIGHT()
    {
    }

    /// <summary>It walks to its place around its enemy.</summary>
    public virtual void OnFIGHTMOVE()
    {
    }

    /// <summary>It pursues its enemy.</summary>
    public virtual void OnFIGHTANDFOLLOWUP()
    {
    }

    /// <summary>What a march faces in a fight: its target, or else the way of its angle, or straight on.</summary>
    public static Vector2 GetAttackPos(Troop formation, ArmyLandObjData army)
    {
        if (TroopHelp.GetLandObjData(army.targetId) is { } target)
            return target.gameobject.OrNull()?.Position.XZ() ?? target.objectPos;

        return army.attackAngle == 0
            ? Ahead(formation.Object)
            : formation.Object.Position.XZ() + TroopHelp.Rotated(Vector2.UnitX, army.attackAngle);
    }

    /// <summary>What a monster faces. Its angle is in hundredths of a degree.</summary>
    public static Vector2 GetAttackPos(long targetId, float angle, SceneObject? monster)
    {
        if (targetId == 0)
            Log.Error("野蛮人或者守护者目标不存在！");
        return Formations.GetTroop(targetId)?.Object.Position.XZ()
            ?? monster.OrNull()?.Position.XZ() + TroopHelp.Rotated(Vector2.UnitX, angle / 100)
            ?? Vector2.Zero;
    }

    /// <summary>A whole unit ahead: far from the map's origin, a shorter step would be rounded into another direction.</summary>
    protected static Vector2 Ahead(SceneObject formation) => (formation.Position + formation.Forward).XZ();

    /// <summary>The end of the leg that begins at that point of the path; null where none does.</summary>
    protected static Vector2? NextPoint(List<Vector2> path, int index) => index >= 0 && index + 1 < path.Count ? path[index + 1] : null;

    /// <summary>
    /// After a stall, the server's clock can be legs ahead of the drawing. What starts from its place must head on from there.
    /// </summary>
    protected static void CatchUp(MovingLandObjData data) =>
        data.autoMoveIndex = Math.Max(data.autoMoveIndex, Math.Min(data.GetMoveIndex(), data.movePath.Count - 2));

    protected static void WarnOfPath(string who, long id, string more = "") => Log.Warning($"{who}，移动路径有问题，通知服务器检查{id}{more}");

    /// <summary>Binds the object's sounds, which silences them.</summary>
    protected static TroopAudio? SoundsOf(LandObjDataBase data)
    {
        var sounds = TroopAudio.CheckComponent(data.gameobject);
        sounds?.Init(data);
        return sounds;
    }

    protected static void SendFightEvent(long id) => Notify(CmdConstant.MapCreateMonsterFightHud, id);

    protected bool Has(ArmyStatus flag) => TroopHelp.IsHaveState(State, flag);
}
