/*
 * Fills the hall's first page from the alliance's shared data and turns presses on it into other
 * windows, a mail or a tip. Bind stores the view and wires the buttons, then Draw fills in the
 * texts, red points and building mark. Later the hall's window calls the public methods as server
 * replies and notices arrive, so a single part can be renewed without a full Draw. Those calls may
 * come before the template has loaded, when m_view is still null, and they then do nothing.
 */
using System.Globalization;
using Protomsg;

namespace Client;

/// <summary>The first page of the alliance's hall: its flag and bulletin, and the doors to all that it does.</summary>
internal sealed class GuildInfoPage : GuildPage
{
    private const int TaggedNameText = 300030, PowerText = 730076, LeaderText = 730381, TerritoryText = 730382, GiftText = 730383;
    private const int LevelText = 180306, MembersText = 730384, NoMailText = 730325, AllMembersText = 570069;
    private const int NoBulletinText = 3220065, NumberText = 3220071;
    private const int SeatsTip = 4004;
    private const float SeatsTipOffset = 30;

    private UI_Page_GuildInfoView m_view = null!;

    public override int TitleText => 730021;

    protected override string Template => RS.PageGuildInfo;

    /// <summary>
    /// Falls back to the standard text when there is no alliance, or when its notice is null or
    /// empty. Translate compares the label with this value, so both must take the bulletin from
    /// here.
    /// </summary>
    private static string Bulletin => Alliance.GetGuild() is { Notice: { Length: > 0 } notice } ? notice : Text(NoBulletinText);

