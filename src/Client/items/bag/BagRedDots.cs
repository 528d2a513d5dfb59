namespace Client;

/// <summary>What the player has received in this session and not looked at yet.</summary>
internal sealed class BagRedDots(BagProxy bag)
{
    /// <summary>The voucher for a supply card.</summary>
    public const int HalfPriceVoucher = 305200000;

    private const int AfterClear = 0;
    public const int AfterUpdate = 1;

    private readonly Dictionary<long, long> m_counts = [];

    /// <summary>A gain adds to the item's red dot, any loss removes it. True if a tab's count may have changed.</summary>
    public bool Record(long itemId, long nowCount, long oldCount)
    {
        if (Data.Find<ItemDefine>((int)itemId) is not { redDotPrompt: 1 } || !Enum.IsDefined((BagItemType)bag.GetItemTypeById(itemId)))
            return false;

        if (nowCount < oldCount)
            return m_counts.Remove(itemId) || nowCount > 0;
        if (nowCount == oldCount && oldCount != 0)
            return false;

        m_counts[itemId] = nowCount - oldCount + (oldCount == 0 ? 0 : m_counts.GetValueOrDefault(itemId));
        if (itemId == HalfPriceVoucher && nowCount > 0)
            UI.s_HalfPrice.Show();
        return true;
    }

    public bool Has(long itemId) => m_counts.GetValueOrDefault(itemId) > 0;

    /// <param name="type">A value of <see cref="BagItemType"/>.</param>
    public long CountOf(int type) => m_counts.Where(dot => bag.GetItemTypeById(dot.Key) == type).Sum(dot => dot.Value);

    public long Total => m_counts.Values.Sum();

    /// <param name="index">The item's id, under which its dot is kept.</param>
    public void Clear(long index, long itemId)
    {
        if (bag.GetItemTypeById(index) == bag.GetItemTypeById(itemId) && m_counts.Remove(index))
            Notify(CmdConstant.ItemReddotChange, AfterClear);
    }

    public void ClearTab(int type)
    {
        Drop(id => bag.GetItemTypeById(id) == type);
        Notify(CmdConstant.ItemReddotChange, AfterClear);
    }

    public void ClearAll()
    {
        m_counts.Clear();
        Notify(CmdConstant.ItemReddotChange, AfterClear);
    }

    public void DropOfSpentItems() => Drop(id => bag.GetItemNum((int)id) < m_counts[id]);

    private void Drop(Func<long, bool> goes)
    {
        foreach (var id in m_counts.Keys.Where(goes).ToList())
            m_counts.Remove(id);
    }
}
