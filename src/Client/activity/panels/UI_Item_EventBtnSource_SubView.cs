/*
 * Shows one source of score by its row and opens a help tip on a tap. The last tip is kept so that
 * CloseTip can close it from outside.
 */
namespace Client;

/// <summary>A way to score in the trial. A tap tells more.</summary>
public partial class UI_Item_EventBtnSource_SubView
{
    private HelpTip? m_helpTip;

    public void Refresh(int id)
    {
        if (Data.Find<ActivityInfernalDefine>(id) is not { } source)
            return;

        m_lbl_source_LanguageText.Set(source.desID);
        ClientUtils.LoadSprite(m_img_source_PolygonImage, source.icon);
        m_img_sourcefra_PolygonImage.Color = Color.Parse(source.color);
        // Half the root's width shifts the tip sideways from the item's origin.
        m_UI_Item_EventBtnSource_GameButton.OnClick(() => m_helpTip = HelpTip.CreateTip(Text(source.tipsID), gameObject)
            .SetAutoFilter(true).SetOffset(m_root_RectTransform.Width / 2).Show());
    }

    public void CloseTip()
    {
        m_helpTip?.Close();
        m_helpTip = null;
    }
}
