/*
 * Connects the game's notifications to the lesson, its events, the mask screen and the staging,
 * and decides when the guide may run. InitGuideData looks up the next stage and holds the camera.
 * StartProcessGuide then lets the lesson start once the map and the main view have reported too,
 * in whatever order. The guide ends through GuideClose, which the lesson receives as a callback,
 * through ForceClose, or through OnRemove. These paths overlap, so SwitchOff and the clean-up
 * around it can run more than once.
 */
namespace Client;

/// <summary>
/// Leads a new player through the guide: begins it, hears what happens in the game, and ends it. <see cref="GuideLesson"/> runs the steps.
/// </summary>
public sealed class GuideGlobalMediator : GameMediator
{
    private readonly GuideStaging m_staging = new();
    private readonly GuideScreen m_screen = new();
    private readonly GuideLesson m_lesson;
    private readonly GuideEvents m_events;

    /// <summary>
    /// None of these is reset here: m_isExecute allows one start, and m_isGuideEnd, set by
    /// ForceClose, shuts out later notifications for good.
    /// </summary>
    private bool m_isInit, m_isExecute, m_mapInitScaleIsEnd, m_mainViewInitIsEnd, m_isGuideEnd;

    public GuideGlobalMediator()
    {
        // The lesson must exist before the events, which report to it.
        m_lesson = new GuideLesson(m_screen, m_staging, GuideClose);
        m_events = new GuideEvents(m_lesson);
    }

    /// <inheritdoc cref="GuideLesson.Step"/>
    public int Step => m_lesson.Step;

    public bool IsCreateFramGuide => Step == AwaitedStep.Farm;

    public bool IsTrainSoldier => Step == AwaitedStep.Soldiers;

    public bool IsWallUpGuide => Step == AwaitedStep.Wall;

    public bool IsFirstGetHeroGuide => Step == AwaitedStep.FirstHero;

    public bool IsCreateTavern => Step == AwaitedStep.Tavern;

    public bool IsTownHallUpGuide => Step == AwaitedStep.TownHall;

    public bool IsScoutCampCreateGuide => Step == AwaitedStep.ScoutCamp;

    public bool IsFogAdventure => Step == AwaitedStep.Fog;

    private static GuideProxy Progress => Proxy<GuideProxy>();

    public override void HandleNotification(Notification notification)
    {
        // Before initialisation everything passes, since the map and main view signals may come
        // ahead of GuideInitData. Afterwards IsOpenGuide decides, so once SwitchOff has cleared it
        // nothing more is handled.
        if (!m_isGuideEnd && (!m_isInit || GuideProxy.IsOpenGuide))
            base.HandleNotification(notification);
    }

    public override void Update() => m_lesson.Update();

    public override void OnRemove()
    {
        base.OnRemove();
        UI.s_guideInfo.Close();
        ClearData();
    }

