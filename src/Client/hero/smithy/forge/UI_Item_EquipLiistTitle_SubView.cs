namespace Client;

/// <summary>The name of a set, above its pieces.</summary>
public partial class UI_Item_EquipLiistTitle_SubView
{
    public void SetText(string text) => m_lbl_title_LanguageText.text = text;
}
