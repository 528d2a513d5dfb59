namespace Client;

/// <summary>
/// The one camera over the world, which looks at a point of the ground from a fixed angle. Places are in client units, times in
/// milliseconds. Its zoom measure "dxf" is distance times field of view: larger is farther out.
/// </summary>
public sealed class WorldMainCamera : MonoSingleton<WorldMainCamera>
{
    /// <summary>Stands for no value; as a time, for "at once".</summary>
    public const float INVALID_FLOAT_VALUE = -999;

    public static readonly Vector2 INVALID_VECTOR2 = new(INVALID_FLOAT_VALUE);
    public static readonly Vector3 INVALID_VECTOR3 = new(INVALID_FLOAT_VALUE);

    public readonly Plane WorldMgr_terrainPlane = new(Vector3.UnitY, 0);

    public Camera m_Camera = null!;

    /// <summary>Where the sounds of the map are heard from.</summary>
    public SceneObject? audioListener;

    /// <summary>The bounds of the view's centre.</summary>
    public double worldMinX, worldMaxX, worldMinY, worldMaxY;

    /// <summary>Narrower limits of the zoom, which count while they are above 0.</summary>
    public float customMaxDxf = -1, customMinDxf = -1;

    /// <summary>A drag beyond the bounds is damped and springs back, in place of being stopped.</summary>
    public bool enableReboundXY;

    public bool stopUITouchWhenAutoMoving = true;
    public Vector2 viewCenter = INVALID_VECTOR2;

    private const float DxfPerListenerHeight = 399.9f;

    /// <summary>The zooms at which cities, and the land around them, take another look in a single frame.</summary>
    private static readonly float[] s_cityBounds = [GlobalViewLevelMediator.CityBoundDxf, CityGlobalMediator.HEIGHTWALL];

    private readonly CameraGestures m_gestures;
    private readonly CameraFlights m_flights;
    private readonly CameraReports m_reports;
    private readonly ZoomLimits m_limits;
    private readonly Dictionary<object, CameraGesture> m_holds = [];
    private Action<float, float>? m_mapClicked;
    private float m_distance, m_aspect;
    private int m_zoomLevel;
    private bool m_isListening;

    public WorldMainCamera()
    {
        (m_gestures, m_flights) = (new CameraGestures(this), new CameraFlights(this));
        (m_reports, m_limits) = (new CameraReports(this), new ZoomLimits(this));
    }

    public bool canClick => IsFree(CameraGesture.Click);

    public bool canDrag => IsFree(CameraGesture.Drag);

    public bool canZoom => IsFree(CameraGesture.Zoom);

    public Plane GetTerrainPlane => WorldMgr_terrainPlane;

    /// <summary>How far ahead of a drag the listeners are told that the view is.</summary>
    public Vector2 gridSize { get; set; }

    public bool isMovingToPos => Destination != null;

    public bool isZoomingToDxf => m_flights.IsZooming;

    /// <summary>Keeps the windows usable while the camera flies.</summary>
    public bool AllowTouchWhenMovingOrZooming { get; set; }

    /// <summary>Where it flies to; null at rest.</summary>
    internal Vector2? Destination => m_flights.Destination;

    internal static double NowMilliseconds => Time.RealNow * 1000;

    public Camera GetCamera() => m_Camera;

    public Vector2 GetViewCenter() => viewCenter;

    /// <summary>The ground under the last tap; invalid after a release that was no tap.</summary>
    public Vector2 GetTouchMovePos() => m_gestures.TappedGround;

    public bool CanClick() => canClick;

    public bool CanDrag() => canDrag;

    public bool CanZoom() => canZoom;

    public void SetCanClick(bool can) => SetCan(CameraGesture.Click, can);

    public void SetCanDrag(bool can) => SetCan(CameraGesture.Drag, can);

    public void SetCanZoom(bool can) => SetCan(CameraGesture.Zoom, can);

    /// <summary>
    /// Keeps the player's hand off the camera until the owner releases it. A gesture is free again when nobody holds it.
    /// </summary>
    /// <param name="owner">Has one hold at a time: another replaces it.</param>
    /// <param name="gestures">What the player cannot do meanwhile.</param>
    public void Hold(object owner, CameraGesture gestures = CameraGesture.All) => m_holds[owner] = gestures;

    /// <summary>Harmless if the owner holds nothing.</summary>
    public void Release(object owner) => m_holds.Remove(owner);

