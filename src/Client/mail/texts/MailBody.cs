/*
 * Decodes a mail's body and collects the arguments with which its title, subtitle and text are
 * filled. Of is the entry point: it creates the content, stores it on the mail and runs Unpack,
 * which tries four readers until one knows the mail's type. Each reader passes a message type and
 * a filling step to Read, which decodes the body and runs the step if that succeeds. The steps add
 * values through Title, Subtitle, Body and Both, where Plain turns each into escaped text.
 * Battles, players, goods and the like are stored on the mail itself for the views.
 */
using Engine.Typography;
using Google.Protobuf;
using Protocol;
using Protomsg;
using static Protomsg.EntityType;
using static Protomsg.MailType;

namespace Client;

/// <summary>
/// Reads one mail's body by its type, into the arguments of the table's texts. A report can come from another player, so every
/// part of a body may be missing.
/// </summary>
internal sealed class MailBody(EmailInfo mail, EmailContent content)
{
    private const int TagAndNameText = 300030, RallyOfText = 200097;

    /// <summary>The name of the event that sent such letters before any other did, and did not name itself.</summary>
    private const string FirstDaysText = "3260033";

    /// <summary>Reads the body at the first call.</summary>
    public static EmailContent Of(EmailInfo mail)
    {
        // The content is attached to the mail before Unpack runs. A call to Of for the same mail
        // during unpacking therefore gets the half-filled object instead of starting again, and a
        // body that could not be read is not tried a second time.
        if (mail.emailContent == null)
            new MailBody(mail, mail.emailContent = new EmailContent()).Unpack();
        return mail.emailContent;
    }

    /// <summary>For a mail that is not the player's own: one that has been shared in the chat.</summary>
    public static EmailInfo Read(MailInfo info)
    {
        // Unpacks at once, so the mail comes back with its content and the fields that the filling
        // steps set.
        var mail = new EmailInfo(info);
        Of(mail);
        return mail;
    }

    /// <summary>One argument: a place as "x,y", a number in decimal, a text so that it cannot act as markup.</summary>
    public static string Plain(object? value) => value switch
    {
        vector2d place => $"{place.X},{place.Y}",
        Enum member => member.ToString("D"),
        _ => RichText.Escape(value?.ToString()),
    };

    /// <summary>The form in which the tokens take a name with its alliance's tag.</summary>
    public static string Tagged(string? tag, object? name) => string.IsNullOrEmpty(tag) ? $"{name}" : $"{tag},{name}";

    /// <summary>A player's name with the alliance's tag, for a label.</summary>
    public static string PlayerName(string? name, string? tag) => UIHelper.GetPlayerName(Plain(name), Plain(tag))!;

    /// <summary>
    /// Both parts pass through Plain, so the result can go into a label that understands markup.
    /// </summary>
    public static string PlayerName(EntityOwnerData player) => PlayerName(player.PlayerName, player.GuildShortName);

    /// <summary>
    /// Goes by the titles: each is joined with the first content of the same language. A language
    /// that has content but no title yields no entry, and a title without content goes through
    /// MailTexts.Fail with an empty text.
    /// </summary>
    public static List<SystemAnnounceMailContent> VersionsOf(SystemAnnounceContent announcement) =>
    [
        .. (announcement.Content?.Title ?? []).Select(title => new SystemAnnounceMailContent
        {
            LanguageType = title.Type,
            Title = title.Title,
            Content = announcement.Content!.Content.FirstOrDefault(body => body.Type == title.Type)?.Content
                ?? MailTexts.Fail("", $"系统邮件多语言中未找到目标语言的Content{title.Type}"),
        }),
    ];

    /// <summary>
    /// The readers are tried in this order, and the first that answers true ends the search. If
    /// none knows the type, the content stays empty. A type listed in two readers would be handled
    /// by the earlier one.
    /// </summary>
    private void Unpack() => _ = ReadSystemMail() || ReadReport() || ReadAllianceMail() || ReadTerritoryMail();

