namespace Client;

/// <summary>Handles the events that belong to no feature: day and night, windows opening and closing, leaving the game.</summary>
public sealed class GameEventGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(GameEventGlobalMediator);

    internal DayNightCycle DayNight { get; } = new();

    public bool IsDay() => DayNight.IsDay;

    /// <inheritdoc cref="DayNightCycle.CurrentStep"/>
    public int GetCurrLightIndex() => DayNight.CurrentStep;

    public override void OnRemove()
    {
        base.OnRemove();
        DayNight.Stop();
        CoreUtils.uiManager.RemoveShowUIListener(OnShowUI);
        CoreUtils.uiManager.RemoveHideUIListener(OnHideUI);
        CoreUtils.uiManager.RemoveCloseUIListener(OnCloseUI);
    }

    protected override void Listen()
    {
        On(CmdConstant.DayNightInit, DayNight.Init);
        On(CmdConstant.DayNightTimeTick, DayNight.Start);
        On(CmdConstant.SwitchDayNight, DayNight.Force);
        On(CmdConstant.NetEvent, () => ClientUtils.LoadSpriteCacheMgr?.Load());
        On(CmdConstant.ClearErrorAndReload, GoLogin);
    }

    protected override void InitData()
    {
        CoreUtils.uiManager.AddShowUIListener(OnShowUI);
        CoreUtils.uiManager.AddHideUIListener(OnHideUI);
        CoreUtils.uiManager.AddCloseUIListener(OnCloseUI);
    }

    protected override void BindUIEvent() => CoreUtils.uiManager.SetExitGame(onExitGame);

    /// <summary>
    /// The back key has found no window to close. A building's menu and a march's buttons are none, but look it. It skips the show of a new age
    /// like a tap, and while the server is asked for a piece of road, that is the last.
    /// </summary>
    private static void onExitGame()
    {
        var city = Global<CityGlobalMediator>();
        if (Global<GlobalCityMenuHudMediator>().IsOpen)
            Notify(CmdConstant.CloseBuildingHudMenu);
        else if (city.IsInAgeChangeProcess())
            city.AgeShow.ChangeAgeSkip();
        else if (city.tempBuildingInfoEntity != null)
            city.ResetBuildMovePos(isMenuClose: true);
        else if (FindMediator<PVPGlobalMediator>()?.UnSelect() != true && !IsWindowFading())
            Alert.CreateAlert(100046, Text(300099)).SetLeftButton(ExitGame, Text(100047)).SetRightButton(null, Text(100048)).Show();
    }

    /// <summary>Whoever presses the key then means what he still sees.</summary>
    private static bool IsWindowFading() =>
        CoreUtils.uiManager.GetCanvas().Object.GetAllInChildren<ViewBinder>().Exists(window => window.IsHiding || window.IsAniCloseing);

    private static void ExitGame()
    {
        Log.Info("退出游戏");
        GameLoop.RequestQuit();
    }

    private void OnShowUI(UIInfo window) => Notify(CmdConstant.OnShowUI, window);

    private void OnHideUI(UIInfo window) => Notify(CmdConstant.OnHideUI, window);

    private void OnCloseUI(UIInfo window) => Notify(CmdConstant.OnCloseUI, window);

    private void GoLogin() => Notify(CmdConstant.ReloadGame);
}
