/*
 * Carries out what the player does with mails. MailOperatorRequest notes the operation and locks
 * until the server replies; HandleEmailOperator applies the reply mail by mail, through Apply for
 * successes and ApplyAlone for failures. The effects of both are gathered, and Tell turns them
 * into tips or windows before the change is announced. The noted operation must last until then,
 * as ApplyAlone and Tell choose by it.
 */
using Protomsg;

namespace Client;

// Reading, claiming, saving and deleting. One request is under way at a time.
public sealed partial class EmailProxy
{
    internal const int DeletedText = 570012;
    private const int SavedText = 570015;
    private const int ClaimedAndDeletedText = 550436;
    private const int ReceivedText = 700033;
    private const int AmountText = 200030;
    private const int FogClearedText = 181147;

    /// <summary>
    /// Set by a request and cleared by its reply or by a decree notice. Requests made in between
    /// are dropped without a word.
    /// </summary>
    public bool m_isWaitingOperate;

    /// <summary>False while a change that has touched a gathering report is announced: the window keeps that list as it is.</summary>
    public bool m_NeedRefresh_RssCollect = true;

    /// <summary>The mail that the window has asked to delete, and its place in the window's list; −1 for none.</summary>
    public long DeleteEmailIndex = -1, DeleteEmailListIndex = -1;

    /// <summary>
    /// What was asked for last. CodeOf merges several operations into one code, so the finer
    /// difference is kept only here.
    /// </summary>
    private OperatorType m_operatorType;

    /// <summary>
    /// Flags, because one mail can be claimed and deleted in the same reply: 1 | 4 gives 5. The
    /// effects of the whole reply are joined into one value.
    /// </summary>
    [Flags]
    private enum Effects
    {
        None = 0,
        Claimed = 1,
        Saved = 2,
        Deleted = 4,
    }

    public void MailOperatorRequest(IReadOnlyCollection<long> ids, OperatorType type)
    {
        if (m_isWaitingOperate || ids.Count == 0)
            return;

        (m_operatorType, m_isWaitingOperate) = (type, true);
        Send(new MsgCL2GSMailOperatorRequest
        {
            OperatorIds = { ids.Select(id => new MailOperator { Id = (ulong)id, ReadFlag = (uint)CodeOf(type) }) },
        });
    }

    public void HandleEmailOperator(MsgGS2CLMailOperatorReply reply)
    {
        // Cleared before the error check, or a refused request would block all later ones.
        m_isWaitingOperate = false;
        if (Refused(reply.ErrorCode))
            return;

        var effects = Effects.None;
        // Batched, so that the cache takes the mails of one reply together.
        m_mailCache.Batch(reply.SuccessIds, done => effects |= Apply(done, reply.OpeartorTime));
        m_mailCache.Batch(reply.FailIds, id => effects |= ApplyAlone((long)id));
        UpdateEmailRedPoint();
        Tell(effects, reply);
        // Reset only after ApplyAlone and Tell have used it.
        m_operatorType = OperatorType.None;
        Notify(CmdConstant.UpdateEmail);
        // Restored after the notification, so that its listeners still see the value that Apply
        // left.
        m_NeedRefresh_RssCollect = true;
    }

    public void DeleteDecreeMail(MsgGS2CLDeleteDecreeNotice notice)
    {
        m_isWaitingOperate = false;
        m_mailCache.Batch(notice.MailId, id => Remove((long)id));
        AnnounceChange();
    }

    /// <summary>
    /// Deleting one mail and deleting the read ones send the same code, as do claiming and reading
    /// with claiming. Operations not listed send none.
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

