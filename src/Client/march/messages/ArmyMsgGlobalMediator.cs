/*
 * Receives the server's messages about armies and passes each on to the code that keeps or shows
 * the matter. Listen is the table of these routes: short ones go straight to a proxy, MarchMoves
 * or EntityMoves, the others through a handler that checks for errors and missing data first.
 * Replies to the player's orders share helpers that name lacking soldiers, take a vanished target
 * off the map, save the station choice and send what going to war requires. What was ordered is
 * not kept here but read back from the proxies, since a reply need not repeat it. Server ids are
 * cast to the signed ids that the client uses.
 */
using Protomsg;

namespace Client;

/// <summary>
/// Hands the server's messages about soldiers, marches, reinforcements, rallies and alarms to the proxies that they concern.
/// </summary>
public sealed class ArmyMsgGlobalMediator : GameMediator
{
    private readonly MarchTestKeys m_testKeys = new();

    private static TroopProxy Marches => Proxy<TroopProxy>();

    private static RallyTroopsProxy Rallies => Proxy<RallyTroopsProxy>();

    private static WarWarningProxy Alarms => Proxy<WarWarningProxy>();

    public override void Update()
    {
        // The test keys are polled in developer mode alone, so they do nothing for ordinary
        // players.
        if (GameSettings.Current.DeveloperMode)
            m_testKeys.Update();
    }

    protected override void Listen()
    {
        On<MsgGS2CLAllArmyNotice>(OnAllSoldiers);
        On<MsgGS2CLUpdateArmyNotice>(OnSoldiers);
        On<MsgGS2CLCreateMarchReply>(OnMarchCreated);
        On<MsgGS2CLMarchCommandReply>(OnCommandAnswered);
        On<MsgGS2CLMultiMarchReply>(reply => Marches.MultiMarchReply(reply));
        On<MsgGS2CLMarchCommandUpdateNotice>(notice => MarchMoves.OnCommand(notice));
        On<MsgGS2CLEntityMovePathNotice>(EntityMoves.OnPath);
        On<MsgGS2CLEntityStopMoveNotice>(EntityMoves.OnStop);
        On<MsgGS2CLEntityMultiStrikeNotice>(EntityMoves.OnMultiStrike);
        On(CmdConstant.NetWorkReconnecting, () => Marches.OnReconnecting());

        On<MsgGS2CLReenforceQueryInfoReply>(reply => Marches.OnReenforceQueryInfoReply(reply));
        On<MsgGS2CLReenforceUpdateInfoNotice>(OnReinforcements);
        On<MsgGS2CLReenforceAddArmyNotice>(OnReinforcementCame);
        On<MsgGS2CLReenforceLeaveArmyNotice>(OnReinforcementLeft);
        On<MsgGS2CLReenforceKickReply>(OnReinforcementKicked);

        On<MsgGS2CLCreateGuildMarchReply>(OnRallyCreated);
        On<MsgGS2CLGetGuildMarchListReply>(OnRallyList);
        On<MsgGS2CLGuildMarchChangeExpectationTypesReply>(OnRallyWishChanged);
        // New and changed rallies take the same way into the proxy; the isAdd flag alone tells
        // them apart.
        On<MsgGS2CLAddGuildMarchNotice>(notice => Rallies.UpdateRallyEntity(notice.Data, isAdd: true));
        On<MsgGS2CLUpdateGuildMarchNotice>(notice => Rallies.UpdateRallyEntity(notice.Data, isAdd: false));
        On<MsgGS2CLAddDefenceGuildMarchListNotice>(OnDefences);
        // Removes one rally by its entity id and passes the reason on, whereas the defence notice
        // below names a player instead of a rally.
        On<MsgGS2CLRemoveGuildMarchNotice>(notice => Rallies.RemoveRallyEntity((long)notice.GuildMarchEntityId, notice.Reason));
        On<MsgGS2CLRemoveDefenceGuildMarchListNotice>(notice => Rallies.RemoveRallyEntityByPlayerId((long)notice.PlayerId, true));

        On<MsgGS2CLMapAlarmNotice>(notice => Alarms.InitWarWarning(notice.Datas));
        On<MsgGS2CLMapAddAlarmNotice>(notice => Alarms.UpdateWarWarning(notice.Datas));
        On<MsgGS2CLRemoveAlarmNotice>(notice => Alarms.RemoveWarWarning(
            (long)notice.TargetEntityId, notice.SrcEntityIds.Select(id => (long)id), notice.ScoutPlayers.Select(id => (long)id)));
    }

