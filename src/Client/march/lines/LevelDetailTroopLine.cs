namespace Client;

/// <summary>
/// Scales a march line and its markers by the zoom, and keeps those on its ends. A line that becomes too small is switched off.
/// </summary>
public sealed class LevelDetailTroopLine : LevelDetailBase
{
    private const float SmallestScale = 0.1f;

    public bool IsExplore;
    public Curve m_scale_curve = Curve.Constant(1), m_scale_explore_curve = Curve.Constant(1);

    /// <summary>As the template has them.</summary>
    private (float Width, float TileLength)? m_band;

    public override void UpdateLod()
    {
        if (Get<TroopLine>() is not { } line)
            return;

        var scale = (IsExplore ? m_scale_explore_curve : m_scale_curve).Evaluate(LodDistance);
        if (MathF.Abs(scale) < SmallestScale)
            Object.SetActive(false);
        else
            Object.LocalScale = new Vector3(scale);
        if (Get<LineRenderer>() is { } band)
        {
            m_band ??= (band.Width, band.TileLength);
            (band.Width, band.TileLength) = (m_band.Value.Width * scale, m_band.Value.TileLength * scale);
        }

        Object.Find("troop_line_mine_end(Clone)")?.Position = line.lineEndPos;
        Object.Find("troop_line_mine_start(Clone)")?.Position = line.lineStartPos;
    }
}
