/*
 * Stages the raid as a chain of loaded models and timed steps. GuideFilm starts sound and camera
 * and loads the village; then the band is loaded, and its arrival puts the fight, the smoke and
 * the citizens on m_clock, so their times count from that moment. The conversation starts with the
 * smoke, and citizenLeftCallback follows the last citizen. From outside, m_leftSignal sends the
 * band away through OnUpdate, and OnQuit ends the film and clears its models.
 */
using static Client.ENMU_FORMATION_STATE;

namespace Client;

/// <summary>Barbarians raid a village beside the city: they march up and fight, its people flee, and it burns.</summary>
public sealed class GuideFilm2(GuideFilm2Data data)
{
    private const double CameraDelay = 0.5, FightSoundSeconds = 1;
    private const float PanMilliseconds = 800, SmokeScale = 3, FleeingSpeed = 2;

    private static readonly Color s_grey = new(0.5f, 0.5f, 0.5f, 1);

    private readonly FilmClock m_clock = new();
    /// <summary>
    /// One runner for each asset name; the other citizen arrays in the data are read by the same
    /// index and must be at least as long.
    /// </summary>
    private readonly FilmCitizen[] m_citizen = [.. data.m_citizenAssetName.Select(_ => new FilmCitizen())];
    private int m_leftCount;
    private SceneObject? m_parent, m_village, m_smoke;
    private Troop? m_formation;
    private Timer? m_fightSoundTimer;
    private Action? m_playDialogCallback;
    private Vector2 m_villagePos;
    private bool m_isDispose;

    /// <summary>The barbarians are to leave.</summary>
    public bool m_leftSignal;

    /// <summary>The film ends when the player enters the city.</summary>
    public bool m_quitSignal;

    /// <summary>Runs when the last citizen has gone.</summary>
    public Action? citizenLeftCallback;

    /// <summary>
    /// Compares for equality, so Leave has to run exactly once for each citizen. With no citizens
    /// this is true from the start, yet citizenLeftCallback does not run, as only Leave calls it.
    /// </summary>
    public bool isCizizenLeft => m_leftCount == m_citizen.Length;

    /// <param name="playDialog">Runs when the smoke rises.</param>
    public void GuideFilm(Action? playDialog)
    {
        m_playDialogCallback = playDialog;
        AudioManager.Instance.PlayEvent("control_gain_battle_vol");
        AudioManager.Instance.PlaySound(AudioEvent.MusicPvpStart);
        InitPos(InitFormation);
        var view = Proxy<CityBuildingProxy>().RolePos + FilmPoints.Flat(data.m_cameraPos);
        m_clock.After(CameraDelay, () =>
        {
            if (WorldMainCamera.Instance is not { } camera)
                return;

            camera.ViewTerrainPos(view.X, view.Y, PanMilliseconds);
            camera.SetCameraDxf(camera.getCameraDxf("showbuild"), PanMilliseconds);
        });
    }

    public void InitPos(Action placed)
    {
        m_parent = FindMediator<CityGlobalMediator>()?.CityBuildingContainer.OrNull();
        Place(data.villiageAssetName, m_parent, village =>
        {
            // The local position comes first, because the world position read after it becomes
            // m_villagePos, from which At measures the band's points.
            village.LocalPosition = FilmPoints.Solid(data.m_village3DPos);
            (m_village, m_villagePos) = (village, village.Position.XZ());
            placed();
        });
    }

    public void InitFormation() => Place(data.m_barbarianName, m_parent, band =>
    {
        band.LocalPosition = Vector3.Zero;
        m_formation = band.Get<Troop>();
        if (m_formation == null)
        {
            // Only the band's orders are left out: the steps below are still scheduled, so the
            // conversation and the citizens come even without a Troop.
            Log.Error($"野蛮人资源未加载成功：{data.m_barbarianName}");
        }
        else
        {
            band.Name = "barbarian";
            var (start, goal) = (At(data.m_barbarianStartPosData), At(data.m_barbarianAttackPosData));
            MapFormation.InitPositionS(m_formation, start, goal);
            MapFormation.InitFormationS(m_formation, SquareHelper.Instance.GetBarbarianDes(ENMU_FORMATION_TYPE.BARBARIAN, 0), s_grey);
            MapFormation.SetStateS(m_formation, MOVE, start, goal, data.m_barbarianSpeed);
        }

        m_clock.After(data.m_fightTime, Fight);
        m_clock.After(data.m_smokeTime, Burn);
        for (var i = 0; i < m_citizen.Length; i++)
        {
            // The loop has one i for all its lambdas, which run after it has ended; without this
            // copy each would see m_citizen.Length.
            var index = i;
            m_clock.After(data.m_citizenTime[i], () => CreateCitizen(index));
        }
    });

