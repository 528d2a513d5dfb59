using Google.Protobuf;
using Protomsg;

namespace Client;

/// <summary>Sends what the player writes. Banned words in the body are masked, not refused.</summary>
public static class MailPost
{
    public static void SendLetter(
        IEnumerable<long> receivers, string title, string subTitle, string content, bool isReply, bool isGuildReply)
    {
        ulong[] ids = [.. receivers.Select(id => (ulong)id)];
        SendMasked(content, masked => new MsgCL2GSMailSendPrivateRequest
        {
            ReceiveIds = { ids }, Title = title, SubTitle = subTitle, Content = masked, IsReply = isReply, IsGuildReply = isGuildReply,
        });
    }

    public static void SendCircular(string title, string subTitle, string content) =>
        SendMasked(content, masked => new MsgCL2GSGuildSendMailRequest { Title = title, Subject = subTitle, Content = masked });

    public static void IssueDecree(Enum_DecreeType type, string title, string subTitle, string content) =>
        SendMasked(content, masked => new MsgCL2GSIssueDecreeRequest { Type = type, Title = title, SubTitle = subTitle, Content = masked });

    public static void ChangeDecree(long mailId, int index, Enum_DecreeType type, string title, string subTitle, string content) =>
        Send(new MsgCL2GSChangeDecreeRequest
        {
            MailId = (ulong)mailId, Type = type, Id = (uint)index, Title = title, SubTitle = subTitle, Content = content,
        });

    public static void AnswerInvitation(long guildId, GuildInviteeOpType answer) =>
        Send(new MsgCL2GSJoinMailOperaRequest { GuildId = (ulong)guildId, OpType = answer });

    private static void SendMasked(string content, Func<string, IMessage> request) =>
        _ = BannedWord.CheckBannedWordAsync(content, masked => Send(request(masked)));
}
