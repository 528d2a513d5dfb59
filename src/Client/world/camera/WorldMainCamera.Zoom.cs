namespace Client;

// The zoom: presets, limits, and the moves and zooms that features ask for.
public sealed partial class WorldMainCamera
{
    public bool isMovingToPos => m_flights.Destination != null;

    public bool isZoomingToDxf => m_flights.IsZooming;

    /// <summary>Keeps the windows usable while the camera flies.</summary>
    public bool AllowTouchWhenMovingOrZooming { get; set; }

    public bool IsMovingToPos() => isMovingToPos;

    public bool IsAutoMoving() => isMovingToPos || isZoomingToDxf;

    public cameraInfoItem? getCameraInfo(string id)
    {
        var preset = m_presets.Find(id);
        if (preset == null)
            Log.Error("error id on getCameraDxf!!!!!!");
        return preset;
    }

    public float getCameraDxf(string id) => getCameraInfo(id)?.dxf ?? 0;

    public float getCameraFov(string id) => m_presets.Find(id)?.fov ?? 0;

    /// <summary>0 before the first zoom.</summary>
    public float getCurrentCameraDxf() => LevelDetailManager.Instance?.GetLodDistance() ?? 0;

    public float getCurrentCameraFov() => m_Camera.OrNull()?.FieldOfView ?? 0;

    public float getCurrentCameraDist() => m_Camera.Exists() ? m_distance : 0;

    /// <summary>The nearest zoom at which the camera rests.</summary>
    public float getcamraInfo_min_dxf() => m_presets.Min.dxf + m_additionHeightForMinDxf;

    /// <summary>The nearest zoom that a pinch can force.</summary>
    public float getcamraInfo_limit_min_dxf() =>
        m_presets.LimitMin.dxf + (m_additionHeightForMinDxf * m_presets.LimitMin.dxf / m_presets.Min.dxf);

    /// <summary>Raises the nearest zoom, as away from cities. A camera that is nearer is pulled out at its next placement.</summary>
    public void setAdditionHeightForMinDxf(float addition) =>
        (m_mustPullOut, m_additionHeightForMinDxf) = (addition > m_additionHeightForMinDxf, addition);

    /// <summary>Distance and field of view of a zoom, within the limits. False if the presets have a gap there.</summary>
    public bool GetDistFovByDxf(float dxf, out float dist, out float fov)
    {
        var upper = customMaxDxf > 0 ? Math.Min(customMaxDxf, m_presets.LimitMax.dxf) : m_presets.LimitMax.dxf;
        var lower = customMinDxf > m_presets.LimitMin.dxf ? customMinDxf : m_presets.LimitMin.dxf + m_additionHeightForMinDxf;
        return m_presets.Solve(Math.Max(lower, Math.Min(dxf, upper)), out dist, out fov);
    }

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
        m_mustPullOut = m_mustPullOut && getCurrentCameraDxf() < getcamraInfo_min_dxf();
        if (!m_mustPullOut || !SetLens(getcamraInfo_min_dxf()))
            return;

        m_mustPullOut = false;
        PutOverCentre(m_Camera);
        LevelDetailManager.Instance?.UpdateLodDistance(m_Camera, m_distance);
        LevelDetailManager.Instance?.CameraMove();
    }

    /// <summary>Sets the zoom now, keeping the ground under a point of the screen in place if one is given.</summary>
    internal void ZoomTo(float dxf, Vector2? about = null)
    {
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
