namespace Client;

/// <summary>Who has carried off what from one battle.</summary>
/// <param name="leaderId">The entity of the side's leader.</param>
/// <param name="MailBattleReportResources">A share for each army.</param>
public sealed record ArmyPlunderDetail(long leaderId, List<MailBattleReportResource> MailBattleReportResources);
