using Protomsg;
using static Protomsg.MarchCommandTarget;

namespace Client;

/// <summary>
/// The orders that leave for the server, and what is remembered of the latest. Whatever a caller says about staying in place, the
/// player's own choice is what is sent.
/// </summary>
internal sealed class MarchOrders(TroopProxy marches)
{
    /// <summary>The target and the march of each command whose answer is still to come.</summary>
    private readonly Queue<(long TargetId, int ArmyIndex)> m_unanswered = [];

    /// <summary>
    /// The commands that several marches get, each with its own place, once the server has chosen the places; and by their entities those
    /// marches that have got no other order since.
    /// </summary>
    private readonly Queue<(MsgCL2GSMarchCommandRequest Order, HashSet<long> Marches)> m_groupOrders = [];

    /// <summary>Of the latest order, to a new march or to one that is under way.</summary>
    public MarchCommandTarget LastType { get; set; }

    public List<FormationUnit>? LastSoldiers { get; private set; }

    /// <summary>Of the latest order of either kind.</summary>
    public long LastTargetId { get; set; }

    public vector2d LastPlace { get; set; } = new();

    /// <summary>The latest command was a move to open ground.</summary>
    public bool IsToOpenGround { get; set; }

    /// <summary>The latest command was to come home, and has not been carried out yet.</summary>
    public bool IsRetreat { get; set; }

    /// <summary>It was ordered with the button at the march itself.</summary>
    public bool IsRetreatByButton { get; set; }

    public static MarchCommandTarget CommandFor(TroopAttackType type) => type switch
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

    /// <summary>Sends builders to where a new alliance building is to stand. Its model shows the place until the site has been drawn.</summary>
    /// <param name="turn">In which the request waits its turn.</param>
    /// <param name="order">With the building, its place and its model.</param>
    /// <param name="marchIndex">0 for a new march.</param>
    /// <param name="builders">Who goes.</param>
    public static void Build(RequestLock turn, OpenPanelData order, int marchIndex, Protomsg.ArmyData builders)
    {
        const float SecondsToDraw = 0.2f;
        var model = order.TakeModel();
        turn.Send<MsgGS2CLConstructGuildBuildingReply>(
            () => Proxy<AllianceProxy>().SendCreateBuilding(
                order.guildBuildingCfgID, (int)order.pos.X, (int)order.pos.Y, marchIndex, builders),
            released: () => model?.DestroyAfter(SecondsToDraw));
    }

    /// <summary>Tells the statistics whom the player attacks.</summary>
    public static void Track(long targetId)
    {
        EnumEventTracking? kind = TroopHelp.GetLandObjData(targetId) switch
        {
            BarbarianLandObjData { objectType: RssType.Monster, monsterDefine: { type: 1, level: >= 1 and <= 6 } barbarian } =>
                EnumEventTracking.BarbarianLevel1 + (barbarian.level - 1),
            { objectType: RssType.Troop or RssType.City } or { ClaimsLand: true } => EnumEventTracking.SoloBattle,
            _ => null,
        };
        if (kind != null)
            Notify(CmdConstant.EventTracking, new EventTrackingData(kind.Value));
    }

    public static void PlayMoveVoice(int heroId)
    {
        if (Data.Find<HeroDefine>(heroId) is { } hero)
            AudioManager.Instance.PlaySound(hero.voiceMove);
    }

    /// <summary>Sends a new march out of the city, towards a place in server units.</summary>
    public void SendOut(int heroId, int viceId, List<FormationUnit> units, TroopAttackType type, long targetId, (int x, int y) pos)
    {
        (LastSoldiers, LastType, LastTargetId) = (units, CommandFor(type), targetId);
        PlayMoveVoice(heroId);

        var army = new Protomsg.ArmyData { Hero1 = (uint)heroId, Hero2 = (uint)viceId };
        foreach (var unit in units.Where(unit => unit.unitCount >= 1))
            army.CurrentTroops.Add(new Protomsg.TroopData { TroopId = (uint)unit.unitId, TroopUints = (uint)unit.unitCount });
        Send(new MsgCL2GSCreateMarchRequest { Command = Command(type, targetId, new vector2d { X = pos.x, Y = pos.y }), Army = army });
        Track(targetId);
    }

    /// <summary>Orders a march on the map, and those selected with it, after all checks and questions.</summary>
    public void Order(int armyIndex, TroopAttackType type, long targetId, TroopPosInfo? pos = null, bool isCheckWar = true)
    {
        if (type == TroopAttackType.Attack)
        {
            if (TroopHelp.GetLandObjData(targetId) is { } target)
            {
                var place = PosHelper.ClientPosToServerV2(target.objectPos);
                pos ??= new TroopPosInfo { x = place.X, y = place.Y };
                isCheckWar &= !TroopHelp.IsMonsterType(target.objectType);
            }

            if (!FightHelper.Instance.CheckStronghold(targetId, OpenPanelType.None) || (isCheckWar && !OrderChecks.ApproveAttack(targetId, Give)))
                return;
        }
        else if (type == TroopAttackType.Assembled && isCheckWar && !RallyChecks.IsAgainstNobody(targetId)
            && !RallyChecks.MayEndShield(targetId, Give))
        {
            return;
        }

        var mayStartWar = type == TroopAttackType.Scouts || (isCheckWar && type is TroopAttackType.Attack or TroopAttackType.Assembled);
        if (!mayStartWar || !OrderChecks.GaveAsWar(type, targetId, Give))
            Give();

        void Give() => GiveAgreed(armyIndex, type, targetId, pos);
    }

