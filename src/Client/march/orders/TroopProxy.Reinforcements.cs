/*
 * Keeps the reinforcements of each object by entity id and uses them to decide whether a dragged
 * march may join. DragTroopSendReenforce records the drag and asks the server;
 * OnReenforceQueryInfoReply stores the answer, and FinishDrag then orders the march, opens the way
 * to a new one, or shows a tip. Between full answers, AddReenforceArmyData and
 * RemoveReenforceArmyData adjust the stored entry one army at a time.
 */
using Protomsg;

namespace Client;

// Who reinforces which object, as far as the server has told, and the drag that waits to hear it.
public sealed partial class TroopProxy
{
    public Dictionary<long, ReenforceInfo> ReenForceTroopDic { get; } = [];

    /// <summary>
    /// This flag decides whether a drag is waiting; CurDragReenforeData stays filled after the
    /// answer.
    /// </summary>
    public bool IsDragTroopReenforce { get; set; }

    public ReenforceData? CurDragReenforeData { get; set; }

    /// <summary>Asks for the room at the target; the answer gives the order.</summary>
    public void DragTroopSendReenforce(long objectId, ArmyLandObjData? army, TroopPosInfo? pos, DragReenType type)
    {
        // Only one drag can wait. A second replaces the first, whose answer then merely updates
        // the dictionary because its id no longer matches.
        CurDragReenforeData = new ReenforceData(objectId, army) { posInfo = pos, reenType = type };
        IsDragTroopReenforce = true;
        SendMonitorBuildArmy(objectId, true);
    }

    public void SendMonitorBuildArmy(long entityId, bool isPrecheck = false) =>
        Send(new MsgCL2GSReenforceQueryInfoRequest { EntityId = (ulong)entityId, IsPrecheck = isPrecheck });

    public void OnReenforceQueryInfoReply(MsgGS2CLReenforceQueryInfoReply reply)
    {
        // Null when no drag waits, which also makes the id comparison below return early.
        var drag = IsDragTroopReenforce ? CurDragReenforeData : null;
        if (Refused(reply.ErrorCode) || reply.Info is not { } info)
        {
            // A reply without info has no id to match, so it ends whatever drag is waiting.
            IsDragTroopReenforce = false;
            return;
        }

        // Must come before FinishDrag, which counts the soldiers through the dictionary and not
        // through info.
        AddReenForceTroopDic((long)info.EntityId, info);
        Notify(CmdConstant.AllianceBuildArmyUpdate);

        // The answer to a window's earlier question about another object says nothing of the drag.
        if (drag?.reenId != (long)info.EntityId)
            return;

        IsDragTroopReenforce = false;
        FinishDrag(drag, info);
    }

    public ReenforceInfo? GetReenforceInfo(long entityId) => ReenForceTroopDic.GetValueOrDefault(entityId);

    public void AddReenForceTroopDic(long entityId, ReenforceInfo info) => ReenForceTroopDic[entityId] = info;

    public void RemoveReenForceTroopDic(long entityId) => ReenForceTroopDic.Remove(entityId);

    public void ClearReenForceTroopDic() => ReenForceTroopDic.Clear();

    public void AddReenforceArmyData(long entityId, ReenforceArmyData? army)
    {
        if (army == null)
            return;

        // The first army to arrive at an unknown object becomes its leader. Such an entry has no
        // Capacity until a server answer replaces it.
        ReenForceTroopDic.TryAdd(entityId, new ReenforceInfo { EntityId = (ulong)entityId, LeaderEntityId = army.EntityId });
        ReenForceTroopDic[entityId].Reenforces.Add(army);
        Notify(CmdConstant.AllianceBuildArmyUpdate);
    }

    public void RemoveReenforceArmyData(long entityId, long leaveEntityId)
    {
        var armies = GetReenforceInfo(entityId)?.Reenforces;
        if (armies?.FirstOrDefault(army => (long)army.EntityId == leaveEntityId) is { } leaving)
            armies.Remove(leaving);
        Notify(CmdConstant.AllianceBuildArmyUpdate);
    }

    /// <summary>The soldiers who reinforce an object.</summary>
    public long GetHaveReenForceNum(long entityId) =>
        GetReenforceInfo(entityId)?.Reenforces.Sum(RallyTroopsProxy.GetReinforceArmyCount) ?? 0;

    private void FinishDrag(ReenforceData drag, ReenforceInfo info)
    {
        var march = drag.reenType == DragReenType.Troop ? drag.armyData : null;
        // With a capacity of 100000 and 60000 present, a march of 50000 gives -10000 and is
        // refused, while one of 40000 gives 0 and just fits. Without a march, the 40000 left is
        // passed on as the limit for a new one.
        var room = info.Capacity - GetHaveReenForceNum(drag.reenId) - (march?.armyCount ?? 0);
        // Only a castle refuses a second army of the same player, and this is tested before the
        // room.
        if (info.EntityType == EntityType.KEntityTypeCastle && info.Reenforces.Any(army => IsMyTroopId((long)army.EntityId)))
        {
            Tip.CreateTip(730274, Tip.TipStyle.Middle).Show();
        }
        else if (room < 0)
        {
            Tip.CreateTip(730275, Tip.TipStyle.Middle).Show();
        }
        else if (march != null)
        {
            TroopMapMarCh(march.armyIndex, TroopAttackType.Reinforce, drag.reenId, drag.posInfo);
        }
        else
        {
            FightHelper.Instance.ReinforeTroop(drag.reenId, room);
        }
    }
}
