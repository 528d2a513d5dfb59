using Engine.UI;
using static Client.EnumGuideFindStatus;

namespace Client;

/// <summary>
/// Leads a new player through the guide. This file is about its start and end; a stage's steps run in the other one.
/// </summary>
public sealed partial class GuideGlobalMediator : GameMediator
{
    private const string MaskName = "GuideMaskLayer";

    private readonly GuideStaging m_staging = new();

    /// <summary>Keeps touches from the game while no window of the guide is up.</summary>
    private SceneObject? m_guideMaskLayer;

    private bool m_isInit, m_isExecute, m_mapInitScaleIsEnd, m_mainViewInitIsEnd, m_isGuideEnd, m_isDispose;

    private static GuideProxy Progress => Proxy<GuideProxy>();

    public override void HandleNotification(Notification notification)
    {
        if (!m_isGuideEnd && (!m_isInit || GuideProxy.IsOpenGuide))
            base.HandleNotification(notification);
    }

    public override void OnRemove()
    {
        base.OnRemove();
        m_isDispose = true;
        UI.s_guideInfo.Close();
        ClearData();
    }

    protected override void Listen()
    {
        On(CmdConstant.GuideInitData, InitGuideData);
        On(CmdConstant.StartProcessGuide, () =>
        {
            m_mapInitScaleIsEnd = true;
            StartProcessGuide();
        });
        On(CmdConstant.MainViewFirstInitEnd, () =>
        {
            // Not before: the agreement and other questions of the login lie under the mask.
            m_mainViewInitIsEnd = true;
            m_guideMaskLayer.OrNull()?.SetActive(true);
            StartProcessGuide();
        });
        On(CmdConstant.FogSystemLoadEnd, m_staging.OnFogLoaded);
        On(CmdConstant.ForceCloseGuide, ForceClose);
        ListenForSteps();
    }

    private static void Debug(string text, params ReadOnlySpan<object?> arguments)
    {
        if (DebugLogSetting.GuideDebug)
            CoreUtils.logService.Warn(text, arguments);
    }

    private void InitGuideData()
    {
        if (m_isInit)
            return;

        m_isInit = GuideProxy.IsOpenGuide = true;
        var stage = Progress.GetNeedNextGuideStage(0);
        if (stage == (int)EnumNewbieGuide.CreateFarm)
            Notify(CmdConstant.EventTracking, new EventTrackingData(EnumEventTracking.tutorial_begin));
        if (stage < 0)
        {
            SwitchOff();
            return;
        }

        Debug("find need guide stage:{0}", stage);
        m_staging.Begin(stage);
        GuideProxy.IsGuidingShieldMapObject = stage < (int)EnumNewbieGuide.CreateScoutCamp;
        GuideProxy.IsGuideing = true;
        CoreUtils.uiManager.SetGuideStatus(true);
        CreateMask();
        LockCamera();
        StartProcessGuide();
    }

    /// <summary>The first stage begins when the camera has flown in and the main screen is up, whichever comes last.</summary>
    private void StartProcessGuide()
    {
        if (!GuideProxy.IsGuideing || !m_mapInitScaleIsEnd || !m_mainViewInitIsEnd || m_isExecute)
            return;

        m_isExecute = true;
        LockCamera();

        // By now the buildings are known too, and may show that more is done.
        StartStage(Progress.GetNeedNextGuideStage(0));
    }

    private void GuideClose()
    {
        Debug("guide 新手引导结束");
        m_staging.RecoverCityPos();
        SwitchOff();
        if (WorldMainCamera.Instance is { } camera)
            (camera.canDrag, camera.canZoom) = (true, true);
        m_guideMaskLayer.OrNull()?.SetActive(false);
        CoreUtils.uiManager.HideUI(UI.s_guideInfo);
        Notify(CmdConstant.GuideFinished);
        CoreUtils.uiManager.SetGuideStatus(false);
    }

    private void ForceClose()
    {
        Debug("强制关闭引导");

        // First, or the end of a conversation would open the next step.
        m_isGuideEnd = true;
        UI.s_NPCDialog.Close();
        GuideClose();
        UI.s_guideInfo.Close();
        ClearData();
        GuideStaging.SwitchDayNight(DayNightSwitch.AUTO);
    }

    private void ClearData()
    {
        GuideManager.Instance.ClearData();
        if (GuideProxy.IsGuideing)
            CoreUtils.uiManager?.SetGuideStatus(false);
        SwitchOff();
        m_guideMaskLayer.OrNull()?.Destroy();
    }

    private void SwitchOff()
    {
        GuideProxy.IsGuidingShieldMapObject = GuideProxy.IsOpenGuide = GuideProxy.IsLightingGuideControl = GuideProxy.IsGuideing = false;
        (m_findStatus, m_targetDefine) = (None, null);
        m_staging.StopLighting();
    }

    private static void LockCamera()
    {
        if (WorldMainCamera.Instance is { } camera)
            (camera.canDrag, camera.canZoom) = (false, false);
    }

    private void CreateMask()
    {
        m_guideMaskLayer = UIHelper.CreateMask(MaskName, UILayer.GuideLayer);
        m_guideMaskLayer.SetActive(false);
    }
}
