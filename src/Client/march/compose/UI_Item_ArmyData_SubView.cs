/*
 * Shows the icon and percentage of an attribute, and keeps its definition so that a tap can name
 * it.
 */
namespace Client;

/// <summary>One bonus that the heroes give to a march. A tap names it.</summary>
public partial class UI_Item_ArmyData_SubView
{
    /// <summary>
    /// Null before Show, or when the attribute has no row; a tap then does nothing. The handler
    /// reads it at the tap, so it follows later calls of Show.
    /// </summary>
    public BuffTypeDefine? attrInfoDefine;

    private const int PercentText = 180357;

    public void Show(int attribute, float percent)
    {
        attrInfoDefine = Data.Find<BuffTypeDefine>(attribute);
        m_lbl_text_LanguageText.Set(PercentText, ClientUtils.FormatPercent((decimal)percent));
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, attrInfoDefine?.icon);
    }

    protected override void BindEvent() => m_btn_btn_GameButton.OnClick(() =>
    {
        if (attrInfoDefine != null)
            MarchTips.Over(HelpTip.CreateTip(LanguageUtils.getTextFormat(attrInfoDefine.title), m_img_icon_PolygonImage.Object));
    });
}
