namespace Client;

/// <summary>Tells the listeners where the view is: at every placement, for a while after it, and once more as it rests.</summary>
internal sealed class CameraReports(WorldMainCamera camera)
{
    private const int ReportsAfterPlacing = 3;

    private int m_due;
    private long m_stopSecond, m_lastSecond;

    public event Action<float, float, float>? ViewChanged;

    public bool AreDue => m_due > 0;

    public void Clear() => ViewChanged = null;

    public void Reset() => (m_due, m_stopSecond, m_lastSecond) = (0, 0, 0);

    public void Send(Vector2 centre) => ViewChanged?.Invoke(centre.X, centre.Y, camera.getCurrentCameraDxf());

    public void OnPlaced() => m_due = ReportsAfterPlacing;

    public void Update(bool isTouching)
    {
        var now = Time.RealNow;
        if (m_due > 0)
        {
            if (--m_due == 0)
                m_stopSecond = (long)now;
            Send(camera.viewCenter);
        }
        else if (isTouching)
        {
            // However long it is held still, the report follows the release.
            m_stopSecond = (long)now;
        }
        else if (!camera.IsMovingToPos() && m_lastSecond <= m_stopSecond && now - m_stopSecond >= 0.5)
        {
            Send(camera.viewCenter);
            camera.UpdateChangeMinCameraDxf();
        }

        m_lastSecond = (long)now;
    }
}
