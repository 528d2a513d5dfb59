/*
 * Builds and sends the requests for private, alliance and decree mails, and for answers to guild
 * invitations. New mails pass through SendMasked, which creates the request only once the checked
 * body is handed back. An invitation takes two steps: AnswerInvitation remembers the mail and
 * sends the answer, then OnInvitationAnswered marks that mail when the reply comes.
 */
using Google.Protobuf;
using Protomsg;

namespace Client;

// What the player writes.
public sealed partial class EmailProxy
{
    /// <summary>
    /// The mail whose answer awaits a reply. There is room for one, so a later answer replaces it.
    /// </summary>
    private (long Mail, GuildInviteeOpType Answer)? m_answeredInvitation;

    public void SendPrivateMailRequest(
        IEnumerable<long> receivers, string title, string subTitle, string content, bool isReply, bool isGuildReply)
    {
        // Copied at once, because the request is built in a callback that may run after the caller
        // has changed its collection.
        ulong[] ids = [.. receivers.Select(id => (ulong)id)];
        SendMasked(content, masked => new MsgCL2GSMailSendPrivateRequest
        {
            ReceiveIds = { ids }, Title = title, SubTitle = subTitle, Content = masked, IsReply = isReply, IsGuildReply = isGuildReply,
        });
    }

    public void SendAllianceMailRequest(string title, string subTitle, string content) =>
        SendMasked(content, masked => new MsgCL2GSGuildSendMailRequest { Title = title, Subject = subTitle, Content = masked });

    public void SendDecreeMailRequest(Enum_DecreeType type, string title, string subTitle, string content) =>
        SendMasked(content, masked => new MsgCL2GSIssueDecreeRequest { Type = type, Title = title, SubTitle = subTitle, Content = masked });

    public void UpdateDecreeMailRequest(long mailId, int index, Enum_DecreeType type, string title, string subTitle, string content) =>
        Send(new MsgCL2GSChangeDecreeRequest
        {
            MailId = (ulong)mailId, Type = type, Id = (uint)index, Title = title, SubTitle = subTitle, Content = content,
        });

    public void DeleteDecreeMailRequest(long mailId, int index, Enum_DecreeType type)
    {
        // While an operation is pending, a further delete is dropped, not queued.
        if (m_isWaitingOperate)
            return;

        m_isWaitingOperate = true;
        Send(new MsgCL2GSDeleteDecreeRequest { MailId = (ulong)mailId, Type = type, Id = (uint)index });
    }

    /// <summary>The invitation is marked when the server has taken the answer: an old one counts no more.</summary>
    public void AnswerInvitation(long mailId, long guildId, GuildInviteeOpType answer)
    {
        // Set before sending, so that it is there when the reply arrives.
        m_answeredInvitation = (mailId, answer);
        SendInviteMailReplyRequest(guildId, answer);
    }

    public void OnInvitationAnswered(MsgCL2GSJoinMailOperaReply reply)
    {
        // Without a remembered mail an accepted reply marks nothing.
        if (!Refused(reply.ErrorCode) && m_answeredInvitation is var (mail, answer))
        {
            // The mailbox may have marked mails as read when it closed.
            m_isWaitingOperate = false;
            MailOperatorRequest([mail], answer == GuildInviteeOpType.KInviteeOpTypeAgree ? OperatorType.Accept : OperatorType.Refuse);
        }

        // Cleared after a refusal too, so that a later reply cannot mark this mail.
        m_answeredInvitation = null;
    }

    /// <summary>
    /// Called directly, this remembers no mail, so the reply marks none on its account.
    /// </summary>
    public void SendInviteMailReplyRequest(long guildId, GuildInviteeOpType answer) =>
        Send(new MsgCL2GSJoinMailOperaRequest { GuildId = (ulong)guildId, OpType = answer });

    // Banned words in the body are masked, not refused.
    private static void SendMasked(string content, Func<string, IMessage> request) =>
        _ = BannedWord.CheckBannedWordAsync(content, masked => Send(request(masked)));
}
