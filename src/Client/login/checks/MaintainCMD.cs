/*
 * Decides at each check of the login chain whether the player goes on, meets a window or gets a
 * hot fix. Execute picks the check by the notification's name, and a check ends by sending the
 * next name, opening a window or starting a download. The package check leads to the login notice
 * and that to AutoLogin; the hot-fix check leads to the maintenance check and that to
 * LoginToServer.
 */
namespace Client;

/// <summary>The checks of the login chain. Each passes on to the next step, or opens a window that does so later.</summary>
public sealed class MaintainCMD : GameCmd
{
    public override void Execute(Notification notification)
    {
        Log.Info("MaintainCMD patch");
        switch (notification.Name)
        {
            case nameof(CmdConstant.PackageUpdateCheck):
                CheckPackage();
                break;
            case nameof(CmdConstant.LoginPopCheck):
                CheckLoginNotice();
                break;
            case nameof(CmdConstant.MaintainCheck):
                CheckMaintenance();
                break;
            default:
                ExecuteHotfix(notification);
                break;
        }
    }

    private void CheckPackage()
    {
        // A version that the configuration lacks compares as null, so no update is due and the
        // chain goes on.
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

        // A maintenance that names single kingdoms does not count as all closed, so it passes on
        // to the login.
        if (LoginRules.IsAllClosed(LoginRules.Config, LoginRules.Now) && !LoginRules.IsWhiteListed)
            CoreUtils.uiManager.ShowUI(UI.s_Maintain, data: MaintainType.Normal);
        else
            Notify(CmdConstant.LoginToServer);
    }

    private void ExecuteHotfix(Notification notification)
    {
        if (notification.Name == CmdConstant.HotfixUpteCheck)
            CheckHotfix();
        else if (notification is { Name: nameof(CmdConstant.HotfixDownCompleted), Body: string archive })
            HotfixInstaller.Instance.Unpack(archive);
    }

    private void CheckHotfix()
    {
        Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.HotfixUpteCheck);
        HotfixTrial.TellVerdict();
        // Without a configuration there is neither a release nor a maintenance to look up, so the
        // maintenance check is skipped.
        if (TessivSDK.appConfig == null)
        {
            Notify(CmdConstant.LoginToServer);
            return;
        }

        var release = HotfixRelease.Due(LoginRules.Config?.update, LoginRules.IsWhiteListed);
        // No next step is sent in this case: the download takes over, and HotfixDownCompleted,
        // with the archive as its body, leads to Unpack.
        if (release is { Objection: null })
        {
            HotfixInstaller.Instance.Download(release);
            return;
        }

        // Asking again would not mend the configuration, so the game goes on as it is installed.
        if (release != null)
            Log.Error($"Hot fix {release.Number} is not installed: {release.Objection}.");
        Notify(CmdConstant.MaintainCheck);
    }
}