    private Effects Apply(MailOperator done, ulong time)
    {
        // A mail that has gone in the meantime has no effect.
        if (GetEmails.GetValueOrDefault((long)done.Id) is not { MailInfo: var info } mail)
            return Effects.None;

        // The XOR leaves the bits that changed, so it must run before ReadFlag is overwritten.
        // Were the get bit 4, then 1 ^ 5 = 4 would mean claimed, and 5 ^ 5 = 0 already claimed
        // earlier.
        var effects = ((info.ReadFlag ^ done.ReadFlag) & (uint)EmailReadFlag.kMailGetFlag) != 0 ? Effects.Claimed : Effects.None;
        (info.OperateTime, info.ReadFlag) = (time, done.ReadFlag);
        // A deleted mail returns early, as there is no cache entry left to update. A claim found
        // above is still reported.
        if (done.SaveFlag == (uint)MailSaveFlag.KMailSaveDel)
        {
            Remove(mail.emailIndex);
            return effects | Effects.Deleted;
        }

        if (done.SaveFlag == (uint)MailSaveFlag.KMailSaveCollect)
            (info.SaveFlag, effects) = (done.SaveFlag, effects | Effects.Saved);
        // With &=, one gathering report in the reply is enough to keep the value false for the
        // rest of it.
        m_NeedRefresh_RssCollect &= mail.resourceCollectReport == null;
        m_mailCache.UpdateMail(mail);
        return effects;
    }

    // The server knows this mail no more. Without this it could never be read or removed here.
    private Effects ApplyAlone(long id)
    {
        if (GetEmails.GetValueOrDefault(id) is not { } mail)
            return Effects.None;

        switch (m_operatorType)
        {
            case OperatorType.Delete:
            // The condition belongs to DeleteRead alone. An unread mail, or one with goods still
            // to take, falls to the default and stays.
            case OperatorType.DeleteRead when mail.IsRead && !mail.HasUntakenAttachment:
                Remove(id);
                return Effects.Deleted;
            // Only the read bit is set. No goods were granted here, so no claim is reported.
            case OperatorType.Read or OperatorType.ReadGetReward:
                mail.MailInfo.ReadFlag |= (uint)EmailReadFlag.kMailReadFlag;
                m_mailCache.UpdateMail(mail);
                return Effects.None;
            case OperatorType.Collect:
                mail.MailInfo.SaveFlag = (uint)MailSaveFlag.KMailSaveCollect;
                m_mailCache.UpdateMail(mail);
                return Effects.Saved;
            default:
                return Effects.None;
        }
    }

    private void Tell(Effects effects, MsgGS2CLMailOperatorReply reply)
    {
        // Goods are shown only if some mail's get bit changed in this reply, even when the reply
        // carries a set.
        var goods = effects.HasFlag(Effects.Claimed) ? reply.Set : null;
        if (goods != null && m_operatorType == OperatorType.GetReward)
            Tip.CreateTip(ListOf(goods)).Show();
        if (goods != null && m_operatorType == OperatorType.ReadGetReward)
            UI.s_rewardGetWin.Show(goods);
        // Depends on the operation alone, not on the effects.
        if (m_operatorType == OperatorType.DoFunction)
            Tip.CreateTip(FogClearedText).Show();
        if (effects.HasFlag(Effects.Saved) && m_operatorType == OperatorType.Collect)
            Tip.CreateTip(SavedText).Show();
        // What follows concerns deletions only.
        if (!effects.HasFlag(Effects.Deleted))
            return;

        if (m_operatorType is OperatorType.Delete or OperatorType.DeleteRead or OperatorType.GetReward or OperatorType.ReadGetReward)
            Tip.CreateTip(m_operatorType == OperatorType.ReadGetReward ? ClaimedAndDeletedText : DeletedText).Show();
        if (m_operatorType != OperatorType.Delete)
            return;

        // The selection moves on only when exactly one mail succeeded and it is the one that the
        // window noted.
        if (reply.SuccessIds is [var only] && (long)only.Id == DeleteEmailIndex)
            Notify(CmdConstant.ChangeSelectEmailIndex);
        // Reset after the notification, so that its listeners can still read both notes.
        DeleteEmailIndex = DeleteEmailListIndex = -1;
    }
}