    public int GetZoomLevel() => m_zoomLevel;

    public void SetZoomLevel(int level) => m_zoomLevel = level;

    public bool IsSlipping() => m_gestures.IsMoving || m_reports.AreDue;

    public bool CheckCanDragout(float x, float z) => x >= worldMinX && x <= worldMaxX && z >= worldMinY && z <= worldMaxY;

    /// <summary>
    /// The listener gets x, z and dxf at every placement, in the three frames after the last, and once more as the view rests.
    /// </summary>
    public void AddViewChange(Action<float, float, float> listener) => m_reports.ViewChanged += listener;

    public void RemoveViewChange(Action<float, float, float> listener) => m_reports.ViewChanged -= listener;

    public void ClearViewChange() => m_reports.Clear();

    public void AddMapClickListner(Action<float, float> listener) => m_mapClicked += listener;

    public void RemoveMapClickListner(Action<float, float> listener) => m_mapClicked -= listener;

    public void AddTouchEvent()
    {
        RemoveTouchEvent();
        CoreUtils.inputManager.AddTouch2DEvent(m_gestures.OnTouchBegan, m_gestures.OnTouchMoved, m_gestures.OnTouchEnded);
    }

    /// <summary>For a mode that takes the touches over.</summary>
    public void RemoveTouchEvent() =>
        CoreUtils.inputManager.RemoveTouch2DEvent(m_gestures.OnTouchBegan, m_gestures.OnTouchMoved, m_gestures.OnTouchEnded);

    /// <summary>Takes other presets, and ends whatever the camera was doing.</summary>
    public void ResetCamera(IEnumerable<cameraInfoItem> presets)
    {
        m_limits.Presets = new CameraPresets([.. presets]);
        InitParam();
    }

    public void InitParam()
    {
        m_gestures.Cancel();
        m_holds.Clear();
        m_reports.Reset();
        InitViewCenter();
        m_flights.Abandon();
    }

    /// <summary>Reads the view's centre and distance from where the camera stands.</summary>
    public void InitViewCenter(Camera? camera = null)
    {
        camera ??= m_Camera;
        var ground = GetTouchTerrainPos(camera, camera.PixelWidth / 2f, camera.PixelHeight / 2f);
        if (ground != INVALID_VECTOR3)
            (m_distance, viewCenter) = (Vector3.Distance(camera.Object.Position, ground), new Vector2(ground.X, ground.Z));
    }

    /// <summary>The ground under a point of the screen; <see cref="INVALID_VECTOR3"/> above the horizon.</summary>
    public Vector3 GetTouchTerrainPos(Camera camera, float x, float y)
    {
        var ray = new Ray(camera.Object.Position, camera.ScreenPointToRay(new Vector2(x, y)).Direction);
        return ray.Hits(WorldMgr_terrainPlane, out var distance) ? CalcRayEnterPos(ray, distance) : INVALID_VECTOR3;
    }

    public Vector3 CalcRayEnterPos(Ray ray, float distance) => ray.GetPoint(distance);

    /// <param name="camera">The camera to place.</param>
    /// <param name="viewPos">The ground to look at; its height is ignored.</param>
    /// <param name="predict">Whether the listeners are told a place ahead, as during a drag.</param>
    public void SetCameraPosByViewPos(Camera camera, Vector3 viewPos, bool predict)
    {
        var (before, centre) = (viewCenter, new Vector2(viewPos.X, viewPos.Z));
        viewCenter = float.IsNaN(viewPos.X + viewPos.Y + viewPos.Z) ? before : centre;
        PutOverCentre(camera);
        LevelDetailManager.Instance?.CameraMove();

        var step = viewCenter - before;
        var ahead = predict && step.Length() > 0.001f ? gridSize * Vector2.Normalize(step) * 0.2f : Vector2.Zero;
        m_reports.Send(Destination ?? viewCenter + ahead);
        UpdateChangeMinCameraDxf();
        m_reports.OnPlaced();
        audioListener?.Position = new Vector3(viewCenter.X, getCurrentCameraDxf() / DxfPerListenerHeight, viewCenter.Y);
    }

    public bool IsMovingToPos() => isMovingToPos;

    public bool IsAutoMoving() => isMovingToPos || isZoomingToDxf;

    public cameraInfoItem? getCameraInfo(string id)
    {
        var preset = m_limits.Presets.Find(id);
        if (preset == null)
            Log.Error("error id on getCameraDxf!!!!!!");
        return preset;
    }

