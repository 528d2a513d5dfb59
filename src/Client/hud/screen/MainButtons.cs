/*
 * Ties the taps on the main screen to windows, camera moves and folding panels. The constructor
 * binds the buttons and then draws the locks; ShowLocks must be called again when a feature may
 * have opened, since nothing here watches for that. Doors that go through OpenIf ask SystemOpen at
 * the moment of the tap. The map, city and search actions give way to a camera that moves by
 * itself, and the two folding panels keep their state here and announce each change.
 */
namespace Client;

/// <summary>The doors of the main screen, and the two buttons that fold its panels away.</summary>
public sealed class MainButtons
{
    private const int NotOpenText = 100045;
    private const int MarchesPage = 1011;

    private readonly MainInterfaceView m_view;

    public MainButtons(MainInterfaceView view)
    {
        m_view = view;
        var player = view.m_UI_Item_PlayerPowerInfo;
        view.m_btn_task_GameButton.OnClick(() => UI.s_Taskinfo.Show());
        view.m_btn_blue_GameButton.OnClick(OnTaskUIAnimation);
        view.m_UI_Model_more.AddListener(OnFeatureBtnAnimation);
        view.m_btn_build_GameButton.OnClick(() => UI.s_buildCity.Show());
        view.m_btn_search_GameButton.OnClick(OnSearchBtnClick);
        view.m_UI_Model_Captain.AddListener(() => OpenIf(EnumSystemOpen.captain, UI.s_captain));
        view.m_UI_Model_Item.AddListener(() => OpenIf(EnumSystemOpen.bag, UI.s_bagInfo));
        view.m_btn_symbol_GameButton.OnClick(() => UI.s_WinArmyShow.Show(MarchesPage));
        view.m_btn_map_GameButton.OnClick(OnMap);
        view.m_btn_city_GameButton.OnClick(OnCity);
        view.m_UI_Model_Guild.AddListener(OnAlliance);
        view.m_UI_Model_War.AddListener(() => OpenIf(EnumSystemOpen.war, UI.s_battleMain));
        view.m_btn_posBtn_GameButton.OnClick(() => UI.s_worldPosSearch.Show());
        view.m_btn_collect_GameButton.OnClick(() => UI.s_MapMarker.Show());
        view.m_UI_Model_world.AddListener(() => Tip.CreateTip(NotOpenText).Show());
        player.m_Pl_Arrow_GameButton.OnClick(() => UI.s_cityManager.Show());
        view.m_btn_warn_GameButton.OnClick(() => UI.s_warWarning.Show());
        view.m_btn_assembleClick_GameButton.OnClick(() => UI.s_AlianceWar.Show());
        view.m_UI_Model_help.AddListener(() => Proxy<AllianceProxy>().SendHelpGuildMembers());
        ShowLocks();
    }

    /// <summary>The feature bar is folded away.</summary>
    public bool isFeatureBtnOn { get; private set; }

    /// <summary>The tasks are folded away.</summary>
    public bool isTaskAniOn { get; private set; }

    /// <summary>
    /// Without a camera the comparison is null == true, which is false, so a missing camera holds
    /// up no tap.
    /// </summary>
    private static bool IsCameraBusy => WorldMainCamera.Instance?.IsAutoMoving() == true;

    /// <summary>A door that a tap would find closed bears a lock.</summary>
    public void ShowLocks()
    {
        // These are the features that OpenIf asks about. A door newly put behind OpenIf needs its
        // line here too, or it stays closed without bearing a lock.
        Lock(m_view.m_UI_Model_War, EnumSystemOpen.war);
        Lock(m_view.m_UI_Model_Item, EnumSystemOpen.bag);
        Lock(m_view.m_UI_Model_Guild, EnumSystemOpen.alliance);
        Lock(m_view.m_UI_Model_Captain, EnumSystemOpen.captain);

        static void Lock(UI_Model_FeatureBtn_SubView door, EnumSystemOpen feature) =>
            door.m_img_hide_PolygonImage.SetVisible(SystemOpen.IsSystemClose(feature, autoPopTip: false));
    }

    public static void OnMap()
    {
        if (!IsCameraBusy)
            Notify(CmdConstant.ExitCity);
    }

    public static void OnCity()
    {
        // Sent ahead of the camera check, so the camera stops following even when the way into the
        // city is refused.
        Notify(CmdConstant.CancelCameraFollow);
        if (IsCameraBusy)
            return;

        Notify(CmdConstant.EnterCity);
        CoreUtils.uiManager.CloseNoMaskPopView();
    }

    public void OnFeatureBtnAnimation()
    {
        // The flag turns before anything else, so the animation, the sound and the message all
        // speak of the new state.
        isFeatureBtnOn = !isFeatureBtnOn;
        // Mirrors the arrow from its present scale, x going 1, -1, 1. It agrees with the flag only
        // as long as both turn together.
        m_view.m_UI_Model_more.m_img_hide_PolygonImage.Object.LocalScale *= new Vector3(-1, 1, 1);
        Fold(m_view.m_pl_rect_Animator, "UA_MainIF_Features_", isFeatureBtnOn);
        AudioManager.Instance.PlaySound(
            isFeatureBtnOn ? AudioEvent.Maininterface_FunctionBar1Close : AudioEvent.Maininterface_FunctionBar1Open);
        Notify(CmdConstant.FeatureBtnChange, isFeatureBtnOn);
    }

    public void OnTaskUIAnimation()
    {
        isTaskAniOn = !isTaskAniOn;
        Fold(m_view.m_img_bg_Animator, "UA_MainIF_HotTask_", isTaskAniOn);
        m_view.m_img_fold_PolygonImage.Object.LocalScale *= new Vector3(-1, 1, 1);
        AudioManager.Instance.PlaySound(
            isTaskAniOn ? AudioEvent.Maininterface_WindowSizeMissionClose : AudioEvent.Maininterface_WindowSideMissionOpen);
        Notify(CmdConstant.QuestBtnChange, isTaskAniOn);
    }

    /// <summary>
    /// Folding the features away in a language other than Arabic gives UA_MainIF_Features_On_noArb:
    /// On means away, not visible. Time 0 starts the motion from its beginning.
    /// </summary>
    private static void Fold(Animator panel, string prefix, bool away) =>
        panel.Play(prefix + (away ? "On" : "Off") + (LanguageUtils.IsArabic() ? "" : "_noArb"), normalizedTime: 0);

    private static void OpenIf(EnumSystemOpen feature, UIInfo window)
    {
        if (SystemOpen.IsSystemOpen(feature))
            window.Show();
    }

    /// <summary>
    /// The window is picked before OpenIf asks whether the feature is open, so membership is read
    /// on each tap.
    /// </summary>
    private static void OnAlliance() =>
        OpenIf(EnumSystemOpen.alliance, Proxy<AllianceProxy>().HasJoinGuild() ? UI.s_AllianceMain : UI.s_AllianceWelcome);

    private static void OnSearchBtnClick()
    {
        if (!IsCameraBusy)
            UI.s_iF_SearchRes.Show();
    }
}
