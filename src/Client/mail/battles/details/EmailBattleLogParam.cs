using SprotoType;

namespace Client;

/// <summary>Which battle of a downloaded report the log tells.</summary>
/// <param name="Report">The file.</param>
/// <param name="EmailType">The mail's row, which says how the armies met.</param>
/// <param name="reportSubTile">Own id, name and tag; the opponent's id, building, name and tag.</param>
/// <param name="TargetObjectIndex">The opponent.</param>
public sealed record EmailBattleLogParam(BattleReportEx Report, int EmailType, List<string> reportSubTile, long TargetObjectIndex);
