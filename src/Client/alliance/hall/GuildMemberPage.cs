/*
 * Shows the alliance's members by rank under a panel for the leader, and opens a menu of actions
 * beside a pressed member. Draw renews the panel and the list, then compares the new order with
 * the one in m_places to decide whether an open menu still fits. OnShown and a timer ask the
 * server for the members, and the hall's window redraws the page when the reply comes. InOrder
 * reads the same m_places to hold rows still under the pointer, so Draw must replace it last.
 */
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>The page of the alliance's members, with the leader above.</summary>
/// <param name="window">Whatever the page opens late ends with it.</param>
/// <param name="isReinforceMode">Only to pick a member who is sent resources.</param>
internal sealed class GuildMemberPage(SceneObject window, bool isReinforceMode) : GuildPage
{
    private const int NoRightText = 730137, NoAllianceText = 730324;

    /// <summary>Nobody tells when a member comes or goes, so the open page asks this often.</summary>
    private const double PresenceSeconds = 10;

    private static readonly Color s_ownName = Color.Parse("#66cc33");
    private static readonly Color s_name = Color.Parse("#e2d19b");

    /// <summary>
    /// Made together with the page object and not in Bind, so CloseMenu can be called before the
    /// template has loaded.
    /// </summary>
    private readonly MemberMenu m_menu = new(window);
    private readonly MemberErrands m_errands = new();
    private UI_Page_GuildMemberView m_view = null!;
    private MemberList m_list = null!;
    /// <summary>
    /// The members and their ranks in the order of the last Draw, over all ranks in one list.
    /// </summary>
    private List<(ulong Member, GuildPosition Rank)> m_places = [];

    public override int TitleText => 730114;

    protected override string Template => RS.PageGuildMember;

    private static PlayerProxy Player => Proxy<PlayerProxy>();

    private static bool IsLeader => Player.Rid == Alliance.GetGuildMasterId();

    /// <summary>The leader's panel.</summary>
    public void RePlayer()
    {
        // Skipped before Bind and while the leader is unknown. Draw calls this again.
        if (m_view == null || Alliance.GetGuildMaster() is not { } leader)
            return;

        m_view.m_lbl_name_LanguageText.text = leader.Name;
        m_view.m_lbl_power1_LanguageText.text = ClientUtils.FormatComma(PowerOf(leader));
        // When the player is the leader, the count comes from the player's own data and not from
        // the member record, as PowerOf does for power.
        m_view.m_lbl_kill_LanguageText.text = ClientUtils.FormatComma(IsLeader ? Player.KillCount : (long)leader.KillCount);
        m_view.m_UI_PlayerHead.LoadHeadCountry(0, leader.Head);
        // A position without a row leaves the icon as it was.
        if (Data.Find<AllianceMemberDefine>((int)leader.Position) is { } rank)
            ClientUtils.LoadSprite(m_view.m_img_icon_PolygonImage, rank.icon);
    }

    public void CloseMenu() => m_menu.Close();

    /// <summary>The server has told about the garrison of the ally whose city was asked for.</summary>
    public void OnReenforceQueryInfoCallback() => m_errands.OnGarrisonKnown();

    public override void OnShown()
    {
        Alliance.SendGuildBaseInfo();
        Alliance.SendGuildQuery(Player.GuildId);
    }

    protected override void Bind(SceneObject page)
    {
        m_view = page.ViewAs<UI_Page_GuildMemberView>();
        m_list = new MemberList(m_view.m_sv_list_ListView, ShowPopMemu) { Order = InOrder, FillWide = FillWide, FillNarrow = FillNarrow };
        m_view.m_btn_member_info_GameButton.OnClick(() => UI.s_AllianceMainAccess.Show());
        m_view.m_btn_PlayerHead_GameButton.OnClick(() =>
        {
            // Looked up at the press and not in Bind, since the leadership can pass to another
            // while the page stays loaded.
            if (Alliance.GetGuildMaster() is { } leader)
                ShowPopMemu(leader, m_view.m_btn_PlayerHead_GameButton.Object);
        });
        // The page owns the timer, which ties the polling to the page's life and not to its being
        // shown; the test inside covers that.
        Timer.Start(PresenceSeconds, looped: true, realTime: true, owner: page, onComplete: () =>
        {
            // Asks the server only while this page is the active one and no newer window lies over
            // the hall.
            if (page.ActiveInHierarchy && CoreUtils.uiManager.Newest == UI.s_AllianceMain)
                Alliance.SendGuildQuery(Player.GuildId);
        });
    }

    protected override void Draw()
    {
        RePlayer();
        // Read once, so that the list and the places below are built from the same members.
        var ranks = Alliance.GetGuildMemberLevels();
        m_list.Show(ranks);

        // The menu stands beside its member and offers what their ranks allow.
        var places = ranks.SelectMany(InOrder).Select(member => (member.PlayerId, member.Position)).ToList();
        // The rank is compared along with the id, so a promotion closes the menu even if nobody
        // changes place. A member who comes, goes or moves closes it as well; a mere change of
        // power that leaves the order alone does not.
        if (!places.SequenceEqual(m_places))
            CloseMenu();
        // Must stay after the list and the places have been built, because InOrder reads the
        // former order from this field.
        m_places = places;
    }

    /// <summary>
    /// Ids are unsigned in the member data and signed in the player's, hence the cast.
    /// </summary>
    private static bool IsOwn(GuildMemberData member) => (long)member.PlayerId == Player.Rid;

    private static long PowerOf(GuildMemberData member) => IsOwn(member) ? Player.Power : (long)member.BattlePower;

