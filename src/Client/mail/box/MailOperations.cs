using Protomsg;

namespace Client;

/// <summary>Reading, claiming, saving and deleting mails. One request is under way at a time.</summary>
internal sealed class MailOperations(MailStore store)
{
    public const int DeletedText = 570012;
    private const int SavedText = 570015;
    private const int ClaimedAndDeletedText = 550436;
    private const int ReceivedText = 700033;
    private const int AmountText = 200030;
    private const int FogClearedText = 181147;

    /// <summary>Mails that were opened while another request was under way.</summary>
    private readonly HashSet<long> m_readMeanwhile = [];

    private (long Mail, GuildInviteeOpType Answer)? m_answeredInvitation;
    private OperatorType m_type;

    [Flags]
    private enum Effects
    {
        None = 0,
        Claimed = 1,
        Saved = 2,
        Deleted = 4,
    }

    public bool IsWaiting { get; set; }

    /// <summary>False while a change that has touched a gathering report is announced: the window keeps that list as it is.</summary>
    public bool RefreshesGatherings { get; set; } = true;

    /// <summary>The mail that the window has asked to delete, and its place in the window's list; −1 for none.</summary>
    public long DeletedMail { get; set; } = -1;

    public long DeletedRow { get; set; } = -1;

    /// <summary>Does nothing while an earlier request waits; but what was read by then is marked after it.</summary>
    public void Request(IReadOnlyCollection<long> ids, OperatorType type)
    {
        if (IsWaiting && type == OperatorType.Read)
            m_readMeanwhile.UnionWith(ids);
        if (IsWaiting || ids.Count == 0)
            return;

        (m_type, IsWaiting) = (type, true);
        Send(new MsgCL2GSMailOperatorRequest
        {
            OperatorIds = { ids.Select(id => new MailOperator { Id = (ulong)id, ReadFlag = (uint)CodeOf(type) }) },
        });
    }

    public void OnReply(MsgGS2CLMailOperatorReply reply)
    {
        IsWaiting = false;
        if (reply.ErrorCode != 0)
        {
            MarkReadMeanwhile();
            return;
        }

        var effects = Effects.None;
        store.Cache.Batch(reply.SuccessIds, done => effects |= Apply(done, reply.OpeartorTime));
        store.Cache.Batch(reply.FailIds, id => effects |= ApplyAlone((long)id));
        store.CountUnread();
        Tell(effects, reply);
        m_type = OperatorType.None;
        Notify(CmdConstant.UpdateEmail);
        RefreshesGatherings = true;
        MarkReadMeanwhile();
    }

    public void DeleteDecree(long mailId, int index, Enum_DecreeType type)
    {
        if (IsWaiting)
            return;

        IsWaiting = true;
        Send(new MsgCL2GSDeleteDecreeRequest { MailId = (ulong)mailId, Type = type, Id = (uint)index });
    }

    public void OnDecreeDeleted(MsgGS2CLDeleteDecreeNotice notice)
    {
        IsWaiting = false;
        store.Cache.Batch(notice.MailId, id => store.Remove((long)id));
        store.AnnounceChange();
        MarkReadMeanwhile();
    }

    /// <summary>The invitation is marked when the server has taken the answer: an old one counts no more.</summary>
    public void AnswerInvitation(long mailId, long guildId, GuildInviteeOpType answer)
    {
        m_answeredInvitation = (mailId, answer);
        MailPost.AnswerInvitation(guildId, answer);
    }

    public void OnInvitationAnswered(MsgCL2GSJoinMailOperaReply reply)
    {
        if (reply.ErrorCode == 0 && m_answeredInvitation is var (mail, answer))
        {
            // The mailbox may have marked mails as read when it closed.
            IsWaiting = false;
            Request([mail], answer == GuildInviteeOpType.KInviteeOpTypeAgree ? OperatorType.Accept : OperatorType.Refuse);
        }

        m_answeredInvitation = null;
    }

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

    private void MarkReadMeanwhile()
    {
        // The notice before may have begun another request already.
        if (IsWaiting)
            return;

        var unread = m_readMeanwhile.Where(id => store.Mails.GetValueOrDefault(id) is { IsRead: false }).ToList();
        m_readMeanwhile.Clear();
        Request(unread, OperatorType.Read);
    }

    private Effects Apply(MailOperator done, ulong time)
    {
        if (store.Mails.GetValueOrDefault((long)done.Id) is not { MailInfo: var info } mail)
            return Effects.None;

        var effects = ((info.ReadFlag ^ done.ReadFlag) & (uint)EmailReadFlag.kMailGetFlag) != 0 ? Effects.Claimed : Effects.None;
        (info.OperateTime, info.ReadFlag) = (time, done.ReadFlag);
        if (done.SaveFlag == (uint)MailSaveFlag.KMailSaveDel)
        {
            store.Remove(mail.emailIndex);
            return effects | Effects.Deleted;
        }

        if (done.SaveFlag == (uint)MailSaveFlag.KMailSaveCollect)
            (info.SaveFlag, effects) = (done.SaveFlag, effects | Effects.Saved);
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
            case OperatorType.DeleteRead when mail.IsRead && !mail.HasUntakenAttachment:
                store.Remove(id);
                return Effects.Deleted;
            case OperatorType.Read or OperatorType.ReadGetReward:
                mail.MailInfo.ReadFlag |= (uint)EmailReadFlag.kMailReadFlag;
                store.Cache.UpdateMail(mail);
                return Effects.None;
            case OperatorType.Collect:
                mail.MailInfo.SaveFlag = (uint)MailSaveFlag.KMailSaveCollect;
                store.Cache.UpdateMail(mail);
                return Effects.Saved;
            default:
                return Effects.None;
        }
    }

    private void Tell(Effects effects, MsgGS2CLMailOperatorReply reply)
    {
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

        if (m_type is OperatorType.Delete or OperatorType.DeleteRead or OperatorType.GetReward or OperatorType.ReadGetReward)
            Tip.CreateTip(m_type == OperatorType.ReadGetReward ? ClaimedAndDeletedText : DeletedText).Show();
        if (m_type != OperatorType.Delete)
            return;

        if (reply.SuccessIds is [var only] && (long)only.Id == DeletedMail)
            Notify(CmdConstant.ChangeSelectEmailIndex);
        DeletedMail = DeletedRow = -1;
    }
}
