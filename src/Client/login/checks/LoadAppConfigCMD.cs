/*
 * Starts the platform SDK and leads its answer into the login chain. OnLoaded takes the
 * configuration; OnFallback passes a stored one through the same method or, without one, goes
 * straight to the automatic login. The clock and the download address are set before
 * PackageUpdateCheck is sent.
 */
namespace Client;

/// <summary>The chain's first step: fetches the app configuration from the platform, or takes the copy that it has stored.</summary>
public sealed class LoadAppConfigCMD : GameCmd
{
    public override void Execute(Notification notification)
    {
        Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.LoadAppConfig);
        TessivSDK.shareInstance().initialize("server_config", OnLoaded, OnFallback);
    }

    private void OnLoaded(TessivAppConfig appConfig, TessivEasternStandardTime time)
    {
        var serverTime = time.getTimestamp();
        // LoginRules.Now is computed from this value, so it has to be stored before the checks
        // run.
        TessivSDK.appConfig?.serverTime = serverTime;
        var config = appConfig.getServerConfig();
        CoreUtils.assetService.SetDownloadUrl(config?.update?.hotfixUrl);
        Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.PackageUpdateCheck);
        Notify(CmdConstant.PackageUpdateCheck);

        Log.Info($"++++config serverTime:{serverTime}");
        Log.Info($"++++version{config?.loginBox?.version}");
        Log.Info($"++++nextVersion{config?.loginBox?.nextVersion}");
        Log.Info($"++++forceVersion{config?.loginBox?.forceVersion}");
        Log.Info($"++++hotfixUrl{config?.update?.hotfixUrl}");
        Log.Info($"++++hotfixVersion{config?.update?.hotfixVersion}");
    }

    private void OnFallback(TessivPrimaryAppConfigBackup backup, TessivEasternStandardTime time)
    {
        if (backup.isNull())
            Notify(CmdConstant.AutoLogin);
        else
            OnLoaded(backup.getAppconfig(), time);
    }
}
