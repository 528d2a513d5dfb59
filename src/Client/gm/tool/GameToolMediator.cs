/*
 * Runs the developers' tool window, which holds two sets of buttons in one list and shows one set
 * at a time. BindUIData creates both: a hidden button for each group of server commands, then the
 * visible main menu. Add and AddClosing lead to AddMenu, which copies the template and files the
 * button in the list that ShowMenu later switches. m_curGroup remembers the opened group and
 * decides what the close button does. While the window is open, the layer for tips lies above its
 * siblings; OnRemove puts it back.
 */
using Engine.UI;
using static Client.ENMU_FORMATION_STATE;
using static Client.ENMU_FORMATION_TYPE;

namespace Client;

/// <summary>The developers' tool: a menu of actions, and a second one with the groups of the server's commands.</summary>
public sealed class GameToolMediator(SceneObject go) : WindowMediator<GameToolView>(go)
{
    /// <summary>
    /// Pairs a label with the number passed to the settings window: a layer cast to int, or that
    /// window's own constant for the overlays.
    /// </summary>
    private static readonly Dictionary<string, int> s_layerOptions = new()
    {
        ["显示Debug"] = UI_Win_GameToolViewSettingMediator.Overlays,
        ["显示主界面"] = (int)UILayer.FullViewLayer,
        ["显示Hud"] = (int)UILayer.HUDLayer,
        ["显示窗口"] = (int)UILayer.WindowLayer,
        ["显示弹窗"] = (int)UILayer.WindowPopLayer,
    };

    /// <summary>
    /// The first number is a layer; 1000 to 1008 are plain codes that must agree with the settings
    /// window.
    /// </summary>
    private static readonly Dictionary<string, int> s_performanceOptions = new()
    {
        ["显示HUD界面"] = (int)UILayer.HUDLayer,
        ["激活HUD逻辑"] = 1000,
        ["显示所有部队"] = 1001,
        ["激活部队逻辑"] = 1002,
        ["激活部队动画"] = 1003,
        ["显示城池对象"] = 1004,
        ["显示地表对象"] = 1005,
        ["显示山体对象"] = 1006,
        ["显示Lod3对象"] = 1007,
        ["显示资源对象"] = 1008,
    };

    /// <summary>
    /// Fields rather than locals of the menu, so repeated presses reach the same instance.
    /// </summary>
    private readonly FakeTroops m_fakeTroops = new();
    private readonly TestRoads m_roads = new();
    /// <summary>
    /// A button stands in exactly one of the lists, and ShowMenu relies on that to show one menu
    /// and hide the other.
    /// </summary>
    private readonly List<SceneObject> m_groupBtns = [], m_mainBtns = [];
    /// <summary>
    /// The type of the group opened last, or 0 for none, so 0 cannot serve as the type of a group.
    /// </summary>
    private int m_curGroup;

    /// <summary>
    /// Null when there is no UI manager, which can matter when the window is removed late.
    /// </summary>
    private static SceneObject? Tips => CoreUtils.uiManager?.GetUILayer(UILayer.TipLayer).Object;

    private static TessivURLBundle Urls => TessivURLBundle.shareInstance();

    public override void OnRemove()
    {
        base.OnRemove();
        // Undoes the move made in InitData. This counts on the layers standing under their parent
        // in the order of their enum values.
        Tips?.SiblingIndex = (int)UILayer.TipLayer;
    }

    public SceneObject AddMenu(string name, Action action, bool active, bool isGroup)
    {
        var template = view.m_ls_template_GameButton;
        // The copy goes under the template's own parent, so buttons appear in the order in which
        // they are added.
        var button = DemoKit.AddItem(template, template.Object.Parent!, name, action).Object;
        // Set explicitly, because the template gets hidden and a copy should not depend on its
        // state.
        button.SetActive(active);
        (isGroup ? m_groupBtns : m_mainBtns).Add(button);
        return button;
    }

    public void InitGroup()
    {
        foreach (var group in Data.All<PmTypeDefine>())
            AddGroupButton(group.type, group.name);
    }

    /// <summary>
    /// Starts hidden, since the window opens with the main menu. The lambda keeps the type for
    /// ClickGroupButton.
    /// </summary>
    public void AddGroupButton(int type, string name) => AddMenu(name, () => ClickGroupButton(type), active: false, isGroup: true);

