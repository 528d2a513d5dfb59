using Protomsg;

namespace Client;

/// <summary>
/// The screen between a start or reload and the city: it starts the login chain and shows how far that has come. Windows that features ask
/// for while the role's data arrives wait until the city is there.
/// </summary>
public sealed class LoadingMediator(SceneObject go) : WindowMediator<LoadingView>(go)
{
    public const string NameMediator = nameof(LoadingMediator);

    /// <summary>The row of the game's logo among the pictures by language.</summary>
    public const int LogoImage = 1000;

    private const string NeedsCivilisation = "1038";

    /// <summary>Without a step for so long, the login waits for a person.</summary>
    private const double LongestStep = 3;

    /// <summary>The windows that loading itself can wait for. A reconnect can lead back to maintenance, a ban or a new role.</summary>
    private static readonly UIInfo[] s_neverHeld =
    [
        UI.s_Agreement, UI.s_WebView, UI.s_reConnecting, UI.s_Maintain, UI.s_AccountLoginMain, UI.s_AccountLoginOther, UI.s_CreateCharacter,
    ];

    private readonly CustomerService m_service = new();
    private SceneObject? m_defaultBg;

    private int m_crrPro = -1;
    private long m_crrDownloadPro = -1;
    private long m_crrUnCompressPro = -1;
    private long m_crrPathcPro = -1;
    private long m_hotfixTotalSize;
    private long m_unCompressTotalCount;
    private long m_patchTotalCount;

    private readonly List<WaitLoadingFinishData> m_lstWaitLoadingFinish = [];
    private bool m_isLoadingWait;
    private Timer? m_step;

    /// <summary>Whether the screen is up, and so whether anybody answers "LoginToServer" and opens a new player's choice.</summary>
    public static bool IsShown => Facade.HasMediator(NameMediator);

    /// <summary>The last row whose share of all chances, times its index, the draw reaches.</summary>
    internal static LoadTipsDefine? ChooseTip(IReadOnlyList<LoadTipsDefine> tips, float draw)
    {
        float sum = tips.Sum(tip => tip.chance);
        for (var index = tips.Count - 1; index > 0; index--)
        {
            if (draw >= tips[index].chance / sum * index)
                return tips[index];
        }

        return tips.Count > 0 ? tips[0] : null;
    }

    public override void WinFocus() => CoreUtils.uiManager.SetCheckIsLoadingWaitCallback(HoldBack);

    public override void WinClose()
    {
        Afterglow.Leave();
        Time.IsLoading = false;
        CoreUtils.uiManager?.SetCheckIsLoadingWaitCallback(null);
        WorldMainCamera.Instance?.Release(this);
        m_defaultBg.OrNull()?.Destroy();
        Notify(CmdConstant.ActiveSampleModeDetection);
    }

    /// <summary>Tells the player of a fault; its button shows the screen as it was at the start.</summary>
    public void AlertWarn(string text) => Alert.CreateAlert(text, Alert.DefaultTitle()).SetRightButton(goBack).Show();

    protected override void Listen()
    {
        On(CmdConstant.SetLoadingProgress, OnProgress);
        On(CmdConstant.LoginToServer, OnLoginToServer);
        OnRaw(CmdConstant.LoginEvent, OnLoginEvent);
        On<MsgGS2CLEnterGameReply>(OnEnterGame);
        On<MsgGS2CLCityInfoReply>(_ => Report(LoadingProcessEvent.BuildingInfoComplete));
        On(CmdConstant.FirstEnterCityStartEndter, Close);
        ListenToHotfix();
    }

    private void ListenToHotfix()
    {
        On(CmdConstant.HotfixStartDownload, bytes =>
        {
            m_hotfixTotalSize = bytes;
            SetDownloadPro(0);
        });
        On(CmdConstant.HotfixDownloadProgress, SetDownloadPro);
        On(CmdConstant.HotfixUnCompress, files =>
        {
            m_unCompressTotalCount = files;
            SetUnCompressPro(0);
        });
        On(CmdConstant.HotfixUnCompressProgress, SetUnCompressPro);
        On(CmdConstant.HotfixPatch, files =>
        {
            m_patchTotalCount = files;
            SetPatchProgress(0);
        });
        On(CmdConstant.HotfixPathcProgress, SetPatchProgress);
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

        // The reset frees the camera from every hold.
        WorldMainCamera.Instance?.Hold(this, CameraGesture.Zoom);
        Notify(CmdConstant.LoadAppConfig);
    }

    private void OnProgress(LoadingProcessEvent step)
    {
        Time.IsLoading = true;
        m_step?.Cancel();
        m_step = After(LongestStep, () => Time.IsLoading = false);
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

    private void goBack()
    {
        view.m_lbl_version_LanguageText.SetVisible(true);
        view.m_lbl_version_LanguageText.text = Text(100007, VersionUtil.GetVersionStr());
        if (ChooseTip(CoreUtils.dataService.QueryRecords<LoadTipsDefine>(), Dice.Value) is { l_tipId: not 0 } tip)
            view.m_lbl_Tip_LanguageText.Set(tip.l_tipId);
        SetPro(0);
    }

    /// <summary>The percentage never goes back, whatever a late sender says.</summary>
    private void SetPro(int percent)
    {
        percent = Math.Min(percent, 100);
        if (percent <= m_crrPro)
            return;

        m_crrPro = percent;
        ShowBar(Text(100034, percent), percent, 100);
    }

    private void SetDownloadPro(long bytes)
    {
        if (bytes == m_crrDownloadPro)
            return;

        m_crrDownloadPro = bytes;
        var caption = Text(100062, HotfixUtil.FormatFileSize(bytes), HotfixUtil.FormatFileSize(m_hotfixTotalSize));
        ShowBar(caption, bytes, m_hotfixTotalSize);
    }

    private void SetUnCompressPro(long files) => ShowFiles(100063, ref m_crrUnCompressPro, files, m_unCompressTotalCount);

    private void SetPatchProgress(long files) => ShowFiles(100305, ref m_crrPathcPro, files, m_patchTotalCount);

    private void ShowFiles(int textId, ref long shown, long files, long total)
    {
        if (files == shown)
            return;

        shown = files;
        ShowBar(LanguageUtils.getTextFormat(textId, files, total), files, total);
    }

    private void ShowBar(string caption, long done, long total)
    {
        view.m_lbl_doing_LanguageText.text = caption;
        view.m_pb_rogressBar_GameSlider.Value = total > 0 ? (double)done / total : 0;
    }

    private bool HoldBack(UIInfo uiInfo, Action? callback, object? data)
    {
        if (!m_isLoadingWait || Array.Exists(s_neverHeld, window => window.assetName == uiInfo.assetName))
            return false;

        if (uiInfo.assetName != UI.s_mainInterface.assetName)
            m_lstWaitLoadingFinish.Add(new WaitLoadingFinishData(uiInfo, callback, data));
        return true;
    }

    private void OpenHeldWindows()
    {
        CoreUtils.uiManager.SetCheckIsLoadingWaitCallback(null);
        WaitLoadingFinishData[] held = [.. m_lstWaitLoadingFinish];
        m_lstWaitLoadingFinish.Clear();
        m_isLoadingWait = false;
        foreach (var window in held)
            CoreUtils.uiManager.ShowUI(window.uiInfo, window.callback, window.data);
    }

    private sealed record WaitLoadingFinishData(UIInfo uiInfo, Action? callback, object? data);
}
