using Engine.UI;
using static Client.MainInterfaceMediator;

namespace Client;

/// <summary>Shows the modules that their rows allow at the zoom, unless a window, a dialogue or the guide rules.</summary>
public sealed class MainModules
{
    /// <summary>The part of the time in which a module slides in after which it has faded in.</summary>
    private const float FadeInShare = 2 / 3f;

    private readonly OrderedDictionary<EnumMainModule, SceneObject> m_modules = [];
    private readonly OrderedDictionary<EnumMainModule, OpenLodUiDefine> m_moduleDefines = [];
    private readonly HashSet<EnumMainModule> m_lockedByGuide = [];
    private readonly HashSet<UIInfo> m_openWindows = [];

    /// <summary>The frame in which a module last came or went, and whether it was shown before that.</summary>
    private readonly Dictionary<EnumMainModule, (long Frame, bool WasShown)> m_seen = [];
    private readonly Action<EnumMainModule, bool> m_changed;
    private MainMenuState m_state = MainMenuState.OnNormal;
    private OpenLodUILevel m_lastZoomLevel;

    /// <param name="modules">In the order of the table's rows. All begin hidden.</param>
    /// <param name="changed">Hears of each module that comes or goes.</param>
    public MainModules(IReadOnlyList<(EnumMainModule Type, SceneObject Root)> modules, Action<EnumMainModule, bool> changed)
    {
        m_changed = changed;
        foreach (var (index, (type, root)) in modules.Index())
        {
            m_modules[type] = root;
            if (Data.Find<OpenLodUiDefine>(index + 1) is { } row)
                m_moduleDefines[type] = row;
            else
                Log.Error($"OpenLodUi配置表读取错误：{index}");

            Shown[type] = true;
            OnShowModule(type, show: false, isAnimation: false);
        }

        m_seen.Clear();
    }

    public Dictionary<EnumMainModule, bool> Shown { get; } = [];

    /// <summary>The zoom decides again as soon as this is back to normal.</summary>
    public MainMenuState State
    {
        get => m_state |= GuideLimits.RulesScreen ? MainMenuState.OnGuide : 0;
        set
        {
            m_state = value;
            if (State == MainMenuState.OnNormal)
                ShowOrHideCityModule(m_lastZoomLevel);
        }
    }

    public void OnShowModule(EnumMainModule type, bool show, bool isAnimation = true)
    {
        show &= !m_lockedByGuide.Contains(type);
        if (!m_modules.TryGetValue(type, out var root) || Shown[type] == show)
            return;

        // What comes and goes in one frame has not been seen, and must not fade out.
        if (!m_seen.TryGetValue(type, out var seen) || seen.Frame != Time.Frame)
            m_seen[type] = seen = (Time.Frame, Shown[type]);
        isAnimation &= show != seen.WasShown;
        Shown[type] = show;
        if (root.Get<AnimatorExtend>() is { } slide && m_moduleDefines.TryGetValue(type, out var row))
        {
            root.SetActive(root.Active || show);
            var state = (LanguageUtils.IsArabic() ? row.Animator : row.unArbAnimator) + (show ? "On" : "Off");

            // What turns back halfway goes on from there.
            var alpha = root.Get<CanvasGroup>()!.Alpha;
            slide.Play(state, normalizedTime: !isAnimation ? 1 : show ? alpha * FadeInShare : 1 - alpha, isDelay: isAnimation);
        }
        else
        {
            root.SetActive(show);
        }

        m_changed(type, show);
    }

    public void ShowOrHideCityModule(OpenLodUILevel level)
    {
        if (PlayerProxy.LoadCityFinished)
            ShowWhere((_, row) => ColumnOf(row, level) == 1);
        else
            Log.Info("未加载进主城");
    }

    public void OnCityZoom(OpenLodUILevel level, bool force = false)
    {
        if (level == m_lastZoomLevel && !force)
            return;

        m_lastZoomLevel = level;
        if (State == MainMenuState.OnNormal)
            ShowOrHideCityModule(level);
        else if (State == (MainMenuState.OnNormal | MainMenuState.OnGuide) && level == OpenLodUILevel.city_bound)
            OnShowModule(EnumMainModule.Position, show: false);
    }

    public void OnLoadCityFinished() => OnCityZoom(m_lastZoomLevel, force: true);

    public void OnWindowOpened(UIInfo window)
    {
        if (!NeedCountIntoWindowUI(window))
            return;

        m_openWindows.Add(window);
        State |= MainMenuState.OnWin;
        ShowWhere((type, row) => IsShownBeside(window, type, row));
    }

    /// <summary>While other windows are open, the modules stay as the last one to open has left them.</summary>
    public void OnWindowClosed(UIInfo window)
    {
        m_openWindows.RemoveWhere(open => open == window || !open.IsOpen);
        if (m_openWindows.Count == 0 && State.HasFlag(MainMenuState.OnWin))
            State &= ~MainMenuState.OnWin;
    }