    private static void OnAllSoldiers(MsgGS2CLAllArmyNotice notice)
    {
        // The notice carries the full list, so the old one is cleared first; otherwise soldiers
        // that are no longer listed would remain. OnSoldiers changes one entry and must not clear.
        Proxy<PlayerProxy>().ClearAllSoldiers();
        foreach (var info in notice.Infos)
            Proxy<PlayerProxy>().SetArmsInfo(info);
    }

    private static void OnSoldiers(MsgGS2CLUpdateArmyNotice notice)
    {
        if (notice.Info != null)
            Proxy<PlayerProxy>().SetArmsInfo(notice.Info);
    }

    private static void OnMarchCreated(MsgGS2CLCreateMarchReply reply)
    {
        // True for any error, not just for lacking soldiers, so nothing below runs for a refused
        // march.
        if (RefusedForSoldiers(reply.ErrorCode, reply.TroopIdSet))
        {
            // The target comes from the proxy's memory of the last order, as a refusal need not
            // carry a march.
            RemoveIfGone(reply.ErrorCode, Marches.LastMarchTargetId);
            return;
        }

        KeepStationChoice();
        // The station choice is already saved by now; without a command there is just no target to
        // go to war with.
        if (reply.March?.Command is not { } command)
            return;

        // A rally that is joined from afar is not on the map.
        var target = TroopHelp.GetLandObjData((long)command.TargetId) as IEntityOwnerData;
        // A known target counts if it is foreign. One that is not on the map counts if the order
        // was to join a rally; other unknown targets are left alone.
        if (target == null ? command.TargetType == MarchCommandTarget.KMarchCommandTargetJoinMarch : IsForeign(target))
            GoToWar((long)command.TargetId);
    }

    private static void OnRallyCreated(MsgGS2CLCreateGuildMarchReply reply)
    {
        // The reply is not asked for the target; the proxy remembers it from the request. Unlike a
        // joined rally, it must be on the map here to count.
        var targetId = Rallies.SendBCLaunchRally_TargetId;
        if (!RefusedForSoldiers(reply.ErrorCode, reply.TroopIdSet)
            && TroopHelp.GetLandObjData(targetId) is IEntityOwnerData target && IsForeign(target))
            GoToWar(targetId);
    }

    private static void OnCommandAnswered(MsgGS2CLMarchCommandReply reply)
    {
        // Taken before the error is looked at, so that a refused order is used up as well and does
        // not get matched with the next reply.
        var (targetId, armyIndex) = Marches.TakeAnswered();
        if (reply.ErrorCode != 0)
        {
            // Without a connection to the map the line that was being drawn is stopped too; the
            // refusal itself is handled as any other.
            if (reply.ErrorCode == (int)ErrorCode.KEcmapStateNotConnected)
                Notify(CmdConstant.OnTroopLineStop);
            RemoveIfGone(reply.ErrorCode, targetId);
            return;
        }

        KeepStationChoice();
        GoToWar(targetId);
        Notify(CmdConstant.OnUnSelectTroop, armyIndex);
        // The tip appears if the proxy asks for it, and after the march has been unselected.
        if (Marches.IsNeedAddMarchTip)
            Notify(CmdConstant.OnTroopLineTip);
    }

    private static bool RefusedForSoldiers(int errorCode, IList<int> lackingTroopIds)
    {
        // The result answers whether the order was refused at all; the tip about soldiers is a
        // side effect that some errors do not cause.
        if (errorCode == 0)
            return false;

        // A refusal that does not say which are lacking names all that were sent.
        if (lackingTroopIds.Count == 0 && errorCode == (int)ErrorCode.KEcmapNotEnougthTroopCount)
            lackingTroopIds = [.. (Marches.LastSoldiersDataSend ?? []).Where(unit => unit.unitCount > 0).Select(unit => unit.unitId)];

        // Ids without a definition drop out of the names: of two lacking ids with one unknown, the
        // tip names one. The names are looked up when the tip joins them, so a refusal without ids
        // costs nothing.
        var names = lackingTroopIds.Select(id => Data.Find<TroopDefine>(id)).OfType<TroopDefine>().Select(troop => Text(troop.name));
        if (lackingTroopIds.Count > 0)
            Tip.CreateTip(Text(OrderChecks.NotEnoughSoldiers, string.Join(LanguageUtils.Culture.TextInfo.ListSeparator, names))).Show();
        return true;
    }