    /// <summary>Calls this march home, whatever is selected on the map, and its captain answers.</summary>
    public void Recall(ArmyLandObjData army)
    {
        marches.ClearMultiSelectTroopList();
        PlayMoveVoice(army.mainHeroId);
        Order(army.armyIndex, TroopAttackType.Retreat, 0);
    }

    /// <summary>The order once the player has agreed to what it costs.</summary>
    public void GiveAgreed(int armyIndex, TroopAttackType type, long targetId, TroopPosInfo? pos)
    {
        if (!OrderChecks.RequireResearchFor(targetId))
            return;

        Track(targetId);
        Give(armyIndex, type, targetId, pos);
    }

    /// <summary>The order without any check, to this march and those selected with it.</summary>
    public void Give(int armyIndex, TroopAttackType type, long targetId, TroopPosInfo? pos)
    {
        var isGroup = marches.MultiSelectTroopList.Count > 1;
        Give(isGroup ? [armyIndex, .. SelectedBeside(armyIndex)] : [armyIndex], type, targetId, pos);
        if (isGroup)
            marches.ClearMultiSelectTroopList();
    }

    /// <summary>The order without any check, to these marches alone.</summary>
    public void Give(List<int> armies, TroopAttackType type, long targetId, TroopPosInfo? pos)
    {
        marches.IsSelectionOrdered = true;
        (IsToOpenGround, IsRetreat) = (type == TroopAttackType.Space, type == TroopAttackType.Retreat);
        (LastType, LastTargetId) = (CommandFor(type), targetId);
        LastPlace = Place(type is TroopAttackType.Space or TroopAttackType.Attack or TroopAttackType.Collect ? pos : null);

        var request = new MsgCL2GSMarchCommandRequest { Command = Command(type, targetId, LastPlace) };
        HashSet<long> ordered = [.. armies.Select(index => marches.GetArmyDataByIndex(index)?.objectId ?? 0)];
        Overtake(ordered);
        if (armies.Count > 1 && type == TroopAttackType.Space)
        {
            m_groupOrders.Enqueue((request, ordered));
            AskForPlaces(armies[0], pos);
            return;
        }

        foreach (var armyIndex in armies)
            SendCommand(request, armyIndex);
    }

    /// <summary>Asks for a place near the target for each of the selected marches.</summary>
    public void AskForPlaces(int armyIndex, TroopPosInfo? pos)
    {
        var main = TroopHelp.GetArmyLandObjData(marches.CurSelectTroopId)?.armyIndex ?? armyIndex;
        var command = new MultiMarchCommand { MainMarchIdx = (uint)main, Position = Place(pos) };
        command.RptMarchPos.Add(SelectedBeside(main).Select(other => new MarchPos { MarchIdx = (uint)other }));
        Send(new MsgCL2GSMultiMarchRequest { Command = command });
    }

    public void OnPlaces(MsgGS2CLMultiMarchReply reply)
    {
        if (!m_groupOrders.TryDequeue(out var group) || reply.ErrorCode != 0)
            return;

        foreach (var march in reply.RptMarchPos)
        {
            if (marches.GetArmyDataByIndex(march.MarchIdx) is { } army && group.Marches.Contains(army.objectId))
                SendCommand(group.Order, army.armyIndex, march.Position);
        }
    }

    /// <summary>The target and the march of the command that the server has just answered; 0 if none was waiting.</summary>
    public (long TargetId, int ArmyIndex) TakeAnswered() => m_unanswered.TryDequeue(out var order) ? order : default;

    public void Forget()
    {
        m_unanswered.Clear();
        m_groupOrders.Clear();
    }

    /// <summary>Of two orders to a march the later counts, also while the server is still being asked about the earlier one.</summary>
    private void Overtake(HashSet<long> ordered)
    {
        foreach (var (_, waiting) in m_groupOrders)
            waiting.ExceptWith(ordered);
        marches.ForgetDrags(ordered);
    }

    private static vector2d Place(TroopPosInfo? pos) => new() { X = pos?.x ?? 0, Y = pos?.y ?? 0 };

    private MarchCommand Command(TroopAttackType type, long targetId, vector2d pos) =>
        new() { Position = pos, TargetType = CommandFor(type), TargetId = (ulong)targetId, IsQuarter = marches.SituStation ? 1 : 0 };

    private IEnumerable<int> SelectedBeside(int armyIndex) =>
        marches.MultiSelectTroopList.Select(TroopHelp.GetArmyLandObjData).OfType<ArmyLandObjData>().Select(army => army.armyIndex)
            .Where(index => index != armyIndex);

    private void SendCommand(MsgCL2GSMarchCommandRequest order, int armyIndex, vector2d? pos = null)
    {
        var request = order.Clone();
        request.MarchIndex = (uint)armyIndex;
        request.Command.Position = pos ?? request.Command.Position;
        m_unanswered.Enqueue(((long)request.Command.TargetId, armyIndex));
        Send(request);
    }
}
