using System.Collections;
using Protomsg;
using Holdings = System.Collections.Generic.List<System.Collections.Generic.KeyValuePair<int, int>>;
using Selection = System.Collections.Generic.Dictionary<Tables.ItemDefine, int>;

namespace Client;

/// <summary>
/// The player's items, and every request that uses or buys one. Equipment, packs of resources and marks are classes of their own.
/// </summary>
public sealed class BagProxy : GameProxy
{
    public const string ProxyNAME = nameof(BagProxy);

    private const int IdsPerTab = 100_000_000;
    private const int ActionPointSubType = 8;

    /// <summary>The open windows that show by themselves what an item gives. They can lie on each other.</summary>
    private readonly HashSet<object> m_rewardTellers = [];

    /// <summary>The items that such a window used last. Over a slow line it can have closed when the answer comes.</summary>
    private readonly HashSet<long> m_toldItems = [];

    private readonly BagEquipment m_equipment = new();
    private readonly BagRedDots m_redDots;
    private readonly ForgeDots m_forgeDots;

    public BagProxy() => (m_redDots, m_forgeDots) = (new BagRedDots(this), new ForgeDots(this));

    /// <summary>No reward window follows a use.</summary>
    public bool IgnoreUstItemRewardShow => m_rewardTellers.Count > 0;

    public OrderedDictionary<long, ItemInfo> Items { get; } = [];

    /// <summary>The item of the last update notice.</summary>
    public List<long> ItemIdChangeList { get; } = [];

    public override void OnRegister() => Log.Info(" BagProxy register");

    public override void OnRemove() => Log.Info(" BagProxy remove");

    /// <param name="window">It shows by itself what an item gives.</param>
    /// <param name="isOpen">False when it closes.</param>
    public void TellsRewards(object window, bool isOpen)
    {
        if (isOpen)
            m_rewardTellers.Add(window);
        else
            m_rewardTellers.Remove(window);
    }

    /// <summary>Whether a window has shown, or shows, what the last use of the item gives.</summary>
    public bool IsRewardTold(long itemId) => IgnoreUstItemRewardShow || m_toldItems.Contains(itemId);

    public long GetItemNum(int itemID) => Items.TryGetValue(itemID, out var item) ? item.ItemNum : 0;

    /// <summary>The tab that an id belongs to, a value of <see cref="BagItemType"/>.</summary>
    public int GetItemTypeById(long itemId) => (int)itemId / IdsPerTab;

    public bool IsChest(ItemDefine itemDefine) => itemDefine.type == (int)ItemType.KItemTypeGift;

    /// <summary>A pack of what the bar of currencies counts. Its use shows there, and needs no window over the button for the next one.</summary>
    public bool IsCounted(ItemDefine item) =>
        item is { type: (int)ItemType.KItemTypeResource, subType: not (int)CurrencyType.KCurrencyTypeVip };

    /// <summary>The items that restore action points and that the bag holds, in the order of the table.</summary>
    public List<ItemDefine> GetActionPowerItemCfgList() =>
    [
        .. Data.All<ItemDefine>().Where(row =>
            row is { type: (int)ItemType.KItemTypeFunction, subType: ActionPointSubType } && GetItemNum(row.item_id) > 0),
    ];

    public List<ItemInfo> GetActionPointItemList() => GetActionPowerItemCfgList().ConvertAll(row => Items[row.item_id]);

    /// <summary>Replaces all that the bag holds, and tells nobody.</summary>
    public void UpdateAllItem(MsgGS2CLAllItemNotice? notice)
    {
        if (notice == null)
            return;

        Items.Clear();
        ItemIdChangeList.Clear();
        m_equipment.Clear();
        foreach (var item in notice.Infos)
        {
            Items[item.ItemId] = new ItemInfo(item);
            NewItemMarks.Add(item.ItemId);
            m_equipment.File(item);
        }

        m_redDots.DropOfSpentItems();
    }

    public void UpdateItem(MsgGS2CLUpdateItemNotice? notice)
    {
        if (notice?.Info is not { } update)
            return;

        long id = update.ItemId;
        if (!Items.TryGetValue(id, out var item))
            Items[id] = item = new ItemInfo((int)id, 0);
        else if (update.Count == 0)
            Items.Remove(id);

        var oldCount = item.ItemNum;
        item.ItemNum = update.Count;
        var hasReddotChanged = m_redDots.Record(id, update.Count, oldCount);
        ItemIdChangeList.Clear();
        ItemIdChangeList.Add(id);
        NewItemMarks.Add(id);
        m_equipment.File(update);
        Notify(CmdConstant.ItemInfoChange, item);
        if (hasReddotChanged)
            Notify(CmdConstant.ItemReddotChange, BagRedDots.AfterUpdate);
    }

