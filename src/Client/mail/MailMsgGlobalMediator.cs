/*
 * Sends mail messages from the server one of two ways: the EmailProxy takes in the lists, notices
 * and results that change the mailbox, while the answers about sending a mail or checking a name
 * go on as CmdConstant notifications. Listen sets up these subscriptions, and nothing is kept here
 * between messages. A reconnect arrives as a command instead of a message and makes the proxy
 * reload.
 */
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

        On<MsgGS2CLMailSendPrivateReply>(reply => Notify(CmdConstant.SendPrivateMailReply, reply));
        On<MsgGS2CLGuildSendMailReply>(reply => Notify(CmdConstant.SendGuildMailReply, reply));
        On<MsgGS2CLMailPlayerIsInvalReply>(reply => Notify(CmdConstant.PlayerNameCheck, reply));

        On<MsgCL2GSDeleteDecreeReply>(OnDecreeDeleted);
        On<MsgGS2CLDeleteDecreeNotice>(notice => Mail.DeleteDecreeMail(notice));
        On<MsgCL2GSJoinMailOperaReply>(reply => Mail.OnInvitationAnswered(reply));
        On(CmdConstant.NetWorkReconnecting, () => Mail.ReLoad());
    }

    /// <summary>
    /// Only error code 0 brings up the tip. The reply itself changes no mail; the notice is what
    /// goes to DeleteDecreeMail.
    /// </summary>
    private static void OnDecreeDeleted(MsgCL2GSDeleteDecreeReply reply)
    {
        if (reply.ErrorCode == 0)
            Tip.CreateTip(MailOperations.DeletedText).Show();
    }
}
