/*
 * Shows one tab of the bag as a shelf of cells with the details of the selected item, and runs
 * what the operate button orders. ReadItems fills m_items from the bag, m_selectItemIndex points
 * into that list, and RefreshContent draws both, so a new list needs its index set before it is
 * drawn. Item notices come in through DisReconnect, which finds the selected item again.
 * BtnOperate hands a tap to an ItemOperation, which is given Use, TradeMap and Close to call.
 */
using Protomsg;

namespace Client;

/// <summary>The bag: the player's items by tab. Looking at them clears their red dots.</summary>
public sealed class BagMediator(SceneObject go) : WindowMediator<BagView>(go)
{
    private const int BagGuide = 3;
    private const int UsedInNumbers = 2;
    private const int SpeedUpUseText = 1929020;

    private BagItemType m_currType;
    private List<ItemDefine> m_items = [];
    private int m_selectItemIndex;

    /// <summary>The item for which the count has been entered.</summary>
    private int m_countedItem;

    private static BagProxy Bag => Proxy<BagProxy>();

    private UI_Item_ItemShelf_SubView Shelf => view.m_pl_mes;

    /// <summary>
    /// Null for an empty tab or an index past the end, where the plain indexer would throw.
    /// </summary>
    private ItemDefine? Selected => m_items.ElementAtOrDefault(m_selectItemIndex);

    public override void OnRemove()
    {
        base.OnRemove();
        // The proxy may be gone before the window is, hence FindProxy and the null check in place
        // of Bag.
        FindProxy<BagProxy>()?.ClearAllReddotRecord();
    }

    /// <summary>Takes the tab's items from the bag again. The selection follows its item, or goes to the first.</summary>
    public void DisReconnect()
    {
        // Taken before ReadItems replaces the list, since the old index may point to another item
        // afterwards. If the item is gone, IndexOf gives -1, which Max turns into 0.
        var selected = Selected;
        ReadItems(isNew: false);
        m_selectItemIndex = selected == null ? 0 : Math.Max(0, m_items.IndexOf(selected));
        RefreshContent(rewind: false);
    }

    protected override void Listen()
    {
        On(CmdConstant.ItemInfoChange, item =>
        {
            // Changes in other tabs need no redraw, because SwitchMenu reads a tab afresh when it
            // is opened.
            if (Bag.GetItemTypeById(item.ItemID) == (int)m_currType)
                DisReconnect();
        });
        On<MsgGS2CLAllItemNotice>(_ => DisReconnect());
        On(CmdConstant.ItemReddotChange, UpdatePageMenuReddot);
        On(CmdConstant.VipLevelUP, () =>
        {
            UI.s_VipUpGrade.Show();
            // The currencies and the close button stay hidden while the VIP window is up;
            // VipUpGradeViewClose brings them back.
            ShowResAndCloseUI(false);
        });
        On(CmdConstant.VipUpGradeViewClose, () => ShowResAndCloseUI(true));
    }

    protected override void BindUIData()
    {
        var param = OpenData(new BagParam());
        // A PageType that is no tab, such as 0 or 9, opens the resources.
        m_currType = Enum.IsDefined((BagItemType)param.PageType) ? (BagItemType)param.PageType : BagItemType.Resource;
        ReadItems(isNew: true);
        // Searches the list as ReadItems has arranged it, so it has to follow that call and come
        // before the first drawing.
        m_selectItemIndex = param.FindIn(m_items);
        Shelf.OpenOn(m_currType, SwitchMenu);
        RefreshContent(rewind: true);
        UpdatePageMenuReddot();
        // The shelf scrolls by rows: with 4 columns, item 9 would be in row 2, counted from 0. The
        // shelf must have been filled before it can jump there.
        if (m_selectItemIndex > 0)
            Shelf.m_sv_list_view_ListView.JumpTo(m_selectItemIndex / UI_Item_ItemShelf_SubView.Columns);
        After(0, () => Notify(CmdConstant.FuncGuideTrigger, BagGuide));
    }

    protected override void BindUIEvent()
    {
        view.m_bg.setCloseHandle(Close);
        view.m_btn_operate.OnOrder(BtnOperate);
    }

    private static List<ItemDefine> ItemsOf(BagItemType tab)
    {
        var (bag, items) = (Bag, new List<ItemDefine>());
        foreach (var held in bag.Items.Values.Where(held => held.ItemNum > 0 && bag.GetItemTypeById(held.ItemID) == (int)tab))
        {
            if (Data.Find<ItemDefine>(held.ItemID) is { } item)
                items.Add(item);
            else
                Log.Warning($"not find itemId:{held.ItemID}");
        }

        // The id settles equal priorities. Sort does not keep the order of equals, so without it
        // cells could change places at a refresh. Priority 1 with id 20 comes before priority 2
        // with id 10.
        items.Sort((a, b) => (a.priority, a.item_id).CompareTo((b.priority, b.item_id)));
        return items;
    }

    /// <summary>What is used up stays selected as long as the pointer rests on the shelf or its button: the next tap must not use another.</summary>
    private void ReadItems(bool isNew) => m_items = Shelf.gameObject.GetOrAdd<SteadyRows>().Arrange(
        ItemsOf(m_currType), item => (item.item_id, null), DisReconnect, isNew);

    private void ShowResAndCloseUI(bool isShown)
    {
        view.m_UI_Item_PlayerResources.SetVisible(isShown);
        view.m_bg.SetCloseVisible(isShown);
    }

    private void SwitchMenu(BagItemType tab)
    {
        // Must run while m_currType is still the tab being left; after the next line it would
        // clear the marks of the new one before they are seen.
        Bag.ClearReddotRecordByType((int)m_currType);
        (m_currType, m_selectItemIndex) = (tab, 0);
        ReadItems(isNew: true);
        RefreshContent(rewind: true);
    }

