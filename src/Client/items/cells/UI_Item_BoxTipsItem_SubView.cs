namespace Client;

/// <summary>A line in the list of what a chest holds.</summary>
public partial class UI_Item_BoxTipsItem_SubView
{
    public void Show(RewardGroupData reward, bool showAmount = true)
    {
        m_pl_item.Refresh(reward, addClickEvent: true);
        m_lbl_name_LanguageText.text = LanguageUtils.getTextFormat(reward.name);
        m_lbl_num_LanguageText.text = ClientUtils.FormatComma(reward.number);
        m_lbl_num_LanguageText.SetVisible(showAmount);
    }
}
