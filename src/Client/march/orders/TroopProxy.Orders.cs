using Protomsg;
using static Protomsg.MarchCommandTarget;

namespace Client;

// The orders that leave for the server. Whatever a caller says about staying in place, SituStation is what is sent.
public sealed partial class TroopProxy
{
    internal const int NotEnoughSoldiers = 200010;

    /// <summary>The target of each command whose answer is still to come.</summary>
    private readonly Queue<long> m_unansweredTargets = [];

    /// <summary>The command that several marches get, each with its own place, once the server has chosen the places.</summary>
    private MsgCL2GSMarchCommandRequest? m_tempMsg;

    /// <summary>Of the latest request for a new march.</summary>
    public MarchCommandTarget LastMarchrequestType { get; set; }

    public List<FormationUnit>? LastSoldiersDataSend { get; private set; }

    /// <summary>Of the latest command to a march that is under way.</summary>
    public MarchCommandTarget LastMarchTargetType { get; private set; }

    /// <summary>Of the latest order of either kind.</summary>
    public long LastMarchTargetId { get; set; }

    public vector2d TroopMarchPos { get; set; } = new();

    /// <summary>The latest command was a move to open ground.</summary>
    public bool IsNeedAddMarchTip { get; set; }

    public bool IsSendRetreatMsg { get; set; }

    public bool IsSendByRetreatBtn { get; set; }

    public MarchCommandTarget ChangeBCCommandTargetType(TroopAttackType type) => type switch
    {
        TroopAttackType.Space => KMarchCommandTargetPosition,
        TroopAttackType.Attack => KMarchCommandTargetBattle,
        TroopAttackType.Reinforce => KMarchCommandTargetJoinReenforce,
        TroopAttackType.Assembled => KMarchCommandTargetJoinMarch,
        TroopAttackType.Collect => KMarchCommandTargetCollect,
        TroopAttackType.Retreat => KMarchCommandTargetMoveBack,
        TroopAttackType.Stationed => KMarchCommandTargetStation,
        _ => KMarchCommandTargetNone,
    };

    /// <summary>Sends a new march out of the city, towards a place in server units.</summary>
    public void SendNewMsgMarchRequest(
        int heroId, int viceId, List<FormationUnit> units, TroopAttackType type, long targetId, (int x, int y) pos, bool isSituStation)
    {
        (LastSoldiersDataSend, LastMarchrequestType, LastMarchTargetId) = (units, ChangeBCCommandTargetType(type), targetId);
        PlayMoveVoice(heroId);

        var army = new Protomsg.ArmyData { Hero1 = (uint)heroId, Hero2 = (uint)viceId };
        foreach (var unit in units.Where(unit => unit.unitCount >= 1))
            army.CurrentTroops.Add(new Protomsg.TroopData { TroopId = (uint)unit.unitId, TroopUints = (uint)unit.unitCount });
        Send(new MsgCL2GSCreateMarchRequest { Command = Command(type, targetId, new vector2d { X = pos.x, Y = pos.y }), Army = army });
        SendEventTrancking(targetId);
    }

    /// <summary>Orders a march on the map, and those selected with it, after all checks and questions.</summary>
    public void TroopMapMarCh(
        int armyIndex, TroopAttackType type, long targetId, TroopPosInfo? pos = null, bool isSituStation = false, bool isCheckWar = true)
    {
        if (type == TroopAttackType.Attack)
        {
            if (TroopHelp.GetLandObjData(targetId) is { } target)
            {
                var place = PosHelper.ClientPosToServerV2(target.objectPos);
                pos ??= new TroopPosInfo { x = place.X, y = place.Y };
                isCheckWar &= !TroopHelp.IsMonsterType(target.objectType);
            }

            if (!FightHelper.Instance.CheckStronghold(targetId, OpenPanelType.None) || (isCheckWar && !CheckTroopAttack(targetId, Order)))
                return;
        }

        var mayStartWar = type == TroopAttackType.Scouts || (isCheckWar && type is TroopAttackType.Attack or TroopAttackType.Assembled);
        if (!mayStartWar || !CheckWarFever(armyIndex, type, targetId, pos, isSituStation))
            Order();

        void Order() => OnMapMarCh(armyIndex, type, targetId, pos, isSituStation);
    }

    /// <summary>Calls this march home, whatever is selected on the map, and its captain answers.</summary>
    public void Recall(ArmyLandObjData army)
    {
        ClearMultiSelectTroopList();
        PlayMoveVoice(army.mainHeroId);
        TroopMapMarCh(army.armyIndex, TroopAttackType.Retreat, 0);
    }

