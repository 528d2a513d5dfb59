namespace Client;

/// <summary>The tabs of the bag; also the first digit of an item's id.</summary>
public enum BagItemType
{
    Resource = 1,
    Speedup = 2,
    Boost = 3,
    Equipment = 4,
    Other = 5,
}

/// <summary>How many of an item the player has.</summary>
public class ItemInfo(int itemId, long count)
{
    public ItemInfo(Protomsg.ItemInfo item) : this((int)item.ItemId, item.Count)
    {
    }

    public int ItemID { get; set; } = itemId;

    public long ItemNum { get; set; } = count;

    /// <summary>The hero who wears a piece of equipment; below 1 if nobody does.</summary>
    public long HeroID { get; set; }
}
