namespace Client;

/// <summary>What the operators tell the whole kingdom.</summary>
public partial class UI_Item_ChatGMPlacard_SubView
{
    private const float AroundText = 68;

    /// <returns>The row's height.</returns>
    public float SetInfo(ChatMsg line)
    {
        var label = m_lbl_content_LanguageText;
        label.text = line.GetMsg() ?? "";
        label.RectTransform.Size = label.RectTransform.Size with { Y = label.PreferredHeight };
        return label.RectTransform.Height + AroundText;
    }
}
