/*
 * Runs a window of three pages: the boost groups, the items that start one boost, and the war
 * fever levels. A tap on a group fills its page first and then shows it through ShowList, which
 * also decides whether the back button is visible. An item order passes through InTurn and
 * Boosts.SendUseItem, which is given the next step as a callback; then a request goes out and
 * OnUseBuffCallback handles the reply. The group of the item page is kept in
 * m_curCityBuffGroupData, so that a boost change can refill that page while it is open.
 */
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>Lists the city's boosts with the time that they have left, and starts one with an item or for gems.</summary>
public sealed class UI_Win_CityManagerMediator(SceneObject go) : WindowMediator<UI_Win_CityManagerView>(go, sibling: typeof(BagView))
{
    private const int MovesCity = 1, ShowsWarFever = 2;
    private const float EffectSeconds = 3;
    private const int UsedText = 128009, SpendText = 300072, ConfirmText = 730038;
    private const int StateText = 700024, InactiveText = 181184, ActiveText = 181185;

    /// <summary>The group whose items are listed.</summary>
    private CityBuffGroupData? m_curCityBuffGroupData;

    private WindowPages m_pages = null!;

    private static CityBuffProxy Boosts => Proxy<CityBuffProxy>();

    public override bool onMenuBackCallback()
    {
        // Only the two inner pages lead back to the list and count as handled; on the list itself,
        // or before a page is chosen, the result is false.
        if (m_pages.Chosen is not { } page || page == view.m_pl_rect0.Object)
            return false;

        ShowList(view.m_pl_rect0);
        return true;
    }

    protected override void Listen()
    {
        On(CmdConstant.CityBuffChange, () =>
        {
            FillGroups();
            // The group cannot be null here, because ShowLIst1 stores it before it shows this
            // page. The refill asks for no rewind, unlike a tap on a group.
            if (m_pages.Chosen == view.m_pl_view1.Object)
                ShowLIst1(m_curCityBuffGroupData!, rewind: false);
        });
        On(CmdConstant.UpdateCurrency, view.m_sv_list1_ListView.ForceRefresh);
    }

    protected override void BindUIData()
    {
        m_pages = new(view.m_pl_rect0.Object, view.m_pl_view1.Object, view.m_pl_view2.Object);
        FillGroups();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type2.setCloseHandle(Close);
        view.m_UI_Model_Window_Type2.setBackHandle(() => ShowList(view.m_pl_rect0));
    }

    private static void FillWarLevel(UI_Item_BuffWarLevel_SubView row, BattleBuff range)
    {
        var level = Proxy<PlayerProxy>().Level;
        // A range of 5 to 5 reads "5", and one of 5 to 9 reads "5-9".
        row.m_lbl_lbl1_LanguageText.text = range.minLevel == range.maxLevel ? $"{range.minLevel}" : $"{range.minLevel}-{range.maxLevel}";
        row.m_lbl_lbl2_LanguageText.text = ClientUtils.FormatTimeCityBuff(Data.Get<NormalStatusDefine>(range.buffId).time);
        // Both ends belong to the range: at level 9 the row for 5-9 is marked and the row for
        // 10-14 is not.
        row.m_img_bg_PolygonImage.SetVisible(level >= range.minLevel && level <= range.maxLevel);
    }

    private static void TellBought(ItemDefine item)
    {
        Notify(CmdConstant.ItemUse);
        Tip.CreateTip(UsedText, ItemTips.NameOf(item)).Show();
    }

    /// <param name="page">It has been filled.</param>
    private void ShowList(Component page) => m_pages.Show(
        page.Object, () => view.m_UI_Model_Window_Type2.m_btn_back_GameButton.SetVisible(page != view.m_pl_rect0));

