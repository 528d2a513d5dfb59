/*
 * Fills a bar from a fraction or from held and needed amounts, and picks its colour.
 */
namespace Client;

/// <summary>A bar with an icon, which turns green when it is full.</summary>
public partial class UI_Item_PBInTech_SubView
{
    private const string Short = "ui_common[bar_orange]", Full = "ui_common[bar_green]";

    public void SetBarValueWithColorChange(float fraction)
    {
        m_pb_rogressBar_GameSlider.Value = fraction;
        ClientUtils.LoadSprite(m_img_Fill_PolygonImage, fraction < 1 ? Short : Full);
    }

    public void Show(string icon, long held, long needed)
    {
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, icon);
        m_lbl_time_LanguageText.text = $"{ClientUtils.FormatComma(held)}/{ClientUtils.FormatComma(needed)}";
        // Rounding could make 99,999,999 of 100,000,000 a full 1, so an unmet need is capped just
        // below it. A need of 0 counts as full without dividing.
        SetBarValueWithColorChange(held >= needed ? 1 : MathF.Min((float)held / needed, MathF.BitDecrement(1)));
    }
}