    public float getCameraDxf(string id) => getCameraInfo(id)?.dxf ?? 0;

    public float getCameraFov(string id) => m_limits.Presets.Find(id)?.fov ?? 0;

    /// <summary>0 before the first zoom.</summary>
    public float getCurrentCameraDxf() => LevelDetailManager.Instance?.GetLodDistance() ?? 0;

    public float getCurrentCameraFov() => m_Camera.OrNull()?.FieldOfView ?? 0;

    public float getCurrentCameraDist() => m_Camera.Exists() ? m_distance : 0;

    /// <summary>The nearest zoom at which the camera rests.</summary>
    public float getcamraInfo_min_dxf() => m_limits.Min;

    /// <summary>The nearest zoom that a pinch can force.</summary>
    public float getcamraInfo_limit_min_dxf() => m_limits.LimitMin;

    /// <summary>Raises the nearest zoom, as away from cities. A camera that is nearer is pulled out at its next placement.</summary>
    public void setAdditionHeightForMinDxf(float addition) => m_limits.Raise(addition);

    /// <summary>Distance and field of view of a zoom, within the limits. False if the presets have a gap there.</summary>
    public bool GetDistFovByDxf(float dxf, out float dist, out float fov) => m_limits.Solve(dxf, out dist, out fov);

    /// <summary>
    /// Moves the view to a place within the bounds. A move during a move jumps there; both callbacks come, the older first.
    /// </summary>
    public void ViewTerrainPos(float x, float z, float time, Action? callback = null) => ViewTerrainPosCurve(x, z, time, null, callback);

    /// <summary>The same with the progress given as samples that lie evenly over the time.</summary>
    public void ViewTerrainPosCurve(float x, float z, float time, float[]? curve, Action? callback = null)
    {
        m_gestures.Cancel();
        m_flights.Move(Bounded(float.IsNaN(x + z) ? viewCenter : new Vector2(x, z)), time, curve, callback);
    }

    /// <summary>
    /// Zooms about the view's centre. A zoom during a zoom is passed over, and calls back when the running one has ended.
    /// </summary>
    public void SetCameraDxf(float dxf, float time, Action? callback = null) => Zoom(dxf, time, null, null, callback);

    public void SetCameraDxfCurve(float dxf, float time, float[]? curve, Action? callback = null) => Zoom(dxf, time, null, curve, callback);

    /// <summary>Zooms so that the ground under a point of the screen stays there.</summary>
    public void SetCameraDxfAtScreenPos(float dxf, float time, Vector2 screenPos, Action? callback = null) =>
        Zoom(dxf, time, screenPos, null, callback);

    public void SetCameraDxfCurveAtScreenPos(float dxf, float time, Vector2 screenPos, float[]? curve, Action? callback = null) =>
        Zoom(dxf, time, screenPos, curve, callback);

    public void CheckStopTouchWhenAutoMoving()
    {
        if (stopUITouchWhenAutoMoving)
            Engine.UI.EventDispatcher.Enabled = AllowTouchWhenMovingOrZooming || !IsAutoMoving();
    }

    public void UpdateChangeMinCameraDxf()
    {
        // A camera that is far enough out already owes nothing: a later pinch must not be cut short.
        m_limits.MustPullOut = m_limits.MustPullOut && getCurrentCameraDxf() < getcamraInfo_min_dxf();
        if (!m_limits.MustPullOut || !SetLens(getcamraInfo_min_dxf()))
            return;

        m_limits.MustPullOut = false;
        PutOverCentre(m_Camera);
        LevelDetailManager.Instance?.UpdateLodDistance(m_Camera, m_distance);
        LevelDetailManager.Instance?.CameraMove();
    }

    /// <summary>Sets the zoom now, keeping the ground under a point of the screen in place if one is given.</summary>
    internal void ZoomTo(float dxf, Vector2? about = null)
    {
        // After a jump there is nothing to fade out of: the land it has come to is still to be laid out.
        if ((isZoomingToDxf || m_gestures.IsPinching) && Array.Exists(s_cityBounds, bound => getCurrentCameraDxf() <= bound != dxf <= bound))
            Afterglow.LeaveWorld(m_Camera);

        var held = about == null ? null : GroundAt(about.Value);
        if (!SetLens(dxf))
            return;

        PutOverCentre(m_Camera);
        if (held != null && GroundAt(about!.Value) is { } slipped)
        {
            viewCenter = Bounded(viewCenter + held.Value - slipped);
            PutOverCentre(m_Camera);
        }

        // The level of detail goes first, so that the listeners hear the zoom which they will see.
        LevelDetailManager.Instance?.UpdateLodDistance(m_Camera, m_distance);
        LookAt(viewCenter);
    }

