using Protomsg;

namespace Client;

/// <summary>Hands the server's mail messages to the mailbox, and its answers to the windows that write.</summary>
public sealed class MailMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(MailMsgGlobalMediator);

    private static EmailProxy Mail => Proxy<EmailProxy>();

    protected override void Listen()
    {
        On<MsgGS2CLMailIDListReply>(reply => Mail.UpdateEmailBriefData(reply));
        On<MsgGS2CLMailIDListNotice>(notice => Mail.UpdateEmailBriefData(notice));
        On<MsgGS2CLMailListReply>(reply => Mail.UpdateEmails(reply));
        On<MsgGS2CLMailNewNotice>(notice => Mail.UpdateNewEmail(notice));
        On<MsgGS2CLMailSendMailDataNotice>(notice => Mail.UpdateSendMailInfo(notice));
        On<MsgGS2CLMailOperatorReply>(reply => Mail.HandleEmailOperator(reply));

        On<MsgGS2CLMailSendPrivateReply>(reply => PassOn(CmdConstant.SendPrivateMailReply, reply, reply.ErrorCode));
        On<MsgGS2CLGuildSendMailReply>(reply => PassOn(CmdConstant.SendGuildMailReply, reply, reply.ErrorCode));
        On<MsgGS2CLMailPlayerIsInvalReply>(reply => Notify(CmdConstant.PlayerNameCheck, reply));

        On<MsgGS2CLIssueDecreeReply>(reply => Refused(reply.ErrorCode));
        On<MsgCL2GSChangeDecreeReply>(reply => Refused(reply.ErrorCode));
        On<MsgCL2GSDeleteDecreeReply>(OnDecreeDeleted);
        On<MsgGS2CLDeleteDecreeNotice>(notice => Mail.DeleteDecreeMail(notice));
        On<MsgCL2GSJoinMailOperaReply>(reply => Mail.OnInvitationAnswered(reply));
        On(CmdConstant.NetWorkReconnecting, () => Mail.ReLoad());
    }

    private static void PassOn<TReply>(Note<TReply> name, TReply reply, int errorCode)
    {
        Refused(errorCode);
        Notify(name, reply);
    }

    private static void OnDecreeDeleted(MsgCL2GSDeleteDecreeReply reply)
    {
        Mail.m_isWaitingOperate = false;
        if (!Refused(reply.ErrorCode))
            Tip.CreateTip(MailOperations.DeletedText).Show();
    }
}
