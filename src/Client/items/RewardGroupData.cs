namespace Client;

/// <summary>The kinds of reward, as the tables and the server number them.</summary>
public enum EnumRewardType
{
    None = 0,
    Currency = 1,
    Item = 2,
    Tech = 10,
    Hero = 11,
    Soldier = 12,
    AllianceGift = 14,
}

/// <summary>One reward, ready to be shown. Only the payload of its kind is set.</summary>
public sealed class RewardGroupData
{
    /// <summary>A value of <see cref="EnumRewardType"/>.</summary>
    public int RewardType { get; set; }

    public RewardCurrencyData? CurrencyData { get; set; }

    public RewardItemData? ItemData { get; set; }

    public RewardSoldierData? SoldierData { get; set; }

    /// <summary>A text id, then its arguments.</summary>
    public List<string>? name { get; set; }

    public long number { get; set; }
}

/// <summary>The payload of a reward of currency.</summary>
public sealed class RewardCurrencyData
{
    public int ID;
    public string iconID = "";
}

/// <summary>The payload of a reward of items.</summary>
public sealed class RewardItemData
{
    public int ID;
    public List<string>? l_nameID;
    public string itemIcon = "";
}

/// <summary>The payload of a reward of troops.</summary>
public sealed class RewardSoldierData
{
    public int ID;
    public string icon = "";
}
