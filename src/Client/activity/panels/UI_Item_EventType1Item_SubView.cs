namespace Client;

/// <summary>An exchange: what it costs and gives, and how often it can still be made.</summary>
public partial class UI_Item_EventType1Item_SubView
{
    private const int LeftText = 300133, VipText = 800143, EnoughText = 762118, ShortText = 762119;

    public void Refresh(ActivityBehaviorData offer, ActivityScheduleData schedule, Action exchange)
    {
        var row = Data.Get<ActivityConversionTypeDefine>(offer.Id);
        var price = row.conversionItem.ConvertAll(Amount.Parse);
        m_pl_before.Repeat(price.Count, (cell, index) => ShowPrice(cell, price[index]));

        // The copies of the price come last among their siblings.
        m_pl_arrow.Object.SetAsLastSibling();
        var goods = Proxy<RewardGroupProxy>().GetRewardDataByGroup(RewardOf(row)) ?? [];
        m_pl_after.Repeat(goods.Count, (cell, index) =>
        {
            cell.gameObject.SetAsLastSibling();
            cell.RefreshByGroup(goods[index], RewardSource.Counted);
        });

        var left = Math.Max(0, offer.Count - (schedule.Info.exchange.GetValueOrDefault(offer.Id)?.count ?? 0));
        m_lbl_times_LanguageText.Set(LeftText, left);
        m_lbl_title_LanguageText.text = offer.PlayerBehavior > 0 ? Text(VipText, offer.PlayerBehavior) : "";
        m_btn_exchange.SetEnabled(schedule.CanExchange(offer));
        m_btn_exchange.m_btn_languageButton_GameButton.OnOrder(exchange);
    }

    private static int RewardOf(ActivityConversionTypeDefine row) =>
        row.itemPackage != 0 ? row.itemPackage : Proxy<PlayerProxy>().GetCivilizationRewardGroup(row.civilizationRewardGroup);

    /// <summary>With how many the player has; red and grey where it is not enough.</summary>
    private static void ShowPrice(UI_Model_RewardGet_SubView cell, Amount price)
    {
        var held = Proxy<BagProxy>().GetItemNum(price.Id);
        cell.RefreshItem(Data.Get<ItemDefine>(price.Id), price.Count);
        cell.m_UI_Model_Item.m_lbl_count_LanguageText.Set(held < price.Count ? ShortText : EnoughText, held, price.Count);
        cell.m_UI_Model_Item.SetGray(held < price.Count);
    }
}
