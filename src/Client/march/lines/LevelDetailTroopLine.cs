namespace Client;

/// <summary>
/// Scales the markers of a march line by the zoom and keeps them on its ends. A line that becomes too small is switched off.
/// </summary>
public sealed class LevelDetailTroopLine : LevelDetailBase
{
    private const float SmallestScale = 0.1f;

    public bool IsExplore;
    public Curve m_scale_curve = Curve.Constant(1), m_scale_explore_curve = Curve.Constant(1);

    public override void UpdateLod()
    {
        if (Get<TroopLine>() is not { } line)
            return;

        var scale = (IsExplore ? m_scale_explore_curve : m_scale_curve).Evaluate(LodDistance);
        if (MathF.Abs(scale) < SmallestScale)
            Object.SetActive(false);
        else
            Object.LocalScale = new Vector3(scale);
        Object.Find("troop_line_mine_end(Clone)")?.Position = line.lineEndPos;
        Object.Find("troop_line_mine_start(Clone)")?.Position = line.lineStartPos;
    }
}
