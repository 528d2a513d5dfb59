namespace Client;

/// <summary>Handles the events that belong to no feature: day and night, windows opening and closing, leaving the game.</summary>
public sealed partial class GameEventGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(GameEventGlobalMediator);

    public override string[] ListNotificationInterests() =>
    [
        CmdConstant.DayNightTimeTick, CmdConstant.NetEvent, CmdConstant.SwitchDayNight, CmdConstant.DayNightInit,
        CmdConstant.ClearErrorAndReload,
    ];

    public override void HandleNotification(Notification notification)
    {
        switch (notification.Name)
        {
            case CmdConstant.DayNightInit:
                DayNightInit();
                break;
            case CmdConstant.DayNightTimeTick:
                DayNightNtf();
                break;
            case CmdConstant.SwitchDayNight:
                ForceSwitchDayNight(notification.BodyAs<int>());
                break;
            case CmdConstant.NetEvent:
                ClientUtils.LoadSpriteCacheMgr?.Load();
                break;
            case CmdConstant.ClearErrorAndReload:
                GoLogin();
                break;
        }
    }

    public override void OnRemove()
    {
        base.OnRemove();
        m_dayNightTimer?.Cancel();
        m_dayNightTimer = null;
        CoreUtils.uiManager.RemoveShowUIListener(OnShowUI);
        CoreUtils.uiManager.RemoveHideUIListener(OnHideUI);
        CoreUtils.uiManager.RemoveCloseUIListener(OnCloseUI);
    }

    protected override void InitData()
    {
        InitLightSetting();
        CoreUtils.uiManager.AddShowUIListener(OnShowUI);
        CoreUtils.uiManager.AddHideUIListener(OnHideUI);
        CoreUtils.uiManager.AddCloseUIListener(OnCloseUI);
    }

    protected override void BindUIEvent() => CoreUtils.uiManager.SetExitGame(onExitGame);

    private static void onExitGame() => Alert.CreateAlert(100046, LanguageUtils.getText(300099))
        .SetLeftButton(ExitGame, LanguageUtils.getText(100047))
        .SetRightButton(null, LanguageUtils.getText(100048))
        .Show();

    private static void ExitGame()
    {
        Log.Info("退出游戏");
        GameLoop.RequestQuit();
    }

    private void OnShowUI(UIInfo window) => SendNotification(CmdConstant.OnShowUI, window);

    private void OnHideUI(UIInfo window) => SendNotification(CmdConstant.OnHideUI, window);

    private void OnCloseUI(UIInfo window) => SendNotification(CmdConstant.OnCloseUI, window);

    private void GoLogin() => SendNotification(CmdConstant.ReloadGame);
}
