/*
 * Offers the materials that the config lists for production, and draws the smiths' queue with the
 * countdown of its first batch. Taps and cancellations only call the bag proxy; the queue is
 * redrawn by RefreshProducingItemInfo, on entering and when the window hears that production has
 * changed.
 */
namespace Client;

/// <summary>What the smiths can produce, and their queue of five.</summary>
internal sealed class ProductionPage(UI_Win_MaterialView window)
    : MaterialPage(window, window.m_sv_produc_ListView, window.m_pl_produc, window.m_pl_produc1)
{
    private const int QueueText = 182004, StopText = 182088;

    private UI_Item_BlacksmithQueue_SubView[] Slots =>
    [
        View.m_UI_BlacksmithQueue1, View.m_UI_BlacksmithQueue2, View.m_UI_BlacksmithQueue3, View.m_UI_BlacksmithQueue4,
        View.m_UI_BlacksmithQueue5,
    ];

    public override void Enter()
    {
        // The label is shared with the other pages, whose ShowGroups may have left it on; this
        // page does not call ShowGroups.
        View.m_lbl_empty_LanguageText.SetVisible(false);
        RefreshProducingItemInfo();
        ShowOffers(rewind: true);
    }

    /// <summary>
    /// Redraws the offers with their counts in the bag, and leaves the queue and its countdown
    /// alone.
    /// </summary>
    public override void Refresh() => ShowOffers(rewind: false);

    public void RefreshProducingItemInfo()
    {
        var queue = Proxy<PlayerProxy>().GetCurProduceItems();
        var batches = queue?.produceItems ?? [];
        foreach (var (index, slot) in Slots.Index())
        {
            // Slots beyond the last batch get item 0 and are drawn empty: with two batches, these
            // are the last three.
            var batch = batches.ElementAtOrDefault(index);
            slot.SetInfo((int)(batch?.itemId ?? 0), batch?.itemNum ?? 0, () => OnDelProduce(index));
        }

        var first = batches.Count > 0 ? Data.Find<ItemDefine>((int)batches[0].itemId) : null;
        View.m_lbl_product_LanguageText.text = first == null ? Text(QueueText) : ItemTips.NameOf(first);
        View.m_go_productEffect.SetVisible(first != null);
        View.m_pb_bar_GameSlider.SetVisible(first != null);
        // The queue may be null up to here; a first batch proves that it is not.
        if (first == null)
            return;

        View.m_go_productEffect.SetQuality(first.level);
        ProductionTime.Of(queue!).Run(View.m_pb_bar_GameSlider, View.m_lbl_time_LanguageText);
    }

    protected override void OnClick(EquipMaterialDefine material)
    {
        if (!Proxy<PlayerProxy>().IsMaterialProduceQueueFull())
            Bag.ProduceItem(material.itemID);
    }

    /// <summary>The queue counts from 1. Only its first batch has progress to lose.</summary>
    private static void OnDelProduce(int index)
    {
        if (index == 0)
            Alert.CreateAlert(StopText).SetLeftButton().SetRightButton(() => Bag.CancelProduceItem(1)).SetDestructive().Show();
        else
            Bag.CancelProduceItem(index + 1);
    }

    private void ShowOffers(bool rewind) =>
        List.Show(Data.Config.equipMaterialMake.Select(id => Data.Get<EquipMaterialDefine>(id)), null, rewind);
}
