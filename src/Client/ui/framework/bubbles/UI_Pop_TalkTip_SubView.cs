using Engine.UI;

namespace Client;

/// <summary>The speech bubble inside a dialogue window, which shows the arrow and the name plate that it needs.</summary>
public partial class UI_Pop_TalkTip_SubView
{
    private static readonly Vector2 s_margin = new(40, 20);

    public void SetLanguageId(int id) => m_lbl_text_LanguageText.Set(id);

    /// <summary>Fits the bubble around its text, which wraps at that width.</summary>
    public void UpdateBgSize(float maxWidth) => FitAround(m_lbl_text_LanguageText, m_img_bg_PolygonImage.RectTransform, maxWidth);

    internal static void FitAround(LanguageText label, RectTransform background, float maxWidth)
    {
        var width = Math.Min(MathF.Ceiling(label.PreferredWidth), maxWidth);
        label.RectTransform.Size = new Vector2(width, label.HeightFor(width));
        background.Size = label.RectTransform.Size + s_margin;
    }
}