    public void ClickGroupButton(int type)
    {
        // Remembered before the group's window is shown, so that OnClose can tell that a group was
        // opened.
        m_curGroup = type;
        UI.s_gameGM.Show(type);
    }

    public void OpenPMMainMenu() => ShowMenu(isGroup: true);

    public void BackMainMenu() => ShowMenu(isGroup: false);

    /// <summary>The window closes in any case, by the rule for buttons of this name.</summary>
    public void OnClose()
    {
        // The value is 0 in the main menu and also in the list of groups until one is clicked.
        // After a click on group 3, for example, it is 3 and the other branch runs.
        if (m_curGroup == 0)
            BackMainMenu();
        else
            Close();
    }

    /// <summary>The end of the main menu: the platform's services, and what the log can show of the client's state.</summary>
    public void AddSDKMenu()
    {
        Add("崩溃测试", SdkTests.ReportCrash);
        Add("账户中心", () => TessivAccountManagementGuideline.shareInstance().loadUserFromServerOrCache((_, _) => { }));
        Add("游戏商店", () => { });
        Add("账号失效", TessivSession.invalidateCurrentSession);
        Add("协议列表", SdkTests.ListAgreements);
        Add("终止协议(CN)", SdkTests.TerminateAgreements);
        // Kept for the check of the red dot below, which works on this very button.
        var community = Add("Palvo", () => PalvoSDK.shareInstance().startBrowser());
        Add("游戏论坛", () => SdkTests.OpenPage(Urls.forumURL));
        Add("普通客服", () => SdkTests.OpenPage(Urls.livechatURL));
        Add("支付客服", () => SdkTests.OpenPage(Urls.paymentLivechatURL));
        Add("提交问题", () => SdkTests.OpenPage(Urls.serviceURL));
        Add("测试推送", SdkTests.TestPush);
        Add("语言翻译", SdkTests.Translate);
        Add("举报玩家", SdkTests.Complain);
        Add("评分(运营设置)", SdkTests.RequestRating);
        AddClosing("打开评星界面", () => Notify(CmdConstant.OpenAppRating));
        Add("检测Palvo红点", () => SdkTests.CheckCommunity(community));
        Add("打印建筑状态", StateDumps.Colliders);
        Add("临时道路", m_roads.CreateRoad);
        // Label and action share this one reading, so a second press in the same window sets the
        // same value again.
        var hidesRecharge = RechargeProxy.HideRecharge;
        Add(hidesRecharge ? "开放充值" : "关闭充值", () => RechargeProxy.HideRecharge = !hidesRecharge);
        Add("打印NPC状态", StateDumps.Citizens);
        Add("检查天赋表配置", StateDumps.CheckTalentConfig);
        Add("战报数据", StateDumps.LastBattle);
        Add("打印活动时间", StateDumps.ActivityTimes);
        Add("任务跳转测试", GameTests.JumpToTask);
    }

    /// <summary>What the platform's services answer has to lie over this window, which is above all others.</summary>
    protected override void InitData()
    {
        view.m_lbl_rid_LanguageText.text = $"Rid:{Proxy<PlayerProxy>().Rid}";
        Tips?.SetAsLastSibling();
    }

    protected override void BindUIData()
    {
        // The groups come first and hidden, then the two parts of the main menu. The switch to the
        // groups has to follow them, because ShowMenu reaches just the buttons that are already in
        // the lists.
        InitGroup();
        AddDebugMenu();
        AddSDKMenu();
        if (OpenData(GameToolOpenType.Normal) == GameToolOpenType.Group)
            OpenPMMainMenu();
    }

    protected override void BindUIEvent()
    {
        // Hides the template itself, which would otherwise stand among its copies as a button
        // without an action.
        view.m_ls_template_GameButton.SetVisible(false);
        view.m_btn_close_GameButton.OnClick(OnClose);
    }

    private void ShowMenu(bool isGroup)
    {
        // Either menu starts with no group chosen, so going back also forgets the group clicked
        // before.
        m_curGroup = 0;
        m_groupBtns.ForEach(button => button.SetActive(isGroup));
        m_mainBtns.ForEach(button => button.SetActive(!isGroup));
    }

