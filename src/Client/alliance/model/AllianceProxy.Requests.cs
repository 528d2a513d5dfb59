/*
 * Turns plain client values into the alliance's request messages and sends them. No method here
 * returns an outcome, since the answer comes later as a message of its own. Many requests go
 * straight to Send; help, answers to applicants and flights pass through a RequestLock each, and
 * gift requests through SendGiftRequest, which lets one through at a time by means of
 * IsRequesting_gift. Checks made before sending cover only a few cases, such as the right to
 * invite, so other conditions are up to the caller.
 */
using Google.Protobuf;
using Protomsg;

namespace Client;

// Every request of the alliance but those of its research. The replies go to GuildMsgGlobalMediator.
public sealed partial class AllianceProxy
{
    private const int MissingRightText = 730136;
    private const int Quit = 1;

    /// <summary>For help, asked for or given. A request that is tapped in two places counts once.</summary>
    private readonly RequestLock m_help = new();

    /// <summary>For those who want to join. Each is answered once, also from a window that is opened again.</summary>
    private readonly RequestLock m_applications = new();

    /// <summary>For a flight to a member's city.</summary>
    private readonly RequestLock m_flight = new();

    /// <summary>A request about gifts or treasures waits for its reply, and no other is sent.</summary>
    public bool IsRequesting_gift { get; set; }

    /// <param name="type">The kind of work.</param>
    /// <param name="queueIndex">For a building, its index.</param>
    /// <param name="level">The level that the work reaches.</param>
    public void SendRequestHelp(AssistType type, long queueIndex, long level) =>
        m_help.Send(new MsgCL2GSGuildAssistAskForAssistRequest { Item = new() { Type = type, Id = (uint)queueIndex, Level = (uint)level } });

    public void SendGetRequestHelps() => Send(new MsgCL2GSGuildAssistListRequest());

    public void SendHelpGuildMembers()
    {
        // The sound belongs to a request that was really sent: if the lock holds back a repeated
        // tap, Send returns false and nothing is heard.
        if (m_help.Send(new MsgCL2GSGuildAssistHelpOtherRequest()))
            AudioManager.Instance.PlaySound(AudioEvent.UIHelp);
    }

    /// <summary>
    /// Goes past the gift flag, so the base info can be asked for while a gift request still waits
    /// for its reply.
    /// </summary>
    public void SendGetGiftBaseInfo() => Send(new MsgGS2CLGuildGiftInfoRequest());

    /// <summary>
    /// Shares one flag with the requests for a single gift, for the treasure and for deletion, so
    /// it is dropped while one of those is waiting.
    /// </summary>
    public void SendGetAllGift() => SendGiftRequest(new MsgCL2GSGuildGiftOneKeyRecvRequest());

    public void SendGetGift(long id, int giftId) =>
        SendGiftRequest(new MsgCL2GSGuildGiftRecvRequest { Id = (ulong)id, GiftId = (uint)giftId });

    public void SendGetBestGift(long id, int treasureId) =>
        SendGiftRequest(new MsgCL2GSGuildTreasureRecvRequest { Id = (ulong)id, TreasureId = (uint)treasureId });

    public void SendGiftDelAll() => SendGiftRequest(new MsgCL2GSGuildGiftRemoveRequest());

    public void SendCreateGuild(string shortName, string name, string bulletin, int language, int joinType, IReadOnlyList<int> signs)
    {
        const GuildJoinType Apply = GuildJoinType.KGuildJoinTypeApply;
        // Odd input is replaced, not refused: any join type but the one for applications becomes
        // free joining, and fewer signs than FlagIcon.SignCount give the default flag, as Pack is
        // called only with enough of them.
        var settings = new GuildParam
        {
            ShortName = shortName,
            Name = name,
            Bulletin = bulletin,
            Language = language,
            JoinType = joinType == (int)Apply ? Apply : GuildJoinType.KGuildJoinTypeAllow,
            Icon = signs.Count < FlagIcon.SignCount ? FlagIcon.Default : FlagIcon.Pack(signs),
        };
        Send(new MsgCL2GSGuildCreateRequest { Param = settings });
    }

    /// <summary>
    /// Neither free places nor the kingdom is checked here. OnJoin in the window of the list does
    /// so before it calls.
    /// </summary>
    public void SendJoinGuild(long guildId) => Send(new MsgCL2GSGuildJoinRequest { GuildId = (ulong)guildId });

    public void SendJoinGuildCancel(long guildId) => Send(new MsgCL2GSGuildCancelApplyRequest { GuildId = (ulong)guildId });

    /// <param name="res">1 leaves the alliance; anything else dissolves it.</param>
    public void SendExitGuild(int res) => Send(res == Quit ? new MsgCL2GSGuildQuitRequest() : new MsgCL2GSGuildDismissRequest());

    public void SendGuildBaseInfo() => Send(new MsgCL2GSGuildBaseInfoRequest());

    public void SendRecommendGuildOnce() => Send(new MsgCL2GSRecommendGuildRequest());

    public void SendRecommendGuildList() => Send(new MsgCL2GSRecommendGuildListRequest());

    /// <summary>
    /// Searches by name, in the default range unless the caller passes another. The name is sent as
    /// it is, so a minimum length, such as the three bytes that OnSearch asks for, is the caller's
    /// concern.
    /// </summary>
    public void SendSearchGuild(string name, GuildSearchRangeType rangeType = GuildSearchRangeType.KGuildSearchRangeKingdom) =>
        Send(new MsgCL2GSGuildSearchRequest { SearchCondition = new() { Name = name, RangeType = rangeType } });

    public void SendGuildListApplicant() => Send(new MsgCL2GSGuildListApplicantRequest());

