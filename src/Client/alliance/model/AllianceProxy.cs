using Protomsg;

namespace Client;

/// <summary>The player's own alliance: its record, members and settings, the parts that hold the rest of it, and its requests.</summary>
public sealed partial class AllianceProxy : GameProxy
{
    public const string ProxyNAME = nameof(AllianceProxy);

    private const int TaggedNameText = 300030;

    private readonly List<ApplicantData> m_guildApplyInfos = [];
    private PlayerGuildInfo? m_playerGuild;
    private GuildParam? m_guildSettingInfo;
    private bool m_isShowFromGuildMain;

    public AllianceMembers Members { get; } = new();

    public AllianceHelps Helps { get; } = new();

    public AllianceGifts Gifts { get; } = new();

    public AllianceTreasures Treasures { get; } = new();

    public AllianceHolyLands HolyLands { get; } = new();

    public AllianceBuildings Buildings { get; } = new();

    public AllianceResourceShare Share { get; } = new();

    public AllianceGarrison Garrison { get; } = new();

    public AllianceStore Store { get; } = new();

    public ConfigDefine Config => Data.Config;

    public IReadOnlyList<AllianceLanguageSetDefine> AllianceLanguageSetDefines => Data.All<AllianceLanguageSetDefine>();

    /// <summary>The four signs of the flag; empty before the first record and after leaving.</summary>
    public List<int> GuildFlagSigns { get; private set; } = [];

    public string WelComeMail { get; private set; } = "";

    /// <summary>A window stands in for the alliance's main window. True hides the main window, false closes it.</summary>
    public bool IsShowFromGuildMain
    {
        get => m_isShowFromGuildMain;
        set
        {
            if (value)
                CoreUtils.uiManager.HideUI(UI.s_AllianceMain);
            else
                UI.s_AllianceMain.Close();
            m_isShowFromGuildMain = value;
        }
    }

    /// <param name="playerName">Stands alone without a tag.</param>
    /// <param name="guildName">The alliance's tag.</param>
    /// <param name="textId">A text that takes the tag and the name; below 1 for the usual one.</param>
    public static string FormatGuildName(string playerName, string? guildName, int textId = 0) =>
        string.IsNullOrEmpty(guildName) ? playerName : Text(textId < 1 ? TaggedNameText : textId, guildName, playerName);

    public override void OnRemove()
    {
        if (CoreUtils.uiManager != null)
            IsShowFromGuildMain = false;
        CancelTimers();
    }

    /// <summary>Brings the alliance's main window back if the one that closes has stood in for it.</summary>
    public void ReturnToGuildMain()
    {
        if (!m_isShowFromGuildMain)
            return;

        m_isShowFromGuildMain = false;
        if (HasJoinGuild())
            UI.s_AllianceMain.Show();
    }

    /// <summary>Null without an alliance, of which the server tells an empty record.</summary>
    public PlayerGuildInfo? GetGuild() => HasJoinGuild() ? m_playerGuild : null;

    public long GetGuildId() => (long)(m_playerGuild?.GuildId ?? 0);

    public bool HasJoinGuild() => GetGuildId() > 0;

    public string GetGuildName() => m_playerGuild?.GuildName ?? "-";

    public string GetGuildShortName() => m_playerGuild?.GuildShortName ?? "";

    public long GetGuildMasterId() => (long)(m_playerGuild?.LeaderId ?? 0);

    /// <summary>The player's name, after the alliance's tag if there is one.</summary>
    public string GetName() => FormatGuildName(Proxy<PlayerProxy>().PlayerName, HasJoinGuild() ? GetGuildShortName() : null);

    /// <inheritdoc cref="AllianceMembers.OwnPosition"/>
    public GuildPosition OwnPosition => Members.OwnPosition;

    public GuildParam? GetGuildSetting() => m_guildSettingInfo;

    public List<ApplicantData> GetGuildApplicants() => m_guildApplyInfos;

    /// <summary>Everything in the alliance that waits for the player.</summary>
    public int AllRedPoint() => Proxy<PlayerProxy>().GuildId < 1
        ? 0
        : Gifts.GetGiftRed() + Helps.RedHelp() + (int)GetStudyDoRedCount() + Share.GetRedPointRss() + Treasures.GetTreasureRed();

    /// <inheritdoc cref="AllianceResarchProxy.GetStudyDoRedCount"/>
    public long GetStudyDoRedCount() => Proxy<AllianceResarchProxy>().GetStudyDoRedCount();

    /// <inheritdoc cref="AllianceHolyLands.IsAcceptableZone"/>
    public bool IsAcceptableZone(int startZone, int endZone) => HolyLands.IsAcceptableZone(startZone, endZone);

    public void UpdateGuildBaseInfo(PlayerGuildInfo info)
    {
        m_playerGuild = info;
        ParseFlagIconToList(info.GuildIcon);
        Notify(CmdConstant.AllianceInfoUpdate);
    }

    public void ParseFlagIconToList(uint icon) => GuildFlagSigns = FlagIcon.Unpack(icon);