    /// <summary>The main menu. The label of a switch tells what a press will do, as of the window's opening.</summary>
    private void AddDebugMenu()
    {
        Add("GM界面", OpenPMMainMenu);
        // The press flips the current value, not the one in the label, so pressing twice restores
        // the first state.
        Add(CoreUtils.IsFpsVisible ? "关闭帧数显示" : "开启帧数显示", () => CoreUtils.IsFpsVisible = !CoreUtils.IsFpsVisible);
        AddClosing("特效性能测试", () => UI.s_gameToolViewParticleDebug.Show());
        Add("重走登录", () => Notify(CmdConstant.ReloadGame));
        AddClosing("显示公告", () => UI.s_loginPop.Show());
        AddDisplaySwitches();
        AddClosing("测试打开网页", () => HotfixUtil.OpenUrl(GameSettings.Current.PlatformSite));
        Add("SDK账号失效", TessivSession.invalidateCurrentSession);
        Add("测试获取权限", SdkTests.AskPermission);
        Add("当前TessivID", () => DemoKit.Toast($"{TessivSession.currentSession}"));
        AddClosing("打印所有属性", StateDumps.Attributes);
        AddLoginViewSwitch();
        AddOverlaySwitch(HotfixUtil.IsDebugable(), "调试", HotfixUtil.SetDebugable, nameof(FrameRateMonitor));
        AddOverlaySwitch(HotfixUtil.IsLogShow(), "日记", HotfixUtil.SetLogShow, nameof(LogConsole));
        AddLoginViewSwitch();
        Add("切换语言", AfterClosing(() => UI.s_Pop_LanguageSet.Show(0)));
        Add("清楚缓存(语言和账号)", AfterClosing(GameTests.ClearStoredChoices));
        AddClosing("昼夜变化轮替", LightTests.NextPreset);
        AddClosing("刷新城市颜色", LightTests.ApplyFile);
        AddClosing("创建行军线", GameTests.DrawMarchLine);
        AddClosing("完成章节", () => Notify(CmdConstant.ChapterIdChange, 1L));
        Add("时代变迁", ChangeAge);
        AddTroops();
        Add("测试所有表格", TableTest.TestTable);
        Add("UI组件demo", AfterClosing(() => UI.s_testUICompoment.Show()));
        Add("重启", CoreUtils.RestarGame);
        Add("跳过新手引导", GameTests.SkipGuide);
        // Goes through a public method, because the partial one behind it is private to GameTests.
        Add("模拟添加奇观建筑(坐标自己设置)", AfterClosing(GameTests.ShowWonder));
        Add("行军线调试", GameTests.InspectLines);
        Add("部队套上包围盒", BoundingBoxes.Add);
        Add("部队移除包围盒", BoundingBoxes.Remove);
        AddClosing("逃跑", () => Global<CityGlobalMediator>().CreateRunCitizen());
        AddClosing("屏蔽UI", () => UI.s_gameToolViewSetting.Show(s_layerOptions));
        AddClosing("性能调试开关", () => UI.s_gameToolViewSetting.Show(s_performanceOptions));
        Add("重置埋点", GameTests.ForgetTracking);
        AddClosing("灭火动画", () => Global<CityGlobalMediator>().CreateFIREFIGHTINGCitizen());
        Add("屏幕中心伪造20支部队", () => m_fakeTroops.Generate(20));
        Add("所有部队进入战斗", () => { });
        AddThresholdStep("提升部队阈值", 1);
        AddThresholdStep("降低部队阈值", -1);
    }

    private void AddDisplaySwitches()
    {
        // One reading serves both label and action; a value other than 0 means on, and the press
        // stores the opposite.
        var showsTextIds = Preferences.GetInt("ShowLanguageID") != 0;
        AddClosing(showsTextIds ? "关闭多语言ID日志" : "显示多语言ID日志", () => Preferences.SetInt("ShowLanguageID", showsTextIds ? 0 : 1));
        // Passes the present state as the wish to hide: shown gives true, hidden gives false.
        AddClosing(DisplaySwitches.IsUIShown ? "隐藏UI" : "显示UI", () => DisplaySwitches.HideUI(DisplaySwitches.IsUIShown));
        // The flag is flipped first and its new value passed on. HideText takes it as visibility,
        // so false disables the texts.
        AddClosing(CoreUtils.IsTextVisible ? "隐藏文本" : "显示文本", () =>
            DisplaySwitches.HideText(CoreUtils.IsTextVisible = !CoreUtils.IsTextVisible));
        AddClosing(DisplaySwitches.IsBGMPlaying ? "关闭背景音乐" : "开启背景音乐", () =>
            DisplaySwitches.PlayBGM(!DisplaySwitches.IsBGMPlaying));
    }

