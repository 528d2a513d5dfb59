/*
 * Writes the line and picks its colour; whether enough pieces are worn is decided by the caller.
 */
namespace Client;

/// <summary>One bonus of a set of equipment.</summary>
public partial class UI_Item_EquipComposeAtt_SubView
{
    private static readonly Color s_active = ClientUtils.HexRGBToColor("9be564"), s_inactive = ClientUtils.HexRGBToColor("cccccc");

    public void SetText(string text, bool active)
    {
        m_UI_Item_EquipComposeAtt_LanguageText.text = text;
        m_UI_Item_EquipComposeAtt_LanguageText.Color = active ? s_active : s_inactive;
    }
}
