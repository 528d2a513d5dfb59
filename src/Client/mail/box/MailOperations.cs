/*
 * Sends the player's orders on mails and applies the server's replies to the store. An order is
 * composed when its turn comes, so it sees the mails as they are then. The reply is read by the
 * type remembered from that moment: each mail is changed in memory and in the cache, the effects
 * are gathered, and the player is told once for the whole reply. Answers to guild invitations go
 * out by another way first, and come back here as an order that marks the mail.
 */
using Google.Protobuf;
using Protomsg;

namespace Client;

/// <summary>Reading, claiming, saving and deleting mails. One request is under way at a time, and what is ordered meanwhile follows it.</summary>
internal sealed class MailOperations(MailStore store)
{
    public const int DeletedText = 570012;
    private const int SavedText = 570015;
    private const int GoneText = 1952014;
    private const int ClaimedAndDeletedText = 550436;
    private const int ReceivedText = 700033;
    private const int AmountText = 200030;
    private const int FogClearedText = 181147;

    private readonly RequestLock m_request = new();

    /// <summary>They are confirmed in this order.</summary>
    private readonly Queue<(long Mail, GuildInviteeOpType Answer)> m_answeredInvitations = [];

    /// <summary>
    /// Set when a request is composed and read when its reply is applied. It fits the reply because
    /// one request is under way at a time.
    /// </summary>
    private OperatorType m_type;

    /// <summary>
    /// The union of what happened to the mails of one reply, so that many mails lead to one
    /// message.
    /// </summary>
    [Flags]
    private enum Effects
    {
        None = 0,
        Claimed = 1,
        Saved = 2,
        Deleted = 4,
    }

    /// <summary>False while a change that has touched a gathering report is announced: the window keeps that list as it is.</summary>
    public bool RefreshesGatherings { get; set; } = true;

    /// <summary>The mail that the window has asked to delete, and its place in the window's list; −1 for none.</summary>
    public long DeletedMail { get; set; } = -1;

    public long DeletedRow { get; set; } = -1;

    /// <summary>
    /// The ids are filtered when the order's turn comes, not at the call, so the caller must not
    /// change the collection afterwards. Mails that are gone by then, or already read when the
    /// order is to read them, are left out; if none remain, nothing is sent.
    /// </summary>
    public void Request(IReadOnlyCollection<long> ids, OperatorType type) => Order($"{type} {string.Join(' ', ids)}", () =>
    {
        var mails = ids.Where(id => store.Mails.GetValueOrDefault(id) is { } mail && !(type == OperatorType.Read && mail.IsRead)).ToList();
        if (mails.Count == 0)
            return null;

        m_type = type;
        return new MsgCL2GSMailOperatorRequest
        {
            OperatorIds = { mails.Select(id => new MailOperator { Id = (ulong)id, ReadFlag = (uint)CodeOf(type) }) },
        };
    });

    /// <summary>For a lost link, after which all mails come anew.</summary>
    public void Forget()
    {
        m_request.Forget();
        m_request.Release();
        // An answer left here would be paired with the reply to a later one.
        m_answeredInvitations.Clear();
    }

    public void OnReply(MsgGS2CLMailOperatorReply reply)
    {
        if (reply.ErrorCode != 0)
            return;

        var effects = Effects.None;
        // One transaction covers the whole reply, and each mail adds its own effects.
        store.Cache.Batch(reply.SuccessIds, done => effects |= Apply(done, reply.OpeartorTime));
        store.Cache.Batch(reply.FailIds, id => effects |= ApplyAlone((long)id));
        store.CountUnread();
        // The type is still needed here, so it is reset only afterwards.
        Tell(effects, reply);
        m_type = OperatorType.None;
        Notify(CmdConstant.UpdateEmail);
        // Goes back to true after the announcement, since the window goes by it while it handles
        // that.
        RefreshesGatherings = true;
    }

    public void DeleteDecree(long mailId, int index, Enum_DecreeType type) => Order(
        $"decree {mailId}", () => new MsgCL2GSDeleteDecreeRequest { MailId = (ulong)mailId, Type = type, Id = (uint)index });

    /// <summary>
    /// The mails leave the store here, on the server's notice, and not when the request is sent.
    /// </summary>
    public void OnDecreeDeleted(MsgGS2CLDeleteDecreeNotice notice)
    {
        store.Cache.Batch(notice.MailId, id => store.Remove((long)id));
        store.AnnounceChange();
    }

    /// <summary>The invitation is marked when the server has taken the answer: an old one counts no more.</summary>
    public void AnswerInvitation(long mailId, long guildId, GuildInviteeOpType answer)
    {
        m_answeredInvitations.Enqueue((mailId, answer));
        MailPost.AnswerInvitation(guildId, answer);
    }

    public void OnInvitationAnswered(MsgCL2GSJoinMailOperaReply reply)
    {
        // A refused answer leaves the queue too. If the answers for mails 5 and 8 are waiting and
        // the first is refused, 5 is dropped and the next reply finds 8; otherwise it would mark
        // 5.
        if (m_answeredInvitations.TryDequeue(out var invitation) && reply.ErrorCode == 0)
            Request([invitation.Mail], invitation.Answer == GuildInviteeOpType.KInviteeOpTypeAgree ? OperatorType.Accept : OperatorType.Refuse);
    }