    /// <summary>The <see cref="UseItemTarget"/> of a queue; 0 for none.</summary>
    public int SpeedUPTypeToUseItemTarget(EnumSpeedUpType type) =>
        type is >= EnumSpeedUpType.buiding and <= EnumSpeedUpType.heal ? (int)type : 0;

    public void UseItem(int itemId, long count) => UseItemWithParams(itemId, count);

    public void UseItemWithParams(int itemId, long count, params IEnumerable<long>? param)
    {
        if (IgnoreUstItemRewardShow)
            m_toldItems.Add(itemId);
        else
            m_toldItems.Remove(itemId);
        Send(new MsgCL2GSItemUseRequest { Id = (uint)itemId, Count = uint.CreateSaturating(count), Params = { Unsigned(param) } });
    }

    /// <param name="chooseIndex">The position of the reward in the chest's list.</param>
    /// <param name="transToRes">The chosen pack is opened at once.</param>
    /// <param name="transToAddSpeed">The chosen speed-up is used at once.</param>
    public void UseSelfChooseGift(int itemId, long count, int chooseIndex, bool transToRes = false, bool transToAddSpeed = false)
    {
        List<long> param = transToAddSpeed ? [1, chooseIndex] : [chooseIndex];
        if (transToRes)
            param.Add(1);
        UseItemWithParams(itemId, count, param);
    }

    public void BuyAndUseItemWithParams(int itemId, long count, params IEnumerable<long>? param) =>
        Send(new MsgCL2GSItemBuyAndUseRequest { Id = (uint)itemId, Count = uint.CreateSaturating(count), Params = { Unsigned(param) } });

    public void BuyItem(int itemId, long count) =>
        Send(new MsgCL2GSItemBuyRequest { Id = (uint)itemId, Count = uint.CreateSaturating(count) });

    public void UseSummonItem(int itemId) => Send(new MsgCL2GSSummonMonsterItemRequest { Id = (uint)itemId });

    /// <param name="type">The kind of queue, as <see cref="SpeedUPTypeToUseItemTarget"/> gives it.</param>
    /// <param name="id">Which queue of that kind.</param>
    public void QuickUseMultiProps(IEnumerable<ItemParamInfo> info, int type, long id, MultiItemUseType useType) =>
        Send(new MsgCL2GSItemMultiUseRequest
        {
            ItemParamInfo = { info },
            TargetType = (uint)type,
            TargetId = (uint)id,
            UseType = (uint)useType,
        });

    private static IEnumerable<ulong> Unsigned(IEnumerable<long>? values) => values?.Select(value => (ulong)value) ?? [];

    // Red dots and new marks: BagRedDots, NewItemMarks
    /// <inheritdoc cref="BagRedDots.Record"/>
    public bool ReddotRecord(long itemId, long nowCount, long oldCount) => m_redDots.Record(itemId, nowCount, oldCount);
    public bool IsShowReddot(long itemId) => m_redDots.Has(itemId);
    /// <inheritdoc cref="BagRedDots.CountOf"/>
    public long GetBagReddotNumByType(int type) => m_redDots.CountOf(type);
    public long GetBagReddotTotal() => m_redDots.Total;
    /// <inheritdoc cref="BagRedDots.Clear"/>
    public void ClearReddotRecordByIndex(long index, long itemId) => m_redDots.Clear(index, itemId);
    public void ClearReddotRecordByType(int type) => m_redDots.ClearTab(type);
    public void ClearAllReddotRecord() => m_redDots.ClearAll();
    public void SaveNewItemToLocal(long itemId) => NewItemMarks.Add(itemId);
    public void SetLocalItemToOld(long itemId) => NewItemMarks.Look(itemId);
    public bool isNewItem(long itemId) => NewItemMarks.IsNew(itemId);
    public void ClearLocalItem(long itemId) => NewItemMarks.Forget(itemId);

