using SQLite;

namespace Server;

/// <summary>What a player has exactly one of. It is compared by value to find changes, so lists go into tables of their own.</summary>
[Table("players")]
internal sealed record Player
{
    [PrimaryKey, AutoIncrement]
    public long Id { get; set; }

    public string Name { get; set; } = "";

    /// <summary>The name as it is compared and searched; <see cref="Rename"/> sets both.</summary>
    [Unique]
    public string NameKey { get; set; } = "";

    public int CampId { get; set; }

    public int OriginalCampId { get; set; }

    public int HeadId { get; set; }

    public int FrameId { get; set; }

    public long Food { get; set; }

    public long Wood { get; set; }

    public long Stone { get; set; }

    public long Gold { get; set; }

    public long Gems { get; set; }

    public long PaidGems { get; set; }

    public long Power { get; set; }

    public int ActionPoints { get; set; }

    /// <summary>When the action points last changed.</summary>
    public long ActionPointsTime { get; set; }

    /// <summary>A bit for each group of push messages.</summary>
    public long PushSwitches { get; set; }

    public bool HasRatingReward { get; set; }

    public long CastleEntityId { get; set; }

    /// <summary>In thousandths of a client unit, as on the wire.</summary>
    public long CastleX { get; set; }

    public long CastleY { get; set; }

    [Ignore]
    public string Head => $"{HeadId}|{FrameId}";

    public void Rename(string name)
    {
        Name = name;
        NameKey = PlayerNames.KeyOf(name);
    }

    public long AmountOf(CurrencyType currency) => currency switch
    {
        CurrencyType.KCurrencyTypeEmoney => Gems,
        CurrencyType.KCurrencyTypeGold => Gold,
        CurrencyType.KCurrencyTypeFood => Food,
        CurrencyType.KCurrencyTypeWood => Wood,
        CurrencyType.KCurrencyTypeStone => Stone,
        CurrencyType.KCurrencyTypeFeeEmoney => PaidGems,
        _ => 0,
    };

    /// <summary>Takes the free gems first.</summary>
    public void PayGems(long price)
    {
        Refusal.Unless(price <= Gems + PaidGems, ErrorCode.KEcgeneralNotEnoughResource);
        var free = Math.Min(price, Gems);
        Gems -= free;
        PaidGems -= price - free;
    }
}
