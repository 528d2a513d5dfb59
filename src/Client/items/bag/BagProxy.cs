using Protomsg;

namespace Client;

/// <summary>The player's items, and every request that uses or buys one.</summary>
public sealed partial class BagProxy : GameProxy
{
    public const string ProxyNAME = nameof(BagProxy);

    private const int IdsPerTab = 100_000_000;
    private const int ActionPointSubType = 8;

    /// <summary>The open windows that show by themselves what an item gives. They can lie on each other.</summary>
    private readonly HashSet<object> m_rewardTellers = [];

    /// <summary>No reward window follows a use.</summary>
    public bool IgnoreUstItemRewardShow => m_rewardTellers.Count > 0;

    public OrderedDictionary<long, ItemInfo> Items { get; } = [];

    /// <summary>The item of the last update notice.</summary>
    public List<long> ItemIdChangeList { get; } = [];

    public override void OnRegister() => CoreUtils.logService.Info(" BagProxy register");

    public override void OnRemove() => CoreUtils.logService.Info(" BagProxy remove");

    /// <param name="window">It shows by itself what an item gives.</param>
    /// <param name="isOpen">False when it closes.</param>
    public void TellsRewards(object window, bool isOpen)
    {
        if (isOpen)
            m_rewardTellers.Add(window);
        else
            m_rewardTellers.Remove(window);
    }

    public long GetItemNum(int itemID) => Items.TryGetValue(itemID, out var item) ? item.ItemNum : 0;

    /// <summary>The tab that an id belongs to, a value of <see cref="BagItemType"/>.</summary>
    public int GetItemTypeById(long itemId) => (int)itemId / IdsPerTab;

    public bool IsChest(ItemDefine itemDefine) => itemDefine.type == (int)ItemType.KItemTypeGift;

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
        m_materialItemInfos.Clear();
        m_equipItemInfos.Clear();
        foreach (var item in notice.Infos)
        {
            Items[item.ItemId] = new ItemInfo(item);
            SaveNewItemToLocal(item.ItemId);
            FileEquipment(item);
        }

        DropReddotsOfSpentItems();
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
        var hasReddotChanged = ReddotRecord(id, update.Count, oldCount);
        ItemIdChangeList.Clear();
        ItemIdChangeList.Add(id);
        SaveNewItemToLocal(id);
        FileEquipment(update);
        Notify(CmdConstant.ItemInfoChange, item);
        if (hasReddotChanged)
            Notify(CmdConstant.ItemReddotChange, ReddotAfterUpdate);
    }
}
