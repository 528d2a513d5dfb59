namespace Client;

/// <summary>Builds and shows a speech bubble that closes by itself.</summary>
public sealed class TalkTip
{
    private readonly TalkTipData m_data = new();

    public static TalkTip CreateTip(string? tip, SceneObject trans, bool parentIsUI = true, bool isHeroDialog = false) =>
        CreateTip(tip, trans.Position, parentIsUI, isHeroDialog);

    /// <summary>Where <paramref name="parentIsUI"/> is false, x and y are a point on the screen.</summary>
    public static TalkTip CreateTip(string? tip, Vector3 pos, bool parentIsUI = true, bool isHeroDialog = false) =>
        new() { m_data = { tipStr = tip, isHeroDialog = isHeroDialog, position = BubbleSpace.Of(pos, parentIsUI) } };

    public TalkTip SetStyle(TalkTipData.Style style) => With(() => m_data.style = style);

    public TalkTip SetOffset(float offset) => With(() => m_data.offset = offset);

    public TalkTip SetWidth(float width) => With(() => m_data.width = width);

    public TalkTip SetCloseTime(float time) => With(() => m_data.time = time);

    public TalkTip Show()
    {
        UI.s_talkTip.Close();
        CoreUtils.uiManager.ShowUI(UI.s_talkTip, null, m_data);
        return this;
    }

    private TalkTip With(Action change)
    {
        change();
        return this;
    }
}
