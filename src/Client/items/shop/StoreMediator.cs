/*
 * Runs the market's window. SwitchMenu takes a tab's goods from StoreProxy, and RefreshContent
 * draws them with the detail of the selected one; the price follows from that selection and the
 * number entered. OnBuy builds the request from both, has GemSpending ask about the gems, and
 * tells of the purchase through ShopNews when the server has accepted it.
 */
using Protomsg;

namespace Client;

/// <summary>The market: any number of its goods, for gems.</summary>
public sealed class StoreMediator(SceneObject go) : WindowMediator<StoreView>(go)
{
    /// <summary>The position that is selected in each tab.</summary>
    private readonly Dictionary<BagItemType, int> m_selectDic = [];

    private BagItemType m_currType;
    private List<StoreItemBaseData> m_goods = [];

    private UI_Item_ItemShelf_SubView Shelf => view.m_pl_mes;

    /// <summary>
    /// A tab where nothing has been tapped yet has no entry and gives 0, its first offer.
    /// </summary>
    private int SelectedIndex => m_selectDic.GetValueOrDefault(m_currType);

    /// <summary>
    /// Null if the tab has no goods at that position or the item is not in its table, so users of
    /// it must allow for that.
    /// </summary>
    private ItemDefine? Selected => Data.Find<ItemDefine>(m_goods.ElementAtOrDefault(SelectedIndex)?.ItemId ?? 0);

    /// <summary>
    /// The count is widened before it is multiplied: 50,000 items at 50,000 gems make
    /// 2,500,000,000, more than an int holds. With nothing selected the price is 0.
    /// </summary>
    private long Price => (long)Shelf.m_pl_input.Count * (Selected?.price_gem ?? 0);

    protected override void Listen()
    {
        On(CmdConstant.UpdateCurrency, ShowPrice);
        On(CmdConstant.ItemInfoChange, () =>
        {
            if (Selected is { } item)
                Shelf.ShowOwned(item);
        });
    }

    protected override void BindUIData()
    {
        Shelf.OpenOn(BagItemType.Resource, SwitchMenu);
        Shelf.m_pl_input.Changed += ShowPrice;
        SwitchMenu(BagItemType.Resource);
    }

    protected override void BindUIEvent()
    {
        view.m_bg.setCloseHandle(Close);
        view.m_btn_buy.OnOrder(OnBuy);
        OneOf([view.m_btn_buy.gameObject]);
    }

    private void ShowPrice() => view.m_btn_buy.ShowGems(Price);

    private void SwitchMenu(BagItemType tab)
    {
        var shelf = Proxy<StoreProxy>().GetNormalShopData().Find(group => group.IsGroupType((int)tab));
        // A tab without a shelf is logged and then shown empty.
        if (shelf == null)
            Log.Error($"目标商品类型在表中不存在{(int)tab}");
        (m_currType, m_goods) = (tab, shelf?.GetItems() ?? []);
        RefreshContent(rewind: true);
    }

    private void RefreshContent(bool rewind)
    {
        Shelf.ShowItems(m_goods.Count, RefreshItem, rewind);
        if (Selected is not { } item)
            return;

        Shelf.ShowDetail(item);
        // A change of tab or selection starts the number at 1 again, so that a large one is not
        // carried over to other goods.
        Shelf.m_pl_input.Show(1, UI_Item_CountInput_SubView.InputLimit);
    }

    private void RefreshItem(UI_Item_Bag_SubView cell, int index)
    {
        cell.m_UI_Model_Item.Refresh(Data.Find<ItemDefine>(m_goods[index].ItemId), isSelect: index == SelectedIndex);
        cell.m_UI_Model_Item.m_btn_animButton_GameButton.OnClick(() =>
        {
            AudioManager.Instance.PlaySound(AudioEvent.UIItemsChoose);
            m_selectDic[m_currType] = index;
            // Redraws the list, so that the mark also leaves the cell selected before, and keeps
            // the scroll position.
            RefreshContent(rewind: false);
        });
    }

    private void OnBuy()
    {
        if (Selected is not { } item)
            return;

        // Taken now, because the selection and the number can change while the player is asked or
        // the server answers. The question, the request and the message must all speak of the same
        // purchase.
        var (goods, count, price) = (m_goods[SelectedIndex], Shelf.m_pl_input.Count, Price);
        var request = new MsgCL2GSShopBuyItemRequest
        {
            Type = (uint)ShopType.KShopTypeNormal,
            Id = (uint)goods.ID,
            GroupId = (uint)goods.GroupType,
            Count = (uint)count,
        };
        if (ShowLeft(request))
            return;

        GemSpending.Ask(() => price, OneMore(request, () => Request<MsgGS2CLShopBuyItemReply>(request, reply =>
        {
            if (reply.ErrorCode != 0)
                return;

            // Whoever has entered a number has got it. A tap in haste must not buy as much again.
            if (count > 1)
                view.m_btn_buy.StandsFor = new object();
            Tell();
        }, missed: _ => Tell()), count));

        void Tell() => ShopNews.ShowBought(item, count, view.m_btn_buy.m_root_RectTransform);
    }
}
