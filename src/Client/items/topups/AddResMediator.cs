/*
 * Shows what a cost lacks and the ways to get it, in one of two modes that InitData picks from the
 * length of the opening array. Two numbers mean an item's id and count, which gives a single row
 * that sells the item. Otherwise the array holds totals in the order of ResourcePack.Currencies,
 * with a tab for each one needed. The base class calls FillList when a tab is chosen and when
 * currencies or items change, so the amounts missing are worked out anew each time.
 */
using Protomsg;

namespace Client;

/// <summary>Gets what a cost lacks. Opened with the needed totals of food, wood, stone and gold, or with an item's id and count.</summary>
public sealed class AddResMediator(SceneObject go) : ResourceWindowMediator<AddResView>(go)
{
    private const int ResourceTitle = 300050, ItemTitle = 300144, QuickUseText = 300159;
    private const string QuickUseIcon = "item1[item_1_1010]";
    private const string NoticeRow = "UI_Item_InsufficientResources";
    private const float HeightForOneRow = 350;

    private long[] m_needed = [];
    private ItemDefine? m_item;

    protected override UI_Model_PageButton_Side_SubView[] Tabs =>
    [
        view.m_UI_Model_PageButton_food, view.m_UI_Model_PageButton_wood, view.m_UI_Model_PageButton_stone,
        view.m_UI_Model_PageButton_gold,
    ];

    protected override ListView List => view.m_sv_list_ListView;

    /// <summary>
    /// Only for resource mode: with an item, the first number of m_needed is an id, not an amount.
    /// </summary>
    private long Missing => MissingOf(Tab);

    public override void WinClose()
    {
        Notify(CmdConstant.AddResWinClose);
        base.WinClose();
    }

    protected override void InitData()
    {
        m_needed = OpenData<long[]>();
        // The length alone tells the modes apart, so a list of resource totals must not have
        // exactly two entries.
        m_item = m_needed.Length == 2 ? Data.Get<ItemDefine>((int)m_needed[0]) : null;
        view.m_UI_Model_Window_Type1.setCloseHandle(Close);
        view.m_UI_Model_Window_Type1.setWindowTitle(Text(m_item == null ? ResourceTitle : ItemTitle));
        view.m_pl_pageBtn_VerticalLayoutGroup.SetVisible(m_item == null);
        if (m_item != null)
        {
            view.m_UI_Model_Window_Type1.m_root_RectTransform.Height = HeightForOneRow;
            // Leaves before the tabs are set up, as the code below reads m_needed as amounts.
            return;
        }

        // Needs of 0, 500, 0, 200 open the wood tab and hide food and stone. If nothing is needed,
        // FindIndex gives -1 and the first tab is taken.
        Tab = Math.Max(0, Array.FindIndex(m_needed, amount => amount > 0));
        foreach (var (tab, amount) in Tabs.Zip(m_needed))
            tab.SetVisible(amount > 0);
    }

    protected override void FillList(bool rewind)
    {
        if (m_item != null)
            ShowItem(m_item, m_needed[1]);
        else
            ShowResource(rewind);
    }

    protected override (string Caption, int Count)[] BatchesOf(ResourcePack pack)
    {
        // Rounds up, so that the batch covers the gap: 2500 missing with packs of 1000 gives 3, or
        // 2 if only two are held. With nothing missing the count is 0, and the empty result makes
        // FillRow close the bubble. The check of the value avoids a division by zero.
        var count = pack.Value > 0 ? (int)Math.Min(pack.Owned, (Missing + pack.Value - 1) / pack.Value) : 0;
        return count > 0 ? [(Text(UI_Item_StandardUseItemView.CountText, count), count)] : [];
    }

    /// <summary>
    /// Never negative, so a surplus counts as nothing missing.
    /// </summary>
    private long MissingOf(int tab) => Math.Max(0, m_needed[tab] - Proxy<CurrencyProxy>().AmountOf(ResourcePack.Currencies[tab]));

