namespace Client;

// Building the player's city after a login, the camera's flight into it, and clearing it away.
public sealed partial class CityGlobalMediator
{
    private const int FlyInMilliseconds = 2000;
    private const double SettleSeconds = 0.35;

    /// <summary>Stands for the build that is under way or done. What waits for it ends with it.</summary>
    private SceneObject? m_build;

    /// <summary>From the start of the first build until the player has the camera.</summary>
    private bool m_isArriving;

    private bool m_isBuilt;

    /// <summary>The city stands whole, and the camera has flown into it.</summary>
    public bool IsSettled => m_isBuilt && !m_isArriving;

    /// <summary>The guide goes on in the city that it has, whatever happens to the link.</summary>
    private static bool IsKeptForGuide => PlayerProxy.LoadCityFinished && GuideProxy.IsGuideing;

    private static Vector3 CastlePlace => PosHelper.ServerPosToClient(new Vector2(Player.CastlePos.x, Player.CastlePos.y));

    /// <summary>Builds the city once all of the login's data has come.</summary>
    public void PreLoad()
    {
        if (!PlayerProxy.IsAllDataInitFinish || m_build != null)
            return;

        m_isArriving |= !PlayerProxy.LoadCityFinished;
        m_build = new SceneObject("CityAssets", CityRoots.LandRoot);
        ClientUtils.PreLoadRes<SceneObject>(m_build, RS.PreLoadRes, _ => FirstInitCityBuild(m_build));
    }

    public void Clear()
    {
        City.IsReconnect = true;
        if (IsKeptForGuide)
            return;

        ClearScene();
        foreach (var city in City.OtherCityDic.Values)
        {
            if (city.castleLandObjData is { LoadStatus: not LandObjLoadStatus.Removed } castle)
                castle.LoadStatus = LandObjLoadStatus.None;
        }

        City.ResetData();
        Roads.Clear();
        View.m_isViewCityIDTactical.Clear();
        Debug("清除NPC! Clear");
    }

    private static void StartGuide()
    {
        Notify(CmdConstant.StartProcessGuide);
        Notify(CmdConstant.CheckIsCanFisrtLoadCityMainTaskGuide);
    }

    /// <summary>Touches no proxy: at a reload they have gone already.</summary>
    private void ClearScene()
    {
        AgeShow.Cancel();
        EndRelocation();
        ReleaseCamera();
        m_sounds.StopAmbience();
        m_sounds.StopCountryBgm();
        clearBuilder();
        if (tempBuildingInfoEntity != null)
        {
            ShowBubbles(true);
            Notify(CmdConstant.CreateTempBuildEnd);
        }

        (CityBuildingContainer, m_cells, m_markers, m_shown) = (null, null, null, null);
        (m_selected, m_lifted, tempBuildingInfoEntity, m_lastRoad) = (null, null, null, null);
        (m_isGridUsed, m_isMoving, m_roleRecoverHideCastle, m_offlinePosChange) = (false, false, false, false);
        m_others.m_showDownAnim = false;
        m_build?.Destroy();
        (m_build, m_isBuilt) = (null, false);
        Notify(CmdConstant.CloseBuildingHudMenu);
        CityRoots.DestroyAll();
        Notify(CmdConstant.HideMask);
    }

    private void FirstInitCityBuild(SceneObject build)
    {
        Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.FristInitCityBuild);
        AudioManager.Instance.PlayEvent(AudioManager.LoginCompleteEvent);
        CoreUtils.logService.Info("首次创建主城");
        CityEffects.Load(CityRoots.Template, build, CreateCityBuildingContainer);
    }

    private void CreateCityBuildingContainer(SceneObject root)
    {
        CityBuildingContainer = root;
        City.MyCityObjData?.SetPos(CastlePlace.XZ());
        CityRoots.SetUp(City.MyCityObjData, root, CityRoots.Template, CastlePlace, City.GetAgeType());
        m_markers = new PlacementMarkers(root);
        MakeCells();
        CityEffects.AddBuffEffect(City.MyCityObjData);
        CreatePlayerCity(() =>
        {
            Notify(CmdConstant.CreateCityDone, Player.Rid);
            OnCityBuilt();
        });
        Notify(CmdConstant.FirstEnterCity, FlyInMilliseconds);
    }

    private void OnCityBuilt()
    {
        Debug("主城建筑创建完毕");
        m_isBuilt = true;
        if (Player.CastlePos == (0, 0))
        {
            m_isArriving = false;
            Notify(CmdConstant.OnCityLoadFinished);
            AgeShow.CheckedAgeChange();
        }
        else if (PlayerProxy.LoadCityFinished)
        {
            CoreUtils.logService.Info("主城已加载");
            Resume();
        }
        else
        {
            AllowCamera(false);
            LookAt(CastlePlace.XZ(), WorldMainCamera.INVALID_FLOAT_VALUE);
            Zoom("map_tactical", WorldMainCamera.INVALID_FLOAT_VALUE, EndLoading);
        }
    }

    /// <summary>The city is back after a lost link, under a camera that has not moved.</summary>
    private void Resume()
    {
        // It was built where the castle is now, so it need not land there.
        (m_roleRecoverHideCastle, m_offlinePosChange) = (false, false);
        UpdateCityWallState();
        m_sounds.CheckShowCountryBgm(Player.Rid);
        if (m_isArriving)
            FirstInitCityBuildEnd();
        StartGuide();
    }

    private void EndLoading()
    {
        CoreUtils.logService.Info("First dxf: {0}, camera dxf: {1}", WorldCamera.getCameraDxf("map_tactical"), Dxf);
        Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.Complete);
        CoreUtils.uiManager.ShowUI(UI.s_mainInterface, FlyIn);
    }

    private void FlyIn()
    {
        var build = m_build;
        AudioManager.Instance.PlayCivilizationSound(Player.Country);
        Notify(CmdConstant.MainViewFirstInitEnd);
        Notify(CmdConstant.SwitchMainCityFinished);
        PlayerProxy.LoadCityFinished = true;
        CityFires.SetCityFireState(City.MyCityObjData);
        if (m_roleRecoverHideCastle || m_offlinePosChange)
        {
            TellOfOfflineMove();
            return;
        }

        Zoom("city_default", FlyInMilliseconds, () =>
        {
            CoreUtils.logService.Info("First Enter City dxf: {0}, camera dxf: {1}", WorldCamera.getCameraDxf("city_default"), Dxf);
            if (build.Exists())
                Timer.Start(SettleSeconds, (Action)FirstInitCityBuildEnd + StartGuide, owner: build);
        });
    }

    private void FirstInitCityBuildEnd()
    {
        m_isArriving = false;
        if (View.IsInCity())
            StartBuilder();
        Notify(CmdConstant.OnCityLoadFinished);
        AllowCamera(true);
        AgeShow.CheckedAgeChange();
    }
}