    public void ReAllianceInfo()
    {
        // A reply can arrive before Bind has set m_view, or when the player has no alliance.
        // Nothing is lost in the first case, because Draw calls this again once the page has
        // loaded.
        if (m_view == null || Alliance.GetGuild() is not { } guild)
            return;

        m_view.m_lbl_guildName_LanguageText.Set(TaggedNameText, guild.GuildShortName, guild.GuildName);
        m_view.m_lbl_power_LanguageText.Set(PowerText, ClientUtils.FormatComma((long)guild.Power));
        m_view.m_lbl_master_LanguageText.Set(LeaderText, guild.LeaderName);
        m_view.m_lbl_terrtroy_LanguageText.Set(TerritoryText, guild.Territory);
        m_view.m_lbl_gift_LanguageText.Set(GiftText, Text(LevelText, guild.GiftLevel));
        m_view.m_lbl_member_LanguageText.Set(MembersText, guild.MemberNum, guild.MemberLimit);
        m_view.m_lbl_desc_LanguageText.text = Bulletin;
        m_view.m_UI_flag.setData(guild.GuildIcon);
        m_view.m_UI_msgRedPoint.ShowSmallRedPoint(guild.MessageBoardRedDot ? 1 : 0);
        // The id is turned into a string first, so the player's culture has no say in how its
        // digits look.
        m_view.m_lbl_languageText_LanguageText.Set(NumberText, guild.GuildId.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>
    /// Skipped while m_view is null. Draw reads the count again after Bind, so a change that came
    /// too early still shows.
    /// </summary>
    public void CheckReareachRedPoint() => m_view?.m_UI_technology.SetRedCount(Alliance.GetStudyDoRedCount());

    public void CheckHelpRedPoint() => m_view?.m_UI_help.SetRedCount(Alliance.Helps.RedHelp());

    /// <summary>All requests have been answered; the new list comes later.</summary>
    public void ResetHelp() => m_view?.m_UI_help.SetRedCount(0);

    /// <summary>
    /// One door leads to gifts and treasures alike, so its number is the sum: 3 gifts and 2
    /// treasures show 5.
    /// </summary>
    public void CheckGiftRedPoint() =>
        m_view?.m_UI_gift.SetRedCount(Alliance.Gifts.GetGiftRed() + Alliance.Treasures.GetTreasureRed());

    public void CheckRssRedPoint() => m_view?.m_UI_terrtroy.SetRedCount(Alliance.Share.GetRedPointRss());

    public void CheckRallyRedPoint() => m_view?.m_UI_war.SetRedCount(Proxy<RallyTroopsProxy>().GetRallyRedPoint());

    public void CheckAllianceBuildState() => m_view?.m_img_state_PolygonImage.SetVisible(Alliance.Buildings.IsSomeoneInBuilding());

    /// <summary>
    /// The reply reaches ReAllianceInfo through the hall's window. Until then the page shows what
    /// Alliance already holds.
    /// </summary>
    public override void OnShown() => Alliance.SendGuildBaseInfo();

    protected override void Bind(SceneObject page)
    {
        // Must come first: the handlers below and the Draw that follows Bind read m_view.
        m_view = page.ViewAs<UI_Page_GuildInfoView>();
        m_view.m_UI_war.OnClick(() => UI.s_AlianceWar.Show());
        m_view.m_UI_terrtroy.OnClick(() => UI.s_AllianceTerrtroy.Show());
        m_view.m_UI_holy.OnClick(() => UI.s_AllianceHoly.Show());
        m_view.m_UI_help.OnClick(() => UI.s_AllianceHelp.Show());
        m_view.m_UI_depot.OnClick(() => UI.s_AllianceDepot.Show());
        m_view.m_UI_technology.OnClick(() => UI.s_AllianceResearchMain.Show());
        m_view.m_UI_gift.OnClick(() => UI.s_AllianceGift.Show());
        m_view.m_UI_Shop.OnClick(() => UI.s_AllianceStore.Show());
        m_view.m_btn_msgBoard_GameButton.OnClick(() => UI.s_AllianceMsg.Show(Alliance.GetGuild()));
        m_view.m_btn_mail_GameButton.OnClick(WriteToAll);
        m_view.m_btn_info_GameButton.OnClick(() => ExplainSeats(m_view.m_btn_info_GameButton.Object));
        m_view.m_btn_member_detailInfo_GameButton.OnClick(() => ExplainSeats(m_view.m_btn_member_detailInfo_GameButton.Object));
        m_view.m_btn_trans_GameButton.OnClick(Translate);
    }

    /// <summary>
    /// Runs straight after Bind, and so catches up with the changes that the methods below skipped
    /// while there was no view.
    /// </summary>
    protected override void Draw()
    {
        ReAllianceInfo();
        CheckReareachRedPoint();
        CheckHelpRedPoint();
        CheckGiftRedPoint();
        CheckRssRedPoint();
        CheckRallyRedPoint();
        CheckAllianceBuildState();
    }

    private static void WriteToAll()
    {
        // The right is tested before the feature. Without the right a tip says so; with it but
        // with the feature closed, this method opens no window.
        if (!Alliance.GetSelfRoot(GuildRoot.mail))
            Tip.CreateTip(NoMailText).Show();
        else if (SystemOpen.IsSystemOpen(EnumSystemOpen.guild_mail))
            UI.s_writeAMail.Show(new WriteMailParam
            {
                writeType = WriteMailType.Guild,
                receiverInfo = new WriteMailReceiverInfo { stableName = Text(AllMembersText) },
            });
    }

    /// <summary>
    /// Explains the member limit in a tip at the pressed button, listing the total and its four
    /// parts. With 30 seats at first, 5 from research, 2 fortresses of 10 seats and 6 flags at 3
    /// flags a seat, the total is 30 + 5 + 20 + 2 = 57. Without a row for the tip nothing is shown.
    /// </summary>
    private static void ExplainSeats(SceneObject button)
    {
        if (Data.Find<HelpTipsDefine>(SeatsTip) is not { } row)
            return;

        var config = Data.Config;
        var research = Proxy<AllianceResarchProxy>().GetAttrMultiValue(PlayerExtendAttribute.KExtendGuildAttrMemberCapacity);
        var fortresses = config.allianceFortressMemberNum * Alliance.Buildings.GuildFortCount;
        // The setting is the number of flags that earn one seat. Zero means that flags add none,
        // and the test also keeps the division from failing.
        var flags = config.allianceMemberNumFlag == 0 ? 0 : Alliance.Buildings.GuildFlagCount / config.allianceMemberNumFlag;
        var total = config.allianceInitialNum + research + fortresses + flags;
        // The order of the arguments is fixed by the placeholders in the row's text: the total
        // first, then its parts.
        HelpTip.CreateTip(Text(row.l_data1, total, config.allianceInitialNum, research, fortresses, flags), button)
            .SetStyle(HelpTipData.Style.arrowDown).SetOffset(SeatsTipOffset).SetWidth(row.width).Show();
    }

    /// <summary>The first press translates the bulletin, the next brings it back.</summary>
    private void Translate()
    {
        // The label's base text tells which state it is in, so no flag is kept. ReAllianceInfo
        // writes the bulletin back too, which ends a translation when the alliance's data is
        // renewed.
        if (m_view.m_lbl_desc_LanguageText.BaseText == Bulletin)
            ClientUtils.TranslatorSDK(m_view.m_lbl_desc_LanguageText);
        else
            m_view.m_lbl_desc_LanguageText.text = Bulletin;
    }
}
