/*
 * Draws one feature of a chapter as a captioned icon, which the chapter's row fills with Refresh
 * and then greys or restores.
 */
using Engine.UI;

namespace Client;

/// <summary>What a chapter unlocks or improves; a tap explains it.</summary>
public partial class UI_Model_MonumentItem_SubView
{
    private const int UnlocksText = 183005, ImprovesText = 183006, Improves = 1;

    public void Refresh(int desc, int flag, string image)
    {
        // Only flag 1 gives the wording for an improvement; other values count as unlocking.
        m_lbl_name_LanguageText.Set(flag == Improves ? ImprovesText : UnlocksText);
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, image);
        m_btn_animButton_GameButton.OnClick(() =>
            ItemTips.Show(Text(desc), m_btn_animButton_GameButton, m_img_icon_PolygonImage.Object.Rect()!.Height / 4));
    }

    /// <summary>
    /// False matters too: a cell that is filled again may still be grey.
    /// </summary>
    public void SetGray(bool isGray)
    {
        var greying = gameObject.GetOrAdd<MakeChildrenGray>();
        if (isGray)
            greying.Gray();
        else
            greying.Normal();
    }
}
