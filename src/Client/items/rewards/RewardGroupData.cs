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

    public RewardAllianceGift? AllianceGiftData { get; set; }

    public RewardHeroData? HeroData { get; set; }

    /// <summary>A text id, then its arguments. Null if the tables do not know the thing.</summary>
    public List<string>? name { get; set; }

    public long number { get; set; }

    /// <summary>Set only for the rewards of a group; the payload always has the id.</summary>
    public int Id { get; set; }

    /// <summary><see cref="FlyPrefab"/> flies to <see cref="EndPos"/>, in place of the usual flight.</summary>
    public bool IsSetFlyData { get; set; }

    public string? FlyPrefab { get; set; }

    public Vector3 EndPos { get; set; }
}

/// <summary>A reward without what it takes to show it.</summary>
public sealed class RewardData
{
    public EnumRewardType RewardType;
    public int Id;
    public int Number;

    /// <summary>A hero that the player did not have.</summary>
    public bool isNew;
}
