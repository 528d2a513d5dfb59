namespace Client;

/// <summary>Runs when the role's login data is complete: prepares light and map, then moves the loading sequence on.</summary>
public sealed class SwitchMainCityCmd : GameCmd
{
    private static readonly Color s_grass = new(0.4784f, 0.698f, 0.3294f);

    public override void Execute(Notification notification)
    {
        Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.SwitchMainCity);
        ShaderGlobals.Values.SetFloat("_CityTransparency", 1);
        DayNightManager.Instance?.SetCameraFillBaseColor(s_grass);
        Notify(CmdConstant.DayNightInit);
        Notify(CmdConstant.GuideInitData);
        Notify(CmdConstant.DayNightTimeTick);
        AudioManager.Instance.PlayEnvironmentBgm();

        TerrainManager.Instance!.LoadWorld(OnMapLoaded);
    }

    private void OnMapLoaded()
    {
        Log.Info("迷雾地表加载完毕");
        Notify(ClientUtils.IsReviewVersion() ? CmdConstant.LoginInitFinish : CmdConstant.AgreementCheck);
    }
}