    private void ShowItem(ItemDefine item, long needed)
    {
        var owned = Proxy<BagProxy>().GetItemNum(item.item_id);
        view.m_UI_Item_PBinTech.Show(item.icon, owned, needed);
        List.Fill(1, new ListView.FuncTab { GetItemPrefabName = _ => UI_Item_StandardUseItemView.VIEW_NAME, ItemEnter = FillItem });

        void FillItem(ListView.ListItem entry)
        {
            var row = entry.go!.ViewAs<UI_Item_StandardUseItemView>();
            row.Show(item);
            row.ShowOwned();
            // An item without a gem price is shown with no offer to buy it.
            if (item.price_gem > 0)
                row.OfferPurchase(UI_Item_StandardUseItemView.BuyText, item.price_gem, Ask);
        }

        void Ask() => GemSpending.Ask(() => item.price_gem, OneMore(item, Buy));

        void Buy() => Request<MsgGS2CLItemBuyReply>(() => Proxy<BagProxy>().BuyItem(item.item_id, 1));
    }

    private void ShowResource(bool rewind)
    {
        var currencies = Proxy<CurrencyProxy>();
        view.m_UI_Item_PBinTech.Show(currencies.GeticonIdByType(Currency), currencies.AmountOf(Currency), m_needed[Tab]);
        // Marks all tabs that are still short, not just the chosen one, since one purchase or use
        // can change any of them.
        foreach (var (index, tab) in Tabs.Index())
            tab.m_UI_Common_Redpoint.ShowSmallRedPoint(MissingOf(index) > 0 ? 1 : 0);

        var packs = ResourcePack.Of(Currency);
        // Holds two kinds of row: a string is the name of the prefab to show, and a ResourcePack
        // uses the standard row.
        List<object> rows = [];
        if (!currencies.CheckCurrencyItemEnough(Currency, Missing))
            rows.Add(NoticeRow);
        // Quick use needs both a shortage and at least one pack in the bag.
        if (Missing > 0 && packs.Exists(pack => pack.Owned > 0))
            rows.Add(UI_Item_QuickUse_SubView.VIEW_NAME);

        rows.AddRange(packs);
        // A pack is identified by its Place, which ignores the exact count, so it stays the same
        // row until the last one is used. The other rows are identified by their prefab name.
        List.FillSteadily(rows, row => row is ResourcePack pack ? pack.Place : (row, null), shown => new()
        {
            GetSelfPrefabsSize = true,
            GetItemPrefabName = item => shown[item.index] as string ?? UI_Item_StandardUseItemView.VIEW_NAME,
            ItemEnter = item =>
            {
                if (shown[item.index] is ResourcePack pack)
                    FillRow(item.go!.ViewAs<UI_Item_StandardUseItemView>(), pack);
                else if (shown[item.index] is not NoticeRow)
                    FillQuickUse(item.go!.ViewAs<UI_Item_QuickUse_SubView>());
            },
        }, rewind);
    }

    private void FillQuickUse(UI_Item_QuickUse_SubView row)
    {
        // The click handler below keeps this plan, so the items shown in the question are the ones
        // that are sent.
        var plan = QuickSupplyResData.For((Currency, Missing));
        if (plan.QuickUseResAnswer.Count == 0)
            return; // It has just been used, and keeps its words until the pointer has left the list.

        var name = Text(Proxy<CurrencyProxy>().GetNameidByType(Currency));
        row.SetIcon(QuickUseIcon);
        row.ShowWait(null);
        row.Offer(Text(QuickUseText, ClientUtils.FormatComma(plan.GainOf((int)Currency)), name), () =>
        {
            Batch.Close();
            UI_Win_QuickUseMediator.Ask(plan, () =>
                Request<MsgGS2CLItemMultiUseReply>(() => Proxy<BagProxy>().QuickUseMultiResProps(plan.QuickUseResAnswer)));
        });
    }
}
