namespace Client;

/// <summary>The name of a group of materials.</summary>
public partial class UI_Item_MaterialTitle_SubView
{
    public void SetTitle(string title) => m_lbl_typeTitle_LanguageText.text = title;
}