    /// <summary>
    /// The label uses the setting at the build; the press reads it again and stores the opposite.
    /// </summary>
    private void AddLoginViewSwitch() => AddClosing(
        HotfixUtil.IsShowLoginView() ? "关闭登陆界面" : "开启登陆界面", () => HotfixUtil.SetShowLoginView(!HotfixUtil.IsShowLoginView()));

    /// <summary>
    /// isOn is the state at the build. A press gives its opposite to both the stored setting and
    /// the overlay, so the two agree.
    /// </summary>
    private void AddOverlaySwitch(bool isOn, string name, Action<bool> store, string overlay) => AddClosing(
        (isOn ? "关闭" : "开启") + name,
        () =>
        {
            store(!isOn);
            DisplaySwitches.ShowOverlay(overlay, !isOn);
        });

    /// <summary>
    /// These buttons work on formations kept in TestTroops, so one of the create buttons should be
    /// pressed before those that move, fade or fight.
    /// </summary>
    private void AddTroops()
    {
        AddClosing("创建普通部队", () => TestTroops.CreateFormation(COMMON));
        AddClosing("创建野蛮人部队", () => TestTroops.CreateFormation(BARBARIAN));
        AddClosing("部队移动", () => TestTroops.Move(Vector2.Zero));
        AddClosing("部队误差移动", () => TestTroops.Move(new Vector2(0, 3)));
        AddClosing("围击", TestTroops.Besiege);
        AddClosing("部队攻击", () => TestTroops.Fight(Vector2.Zero, 0.001f, 1.2f, times: 2));
        AddClosing("部队环绕", () => TestTroops.Fight(new Vector2(-2, 0), 2, 0, times: 1));
        // OrNull turns a missing or destroyed formation into null, and the press then does
        // nothing.
        AddClosing("部队淡入", () => TestTroops.m_Formation.OrNull()?.FadeIn());
        AddClosing("部队淡出", () => TestTroops.m_Formation.OrNull()?.FadeOut());
        AddClosing("部队减员", TestTroops.Thin);
        AddClosing("创建部队2", () => TestTroops.CreateFormationTwo(COMMON));
        Add("部队交战", Engage);
        Add("部队主动播放特效", () => Troop.TriggerSkillS(TestTroops.m_Formation, TestTroops.Hero));
        AddClosing("创建圣地守护者", TestTroops.CreateGuardian);
        Add("圣地守护者移动", () => TestTroops.OrderGuardian(MOVE));
        Add("圣地守护者战斗", () => TestTroops.OrderGuardian(FIGHT));
    }

    private void AddThresholdStep(string name, int step)
    {
        // For the label alone; without a manager it is null and adds no number to the text.
        var threshold = LevelDetailScalerManager.instance?.GetSquresNumThresholdInScreen();
        Add($"{name}{threshold}", () =>
        {
            // Reads afresh so that presses add up: from 20, two presses with step -1 give 18 under
            // an unchanged label.
            if (LevelDetailScalerManager.instance is { } scaler)
                scaler.SynSquresNumThresholdInScreen(scaler.GetSquresNumThresholdInScreen() + step);
        });
    }

    private void Engage()
    {
        TestTroops.CreateFormation(COMMON);
        // The attack waits for this callback because it needs the second formation too. If it
        // cannot be created, the window stays open.
        TestTroops.CreateFormationTwo(COMMON, () =>
        {
            if (TestTroops.CreateAttackFormation())
                Close();
        });
    }

    private void ChangeAge()
    {
        // Runs before the closing, so an exception here leaves the window open and sends no
        // notification.
        Global<CityGlobalMediator>().AgeShow.AgeChangeEffect();
        Close();
        Notify(CmdConstant.OpenAppRating);
    }

    /// <summary>
    /// Returns the button for callers that need it later; the window stays open after a press.
    /// </summary>
    private SceneObject Add(string name, Action action) => AddMenu(name, action, active: true, isGroup: false);

    /// <summary>
    /// The action runs before the window closes, so it can still use the window, and an exception
    /// in it keeps the window open.
    /// </summary>
    private void AddClosing(string name, Action action) => Add(name, () =>
    {
        action();
        Close();
    });
}
