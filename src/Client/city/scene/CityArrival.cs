using static Client.CityShortcuts;

namespace Client;

/// <summary>Builds the player's city after a login, flies the camera into it, and clears it away.</summary>
internal sealed class CityArrival(
    BuildingModels models, BuildingHand hand, AgeShow ageShow, CityRelocation relocation, CitySight sight, CitySounds sounds)
{
    private const int FlyInMilliseconds = 2000;
    private const double SettleSeconds = 0.35;

    /// <summary>Stands for the build that is under way or done. What waits for it ends with it.</summary>
    private SceneObject? m_build;

    /// <summary>From the start of the first build until the player has the camera.</summary>
    private bool m_isArriving;

    public bool IsBuilt { get; private set; }

    /// <summary>The city stands whole, and the camera has flown into it.</summary>
    public bool IsSettled => IsBuilt && !m_isArriving;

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
        m_build?.Destroy();
        (m_build, IsBuilt) = (null, false);
    }

    /// <summary>The player has the camera.</summary>
    public void End()
    {
        m_isArriving = false;
        if (View.IsInCity())
            CityPeople.Start();
        Notify(CmdConstant.OnCityLoadFinished);
        WorldCamera.Release(this);
        ageShow.CheckedAgeChange();
    }

    private static void StartGuide()
    {
        Notify(CmdConstant.StartProcessGuide);
        Notify(CmdConstant.CheckIsCanFisrtLoadCityMainTaskGuide);
    }

    private void FirstInitCityBuild(SceneObject build)
    {
        Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.FristInitCityBuild);
        AudioManager.Instance.PlayEvent(AudioManager.LoginCompleteEvent);
        Log.Info("首次创建主城");
        CityEffects.Load(CityRoots.Template, build, root =>
        {
            City.MyCityObjData?.SetPos(CastlePlace.XZ());
            CityRoots.SetUp(City.MyCityObjData, root, CityRoots.Template, CastlePlace, City.GetAgeType());
            hand.SetUp(root);
            CityEffects.AddBuffEffect(City.MyCityObjData);
            models.CreatePlayerCity(() =>
            {
                Notify(CmdConstant.CreateCityDone, Player.Rid);
                OnCityBuilt();
            });
            Notify(CmdConstant.FirstEnterCity, FlyInMilliseconds);
        });
    }

    private void OnCityBuilt()
    {
        Debug("主城建筑创建完毕");
        IsBuilt = true;
        if (Player.CastlePos == (0, 0))
        {
            m_isArriving = false;
            Notify(CmdConstant.OnCityLoadFinished);
            ageShow.CheckedAgeChange();
        }
        else if (PlayerProxy.LoadCityFinished)
        {
            Log.Info("主城已加载");
            Resume();
        }
        else
        {
            WorldCamera.Hold(this);
            LookAt(CastlePlace.XZ(), WorldMainCamera.INVALID_FLOAT_VALUE);
            Zoom("map_tactical", WorldMainCamera.INVALID_FLOAT_VALUE, EndLoading);
        }
    }

    /// <summary>The city is back after a lost link, under a camera that has not moved.</summary>
    private void Resume()
    {
        // It was built where the castle is now, so it need not land there.
        relocation.Forget();
        sight.Refresh();
        sounds.CheckShowCountryBgm(Player.Rid);
        if (m_isArriving)
            End();
        StartGuide();
    }

    private void EndLoading()
    {
        Log.Info($"First dxf: {WorldCamera.getCameraDxf("map_tactical")}, camera dxf: {Dxf}");
        Notify(CmdConstant.SetLoadingProgress, LoadingProcessEvent.Complete);
        CoreUtils.uiManager.ShowUI(UI.s_mainInterface, FlyIn);
    }

    private void FlyIn()
    {
        var build = m_build;
        AudioManager.Instance.PlayCivilizationSound(Player.Country);
        Notify(CmdConstant.MainViewFirstInitEnd);
        Notify(CmdConstant.SwitchMainCityFinished);
        Player.Steps.Take(LoginStep.Arrival);
        CityFires.SetCityFireState(City.MyCityObjData);
        if (relocation.HasMovedOffline)
        {
            relocation.TellOfOfflineMove((Action)End + StartGuide);
            return;
        }

        Zoom("city_default", FlyInMilliseconds, () =>
        {
            Log.Info($"First Enter City dxf: {WorldCamera.getCameraDxf("city_default")}, camera dxf: {Dxf}");
            if (build.Exists())
                Timer.Start(SettleSeconds, (Action)End + StartGuide, owner: build);
        });
    }
}
