namespace Client;

/// <summary>One of the goods that come with a mail.</summary>
public partial class UI_Model_MailGift_SubView
{
    public void Refresh(RewardGroupData reward)
    {
        m_UI_Model_Item.RefreshByGroup(reward, RewardSource.Counted);
        m_lbl_name_LanguageText.text = LanguageUtils.getTextFormat(reward.name);
    }
}
