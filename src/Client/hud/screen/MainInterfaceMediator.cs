/*
 * Builds the main screen's strips, fills them and passes them the news. InitData has to run before
 * BindUIData and BindUIEvent, because both use the strips it makes, while the handlers of Listen
 * reach for a strip only when a message arrives. MainModules decides which modules are visible and
 * reports each change to OnModuleChanged, which adjusts the shades, the player's panel and the
 * switch beside the chat. Update drives the parts that need each frame, and OnRemove lets go of
 * the camera.
 */
using Engine.UI;
using Protomsg;
using static Client.CmdConstant;
using static Client.EnumMainModule;

namespace Client;

/// <summary>The frame around city and map. It makes the strips, each of which keeps its own state, and hands them the news.</summary>
public sealed partial class MainInterfaceMediator(SceneObject go) : WindowMediator<MainInterfaceView>(go)
{
    public const string NameMediator = nameof(MainInterfaceMediator);

    /// <summary>
    /// The mail list is asked for a little after the chat, so the two requests do not leave
    /// together.
    /// </summary>
    private const double ChatDelay = 0.1, MailDelay = 0.2;
    private const double AllianceDotSeconds = 60;

    private MainModules m_modules = null!;
    /// <summary>
    /// Null until BindUIEvent has found a world camera, and for good if there is none.
    /// OnModuleChanged runs before that, so its uses must allow for null.
    /// </summary>
    private CameraReadout? m_readout;
    private MainButtons m_buttons = null!;
    private MainClock m_clock = null!;
    private MainRedDots m_dots = null!;
    private ForeignCityWatch m_foreignCity = null!;
    private MarchStrip m_marches = null!;
    private ChatStrip m_chat = null!;
    private WarningStrip m_warnings = null!;
    private IdleTaskGuide m_idleGuide = null!;
    private MailEntry m_mail = null!;
    private BuffRow m_buffs = null!;
    private OfferButtons m_offers = null!;

    /// <summary>What rules the modules in place of the zoom.</summary>
    [Flags]
    public enum MainMenuState
    {
        /// <summary>
        /// MainModules adds the other bits to this one and leaves it set, so the zoom rules only
        /// when the whole value is 1. An open window makes it 5, and a window during the guide 13.
        /// </summary>
        OnNormal = 1,
        OnNPCDialog = 2,
        OnWin = 4,
        OnGuide = 8,
        OnChapterChange = 16,
        OnOutSideControl = 32,
    }

    /// <summary>Whether each module is shown now.</summary>
    public IReadOnlyDictionary<EnumMainModule, bool> m_moduleState => m_modules.Shown;

    public TaskStrip Tasks { get; private set; } = null!;

    public MainMenuState CurrentMainMenuState
    {
        // Reading can change the state: MainModules adds OnGuide to it whenever
        // GuideLimits.RulesScreen holds.
        get => m_modules.State;
        // A value that comes out as plain OnNormal at once shows the modules anew for the last
        // zoom.
        set => m_modules.State = value;
    }

    /// <summary>
    /// A module that the guide has locked stays hidden even when show is true, and a call that
    /// changes nothing is dropped without a report to OnModuleChanged.
    /// </summary>
    public void OnShowModule(EnumMainModule type, bool show, bool isAnimation = true) => m_modules.OnShowModule(type, show, isAnimation);

    /// <summary>
    /// Applies the level without asking CurrentMainMenuState and without remembering it, so the
    /// next return to normal goes by the last zoom of the camera again. Until the city has loaded
    /// it only writes to the log.
    /// </summary>
    public void ShowOrHideCityModule(OpenLodUILevel level) => m_modules.ShowOrHideCityModule(level);

    public RectTransform GetPowerTransform() => view.m_UI_Item_PlayerPowerInfo.m_lbl_powerVal_LanguageText.RectTransform;

    /// <inheritdoc cref="IdleTaskGuide.CheckinIsTerruptionBreak"/>
    public bool CheckinIsTerruptionBreak() => m_idleGuide.CheckinIsTerruptionBreak();

    public override void Update()
    {
        m_idleGuide.ExcuteIdleMainTaskGuide(Time.Delta);
        m_offers.Update();
        // Notices each frame when the last open windows are closing, so the modules can return
        // before the news that the window has closed.
        m_modules.Update();
    }

