using Protomsg;

namespace Client;

/// <summary>What the two windows of resource items share: four tabs, rows that use or buy a pack, and the offer of a batch.</summary>
public abstract class ResourceWindowMediator<TView>(SceneObject go) : WindowMediator<TView>(go) where TView : GameView
{
    private const int ReceivedText = 128005;

    protected BatchOffer Batch { get; } = new(go);

    /// <summary>The index of the chosen tab in <see cref="ResourcePack.Currencies"/>.</summary>
    protected int Tab { get; set; }

    protected EnumCurrencyType Currency => ResourcePack.Currencies[Tab];

    protected abstract UI_Model_PageButton_Side_SubView[] Tabs { get; }

    protected abstract ListView List { get; }

    public override void WinClose()
    {
        Batch.Close();
        Proxy<BagProxy>().TellsRewards(this, isOpen: false);
    }

    protected override void Listen() => On([CmdConstant.UpdateCurrency, CmdConstant.ItemInfoChange], () => Refresh());

    protected override void BindUIData() => Choose(Tab);

    protected override void BindUIEvent()
    {
        List.onValueChanged = _ => Batch.CloseIfMoved();
        foreach (var (index, tab) in Tabs.Index())
            tab.m_btn_btn_GameButton.OnClick(() => Choose(index));
    }

    protected abstract void FillList(bool rewind);

    /// <summary>What the bubble offers for a row of which several are left; none closes it.</summary>
    protected abstract (string Caption, int Count)[] BatchesOf(ResourcePack pack);

    protected void FillRow(UI_Item_StandardUseItemView row, ResourcePack pack)
    {
        row.Show(pack.Item, pack.Content);
        row.Cell.ShowTopText(ClientUtils.FormatComma(pack.Value));
        if (pack.Owned == 0)
        {
            row.OfferPurchase(UI_Item_StandardUseItemView.BuyAndUseText, pack.Item.price_gem, () => Buy(pack, row.m_UI_Model_Yellow));
            return;
        }

        var button = row.m_UI_Model_Blue_big;
        row.OfferUse(PieceByPiece(pack.Item.item_id, () => Use(pack, 1, button)));
        if (pack.Item.item_id != Batch.ItemId)
            return;

        if (pack.Owned > 1 && BatchesOf(pack) is { Length: > 0 } batches)
            Batch.Show(button.gameObject, [.. batches.Select(batch => (batch.Caption, InTurn((pack.Item, batch.Count), () => UseBatch(pack, batch.Count, button))))]);
        else
            Batch.Close();
    }

    protected void Choose(int chosen)
    {
        Tab = chosen;
        Batch.Close();
        foreach (var (index, tab) in Tabs.Index())
        {
            tab.m_img_highLight_PolygonImage.SetVisible(index == chosen);
            tab.m_img_dark_PolygonImage.SetVisible(index != chosen);
        }

        Refresh(rewind: true);
    }

    private void Refresh(bool rewind = false)
    {
        // The notices of a last use can arrive while the window fades.
        if (view.info is { IsClosing: true })
            return;

        Proxy<BagProxy>().TellsRewards(this, isOpen: true);
        if (Proxy<BagProxy>().GetItemNum(Batch.ItemId) <= 1)
            Batch.Close();
        FillList(rewind);
    }

    private void Use(ResourcePack pack, int count, UI_SubView button)
    {
        var celebrate = Celebration(pack.Value * count, button);
        if (Request<MsgGS2CLItemUseReply>(() => pack.Use(count), reply => celebrate(reply.ErrorCode)))
            Batch.Follow(pack.Item.item_id);
    }

    private void UseBatch(ResourcePack pack, int count, UI_SubView button)
    {
        // Some may have been used by an order before this one.
        if (Math.Min(count, (int)Proxy<BagProxy>().GetItemNum(pack.Item.item_id)) is > 0 and var left)
            Use(pack, left, button);
    }

    private void Buy(ResourcePack pack, UI_SubView button)
    {
        var celebrate = Celebration(pack.Value, button);
        Batch.Close();
        GemSpending.Ask(() => pack.Item.price_gem, OneMore(pack.Item, () => Request<MsgGS2CLItemBuyAndUseReply>(
            () => Proxy<CurrencyProxy>().BuyAndUseCurrencyResources(pack.Item.item_id),
            reply => celebrate(reply.ErrorCode), missed: reply => celebrate(reply.ErrorCode))));
    }

    /// <summary>Notes tab and place at the tap: by the reply the row may show another item.</summary>
    private Action<int> Celebration(long amount, UI_SubView button)
    {
        var (currency, from) = (Currency, button.gameObject.Position);
        return errorCode =>
        {
            if (errorCode != 0)
                return;

            var name = Text(Proxy<CurrencyProxy>().GetNameidByType(currency));
            Tip.CreateTip(Text(ReceivedText, ClientUtils.FormatComma(amount), name)).Show();
            FindMediator<GlobalEffectMediator>()?.FlyUICurrency((int)currency, amount, from);
        };
    }
}
