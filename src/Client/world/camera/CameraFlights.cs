using static Client.WorldMainCamera;

namespace Client;

/// <summary>
/// The camera's move and zoom that run by themselves, side by side. Every callback comes, since input locks wait for them.
/// </summary>
internal sealed class CameraFlights(WorldMainCamera camera)
{
    /// <summary>In client units a millisecond: a short way does not take the whole time.</summary>
    private const float SlowestMove = 0.005f;

    private Flight<Vector2>? m_move;
    private Flight<float>? m_zoom;
    private Vector2? m_zoomAbout;

    public Vector2? Destination => m_move?.To;

    public bool IsZooming => m_zoom != null;

    /// <summary>It cannot fly, so whoever asks is taken there at once.</summary>
    private bool IsOff => !camera.Object.ActiveInHierarchy;

    /// <summary>The share of the way after a share of the time. Without a curve it gathers speed for seven tenths, then brakes.</summary>
    public static float getValueFromCurve(float[]? curve, float t)
    {
        if (curve == null)
            return t < 0.7f ? t * t / 0.7f : 0.7f + (0.3f * MathF.Sqrt((t - 0.7f) / 0.3f));
        if (curve.Length < 2)
            return t;

        var at = (curve.Length - 1) * Math.Clamp(t, 0, 1);
        var sample = Math.Min((int)at, curve.Length - 2);
        return float.Lerp(curve[sample], curve[sample + 1], at - sample);
    }

    public void Move(Vector2 target, float time, float[]? curve, Action? callback)
    {
        var replaced = m_move;
        m_move = new(camera.viewCenter, target, Math.Min(time, Vector2.Distance(camera.viewCenter, target) / SlowestMove), curve)
        {
            Ended = replaced?.Ended + callback,
        };
        if (time == INVALID_FLOAT_VALUE || replaced != null || IsOff)
            EndMove();
        else
            camera.CheckStopTouchWhenAutoMoving();
    }

    public void Zoom(float dxf, float time, Vector2? about, float[]? curve, Action? callback)
    {
        if (m_zoom != null)
        {
            m_zoom.Ended += callback;
            return;
        }

        (m_zoom, m_zoomAbout) = (new(camera.getCurrentCameraDxf(), dxf, time, curve) { Ended = callback }, about);
        if (time == INVALID_FLOAT_VALUE || IsOff)
            EndZoom();
        else
            camera.CheckStopTouchWhenAutoMoving();
    }

    public void Update()
    {
        if (m_zoom is { IsOver: true })
            EndZoom();
        else if (m_zoom != null)
            camera.ZoomTo(float.Lerp(m_zoom.From, m_zoom.To, m_zoom.Progress), m_zoomAbout);

        if (m_move is { IsOver: true })
            EndMove();
        else if (m_move != null)
            camera.LookAt(Vector2.Lerp(m_move.From, m_move.To, m_move.Progress));
    }

    /// <summary>Stops where the camera is, and lets those go on who wait.</summary>
    public void Abandon()
    {
        var ended = m_move?.Ended + m_zoom?.Ended;
        (m_move, m_zoom) = (null, null);
        camera.CheckStopTouchWhenAutoMoving();
        Guard.Each(ended);
    }

    private void EndMove()
    {
        var move = m_move!;
        m_move = null;
        camera.CheckStopTouchWhenAutoMoving();
        camera.LookAt(move.To);
        Guard.Each(move.Ended);
    }

    private void EndZoom()
    {
        var zoom = m_zoom!;
        m_zoom = null;
        camera.CheckStopTouchWhenAutoMoving();
        if (!camera.GetDistFovByDxf(zoom.To, out _, out _))
            Log.Info($"动画结束 zoomEndDxf:{zoom.To} cameraView_dist:{camera.getCurrentCameraDist()}");
        camera.ZoomTo(zoom.To, m_zoomAbout);
        Guard.Each(zoom.Ended);
    }

    private sealed record Flight<T>(T From, T To, float Duration, float[]? Curve)
    {
        private readonly double m_start = NowMilliseconds;

        public Action? Ended { get; set; }

        public bool IsOver => NowMilliseconds >= m_start + Duration;

        public float Progress => getValueFromCurve(Curve, (float)((NowMilliseconds - m_start) / Duration));
    }
}
