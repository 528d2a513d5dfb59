using Protomsg;

namespace Client;

/// <summary>The screen between a start or reload and the city: it starts the login chain and shows how far that has come.</summary>
public sealed partial class LoadingMediator(SceneObject go) : WindowMediator<LoadingView>(go)
{
    public const string NameMediator = nameof(LoadingMediator);

    /// <summary>The row of the game's logo among the pictures by language.</summary>
    public const int LogoImage = 1000;

    private const string NeedsCivilisation = "1038";

    private readonly CustomerService m_service = new();
    private SceneObject? m_defaultBg;

    /// <summary>Whether the screen is up, and so whether anybody answers "LoginToServer" and opens a new player's choice.</summary>
    public static bool IsShown => Facade.HasMediator(NameMediator);

    public override void WinFocus() => CoreUtils.uiManager.SetCheckIsLoadingWaitCallback(HoldBack);

    public override void WinClose()
    {
        Time.IsLoading = false;
        CoreUtils.uiManager?.SetCheckIsLoadingWaitCallback(null);
        if (!GuideProxy.IsGuideing)
            AllowZoom(true);
        m_defaultBg.OrNull()?.Destroy();
        Notify(CmdConstant.ActiveSampleModeDetection);
    }

    /// <summary>Tells the player of a fault; its button shows the screen as it was at the start.</summary>
    public void AlertWarn(string text) => Alert.CreateAlert(text, Alert.DefaultTitle()).SetRightButton(goBack).Show();

    protected override void Listen()
    {
        On<LoadingProcessEvent>(CmdConstant.SetLoadingProgress, OnProgress);
        On(CmdConstant.LoginToServer, OnLoginToServer);
        OnRaw(CmdConstant.LoginEvent, OnLoginEvent);
        On<MsgGS2CLEnterGameReply>(OnEnterGame);
        On<MsgGS2CLCityInfoReply>(_ => Report(LoadingProcessEvent.BuildingInfoComplete));
        On(CmdConstant.FirstEnterCityStartEndter, Close);
        string[] hotfixSteps =
        [
            CmdConstant.HotfixStartDownload, CmdConstant.HotfixDownloadProgress, CmdConstant.HotfixUnCompress,
            CmdConstant.HotfixUnCompressProgress, CmdConstant.HotfixPatch, CmdConstant.HotfixPathcProgress,
        ];
        foreach (var step in hotfixSteps)
            On<long>(step, count => OnHotfixCount(step, count));
    }

    protected override void InitData()
    {
        FindProxy<NetProxy>()?.CloseGameServer();
        m_defaultBg = Scene.Find("UIRoot/Container/FullViewLayer/DefaultBg");
    }

    protected override void BindUIData()
    {
        goBack();

        // The loader answers after a failure too, but not for an empty name.
        var logo = HotfixUtil.getLanguageImage(LogoImage);
        if (logo.Length == 0)
            OnLogoLoaded();
        else
            ClientUtils.LoadSprite(view.m_img_logo_PolygonImage, logo, callback: OnLogoLoaded);
    }

    protected override void BindUIEvent() => view.m_btn_service_GameButton.OnClick(m_service.OnClick);

    private static void AllowZoom(bool isAllowed)
    {
        if (WorldMainCamera.Instance is { } camera)
            camera.canZoom = isAllowed;
    }

    private static void OpenCivilisationChoice() => UI.s_CreateCharacter.Show();

    private static void PlayFilm()
    {
        AudioManager.Instance.PlaySound("ui_cgvideo");
        CoreUtils.uiManager.ShowUI(UI.s_playCG, data: new PlayCGParam { PlayEndCallback = OpenCivilisationChoice });
    }

    private void OnLogoLoaded() => Timer.Start(0.01, StartChain, owner: view.m_lbl_Tip_LanguageText);

    private void StartChain()
    {
        AudioManager.Instance.SetMapZoomRTPC(0, reset: true);
        Report(LoadingProcessEvent.ResetMVCData);
        Notify(CmdConstant.ResetSceneCmd);

        // The reset has allowed everything again.
        AllowZoom(false);
        Notify(CmdConstant.LoadAppConfig);
    }

    private void OnProgress(LoadingProcessEvent step)
    {
        SetPro((int)step);
        if (step == LoadingProcessEvent.Complete)
            OpenHeldWindows();
    }

    private void Connect()
    {
        Notify(CmdConstant.EventTracking, new EventTrackingData(EnumEventTracking.connect_ls_begin));

        // At the first start the proxy comes with the reset, which is later than this screen.
        FindProxy<NetProxy>()?.Connection();
    }

    private void OnEnterGame(MsgGS2CLEnterGameReply reply)
    {
        if (reply.ErrorCode != 0)
            return;

        m_isLoadingWait = true;
        Report(LoadingProcessEvent.EnterGameComplete);
    }

    private void GreetNewPlayer()
    {
        if (CoreUtils.Config.initialCGSwitch != 1 || VideoPlayerHelper.Instance is not { } player)
        {
            OpenCivilisationChoice();
            return;
        }

        Notify(CmdConstant.EventTracking, new EventTrackingData(EnumEventTracking.cg_prepare));
        player.Prepare(CoreUtils.Config.initialCG, PlayFilm, OpenCivilisationChoice);
    }

    private void Report(LoadingProcessEvent step) => Notify(CmdConstant.SetLoadingProgress, step);

    private void OnLoginToServer()
    {
        Report(LoadingProcessEvent.LoginToLSServer);
        After(0.1, Connect);
    }

    private void OnLoginEvent(Notification notification)
    {
        if (notification.BodyAs<LoginState>() == LoginState.LoginServerError && notification.Type == NeedsCivilisation)
            GreetNewPlayer();
    }
}