    private void FillGroups()
    {
        // The callbacks below index into this one list, so the count, the prefab and the content
        // of a line agree until the next fill.
        var lines = Boosts.GetScrollItemList();
        view.m_sv_list_ListView.Fill(lines.Count, new ListView.FuncTab
        {
            GetItemPrefabName = item => lines[item.index].type == CityBuffItemData.TitleLine
                ? UI_Item_CityMgrTitleView.VIEW_NAME
                : UI_Item_CityMgrItemView.VIEW_NAME,
            GetSelfPrefabsSize = true,
            ItemEnter = item => ItemListEnter(item.go, lines[item.index]),
        });
    }

    private void ItemListEnter(SceneObject line, CityBuffItemData data)
    {
        // A line without a group is a title; the pattern also fails if the group's series is null.
        // The prefab was chosen by the line's type, so a title line must come without a group and
        // any other line with one, or the view would not fit the prefab.
        if (data.cityBuffGroupData is not { NormalStatusSeriesDefine.func: var function } group)
        {
            line.ViewAs<UI_Item_CityMgrTitleView>().m_lbl_title_LanguageText.text = data.title;
            return;
        }

        var row = line.ViewAs<UI_Item_CityMgrItemView>();
        row.Show(group);
        row.m_btn_use.SetVisible(function == MovesCity);
        row.m_img_arrow_PolygonImage.SetVisible(function != MovesCity);
        row.m_btn_btn_GameButton.Interactable = function != MovesCity;
        // The row itself does nothing when func is 1, as its own use button acts there; 2 opens
        // the war fever page, and any other value opens the item page from its start.
        row.m_btn_btn_GameButton.OnClick(function switch
        {
            MovesCity => null,
            ShowsWarFever => () => ShowLIst2(group),
            _ => () => ShowLIst1(group, rewind: true),
        });
        row.m_btn_use.m_btn_languageButton_GameButton.OnClick(() =>
        {
            Close();
            Boosts.SendMoveCity();
        });
    }

    /// <summary>The items that start a boost.</summary>
    private void ShowLIst1(CityBuffGroupData group, bool rewind)
    {
        m_curCityBuffGroupData = group;
        view.m_pl_view1.SetVisible(true);
        view.m_UI_Item_CityMgrItem.Object.ViewAs<UI_Item_CityMgrItemView>().Show(group);
        var statuses = Boosts.GetScrollItem1List(group.NormalStatusDefine.group);
        // The flag in the pair flips when the count of an item goes from 1 to 0, which is also
        // when ItemList1Enter changes the row from use to purchase.
        view.m_sv_list1_ListView.FillSteadily<UI_Item_StandardUseItemView, NormalStatusDefine>(
            statuses, status => (status.id, Proxy<BagProxy>().GetItemNum(status.item) > 0), ItemList1Enter, rewind);
        ShowList(view.m_pl_view1);
    }

    /// <summary>What war fever does at each level.</summary>
    private void ShowLIst2(CityBuffGroupData group)
    {
        view.m_lbl_att_LanguageText.text = Boosts.GetWarFrenzyDesc();
        view.m_lbl_state_LanguageText.Set(
            StateText, Text(group.NormalStatusDefine.group_nameid), Text(group.IsActive ? ActiveText : InactiveText));
        var ranges = Boosts.GetScrollItem2List();
        view.m_UI_Item_BuffWarLevel.Repeat(ranges.Count, (row, i) => FillWarLevel(row, ranges[i]));
        ShowList(view.m_pl_view2);
    }

    private void ItemList1Enter(UI_Item_StandardUseItemView row, NormalStatusDefine status)
    {
        var item = Data.Get<ItemDefine>(status.item);
        // One owned item is enough to offer its use; at 0 the row offers to buy and use one for
        // the item's gem price.
        var owned = Proxy<BagProxy>().GetItemNum(item.item_id);
        row.Show(item);
        row.ShowOwned();
        if (owned > 0)
            row.OfferUse(InTurn(item, () => Boosts.SendUseItem(status.id, item.item_id, () => Use(status, item))));
        else
            row.OfferPurchase(UI_Item_StandardUseItemView.BuyAndUseText, item.price_gem, InTurn(item, () => OnYellowBtnClick(status, item)));
    }

