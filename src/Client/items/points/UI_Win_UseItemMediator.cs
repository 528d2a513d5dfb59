/*
 * Lists the items that raise one kind of points and carries out the use, purchase or claim that a
 * row offers. InitData must set m_viewData before anything reads Meter, which the rest of the
 * window relies on. FillRow chooses what a row offers, and its handlers check for waste or price
 * before they send a request. A successful use or claim ends in OnUseItemSuccess, which closes the
 * window or fills the list again, while the events in Listen redraw both bar and list.
 */
using Protomsg;

namespace Client;

/// <summary>Raises the action points or the VIP points with items, with gems, or with the day's free rations.</summary>
public sealed class UI_Win_UseItemMediator(SceneObject go) : WindowMediator<UI_Win_UseItemView>(go)
{
    private const int VipTitle = 800030, ActionTitle = 300061, HighestLevelText = 800026, ReceivedText = 128005;
    private const int RationsName = 100721, RationsDescription = 100722, RationsLeftText = 100723, ClaimText = 100724, ClaimedText = 100725;
    private const int NoRoomText = 100719;

    private UseItemViewData m_viewData = null!;

    /// <summary>The item that was used last, whose row offers to fill the meter.</summary>
    private int m_nCurQuickUseItemID;

    /// <summary>
    /// Built anew at each read, so a handler that runs long after its row was filled still sees the
    /// current points.
    /// </summary>
    private PointMeter Meter => PointMeter.Of(m_viewData.ItemType);

    public void ShowResAndCloseUI(bool isShown) => view.m_UI_Item_PlayerResources.SetVisible(isShown);

    /// <summary>
    /// Undoes what InitData asked of the bag, and gives the VIP window its resources bar back if
    /// that window exists.
    /// </summary>
    public override void WinClose()
    {
        Proxy<BagProxy>().TellsRewards(this, isOpen: false);
        FindMediator<UI_Win_VipMediator>()?.ShowResAndCloseUI(true);
    }

    protected override void Listen()
    {
        On([CmdConstant.ActionPowerChanged, CmdConstant.ActionPowerInfoChanged, CmdConstant.VipPointChange, CmdConstant.ItemInfoChange,
            CmdConstant.UpdateCurrency], Refresh);
        On(CmdConstant.VipLevelUP, OnVipLevelUp);
        On(CmdConstant.VipUpGradeViewClose, () => ShowResAndCloseUI(true));
    }

    protected override void InitData()
    {
        m_viewData = OpenData(new UseItemViewData());
        Proxy<BagProxy>().TellsRewards(this, isOpen: true);
    }

    protected override void BindUIData()
    {
        var isVip = Meter.IsVip;
        view.m_UI_Model_Window_Type1.setWindowTitle(Text(isVip ? VipTitle : ActionTitle));
        view.m_img_item_PolygonImage.SetVisible(!isVip);
        view.m_img_icon_PolygonImage.SetVisible(isVip);
        RefreshProgress(smooth: false);
        RefreshItemList();
    }

    protected override void BindUIEvent() => view.m_UI_Model_Window_Type1.setCloseHandle(Close);

    private void Refresh()
    {
        RefreshProgress(smooth: true);
        RefreshItemList();
    }

    private void RefreshProgress(bool smooth)
    {
        var meter = Meter;
        // The cost of the action under way, if there is one, replaces the limit as the goal. With
        // 30 points, a cost of 50 and a limit of 200, the text is 30/50 and the bar stands at 0.6.
        var whole = m_viewData.costAp > 0 ? m_viewData.costAp : meter.Bound;
        // At the highest VIP level the bound is 0; the comparison then fills the bar and avoids a
        // division by 0.
        view.m_pb_rogressBar_SmoothBar.SetValue(meter.Value >= whole ? 1 : (double)meter.Value / whole, smooth);
        view.m_lbl_num_LanguageText.text = meter is { IsVip: true, IsFull: true }
            ? Text(HighestLevelText)
            : $"{ClientUtils.FormatComma(meter.Value)}/{ClientUtils.FormatComma(whole)}";
        if (!meter.IsVip || Proxy<PlayerProxy>().GetCurVipInfo() is not { } level)
            return;

        view.m_lbl_vipLevel_LanguageText.text = $"{level.level}";
        ClientUtils.LoadSprite(view.m_img_icon_PolygonImage, level.icon);
    }

    /// <summary>
    /// A VIP item can have two rows, one held and one for sale, so the id alone would not tell them
    /// apart; the pair with Owned &gt; 0 does.
    /// </summary>
    private void RefreshItemList() => view.m_sv_list_ListView.FillSteadily<UI_Item_StandardUseItemView, (ItemDefine Item, long Owned)>(
        Meter.Rows(), row => ((row.Item.item_id, row.Owned > 0), null), (row, entry) => FillRow(row, entry.Item, entry.Owned));

