/*
 * Subscribes to the server's alliance messages and routes them: to the alliance and research
 * models, to MembershipNews, or onward as client commands. Listen registers the handlers topic by
 * topic. Accept wraps many of the replies that carry an error code and drops the failed ones,
 * while gift replies go through AcceptGift, which first releases the flag of the pending request.
 * The class keeps no state of its own, so what a message changes lives in the models behind
 * Alliance and Research.
 */
using Protomsg;

namespace Client;

/// <summary>Hands the server's messages about the alliance to its models.</summary>
public sealed class GuildMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(GuildMsgGlobalMediator);

    private const int HelpAskedText = 730001;

    /// <summary>
    /// Looks the proxy up at each use, so no instance is held here between messages.
    /// </summary>
    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    private static AllianceResarchProxy Research => Proxy<AllianceResarchProxy>();

    protected override void Listen()
    {
        ListenToMembership();
        ListenToHelp();
        ListenToGifts();
        ListenToBuildings();
        ListenToResearch();
        ListenToHolyLands();
        On<MsgGS2CLEmptyPosReply>(OnEmptyPosReply);
        // A reply that is lost with the link never reaches AcceptGift, so the flag has to be
        // dropped here as well, or it would stay set after the reconnection.
        On(CmdConstant.NetWorkReconnecting, () => Alliance.IsRequesting_gift = false);
    }

    /// <summary>
    /// Runs apply for error code 0. A failed reply leaves the models as they were, and nothing is
    /// shown from here.
    /// </summary>
    private static void Accept(int errorCode, Action apply)
    {
        if (errorCode == 0)
            apply();
    }

    /// <summary>
    /// A reply without a position sends no command on.
    /// </summary>
    private static void OnEmptyPosReply(MsgGS2CLEmptyPosReply reply)
    {
        if (reply.Pos is { } pos)
            Notify(CmdConstant.FuncContinueCurGuilde, new Vector2(pos.X, pos.Y));
    }

    /// <summary>
    /// Answers the player's own request for help. On failure the command goes out without an item,
    /// just to bring the bubble back; on success the tip is shown first.
    /// </summary>
    private static void OnAskForAssistReply(MsgGS2CLGuildAssistAskForAssistReply reply)
    {
        if (reply.ErrorCode != 0)
        {
            // The bubble that was tapped has hidden itself, and comes back with this.
            Notify(CmdConstant.AllianceHelp);
            return;
        }

        Tip.CreateTip(HelpAskedText, Tip.TipStyle.AllianceHelp).SetHelpType(Tip.AllianceHelpType.Self).Show();
        // The tip above does not need the item, but the command does, so a success without an item
        // ends with the tip.
        if (reply.Item != null)
            Notify(CmdConstant.AllianceReqHelpReply, reply.Item);
    }

    /// <summary>
    /// The flag falls before the error code is looked at. With error code 5, say, the flag is
    /// cleared and apply is skipped, so a refused gift does not leave a request pending.
    /// </summary>
    private static void AcceptGift(int errorCode, Action apply)
    {
        Alliance.IsRequesting_gift = false;
        Accept(errorCode, apply);
    }

    /// <summary>
    /// Both models are updated before the single command goes out, so a listener that reads gifts
    /// and treasures finds them in step.
    /// </summary>
    private static void OnGiftInfoNotice(MsgGS2CLGuildGiftInfoNotice notice)
    {
        Alliance.Gifts.UpdateAllianceGiftInfo(notice.Gift);
        Alliance.Treasures.UpdateAllianceGiftInfo(notice.Treasure);
        Notify(CmdConstant.AllianceGiftInfoReply);
    }

    /// <summary>
    /// The same notice goes to both models, and again the command waits until both have read it.
    /// </summary>
    private static void OnGiftRecvInfoNotice(MsgGS2CLGuildGiftRecvInfoNotice notice)
    {
        Alliance.Gifts.UpdatePlayerGiftInfo(notice);
        Alliance.Treasures.UpdatePlayerGiftInfo(notice);
        Notify(CmdConstant.AllianceGiftInfoChange);
    }

    /// <summary>
    /// A missing Info becomes an empty message, so the buildings' model is handed a list without
    /// buildings instead of null. The command comes last because its listeners read the models; the
    /// depot window, for one, draws its amounts and yields again on it.
    /// </summary>
    private static void OnBuildingListReply(MsgGS2CLGuildBuildingListReply reply)
    {
        if (reply.ErrorCode != 0)
            return;

        Alliance.Buildings.OnUpdateGuildBuildingList(reply.Info ?? new QueryGuildBuildingListInfo());
        Alliance.Share.Update(reply);
        Notify(CmdConstant.AllianceBuildUpdate);
    }

    /// <summary>
    /// Takes the crit of either kind of donation, resources or gems. A crit of 0 or less is
    /// ignored, while 2 would be passed on as it is.
    /// </summary>
    private static void OnDonateReply(int crit)
    {
        if (crit > 0)
            Research.DonateReply(crit);
    }

    /// <summary>
    /// Null means that the notice carried no data, and the model is then left alone.
    /// </summary>
    private static void Hold(AllianceWonderInfo? place)
    {
        if (place != null)
            Alliance.HolyLands.UpdateGuildHolyLandInfo(place);
    }

    private void ListenToMembership()
    {
        On<MsgGS2CLGuildBaseInfoReply>(MembershipNews.OnGuildBaseInfoReply);
        On<MsgGS2CLGuildCreateReply>(MembershipNews.OnGuildCreateReply);
        On<MsgGS2CLGuildInviteReply>(MembershipNews.OnInvited);
        On<MsgGS2CLGuildJoinNotice>(MembershipNews.OnGuildJoinNotice);
        // This one is a command from within the client, not a server message, and its handler
        // checks whose leaving it is.
        On(CmdConstant.AllianceEixt, MembershipNews.OnAllianceLeft);
        // Quitting and dismissing end in the same model call, since either way the player who
        // asked has no alliance afterwards.
        On<MsgGS2CLGuildQuitReply>(reply => Accept(reply.ErrorCode, Alliance.OnPlayerQuitGuildReply));
        On<MsgGS2CLGuildDismissReply>(reply => Accept(reply.ErrorCode, Alliance.OnPlayerQuitGuildReply));
        On<MsgGS2CLGuildUpdateParamReply>(MembershipNews.OnGuildSettingInfoReply);
        On<MsgGS2CLUpdateWelcomeMailReply>(reply => Accept(reply.ErrorCode, () => Alliance.UpdateGuildWelcomeMailSucReply(reply.Content)));
        On<MsgGS2CLGetWelcomeMailReply>(reply => Accept(reply.ErrorCode, () => Alliance.UpdateGetGuildWelcomeMailReply(reply.Content)));
        On<MsgGS2CLRecommendGuildReply>(MembershipNews.OnRecommendGuildReply);
        On<MsgGS2CLGuildSearchReply>(MembershipNews.OnGuildSearchReply);
        On<MsgGS2CLGuildQueryReply>(MembershipNews.OnGuildQueryReply);
        // The content of the notice is not read. It prompts a fresh request for the applicants,
        // whose reply is handled in the next line.
        On<MsgGS2CLApplicantMemberChangeNotice>(_ => Alliance.SendGuildListApplicant());
        On<MsgGS2CLGuildListApplicantReply>(reply => Accept(reply.ErrorCode, () => Alliance.UpdateGuildApplys(reply)));
        On<MsgGS2CLGuildMemberUpdataNotice>(MembershipNews.OnGuildMemberUpdataNotice);
        On<MsgGS2CLGuildMemberPosReply>(MembershipNews.OnGuildMemberPosReply);
    }

    private void ListenToHelp()
    {
        On<MsgGS2CLGuildAssistListReply>(reply => Accept(reply.ErrorCode, () => Alliance.Helps.UpdateHelps(reply)));
        On<MsgGS2CLGuildAssistAskForAssistReply>(OnAskForAssistReply);
        On<MsgGS2CLGuildAssistUpdateNotice>(notice => Alliance.Helps.HelpsUpdateNotice(notice));
        On<MsgGS2CLGuildAssistDayContributionNotice>(notice => Alliance.Helps.PlayerAllianceHelpInfoNotice(notice));
    }

    private void ListenToGifts()
    {
        On<MsgGS2CLGuildGiftInfoNotice>(OnGiftInfoNotice);
        On<MsgGS2CLGuildGiftRecvInfoNotice>(OnGiftRecvInfoNotice);
        On<MsgGS2CLGuildGiftUpdateNotice>(notice => Alliance.Gifts.UpdateAllianceGiftBox(notice));
        On<MsgGS2CLGuildGiftRemoveNotice>(notice => Alliance.Gifts.RemoveAllianceGiftBox(notice));
        On<MsgGS2CLGuildTreasureUpdateNotice>(notice => Alliance.Treasures.UpdateAllianceTreasure(notice));
        // The four replies from here on answer requests of the player, so they must pass through
        // AcceptGift and not through Accept; otherwise IsRequesting_gift would stay true.
        On<MsgCL2GSGuildGiftRecvReply>(reply => AcceptGift(reply.ErrorCode, () => Alliance.Gifts.ReceiveAllianceGift(reply)));
        On<MsgCL2GSGuildGiftOneKeyRecvReply>(reply => AcceptGift(reply.ErrorCode, () => Alliance.Gifts.OneKeyReceiveAllianceGift(reply)));
        On<MsgCL2GSGuildTreasureRecvReply>(reply => AcceptGift(reply.ErrorCode, () => Alliance.Treasures.ReceiveAllianceTreasure(reply)));
        On<MsgCL2GSGuildGiftRemoveReply>(reply => AcceptGift(reply.ErrorCode, () => Alliance.Gifts.DeleteAllianceGiftBox(reply)));
    }

    private void ListenToBuildings()
    {
        On<MsgGS2CLGuildBuildingListReply>(OnBuildingListReply);
        On<MsgGS2CLGetGuildResourceDotAwardReply>(reply => Accept(reply.ErrorCode, Alliance.Share.ResetGuildPersonRes));
        // Listeners of this command hear of successes alone. The three replies below are forwarded
        // unchecked, so their listeners must look at the outcome themselves.
        On<MsgGS2CLConstructGuildBuildingReply>(
            reply => Accept(reply.ErrorCode, () => Notify(CmdConstant.AllianceCreateBuildingReply, reply)));
        On<MsgCL2GSCheckGuildBuildCreateReply>(reply => Notify(CmdConstant.AllianceCheckBuildingReply, reply));
        On<MsgGS2CLOutfireReply>(reply => Notify(CmdConstant.AllianceOutfireReply, reply));
        On<MsgGS2CLGuildBuildingRemoveReply>(reply => Notify(CmdConstant.AllianceRemoveBuildingReply, reply));
        // Needs no Accept, because the store checks the error code itself before it replaces its
        // contents.
        On<MsgGS2CLGuildQueryStoreReply>(reply => Alliance.Store.OnUpdateGuildQueryStoreReply(reply));
        On<MsgGS2CLGuildStoreNotice>(notice => Alliance.Store.OnGuildStoreNotice(notice));
        // Sets the amount of one currency. The store ignores a currency that it does not hold yet,
        // but still announces an update.
        On<MsgGS2CLGuildResourceUpdateNotice>(
            notice => Alliance.Store.UpdateStoreResCount((GuildCurrencyType)notice.Type, (long)notice.Value));
    }

    private void ListenToResearch()
    {
        On<MsgGS2CLGuildTechAllInfoNotice>(notice => Research.UpdateAllTech(notice));
        On<MsgGS2CLGuildTechInfoUpdateNotice>(notice => Research.UpdateTech(notice));
        On<MsgGS2CLGuildTechhWorkInfoUpdateNotice>(notice => Research.UpdateTechWorkInfo(notice));
        On<MsgGS2CLGuildTechDonateNotice>(notice => Research.UpdateDonateInfo(notice));
        On<MsgGS2CLGuildTechRecommendUpdateNotice>(notice => Research.UpdateRecommendTech(notice));
        // The message is reduced to its crit, so both kinds of donation share one handler.
        On<MsgCL2GSGuildRescourceDonateReply>(reply => OnDonateReply(reply.Crit));
        On<MsgCL2GSGuildGemDonateReply>(reply => OnDonateReply(reply.Crit));
    }

    private void ListenToHolyLands()
    {
        On<MsgGS2CLGuildTempleAndPassReply>(reply => Accept(reply.ErrorCode, () => Alliance.HolyLands.UpdateGuildHolyLandInfo(reply)));
        // Temples and passes are both converted to AllianceWonderInfo and stored through Hold.
        // Null data is kept away from the conversion and passed on as null, which Hold skips.
        On<MsgG2CLUpdateTempleNotice>(notice => Hold(notice.Data == null ? null : AllianceWonderInfo.Of(notice.Data)));
        On<MsgG2CLUpdatePassNotice>(notice => Hold(notice.Data == null ? null : AllianceWonderInfo.Of(notice.Data)));
        // Temples and passes are removed through the same method, by their bare number.
        On<MsgG2CLRemoveTempleNotice>(notice => Alliance.HolyLands.RemoveGuildHolyLandInfo((int)notice.TempleId));
        On<MsgG2CLRemovePassNotice>(notice => Alliance.HolyLands.RemoveGuildHolyLandInfo((int)notice.PassId));
    }
}
