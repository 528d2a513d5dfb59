using Engine.UI;

namespace Client;

/// <summary>Raises and lowers a bubble with the zoom, so that it stays clear of its building's roof, and makes it smaller from afar.</summary>
public sealed class LevelDetailCityHUD : LevelDetailBase
{
    /// <summary>In canvas units.</summary>
    public Curve m_offsetYCurve = Curve.Constant(0);
    public Curve m_scaleCurve = Curve.Constant(1);
    public RectTransform? m_moveTarget;

    private const int OutsideCity = 1;

    public override void UpdateLod()
    {
        if (GetCurrentLodLevel() == OutsideCity || m_moveTarget == null)
            return;

        m_moveTarget.AnchoredPosition = m_moveTarget.AnchoredPosition with { Y = m_offsetYCurve.Evaluate(LodDistance) };

        // The target's own scale belongs to the clips in which the bubble comes and goes.
        var scale = new Vector3(m_scaleCurve.Evaluate(LodDistance));
        foreach (var part in m_moveTarget.Object.ChildSpan)
            part.LocalScale = scale;
    }
}