    /// <summary>
    /// Several types share a code, so the server cannot tell them apart by it. They differ only
    /// here, in how a failed id is treated and what the player is shown.
    /// </summary>
    private static MailReadFlag CodeOf(OperatorType type) => type switch
    {
        OperatorType.Read => MailReadFlag.KMailFlagRead,
        OperatorType.Delete or OperatorType.DeleteRead => MailReadFlag.KMailFlagDel,
        OperatorType.Collect => MailReadFlag.KMailFlagCollect,
        OperatorType.GetReward or OperatorType.ReadGetReward => MailReadFlag.KMailFlagExtract,
        OperatorType.DoFunction => MailReadFlag.KMailFlagDo,
        OperatorType.Accept => MailReadFlag.KMailFlagConfirm,
        OperatorType.Refuse => MailReadFlag.KMailFlagRefuse,
        _ => MailReadFlag.KMailFlagNone,
    };

    private static string ListOf(ResourceSet goods) => Text(ReceivedText) + string.Concat(Proxy<RewardGroupProxy>()
        .GetRewardDataByRewardInfo(goods)
        .Select(reward => "  " + Text(AmountText, LanguageUtils.getTextFormat(reward.name), reward.number)));

    /// <summary>What the orders before have settled is passed over.</summary>
    private void Order(string name, Func<IMessage?> compose) => m_request.InTurn(
        () =>
        {
            // A null request means that no mail is left to work on.
            if (compose() is { } request)
                m_request.Send(request);
        },
        order: name);

    private Effects Apply(MailOperator done, ulong time)
    {
        if (store.Mails.GetValueOrDefault((long)done.Id) is not { MailInfo: var info } mail)
            return Effects.None;

        // Compared before the flags are overwritten. Held flags 1 and new flags 3 differ in bit 2,
        // so the attachment was taken just now; 3 and 3 do not differ, and nothing is reported as
        // claimed.
        var effects = ((info.ReadFlag ^ done.ReadFlag) & (uint)EmailReadFlag.kMailGetFlag) != 0 ? Effects.Claimed : Effects.None;
        (info.OperateTime, info.ReadFlag) = (time, done.ReadFlag);
        if (done.SaveFlag == (uint)MailSaveFlag.KMailSaveDel)
        {
            // Returns without the update below, as the cached row is gone as well.
            store.Remove(mail.emailIndex);
            return effects | Effects.Deleted;
        }

        if (done.SaveFlag == (uint)MailSaveFlag.KMailSaveCollect)
            (info.SaveFlag, effects) = (done.SaveFlag, effects | Effects.Saved);
        // One gathering report among the mails makes this false, and later mails of the same reply
        // cannot make it true again.
        RefreshesGatherings &= mail.resourceCollectReport == null;
        store.Cache.UpdateMail(mail);
        return effects;
    }

    // The server knows this mail no more. Without this it could never be read or removed here.
    private Effects ApplyAlone(long id)
    {
        if (store.Mails.GetValueOrDefault(id) is not { } mail)
            return Effects.None;

        switch (m_type)
        {
            case OperatorType.Delete:
            // The condition belongs to this case alone. A plain delete removes the mail whatever
            // its state, while the sweep of read mails spares one that is unread or still has
            // something to take.
            case OperatorType.DeleteRead when mail.IsRead && !mail.HasUntakenAttachment:
                store.Remove(id);
                return Effects.Deleted;
            case OperatorType.Read or OperatorType.ReadGetReward:
                // Only this bit is added: flags 2 become 3, and a taken attachment stays taken.
                mail.MailInfo.ReadFlag |= (uint)EmailReadFlag.kMailReadFlag;
                store.Cache.UpdateMail(mail);
                return Effects.None;
            case OperatorType.Collect:
                Tip.CreateTip(GoneText).Show();
                return Effects.None;
            default:
                return Effects.None;
        }
    }

    private void Tell(Effects effects, MsgGS2CLMailOperatorReply reply)
    {
        // The goods count only if some mail's attachment flag has changed with this reply.
        var goods = effects.HasFlag(Effects.Claimed) ? reply.Set : null;
        if (goods != null && m_type == OperatorType.GetReward)
            Tip.CreateTip(ListOf(goods)).Show();
        if (goods != null && m_type == OperatorType.ReadGetReward)
            UI.s_rewardGetWin.Show(goods);
        if (m_type == OperatorType.DoFunction)
            Tip.CreateTip(FogClearedText).Show();
        if (effects.HasFlag(Effects.Saved) && m_type == OperatorType.Collect)
            Tip.CreateTip(SavedText).Show();
        if (!effects.HasFlag(Effects.Deleted))
            return;

        // A reward order can delete its mails as well. Saved reports and decrees do not come
        // through here.
        if (m_type is OperatorType.Delete or OperatorType.DeleteRead or OperatorType.GetReward or OperatorType.ReadGetReward)
            Tip.CreateTip(m_type == OperatorType.ReadGetReward ? ClaimedAndDeletedText : DeletedText).Show();
        if (m_type != OperatorType.Delete)
            return;

        // The pattern matches exactly one confirmed mail, and it must be the one the window asked
        // for. After deleting several, or one the server no longer knew, the selection is not told
        // to move.
        if (reply.SuccessIds is [var only] && (long)only.Id == DeletedMail)
            Notify(CmdConstant.ChangeSelectEmailIndex);
        DeletedMail = DeletedRow = -1;
    }
}
