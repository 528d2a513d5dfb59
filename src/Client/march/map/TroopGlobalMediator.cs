/*
 * Flies the camera to places and cities that other windows name, opens the fitting window on
 * arrival, and switches armies to a simple display when the frame rate drops. Listen ties the
 * commands to these jobs; camera requests meet in Fly, and Open picks the window once the flight
 * reports its end. Update watches the frame rate and reads three flags: detection allowed, simple
 * mode in use, and declined by the player. OpenSampleMode and ExitSampleMode turn the second flag
 * on and off together with the window that carries the mode. OnRemove stops the detector and the
 * timer that reports how many formations are in view.
 */
namespace Client;

/// <summary>Flies the camera to what other windows point at, follows the alliance with the lines, and spares a slow machine.</summary>
public sealed class TroopGlobalMediator : GameMediator
{
    private const int SimpleModeText = 101414;
    /// <summary>
    /// Used for plain moves and visits to cities; the move that opens a panel by position takes its
    /// time from the config.
    /// </summary>
    private const float FlightMilliseconds = 500;

    /// <summary>
    /// The first flag is raised by ActiveSampleModeDetection and stays up; the second follows
    /// OpenSampleMode and ExitSampleMode.
    /// </summary>
    private bool m_isAllowSampleMode, m_isUsingSimpleMode;

    /// <summary>The player has switched the simple mode off while it was on, so it comes only when he asks for it.</summary>
    private bool m_isDeclined;

    private Timer? m_synFormationNumTimer;

    private static WorldMapLogicMgr Map => WorldMapLogicMgr.Instance;

    /// <returns>Milliseconds.</returns>
    public static float GetCameraMoveSpeed(RssType type) => type is RssType.Troop or RssType.Scouts ? Data.Config.scoutcameramovetime : 0;

    /// <summary>
    /// GetCameraMoveSpeed returns a duration in spite of its name, so a larger value makes a slower
    /// flight.
    /// </summary>
    public static void OnMoveAndOpenPanelByPos(Vector2 place) => Fly(place, GetCameraMoveSpeed(RssType.Troop), () =>
    {
        // Asked on arrival, not at the start, because the player may have opened a menu or zoomed
        // away during the flight.
        var view = Global<GlobalViewLevelMediator>();
        if (view.IsMenuOrinfo() || !view.IsLodVisable(place.X, place.Y))
        {
            Log.Info("移动摄像头过程被打断");
            return;
        }

        // Positions are compared without their fractions, so (12.7, 5.2) finds an object at (12.1,
        // 5.9). Marches are skipped, as one may just be passing over the place. If nothing
        // matches, Open receives null and logs it.
        Open(TroopHelp.GetTargetLandObjData<LandObjDataBase>()
            .Find(data => data is not MovingLandObjData && Vector2.Truncate(data.objectPos) == Vector2.Truncate(place)));
    });

    /// <summary>The city of the rally that this march has joined.</summary>
    public static void OnMoveAndOpenCity(int armyIndex)
    {
        // The pattern both rejects 0, which stands for no rally found, and names the leader's id
        // for the search.
        if (Proxy<RallyTroopsProxy>().GetRallyDetailEntityByarmIndex(armyIndex) is not 0 and var leader)
            Visit(TroopHelp.GetTargetLandObjData<CastleLandObjData>().Find(city => city.playerRid == leader));
    }

    /// <summary>
    /// An unknown id or an object that is no city becomes null here, which Visit ignores.
    /// </summary>
    public static void OnMoveAndOpenCityByTarget(long objectId) => Visit(TroopHelp.GetLandObjData(objectId) as CastleLandObjData);

    public override void Update()
    {
        // A missing detector or camera blocks the switch too: comparing a null level with 1 gives
        // false, which the negation turns into a return. The configured rate is in thousandths, so
        // 15000 means 15 frames per second.
        if (!m_isAllowSampleMode || m_isUsingSimpleMode || m_isDeclined || GameModeManager.Instance.CurGameMode != GameModeType.World
            || DetectionFPS.GetInstance() is not { isVaild: true } detector
            || detector.frameRate > Data.Config.sampleModeLowFrameRate / 1000f
            || !(LevelDetailCamera.instance?.GetCurrentLodLevel() >= 1) || !Proxy<GuideProxy>().IsCompleteAllGuide())
            return;

        // This raises m_isUsingSimpleMode, so the next Update returns early and the tip is not
        // repeated every frame.
        OpenSampleMode(isManual: false);
        Tip.CreateTip(SimpleModeText).Show();
    }

    public override void OnRemove()
    {
        if (!CoreUtils.IsClearCore)
            ExitSampleMode();
        DetectionFPS.GetInstance()?.Suspend();
        EndSynFormationNumInScreen();
        base.OnRemove();
    }