    internal void LookAt(Vector2 centre, bool predict = false) =>
        SetCameraPosByViewPos(m_Camera, new Vector3(centre.X, 0, centre.Y), predict);

    internal Vector2? GroundAt(Vector2 screenPoint) =>
        GetTouchTerrainPos(m_Camera, screenPoint.X, screenPoint.Y) is var ground && ground != INVALID_VECTOR3
            ? new Vector2(ground.X, ground.Z)
            : null;

    internal Vector2 Bounded(Vector2 point) =>
        new((float)Math.Max(worldMinX, Math.Min(worldMaxX, point.X)), (float)Math.Max(worldMinY, Math.Min(worldMaxY, point.Y)));

    internal void ClickMap(Vector2 ground) => m_mapClicked?.Invoke(ground.X, ground.Y);

    protected override void Init()
    {
        m_Camera = Get<Camera>()!;
        m_Camera.DepthTexture = true;
        m_aspect = m_Camera.Aspect;
        InitParam();
    }

    protected override void OnUpdate()
    {
        // The camera is there before the modules are.
        if (!m_isListening && PluginManager.Instance.FindModule<IInputManager>() != null)
        {
            m_isListening = true;
            CoreUtils.inputManager.SetTouchZoomEvent(m_gestures.OnTouchZoomedBegin, m_gestures.OnTouchZoomed);
            AddTouchEvent();
        }

        if (LevelDetailManager.Instance == null)
            return;

        m_gestures.Update(Time.UnscaledDelta * 1000);
        m_flights.Update();
        if (IsRunning && m_aspect != m_Camera.Aspect)
            TakeShape();

        // Whoever has waited for a flight may have switched the camera off.
        if (IsRunning)
            m_reports.Update(m_gestures.IsTouching);
    }

    /// <summary>A window of another shape shows other ground.</summary>
    private void TakeShape()
    {
        m_aspect = m_Camera.Aspect;
        LookAt(viewCenter);
    }

    private bool IsFree(CameraGesture gesture) => m_holds.Values.All(held => (held & gesture) == 0);

    /// <summary>The switch is an owner of its own, so it frees nothing that others hold.</summary>
    private void SetCan(CameraGesture gesture, bool can)
    {
        if (can)
            Release(gesture);
        else
            Hold(gesture, gesture);
    }

    private void PutOverCentre(Camera camera)
    {
        camera.Object.Position = new Vector3(viewCenter.X, 0, viewCenter.Y) - (camera.Object.Forward * m_distance);

        // Planes that follow keep the depth precise at every zoom.
        (camera.NearClip, camera.FarClip) = (m_distance * 0.2f, m_distance * Math.Max(3, GroundAhead(camera)));
    }

    /// <summary>How deep the ground at the picture's upper edge lies, in distances from the camera to its centre. An upright window sees far.</summary>
    private static float GroundAhead(Camera camera)
    {
        const float Margin = 1.1f, Most = 12;
        var (down, up) = (-camera.Object.Forward.Y, camera.HalfView(1).Y * camera.Object.Up.Y);
        return down > up ? Math.Min(Margin * down / (down - up), Most) : Most;
    }

    private void Zoom(float dxf, float time, Vector2? about, float[]? curve, Action? callback)
    {
        if (!isZoomingToDxf)
            m_gestures.Cancel();
        m_flights.Zoom(dxf, time, about, curve, callback);
    }

    private bool SetLens(float dxf)
    {
        if (!GetDistFovByDxf(dxf, out var distance, out var fov))
            return false;

        (m_distance, m_Camera.FieldOfView) = (distance, fov);
        return true;
    }

    /// <summary>A named zoom.</summary>
    public sealed record cameraInfoItem(string Id, float dist, float fov, float dxf)
    {
        /// <summary>The presets of the game, whose table holds thousandths.</summary>
        public static IEnumerable<cameraInfoItem> FromTable() => Data.All<CameraParamLodDefine>()
            .Select(row => new cameraInfoItem(row.key, row.dist / 1000f, row.fov / 1000f, row.dxf / 1000f));
    }
}