    /// <summary>The order once the player has agreed to what it costs.</summary>
    public void OnMapMarCh(int armyIndex, TroopAttackType type, long targetId, TroopPosInfo? pos, bool isSituStation)
    {
        if (!GetIsCollectRssItem(targetId) || !CheckTroopMapMarch(armyIndex, type, targetId))
            return;

        SendEventTrancking(targetId);
        OnMapBCMarch(armyIndex, type, targetId, pos, isSituStation);
    }

    /// <summary>The order without any check.</summary>
    public void OnMapBCMarch(int armyIndex, TroopAttackType type, long targetId, TroopPosInfo? pos, bool isSituStation)
    {
        (IsNeedAddMarchTip, IsSendRetreatMsg) = (type == TroopAttackType.Space, type == TroopAttackType.Retreat);
        (LastMarchTargetType, LastMarchTargetId) = (ChangeBCCommandTargetType(type), targetId);
        TroopMarchPos = Place(type is TroopAttackType.Space or TroopAttackType.Attack or TroopAttackType.Collect ? pos : null);

        var request = new MsgCL2GSMarchCommandRequest { Command = Command(type, targetId, TroopMarchPos) };
        var isGroup = MultiSelectTroopList.Count > 1;
        if (isGroup && type == TroopAttackType.Space)
        {
            m_tempMsg = request;
            SendMultiMarch(armyIndex, type, targetId, pos, isSituStation);
            return;
        }

        SendCommand(request, armyIndex);
        if (!isGroup)
            return;

        foreach (var other in SelectedBeside(armyIndex))
            SendCommand(request, other);
        ClearMultiSelectTroopList();
    }

    /// <summary>Asks for a place near the target for each of the selected marches.</summary>
    public void SendMultiMarch(int armyIndex, TroopAttackType type, long targetId, TroopPosInfo? pos, bool isSituStation)
    {
        var main = TroopHelp.GetArmyLandObjData(CurSelectTroopId)?.armyIndex ?? armyIndex;
        var command = new MultiMarchCommand { MainMarchIdx = (uint)main, Position = Place(pos) };
        command.RptMarchPos.Add(SelectedBeside(main).Select(other => new MarchPos { MarchIdx = (uint)other }));
        Send(new MsgCL2GSMultiMarchRequest { Command = command });
    }

    public void MultiMarchReply(MsgGS2CLMultiMarchReply reply)
    {
        if (!Refused(reply.ErrorCode) && m_tempMsg is { } request)
        {
            foreach (var march in reply.RptMarchPos)
                SendCommand(request, (int)march.MarchIdx, march.Position);
        }

        ClearMultiSelectTroopList();
    }

    /// <summary>The target of the command that the server has just answered; 0 if none was waiting.</summary>
    public long TakeAnsweredTarget() => m_unansweredTargets.TryDequeue(out var targetId) ? targetId : 0;

    public void SendEventTrancking(long targetId)
    {
        EnumEventTracking? kind = TroopHelp.GetLandObjData(targetId) switch
        {
            BarbarianLandObjData { objectType: RssType.Monster, monsterDefine: { type: 1, level: >= 1 and <= 6 } barbarian } =>
                EnumEventTracking.BarbarianLevel1 + (barbarian.level - 1),
            { objectType: var type } when type is RssType.Troop or RssType.City
                || TroopHelp.IsAttackGuildType(type) || TroopHelp.IsStrongHoldType(type) => EnumEventTracking.SoloBattle,
            _ => null,
        };
        if (kind != null)
            Notify(CmdConstant.EventTracking, new EventTrackingData(kind.Value));
    }

    private static vector2d Place(TroopPosInfo? pos) => new() { X = pos?.x ?? 0, Y = pos?.y ?? 0 };

    private static void PlayMoveVoice(int heroId)
    {
        if (Data.Find<HeroDefine>(heroId) is { } hero)
            AudioManager.Instance.PlaySound(hero.voiceMove);
    }

    private MarchCommand Command(TroopAttackType type, long targetId, vector2d pos) =>
        new() { Position = pos, TargetType = ChangeBCCommandTargetType(type), TargetId = (ulong)targetId, IsQuarter = SituStation ? 1 : 0 };

    private IEnumerable<int> SelectedBeside(int armyIndex) =>
        MarchesOf(MultiSelectTroopList).Select(army => army.armyIndex).Where(index => index != armyIndex);

    private void SendCommand(MsgCL2GSMarchCommandRequest order, int armyIndex, vector2d? pos = null)
    {
        var request = order.Clone();
        request.MarchIndex = (uint)armyIndex;
        request.Command.Position = pos ?? request.Command.Position;
        m_unansweredTargets.Enqueue((long)request.Command.TargetId);
        Send(request);
    }

    private void ForgetOrders()
    {
        m_unansweredTargets.Clear();
        m_tempMsg = null;
        (IsDragTroopReenforce, CurDragReenforeData) = (false, null);
        ClearMultiSelectTroopList();
        ClearReenForceTroopDic();
    }
}