    /// <param name="isManual">The player has chosen it in the settings, and needs no switch on the map.</param>
    public void OpenSampleMode(bool isManual)
    {
        // Has to come before the flag is raised, since it lowers that flag; it also closes an
        // earlier window, so that the new callback applies.
        ExitSampleMode();
        m_isUsingSimpleMode = true;
        // The manual window is hidden and not closed, because closing it would end the simple
        // mode.
        UI.s_Pop_WorldArmySimple.Show(callback: isManual
            ? () => CoreUtils.uiManager.HideUI(UI.s_Pop_WorldArmySimple)
            : () => FindMediator<MainInterfaceMediator>()?.PlaceSimpleModeSwitch());
    }

    public void ExitSampleMode()
    {
        DetectionFPS.GetInstance()?.Restore(Data.Config.sampleModeLowFrameTick / 1000f);
        m_isUsingSimpleMode = false;
        CoreUtils.uiManager.CloseUI(UI.s_Pop_WorldArmySimple, IsForceClose: true);
    }

    public void StartSynFormationNumInScreen()
    {
        // Without this a second MainViewFirstInitEnd would leave two timers counting.
        EndSynFormationNumInScreen();
        m_synFormationNumTimer = Timer.Start(1, Count, looped: true);

        static void Count() => LevelDetailScalerManager.instance?.SynSquresNumInScreen(Map.TroopMgr?.GetTroopNumInScreen() ?? 0);
    }

    public void EndSynFormationNumInScreen() => m_synFormationNumTimer?.Cancel();

    protected override void Listen()
    {
        On(CmdConstant.MoveToPos, place => Fly(place, FlightMilliseconds, null));
        On(CmdConstant.MoveToPosAndOpen, OnMoveAndOpenPanelByPos);
        On(CmdConstant.MoveAndOpenCityByArmindex, OnMoveAndOpenCity);
        On(CmdConstant.MoveAndOpenCityByTarget, OnMoveAndOpenCityByTarget);
        On(CmdConstant.GetCityReinforceInfo,
            city => Proxy<TroopProxy>().SendMonitorBuildArmy(city.objectId, isPrecheck: true));
        On(CmdConstant.AllianceEixt, () => Proxy<RallyTroopsProxy>().allianceEixt());
        On([CmdConstant.AllianceEixt, CmdConstant.AllianceJoinUpdate], () => Map.TroopLinesHandler?.GetITroopLine().UpdateAllLineColor());
        On(CmdConstant.NetWorkReconnecting, () => Proxy<RallyTroopsProxy>().Clear());
        On(CmdConstant.MainViewFirstInitEnd, StartSynFormationNumInScreen);
        On([CmdConstant.EnterExpeditionMap, CmdConstant.ActiveSampleModeDetection], ExitSampleMode);
        On(CmdConstant.ActiveSampleModeDetection, () => m_isAllowSampleMode = true);
        On(CmdConstant.SwitchSampleMode, isOn =>
        {
            // Worked out before ExitSampleMode lowers m_isUsingSimpleMode. Switching off while the
            // mode is on gives true, switching off again keeps true, and switching on gives false,
            // so detection may act again after a later exit.
            m_isDeclined = !isOn && (m_isDeclined || m_isUsingSimpleMode);
            if (isOn)
                OpenSampleMode(isManual: true);
            else
                ExitSampleMode();
        });
    }

    /// <summary>
    /// The camera first goes to the "showbuild" setting and then pans, each taking the given time,
    /// so 500 amounts to about a second before the arrival action. Without a camera nothing happens
    /// and that action is not called.
    /// </summary>
    private static void Fly(Vector2 place, float milliseconds, Action? arrived)
    {
        var camera = WorldMainCamera.Instance;
        camera?.SetCameraDxf(
            camera.getCameraDxf("showbuild"), milliseconds, () => camera.ViewTerrainPos(place.X, place.Y, milliseconds, arrived));
    }

    private static void Visit(CastleLandObjData? city)
    {
        if (city != null)
            Fly(city.objectPos, FlightMilliseconds, () => Open(city));
    }

    private static void Open(LandObjDataBase? data)
    {
        if (data is CastleLandObjData)
            UI.s_pop_WorldObjectPlayer.Show(data);
        else if (data is GuildBuildingLandObjData)
            UI.s_AllianceBuildInfoTip.Show(data.objectId);
        else if (data is HolyLandObjData)
            UI.s_WorldObjectInfoBuild.Show(data.objectId);
        else
            Log.Info(data == null ? "未能发现目标" : "not find type");
    }
}
