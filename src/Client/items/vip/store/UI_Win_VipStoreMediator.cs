using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>The VIP store with its weekly stock. After a purchase a bubble offers more of the same.</summary>
public sealed class UI_Win_VipStoreMediator(SceneObject go) : WindowMediator<UI_Win_VipStoreView>(go)
{
    private const int RestockText = 800117, PointsMissingText = 800118, HighestText = 800026, CountText = 145048;
    private const int Columns = 2;

    /// <summary>The frame in which the bubble came up.</summary>
    private long m_offered;

    private static PlayerProxy Player => Proxy<PlayerProxy>();

    private static List<StoreItemBaseData> Goods => Proxy<StoreProxy>().GetVipStoreGoods() ?? [];

    /// <summary>The counts that the bubble offers of so many, the largest first.</summary>
    public static long[] QuickBuyCounts(long remaining) => remaining switch
    {
        < 1 => [],
        <= 10 => [remaining],
        <= 100 => [remaining, 5],
        _ => [remaining, 20],
    };

    /// <summary>
    /// Taps have been delivered by now, so one on the bubble itself has done its work. If the server is quick, the bubble comes up in the frame
    /// of the tap that has bought.
    /// </summary>
    public override void Update()
    {
        if (Input.PointerReleased && m_offered != Time.Frame)
            CloseQuickBuy();
    }

    protected override void Listen()
    {
        On(CmdConstant.VipPointChange, OnVIPPointChange);
        On([CmdConstant.VipStoreInfoChange, CmdConstant.VipLevelUP, CmdConstant.UpdateCurrency], RefreshUI);
    }

    protected override void InitData() => IsOpenUpdate = true;

    protected override void BindUIData()
    {
        RefreshUI();
        RefreshTime();
        OnVIPPointChange();
        if (Player.IsShowVipStorePop())
            Player.SetShowVipStorePop();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type2.setCloseHandle(Close);
        view.m_btn_vipBarAdd_GameButton.OnClick(() => UI.s_useItem.Show(new UseItemViewData { ItemType = UseItemType.kVipPoint }));
        view.m_sv_list_ListView.onValueChanged = _ => CloseQuickBuy();
        view.vb.HasMenu = () => view.m_UI_Pop_UseAddItemInWin.gameObject.Active || view.m_UI_Pop_UseItemInPop.gameObject.Active;
    }

    private void RefreshTime() => Countdown(view.m_lbl_lastTime_LanguageText, OfferRules.EndOfWeek(ServerNow, Data.Config.vipStoreRefresh),
        RefreshTime, left => Text(RestockText, UI_Item_MainIFEventBtn_SubView.FormatTime(left)));

    private void OnVIPPointChange()
    {
        if (Player.GetCurVipInfo() is not { } level)
            return;

        var next = Data.All<VipDefine>().FirstOrDefault(row => row.level > level.level);
        view.m_lbl_need_LanguageText.SetVisible(next != null);
        if (next != null)
            view.m_lbl_need_LanguageText.Set(
                PointsMissingText, ClientUtils.FormatComma(level.point - Player.VipPoint), Text(next.l_nameID));
        ClientUtils.LoadSprite(view.m_img_vipBg_PolygonImage, level.icon);
        view.m_lbl_level_LanguageText.Set(level.l_nameID);
        view.m_pb_vipBar_GameSlider.SetDefaultValue(next == null ? 1 : (double)Player.VipPoint / level.point);
        view.m_lbl_barText_LanguageText.text = next == null ? Text(HighestText) : $"{Player.VipPoint}/{level.point}";
    }

    private void RefreshUI()
    {
        var goods = Goods;
        view.m_sv_list_ListView.FillGrid(goods.Count, Columns, (UI_Item_VipStoreList_SubView row) => row.Halves,
            (half, i) => half.SetInfo(goods[i], () => OnBuy(goods[i], 1, half.m_btn_buy.m_root_RectTransform)));
    }

    private void OnBuy(StoreItemBaseData goods, long count, RectTransform button)
    {
        var (total, currency) = (count * goods.CostNum, (EnumCurrencyType)goods.CurrencyType);
        if (ShowLeft((goods.ID, count)) || !Proxy<StoreProxy>().HasEnoughCost_MysteryStore(goods.CurrencyType, total))
            return;

        var buy = OneMore((goods.ID, count), Order);
        if (currency is EnumCurrencyType.denar or EnumCurrencyType.payDenar)
            GemSpending.Ask(() => total, buy);
        else
            buy();

        void Order() => Request<MsgGS2CLShopBuyItemReply>(
            new MsgCL2GSShopBuyItemRequest
            {
                Type = (uint)ShopType.KShopTypeVip,
                Id = (uint)goods.ID,
                GroupId = (uint)goods.GroupType,
                Count = (uint)count,
            },
            reply =>
            {
                if (reply.ErrorCode != 0)
                    return;

                Tell();
                ShowQuickBuy(goods.ID, button);
            }, missed: _ => Tell());

        void Tell() => ShopNews.ShowBought(Data.Get<ItemDefine>(goods.ItemId), count * goods.Num, button);
    }

    private void ShowQuickBuy(int id, RectTransform button)
    {
        CloseQuickBuy();
        if (Goods.Find(each => each.ID == id) is not { } goods || !button.Object.ActiveInHierarchy)
            return;

        var (one, two) = (view.m_UI_Pop_UseAddItemInWin, view.m_UI_Pop_UseItemInPop);
        switch (QuickBuyCounts(goods.RemainCount))
        {
            case [var all]:
                Offer(one, one.m_UI_Model_StandardButton_Blue_use, one.m_UI_Model_StandardButton_Blue_use.m_lbl_Text_LanguageText, all);
                break;
            case [var all, var some]:
                var (left, right) = (two.m_UI_Model_StandardButton_Blue_left, two.m_UI_Model_StandardButton_Blue_right);
                Offer(two, left, left.m_lbl_Text_LanguageText, all);
                Offer(two, right, right.m_lbl_Text_LanguageText, some);
                break;
        }

        void Offer(UI_SubView bubble, ButtonSubView choice, LanguageText caption, long count)
        {
            m_offered = Time.Frame;
            bubble.SetVisible(true);
            bubble.gameObject.Position = button.Object.Position;
            caption.Set(CountText, count);
            choice.m_btn_languageButton_GameButton.OnOrder(() => OnBuy(goods, count, button));
        }
    }

    private void CloseQuickBuy()
    {
        view.m_UI_Pop_UseAddItemInWin.SetVisible(false);
        view.m_UI_Pop_UseItemInPop.SetVisible(false);
    }
}
