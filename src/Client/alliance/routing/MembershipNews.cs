/*
 * Turns the server's membership messages into model updates, windows, tips and client commands.
 * GuildMsgGlobalMediator registers the public handlers; the private ones for appointments,
 * joining, leaving and moved cities are reached through OnGuildMemberUpdataNotice, which picks by
 * the kind of operation. The class is static and keeps no state beyond a fixed list of windows, so
 * comparisons with the previous situation read the alliance's model and must happen before that
 * model is updated.
 */
using System.Globalization;
using Engine.Typography;
using Protomsg;

namespace Client;

/// <summary>What the server says of founding, joining and leaving an alliance, its settings, and what happens to members.</summary>
internal static class MembershipNews
{
    private const int FoundedText = 730074;
    private const int JoinedText = 730093;
    private const int RemovedText = 730165;
    private const int AppointedText = 730346;
    /// <summary>
    /// Used for each of the two camera movements in OnGuildMemberPosReply.
    /// </summary>
    private const float FlightMilliseconds = 500;

    /// <summary>What helps a player to find or found an alliance.</summary>
    private static readonly UIInfo[] s_forOutsiders =
    [
        UI.s_AllianceJionList, UI.s_AllianceInviteTip, UI.s_AllianceNameEdit, UI.s_AllianceFlag, UI.s_AllianceLan, UI.s_AllianceCreateWin,
        UI.s_AllianceWelcome,
    ];

    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    public static void OnGuildBaseInfoReply(MsgGS2CLGuildBaseInfoReply reply)
    {
        if (reply.ErrorCode != 0 || reply.Info == null)
            return;

        // Stored before the query goes out, since OnGuildQueryReply compares the id in the answer
        // with the model's own and takes over the members when they match.
        Alliance.UpdateGuildBaseInfo(reply.Info);
        Alliance.SendGuildQuery((long)reply.Info.GuildId);
    }

    /// <summary>
    /// Takes no alliance data from the reply; it just swaps the founding window for the main one.
    /// </summary>
    public static void OnGuildCreateReply(MsgGS2CLGuildCreateReply reply)
    {
        if (reply.ErrorCode != 0)
            return;

        UI.s_AllianceCreateWin.Close();
        Tip.CreateTip(FoundedText).Show();
        UI.s_AllianceMain.Show();
    }

    public static void OnGuildJoinNotice(MsgGS2CLGuildJoinNotice notice)
    {
        if (notice.Info is not { } info)
            return;

        Alliance.UpdateGuildBaseInfo(info);
        Alliance.SendGetRequestHelps();
        // Windows for players without an alliance are closed before the main window opens.
        foreach (var window in s_forOutsiders)
            window.Close();
        UI.s_AllianceMain.Show();
        Notify(CmdConstant.AllianceJoinUpdate, null);
        // The tracking event below is sent when the notice names this player, not for anybody
        // else's joining.
        if ((long)info.PlayerId != Proxy<PlayerProxy>().Rid)
            return;

        // The invariant culture keeps the id's text the same in whatever language the client runs.
        var guildId = info.GuildId.ToString(CultureInfo.InvariantCulture);
        Notify(CmdConstant.EventTracking, new EventTrackingData(EnumEventTracking.join_group, guildId));
    }

    /// <summary>
    /// A null id never equals the player's own, so it returns early, as does the leaving of another
    /// member.
    /// </summary>
    public static void OnAllianceLeft(long? playerId)
    {
        if (playerId != Proxy<PlayerProxy>().Rid)
            return;

        CoreUtils.uiManager.CloseGroupUI(UI.ALLIANCE_GRPOP);
        UI.s_AllianceCreateWin.Close();
        UI.s_warDetial.Close();
        UI.s_AlianceWar.Close();
        AlertManager.Instance.TakeBackQuestions();
    }

    public static void OnGuildSettingInfoReply(MsgGS2CLGuildUpdateParamReply reply)
    {
        if (reply.ErrorCode == 0 && reply.Param != null)
            Alliance.UpdateGuildSettingInfoReply(reply.Param);
    }

    public static void OnRecommendGuildReply(MsgGS2CLRecommendGuildReply reply)
    {
        if (reply.ErrorCode == 0 && reply.Guild != null)
            UI.s_AllianceInviteTip.Show(reply.Guild);
    }

    /// <summary>
    /// The first command goes out even for a failed search, so its listener has to read the error
    /// code. The second needs a success, and goes to the info window's command if that window is
    /// open, otherwise to the search's.
    /// </summary>
    public static void OnGuildSearchReply(MsgGS2CLGuildSearchReply reply)
    {
        Notify(CmdConstant.CheckAllianceIsExit, reply);
        if (reply.ErrorCode == 0)
            Notify(UI.s_AllianceInfo.IsOpen ? CmdConstant.QueryOtherAllianceBaseInfo : CmdConstant.SearchAlliance, reply);
    }

    /// <summary>
    /// Details of any alliance arrive here. Members are taken over for the player's own alliance
    /// alone, and before the command, while the command is sent in both cases.
    /// </summary>
    public static void OnGuildQueryReply(MsgGS2CLGuildQueryReply reply)
    {
        if (reply.ErrorCode != 0)
            return;

        if ((long)reply.GuildId == Alliance.GetGuildId())
            Alliance.UpdateGuildMembers(reply);
        Notify(CmdConstant.QueryOtherAllianceDetailInfo, reply);
    }

