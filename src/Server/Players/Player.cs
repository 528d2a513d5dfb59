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

    /// <summary>The civilisation that the player had until the tables lost it, and has again with them; 0 for none.</summary>
    public int FormerCampId { get; set; }

    public int HeadId { get; set; }

    public int FrameId { get; set; }

    public long Food { get; set; }

    public long Wood { get; set; }

    public long Stone { get; set; }

    public long Gold { get; set; }

    public long Gems { get; set; }

    public long PaidGems { get; set; }

    public long VipPoints { get; set; }

    /// <summary>The player's own points in the alliance's store.</summary>
    public long Merit { get; set; }

    public long Power { get; set; }

    /// <summary>What the player had before and can have again: cancelled, felled or healed. It is no gain when it comes back.</summary>
    public long PowerToRegain { get; set; }

    /// <summary>0 outside.</summary>
    [Indexed]
    public long AllianceId { get; set; }

    public long ActionPoints { get; set; }

    /// <summary>When the action points last changed.</summary>
    public long ActionPointsTime { get; set; }

    /// <summary>How many have grown back only because marches that are out have paid. So many fewer come back if those turn round.</summary>
    public long ReplacedPoints { get; set; }

    /// <summary>A bit for each group of push messages.</summary>
    public long PushSwitches { get; set; }

    public bool HasRatingReward { get; set; }

    public long CastleEntityId { get; set; }

    [Ignore]
    public string Head => $"{HeadId}|{FrameId}";

    /// <returns>How much of the new power the player never had.</returns>
    public long TakePower(long power)
    {
        var rise = power - Power;
        Power = power;
        if (rise > 0)
            return Earn(rise);

        PowerToRegain -= rise;
        return 0;
    }

    /// <returns>How much of a rise the player never had.</returns>
    public long Earn(long rise)
    {
        var regained = Math.Clamp(PowerToRegain, 0, rise);
        PowerToRegain -= regained;
        return rise - regained;
    }

    public void Rename(string name)
    {
        Name = name;
        NameKey = PlayerNames.KeyOf(name);
    }
}
