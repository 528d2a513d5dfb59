namespace Client;

/// <summary>The tip in the middle of the screen. The newest takes the place of the shown one at once.</summary>
internal sealed class MiddleTipChannel : TipChannel
{
    private SceneObject? _showing;
    private Tween? _life;

    public override void Clear()
    {
        base.Clear();
        RemoveShowing();
    }

    protected override string TemplateOf(Tip tip) => RS.Tip_Mid;

    protected override void Show(Tip tip, SceneObject template)
    {
        RemoveShowing();
        _showing = tip.go = Instantiate(template);
        _life = After(Tip.QuickShowTime, () => End(_showing));
        FillPlate(_showing, tip.text);
    }

    private void RemoveShowing()
    {
        _life?.Kill();
        _showing?.Destroy();
    }
}
