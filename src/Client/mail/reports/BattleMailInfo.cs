using Protomsg;

namespace Client;

/// <summary>A battle report: the battles that one march, rally or defence has fought in a row.</summary>
public sealed class BattleMailInfo(BattleMail mail)
{
    public const int Outcomes = 3;

    private const int SamplesOfOneRound = 2;

    /// <summary>The earliest first.</summary>
    public List<BattleReportContent> BattleReportContents =
        [.. mail.BattleReport.Select(report => new BattleReportContent(report)).OrderBy(battle => battle.StartTime)];

    /// <summary>Troops that came and went, by the moment.</summary>
    public OrderedDictionary<long, List<TroopDelta>> TroopDeltasDictionary = new(mail.TroopDelta
        .GroupBy(delta => delta.Time, delta => new TroopDelta(delta)).Select(moment => KeyValuePair.Create(moment.Key, moment.ToList())));

    public List<TroopSample> TroopSamples = [.. mail.TroopNumSample.Select(sample => new TroopSample(sample))];
    public BattleVictoryType VictoryType = mail.Victor;

    /// <summary>The soldiers who came in the middle of it: allies, recruits and the healed.</summary>
    public long Joined => TroopDeltasDictionary.Values.SelectMany(changes => changes).Sum(change => Math.Max(0L, change.TroopNumDelta));

    /// <summary>The mail table lists a report's titles for victory, defeat and draw. −1 for anything else.</summary>
    public int OutcomeIndex =>
        Array.IndexOf([BattleVictoryType.KBvtWin, BattleVictoryType.KBvtLose, BattleVictoryType.KBvtDraw], VictoryType);

    /// <summary>Who was beaten at the first blow has learned nothing of the enemy.</summary>
    public bool IsOneRoundFailed(BattleReportContent battle) =>
        battle.BattleResult == BattleVictoryType.KBvtLose && TroopSamples.Count <= SamplesOfOneRound;
}

/// <summary>One battle, seen from the side of the report's owner.</summary>
public sealed class BattleReportContent(BattleReport report)
{
    public uint BattleLogID = report.BattleLogId;
    public BREntity FriendlyEntity = report.Entity1 ?? new();
    public BREntity EnemyEntity = report.Entity2 ?? new();
    public vector2d Position = report.Position ?? new();
    public long StartTime = report.StartTime;
    public long EndTime = report.EndTime;
    public BattleType BattleType = report.BattleType;
    public BattleVictoryType BattleResult = report.Victor;

    /// <summary>Against barbarians and the garrisons of the land.</summary>
    public bool BattleTypeIsPVE => (int)BattleType is >= 100 and < 200;

    public BattleVictoryType EnemyResult => BattleResult switch
    {
        BattleVictoryType.KBvtWin => BattleVictoryType.KBvtLose,
        BattleVictoryType.KBvtLose => BattleVictoryType.KBvtWin,
        _ => BattleVictoryType.KBvtDraw,
    };
}