    public void UpdateGuildApplys(MsgGS2CLGuildListApplicantReply reply)
    {
        m_guildApplyInfos.Clear();
        m_guildApplyInfos.AddRange(reply.Applicants);
        Notify(CmdConstant.AllianceApplys, m_guildApplyInfos);
    }

    public void UpdateGuildSettingInfoReply(GuildParam settings)
    {
        m_guildSettingInfo = settings;
        ParseFlagIconToList(settings.Icon);
        Notify(CmdConstant.AllianceSettingUpdate);
        SendGuildBaseInfo();
    }

    public void UpdateGuildWelcomeMailSucReply(string text) => WelComeMail = text;

    public void UpdateGetGuildWelcomeMailReply(string text) => WelComeMail = text;

    public void OnPlayerQuitGuildReply() => (m_guildSettingInfo, WelComeMail) = (null, "");

    /// <summary>The player has left: nothing of the alliance stays, its bonuses and timers included.</summary>
    public void CleanAll()
    {
        m_playerGuild = null;
        m_isShowFromGuildMain = false;
        GuildFlagSigns = [];
        m_guildApplyInfos.Clear();
        IsRequesting_gift = false;
        Members.Clear();
        Share.Clear();
        Gifts.CleanGifts();
        Treasures.Clear();
        HolyLands.CleanHolyLandInfos();
        Store.Clear();
        Helps.CleanHelp();
        Buildings.CleanTerritoryData();
        Garrison.Clear();
        OnPlayerQuitGuildReply();
    }

    // Members, ranks and offices: AllianceMembers
    public IReadOnlyList<AllianceMemberDefine> AllianceMemberDefines => Data.All<AllianceMemberDefine>();
    public GuildMemberData? GetGuildMember(long playerId) => Members.Find(playerId);
    public GuildMemberData? GetGuildMaster() => Members.Find(GetGuildMasterId());
    public bool IsGuildMember(long playerId) => Members.All.ContainsKey(playerId);
    public IReadOnlyDictionary<long, GuildMemberData> GetGuildAllMembers() => Members.All;
    /// <inheritdoc cref="AllianceMembers.HasCity"/>
    public bool ContainsCityObjectId(long cityObjectIndex) => Members.HasCity(cityObjectIndex);
    public ulong GetGuildTotalKillCount() => Members.All.Values.Aggregate(0ul, (sum, member) => sum + member.KillCount);
    public bool CheckIsR45(long playerId) => Members.Find(playerId)?.Position >= GuildPosition.KGuildPositionViceMaster;
    /// <inheritdoc cref="AllianceMembers.Ranks"/>
    public List<GuildMemberLevel> GetGuildMemberLevels() => Members.Ranks();
    public GuildOfficialInfo? GetGuildOfficer(GuildOfficial office) => Members.OfficerIn(office);
    public GuildOfficialInfo? GetGuildOfficerByPlayerId(long playerId) => Members.OfficerOf(playerId);
    /// <inheritdoc cref="AllianceMembers.SecondsUntilFree"/>
    public long GetGuildOfficerTransferCD(GuildOfficial office) => Members.SecondsUntilFree(office);
    public AllianceOfficiallyDefine? GetGuildOfficiallyDefine(GuildOfficial office) => Data.Find<AllianceOfficiallyDefine>((int)office);
    public IReadOnlyList<AllianceOfficiallyDefine> GetGuildOfficiallyDefines() => Data.All<AllianceOfficiallyDefine>();
    public bool CheckIsOffiecOrLeader(long playerId) =>
        (HasJoinGuild() && playerId == GetGuildMasterId()) || Members.OfficerOf(playerId) != null;
    /// <param name="isAll">False for only the rights that the window of rights lists.</param>
    public List<AllianceMemberJurisdictionDefine> GetGuildJurisdictions(bool isAll = false) =>
        [.. Data.All<AllianceMemberJurisdictionDefine>().Where(right => isAll || right.show == 1)];
    public bool GetMemberRoot(GuildPosition level, GuildRoot permission) => AllianceRules.HasRight(Data, (int)level, (int)permission);
    public bool GetSelfRoot(GuildRoot permission) => GetMemberRoot(OwnPosition, permission);
    public void UpdateGuildMembers(MsgGS2CLGuildQueryReply reply)
    {
        m_guildSettingInfo = reply.Param ?? m_guildSettingInfo;
        Members.Take(reply);
    }

    /// <inheritdoc cref="AllianceMembers.Add"/>
    public void AddGuildMember(GuildMemberData member) => Members.Add(member);
    public void RemoveGuildMember(GuildMemberData member) => Members.Remove(member);
    public void UpdateGuildMemberByLevel(long playerId, GuildPosition position) => Members.Promote(playerId, position, m_playerGuild);
    public void UpdateGuildMemberCastleChangePos(long playerId, vector2d pos) => Members.Move(playerId, pos);
    public void UpdateGuildOfficial(GuildMemberData member) => Members.Appoint(member, m_playerGuild);

    private void CancelTimers()
    {
        Share.Clear();
        Gifts.CleanGifts();
        Treasures.Clear();
    }
}
