using Protomsg;

namespace Client;

/// <summary>Who reinforces which object, as far as the server has told, and the drag that waits to hear it.</summary>
internal sealed class Reinforcements
{
    public Dictionary<long, ReenforceInfo> ByPlace { get; } = [];

    public bool IsDragWaiting { get; set; }

    public ReenforceData? Drag { get; set; }

    /// <summary>Asks for the room at the target; the answer gives the order.</summary>
    public void AskForDrag(long objectId, ArmyLandObjData? army, TroopPosInfo? pos, DragReenType type)
    {
        Drag = new ReenforceData(objectId, army) { posInfo = pos, reenType = type };
        IsDragWaiting = true;
        Ask(objectId, true);
    }

    public void Ask(long entityId, bool isPrecheck = false) =>
        Send(new MsgCL2GSReenforceQueryInfoRequest { EntityId = (ulong)entityId, IsPrecheck = isPrecheck });

    public void OnAnswer(MsgGS2CLReenforceQueryInfoReply reply)
    {
        var drag = IsDragWaiting ? Drag : null;
        if (reply.ErrorCode != 0 || reply.Info is not { } info)
        {
            IsDragWaiting = false;
            return;
        }

        ByPlace[(long)info.EntityId] = info;
        Notify(CmdConstant.AllianceBuildArmyUpdate);

        // The answer to a window's earlier question about another object says nothing of the drag.
        if (drag?.reenId != (long)info.EntityId)
            return;

        IsDragWaiting = false;
        FinishDrag(drag, info);
    }

    public ReenforceInfo? At(long entityId) => ByPlace.GetValueOrDefault(entityId);

    public void Add(long entityId, ReenforceArmyData? army)
    {
        if (army == null)
            return;

        ByPlace.TryAdd(entityId, new ReenforceInfo { EntityId = (ulong)entityId, LeaderEntityId = army.EntityId });
        ByPlace[entityId].Reenforces.Add(army);
        Notify(CmdConstant.AllianceBuildArmyUpdate);
    }

    public void Remove(long entityId, long leaveEntityId)
    {
        var armies = At(entityId)?.Reenforces;
        if (armies?.FirstOrDefault(army => (long)army.EntityId == leaveEntityId) is { } leaving)
            armies.Remove(leaving);
        Notify(CmdConstant.AllianceBuildArmyUpdate);
    }

    /// <summary>The soldiers who reinforce an object.</summary>
    public long SoldiersAt(long entityId) =>
        At(entityId)?.Reenforces.Sum(RallyTroopsProxy.GetReinforceArmyCount) ?? 0;

    public void Forget()
    {
        (IsDragWaiting, Drag) = (false, null);
        ByPlace.Clear();
    }

    private void FinishDrag(ReenforceData drag, ReenforceInfo info)
    {
        var march = drag.reenType == DragReenType.Troop ? drag.armyData : null;
        var room = info.Capacity - SoldiersAt(drag.reenId) - (march?.armyCount ?? 0);
        if (info.EntityType == EntityType.KEntityTypeCastle
            && info.Reenforces.Any(army => Proxy<TroopProxy>().IsMyTroopId((long)army.EntityId)))
        {
            Tip.CreateTip(730274, Tip.TipStyle.Middle).Show();
        }
        else if (room < 0)
        {
            Tip.CreateTip(730275, Tip.TipStyle.Middle).Show();
        }
        else if (march != null)
        {
            Proxy<TroopProxy>().TroopMapMarCh(march.armyIndex, TroopAttackType.Reinforce, drag.reenId, drag.posInfo);
        }
        else
        {
            FightHelper.Instance.ReinforeTroop(drag.reenId, room);
        }
    }
}
