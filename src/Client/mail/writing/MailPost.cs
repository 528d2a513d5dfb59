using Google.Protobuf;
using Protomsg;

namespace Client;

/// <summary>
/// Sends what the player writes. Banned words in the body are masked, not refused. With a long list of them that takes some frames, so a
/// window that waits for the answer gives its own way to <c>send</c>.
/// </summary>
public static class MailPost
{
    public static void SendLetter(
        IEnumerable<long> receivers, string title, string subTitle, string content, bool isReply, bool isGuildReply,
        Action<IMessage>? send = null)
    {
        ulong[] ids = [.. receivers.Select(id => (ulong)id)];
        SendMasked(content, masked => new MsgCL2GSMailSendPrivateRequest
        {
            ReceiveIds = { ids }, Title = title, SubTitle = subTitle, Content = masked, IsReply = isReply, IsGuildReply = isGuildReply,
        }, send);
    }

    public static void SendCircular(string title, string subTitle, string content, Action<IMessage>? send = null) =>
        SendMasked(content, masked => new MsgCL2GSGuildSendMailRequest { Title = title, Subject = subTitle, Content = masked }, send);

    public static void IssueDecree(Enum_DecreeType type, string title, string subTitle, string content, Action<IMessage>? send = null) =>
        SendMasked(
            content, masked => new MsgCL2GSIssueDecreeRequest { Type = type, Title = title, SubTitle = subTitle, Content = masked }, send);

    public static void ChangeDecree(long mailId, int index, Enum_DecreeType type, string title, string subTitle, string content) =>
        Send(new MsgCL2GSChangeDecreeRequest
        {
            MailId = (ulong)mailId, Type = type, Id = (uint)index, Title = title, SubTitle = subTitle, Content = content,
        });

    public static void AnswerInvitation(long guildId, GuildInviteeOpType answer) =>
        Send(new MsgCL2GSJoinMailOperaRequest { GuildId = (ulong)guildId, OpType = answer });

    private static void SendMasked(string content, Func<string, IMessage> request, Action<IMessage>? send) =>
        _ = BannedWord.CheckBannedWordAsync(content, masked => (send ?? Send)(request(masked)));
}