    /// <summary>
    /// The bag's message handler says that the item has been used, or why not. After a question it is still the same order, so that a further
    /// tap on it counts once.
    /// </summary>
    private void Use(NormalStatusDefine status, ItemDefine item) => InTurn(item, () => Request<MsgGS2CLItemUseReply>(
        () => Proxy<BagProxy>().UseItem(item.item_id, 1), reply => OnUseBuffCallback(reply.ErrorCode, status, item, isBought: false)))();

    /// <summary>
    /// A purchase takes the same way through SendUseItem as a use does. The question about gems
    /// waits for the callback, so nothing is asked or bought before it runs.
    /// </summary>
    private void OnYellowBtnClick(NormalStatusDefine status, ItemDefine item) =>
        Boosts.SendUseItem(status.id, item.item_id, () => OkYellowCallBack(status, item));

    private void OkYellowCallBack(NormalStatusDefine status, ItemDefine item)
    {
        // With the setting off the purchase goes on without a question; with it on, only Confirmed
        // leads to the purchase.
        if (!PersonalSettings.IsOn(EnumClientSettingType.PrayKeyGemUseConfirm))
        {
            Tap.Once(() => SendItemBuyAndUse(status, item));
            return;
        }

        Alert.CreateAlert(Text(SpendText, ClientUtils.FormatComma(item.price_gem))).SetLeftButton(null, Text(ConfirmText)).SetRightButton()
            .SetCurrencyRemind(Confirmed, item.price_gem).Show();

        void Confirmed(bool neverAgain)
        {
            // Stored before the purchase is tried, so the choice holds even if the gems turn out
            // to be short.
            if (neverAgain)
                PersonalSettings.SwitchOff(EnumClientSettingType.PrayKeyGemUseConfirm);
            SendItemBuyAndUse(status, item);
        }
    }

    private void SendItemBuyAndUse(NormalStatusDefine status, ItemDefine item) => InTurn(item, () =>
    {
        // Checked when the order is sent and not at the tap, since the balance can change while
        // the question is open. If gems are short, no request goes out.
        if (!Proxy<CurrencyProxy>().ShortOfDenar(item.price_gem))
        {
            // The missed handler only tells of the purchase; it neither closes the window nor
            // plays the effect, as OnUseBuffCallback would.
            Request<MsgGS2CLItemBuyAndUseReply>(() => Proxy<BagProxy>().BuyAndUseItemWithParams(item.item_id, 1),
                reply => OnUseBuffCallback(reply.ErrorCode, status, item, isBought: true), missed: _ => TellBought(item));
        }
    })();

    private void OnUseBuffCallback(long errorCode, NormalStatusDefine status, ItemDefine item, bool isBought)
    {
        // After a refusal the window stays open, and no purchase tip or effect follows.
        if (errorCode != 0)
            return;

        if (isBought)
            TellBought(item);
        // While another order waits the window stays open for it.
        if (!HasNextOrder)
            Close();
        // The effects play on the buff strip of the main interface, not in this window, so they
        // can follow its closing. Without the strip there is nowhere to show them.
        if (FindMediator<MainInterfaceMediator>()?.view.m_UI_Item_PlayerPowerInfo.m_Pl_Buffs_RectMask2D.Object is not { } strip)
            return;

        // A bought item gets its effect at once. A used one first flies to the icon, or to the
        // strip if the icon is not there yet, and AddEffect is handed over as the callback.
        if (isBought)
            AddEffect();
        else
            Global<GlobalEffectMediator>().FlyItemEffect(item.item_id, 1, Vector3.Zero, Icon()?.Rect() ?? strip.Rect(), AddEffect);

        // Looked up afresh on each call by the status id as the child's name, because the icon may
        // appear, or the strip vanish, while the item is flying.
        SceneObject? Icon() => strip.Exists() ? ClientUtils.FindDeepChild(strip, $"{status.id}") : null;

        void AddEffect()
        {
            if (Icon() is { } icon)
                ClientUtils.UIAddEffect(RS.CityBuff, icon, autoRemove: true, removeTime: EffectSeconds);
        }
    }
}
