namespace Client;

/// <summary>Opens the bag on a tab, and can point at an item.</summary>
public sealed class BagParam
{
    /// <summary>A value of <see cref="BagItemType"/>.</summary>
    public int PageType = (int)BagItemType.Resource;

    /// <summary>Above 0, the sub-type of the item to find.</summary>
    public int SubType;

    /// <summary>Without a sub-type, the tab column of the item to find.</summary>
    public int Type;

    public bool IsFindItem;

    /// <summary>The position of the wanted item with the lowest id; 0 without one.</summary>
    public int FindIn(List<ItemDefine> items) =>
        items.Where(item => IsFindItem && (SubType > 0 ? item.subType == SubType : Type > 0 && item.tab == Type))
            .MinBy(item => item.item_id) is { } found ? items.IndexOf(found) : 0;
}
