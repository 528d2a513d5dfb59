/*
 * Turns reports of battles, scouts, rallies and gatherers into arguments for their texts.
 * ReadReport picks the message type by the mail's type, and for some also a subtype, then lets a
 * short lambda or one of the methods below fill the lists. Battle and Gathering also store a
 * structured report on the mail. All of it works on the mail and content that the rest of MailBody
 * shares, and a type not listed gives false.
 */
using Protomsg;
using static Protomsg.MailType;
using static Protomsg.EntityType;

namespace Client;

// Reports of battles, scouts and gatherers.
internal sealed partial class MailBody
{
    private const int RallyOfText = 200097;

    /// <summary>
    /// Tagged packs an alliance's tag and a name or id into one argument, so "ABC" and 12 become
    /// "ABC,12" and the numbering does not shift. The range cases depend on the numeric order of
    /// MailType: a new value placed between their ends would be read as the same message.
    /// </summary>
    private bool ReadReport() => mail.Type switch
    {
        KMailBattleReport => Read<BattleMail>(Battle),
        KMailKillBarbarianFort =>
            Read<BarbarianFortContent>(it => Body(it.Position, it.Id, it.DamagePercent, it.RewardLevel), MailSubType.Battle),
        KMailKillSummon => Read<SummonContent>(it => Subtitle(it.Id).Body(it.Position, it.Position, it.Id), MailSubType.Battle),
        KMailGuildCastleInPeaceShield => Read<NormalMailContent>(it => Both([.. it.Extras.Take(1)])),
        KMailGuildCancelMarch => Read<GuildCancelMarchContent>(it => RallyTarget(it.Target ?? new())),

        KMailScoutCastle or KMailScoutResource or KMailScoutGuildMarch or KMailScoutArmy =>
            Read<ScoutMailContent>(it => Both(Tagged(it.Owner?.GuildShortName, it.Owner?.PlayerName))),
        KMailScoutGuild or KMailScoutWorldBuild => Read<ScoutMailContent>(it => Both(Tagged(it.Owner?.GuildShortName, it.ConfigId))),
        KMailScoutGuildFailedDisappear => Read<ScoutCommonContent>(it => Both(Tagged(it.Target?.GuildShortName, it.ConfigId))),
        KMailScoutFailedProtecting or KMailScoutFailedOccupied or KMailScoutFailedGuildBuildFriend =>
            Read<ScoutCommonContent>(it => Both(Tagged(it.Owner?.GuildShortName, it.ConfigId))),
        KMailScoutAntiInvestigation or KMailScoutFailedCastleMove or KMailScoutFailedCastleInPeaceShield or KMailScoutResourceNoArmy
            or KMailScoutArmyFail or KMailScoutFailFriend => Read<ScoutCommonContent>(it => Both(it.Target?.PlayerName)),
        >= KMailScoutedFailedCastleInPeaceShield and <= KMailBeScoutedArmy => Read<ScoutCommonContent>(it => Both(it.Owner?.PlayerName)),
        KMailBeScoutedGuild =>
            Read<ScoutCommonContent>(it => Subtitle(it.Owner?.PlayerName, it.ConfigId).Body(it.ConfigId, it.Owner?.PlayerName)),
        KMailBeScoutedWorldBuild => Read<ScoutCommonContent>(it => Both(it.ConfigId).Body(it.Owner?.PlayerName)),

        KMailReportCollect => Read<ReportCollectContent>(Gathering, MailSubType.RssCollect),
        >= KScoutFindVillageEmail and <= KScoutFindTempleEmail => Read<ScoutFindContent>(it => Body(it.Position), MailSubType.Discover),
        KMailVisitCaveSuccess or KMailVisitCaveFail => Read<VisitCaveContent>(it => Body(it.Position), MailSubType.VisitCave),
        _ => false,
    };

    /// <summary>
    /// Stores the report on the mail before handing that mail to SubtitleArgumentsOf. The list that
    /// comes back replaces the subtitle's arguments instead of being added to them.
    /// </summary>
    private void Battle(BattleMail report)
    {
        mail.BattleMailInfo = new BattleMailInfo(report);
        content.subTitleContents = BattleReportTexts.SubtitleArgumentsOf(mail);
    }

    private void RallyTarget(EntityBaseData target)
    {
        // Holy places, barbarian forts and summons pass on their id as a number, the others a
        // finished name. An alliance building whose row is missing from the table falls through to
        // null.
        object? name = target.Type switch
        {
            KEntityTypeGuildFort or KEntityTypeGuildFlag when Data.Find<AllianceBuildingTypeDefine>((int)target.ConfigId) is { } row =>
                Text(TagAndNameText, target.GuildShortName, Text(row.l_nameId)),
            KEntityTypeTemple or KEntityTypePass or KEntityTypeBarbarianFort or KEntityTypeSummon => target.ConfigId,
            KEntityTypeGuildMarch => Text(RallyOfText, target.GuildShortName),
            KEntityTypeCastle => UIHelper.GetPlayerName(target.Name, target.GuildShortName),
            _ => null,
        };
        // Null adds no argument at all, which differs from adding an empty one.
        if (name != null)
            Subtitle(name);
    }

    private void Gathering(ReportCollectContent report)
    {
        // The entity type decides here both which table explains the id and how the report is
        // marked below.
        var (id, isShared) = ((int)report.CollectId, report.EntityType == KEntityTypeGuildCollect);
        var nameId = isShared ? Data.Find<AllianceBuildingTypeDefine>(id)?.l_nameId : Data.Find<ResourceGatherTypeDefine>(id)?.l_nameId;
        // An unknown id still adds an empty argument, so that number 0 exists for the text.
        Subtitle(nameId == null ? "" : Text(nameId.Value));
        // The total adds up the goods attached to the mail, whatever their kind: 300 and 200 give
        // 500, and no goods give 0. The extra yield comes from the report and is kept apart.
        mail.resourceCollectReport = new CollectReport
        {
            resourceTypeId = id,
            type = isShared ? CollectReport.AllianceBuilding : CollectReport.ResourcePoint,
            resource = (mail.MailInfo.Ress?.Ress?.Res ?? []).Aggregate(0L, (sum, goods) => sum + (long)goods.Value),
            pos = report.Pos ?? new(),
            extraResource = (long)report.ExtraValue,
        };
    }
}