    /// <summary>
    /// Spreads such as [.. it.Title] make each element an argument of its own. For event rewards,
    /// Event fills the title first and gives null for an unknown event, which skips Body and the
    /// evaluation of its arguments; that is why titleContents[0] can be read there. A rank reward's
    /// text thus gets the event's name as 0, the rank as 1 and the score as 2.
    /// </summary>
    private bool ReadSystemMail() => mail.Type switch
    {
        KMailSystemNormal => Read<NormalMailContent>(),
        (>= KMailCityBuildingUpGradeReward and <= KMailCityBuildingUpGradeReward24) or (>= KMailRechargeFirst and <= KMailRechargeSupply)
            or KMailRechargeGem or KMailActivityStageGuildReward or KMailVipBuyBox or KMailHospitalFull
            or KMailHospitalOverstep or KMailActivityCommunityReward =>
            Read<CommonMailContent>(it => Title([.. it.Title]).Subtitle([.. it.Subtitle]).Body([.. it.Content])),
        KMailActivityOpenServerReward => Read<CommonMailContent>(it => Title([.. it.Title])
            .Subtitle([.. it.Subtitle.DefaultIfEmpty(FirstDaysText)]).Body([.. it.Content.DefaultIfEmpty(FirstDaysText)])),
        KMailActivityExchangeCompensate => Read<ActivityExchangeCompensateContent>(it =>
            Subtitle(it.ActivityId).Body(it.ActivityId, it.SourceItemId, it.SourceItemCount, it.SourceItemId)),
        KMailCityActivityCommandSubRank =>
            Read<ActivitySubRankRewardMailContent>(it => Event(it.ActivityId)?.Body(it.ActivitySubId, it.Rank)),
        KMailCityActivityCommandRank => Read<ActivityRankRewardMailContent>(it => Event(it.ActivityId)?.Body(it.Rank)),
        KMailActivityRankReward =>
            Read<ActivityRankRewardMailContent>(it => Event(it.ActivityId)?.Body(content.titleContents[0], it.Rank, it.Score)),
        KMailActivitySubRankReward => Read<ActivitySubRankRewardMailContent>(it =>
            Event(it.ActivityId)?.Body(it.ActivityId, Data.Find<ActivityStageDefine>((int)it.ActivitySubId)?.stageid, it.Rank, it.Score)),
        KMailActivityGuildRankReward => Read<ActivityRankRewardMailContent>(AllianceRank),
        KMailSystemAnnounce => Read<SystemAnnounceContent>(Announcement),
        KMailGiveBackAp => Read<MailGiveUpAp>(it => Body(it.Ap)),
        >= KMailPrivateNormal and <= KMailPrivateNormalReplyAlreadySend =>
            Read<PrivateContent>(it => Title(it.Title).Subtitle(it.SubTitile).Body(it.Content)),
        KMailGuildDecree or KMailKingDecree => Read<DecreeContent>(it =>
            Title(it.Title.FirstOrDefault()).Subtitle(it.Subtitle.FirstOrDefault()).Body(it.Content.FirstOrDefault())),
        _ => false,
    };

    /// <summary>
    /// The subtype given to Read sorts a report into battle, gathering, discovery or cave visit;
    /// cases without one leave it 0. Title arguments are not set in these cases. Subtitle and text
    /// may number the same values differently: for a scouted alliance building the player is 0 in
    /// the subtitle but 1 in the text.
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
    /// Cases without a filling step just make the decoded message available as content. Inactive
    /// members are stored on the mail, ordered with the earliest login first, and add no arguments.
    /// </summary>
    private bool ReadAllianceMail() => mail.Type switch
    {
        KMailGuildWelcome => Read<NormalMailContent>(it => Body(it.Content)),
        KMailGuildRefused => Read<NormalMailContent>(Refusal),
        KMailGuildPromote => Read<GuildPromoteContent>(it => Both(it.NewPosition)),
        KMailGuildDemote => Read<GuildDemoteContent>(it => Both(it.NewPosition)),
        KMailGuildTransferMaster => Read<GuildTransferMasterContent>(it => Players(it.NewMaster, it.OldMaster)
            .Subtitle(it.NewMaster?.Name).Body(it.OldMaster?.Name, it.NewMaster?.Name, it.NewMaster?.Name)),
        KMailGuildAppoint => Read<GuildAppointContent>(it => Players(it.Member, it.Appointer).Subtitle(it.Member?.Name, it.Official)
            .Body(it.Member?.Name, it.Appointer?.Name, it.Official, it.Official, it.Official, it.Official, it.Official)),
        KMailGuildInvite => Read<GuildInviteContent>(Invitation),
        KMailGuildKickOut => Read<GuildKickOutContent>(it => Body(it.Reason, it.Kicker?.Name)),
        KMailGuildRankDayAward or KMailGuildRankdSeasonAward => Read<GuildRankAwardContent>(),
        KMailGuildTechnologyFinish => Read<GuildTechnologyFinishContent>(it => Body(it.Level, it.TechId)),
        KTransportSuccessEmail or KTransportFailEmail => Read<TransportMailContent>(it => Caravan(it.TransportPackage?.GuildPackage)),
        KMailGuildInactive => Read<GuildInactiveContent>(it => mail.inactivePlayers = [.. it.Data.OrderBy(member => member.LastLoginTime)]),
        KMailGuildParting => Read<CommonMailContent>(it => Both([.. it.Content])),
        KMailGuildAddLabel => Read<AddGuildLabelContent>(),
        _ => false,
    };

