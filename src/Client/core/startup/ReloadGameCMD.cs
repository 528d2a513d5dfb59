/*
 * Leaves the running game in one pass: it closes what is on screen, empties the managers, removes
 * the global mediators, and only then sets the loading flag and shows the loading window. The
 * proxies stay until ResetSceneCmd replaces them.
 */
namespace Client;

/// <summary>Tears down all that is shown and every global mediator, and puts up the loading window, which drives the login.</summary>
public sealed class ReloadGameCMD : GameCmd
{
    public override void Execute(Notification notification)
    {
        CoreUtils.logService.Info($"Start Reload Game:{Time.RealNow:0.###}", Color.Green);
        Afterglow.Leave();
        CoreUtils.uiManager.CloseAll(isForceClose: true);
        // A null Instance skips its step, so the command also runs where these objects don't
        // exist.
        DayNightManager.Instance?.SetCameraFillBaseColor(Color.Black);
        WorldMainCamera.Instance?.ClearViewChange();
        HUDManager.Instance?.CloseAll();
        SystemOpen.ClearData();
        GuideManager.Instance.ClearData();
        AlertManager.Instance.Clear();
        TipManager.Instance.Clear();
        // ResetSceneCmd removes them again before it adds new ones, but until then the old ones
        // would live on behind the loading window.
        GlobalBehaviourManger.Instance.RemoveAllGlobalMediator();
        if (TessivPushNotification.IsInitialized)
            TessivPushNotification.shareInstance().uninitialize();
        TessivSDK.shareInstance().ChangeGame(LanguageUtils.GetLanguage());
        Time.IsLoading = true;
        UI.s_Loading.Show();
        AudioManager.Instance.PlaySound(AudioManager.StartEvent);
        CoreUtils.assetService.WarmupAllPoolItems();
    }
}
