/*
 * Fetches battle reports into two separate stores, one for the player's own mails and one for
 * shared ones, each announcing arrivals with its own notification. A report that was decoded is
 * put in LastBattleReport before that notification goes out.
 */
using SprotoType;

namespace Client;

public sealed partial class EmailProxy
{
    /// <summary>The file that was decoded last, for the developers' tools.</summary>
    public BattleReportEx? LastBattleReport;

    private readonly BattleReportFiles m_ownReports = new(CmdConstant.GetEmailFightDetail);
    private readonly BattleReportFiles m_sharedReports = new(CmdConstant.GetSharedEmailFightDetail);

    /// <summary>
    /// The store ignores a request for a mail whose download is still under way.
    /// </summary>
    public void RequestFightDetail(long mailId, string url, bool shared = false) =>
        (shared ? m_sharedReports : m_ownReports).Request(mailId, url, report => LastBattleReport = report);

    public BattleReportEx? GetBattleReportEx(long mailId) => m_ownReports.Reports.GetValueOrDefault(mailId);

    public bool IsGetBattleReportEx(long mailId) => m_ownReports.Reports.ContainsKey(mailId);

    public BattleReportEx? GetShareBattleReportEx(long mailId) => m_sharedReports.Reports.GetValueOrDefault(mailId);

    public bool IsGetShareBattleReportEx(long mailId) => m_sharedReports.Reports.ContainsKey(mailId);
}
