namespace Client;

public enum UseItemType
{
    kActionPower,
    kVipPoint,
}

/// <summary>Which points the player wants to top up with items.</summary>
public sealed class UseItemViewData
{
    public UseItemType ItemType { get; set; }

    /// <summary>The action points that the action under way needs; 0 without one.</summary>
    public int costAp { get; set; }
}
