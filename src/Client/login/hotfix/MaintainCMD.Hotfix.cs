namespace Client;

// The hot-fix step of the chain. A command lives for one notification, so the installer keeps what lasts longer.
public sealed partial class MaintainCMD
{
    private void ExecuteHotfix(Notification notification)
    {
        if (notification.Name == CmdConstant.HotfixUpteCheck)
            CheckHotfix();
        else if (notification is { Name: CmdConstant.HotfixDownCompleted, Body: string archive })
            HotfixInstaller.Instance.Unpack(archive);
    }

    private void CheckHotfix()
    {
        Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.HotfixUpteCheck);
        if (TessivSDK.appConfig == null)
        {
            Notify(CmdConstant.LoginToServer);
            return;
        }

        var release = HotfixRelease.Due(LoginRules.Config?.update, LoginRules.IsWhiteListed);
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
