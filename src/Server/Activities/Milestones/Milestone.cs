using SQLite;

namespace Server;

/// <summary>A chapter of the kingdom that has begun. Its id is the order of its row.</summary>
[Table("milestones")]
internal sealed class Milestone : KeyedRow
{
    public const long FirstBoard = 1_000_000_000;

    public long Begin { get; set; }

    /// <summary>Earlier than planned if the kingdom has reached a goal at which the chapter closes.</summary>
    public long End { get; set; }

    public bool IsOver { get; set; }

    /// <summary>Until when the computer players have done their part. 0 is from the beginning.</summary>
    public long OthersUntil { get; set; }

    /// <summary>What all players have done together.</summary>
    public long Value { get; set; }

    public long PlayerBoard => FirstBoard + (Id * 10);

    public long AllianceBoard => PlayerBoard + 2;

    /// <summary>Null before the first and after the last.</summary>
    public static Milestone? Current(Turn turn) =>
        turn.Find<Milestone>(turn.Db.ExecuteScalar<long>("select max(Id) from milestones")) is { IsOver: false } current ? current : null;

    public EvolutionMilestoneDefine RowIn(ITables tables) => tables.All<EvolutionMilestoneDefine>().First(row => row.order == Id);
}

[Table("milestone_claims")]
internal sealed class MilestoneClaim : PlayerRow
{
    public long Milestone { get; set; }
}

/// <summary>Whom a milestone rewards, as its table numbers it.</summary>
internal enum MilestoneGoal
{
    Kingdom = 1,
    Player = 2,
    BestAlliances = 3,
    Alliance = 4,
}