    /// <summary>The map still shows a target that the server no longer has: it leaves as if the server had said so.</summary>
    private static void RemoveIfGone(int errorCode, long targetId)
    {
        // Posting the server's own kind of notice lets the usual removal do the work, instead of a
        // second way of taking things off the map. A target of 0 means that none is known.
        if (errorCode == (int)ErrorCode.KEcmapNotFoundEntity && targetId != 0)
            LandObjSimulator.Post(new MsgGS2CLRemoveSyncEntitieNotice { EntityIds = { (ulong)targetId } });
    }

    private static void KeepStationChoice() => Marches.troopSave.SetSituStationType(Marches.SituStation ? 1 : 0);

    /// <summary>
    /// One of the two tests is enough, so a building with a guild but no player is judged by its
    /// guild. An object with neither owner is not foreign, and attacking it does not count as war.
    /// </summary>
    private static bool IsForeign(IEntityOwnerData owner) =>
        (owner.PlayerRid != 0 && owner.PlayerRid != Proxy<PlayerProxy>().Rid)
        || (owner.GuildId != 0 && owner.GuildId != Proxy<PlayerProxy>().GuildId);

    /// <summary>Only now that the order is accepted, and only if the player has agreed to it for this target.</summary>
    private static void GoToWar(long targetId)
    {
        Proxy<CityBuffProxy>().SendWarFever(targetId);
        Proxy<CityBuffProxy>().SendRemovePeaceShield(targetId);
    }

    private static void OnReinforcements(MsgGS2CLReenforceUpdateInfoNotice notice)
    {
        // A notice without info names no entity either, so neither proxy could file it.
        if (notice.Info == null)
            return;

        Marches.AddReenForceTroopDic((long)notice.Info.EntityId, notice.Info);

        // Each proxy adds later arrivals to its own list.
        Rallies.UpdateRallyReinforces(notice.Info.Clone());
    }

    private static void OnReinforcementCame(MsgGS2CLReenforceAddArmyNotice notice)
    {
        if (notice.Reenforce == null)
            return;

        // Both proxies keep their own list, so both have to hear of each arrival and departure;
        // telling one alone would leave the two in disagreement.
        Marches.AddReenforceArmyData((long)notice.EntityId, notice.Reenforce);
        Rallies.AddReinforceArmy((long)notice.EntityId, notice.Reenforce);
    }

    private static void OnReinforcementLeft(MsgGS2CLReenforceLeaveArmyNotice notice)
    {
        Marches.RemoveReenforceArmyData((long)notice.EntityId, (long)notice.LeaveEntityId);
        Rallies.RemoveReinforceArmy((long)notice.EntityId, (long)notice.LeaveEntityId);
    }

    private static void OnReinforcementKicked(MsgGS2CLReenforceKickReply reply)
    {
        // In this reply EntityId is the place that was reinforced and TargetEntityId the army sent
        // away, the same order as in the notice of a departure. A refused kick changes nothing.
        if (reply.ErrorCode == 0)
            Rallies.RemoveReinforceArmy((long)reply.EntityId, (long)reply.TargetEntityId);
    }

    private static void OnRallyList(MsgGS2CLGetGuildMarchListReply reply)
    {
        // A failed request leaves the rallies already known in place instead of replacing them
        // with an empty list.
        if (reply.ErrorCode == 0)
            Rallies.SetRallyEntities(reply.Datas);
    }

    private static void OnRallyWishChanged(MsgGS2CLGuildMarchChangeExpectationTypesReply reply)
    {
        // Only confirms the change to the player; no rally data is touched here.
        if (reply.ErrorCode == 0)
            Tip.CreateTip(200125, Tip.TipStyle.Middle).Show();
    }

    private static void OnDefences(MsgGS2CLAddDefenceGuildMarchListNotice notice)
    {
        // Each entry is treated as a single added rally, so the defences join those already known
        // and an empty list does nothing.
        foreach (var rally in notice.Datas)
            Rallies.UpdateRallyEntity(rally, isAdd: true);
    }
}
