/*
 * Builds the first part of the developers' main menu and keeps the actions that are too long for a
 * lambda. AddDebugMenu runs from top to bottom and calls the helpers for display switches,
 * overlays, troops and thresholds at the places where their buttons belong. Labels are made while
 * the menu is built; actions run on a press, and some read the state afresh while others use the
 * value from the build. The troop actions share their formations through TestTroops, so a press
 * can work on what an earlier one created.
 */
using static Client.ENMU_FORMATION_STATE;
using static Client.ENMU_FORMATION_TYPE;

namespace Client;

// The main menu. The label of a switch tells what a press will do, as of the window's opening.
public sealed partial class GameToolMediator
{
    /// <summary>
    /// Pairs a label with the number that the settings window gets for it. Four are layers cast to
    /// int; Overlays is that window's own constant, so it must not equal one of these layers.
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
    /// Here the first number is a layer, and 1000 to 1008 are plain codes that have to match what
    /// the settings window does with them.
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
    /// Kept in fields so that repeated presses work on the same instance while this mediator lives.
    /// </summary>
    private readonly FakeTroops m_fakeTroops = new();
    private readonly TestRoads m_roads = new();

    private void AddDebugMenu()
    {
        Add("GM界面", OpenPMMainMenu);
        // The label is fixed at the build, but the action flips the current value, so a second
        // press in the same window switches back.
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
        Add("清楚缓存(语言和账号)", AfterClosing(ClearStoredChoices));
        AddClosing("昼夜变化轮替", LightTests.NextPreset);
        AddClosing("刷新城市颜色", LightTests.ApplyFile);
        AddClosing("创建行军线", DrawMarchLine);
        AddClosing("完成章节", () => Notify(CmdConstant.ChapterIdChange, 1L));
        Add("时代变迁", ChangeAge);
        AddTroops();
        Add("测试所有表格", TableTest.TestTable);
        Add("UI组件demo", AfterClosing(() => UI.s_testUICompoment.Show()));
        Add("重启", CoreUtils.RestarGame);
        Add("跳过新手引导", SkipGuide);
        // A lambda, because C# makes no delegate from a partial method that has no body, while a
        // plain call to one is allowed and simply drops out.
        Add("模拟添加奇观建筑(坐标自己设置)", AfterClosing(() => AddWonder()));
        Add("行军线调试", InspectLines);
        Add("部队套上包围盒", BoundingBoxes.Add);
        Add("部队移除包围盒", BoundingBoxes.Remove);
        AddClosing("逃跑", () => Global<CityGlobalMediator>().CreateRunCitizen());
        AddClosing("屏蔽UI", () => UI.s_gameToolViewSetting.Show(s_layerOptions));
        AddClosing("性能调试开关", () => UI.s_gameToolViewSetting.Show(s_performanceOptions));
        Add("重置埋点", () => ResetTracking());
        AddClosing("灭火动画", () => Global<CityGlobalMediator>().CreateFIREFIGHTINGCitizen());
        Add("屏幕中心伪造20支部队", () => m_fakeTroops.Generate(20));
        Add("所有部队进入战斗", () => { });
        AddThresholdStep("提升部队阈值", 1);
        AddThresholdStep("降低部队阈值", -1);
    }

    private void AddDisplaySwitches()
    {
        // Read once for both label and action: a value other than 0 counts as on, and the press
        // stores the opposite of what the label was built from.
        var showsTextIds = Preferences.GetInt("ShowLanguageID") != 0;
        AddClosing(showsTextIds ? "关闭多语言ID日志" : "显示多语言ID日志", () => Preferences.SetInt("ShowLanguageID", showsTextIds ? 0 : 1));
        // The present state is the argument: if the UI is shown, true is passed and hides it.
        AddClosing(DisplaySwitches.IsUIShown ? "隐藏UI" : "显示UI", () => DisplaySwitches.HideUI(DisplaySwitches.IsUIShown));
        // The assignment flips the flag and yields its new value, which HideText takes as
        // visibility despite its name. From true it becomes false, and the texts are disabled.
        AddClosing(CoreUtils.IsTextVisible ? "隐藏文本" : "显示文本", () =>
            DisplaySwitches.HideText(CoreUtils.IsTextVisible = !CoreUtils.IsTextVisible));
        AddClosing(DisplaySwitches.IsBGMPlaying ? "关闭背景音乐" : "开启背景音乐", () =>
            DisplaySwitches.PlayBGM(!DisplaySwitches.IsBGMPlaying));
    }