    internal static void Debug(string text)
    {
        // Only the output depends on the setting; callers have built their interpolated text by
        // then.
        if (DebugLogSetting.GuideDebug)
            Log.Warning(text);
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
            m_screen.Block();
            StartProcessGuide();
        });
        On(CmdConstant.FogSystemLoadEnd, m_staging.OnFogLoaded);
        On(CmdConstant.ForceCloseGuide, ForceClose);

        On(CmdConstant.GuideShow, m_screen.PointAt);
        On(CmdConstant.HideGuideMask, m_screen.OnTalkShown);
        On(CmdConstant.NextGuideStep, m_lesson.OnFollowed);
        On(CmdConstant.OnNPCDiaglogEnd, m_lesson.OnTalkEnd);
        On(CmdConstant.CityInfoInitReconnect, m_lesson.OnReconnected);

        On(CmdConstant.TaskStateChange, m_events.OnTask);
        On(CmdConstant.CityBuildingStart, GuideEvents.OnBuildingStart);
        On(CmdConstant.CityBuildingLevelUP, m_events.OnBuildingLevelUp);
        On(CmdConstant.armyQueueChange, m_events.OnTrainingChanged);
        On(CmdConstant.FirstGetHeroGuide, () => m_lesson.PlayAwaitedTalk(AwaitedStep.FirstHero));
        On(CmdConstant.FirstExploreFog, m_events.OnFogExplored);
        On(CmdConstant.FogSystemLoadEnd, m_events.OnFogBack);
        On(CmdConstant.GuideFindMonster, m_lesson.OnMonsterSought);
        On(CmdConstant.GuideFoundMonster, m_lesson.OnMonsterFound);
        On(CmdConstant.MonsterFightEnd, m_events.OnFightEnd);
    }

    private void InitGuideData()
    {
        // A repeated GuideInitData must not hold the camera or create the screen again.
        if (m_isInit)
            return;

        m_isInit = GuideProxy.IsOpenGuide = true;
        var stage = Progress.GetNeedNextGuideStage(0);
        // Tracked only if the first stage is still to be done, so a player who resumes at a later
        // one does not count as beginning.
        if (stage == (int)EnumNewbieGuide.CreateFarm)
            Notify(CmdConstant.EventTracking, new EventTrackingData(EnumEventTracking.tutorial_begin));
        if (stage < 0)
        {
            // No stage is left. This also takes back IsOpenGuide, set above, which closes the
            // filter in HandleNotification.
            SwitchOff();
            return;
        }

        Debug($"find need guide stage:{stage}");
        m_staging.Begin(stage);
        GuideProxy.IsGuidingShieldMapObject = stage < (int)EnumNewbieGuide.CreateScoutCamp;
        GuideProxy.IsGuideing = true;
        CoreUtils.uiManager.SetGuideStatus(this, true);
        m_screen.Create();
        WorldMainCamera.Instance?.Hold(this, CameraGesture.Drag | CameraGesture.Zoom);
        // The other two signals may have arrived already, and then nothing else would trigger the
        // start.
        StartProcessGuide();
    }

    /// <summary>The first stage begins when the camera has flown in and the main screen is up, whichever comes last.</summary>
    private void StartProcessGuide()
    {
        // If the main view reports first, this returns; the later StartProcessGuide notification
        // finds all conditions met and goes on.
        if (!GuideProxy.IsGuideing || !m_mapInitScaleIsEnd || !m_mainViewInitIsEnd || m_isExecute)
            return;

        // Set before the lesson starts, so that a repeated signal cannot start it twice.
        m_isExecute = true;

        // By now the buildings are known too, and may show that more is done.
        m_lesson.Start(Progress.GetNeedNextGuideStage(0));
    }

    private void GuideClose()
    {
        Debug("guide 新手引导结束");
        m_staging.RecoverCityPos();
        // Comes before GuideFinished is sent, so its receivers already find the guide flags false.
        SwitchOff();
        m_screen.Free();
        Notify(CmdConstant.GuideFinished);
        CoreUtils.uiManager.SetGuideStatus(this, false);
    }

    private void ForceClose()
    {
        Debug("强制关闭引导");

        // First, or the end of a conversation would open the next step.
        m_isGuideEnd = true;
        UI.s_NPCDialog.Close();
        GuideClose();
        UI.s_guideInfo.Close();
        // Repeats SwitchOff and SetGuideStatus after GuideClose, so whatever is added to them must
        // bear a second call.
        ClearData();
        GuideStaging.SwitchDayNight(DayNightSwitch.AUTO);
    }

    private void ClearData()
    {
        GuideManager.Instance.ClearData();
        // OnRemove also leads here, and the call is skipped if the manager is null.
        CoreUtils.uiManager?.SetGuideStatus(this, false);
        SwitchOff();
        m_screen.Remove();
    }

    private void SwitchOff()
    {
        // IsGuideing going false also keeps StartProcessGuide from starting a lesson after this.
        GuideProxy.IsGuidingShieldMapObject = GuideProxy.IsOpenGuide = GuideProxy.IsLightingGuideControl = GuideProxy.IsGuideing = false;
        m_lesson.Stop();
        m_staging.StopLighting();
        // Gives back the hold that InitGuideData took under the same owner; without it dragging
        // and zooming would stay held.
        WorldMainCamera.Instance?.Release(this);
    }
}