    /// <summary>
    /// The building messages are separate types with the same two fields, so each lambda passes
    /// these on to Building.
    /// </summary>
    private bool ReadTerritoryMail() => mail.Type switch
    {
        KMailGuildBuildingDestroyedOnBuild or KMailGuildBuildingOverTime =>
            Read<GuildBuildingDestroyedOnBuildContent>(it => Building(it.ConfigId, it.Position)),
        KMailGuildBuildingRemove => Read<GuildBuildingRemoveContent>(it => Building(it.ConfigId, it.Position)),
        KMailGuildBuildingBeAttacked => Read<GuildBuildingBeAttackedContent>(it => Building(it.ConfigId, it.Position)),
        KMailGuildBuildingDestroyedOnFinish => Read<GuildBuildingDestroyedOnFinishContent>(it => Building(it.ConfigId, it.Position)),
        KMailGuildBuildingFinish => Read<GuildBuildingFinishContent>(it => Building(it.ConfigId, it.Position)),
        KMailTempleFirstCaptureReward => Read<TempleFirstCaptureRewardContent>(it => Title(it.TempleId).Both(it.TempleId)),
        KMailTempleCaptureNotice => Read<TempleCaptureNoticeContent>(it => Title(it.TempleId).Both(it.TempleId)),
        KMailTempleLostNotice => Read<TempleLostNoticeContent>(it => Title(it.TempleId).Both(it.TempleId, it.GuildName)),
        KMailPassFirstCaptureReward => Read<PassFirstCaptureRewardContent>(it => Both(it.PassId)),
        KMailPassCaptureNotice => Read<PassCaptureNoticeContent>(it => Both(it.PassId)),
        KMailPassLostNotice => Read<PassLostNoticeContent>(it => Both(it.PassId, it.GuildName)),
        _ => false,
    };

    /// <summary>
    /// Needs two table rows, the event and the leaderboard it names. If either is missing, the
    /// error is logged and no arguments are added, so a mail is not left with a title but no text.
    /// </summary>
    private void AllianceRank(ActivityRankRewardMailContent reward)
    {
        if (Data.Find<ActivityDefine>((int)reward.ActivityId) is not { } activity)
            Log.Error($"活动邮件配置读取异常:{reward.ActivityId}");
        else if (Data.Find<RankingDefine>(activity.allianceleaderboard) is not { } board)
            Log.Error($"活动邮件排行配置读取异常:{activity.allianceleaderboard}");
        else
            Title(activity.id).Subtitle(board.showLimit).Body(activity.id, reward.Rank);
    }

    // The operators write these, links and colours included.
    private void Announcement(SystemAnnounceContent announcement)
    {
        // These texts skip Plain, as escaping would disable their links and colours. The version
        // in the current language replaces all three lists with lists of one element; without such
        // a version they stay empty and the language is logged.
        var language = (LanguageType)UIHelper.GetCurLanguageType();
        if (VersionsOf(announcement).Find(each => each.LanguageType == language) is { } version)
            (content.titleContents, content.subTitleContents, content.emailContents) =
                ([version.Title], [version.SubTitle], [version.Content]);
        else
            Log.Error($"sop邮件中不包含当前系统语言{language}");
    }

    private void Battle(BattleMail report)
    {
        mail.BattleMailInfo = new BattleMailInfo(report);
        // This replaces the list, so subtitle arguments added earlier would be lost.
        content.subTitleContents = BattleReportTexts.SubtitleArgumentsOf(mail);
    }

    private void RallyTarget(EntityBaseData target)
    {
        // The variable is an object so that ids reach Plain as numbers and names as texts. A fort
        // or flag matches just when its table row exists; otherwise it ends in the last case, like
        // an unlisted type.
        object? name = target.Type switch
        {
            KEntityTypeGuildFort or KEntityTypeGuildFlag when Data.Find<AllianceBuildingTypeDefine>((int)target.ConfigId) is { } row =>
                Text(TagAndNameText, target.GuildShortName, Text(row.l_nameId)),
            KEntityTypeTemple or KEntityTypePass or KEntityTypeBarbarianFort or KEntityTypeSummon => target.ConfigId,
            KEntityTypeGuildMarch => Text(RallyOfText, target.GuildShortName),
            KEntityTypeCastle => UIHelper.GetPlayerName(target.Name, target.GuildShortName),
            _ => null,
        };
        if (name != null)
            Subtitle(name);
    }

