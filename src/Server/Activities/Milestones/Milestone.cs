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
    public static Milestone? Current(Turn turn) => turn.Find<Milestone>(LastOrder(turn)) is { IsOver: false } current ? current : null;

    /// <summary>The chapter that can begin; null while another runs, and after the last.</summary>
    public static EvolutionMilestoneDefine? Next(Turn turn) => Current(turn) == null && LastOrder(turn) + 1 is var next
        ? turn.Tables.All<EvolutionMilestoneDefine>().FirstOrDefault(row => row.order == next) : null;

    public EvolutionMilestoneDefine RowIn(ITables tables) => tables.All<EvolutionMilestoneDefine>().First(row => row.order == Id);

    /// <summary>0 before the first. One that has been set aside has an order below that.</summary>
    private static long LastOrder(Turn turn) => turn.Db.ExecuteScalar<long>("select max(Id) from milestones where Id > 0");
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