    /// <summary>Asked in every frame.</summary>
    public void OnUpdate()
    {
        // A signal that comes before the band is kept, since it is cleared only once there is a
        // band to send; clearing it makes the order go out once.
        if (!m_leftSignal || m_formation.OrNull() is not { } band)
            return;

        m_leftSignal = false;
        StopFightSound();
        MapFormation.SetStateS(band, MOVE, At(data.m_barbarianAttackPosData), At(data.m_barbarianLeavePosData), data.m_barbarianSpeed);
    }

    public void PlayFightSound(SceneObject source)
    {
        StopFightSound();
        Strike();
        m_fightSoundTimer = Timer.Start(FightSoundSeconds, Strike, looped: true, owner: source);

        void Strike()
        {
            AudioManager.Instance.Play3DSound(AudioEvent.BattleSwordHit, source);
            AudioManager.Instance.Play3DSound(AudioEvent.BattleArrowShoot, source);
        }
    }

    public void CreateCitizen(int index)
    {
        // Seen from so far, the city hides its own people, and with them whatever else is in it.
        if (m_village.OrNull() is not { } village)
        {
            // Counted as gone although it never ran; otherwise the count would stay short and
            // citizenLeftCallback would not come.
            Leave(index);
            return;
        }

        // The offset serves twice: its direction, scaled to the radius, gives the start, and the
        // whole of it the goal. For (5, -4.09) the length is about 6.46, so with radius 2 the
        // citizen starts at (1.55, -1.27) from the village. An offset of zero has no direction and
        // must not be used.
        var way = FilmPoints.Flat(data.m_citizenTargetPos[index]);
        m_citizen[index].Run(village, data.m_citizenShellName, data.m_citizenAssetName[index],
            m_villagePos + (Vector2.Normalize(way) * data.m_villageRadius), m_villagePos + way, data.m_speed[index],
            () => m_clock.After(data.m_citizenFadeTime, () => Leave(index)));
    }

    /// <summary>
    /// The clock stops before the models go, so that no later step works on them, and m_isDispose
    /// lets Place destroy whatever finishes loading afterwards.
    /// </summary>
    public void OnQuit()
    {
        (m_quitSignal, m_isDispose) = (false, true);
        m_clock.Stop();
        Array.ForEach(m_citizen, citizen => citizen.FadeOut());
        if (m_formation.OrNull() is { } band)
        {
            // The closing sound belongs to a fight still being heard; once OnUpdate has sent the
            // band away, the timer is gone and this stays silent.
            if (StopFightSound())
                AudioManager.Instance.Play3DSound(AudioEvent.UIBattleEnd, band.Object);
            MapFormation.SetStateS(band, DEAD, Vector2.Zero, Vector2.Zero, FleeingSpeed);
            CoreUtils.assetService.Destroy(band.Object);
        }

        if (m_smoke.Exists())
            AudioManager.Instance.Stop3DSound(AudioEvent.BuildingFire, m_smoke);
        m_smoke.OrNull()?.Destroy();
        m_village.OrNull()?.Destroy();
    }

    private Vector2 At(float[] offset) => m_villagePos + FilmPoints.Flat(offset);

    /// <summary>What arrives after the end goes again.</summary>
    private void Place(string template, SceneObject? parent, Action<SceneObject> placed) =>
        CoreUtils.assetService.Instantiate(template, thing =>
        {
            if (m_isDispose || parent.IsMissing())
            {
                CoreUtils.assetService.Destroy(thing);
                return;
            }

            thing.SetParent(parent);
            placed(thing);
        });

    private void Fight()
    {
        if (m_formation.OrNull() is not { } band || m_quitSignal)
            return;

        PlayFightSound(band.Object);
        var place = At(data.m_barbarianAttackPosData);
        MapFormation.SetStateS(band, FIGHT, place, place, data.m_barbarianSpeed);
    }

    private void Burn()
    {
        // The conversation does not wait for the smoke to load.
        m_playDialogCallback?.Invoke();
        Place(data.m_smokeName, m_village, smoke =>
        {
            m_smoke = smoke;
            (smoke.LocalPosition, smoke.LocalScale) = (Vector3.Zero, new Vector3(SmokeScale));
            AudioManager.Instance.Play3DSound(AudioEvent.BuildingFire, smoke);
        });
    }

    private void Leave(int index)
    {
        m_citizen[index].FadeOut();
        m_leftCount++;
        if (isCizizenLeft)
            citizenLeftCallback?.Invoke();
    }

    private bool StopFightSound()
    {
        var isPlaying = m_fightSoundTimer is { IsDone: false };
        m_fightSoundTimer?.Cancel();
        m_fightSoundTimer = null;
        return isPlaying;
    }
}
