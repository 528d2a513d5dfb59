namespace Client;

/// <summary>The title of a group of events.</summary>
public partial class UI_Item_EventDateListLine_SubView
{
    public void RefreshItem(ActivityItemData data) => m_lbl_name_LanguageText.text = data.Title;
}
