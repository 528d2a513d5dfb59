/*
 * Fills one row from values that the caller has worked out, and leaves to the caller's action what
 * a click on the jump button does.
 */
namespace Client;

/// <summary>A technology that another one needs first.</summary>
public partial class ResearchPreItemView
{
    private const int LevelText = 180306;

    public void Show(string name, int level, string icon, Action jump)
    {
        m_lbl_name_LanguageText.text = name;
        m_lbl_lv_LanguageText.Set(LevelText, level);
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, icon);
        m_btn_jump.m_btn_languageButton_GameButton.OnClick(jump);
    }
}
