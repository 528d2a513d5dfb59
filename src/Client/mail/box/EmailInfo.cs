/*
 * Wraps one mail record from the server. Id, type, times and flags are worked out from MailInfo at
 * each read, so a replaced or edited record shows at once. The remaining fields hold what was read
 * from the body, and UpdateInfo leaves them untouched.
 */
using Protomsg;

namespace Client;

/// <summary>One mail: the server's record, and what <see cref="MailBody"/> has read from its body.</summary>
public sealed class EmailInfo(MailInfo info)
{
    public MailInfo MailInfo = info;
    public EmailContent? emailContent;
    public MailSubType subType;
    public BattleMailInfo? BattleMailInfo;
    public CollectReport? resourceCollectReport;
    public GuildBriefData? guildData;
    public List<MailPlayerData> mailPlayerDatas = [];
    public List<InactiveData> inactivePlayers = [];
    public List<TransportResourceInfo> lstTransportRes = [];

    public long emailIndex => (long)MailInfo.Id;

    public int emailType => (int)MailInfo.MailType;

    public MailType Type => (MailType)MailInfo.MailType;

    public long sendTime => MailInfo.CreateTime;

    /// <summary>
    /// The save flag is compared as a whole value, whereas ReadFlag is tested bit by bit.
    /// </summary>
    public bool isCollect => MailInfo.SaveFlag == (uint)MailSaveFlag.KMailSaveCollect;

    public long senderId => (long)MailInfo.SendId;

    /// <summary>As the sender typed it, like <see cref="guildShortName"/>: escape it for a label.</summary>
    public string senderName => MailInfo.SendName;

    public string guildShortName => MailInfo.GuildShortName;

    public int headId => TroopHelp.ParseHeadIdAndFrame(MailInfo.Head).Head;

    public int headFrameId => TroopHelp.ParseHeadIdAndFrame(MailInfo.Head).Frame;

    public bool IsRead => IsContainStatus(EmailReadFlag.kMailReadFlag);

    /// <summary>
    /// A claimed mail keeps its Ress, so the attachment alone proves nothing; the get bit must be
    /// missing too.
    /// </summary>
    public bool HasUntakenAttachment => MailInfo.Ress?.Ress != null && !IsContainStatus(EmailReadFlag.kMailGetFlag);

    public bool IsContainStatus(EmailReadFlag flag) => ((EmailReadFlag)MailInfo.ReadFlag).HasFlag(flag);

    /// <summary>
    /// Null keeps the record that is held, so MailInfo is not emptied by a missing update.
    /// </summary>
    public void UpdateInfo(MailInfo? info) => MailInfo = info ?? MailInfo;
}
