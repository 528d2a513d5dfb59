namespace Client;

/// <summary>The tip in the middle of the screen. The newest takes the place of the shown one at once.</summary>
internal sealed class MiddleTipChannel : TipChannel
{
    private SceneObject? m_showing;
    private Tween? m_life;

    public override void Clear()
    {
        base.Clear();
        RemoveShowing();
    }

    protected override string TemplateOf(Tip tip) => RS.Tip_Mid;

    protected override void Show(Tip tip, SceneObject template)
    {
        RemoveShowing();
        m_showing = tip.go = Instantiate(template);
        m_life = AfterReading(m_showing, SecondsToRead(FillPlate(m_showing, tip.text)), () => End(m_showing));
    }

    private void RemoveShowing()
    {
        m_life?.Kill();
        m_showing?.Destroy();
    }
}