    public override void WinClose() => view.m_UI_Item_PlayerPowerInfo.Clear();

    public override void OnRemove()
    {
        base.OnRemove();
        Tasks.StopWaiting();
        // The camera is reached through a shared instance and would otherwise go on calling the
        // readout of a removed screen. The method must belong to the same readout that was added,
        // or nothing is taken off.
        if (m_readout != null)
            WorldMainCamera.Instance?.RemoveViewChange(m_readout.OnWorldViewChange);
        view.m_UI_Item_LodMenu.Refresh(isShown: false);
    }

    protected override void InitData()
    {
        IsOpenUpdate = true;
        Proxy<ChatProxy>().InitChatChannel();
        // The constructor hides each module and calls OnModuleChanged for it before m_modules is
        // assigned. Whatever that handler does must therefore not read m_modules.
        m_modules = new MainModules(ModuleRoots(), OnModuleChanged);
        m_buttons = new MainButtons(view);
        m_clock = new MainClock(view);
        m_dots = new MainRedDots(view);
        m_foreignCity = new ForeignCityWatch(view.gameObject);
        m_marches = new MarchStrip(view);
        m_chat = new ChatStrip(view);
        m_warnings = new WarningStrip(view);
        Tasks = new TaskStrip(view);
        // Takes the strips themselves, not a way to look them up, so Tasks, m_modules and
        // m_buttons must exist by now.
        m_idleGuide = new IdleTaskGuide(Tasks, m_modules, m_buttons);
        m_mail = new MailEntry(view);
        m_buffs = new BuffRow(view.m_UI_Item_PlayerPowerInfo.m_UI_Item_MainIFBuff);
        m_offers = new OfferButtons(view);
        RequestData();
    }

    protected override void BindUIData()
    {
        // Each strip is drawn once from the data at hand, since the news tells only of later
        // changes.
        m_clock.UpdateServerTime();
        m_clock.ChangeDateTimeColor();
        m_dots.CheckAll();
        m_marches.OnRefreshTroopView();
        m_marches.UpdateAssembleUI();
        m_chat.RefreshAll();
        // Marks the first drawing; the handler of WarWarningInfoChanged passes false.
        m_warnings.OnWarWarningInfoChanged(isFirst: true);
        Tasks.OnUpdateTaskStatistics();
        m_mail.OnEmailUpdate();
        m_buffs.RefreshCityBuffView();
        m_offers.RefreshRechargeIF();
        m_offers.CheckLimitPackage();
        view.m_UI_Item_MainIFEventActivity.Refresh();
        // If the city finished loading before this screen was bound, OnCityLoadFinished has
        // already passed and the modules, which all begin hidden, would wait for it in vain.
        if (PlayerProxy.LoadCityFinished)
            m_modules.OnLoadCityFinished();
    }

    protected override void BindUIEvent()
    {
        if (WorldMainCamera.Instance is { } camera)
        {
            m_readout = new CameraReadout(view, m_modules, camera);
            camera.AddViewChange(m_readout.OnWorldViewChange);
        }

        // A check each second keeps the label close to the turn of the minute; most of these calls
        // end at the comparison in MainClock.
        Every(1, m_clock.UpdateServerTime);
        Every(1, m_marches.UpdateAssembleUI);
        Every(AllianceDotSeconds, m_dots.CheckStudyRedPoint);
    }

    // The strips are made after this is read, so each handler names its strip in a lambda.
    protected override void Listen()
    {
        ListenForModules();
        ListenForMarches();
        ListenForStrips();
        ListenForDots();
        ListenForOffers();
        On<MsgGS2CLEnterGameReply>(_ => RequestData());
        On(ClickExitCity, MainButtons.OnMap);
        On(ClickEnterCity, MainButtons.OnCity);
        On(GameModeChanged, OnGameModeChanged);
        On(CityAgeChange, () => m_clock.UpdateServerTime());
        // A new level can open features, and the locks are not redrawn by themselves.
        On(UpdateMainRoleLevel, () => m_buttons.ShowLocks());
        On(DayNightChange, () => m_clock.ChangeDateTimeColor());
        On(CityInDefaultViewPort, rid => m_foreignCity.OnCityInView(rid));
        // For the player's own city the rows follow EnterCityShow and ExitCityHide instead. The
        // watch is told of both kinds.
        On(CityOutDefaultViewPort, rid =>
        {
            // From a foreign city the view rises to the map, whose rows the main screen comes back with.
            if (rid != Proxy<PlayerProxy>().Rid)
                Tasks.ShowRows(isInCity: false);
            m_foreignCity.OnCityOutView(rid);
        });
    }