    /// <summary>A leader sees first who is online; an officer sees themselves first. Under the pointer all keep their places.</summary>
    private IEnumerable<GuildMemberData> InOrder(GuildMemberLevel rank)
    {
        // Off the list the former places are ignored, and the rules below decide alone.
        var places = PointerRest.IsOn(m_view.m_sv_list_ListView.Object) ? m_places : [];
        // FindIndex gives -1 for a newcomer, which as uint becomes 4294967295 and sorts last. With
        // former places A, B and members B, C, A the keys are 1, 4294967295 and 0, so the order is
        // A, B, C. With no places all keys are equal and the next keys decide; true sorts before
        // false there, and higher power comes first.
        return rank.members.OrderBy(member => (uint)places.FindIndex(place => place.Member == member.PlayerId))
            .ThenByDescending(member => IsLeader ? member.IsOnline : Alliance.OwnPosition == GuildPosition.KGuildPositionViceMaster && IsOwn(member))
            .ThenByDescending(member => member.BattlePower);
    }

    private static void FillWide(UI_Item_GuildMemR4_SubView cell, GuildMemberData member)
    {
        cell.m_lbl_pow_LanguageText.text = ClientUtils.FormatComma(PowerOf(member));
        cell.m_lbl_name_LanguageText.Color = IsOwn(member) ? s_ownName : s_name;
        cell.m_lbl_pow_LanguageText.Color = IsOwn(member) ? s_ownName : Color.White;
        ShowOnline(cell.m_btn_online_GameButton, member);
        // An officer record counts only with an office number above zero. Otherwise office is
        // null, and the cell shows the job button in place of the office button.
        var office = Alliance.GetGuildOfficerByPlayerId((long)member.PlayerId) is { Official: > 0 } officer
            ? Alliance.GetGuildOfficiallyDefine(officer.Official)
            : null;
        cell.m_btn_office_GameButton.SetVisible(office != null);
        cell.m_btn_job_GameButton.SetVisible(office == null);
        if (office != null)
            ClientUtils.LoadSprite(cell.m_img_office_PolygonImage, office.icon);
        cell.m_btn_office_GameButton.OnClick(() => UI.s_AllianceOffice.Show(member));
        cell.m_btn_job_GameButton.OnClick(() => UI.s_AllianceOffice.Show(member));
    }

    private static void FillNarrow(UI_Item_GuildMemR0_SubView cell, GuildMemberData member)
    {
        cell.m_lbl_pow_LanguageText.text = ClientUtils.FormatComma(PowerOf(member));
        var color = IsOwn(member) ? ColorHelper.ColorOf(ColorEnumType.GuildMemberName) : Color.White;
        (cell.m_lbl_name_LanguageText.Color, cell.m_lbl_pow_LanguageText.Color) = (color, color);
        ShowOnline(cell.m_btn_online_GameButton, member);
    }

    /// <summary>The leader and officers with the right see who is online.</summary>
    private static void ShowOnline(GameButton mark, GuildMemberData member)
    {
        // Being leader is enough. Others need both the right and an officer record of their own.
        mark.SetVisible(IsLeader || (Alliance.GetSelfRoot(GuildRoot.online) && Alliance.GetGuildOfficerByPlayerId(Player.Rid) != null));
        // The mark stays visible for members who are offline; its interactable state is what tells
        // the two apart.
        mark.SetInteractable(member.IsOnline);
    }

    private void ShowPopMemu(GuildMemberData member, SceneObject anchor)
    {
        // There is no menu for oneself, whether the press was on the list or on the leader's head.
        if (IsOwn(member))
            return;

        // The entries go from harmless to powerful, and each early return cuts off those after it.
        // What is offered depends on the rights held at the moment of opening.
        m_menu.Open(anchor, menu =>
        {
            m_menu.Offer(menu.m_UI_res_help, () => m_errands.SendResources(member));
            // In this mode sending resources is the sole entry.
            if (isReinforceMode)
                return;

            m_menu.Offer(menu.m_UI_info, () => UI.s_OtherPlayerInfo.Show((long)member.PlayerId));
            m_menu.Offer(menu.m_UI_mail, () => PrivateTalk.Begin(
                member.PlayerId, member.Name, member.Head, (ulong)Alliance.GetGuildId(), Alliance.GetGuildName()));
            m_menu.Offer(menu.m_UI_help, () => m_errands.SendTroops(member));
            // Nobody is offered the entries for finding, ranking or removing the leader.
            if ((long)member.PlayerId == Alliance.GetGuildMasterId())
                return;

            if (Alliance.GetSelfRoot(GuildRoot.reviewMemberPos))
                m_menu.Offer(menu.m_UI_position, () => FindCity(member));
            // A player who may change ranks gets neither the rank entry nor the remove entry for
            // someone of their own rank.
            if (Alliance.GetSelfRoot(GuildRoot.LvUpDown) && member.Position == Alliance.OwnPosition)
                return;

            if (Alliance.GetSelfRoot(GuildRoot.LvUpDown))
                m_menu.Offer(menu.m_UI_plus, () => UI.s_AllianceMemUpgrade.Show(member));
            if (Alliance.GetSelfRoot(GuildRoot.removeMember))
                m_menu.Offer(menu.m_UI_remove, () => MemberErrands.AskToRemove(member));
        });
    }

    /// <summary>The rank may have changed while the menu was open.</summary>
    private static void FindCity(GuildMemberData member)
    {
        // Asked again at the press. If the right is gone, the tip tells a lost right from a lost
        // membership.
        if (Alliance.GetSelfRoot(GuildRoot.reviewMemberPos))
            Alliance.SendGuildMemberPos((long)member.PlayerId);
        else
            Tip.CreateTip(Alliance.IsGuildMember(Player.Rid) ? NoRightText : NoAllianceText, Tip.TipStyle.Middle).Show();
    }
}