    public void SendApplyPlayer(ApplicantData applicant, bool agree) =>
        m_applications.Send(new MsgCL2GSGuildAnswerApplyRequest { PlayerId = applicant.PlayerId, Agree = agree });

    public void SendInvitePlayer(long playerId)
    {
        // The right is looked up for the player's own rank. Without it no request leaves the
        // client and only the tip appears.
        if (GetSelfRoot(GuildRoot.invicePlayer))
            Send(new MsgCL2GSGuildInviteRequest { PlayerId = (ulong)playerId });
        else
            Tip.CreateTip(MissingRightText).Show();
    }

    public void SendGuildQuery(long guildId)
    {
        // Callers may pass 0 when they know no alliance, and nothing is sent then. Negative ids
        // are stopped as well, since the unchecked cast would turn -1 into 18446744073709551615.
        if (guildId > 0)
            Send(new MsgCL2GSGuildQueryRequest { GuildId = (ulong)guildId });
    }

    public void SendCheckRename(GuildChangeType change, string name)
    {
        // Only the two kinds of name can be checked; any other kind is logged and dropped. That is
        // why the choice below needs to test for GuildName alone and can take the rest as the
        // short name.
        if (change is not (GuildChangeType.GuildName or GuildChangeType.GuildShortName))
        {
            Log.Error($"修改联盟名称出错 -> SendCheckRename:{change},,{name}");
            return;
        }

        var type = change == GuildChangeType.GuildName ? GuildNameType.KGuildNameTypeName : GuildNameType.KGuildNameTypeShortName;
        Send(new MsgCL2GSGuildNameCheckRequest { Type = (uint)type, Name = name });
    }

    public void SendGuildMemberPos(long playerId) => m_flight.Send(new MsgCL2GSGuildMemberPosRequest { TargetId = (ulong)playerId });

    /// <summary>Asks for free ground near a place in server units.</summary>
    public void GuildeEmptyPosRequst(float x, float y) => Send(new MsgCL2GSEmptyPosRequest { Pos = new() { X = (long)x, Y = (long)y } });

    /// <summary>
    /// Only asks the server and leaves the stored rank alone; UpdateGuildMemberByLevel is what
    /// moves a member to another group.
    /// </summary>
    public void SendGuildChangePosition(long playerId, GuildPosition level) =>
        Send(new MsgCL2GSGuildChangePositionRequest { PlayerId = (ulong)playerId, Position = level });

    /// <summary>
    /// Does not touch the stored offices either; UpdateGuildOfficial enters the new holder.
    /// </summary>
    public void SendAppointOfficial(long playerId, GuildOfficial office) =>
        Send(new MsgCL2GSAppointOfficialRequest { PlayerId = (ulong)playerId, Official = office });

    public void SendGuildKickMember(long playerId, int reason) =>
        Send(new MsgCL2GSGuildKickMemberRequest { PlayerId = (ulong)playerId, Reason = (uint)reason });

    /// <summary>Pass a copy of <see cref="GetGuildSetting"/> with the changes, so that a refusal leaves the model as it was.</summary>
    public void SendChangeGuildSettingRequest(GuildParamChangeType type, GuildParam settings)
    {
        // Writes into the object passed in, so the caller's settings carry the type afterwards.
        // This is one more reason to pass a copy and not the model's own object.
        settings.Type = type;
        Send(new MsgCL2GSGuildUpdateParamRequest { Param = settings });
    }

    public void SendUpdateGuildWelcomeMailRequest(string text) => Send(new MsgCL2GSUpdateWelcomeMailRequest { Content = text });

    public void SendGetGuildWelcomeMailRequest() => Send(new MsgCL2GSGetWelcomeMailRequest());

    public void SendQueryStoreRequest() => Send(new MsgCL2GSGuildQueryStoreRequest());

    public void SendQueryGuildBuildingList() => Send(new MsgCL2GSGuildBuildingListRequest());

    /// <summary>The place is in client units.</summary>
    public void SendCreateBuilding(int configId, int x, int y, int marchIndex, Protomsg.ArmyData army) =>
        Send(new MsgCL2GSConstructGuildBuildingRequest
        {
            ConfigId = configId,
            MarchIndex = (uint)marchIndex,
            ArmyData = army.Clone(),
            Position = ServerPos(x, y),
        });

    /// <summary>The place is in client units.</summary>
    public void SendCheckBuildCanBuilded(int configId, int x, int y) =>
        Send(new MsgCL2GSCheckGuildBuildCreateRequest { Type = (uint)configId, Pos = ServerPos(x, y) });

    public void SendOutfireRequest(long entityId, int configId, OutfireType outfireType) =>
        Send(new MsgCL2GSOutfireRequest { EntityId = (ulong)entityId, ConfigId = configId, Outfire = outfireType });

    public void SendGuildBuildingRemoveRequest(long entityId) =>
        Send(new MsgCL2GSGuildBuildingRemoveRequest { EntityId = (ulong)entityId });

    public void SendGetResPoint() => Send(new MsgCL2GSGetGuildResourceDotAwardRequest());

    /// <summary>
    /// Converts client units to server units for the building requests. GuildeEmptyPosRequst does
    /// without it, since it is given server units and only cuts off the fraction, so 12.7 becomes
    /// 12.
    /// </summary>
    private static vector2d ServerPos(int x, int y) => PosHelper.ClientPosToServerV2(new Vector2(x, y));

    private void SendGiftRequest(IMessage request)
    {
        // A second gift request is dropped without a tip and is not queued. The flag goes up
        // before sending, and whoever handles the reply must lower it, after an error too, or no
        // further gift request gets out.
        if (IsRequesting_gift)
            return;

        IsRequesting_gift = true;
        Send(request);
    }
}
