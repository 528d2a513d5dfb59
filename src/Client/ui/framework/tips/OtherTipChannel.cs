namespace Client;

/// <summary>Tips made from the callers' own templates, one at a time, each for its own time.</summary>
internal sealed class OtherTipChannel : TipChannel
{
    private Tween? m_life;

    protected override bool IsBusy => m_life != null;

    protected override string TemplateOf(Tip tip) => tip.otherAssetData?.otherAssetName ?? "";

    protected override void Show(Tip tip, SceneObject template)
    {
        var data = tip.otherAssetData!;
        var go = tip.go = Instantiate(template);
        m_life = AfterReading(go, data.showTimer, () =>
        {
            End(go);
            m_life = null;
            ShowNext();
        });
        data.openCallback?.Invoke(go);
    }
}
