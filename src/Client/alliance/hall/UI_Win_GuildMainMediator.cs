/*
 * Runs the hall's window: it switches between three pages, loads each when first chosen, and
 * passes server replies and notices on to them. InitData must run before the tabs are used, since
 * it builds the member page and the page switcher. SwitchMenu records the chosen page in m_page,
 * and a page that finishes loading checks itself against that before it is shown. In reinforce
 * mode the tabs are hidden and the member page is opened directly.
 */
using Protomsg;

namespace Client;

/// <summary>
/// The alliance's hall: its pages, and the red points of what waits there. Opened with true it only lets the player pick a member.
/// </summary>
public sealed class UI_Win_GuildMainMediator(SceneObject go) : WindowMediator<UI_Win_GuildMainView>(go)
{
    private const int OpenedGuide = 5, ClosedGuide = 6;

    private readonly SceneObject m_window = go;
    private readonly GuildInfoPage m_info = new();
    private readonly GuildSettingPage m_settings = new();
    private GuildMemberPage m_members = null!;
    private WindowPages m_pages = null!;
    private GuildPage? m_page;
    private bool m_isReinforceMode;

    /// <summary>
    /// The values are indexes into Pages, so the two must keep the same order.
    /// </summary>
    public enum MenuPageType
    {
        GuildInfo,
        GuildMember,
        GuildSetting,
    }

    private static AllianceProxy Alliance => Proxy<AllianceProxy>();

    /// <summary>
    /// Built anew at each read, so it holds the member page that InitData sets and not the null
    /// from before.
    /// </summary>
    private GuildPage[] Pages => [m_info, m_members, m_settings];

    public override void WinFocus() => Notify(CmdConstant.FuncGuideTrigger, OpenedGuide);

    public override void WinClose()
    {
        m_members.CloseMenu();
        Proxy<RallyTroopsProxy>().ClearGuildCityHud();
    }

    protected override void Listen()
    {
        On<MsgGS2CLGuildBaseInfoReply>(_ =>
        {
            m_members.RePlayer();
            m_info.ReAllianceInfo();
        });
        // The answer to the member page's regular question, so an open hall is refreshed through
        // here.
        On<MsgGS2CLGuildQueryReply>(_ => Refresh());
        On([CmdConstant.UpdatePlayerPower, CmdConstant.AllianceUpdateMembers], Refresh);
        On(CmdConstant.AllianceSettingWelcomeMailChange, CheckRedGuildSetting);
        On(CmdConstant.AllianceStudyDonateRedCount, m_info.CheckReareachRedPoint);
        On([CmdConstant.AllianceHelp, CmdConstant.AllianceHelpRedPointChange], m_info.CheckHelpRedPoint);
        On(CmdConstant.ResetAllianceHelp, m_info.ResetHelp);
        On([CmdConstant.AllianceGiftRedPoint, CmdConstant.AllianceTreasureRedPoint], m_info.CheckGiftRedPoint);
        On(CmdConstant.AllianceRssRedPoint, m_info.CheckRssRedPoint);
        On(CmdConstant.RallyTroopChange, m_info.CheckRallyRedPoint);
        On(CmdConstant.AllianceBuildUpdate, m_info.CheckAllianceBuildState);
        On(CmdConstant.AllianceApplys, m_settings.CheckRedGuildApplys);
        // A lambda, so that m_members is read when the notice comes and not when the listener is
        // set up.
        On(CmdConstant.AllianceBuildArmyUpdate, () => m_members.OnReenforceQueryInfoCallback());
    }

    protected override void InitData()
    {
        // A jump carries its mode in its configuration, where a type above zero means picking a
        // member. Otherwise the mode comes from the data the window was opened with.
        m_isReinforceMode = view.data is FunctionJumpData jump ? jump.OpenUiConfig.UIType > 0 : OpenData(false);
        m_members = new GuildMemberPage(m_window, m_isReinforceMode);
        // OfType drops the pages whose Object is still null, as it is until their template has
        // loaded.
        m_pages = new WindowPages(Pages.Select(page => page.Object).OfType<SceneObject>());
        Proxy<RallyTroopsProxy>().SendGetGuildMarchList();
        Alliance.SendQueryStoreRequest();
        Alliance.SendQueryGuildBuildingList();
        Alliance.SendGuildListApplicant();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type3.setCloseHandle(() =>
        {
            Close();
            Notify(CmdConstant.FuncGuideTrigger, ClosedGuide);
        });
        view.m_UI_Side.m_pl_side1.m_ck_ck_GameToggle.OnChosen(() => SwitchMenu(MenuPageType.GuildInfo));
        view.m_UI_Side.m_pl_side2.m_ck_ck_GameToggle.OnChosen(() => SwitchMenu(MenuPageType.GuildMember));
        view.m_UI_Side.m_pl_side3.m_ck_ck_GameToggle.OnChosen(() => SwitchMenu(MenuPageType.GuildSetting));
        view.m_UI_Side.SetVisible(!m_isReinforceMode);
        CheckRedGuildSetting();
        Proxy<RallyTroopsProxy>().ClearGuildCityHud();
        // With the tabs hidden the page is chosen directly. Otherwise the first tab is switched
        // on, so that tab and page agree.
        if (m_isReinforceMode)
            SwitchMenu(MenuPageType.GuildMember);
        else
            view.m_UI_Side.m_pl_side1.m_ck_ck_GameToggle.IsOn = true;
    }

    private void SwitchMenu(MenuPageType chosen)
    {
        var page = m_page = Pages[(int)chosen];
        view.m_UI_Model_Window_Type3.setWindowTitle(Text(page.TitleText));
        // The callback comes at once for a loaded page, otherwise later. Choosing a page again
        // while it loads adds no second callback; the first one still shows it.
        page.Load(m_window, loaded =>
        {
            // Say the player picks the members, then the settings, before the members have loaded:
            // m_page is then the settings, so the late page is hidden and not shown over them.
            if (page == m_page)
            {
                page.OnShown();
                m_pages.Show(loaded);
            }
            else
            {
                loaded.SetActive(false);
            }
        });
    }

    private void Refresh()
    {
        // Redraw skips pages that have not loaded; they draw themselves when they arrive.
        m_settings.Redraw();
        m_members.Redraw();
        m_info.ReAllianceInfo();
        CheckRedGuildSetting();
    }

    /// <summary>Shows the dots of the settings.</summary>
    private void CheckRedGuildSetting()
    {
        m_settings.CheckRedGuildSetting();
        // This dot sits on the window's tab and not on the page, so it shows even before the
        // settings have loaded.
        view.m_UI_Side.m_pl_side3.m_img_redpot_PolygonImage.SetVisible(WelcomeMailReminder.IsDue);
    }
}
