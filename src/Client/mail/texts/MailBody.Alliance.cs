/*
 * Turns mails about an alliance's members, buildings and holy places into arguments for their
 * texts. ReadAllianceMail and ReadTerritoryMail choose a message type and a filling step by the
 * mail's type, and answer false for types they do not know. The filling steps add to the lists of
 * the shared content through Title, Subtitle, Body and Both. Some also store data on the mail
 * itself, such as players, an alliance's data or transported goods. The order of the values is the
 * numbering by which the texts refer to them.
 */
using Protomsg;
using static Protomsg.MailType;

namespace Client;

// The alliance's members, buildings and holy places.
internal sealed partial class MailBody
{
    /// <summary>
    /// A value is repeated where the text counts it under several numbers: an appointment's body
    /// has the member as 0, the appointer as 1 and the office as 2 to 6.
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
        KMailGuildAddLabel => Read<AddGuildLabelContent>(),
        _ => false,
    };

    /// <summary>
    /// Mails about temples also fill the title, those about passes just the subtitle and the text.
    /// On a loss the alliance's name follows as argument 1.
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
    /// Gives the subtitle the building's id, and the text the id as 0 and the same place as 1 and
    /// 2.
    /// </summary>
    private void Building(uint configId, vector2d? place) => Both(configId).Body(place, place);

    /// <summary>
    /// Missing players are skipped, so a position in mailPlayerDatas does not tell a player's role.
    /// </summary>
    private MailBody Players(params MailPlayerData?[] players)
    {
        mail.mailPlayerDatas.AddRange(players.OfType<MailPlayerData>());
        return this;
    }

    private void Refusal(NormalMailContent refusal)
    {
        // The third extra is for the subtitle and the second for the text, each joined with the
        // tag. With fewer than three extras no argument is added.
        if (refusal.Extras is [var tag, var forBody, var forSubtitle, ..])
            Subtitle(Text(TagAndNameText, tag, forSubtitle)).Body(Text(TagAndNameText, tag, forBody));
    }

    private void Invitation(GuildInviteContent invitation)
    {
        // Either part may be missing. Its arguments are added all the same, so that the ones after
        // them keep their numbers.
        var (alliance, inviter) = (invitation.GuildData, invitation.Inviter);
        mail.guildData = alliance;
        Players(inviter).Subtitle(inviter?.Name, alliance?.ShortName).Body(inviter?.Name, alliance?.Name);
    }

    // A caravan that turns round brings its tax back too.
    private void Caravan(GuildTransportPackage? package)
    {
        if (package == null)
            return;

        var hasArrived = mail.Type == KTransportSuccessEmail;
        // Goods that arrived count without the tax. Of a value of 900 with a tax of 100, an
        // arrived caravan shows 900 and a returned one 1000.
        mail.lstTransportRes = [.. package.ResourceSet.Select(goods => new TransportResourceInfo
        {
            resourceTypeId = (int)goods.SubType, load = (long)(hasArrived ? goods.Value : goods.Value + goods.Tax),
        })];
        // The assignment does two things: it makes the sending player the mail's sender and passes
        // the same name on to the subtitle.
        if (hasArrived)
            Subtitle(mail.MailInfo.SendName = package.FromPlayerName);
        else
            Body(package.ToPlayerName);
    }
}
