namespace Client;

/// <summary>The checks of the login chain. Each passes on to the next step, or opens a window that does so later.</summary>
public sealed partial class MaintainCMD : GameCmd
{
    public override void Execute(Notification notification)
    {
        CoreUtils.logService.Info("MaintainCMD patch");
        switch (notification.Name)
        {
            case CmdConstant.PackageUpdateCheck:
                CheckPackage();
                break;
            case CmdConstant.LoginPopCheck:
                CheckLoginNotice();
                break;
            case CmdConstant.MaintainCheck:
                CheckMaintenance();
                break;
            default:
                ExecuteHotfix(notification);
                break;
        }
    }

    private void CheckPackage()
    {
        if (LoginRules.DueUpdate(LoginRules.Config, VersionUtil.GetVersionNumber()) is { } update)
            CoreUtils.uiManager.ShowUI(UI.s_Maintain, data: update);
        else
            Notify(CmdConstant.LoginPopCheck);
    }

    private void CheckLoginNotice()
    {
        Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.LoginPopCheck);
        if (!ClientUtils.IsReviewVersion() && LoginRules.ShowsLoginNotice(LoginRules.Config, LoginRules.Now))
            UI.s_loginPop.Show();
        else
            Notify(CmdConstant.AutoLogin);
    }

    private void CheckMaintenance()
    {
        if (TessivSDK.appConfig != null)
            Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.MaintainCheck);

        if (LoginRules.IsAllClosed(LoginRules.Config, LoginRules.Now) && !LoginRules.IsWhiteListed)
            CoreUtils.uiManager.ShowUI(UI.s_Maintain, data: MaintainType.Normal);
        else
            Notify(CmdConstant.LoginToServer);
    }
}
