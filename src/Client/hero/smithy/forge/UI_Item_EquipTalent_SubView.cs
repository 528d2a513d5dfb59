/*
 * Fills one talent entry with the name and icon of its config row, and hands the talent's id to
 * the caller's action when a clickable entry is pressed.
 */
namespace Client;

/// <summary>A talent with which a piece can be forged.</summary>
public partial class UI_Item_EquipTalent_SubView
{
    public void SetInfo(int talentId, bool clickable, Action<int>? action = null)
    {
        var talent = Data.Get<HeroTalentTypeDefine>(talentId);
        m_lbl_name_LanguageText.Set(talent.l_talentID);
        ClientUtils.LoadSprite(m_img_talent_PolygonImage, talent.equipIcon);
        m_btn_btn_GameButton.Interactable = clickable;
        if (clickable)
            m_btn_btn_GameButton.OnClick(() => action?.Invoke(talentId));
    }
}