    /// <summary>
    /// Reads the setting twice: at the build for the label, and again at the press for the value to
    /// flip.
    /// </summary>
    private void AddLoginViewSwitch() => AddClosing(
        HotfixUtil.IsShowLoginView() ? "关闭登陆界面" : "开启登陆界面", () => HotfixUtil.SetShowLoginView(!HotfixUtil.IsShowLoginView()));

    /// <summary>
    /// Both the stored setting and the overlay get the opposite of isOn, the value from the build,
    /// so they stay in step. The overlay's name is a type name that serves as template name and as
    /// the name to find it by.
    /// </summary>
    private void AddOverlaySwitch(bool isOn, string name, Action<bool> store, string overlay) => AddClosing(
        (isOn ? "关闭" : "开启") + name,
        () =>
        {
            store(!isOn);
            DisplaySwitches.ShowOverlay(overlay, !isOn);
        });

    private void AddTroops()
    {
        AddClosing("创建普通部队", () => TestTroops.CreateFormation(COMMON));
        AddClosing("创建野蛮人部队", () => TestTroops.CreateFormation(BARBARIAN));
        AddClosing("部队移动", () => TestTroops.Move(Vector2.Zero));
        AddClosing("部队误差移动", () => TestTroops.Move(new Vector2(0, 3)));
        AddClosing("围击", TestTroops.Besiege);
        AddClosing("部队攻击", () => TestTroops.Fight(Vector2.Zero, 0.001f, 1.2f, times: 2));
        AddClosing("部队环绕", () => TestTroops.Fight(new Vector2(-2, 0), 2, 0, times: 1));
        // Without a living formation OrNull gives null and the press does nothing.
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
        // This reading is for the label alone. Without a manager it is null, and the label carries
        // no number.
        var threshold = LevelDetailScalerManager.instance?.GetSquresNumThresholdInScreen();
        Add($"{name}{threshold}", () =>
        {
            // Reads the threshold again at the press, so presses add up: from 20, two presses with
            // step 1 give 22, while the label still shows 20.
            if (LevelDetailScalerManager.instance is { } scaler)
                scaler.SynSquresNumThresholdInScreen(scaler.GetSquresNumThresholdInScreen() + step);
        });
    }

    private void Engage()
    {
        TestTroops.CreateFormation(COMMON);
        // The attack is started from the callback, since it needs both formations. The window
        // closes when the attack was created and otherwise stays open, which is why this button is
        // not added with AddClosing.
        TestTroops.CreateFormationTwo(COMMON, () =>
        {
            if (TestTroops.CreateAttackFormation())
                Close();
        });
    }

    private void ChangeAge()
    {
        // The effect comes first, so if it throws, the window stays open and the rating is not
        // asked for.
        Global<CityGlobalMediator>().AgeShow.AgeChangeEffect();
        Close();
        Notify(CmdConstant.OpenAppRating);
    }

    private static void ClearStoredChoices()
    {
        LanguageUtils.ClearCache();
        Preferences.Delete("lastLoginName");
        Preferences.Delete("InitQualitySetting");
    }

    private static void DrawMarchLine()
    {
        var city = TestFormation.City;
        // Moves the camera to the test city first, so that the line drawn around it is in view.
        WorldMainCamera.Instance!.ViewTerrainPos(city.X, city.Y, 500);
        TroopLineMgr.Instance!.CreateTroopLine(
            line => TroopLineMgr.Instance.SetTroopLinePath(
                line, [.. new Vector2[] { new(0, -20), new(0, -3.5f), new(-3.5f, 0), new(0, 3.5f), new(0, 20) }.Select(way => city + way)]),
            "troop_line_send_troop");
    }

    private static void SkipGuide()
    {
        const int Stages = 12;

        var guide = Proxy<GuideProxy>();
        // Starts from 0 and ORs in the bits of stages 1 to 12. The same number goes to the local
        // role and to the server, so both regard the same steps as done.
        var steps = Enumerable.Range(1, Stages).Aggregate(0L, (bits, stage) => bits | guide.ConvertStage(stage));
        Proxy<PlayerProxy>().NoviceGuideStep = steps;
        Send(new Protomsg.MsgCL2GSGuideRecordRequest { Type = 1, NoviceGuideStep = (ulong)steps });
        Notify(CmdConstant.ForceCloseGuide);
    }

    private static void InspectLines()
    {
        // Reuses a registered inspector and adds one if there is none.
        var inspector = FindMediator<TroopLineMediator>() ?? GlobalBehaviourManger.Instance.AddGlobalMeditor<TroopLineMediator>();
        inspector.ShowUI(true);
        // Comes last, and takes this window away too, so that the map's lines can be seen.
        CoreUtils.uiManager.CloseAll();
    }

    static partial void AddWonder();

    static partial void ResetTracking();
}