    private static void OpenAppRating()
    {
        // Heard at the end of each age, but passed on only for the one age named in the
        // configuration. The constant needs its class name because this method bears the same
        // name.
        if (Data.Config.reviewsCityAge == (int)Proxy<CityBuildingProxy>().GetAgeType())
            Notify(CmdConstant.OpenAppRating);
    }

    /// <summary>
    /// The order is a key: MainModules takes the row of OpenLodUiDefine with the ID index + 1, so
    /// CurAge has row 1, Map row 9 and Help row 17. Moving an entry gives it another module's
    /// rules. The enum's bits are no guide to the row, as bit 7 is left out: Queue is bit 6 but row
    /// 7.
    /// </summary>
    private (EnumMainModule, SceneObject)[] ModuleRoots() =>
    [
        (CurAge, view.m_UI_Item_CurAge_Animator.Object),
        (Events, view.m_UI_Item_Events_CanvasGroup.Object),
        (HotTask, view.m_UI_Item_HotTask_Animator.Object),
        (Chat, view.m_UI_Item_ChatSearchBuild_Animator.Object),
        (Features, view.m_UI_Item_Features_Animator.Object),
        (FlagWarn, view.m_UI_Item_FlagWarn_Animator.Object),
        (Queue, view.m_UI_Item_Queue_Animator.Object),
        (Position, view.m_UI_Item_Position_Animator.Object),
        (Map, view.m_UI_Item_Map.gameObject),
        (LodMenu, view.m_UI_Item_LodMenu.gameObject),
        (PlayerPowerInfo, view.m_UI_Item_PlayerPowerInfo.gameObject),
        (PlayerResources, view.m_UI_Item_PlayerResources.gameObject),
        (SearchOrBuild, view.m_pl_BuildAndSearch_Animator.Object),
        (CityOrWorld, view.m_pl_MapAndCity_Animator.Object),
        (EnumMainModule.Server, view.m_UI_Model_world.gameObject),
        (Mail, view.m_UI_Item_mail_Animator.Object),
        (Help, view.m_UI_Item_help_Animator.Object),
    ];

    /// <summary>
    /// Called for real changes only, after Shown has been updated, and also from within the
    /// constructor of MainModules, when all modules are hidden for the first time.
    /// </summary>
    private void OnModuleChanged(EnumMainModule type, bool isShown)
    {
        if (type is Map or LodMenu)
            m_readout?.RefreshOverview();

        // The mark that leads home makes way for it.
        if (m_readout != null)
            FindMediator<MapUIiconMyCityMediator>()?.SetCurViewPos();

        // The shades lie outside the modules they belong to, so they are faded here: the upper one
        // with the resources, the lower one with the features.
        if (type == PlayerResources)
            Tween.Fade(view.m_img_upperShade_PolygonImage, isShown ? 1 : 0, WindowMasks.FadeSeconds);
        if (type == Features)
            Tween.Fade(view.m_img_lowerShade_PolygonImage, isShown ? 1 : 0, WindowMasks.FadeSeconds);
        if (type == PlayerPowerInfo)
        {
            // These three parts stay away until the guide's fight against a monster is done. The
            // guide is asked only when the panel comes or goes.
            var (player, hasFought) = (view.m_UI_Item_PlayerPowerInfo, Proxy<GuideProxy>().IsCompleteAttackMonsterGuide());
            player.m_Pl_Vip_GameButton.SetVisible(hasFought);
            player.m_Pl_Buffs_RectMask2D.SetVisible(hasFought);
            player.m_Pl_Arrow_GameButton.SetVisible(hasFought);
        }

        // Hands on the value it was given, because m_modules is still null during the first calls.
        if (type == Chat)
            PlaceSimpleModeSwitch(isShown);
    }

