/*
 * Fills a small panel with a supply card's gems, its number of days and its list of rewards, one
 * per line. SetInfo also opens the panel, and its button merely hides it, so the same panel serves
 * card after card.
 */
namespace Client;

/// <summary>What a supply card gives at once, and what each day.</summary>
public partial class UI_Item_ChargeCitySupplyPop_SubView
{
    private const int DaysText = 800139;

    public void SetInfo(RechargeSupplyDefine row)
    {
        gameObject.SetActive(true);
        m_lbl_curnum_LanguageText.text = ClientUtils.FormatComma(row.give_gem);
        m_lbl_getdec_LanguageText.Set(DaysText, row.continue_days);
        var rewards = Proxy<RewardGroupProxy>().GetRewardDataByGroup(row.item_package) ?? [];
        m_lbl_name_LanguageText.text = string.Join('\n', rewards.Select(each => $"{LanguageUtils.getTextFormat(each.name)} ×{each.number}"));
        m_UI_Model_Item.SetVisible(rewards.Count > 0);
        // Only the first reward gets an icon; the text above names them all.
        if (rewards is [var first, ..])
            m_UI_Model_Item.RefreshByGroup(first, RewardSource.Counted);
    }

    protected override void BindEvent() => m_btn_closeButton_GameButton.OnClick(() => gameObject.SetActive(false));
}