    // Equipment: BagEquipment
    /// <inheritdoc cref="BagEquipment.TabOf"/>
    public IDictionary? GetItemInfoLstByType(int type, int subType) => m_equipment.TabOf(type, subType);
    public Dictionary<long, MaterialItem> GetMaterialItems() => new(m_equipment.Materials);
    public List<EquipItemInfo> GetEquipItems() => [.. m_equipment.Pieces.Values];
    public EquipItemInfo? GetEquipItemInfo(long index) => m_equipment.Piece(index);
    public List<EquipItemInfo> GetEquipItemsBySubType(int subType) => [.. m_equipment.PiecesOf(subType)];
    /// <summary>Those that no hero wears.</summary>
    public List<EquipItemInfo> GetUsableEquipItemsBySubType(int subType) =>
        [.. m_equipment.PiecesOf(subType).Where(piece => piece.HeroID < 1)];
    /// <summary>The bag sorts no pieces by group, so the list is empty.</summary>
    public List<EquipItemInfo> GetEquipItemsBySortType(int groupID, int type) => [];
    public int GetNewEquipCountBySubtype(int subType) => m_equipment.PiecesOf(subType).Count(piece => isNewItem(piece.ItemID));
    /// <summary>For how many of a hero's slots there is a new piece.</summary>
    public int GetRegionRedPointCount() => Data.Config.heroEquipType.Count(subType => GetNewEquipCountBySubtype(subType) > 0);
    /// <inheritdoc cref="BagEquipment.MixableDrawings"/>
    public long GetCanMixDrawingMaterialNum() => m_equipment.MixableDrawings;

    // The forge: ForgeDots, MaterialMixing
    public bool HasEquipCanBeForged() => m_forgeDots.IsAnyReady;
    public bool ShowForgeEquipRedDot(int equipID) => m_forgeDots.IsShown(equipID);
    /// <inheritdoc cref="ForgeDots.Load"/>
    public void GetForgeEquipIgnoreRedDotInfo() => m_forgeDots.Load();
    public void AddForgeEquipIgnoreRedDot(int equipID) => m_forgeDots.Dismiss(equipID);
    public void ClearForgeEquipRedDot() => m_forgeDots.Clear();
    /// <inheritdoc cref="MaterialMixing.Plan"/>
    public void MakeMaterial(ref Dictionary<int, long>? materials, int itemID, long itemNum) =>
        MaterialMixing.Plan(ref materials, itemID, itemNum);
    public bool MaterialCanBeMake(int itemID, long itemNum) => MaterialMixing.IsPossible(itemID, itemNum);

    // Packs and chests of resources: ResourceItems
    /// <inheritdoc cref="ResourceItems.For"/>
    public List<ItemDefine> GetResItems(int currencyID, bool inclueGift = true) => ResourceItems.For(currencyID, inclueGift);
    public List<ItemDefine> GetResGiftItems() => ResourceItems.Chests();
    /// <inheritdoc cref="ResourceItems.Fill"/>
    public void GetResItemData(List<ItemDefine> itemList, ref Holdings itemIndexs) => ResourceItems.Fill(itemList, ref itemIndexs);
    /// <inheritdoc cref="ResourceItems.FillHoldings"/>
    public void GetBagResItemIndexAndNum(List<ItemDefine> itemList, ref Holdings itemIndexs) =>
        ResourceItems.FillHoldings(itemList, ref itemIndexs);
    /// <summary>How many packs and chests could be opened for a currency.</summary>
    public int GetPropNumOfCurrency(int type) => int.CreateSaturating(GetResItems(type).Sum(row => GetItemNum(row.item_id)));
    /// <inheritdoc cref="ResourceItems.AmountIn"/>
    public long GetResItemRealCount(ItemDefine item, int currencyType) => ResourceItems.AmountIn(item, currencyType);
    /// <inheritdoc cref="ResourceItems.Choose"/>
    public void ProcessGift(ItemDefine? giftConfig, int subType, out int index, out ItemDefine? targetItem) =>
        ResourceItems.Choose(giftConfig, subType, out index, out targetItem);

    // Making up for a shortage: ShortageCover
    /// <inheritdoc cref="ShortageCover.Choose"/>
    public void CalculateQuickUseRes(
        IEnumerable<KeyValuePair<int, long>> resTypeAndLackNums, Dictionary<int, Selection> m_QuickUseResAnswer,
        Dictionary<int, bool> m_IsEnough) => ShortageCover.Choose(resTypeAndLackNums, m_QuickUseResAnswer, m_IsEnough);
    public void QuickUseMultiResProps(Dictionary<int, Selection> ItemsAndNum) => ShortageCover.Use(ItemsAndNum);
    public bool CheckIsEnough(long need, List<ItemDefine> items, Holdings itemIndexs, int Type) =>
        ShortageCover.Suffice(need, items, itemIndexs, Type);
    /// <inheritdoc cref="ShortageCover.TakeFew"/>
    public void ResUseGreedyStrategy(Selection Answer, long need, List<ItemDefine> items, Holdings propNumAndIndexs, int currencyType) =>
        ShortageCover.TakeFew(Answer, need, items, propNumAndIndexs, currencyType);
    /// <inheritdoc cref="ShortageCover.TakeAll"/>
    public long AddAllPropToAns(Selection Answer, List<ItemDefine> items, Holdings itemIndexs, int currencyType) =>
        ShortageCover.TakeAll(Answer, items, itemIndexs, currencyType);
}
