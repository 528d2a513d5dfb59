/*
 * Fills a window with item and reward cells, and with buttons that open the shared item, resource
 * and speed-up windows on invented values. RegisterModels puts the proxies into the facade and
 * fills them; InitData calls it first, because BindUIData and the button actions reach that state
 * through Proxy<T>. Other samples call it too, so it has to bear repeated calls. The button
 * actions build their data at the click, so times count from that moment.
 */
using Protomsg;

namespace Client;

/// <summary>
/// Shows the cells of items and rewards, and opens each shared window on a made-up bag. No server answers their requests.
/// </summary>
public sealed class UI_Sample_ItemsMediator(SceneObject go) : WindowMediator<UI_Sample_ItemsView>(go)
{
    public static readonly UIInfo Window = new(UI_Sample_ItemsView.VIEW_NAME, typeof(UI_Sample_ItemsView), UI.s_popWin);

    /// <summary>
    /// These five ids also stand in s_items, so they need rows in ItemDefine, and the made-up bag
    /// holds four of each.
    /// </summary>
    private const int Food = 101030001, Chest = 102020001, FiveMinutes = 201010013, Map = 502100001, Key = 502040002;
    private const int ChestContents = 101, TavernContents = 201;
    private const int TradedInText = 180535;

    /// <summary>
    /// A repeated Protobuf field has no setter, so the inner braces add the two resources to the
    /// list that the message already owns.
    /// </summary>
    private static readonly Protomsg.ResourceSet s_tradedIn = new()
    {
        Res = { new[] { Food, FiveMinutes }.Select(id => new Protomsg.Resource { ResType = 2, SubType = (uint)id, Value = 6 }) },
    };

    private static readonly uint[] s_statuses = [30101, 40101, 50101];
    private static readonly int[] s_items =
    [
        Food, 101040002, 101050003, 101020004, Key, FiveMinutes, 201020003, 201010004, 301110003, Chest, 202020001, 502080001, 101060001,
        Map, 509001004,
    ];

    /// <summary>
    /// Builds a new list at each read, because Reward needs a registered RewardGroupProxy, which a
    /// static field could not count on. The list has ten entries, and BindUIData picks from it by
    /// position: 0 is wood, 2 the soldiers and 4 the denars. Put new entries at the end, or change
    /// those indexes too.
    /// </summary>
    private static List<RewardGroupData> Rewards =>
    [
        Reward(EnumRewardType.Currency, (int)EnumCurrencyType.wood, 12_500), Reward(EnumRewardType.Item, FiveMinutes, 3),
        Reward(EnumRewardType.Soldier, Data.All<TroopDefine>()[0].id, 200), Reward(EnumRewardType.Hero, 1004, 1),
        Reward(EnumRewardType.Currency, (int)EnumCurrencyType.denar, 50),
        .. s_items.Take(5).Select(id => Reward(EnumRewardType.Item, id, 2)),
    ];

    protected override void InitData() => RegisterModels();

    /// <summary>A made-up player with a bag, for all samples that need one.</summary>
    internal static void RegisterModels()
    {
        // The bag stands for the whole set of models: once it is registered nothing below runs
        // again, so the amounts a sample has changed outlive its window.
        if (FindProxy<BagProxy>() != null)
            return;

        GameProxy[] models =
        [
            new NetProxy(), new PlayerProxy(), new CurrencyProxy(), new BagProxy(), new RewardGroupProxy(), new PlayerAttributeProxy(),
            new CityBuildingProxy(), new CityBuffProxy(),
        ];
        // Registration comes before the filling, since the lines below fetch the same objects back
        // through Proxy<T>.
        foreach (var model in models)
            AppFacade.GetInstance().RegisterProxy(model);

        var player = Proxy<PlayerProxy>();
        (player.PlayerName, player.Power, player.ActionPower, player.VipPoint) = ("Aldric", 12_480, 340, 420);
        (player.Food, player.Wood, player.Stone, player.Gold, player.Denar) = (3_000, 8_200, 1_000, 500, 300);
        // UpdateCurrency is handed no amounts, so the player's have to be set before it.
        Proxy<CurrencyProxy>().UpdateCurrency();
        // The level is derived from the 420 points stored above, so the two can't disagree.
        Proxy<PlayerAttributeProxy>().UpdateVip(player.VipPointToLevel(player.VipPoint));
        Proxy<BagProxy>().UpdateAllItem(new() { Infos = { s_items.Select(id => new Protomsg.ItemInfo { ItemId = (uint)id, Count = 4 }) } });
    }