    private void Gathering(ReportCollectContent report)
    {
        var (id, isShared) = ((int)report.CollectId, report.EntityType == KEntityTypeGuildCollect);
        // A shared site is looked up among the alliance's buildings, another among the resource
        // points, as the same id may mean different things in the two tables.
        var nameId = isShared ? Data.Find<AllianceBuildingTypeDefine>(id)?.l_nameId : Data.Find<ResourceGatherTypeDefine>(id)?.l_nameId;
        Subtitle(nameId == null ? "" : Text(nameId.Value));
        // Missing attachments count as no goods and a missing position becomes an empty one, so
        // views get a complete report.
        mail.resourceCollectReport = new CollectReport
        {
            resourceTypeId = id,
            type = isShared ? CollectReport.AllianceBuilding : CollectReport.ResourcePoint,
            resource = (mail.MailInfo.Ress?.Ress?.Res ?? []).Aggregate(0L, (sum, goods) => sum + (long)goods.Value),
            pos = report.Pos ?? new(),
            extraResource = (long)report.ExtraValue,
        };
    }

    /// <summary>
    /// Building 7 at 10,20 gives the subtitle "7" and the text "7", "10,20", "10,20".
    /// </summary>
    private void Building(uint configId, vector2d? place) => Both(configId).Body(place, place);

    /// <summary>
    /// Adds to the mail's list and returns the reader, so that a case can go on with Subtitle or
    /// Body.
    /// </summary>
    private MailBody Players(params MailPlayerData?[] players)
    {
        mail.mailPlayerDatas.AddRange(players.OfType<MailPlayerData>());
        return this;
    }

    private void Refusal(NormalMailContent refusal)
    {
        // The pattern matches three or more extras: tag, name for the text, name for the subtitle.
        // A shorter list leaves both without arguments.
        if (refusal.Extras is [var tag, var forBody, var forSubtitle, ..])
            Subtitle(Text(TagAndNameText, tag, forSubtitle)).Body(Text(TagAndNameText, tag, forBody));
    }

    private void Invitation(GuildInviteContent invitation)
    {
        var (alliance, inviter) = (invitation.GuildData, invitation.Inviter);
        // The alliance's whole data is kept on the mail, since the arguments carry just its names.
        mail.guildData = alliance;
        Players(inviter).Subtitle(inviter?.Name, alliance?.ShortName).Body(inviter?.Name, alliance?.Name);
    }

    // A caravan that turns round brings its tax back too.
    private void Caravan(GuildTransportPackage? package)
    {
        if (package == null)
            return;

        var hasArrived = mail.Type == KTransportSuccessEmail;
        // The tax is added back when the caravan returned: 900 with a tax of 100 gives a load of
        // 1000, but 900 on arrival.
        mail.lstTransportRes = [.. package.ResourceSet.Select(goods => new TransportResourceInfo
        {
            resourceTypeId = (int)goods.SubType, load = (long)(hasArrived ? goods.Value : goods.Value + goods.Tax),
        })];
        // An arrival names the sender in the subtitle and also as the sender of the mail; a return
        // names the intended receiver in the text.
        if (hasArrived)
            Subtitle(mail.MailInfo.SendName = package.FromPlayerName);
        else
            Body(package.ToPlayerName);
    }

    /// <summary>Titles the mail with an event's name; null for an event that the table lacks.</summary>
    private MailBody? Event(uint activityId) => Data.Find<ActivityDefine>((int)activityId) is { } row ? Title(Text(row.l_nameID)) : null;

    /// <returns>Always true: the type is known, whether or not its body can be read.</returns>
    private bool Read<T>(Action<T>? fill = null, MailSubType subType = 0) where T : class, IMessage<T>, new()
    {
        // Set before decoding, so the mail gets its subtype even if the body is unreadable.
        mail.subType = subType;
        if (mail.MailInfo.Content.Read<T>() is { } message)
        {
            // The message is stored before the filling step, which may hand the mail on to code
            // that looks at its content.
            content.content = message;
            fill?.Invoke(message);
        }

        // This stops Unpack from offering a known type with a broken body to the next reader.
        return true;
    }

    private MailBody Title(params ReadOnlySpan<object?> values) => Add(content.titleContents, values);

    private MailBody Subtitle(params ReadOnlySpan<object?> values) => Add(content.subTitleContents, values);

    private MailBody Body(params ReadOnlySpan<object?> values) => Add(content.emailContents, values);

    /// <summary>
    /// Fills subtitle and text alike, but not the title. A Body call chained after it continues the
    /// text's numbering.
    /// </summary>
    private MailBody Both(params ReadOnlySpan<object?> values) => Subtitle(values).Body(values);

    private MailBody Add(List<string> list, ReadOnlySpan<object?> values)
    {
        // Null is passed to Plain and added like other values instead of being skipped, because
        // dropping it would shift the numbers of the arguments behind it.
        foreach (var value in values)
            list.Add(Plain(value));
        return this;
    }
}