    /// <summary>The modules come back while the last window still fades, unless the next one is on its way.</summary>
    public void Update()
    {
        foreach (var window in m_openWindows)
        {
            if (!window.IsClosing)
                return;
        }

        if (m_openWindows.Count == 0 || CoreUtils.uiManager.IsAnyLoading(NeedCountIntoWindowUI))
            return;

        m_openWindows.Clear();
        State &= ~MainMenuState.OnWin;
    }

    public void OnNpcDialog(bool isHide)
    {
        if (!isHide || !State.HasFlag(MainMenuState.OnNPCDialog))
            Interrupt(MainMenuState.OnNPCDialog, isHide, row => IsNeededByGuide(row) ? 1 : row.openWinNpcDialog);
    }

    public void OnChapterChange(bool isOn) => Interrupt(MainMenuState.OnChapterChange, isOn, row => row.ageUpdate);

    /// <summary>Locks the modules whose stage of the guide is still to come.</summary>
    public void OnGuideMainModule()
    {
        // The step that follows a talk begins before its end is heard here. If it is a talk as well, that hides the modules again.
        State = (State | MainMenuState.OnGuide) & ~MainMenuState.OnNPCDialog;
        m_lockedByGuide.Clear();
        foreach (var (type, row) in m_moduleDefines)
        {
            if (row.guideStage > 0 && !Proxy<GuideProxy>().IsCompletedByStage(row.guideStage))
                m_lockedByGuide.Add(type);
        }

        ShowOrHideCityModule(m_lastZoomLevel);
        if (m_lockedByGuide.Count == 0)
            State &= ~MainMenuState.OnGuide;
    }

    public void OnForceShowModuleByGuide(GuideDefine? step)
    {
        foreach (var (type, _) in m_moduleDefines.Where(module => step?.showUi?.Contains(module.Value.ID) == true))
        {
            m_lockedByGuide.Remove(type);
            OnShowModule(type, show: true);
        }
    }

    public void ForceCloseGuide()
    {
        m_lockedByGuide.Clear();
        ShowOrHideCityModule(m_lastZoomLevel);
        State &= ~MainMenuState.OnGuide;
    }

    /// <summary>Hides the modules of the mask and shows all others, whatever the zoom.</summary>
    public void OnHideOutSideControlModules(EnumMainModule mask)
    {
        if (State != MainMenuState.OnNormal)
        {
            Log.Info("主界面UI状态正在被其他窗口占用");
            return;
        }

        State |= MainMenuState.OnOutSideControl;
        foreach (var type in m_modules.Keys)
            OnShowModule(type, !mask.HasFlag(type));
    }

    public void OnShowOutSideControlModules() => State &= ~MainMenuState.OnOutSideControl;

    private static bool NeedCountIntoWindowUI(UIInfo window) => window.info is { layer: UILayer.WindowLayer, addMode: not UIAddMode.Link };

    private static bool IsNeededByGuide(OpenLodUiDefine row) =>
        Data.Find<GuideDefine>(FindMediator<GuideGlobalMediator>()?.Step ?? 0)?.showUi?.Contains(row.ID) == true;

    private static bool IsShownBeside(UIInfo window, EnumMainModule type, OpenLodUiDefine row)
    {
        if (window == UI.s_iF_SearchRes)
            return row.openWinSearch == 1;
        if (window == UI.s_createMainTroops || window == UI.s_scoutSelectMenu)
            return row.openWinCreateTroops == 1;
        if (window == UI.s_openFogShow)
            return type == EnumMainModule.Map;
        if (window == UI.s_AllianceCreateBuildRes || window == UI.s_AllianceCreateBuildPopup)
            return false;

        return row.openWinDefault == 1
            || (window.linkUI == UI.s_PlayerRes && type is EnumMainModule.PlayerResources or EnumMainModule.PlayerPowerInfo);
    }

    private static int ColumnOf(OpenLodUiDefine row, OpenLodUILevel level) => level switch
    {
        OpenLodUILevel.city_bound => row.City,
        OpenLodUILevel.dispatch => row.Tactical,
        OpenLodUILevel.TacticsToStrategy1 => row.TacticsToStrategy_1,
        OpenLodUILevel.TacticsToStrategy2 => row.TacticsToStrategy_2,
        OpenLodUILevel.strategic_min => row.Strategic,
        OpenLodUILevel.max => row.NationWide,
        _ => row.Continental,
    };

    private void Interrupt(MainMenuState reason, bool begins, Func<OpenLodUiDefine, int> column)
    {
        State = begins ? State | reason : State & ~reason;
        if (begins)
            ShowWhere((_, row) => column(row) == 1);
    }

    private void ShowWhere(Func<EnumMainModule, OpenLodUiDefine, bool> isShown)
    {
        foreach (var (type, row) in m_moduleDefines)
            OnShowModule(type, isShown(type, row));
    }
}
