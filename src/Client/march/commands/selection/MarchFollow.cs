namespace Client;

/// <summary>Flies the camera to a march, scout or caravan and keeps it there. It waits for one that is not drawn yet.</summary>
internal sealed class MarchFollow
{
    public const string Tactical = "map_tactical";

    /// <summary>Near enough to see who strikes whom.</summary>
    public const float FightZoom = 700;

    private const double PollSeconds = 0.1, WaitSeconds = 3;
    private const float RateASecond = 1, Parked = 99999;

    private SceneObject? m_followTarget;
    private long m_targetObjectId;
    private Vector3 m_cameraLastPos;
    private Timer? m_waitFollowTimer;

    /// <summary>Counts the cancellations, so that a flight knows on arrival whether it is still wanted.</summary>
    private int m_attempt;

    /// <summary>In milliseconds.</summary>
    public static float FlightTime => Data.Config.scoutcameramovetime;

    private static WorldMainCamera Camera => WorldMainCamera.Instance!;

    /// <summary>Wraps the next step of a flight, which is left out if the follow has been cancelled meanwhile.</summary>
    public Action UnlessCancelled(Action step)
    {
        var attempt = m_attempt;
        return () =>
        {
            if (attempt == m_attempt)
                step();
        };
    }

    /// <summary>Goes out first if the camera is too near to see it pass.</summary>
    public void AdjustCameraHeightForLookAtObject(LandObjDataBase march)
    {
        var dxf = Camera.getCameraDxf(TroopDataHelp.IsGuide(march) ? "FTE_Scout" : Tactical);
        if (dxf > Camera.getCurrentCameraDxf())
            Camera.SetCameraDxf(dxf, FlightTime, UnlessCancelled(() => LocationToTargetObejct(march)));
        else
            LocationToTargetObejct(march);
    }

    public void LocationToTargetObejct(LandObjDataBase march)
    {
        CancelFollow();
        if (FormationOf(march.objectId) is not { } formation)
        {
            WaitCreateFormationFollow(march.objectId);
            Camera.ViewTerrainPos(TroopDataHelp.GetMovePos(march).X, TroopDataHelp.GetMovePos(march).Y, FlightTime);
            return;
        }

        var place = formation.Position;
        Camera.ViewTerrainPos(place.X, place.Z, FlightTime, UnlessCancelled(() => Follow(formation, march.objectId, place)));
    }

    /// <param name="target">What is kept in the middle.</param>
    /// <param name="objectId">0 for an object that is no entity of the map.</param>
    /// <param name="from">Where the camera looks at first.</param>
    public void Follow(SceneObject target, long objectId, Vector3 from) =>
        (m_followTarget, m_targetObjectId, m_cameraLastPos) = (target, objectId, from);

    public void CancelFollow()
    {
        m_attempt++;
        (m_followTarget, m_targetObjectId) = (null, 0);
        m_waitFollowTimer?.Cancel();
    }

    public void Update()
    {
        if (m_followTarget == null)
            return;

        if (m_followTarget.IsMissing() || (m_targetObjectId != 0 && !IsExistLandObjModel(m_targetObjectId))
            || m_followTarget.Position is not { X: >= 1 and < Parked, Z: >= 1 and < Parked } place)
        {
            CancelFollow();
            return;
        }

        m_cameraLastPos = Vector3.Lerp(m_cameraLastPos, place, Math.Min(1, RateASecond * Time.Delta));
        Camera.ViewTerrainPos(m_cameraLastPos.X, m_cameraLastPos.Z, WorldMainCamera.INVALID_FLOAT_VALUE);
    }

    /// <summary>Calls back once the object stands on the map, unless that takes too long or the follow is cancelled.</summary>
    public void WaitMapObjectLoaded(long objectId, Action<SceneObject> loaded) => Await(() =>
        TroopHelp.GetLandObjData(objectId) is { LoadStatus: LandObjLoadStatus.Loaded } data ? data.gameobject.OrNull() : null, loaded);

    /// <summary>The same for anything that the map brings once the camera is there.</summary>
    public void Await<T>(Func<T?> find, Action<T> found) where T : class
    {
        var giveUpAt = Time.RealNow + WaitSeconds;
        m_waitFollowTimer?.Cancel();
        m_waitFollowTimer = Timer.Start(PollSeconds, Look, looped: true);
        Look();

        void Look()
        {
            var result = find();
            if (result != null || Time.RealNow >= giveUpAt)
                m_waitFollowTimer?.Cancel();

            if (result != null)
                found(result);
        }
    }

    private static bool IsExistLandObjModel(long id) =>
        TroopHelp.GetLandObjData(id) is { LoadStatus: LandObjLoadStatus.Loaded } data && data.gameobject.Exists()
        && !(data is ArmyLandObjData army && TroopHelp.IsHaveState(army.armyStatus, ArmyStatus.COLLECTING));

    private static SceneObject? FormationOf(long id) => WorldMapLogicMgr.Instance.TroopMgr?.GetTroop(id)?.Object;

    private void WaitCreateFormationFollow(long id) => Await(() => FormationOf(id), formation => Follow(formation, id, formation.Position));
}
