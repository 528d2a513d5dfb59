namespace Client;

/// <summary>The line on the ground that shows the way of one march.</summary>
public sealed class TroopLine : Component
{
    private const float FadeSeconds = 0.5f;

    /// <summary>In the world. The markers of its ends are kept there.</summary>
    public Vector3 lineStartPos, lineEndPos;

    private Color m_color = new(1, 0, 0, 1);
    private float m_fadeLeft;
    private bool m_isVanishing;

    public void SetColor(Color color) => Show(m_color = color);

    /// <param name="fadeIn">True makes it sink into the ground; false makes it appear.</param>
    public void Fade(bool fadeIn)
    {
        (m_isVanishing, m_fadeLeft) = (fadeIn, FadeSeconds);
        ShowFade();
    }

    protected override void OnUpdate()
    {
        if (m_fadeLeft <= 0)
            return;

        m_fadeLeft = MathF.Max(0, m_fadeLeft - Time.Delta);
        ShowFade();
    }

    protected override void OnRunningChanged()
    {
        if (Object.IsParked)
            m_fadeLeft = 0;
    }

    private void ShowFade() => Show(m_color.WithAlpha(m_isVanishing ? m_fadeLeft / FadeSeconds : 1 - (m_fadeLeft / FadeSeconds)));

    private void Show(Color color)
    {
        if (Get<LineRenderer>() is { } line)
            line.StartColor = line.EndColor = color;
    }
}