    public void PlaceSimpleModeSwitch() => PlaceSimpleModeSwitch(m_modules.Shown[Chat]);

    /// <summary>It stands beside the chat, and only on the map.</summary>
    private static void PlaceSimpleModeSwitch(bool isChatShown)
    {
        // A window that is not open is left alone, so this never opens it on its own.
        if (!UI.s_Pop_WorldArmySimple.IsOpen)
            return;

        if (isChatShown && !Global<GlobalViewLevelMediator>().IsInCity())
            UI.s_Pop_WorldArmySimple.Show();
        else
            CoreUtils.uiManager.HideUI(UI.s_Pop_WorldArmySimple);
    }

    private void OnGameModeChanged()
    {
        // Only World and Expedition decide: the first shows the screen, the second hides it. In
        // any other mode it stays as it was.
        if (GameModeManager.Instance.CurGameMode is var mode and (GameModeType.World or GameModeType.Expedition))
            view.gameObject.SetActive(mode == GameModeType.World);
    }

    /// <summary>What the server does not send by itself, asked for again after each reconnect.</summary>
    private void RequestData()
    {
        After(ChatDelay, () => Send(new MsgCL2GSAllChatMessageRequest()));
        After(MailDelay, () => Send(new MsgGS2CLMailIDListRequest()));
        Notify(CmdConstant.RequestNoticeBoardMsg);
    }

    private void ListenForModules()
    {
        On(OnCityLoadFinished, () => m_modules.OnLoadCityFinished());
        // Link windows and those outside the window layer are passed over by MainModules, so they
        // do not disturb the modules.
        On(CmdConstant.OnShowUI, window => m_modules.OnWindowOpened(window));
        On(CmdConstant.OnCloseUI, window => m_modules.OnWindowClosed(window));
        // A second start during a dialogue is ignored, so the modules are not set again until the
        // end has been heard.
        On(ShowNPCDiaglog, () => m_modules.OnNpcDialog(isHide: true));
        On(OnNPCDiaglogEnd, () => m_modules.OnNpcDialog(isHide: false));
        On(AgeStart, () => m_modules.OnChapterChange(isOn: true));
        On(AgeEnd, OpenAppRating);
        On(AgeEnd, () => m_modules.OnChapterChange(isOn: false));
        On(OnGuideMainInterfaceModule, () => m_modules.OnGuideMainModule());
        On(OnGuideMainInterfaceModule, step => m_modules.OnForceShowModuleByGuide(step));
        On([ForceCloseGuide, GuideFinished], () => m_modules.ForceCloseGuide());
        // Obeyed only in the normal state. During a window, a dialogue or the guide the request is
        // logged and dropped, not kept for later.
        On(HideMainCityUI, mask => m_modules.OnHideOutSideControlModules((EnumMainModule)mask));
        On(ShowMainCityUI, () => m_modules.OnShowOutSideControlModules());
    }

    private void ListenForMarches()
    {
        string[] marchesAndAlliance =
        [
            OnTroopDataChanged, RallyTroopChange, AllianceStudyDonateRedCount, AllianceGiftRedPoint, AllianceTreasureRedPoint,
            AllianceRssRedPoint, AllianceHelpRedPointChange,
        ];
        // One handler serves the whole list, so news of an alliance gift also redraws the troops,
        // and news of a troop also checks the study dot.
        On(marchesAndAlliance, () =>
        {
            m_marches.OnRefreshTroopView();
            m_dots.CheckStudyRedPoint();
            m_marches.UpdateAssembleUI();
        });
        On([CityBuildingLevelUP, CityInfoInitFinish, CityInfoInitReconnect], () => m_marches.RefreshTroopsDispatchNum());
        On(OnArmyHpShow, () => m_marches.Redraw());
        On(OnOpenSelectMainTroop, id => m_marches.SetOpenSelectTroopImgByIndex(id));
        On([OnCloseSelectMainTroop, OnUnSelectMultTroop], () => m_marches.SetCloseSelectTroopImgByIndex());
        On(OnSelectMultTroop, () => m_marches.DoubleClickTroopIcon(isCheckInside: true));
        On(OnUnSelectMultTroop, () => m_marches.ClearMarks());
        On(OnTroopSelectCancel, id => m_marches.ListItemSelctEffectCancel(id));
        On(OnSelectBuildingTroops, marches => m_marches.SelectLongPressBuildingTroops(marches));
        On(OnUnSelectBuildingTroops, () => m_marches.SelectLongPressBuildingTroops([]));
    }