    private void FillRow(UI_Item_StandardUseItemView row, ItemDefine item, long owned)
    {
        row.Show(item);
        // This must come before the test for owned == 0: the rations are listed with the count 0
        // and would otherwise be offered for gems.
        if (item == PointMeter.Rations)
        {
            var left = PointMeter.RationsLeft;
            row.m_lbl_itemName_LanguageText.Set(RationsName);
            row.m_lbl_itemDesc_LanguageText.Set(RationsDescription, item.data1[0]);
            row.m_lbl_itemCount_LanguageText.Set(RationsLeftText, left, Data.Config.vitalityrecoveryreceivetimes);
            row.OfferGift(left > 0 ? ClaimText : ClaimedText, left > 0 ? InTurn(item, () => OnClickReceiveItem(item)) : null);
            return;
        }

        if (owned == 0)
        {
            // Each exchange of gems for action points is dearer than the one before.
            var price = GetItemPrice(item);
            // The handler keeps the price that the row shows, so that GemSpending.Ask receives it
            // together with a way to read the current one.
            row.OfferPurchase(UI_Item_StandardUseItemView.BuyAndUseText, price,
                Meter.IsVip ? OneMore(item, () => OnClickBuyItem(item, price)) : InTurn(item, () => OnClickBuyItem(item, price)));
            return;
        }

        row.OfferUse(PieceByPiece(item.item_id, () => CheckAndUseItem(item, 1)));
        // Only the item used last gets the batch button. With 130 of 200 points and an item worth
        // 50, two uses fill the meter, or fewer if fewer are held.
        if (item.item_id == m_nCurQuickUseItemID && Meter.UsesToFill(item, Proxy<BagProxy>().GetItemNum(item.item_id)) is > 0 and var uses)
        {
            // Counted again at the click, since points and items may have changed since the row
            // was filled. The smaller number wins, so never more are used than the button showed,
            // and 0 does nothing.
            row.OfferBatch(uses, InTurn((item, uses), () =>
                CheckAndUseItem(item, Math.Min(uses, Meter.UsesToFill(item, Proxy<BagProxy>().GetItemNum(item.item_id))))));
        }
    }

    private static int GetItemPrice(ItemDefine item) =>
        item.item_id == PointMeter.ExchangeItem ? UI_Win_ExChangeActionPointMediator.GetExchangeDenarNum() : item.price_gem;

    /// <summary>
    /// Action points pass both checks at once, as the refusal and the question about loss concern
    /// VIP points alone.
    /// </summary>
    private void CheckAndUseItem(ItemDefine item, long count)
    {
        if (count > 0 && !Meter.RefusedAtHighestLevel())
            Meter.UnlessWasted(item, count, () => Request<MsgGS2CLItemUseReply>(() => Proxy<BagProxy>().UseItem(item.item_id, count), OnUsed));
    }

    private void OnUsed(MsgGS2CLItemUseReply reply)
    {
        if (reply.ErrorCode == 0)
            OnUseItemSuccess((int)reply.Id);
    }

    private void OnUseItemSuccess(int itemId)
    {
        m_nCurQuickUseItemID = itemId;
        // The window closes by itself only for action points, when no free portion, no item in the
        // bag's list and no further order is left. Otherwise the list is filled again, which moves
        // the batch button to the item just used.
        if (!Meter.IsVip && PointMeter.RationsLeft == 0 && Proxy<BagProxy>().GetActionPowerItemCfgList().Count == 0 && !HasNextOrder)
            Close();
        else
            RefreshItemList();
    }

    private void OnClickBuyItem(ItemDefine item, int seen)
    {
        if (!Meter.RefusedAtHighestLevel())
            GemSpending.Ask(() => GetItemPrice(item), () => Meter.UnlessWasted(item, 1, () => Buy(item)), seen);
    }

    private void Buy(ItemDefine item)
    {
        // Forgets the item used before, so that its batch button does not outlast a purchase.
        m_nCurQuickUseItemID = 0;
        // For action points the item is not sent: the purchase is an exchange, and the amount to
        // announce comes with the reply.
        if (!Meter.IsVip)
        {
            Request<MsgGS2CLGemToApReply>(Proxy<PlayerProxy>().SendActionPowerExchang,
                UI_Win_ExChangeActionPointMediator.Announce, missed: UI_Win_ExChangeActionPointMediator.Announce);
            return;
        }

        // This reply is announced with the amount from the item's own row, unlike the exchange
        // above.
        Request<MsgGS2CLItemBuyAndUseReply>(() => Proxy<CurrencyProxy>().BuyAndUseCurrencyResources(item.item_id), Tell, missed: Tell);

        void Tell(MsgGS2CLItemBuyAndUseReply reply)
        {
            if (reply.ErrorCode == 0)
                Tip.CreateTip(Text(ReceivedText, item.data1[0], LanguageUtils.getTextFormat(item.l_tipsID))).Show();
        }
    }

    private void OnClickReceiveItem(ItemDefine rations)
    {
        // A portion smaller than the room left is claimed without asking: at 150 of 200 points, 40
        // goes straight through and 60 brings the question. Above the limit the room is negative,
        // and the question shows 0.
        var room = Meter.Bound - Meter.Value;
        if (rations.data1[0] < room)
            Claim();
        else
            WaryQuestion.Ask(Text(NoRoomText, Math.Max(0, room)), Claim);

        void Claim() => Request<MsgCL2GSRecvApReply>(Proxy<PlayerProxy>().SendMsgCL2GSRecvApRequest, reply =>
        {
            if (reply.ErrorCode == 0)
                OnUseItemSuccess(rations.item_id);
        }, missed: _ => UI_Win_ExChangeActionPointMediator.Tell(rations.data1[0]));
    }

    private void OnVipLevelUp()
    {
        if (Proxy<PlayerProxy>().VipLevel == 0)
            return;

        // Hidden first, so that showing it is a change even if an earlier level has left it
        // visible.
        view.m_UI_Item_LevelUp.SetVisible(false);
        view.m_UI_Item_LevelUp.SetVisible(true);
        var seconds = ClientUtils.GetFirstAnimationLength(view.m_UI_Item_LevelUp.m_UI_Item_CaptainLevelUpOnHead_Animator);
        After(seconds, () => view.m_UI_Item_LevelUp.SetVisible(false));
        UI.s_VipUpGrade.Show();
        // The resources bar gives way only if the upgrade window did open; the handler of
        // VipUpGradeViewClose shows it again. If it did not open, no closing would follow to bring
        // the bar back.
        ShowResAndCloseUI(!UI.s_VipUpGrade.IsOpen);
    }
}