    /// <summary>
    /// Kinds without a case are ignored. Kick also covers those who leave by themselves, and
    /// OperateTypeEx tells the two apart.
    /// </summary>
    public static void OnGuildMemberUpdataNotice(MsgGS2CLGuildMemberUpdataNotice notice)
    {
        switch (notice.OperateType)
        {
            case GuildOpType.KGuildOpTypeAppointment:
                OnAppointed(notice.MemberData);
                break;
            case GuildOpType.KGuildOpTypeLogin:
                OnJoined(notice.MemberData);
                break;
            case GuildOpType.KGuildOpTypeKick:
                OnLeft(notice.MemberData, notice.OperateTypeEx);
                break;
            case GuildOpType.KGuildOpCastleChangePos:
                OnCitiesMoved(notice.MemberData);
                break;
        }
    }

    /// <summary>
    /// Without a position or a world camera nothing happens, and the main window stays open.
    /// </summary>
    public static void OnGuildMemberPosReply(MsgGS2CLGuildMemberPosReply reply)
    {
        if (reply.Pos == null || WorldMainCamera.Instance is not { } camera)
            return;

        UI.s_AllianceMain.Close();
        var city = PosHelper.ServerPosToClientV2(reply.Pos);
        // The camera first changes to its "showbuild" distance, and the move to the city is passed
        // along as the callback of that change.
        camera.SetCameraDxf(
            camera.getCameraDxf("showbuild"), FlightMilliseconds, () => camera.ViewTerrainPos(city.X, city.Y, FlightMilliseconds));
    }

    /// <summary>
    /// Having an alliance already is answered with a tip of its own, and IsHandled marks the error
    /// as dealt with. For any other error IsHandled is false and no tip is shown here.
    /// </summary>
    public static void OnInvited(MsgGS2CLGuildInviteReply reply)
    {
        const int InvitedText = 730109, TakenText = 730111;

        // The code's own text speaks to somebody who wants to join.
        reply.IsHandled = (ErrorCode)reply.ErrorCode == ErrorCode.KEcguildAlreadyJoinGuild;
        if (reply.IsHandled)
            Tip.CreateTip(TakenText).Show();
        else if (reply.ErrorCode == 0)
            Tip.CreateTip(InvitedText).Show();
    }

    private static void OnAppointed(IEnumerable<GuildMemberData> members)
    {
        foreach (var member in members)
        {
            // A new rank comes in the same way, with the office that the member has.
            var isNew = Alliance.GetGuildOfficerByPlayerId((long)member.PlayerId)?.Official != member.Official;
            // The comparison has to precede the two updates below, which would make old and new
            // office equal. A member without a known office counts as new, but is announced just
            // when the new office has a definition.
            if (isNew && Alliance.GetGuildOfficiallyDefine(member.Official) is { } office)
                AllianceAnnouncement.Show(Text(AppointedText, RichText.Escape(member.Name), Text(office.l_officiallyID)));
            Alliance.UpdateGuildMemberByLevel((long)member.PlayerId, member.Position);
            Alliance.UpdateGuildOfficial(member);
        }
    }

    private static void OnJoined(IEnumerable<GuildMemberData> members)
    {
        foreach (var member in members)
        {
            // The leader only joins by founding.
            if (IsLeader(member))
                return;

            Tip.CreateTip(JoinedText, RichText.Escape(member.Name)).Show();
            Alliance.AddGuildMember(member);
        }

        // Sent once after the loop, so a notice with several members causes one update of the
        // map's names.
        Notify(CmdConstant.MapUpdateGuildAddName);
    }

    private static void OnLeft(IEnumerable<GuildMemberData> members, GuildOpTypeEx way)
    {
        var wasRemoved = way == GuildOpTypeEx.Kick;
        // The condition takes in the whole "or": members are walked through for Kick and for
        // GoOut, and any other way yields an empty list.
        foreach (var member in wasRemoved || way == GuildOpTypeEx.GoOut ? members : [])
        {
            // The tip is for removed members, not for those who went by themselves. The leader
            // gets no tip either, yet is still taken out of the model below.
            if (wasRemoved && !IsLeader(member))
                Tip.CreateTip(RemovedText, RichText.Escape(member.Name)).Show();
            Alliance.RemoveGuildMember(member);
        }

        if (wasRemoved)
            UI.s_AllianceMemRemove.Close();
        Notify(CmdConstant.MapUpdateGuildAddName);
    }

    /// <summary>
    /// Members without a castle position are skipped. For the others both the member's record and
    /// the object on the map are moved, so that the two agree.
    /// </summary>
    private static void OnCitiesMoved(IEnumerable<GuildMemberData> members)
    {
        foreach (var member in members.Where(member => member.CastlePos != null))
        {
            Alliance.UpdateGuildMemberCastleChangePos((long)member.PlayerId, member.CastlePos);
            Proxy<LandObjNodeProxy>().UpdateMemberPos((long)member.CityObjectIndex, member.CastlePos, true);
        }
    }

    /// <summary>
    /// Compares with the master's id in the model, so the answer depends on the base data having
    /// arrived.
    /// </summary>
    private static bool IsLeader(GuildMemberData member) => (long)member.PlayerId == Alliance.GetGuildMasterId();
}