    private void ListenForStrips()
    {
        On(UpdateChatMsg, news => m_chat.RefreshChatPage(news?.Type ?? ChatType.KChatNone));
        On(UpdateChatRedDot, channel => m_chat.UpdateChatRedDot(channel));
        On(OnExitChatPanel, channel => m_chat.OnExitChatPanel(channel));
        On(WarWarningInfoChanged, () => m_warnings.OnWarWarningInfoChanged(isFirst: false));
        On(NetWorkReconnecting, () => m_warnings.OnNetWorkReconnecting());
        On(UpdateTaskStatisticsForUI, () => Tasks.OnUpdateTaskStatistics());
        On([EnterCityShow, ExitCityHide], () => Tasks.ShowRows());
        // Passed without a lambda because it belongs to this class and reads m_modules only when
        // called. Entering or leaving the city changes the answer of IsInCity even when the chat
        // module itself does not change.
        On([EnterCityShow, ExitCityHide], PlaceSimpleModeSwitch);
        On(BuidingMenuOpen, building => Tasks.MakeRoomForMenu(building));
        On(CheckIsCanFisrtLoadCityMainTaskGuide, () => m_idleGuide.FirstLoadShowMainTaskGuide());
        On(CloseIdleMainTaskGuide, () => m_idleGuide.HideIdleMainTaskGuide());
        On(UpdateEmail, () => m_mail.OnEmailUpdate());
        On(AddEmailBubble, news => m_mail.ShowNewMailTip(news));
        On([CityBuffChange, nameof(MsgGS2CLStatusInfoNotice)], () => m_buffs.RefreshCityBuffView());
        // Leaving, joining and founding an alliance share one handler, which reads the present
        // GuildId instead of trusting the kind of message.
        On([AllianceEixt, AllianceJoinUpdate, nameof(MsgGS2CLGuildJoinNotice), nameof(MsgGS2CLGuildCreateReply)], () =>
        {
            m_chat.OnShowOrHideAlliancePage();
            m_dots.CheckStudyRedPoint();
            if (Proxy<PlayerProxy>().GuildId == 0)
                m_dots.OnCloseGuildHelp();
        });
    }

    private void ListenForDots()
    {
        On([CityBuildingLevelUP, CityBuildinginfoChange], () => m_dots.CheckBuildRedPoint());
        On(RefreshEquipRedPoint, () => m_dots.CheckCaptainRedPoint());
        On([ItemInfoChange, GetNewHero], () => m_dots.OnHeroNews());
        On(ItemReddotChange, isDelayed => m_dots.CheckBagRedPoint(isDelayed != 0));
        On(BattleMainRedPointChanged, count => m_dots.OnBattleMainRedPointChanged(count));
        On(MapMarkerInfoRefreshRedPoint, () => m_dots.CheckMapMarkerRedPoint());
        On(AllianceHelp, () => m_dots.CheckStudyRedPoint());
        On([AllianceHelp, buildQueueChange, QuickHelpInMainInterface], () => m_dots.OnGuildNotify());
        On<MsgGS2CLGuildAssistHelpOtherReply>(_ => m_dots.OnCloseGuildHelp());
    }

    private void ListenForOffers()
    {
        // A building's new level is heard here and again below, where the packages catch up.
        On([CityBuildingLevelUP, AgeEnd, OnServerCallbackChangedRecharge, UpdateRechargeReddot], () => m_offers.RefreshRechargeIF());
        On(CityBuildingLevelUP, () => m_offers.CatchUpOnPackages());
        On(LimitTimePackageChange, () => m_offers.CheckLimitPackage());
        On([ActivityScheduleUpdate, OnActivityStrongerPlayerStage5RewardViewRefresh], () => m_offers.RefreshStrongerPlayerActivity());
        On(UpdateMainRoleLevel, () =>
        {
            // During a change of age this refresh is left out, and the one at AgeEnd takes its
            // place.
            if (!Proxy<CityBuildingProxy>().AgeChange)
                m_offers.RefreshRechargeIF();
        });
    }
}
