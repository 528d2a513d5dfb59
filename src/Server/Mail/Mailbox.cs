/*
 * Serves a client's mail list and carries out its orders on single mails. The client can get ids
 * with their OperateTime from ListIds and ask List for the bodies it wants. Operate loads each
 * ordered mail, takes out its goods if the order calls for it, lets Apply set the flags and saves
 * it under a new stamp, so the next ListIds shows the change.
 */
using static Protomsg.MailReadFlag;
using static Protomsg.MailReadStatus;

namespace Server;

/// <summary>Lists a player's mail, and reads, claims, saves and deletes it.</summary>
internal static class Mailbox
{
    [Handler]
    public static void ListIds(Turn turn, MsgGS2CLMailIDListRequest request, MsgGS2CLMailIDListReply reply) =>
        reply.Id.Add(turn.Db.Query<StoredMail>("select Id, OperateTime from mails where PlayerId = ? order by Id", turn.Player.Id)
            .Select(mail => new MailID { Id = (ulong)mail.Id, OpeartorTime = (ulong)mail.OperateTime }));

    /// <summary>Ids that name no mail of this player are passed over.</summary>
    [Handler]
    public static void List(Turn turn, MsgCL2GSMailListRequest request, MsgGS2CLMailListReply reply) =>
        reply.Mail.Add(request.Id.Distinct().Select(id => StoredMail.Of(turn, turn.Player, id)?.Read()).OfType<MailInfo>());

    /// <summary>In the request <c>read_flag</c> is what to do, in the reply the mail's new bits.</summary>
    [Handler]
    public static void Operate(Turn turn, MsgCL2GSMailOperatorRequest request, MsgGS2CLMailOperatorReply reply)
    {
        var (player, claimed) = (turn.Player, Goods.None);
        var mails = request.OperatorIds.DistinctBy(order => order.Id)
            .Select(order => (order.Id, Code: (MailReadFlag)order.ReadFlag, Mail: StoredMail.Of(turn, player, order.Id))).ToList();

        // The stamp has to differ from the one before, also within the same second.
        var stamp = mails.Select(each => (each.Mail?.OperateTime ?? 0) + 1).Append(turn.Now).Max();
        foreach (var (id, code, mail) in mails)
        {
            if (mail == null)
            {
                // An unknown id fails alone; the other orders of the request still go through.
                reply.FailIds.Add(id);
                continue;
            }

            // Deleting loses nothing.
            if (code is KMailFlagExtract or KMailFlagDel && mail.HasGoodsToClaim)
            {
                // Post.Send sets HasGoodsToClaim only when it puts goods in the body, so Ress is
                // there to read. Clearing the flag keeps a later order from claiming them again.
                claimed += Goods.Of(mail.Read().Ress.Ress.Res);
                (mail.HasGoodsToClaim, mail.ReadFlags) = (false, mail.ReadFlags | (uint)KMailGetStatus);
            }

            Apply(turn, mail, code);
            // Later than each old stamp in the request: mails at 900 and 1000, with the clock at
            // 1000, both get 1001.
            mail.OperateTime = stamp;
            turn.Save(mail, isGone: code == KMailFlagDel);
            reply.SuccessIds.Add(new MailOperator { Id = id, ReadFlag = mail.ReadFlags, SaveFlag = mail.SaveFlag });
        }

        // The goods of all mails are granted as one sum. A refusal in Apply leaves the loop before
        // this is reached.
        claimed = turn.GrantStored(player, claimed);
        (reply.Set, reply.OpeartorTime) = (claimed.Merged().ToSet(), (ulong)stamp);
    }

    private static void Apply(Turn turn, StoredMail mail, MailReadFlag code)
    {
        // An unknown code throws before the assignment, so the mail's flags stay as they were.
        mail.ReadFlags |= (uint)KMailReadStatus | (uint)(code switch
        {
            KMailFlagRead or KMailFlagExtract or KMailFlagCollect or KMailFlagDel => KMailNoneStatus,
            KMailFlagDo => KMailDoneStatus,
            KMailFlagConfirm => KMailConfirmStatus,
            KMailFlagRefuse => KMailRefuseStatus,
            _ => throw new Refusal(ErrorCode.KEcmailReadFlagError),
        });

        if (code == KMailFlagDel)
        {
            // A member's copy of a decree cannot be deleted by hand, just as MailLimits spares it.
            Refusal.Unless(mail.DecreeId == 0, ErrorCode.KEcmailReadFlagError);
            mail.SaveFlag = (uint)MailSaveFlag.KMailSaveDel;
        }
        else if (code == KMailFlagDo)
        {
            // The done bit set above also lets MailLimits drop the mail about a found pass or
            // temple, which it keeps until then.
            Discoveries.Survey(turn, turn.Player, mail.Read());
        }
        else if (code == KMailFlagCollect && !mail.IsSaved)
        {
            // A mail that is saved already skips this count, which would refuse it at a full
            // quota.
            Refusal.Unless(MailLimits.CanSaveOneMore(turn, turn.Player), ErrorCode.KEcmailSendNumOverLimitEx);
            mail.SaveFlag = (uint)MailSaveFlag.KMailSaveCollect;
        }
    }
}