    protected override void BindUIData()
    {
        // Read once and kept, as a second read would convert the rewards again.
        var rewards = Rewards;
        // One action per cell: fifteen items, three special states and three rewards, 21 in all.
        // The counts are i * i * 9, so they run from 0 through 9 and 36 up to 1,764 and show the
        // cell with numbers of one to four digits.
        Action<UI_Model_Item_SubView>[] states =
        [
            .. s_items.Select((id, i) =>
                (Action<UI_Model_Item_SubView>)(cell => cell.Refresh(Data.Get<ItemDefine>(id), i * i * 9, isRegisterListener: true))),
            cell => cell.Refresh(Data.Get<ItemDefine>(Key), 1, isSelect: true),
            cell => cell.Refresh(Data.Get<ItemDefine>(Chest), 2, isShowRedPoint: true),
            cell =>
            {
                cell.Refresh(Data.Get<ItemDefine>(Map));
                cell.SetGray(true);
            },
            cell => cell.RefreshByGroup(rewards[0], RewardSource.Counted),
            cell => cell.RefreshByGroup(rewards[2], RewardSource.Counted),
            cell => cell.RefreshByGroup(rewards[4], RewardSource.Bare),
        ];
        // The count comes from the array, so states[i] stays in range when a state is added.
        view.m_UI_Model_Item.Repeat(states.Length, (cell, i) => states[i](cell));
        view.m_UI_Model_RewardGet.Repeat(5, (cell, i) => cell.RefreshByGroup(rewards[i], RewardSource.CountedShort, isShowName: true));
        view.m_UI_Item_ItemEffect.SetQuality(3);
        // The three boxes show closed, ready to open, and opened.
        view.m_box1.SetBox(isOpened: false, isCanOpen: false);
        view.m_box2.SetBox(isOpened: false, isCanOpen: true);
        view.m_box3.SetBox(isOpened: true, isCanOpen: false);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Interface.OnClick(Close);
        view.m_btn_box1_GameButton.OnClick(() => ShowContents(ChestContents, view.m_box1));
        // The callback puts the box back to ready after its animation, so the button can play it
        // again.
        view.m_btn_box2_GameButton.OnClick(() => view.m_box2.OpenBoxAni(() => view.m_box2.SetBox(isOpened: false, isCanOpen: true)));
        view.m_btn_box3_GameButton.OnClick(() => ShowContents(TavernContents, view.m_box3));
        (string Caption, Action Open)[] windows =
        [
            ("Rewards", () => Notify(CmdConstant.RewardGet, new RewardGetData { rewardGroupDataList = Rewards, playTitleEffect = true })),
            ("Reward list", () => UI.s_rewardGetWin.Show(Rewards)),
            ("Two rewards", () => UI.s_rewardGetWin.Show(Rewards[..2])),
            ("Tavern chest", () => UI.s_rewardSummon.Show(EnumBoxRewardType.Gold)),
            ("Resources", () => UI.s_quickUseRss.Show(0)),
            ("Add an item", () => UI.s_AddRes.Show(new long[] { Key, 7 })),
            ("Shortage", () => Proxy<CurrencyProxy>().LackOfResources(60_000, 20_000, 0, 2_500)),
            ("… with an item", () => Proxy<CurrencyProxy>().LackOfResources(9_000, 0, 4_000, 0, Key, 7)),
            ("No gems", () => UI.s_GemShort.Show()),
            ("Speed-up", () => SpeedUp(seconds: 5_400)),
            ("Free speed-up", () => SpeedUp(seconds: 100)),
            ("Action points", () => UI.s_useItem.Show(new UseItemViewData())),
            ("VIP points", () => UI.s_useItem.Show(new UseItemViewData { ItemType = UseItemType.kVipPoint })),
            ("Exchange", () => UI.s_exchageActionPoint.Show()),
            ("Use another", () => UI.s_quickUseItem.Show(Map)),
            ("Effects", ShowEffects),
            ("Paid gems", () => UI.s_PurchaseDetail.Show()),
            ("Traded in", () => UI.s_itemCollection.Show(new ItemCollectionData { Reward = s_tradedIn, LanguageID = TradedInText })),
        ];
        // Caption and action sit in one table, so a new window needs just a new row. The actions
        // are lambdas, which leaves Rewards and ServerNow unread until the click.
        view.m_btn_window.Repeat(windows.Length, (button, i) =>
        {
            button.SetText(windows[i].Caption);
            button.OnClick(windows[i].Open);
        });
    }

    /// <summary>
    /// Call it after RegisterModels, as the conversion is done by RewardGroupProxy.
    /// </summary>
    private static RewardGroupData Reward(EnumRewardType kind, int id, long count) =>
        Proxy<RewardGroupProxy>().ConvertRewardGroupData((int)kind, id, count);

    /// <summary>
    /// The building began 3,000 before now and ends the given seconds after it: with 5,400 the
    /// whole span is 8,400, with 100 it is 3,100.
    /// </summary>
    private static void SpeedUp(long seconds) => Notify(CmdConstant.SpeedUp, new SpeedUpData
    {
        type = EnumSpeedUpType.buiding,
        buildQueue = new() { BuildingId = 1, StartTime = ServerNow - 3_000, EndTime = ServerNow + seconds,
            FirstEndTime = ServerNow + seconds },
        cancelCallback = UI.s_speedUp.Close,
    });

    private void ShowEffects()
    {
        // This is the proxy's own list. It is emptied first, or a second press would add the three
        // effects again.
        var effects = Proxy<CityBuffProxy>().lst_CityBuffs;
        effects.Clear();
        // The ends are staggered at 8,000, 16,000 and 24,000 from now, so the rows show different
        // times.
        effects.AddRange(s_statuses.Select((id, i) => new StatusInfo { Id = id, EndTime = ServerNow + ((i + 1) * 8_000) }));
        UI.s_buffList.Show(view.m_UI_Model_Item.gameObject.Position);
    }

    private void ShowContents(int group, UI_SubView box) =>
        view.m_UI_Tip_BoxReward.SetInfo(group, box.gameObject.Position, 80, Text(1929017));
}