    private void RefreshContent(bool rewind)
    {
        // The details come first because showing them clears the item's red dot, which FillCell
        // then reads for the cell.
        if (Selected is { } item)
            RefreshItemDetail(item);
        Shelf.ShowItems(m_items.Count, FillCell, rewind);
    }

    private void FillCell(UI_Item_Bag_SubView cell, int index)
    {
        var item = m_items[index];
        var held = Bag.GetItemNum(item.item_id);
        cell.m_UI_Model_Item.Refresh(item, held, isSelect: index == m_selectItemIndex);
        // ItemsOf leaves out what has run out, so a count of 0 means that SteadyRows has kept a
        // used-up item in its place.
        cell.m_UI_Model_Item.SetGray(held == 0);
        cell.m_pl_new.SetVisible(Bag.IsShowReddot(item.item_id));
        // The captured index fits only the current m_items, so each change of the list must be
        // followed by a refill of the shelf, as RefreshContent does.
        cell.m_UI_Model_Item.m_btn_animButton_GameButton.OnClick(() => ClickItem(index));
    }

    private void ClickItem(int index)
    {
        AudioManager.Instance.PlaySound(AudioEvent.UIItemsChoose);
        m_selectItemIndex = index;
        RefreshContent(rewind: false);
    }

    private void RefreshItemDetail(ItemDefine item)
    {
        Bag.ClearReddotRecordByIndex(item.item_id, item.item_id);
        Shelf.ShowDetail(item);
        if (item.type == (int)ItemType.KItemTypeSpeedUp)
            Shelf.m_lbl_detail_LanguageText.text += $"\n{Text(SpeedUpUseText)}";
        // Only the Equip group is looked up as a piece. When one is found, its attributes take the
        // place of the general description.
        var piece = item.typeGroup == (int)EquipItemType.Equip ? Bag.GetEquipItemInfo(item.item_id) : null;
        Shelf.m_pl_about.SetVisible(piece == null);
        view.m_sv_equip.SetVisible(piece != null);
        if (piece != null)
            view.m_UI_Item_EquipAtt.SetEquipItemInfo(piece);

        var isBatch = item.is_use == UsedInNumbers;
        Shelf.m_pl_input.SetVisible(isBatch);
        // A redraw keeps the entered count only for the same item: after 5 is entered for one
        // item, a notice about it leaves the 5, while choosing another starts at 1. The comparison
        // needs the previous m_countedItem, so that is set afterwards.
        Shelf.m_pl_input.Show(isBatch && item.item_id == m_countedItem ? Shelf.m_pl_input.Count : 1, Bag.GetItemNum(item.item_id));
        m_countedItem = item.item_id;
        // The field is the text id of the button's label, and 0 marks an item that cannot be
        // operated from here. A used-up item keeps its button, but disabled.
        view.m_btn_operate.SetVisible(item.l_buttonDes > 0);
        view.m_btn_operate.Enable(Bag.GetItemNum(item.item_id) > 0);
        if (item.l_buttonDes > 0)
            view.m_btn_operate.m_lbl_Text_LanguageText.Set(item.l_buttonDes);
    }

    private void UpdatePageMenuReddot()
    {
        foreach (var (index, tab) in Shelf.Tabs.Index())
        {
            // The shelf counts its tabs from 0 and BagItemType from 1, so tab 0 asks for Resource.
            var count = Bag.GetBagReddotNumByType(index + 1);
            tab.m_img_redpoint_PolygonImage.SetVisible(count > 0);
            tab.m_lbl_num_LanguageText.text = UIHelper.NumerBeyondFormat(count);
        }
    }

    /// <summary>
    /// Of single pieces each tap uses one, also over a slow line, and is worked out when those before it are done. A number is used once: who
    /// has entered it means to keep the rest. A double tap is one.
    /// </summary>
    private void BtnOperate()
    {
        if (Selected is not { } item)
            return;

        // Read once, so that the operation and the key below hold the same number even if the
        // field changes while the tap waits.
        var count = Shelf.m_pl_input.Count;
        var operation = new ItemOperation(item, count, Use, TradeMap, Close);
        // The key for a number includes the count, so 5 and then 6 of one item are different
        // orders; single pieces are told apart by item alone.
        Tap.Once(count > 1 ? InTurn((item.item_id, count), operation.Run) : PieceByPiece(item.item_id, operation.Run));
    }

    private void Use(int itemId, long count)
    {
        // Orders before this one may have used up items in the meantime. With 3 left, an order for
        // 5 is dropped as a whole and not cut down to 3.
        if (count > Bag.GetItemNum(itemId))
        {
            RequestLock.TellOfDropped();
            return;
        }

        Request<MsgGS2CLItemUseReply>(() => Bag.UseItem(itemId, count), reply =>
        {
            // The next tap is for the rest.
            if (count > 1)
                view.m_btn_operate.StandsFor = new object();
            // Each counted item gives data1[0] of the currency in subType, so 3 packs of 100 let
            // 300 fly from the button. Such a row therefore needs at least one entry in data1.
            if (reply.ErrorCode == 0 && Data.Find<ItemDefine>(itemId) is { } item && Bag.IsCounted(item))
                Global<GlobalEffectMediator>().FlyUICurrency(item.subType, item.data1[0] * count, view.m_btn_operate.gameObject.Position);
        });
    }

    /// <summary>
    /// Needs no handler of its own, since ItemMsgGlobalMediator listens for the same reply and
    /// shows the reward.
    /// </summary>
    private void TradeMap(int itemId) =>
        Request<MsgCL2GSExchangeClearFogItemReply>(() => Send(new MsgCL2GSExchangeClearFogItemRequest { Id = (uint)itemId }));
}
