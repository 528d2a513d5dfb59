/*
 * Fills a list with one line for each reward, showing its name, amount and icon. List hands each
 * reward to RefreshUI and asks for the list to be rewound.
 */
namespace Client;

/// <summary>A line in the list of what a pack holds.</summary>
public partial class UI_Item_ChargeItemListItem_SubView
{
    public static void List(ListView list, List<RewardGroupData> rewards) =>
        list.Fill<UI_Item_ChargeItemListItem_SubView, RewardGroupData>(rewards, (line, reward) => line.RefreshUI(reward), rewind: true);

    public void RefreshUI(RewardGroupData reward)
    {
        m_lbl_name_LanguageText.text = LanguageUtils.getTextFormat(reward.name);
        m_lbl_num_LanguageText.text = ClientUtils.FormatComma(reward.number);
        // The widget is given the scale that its own object already has, before it draws the
        // reward.
        m_UI_Model_RewardGet.SetScale(m_UI_Model_RewardGet.gameObject.LocalScale.X);
        m_UI_Model_RewardGet.RefreshByGroup(reward, RewardSource.Bare);
    }
}
