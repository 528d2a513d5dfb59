using SQLite;

namespace Server;

[Table("alliances")]
internal sealed class Alliance : KeyedRow
{
    public string Name { get; set; } = "";
    public string Tag { get; set; } = "";
    public uint Flag { get; set; }
    public long LeaderId { get; set; }
    public string Bulletin { get; set; } = "";
    public string WelcomeMail { get; set; } = "";
    public int Language { get; set; }
    public GuildJoinType JoinType { get; set; }

    /// <summary>The gift levels that it has risen.</summary>
    public int GiftSteps { get; set; }

    public int RecommendedStudy { get; set; }

    /// <summary>The technology under research; 0 for none.</summary>
    public int RunningStudy { get; set; }

    public long StudyStartTime { get; set; }
    public long StudyEndTime { get; set; }

    /// <summary>When its resource points have last yielded.</summary>
    public long YieldTime { get; set; }

    public int GiftLevel => 1 + GiftSteps;
}

/// <summary>A row of which an alliance has any number. They go when it is dissolved.</summary>
internal abstract class AllianceRow
{
    [PrimaryKey, AutoIncrement]
    public long Id { get; set; }

    [Indexed]
    public long AllianceId { get; set; }
}

/// <summary>A player's place in the alliance, under the player's id. It goes when they leave.</summary>
[Table("members")]
internal sealed class Member : KeyedRow
{
    public GuildPosition Rank { get; set; }
    public long JoinTime { get; set; }
    public GuildOfficial Office { get; set; }
    public long OfficeTime { get; set; }

    /// <summary>When they have last collected their share of the resource points.</summary>
    public long ShareTime { get; set; }

    /// <summary>What their share had grown to at that time, as <see cref="Goods.ToBytes"/> writes it.</summary>
    public byte[] Booked { get; set; } = [];

    public long BookedTime { get; set; }

    /// <summary>The scores of this week's boards.</summary>
    public long Donated { get; set; }

    public long Built { get; set; }
    public long Helped { get; set; }
    public long Supplied { get; set; }

    /// <summary>For the thanks at midnight.</summary>
    public long DonatedToday { get; set; }
}

/// <summary>What a player has given and got in any alliance, under the player's id: changing it resets no limit.</summary>
[Table("contributions")]
internal sealed class Contribution : KeyedRow
{
    public int ChancesUsed { get; set; }

    /// <summary>When a chance to donate last came back, or the first was used.</summary>
    public long ChancesTime { get; set; }

    public long TotalScore { get; set; }
    public long LastTreasureId { get; set; }
    public long GiftsClearedAt { get; set; }

    /// <summary>The day that the counts below are of.</summary>
    public long Day { get; set; }

    public int Score { get; set; }
    public int GemDonations { get; set; }
    public int HelpMerit { get; set; }
    public int Helps { get; set; }
    public int CuresAsked { get; set; }

    public static Contribution Of(Turn turn, Player player)
    {
        var row = turn.Find<Contribution>(player.Id) ?? new Contribution { Id = player.Id };
        if (turn.Now / TimeSpan.SecondsPerDay is var today && row.Day != today)
            (row.Day, row.Score, row.GemDonations, row.HelpMerit, row.Helps, row.CuresAsked) = (today, 0, 0, 0, 0, 0);

        return row;
    }
}
