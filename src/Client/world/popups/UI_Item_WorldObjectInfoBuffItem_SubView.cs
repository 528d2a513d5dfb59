/*
 * Shows one bonus as text and picture, preferring tagIcon and falling back on icon when that is
 * empty; a null row leaves the previous content in place.
 */
namespace Client;

/// <summary>A bonus that holding a place gives.</summary>
public partial class UI_Item_WorldObjectInfoBuffItem_SubView
{
    public void RefreshBuff(NormalStatusDefine? normalStatus)
    {
        if (normalStatus == null)
            return;

        m_lbl_buffDesc_LanguageText.text = LanguageUtils.getTextFormat(normalStatus.introduction);
        ClientUtils.LoadSprite(m_img_buff_PolygonImage, normalStatus.tagIcon is "" ? normalStatus.icon : normalStatus.tagIcon);
    }
}
