namespace Client;

/// <summary>Handles the events that belong to no feature: day and night, windows opening and closing, leaving the game.</summary>
public sealed partial class GameEventGlobalMediator() : GameMediator(NameMediator)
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
    }

    protected override void InitData() => InitLightSetting();

    protected override void BindUIData()
    {
    }

    protected override void BindUIEvent()
    {
    }

    private void GoLogin() => SendNotification(CmdConstant.ReloadGame);
}
