/*
 * Fills the cell from a reward record, choosing the drawing by which kind of data the record
 * carries. RefreshByGroup draws in the style of the source type and always sets a tap that shows
 * the reward's tip. The Refresh overload draws only the picture and leaves taps off unless
 * AddClickEvent turns them on.
 */
namespace Client;

// The cell of a reward record.
public partial class UI_Model_Item_SubView : IRewardCell
{
    private const float CloseTipOffset = 10;

    /// <param name="reward">A currency, items, soldiers or an alliance's gift.</param>
    /// <param name="sourceType">A value of <see cref="RewardSource"/>.</param>
    public void RefreshByGroup(RewardGroupData reward, int sourceType)
    {
        (ItemData1, ItemData2) = (sourceType, reward);
        var count = sourceType == RewardSource.Counted ? reward.number : 0;
        var isBare = sourceType == RewardSource.Bare;
        // The first match wins, so each bare case must precede the framed case of its kind. Items
        // have no bare case and keep their frame.
        switch (reward)
        {
            case { ItemData: { } item }:
                Refresh(item.itemDefine, count);
                break;
            case { SoldierData: { } soldiers } when isBare:
                Draw(null, soldiers.icon);
                break;
            case { SoldierData.armsDefine: { } troop }:
                Refresh(troop, count);
                break;
            case { CurrencyData: { } currency } when isBare:
                Draw(null, currency.iconID);
                break;
            case { CurrencyData.currencyDefine: { } currency }:
                Refresh(currency, count);
                break;
            case { AllianceGiftData: { } gift }:
                Draw(null, gift.iconImg, isBare ? "" : ItemTips.CountText(count));
                break;
            default:
                ItemTips.LogUnknownKind();
                break;
        }

        // An icon 100 high gives an offset of 25, a framed cell a fixed 10.
        var offset = sourceType == RewardSource.Framed ? CloseTipOffset : IconHeight / 4;
        OnTap(() => ItemTips.Show(ItemTips.Of(reward), m_img_icon_PolygonImage, offset));
    }

    /// <summary>The picture alone, for a row that names and counts the reward beside it.</summary>
    public void Refresh(RewardGroupData reward, bool addClickEvent)
    {
        // The first picture found is used. Only an item has a quality, so the others are drawn
        // without a frame.
        if ((reward.ItemData?.itemIcon ?? reward.SoldierData?.icon ?? reward.CurrencyData?.iconID ?? reward.HeroData?.iconImg) is { } icon)
        {
            Draw(reward.ItemData?.quality, icon);
        }
        else
        {
            ItemTips.LogUnknownKind();
            ShowTopText(null);
        }

        // Drawing leaves the button alone, so a reused cell would keep its earlier tap;
        // AddClickEvent enables it again for soldiers and items.
        m_btn_animButton_GameButton.Enabled = false;
        if (addClickEvent)
            AddClickEvent(reward);
    }

    /// <summary>A tap names soldiers and items; a currency takes no taps.</summary>
    public void AddClickEvent(RewardGroupData reward)
    {
        if (reward.SoldierData != null || reward.ItemData != null)
            OnTap(() => ItemTips.Show(LanguageUtils.getTextFormat(reward.name), m_img_icon_PolygonImage, IconHeight / 4));
        else if (reward.CurrencyData != null)
            m_btn_animButton_GameButton.Enabled = false;
    }
}
