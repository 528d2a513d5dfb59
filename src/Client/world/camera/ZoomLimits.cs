namespace Client;

/// <summary>Between which zooms the camera may be, and how it sees at each of them.</summary>
internal sealed class ZoomLimits(WorldMainCamera camera)
{
    private float m_addition;

    public CameraPresets Presets { get; set; } = CameraPresets.BuiltIn;

    /// <summary>The nearest limit has been raised, so that a camera which is nearer has to go.</summary>
    public bool MustPullOut { get; set; }

    /// <summary>The nearest zoom at which the camera rests.</summary>
    public float Min => Presets.Min.dxf + m_addition;

    /// <summary>The nearest zoom that a pinch can force.</summary>
    public float LimitMin => Presets.LimitMin.dxf + (m_addition * Presets.LimitMin.dxf / Presets.Min.dxf);

    public void Raise(float addition) => (MustPullOut, m_addition) = (addition > m_addition, addition);

    /// <summary>Distance and field of view of a zoom, within the limits. False if the presets have a gap there.</summary>
    public bool Solve(float dxf, out float dist, out float fov)
    {
        var (most, least) = (camera.customMaxDxf, camera.customMinDxf);
        var upper = most > 0 ? Math.Min(most, Presets.LimitMax.dxf) : Presets.LimitMax.dxf;
        var lower = least > Presets.LimitMin.dxf ? least : Presets.LimitMin.dxf + m_addition;
        return Presets.Solve(Math.Max(lower, Math.Min(dxf, upper)), out dist, out fov);
    }
}
