/*
 * Draws a preset's number and selection mark in the colour of its slot; MarchPresetsPanel attaches
 * the tap.
 */
namespace Client;

/// <summary>The knob that loads a march preset with one tap.</summary>
public partial class UI_Item_Save_IndexView
{
    public void Show(SaveData preset)
    {
        // The colour comes from the slot's id, as in the list of slots, so knob and row match.
        var colour = (int)TroopSave.GetTroopSaveNumType(preset.id);
        ClientUtils.LoadSprite(m_img_Background_PolygonImage, $"ui_troops[btn_tro_1004_{colour}]");
        ClientUtils.LoadSprite(m_img_Checkmark_PolygonImage, $"ui_troops[btn_tro_1003_{colour}]");
        m_img_Checkmark_PolygonImage.SetVisible(preset.isSelect);
        m_lbl_saveid_LanguageText.text = $"{MarchPresetsPanel.NumberOf(preset.id)}";
    }
}
