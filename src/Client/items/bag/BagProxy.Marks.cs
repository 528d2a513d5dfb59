namespace Client;

// What the player has not looked at yet: red dots count the pieces received in this session, new marks are kept on the device.
public sealed partial class BagProxy
{
    /// <summary>The voucher for a supply card.</summary>
    public const int HalfPriceVoucher = 305200000;

    private const int ReddotAfterClear = 0;
    private const int ReddotAfterUpdate = 1;
    private const int NewMark = 1;
    private const int SeenMark = -1;

    private readonly Dictionary<long, long> m_reddotRecord = [];

    /// <summary>A gain adds to the item's red dot, any loss removes it. True if a tab's count may have changed.</summary>
    public bool ReddotRecord(long itemId, long nowCount, long oldCount)
    {
        if (Data.Find<ItemDefine>((int)itemId) is not { redDotPrompt: 1 } || !Enum.IsDefined((BagItemType)GetItemTypeById(itemId)))
            return false;

        if (nowCount < oldCount)
            return m_reddotRecord.Remove(itemId) || nowCount > 0;
        if (nowCount == oldCount && oldCount != 0)
            return false;

        m_reddotRecord[itemId] = nowCount - oldCount + (oldCount == 0 ? 0 : m_reddotRecord.GetValueOrDefault(itemId));
        if (itemId == HalfPriceVoucher && nowCount > 0)
            UI.s_HalfPrice.Show();
        return true;
    }

    public bool IsShowReddot(long itemId) => m_reddotRecord.GetValueOrDefault(itemId) > 0;

    /// <param name="type">A value of <see cref="BagItemType"/>.</param>
    public long GetBagReddotNumByType(int type) => m_reddotRecord.Where(dot => GetItemTypeById(dot.Key) == type).Sum(dot => dot.Value);

    public long GetBagReddotTotal() => m_reddotRecord.Values.Sum();

    /// <param name="index">The item's id, under which its dot is kept.</param>
    public void ClearReddotRecordByIndex(long index, long itemId)
    {
        if (GetItemTypeById(index) == GetItemTypeById(itemId) && m_reddotRecord.Remove(index))
            Notify(CmdConstant.ItemReddotChange, ReddotAfterClear);
    }

    public void ClearReddotRecordByType(int type)
    {
        DropReddots(id => GetItemTypeById(id) == type);
        Notify(CmdConstant.ItemReddotChange, ReddotAfterClear);
    }

    public void ClearAllReddotRecord()
    {
        m_reddotRecord.Clear();
        Notify(CmdConstant.ItemReddotChange, ReddotAfterClear);
    }

    /// <summary>Marks an item as new unless it has ever been marked.</summary>
    public void SaveNewItemToLocal(long itemId)
    {
        if (Preferences.GetInt(MarkKey(itemId)) == 0)
            Preferences.SetInt(MarkKey(itemId), NewMark);
    }

    public void SetLocalItemToOld(long itemId)
    {
        if (isNewItem(itemId))
            Preferences.SetInt(MarkKey(itemId), SeenMark);
    }

    public bool isNewItem(long itemId) => Preferences.GetInt(MarkKey(itemId)) > 0;

    /// <summary>The item is new again when it next arrives.</summary>
    public void ClearLocalItem(long itemId) => Preferences.Delete(MarkKey(itemId));

    private static string MarkKey(long itemId) => $"{Proxy<PlayerProxy>().Rid}/itemIndex:{itemId}";

    private void DropReddotsOfSpentItems() => DropReddots(id => GetItemNum((int)id) < m_reddotRecord[id]);

    private void DropReddots(Func<long, bool> goes)
    {
        foreach (var id in m_reddotRecord.Keys.Where(goes).ToList())
            m_reddotRecord.Remove(id);
    }
}
