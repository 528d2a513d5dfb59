using Engine.Typography;
using Google.Protobuf;
using Protocol;
using Protomsg;
using static Protomsg.MailType;

namespace Client;

/// <summary>
/// Reads one mail's body by its type, into the arguments of the table's texts. A report can come from another player, so every
/// part of a body may be missing.
/// </summary>
internal sealed partial class MailBody(EmailInfo mail, EmailContent content)
{
    private const int TagAndNameText = 300030;

    /// <summary>Reads the body at the first call.</summary>
    public static EmailContent Of(EmailInfo mail)
    {
        if (mail.emailContent == null)
            new MailBody(mail, mail.emailContent = new EmailContent()).Unpack();
        return mail.emailContent;
    }

    /// <summary>For a mail that is not the player's own: one that has been shared in the chat.</summary>
    public static EmailInfo Read(MailInfo info)
    {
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

    public static string PlayerName(EntityOwnerData player) => PlayerName(player.PlayerName, player.GuildShortName);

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

    private void Unpack() => _ = ReadSystemMail() || ReadReport() || ReadAllianceMail() || ReadTerritoryMail();

    private bool ReadSystemMail() => mail.Type switch
    {
        KMailSystemNormal => Read<NormalMailContent>(),
        (>= KMailCityBuildingUpGradeReward and <= KMailCityBuildingUpGradeReward24) or (>= KMailRechargeFirst and <= KMailRechargeSupply)
            or KMailActivityOpenServerReward or KMailRechargeGem or KMailActivityStageGuildReward or KMailVipBuyBox or KMailHospitalFull
            or KMailHospitalOverstep or KMailActivityCommunityReward =>
            Read<CommonMailContent>(it => Title([.. it.Title]).Subtitle([.. it.Subtitle]).Body([.. it.Content])),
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

    private void AllianceRank(ActivityRankRewardMailContent reward)
    {
        if (Data.Find<ActivityDefine>((int)reward.ActivityId) is not { } activity)
            CoreUtils.logService.Error("活动邮件配置读取异常:{0}", reward.ActivityId);
        else if (Data.Find<RankingDefine>(activity.allianceleaderboard) is not { } board)
            CoreUtils.logService.Error("活动邮件排行配置读取异常:{0}", activity.allianceleaderboard);
        else
            Title(activity.id).Subtitle(board.showLimit).Body(activity.id, reward.Rank);
    }

    // The operators write these, links and colours included.
    private void Announcement(SystemAnnounceContent announcement)
    {
        var language = (LanguageType)UIHelper.GetCurLanguageType();
        if (VersionsOf(announcement).Find(each => each.LanguageType == language) is { } version)
            (content.titleContents, content.subTitleContents, content.emailContents) =
                ([version.Title], [version.SubTitle], [version.Content]);
        else
            CoreUtils.logService.Error($"sop邮件中不包含当前系统语言{language}");
    }

    /// <summary>Titles the mail with an event's name; null for an event that the table lacks.</summary>
    private MailBody? Event(uint activityId) => Data.Find<ActivityDefine>((int)activityId) is { } row ? Title(Text(row.l_nameID)) : null;

    /// <returns>Always true: the type is known, whether or not its body can be read.</returns>
    private bool Read<T>(Action<T>? fill = null, MailSubType subType = 0) where T : class, IMessage<T>, new()
    {
        mail.subType = subType;
        if (mail.MailInfo.Content.Read<T>() is { } message)
        {
            content.content = message;
            fill?.Invoke(message);
        }

        return true;
    }

    private MailBody Title(params ReadOnlySpan<object?> values) => Add(content.titleContents, values);

    private MailBody Subtitle(params ReadOnlySpan<object?> values) => Add(content.subTitleContents, values);

    private MailBody Body(params ReadOnlySpan<object?> values) => Add(content.emailContents, values);

    private MailBody Both(params ReadOnlySpan<object?> values) => Subtitle(values).Body(values);

    private MailBody Add(List<string> list, ReadOnlySpan<object?> values)
    {
        foreach (var value in values)
            list.Add(Plain(value));
        return this;
    }
}
