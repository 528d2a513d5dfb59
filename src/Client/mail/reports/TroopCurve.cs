using Protomsg;

namespace Client;

/// <summary>How many soldiers the report's owner had over the whole engagement.</summary>
public sealed class TroopCurve
{
    /// <summary>In seconds since 1970. A report without samples spans its battles.</summary>
    public readonly long warStartTime, warEndTime;

    private const float LineWidth = 8;

    private readonly List<TroopSample> m_samples;

    public TroopCurve(BattleMailInfo report)
    {
        m_samples = report.TroopSamples;
        var battles = report.BattleReportContents;
        warStartTime = Begin?.Time ?? battles.Select(battle => battle.StartTime).DefaultIfEmpty().Min();
        warEndTime = Math.Max(warStartTime, End?.Time ?? battles.Select(battle => battle.EndTime).DefaultIfEmpty().Max());
    }

    public static Color FormulaColor { get; } = Color.Parse("#019ABF");

    private bool IsAtOnce => warEndTime == warStartTime;

    private TroopSample? Begin => m_samples.Find(sample => sample.TroopSampleType == BRTroopSampleType.KTroopSampleTypeBegin);

    private TroopSample? End =>
        m_samples.Find(sample => sample.TroopSampleType == BRTroopSampleType.KTroopSampleTypeEnd) ?? m_samples.LastOrDefault();

    public long GetBeginArmyCount() => Begin?.RemainArmy ?? 0;

    public long GetEndArmyCount() => End?.RemainArmy ?? 0;

    public long GetMaxArmyCount() => m_samples.Select(sample => (long)sample.RemainArmy).DefaultIfEmpty().Max();

    /// <summary>Where a moment lies in the engagement, from 0 to 1. One that was over at once fills the whole span.</summary>
    public float GetTimePercent(long time) => (float)(time - warStartTime) / Math.Max(1, warEndTime - warStartTime);

    /// <summary>The points of the chart: the beginning, and one for each sample.</summary>
    public List<FunctionFormula> GetFormulas()
    {
        var max = Math.Max(1, GetMaxArmyCount());
        return m_samples.Count == 0
            ? []
            :
            [
                Point(GetBeginArmyCount(), 0),
                .. m_samples.Select(sample => Point(sample.RemainArmy, GetTimePercent(sample.Time))),
                .. IsAtOnce ? [Point(GetEndArmyCount(), 1)] : Array.Empty<FunctionFormula>(),
            ];

        FunctionFormula Point(long count, float length) =>
            new(FormulaColor, LineWidth) { heightPercent = (float)count / max, lengthPercent = length };
    }
}
