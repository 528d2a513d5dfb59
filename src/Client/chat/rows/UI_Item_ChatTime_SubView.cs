/*
 * Shows a text, or nothing for null, on a plate as wide as the text plus Margin, but never wider
 * than the label plus Margin.
 */
namespace Client;

/// <summary>The time between two lines, or a notice.</summary>
public partial class UI_Item_ChatTime_SubView
{
    private const float Margin = 24;

    public void SetMsg(string? text)
    {
        var (label, plate) = (m_lbl_time_LanguageText, m_img_bg_PolygonImage.RectTransform);
        label.text = text ?? "";
        plate.Size = plate.Size with { X = Math.Min(label.PreferredWidth, label.RectTransform.Width) + Margin };
    }
}
