/*
 * Draws a slot either as empty, with its number and background, or as a preset with heroes, name
 * and soldiers. MarchPresetsPanel fills the rows and attaches the taps.
 */
namespace Client;

/// <summary>One slot of the march presets, in the slot's colour.</summary>
public partial class UITroopsSaveItemView
{
    public void Show(int slot, SaveData? preset)
    {
        var colour = (int)TroopSave.GetTroopSaveNumType(slot);
        m_lbl_id_LanguageText.text = $"{MarchPresetsPanel.NumberOf(slot)}";
        // Set on each call, before the early return, so a row that showed a preset before turns
        // properly into an empty one.
        m_pl_def.SetVisible(preset == null);
        m_btn_save_GameButton.SetVisible(preset != null);
        m_btn_delete_GameButton.SetVisible(preset?.isDelete == true);
        ClientUtils.LoadSprite(preset == null ? m_pl_def_img_bg_PolygonImage : m_img_bg_PolygonImage, $"ui_troops[pl_tro_1007_{colour}]");
        if (preset == null)
            return;

        // Either hero may be missing. The head is then hidden with level 0, and without a captain
        // the name is empty.
        var (captain, deputy) = (Proxy<HeroProxy>().GetHeroByID(preset.heroId), Proxy<HeroProxy>().GetHeroByID(preset.viceId));
        ClientUtils.LoadSprite(m_img_light_PolygonImage, $"ui_troops[pl_tro_1006_{colour}]");
        m_img_light_PolygonImage.SetVisible(preset.isSelect);
        m_UI_Model_CaptainHeadMain.SetVisible(captain != null);
        m_UI_Model_CaptainHeadMain.SetHero(captain, captain?.level ?? 0);
        m_UI_Model_CaptainHeadSub.SetVisible(deputy != null);
        m_UI_Model_CaptainHeadSub.SetHero(deputy, deputy?.level ?? 0);
        m_lbl_name_LanguageText.text = captain == null ? "" : Text(captain.config.l_nameID);
        m_lbl_num_LanguageText.text = ClientUtils.FormatComma(preset.soldierNum);
    }
}
