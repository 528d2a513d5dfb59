using Protomsg;

namespace Client;

/// <summary>Who reinforces which object, as far as the server has told, and the drags that wait to hear it.</summary>
internal sealed class Reinforcements
{
    /// <summary>For each question whose answer is still to come, the drag that waits for it; null for one of a window.</summary>
    private readonly List<ReenforceData?> m_asked = [];

    /// <summary>For questions before an order: the button that the player has tapped shows that it waits.</summary>
    private readonly RequestLock m_precheck = new();

    public Dictionary<long, ReenforceInfo> ByPlace { get; } = [];

    /// <summary>The latest of those that wait.</summary>
    public ReenforceData? Drag => m_asked.FindLast(drag => drag != null);

    /// <summary>Asks for the room at the target; the answer gives the order.</summary>
    public void AskForDrag(long objectId, ArmyLandObjData? army, TroopPosInfo? pos, DragReenType type)
    {
        var drag = new ReenforceData(objectId, army) { posInfo = pos, reenType = type };
        drag.IsWanted = army == null ? FightHelper.Instance.Want(drag) : () => TroopHelp.GetArmyLandObjData(army.objectId) == army;
        ForgetDrags([army?.objectId ?? 0]);
        Ask(objectId, true, drag);
    }

    public void Ask(long entityId, bool isPrecheck = false)
    {
        if (isPrecheck)
            m_precheck.InTurn(() => m_precheck.Send(() => Ask(entityId, isPrecheck, null)), order: entityId);
        else
            Ask(entityId, isPrecheck, null);
    }

    public void OnAnswer(MsgGS2CLReenforceQueryInfoReply reply)
    {
        var drag = m_asked.FirstOrDefault();
        m_asked.RemoveRange(0, Math.Min(1, m_asked.Count));
        if (reply.ErrorCode != 0 || reply.Info is not { } info)
            return;

        ByPlace[(long)info.EntityId] = info;
        Notify(CmdConstant.AllianceBuildArmyUpdate);
        if (drag?.reenId == (long)info.EntityId && drag.IsWanted())
            FinishDrag(drag, info);
    }

    /// <summary>These marches have got another order since. The city's new one counts as 0.</summary>
    public void ForgetDrags(ICollection<long> marches)
    {
        foreach (var (i, drag) in m_asked.ToList().Index())
        {
            if (drag != null && marches.Contains(drag.armyData?.objectId ?? 0))
                m_asked[i] = null;
        }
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
        m_asked.Clear();
        ByPlace.Clear();
    }

    private void Ask(long entityId, bool isPrecheck, ReenforceData? drag)
    {
        m_asked.Add(drag);
        Send(new MsgCL2GSReenforceQueryInfoRequest { EntityId = (ulong)entityId, IsPrecheck = isPrecheck });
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
            Proxy<TroopProxy>().GiveAlone(march, TroopAttackType.Reinforce, drag.reenId, drag.posInfo);
        }
        else
        {
            FightHelper.Instance.ReinforeTroop(drag.reenId, room);
        }
    }
}
