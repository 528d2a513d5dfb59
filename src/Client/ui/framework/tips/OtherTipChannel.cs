namespace Client;

/// <summary>Tips made from the callers' own templates, one at a time, each for its own time.</summary>
internal sealed class OtherTipChannel : TipChannel
{
    private Tween? _life;

    protected override bool IsBusy => _life != null;

    protected override string TemplateOf(Tip tip) => tip.otherAssetData?.otherAssetName ?? "";

    protected override void Show(Tip tip, SceneObject template)
    {
        var data = tip.otherAssetData!;
        var go = tip.go = Instantiate(template);
        _life = After(data.showTimer, () =>
        {
            End(go);
            _life = null;
            ShowNext();
        });
        data.openCallback?.Invoke(go);
    }
}
