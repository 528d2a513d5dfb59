namespace Client;

/// <summary>The tip that names where the player is. A new one rewrites the shown one and starts its life anew.</summary>
internal sealed class CityTipChannel : TipChannel
{
    private SceneObject? _showing;
    private Tween? _life;

    protected override string TemplateOf(Tip tip) => RS.Tip_City;

    protected override void Show(Tip tip, SceneObject template)
    {
        if (CoreUtils.uiManager.ExistUI(UI.s_Loading))
            return;

        _showing = tip.go = _showing.OrNull() ?? Instantiate(template);
        _life?.Kill();
        _life = After(Tip.QuickShowTime, () =>
        {
            End(_showing);
            _showing = null;
        });
        FillPlate(_showing, tip.text);
    }
}
