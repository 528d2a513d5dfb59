/*
 * Fills a cell with a reward and its amount. Activity points have a method of their own, because
 * they come as a currency and not as an entry of the reward group.
 */
namespace Client;

/// <summary>One reward of a task, and how much of it.</summary>
public partial class UI_Item_QuestReward_SubView
{
    private const int PointsText = 700032;

    private UI_Model_Item_SubView Cell => m_UI_Item_Bag.m_UI_Model_Item;

    public void Show(RewardGroupData reward)
    {
        Cell.Refresh(reward, addClickEvent: true);
        m_lbl_languageText_LanguageText.text = HotfixUtil.CurrencyFormatByLanguage(reward.number);
    }

    /// <summary>A daily task's activity points.</summary>
    public void ShowPoints(CurrencyDefine points, long amount)
    {
        Cell.Refresh(points);
        // The points get their own explanation, built at the click and placed at the icon.
        Cell.AddBtnListener(() =>
            HelpTip.CreateTip(Text(PointsText), m_img_icon.Object).SetStyle(HelpTipData.Style.arrowDown).SetOffset(24).Show());
        m_lbl_languageText_LanguageText.text = ClientUtils.FormatComma(amount);
    }
}
