using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;

namespace Server;

/// <summary>Stores mails and pushes them. Every feature that tells a player of something sends it through here.</summary>
internal static class Post
{
    /// <param name="turn">Its time becomes the mail's.</param>
    /// <param name="receiver">Need not be connected. A computer player reads no mail, and gets none.</param>
    /// <param name="type">A row of <see cref="MailDefine"/>, which decides the class of the body.</param>
    /// <param name="body">With every sub-message set: one gap breaks the client's list.</param>
    /// <param name="goods">What the mail carries, to be claimed.</param>
    /// <param name="isDelivered">The goods are only reported: the player has them already.</param>
    /// <param name="isQuiet">The client lists it without announcing it.</param>
    public static void Send(
        Turn turn, Player receiver, MailType type, IMessage body, Goods? goods = null, bool isDelivered = false, bool isQuiet = false)
    {
        var hasGoods = goods is { Entries.Count: > 0 };
        var info = new MailInfo
        {
            MailType = (uint)type, Content = Any.Pack(body), Ress = hasGoods ? new() { Ress = goods!.ToSet() } : null, IsUpdate = isQuiet,
        };
        var flags = isDelivered ? MailReadStatus.KMailGetStatus : default;
        Deliver(turn, receiver, info, new StoredMail { ReadFlags = (uint)flags, HasGoodsToClaim = hasGoods && !isDelivered });
    }

    /// <summary>
    /// What a player has written. The author's own copy comes as read. A decree bears the tag of its alliance, wherever he is by now.
    /// </summary>
    public static void SendFrom(Turn turn, Player author, Player receiver, MailType type, IMessage body, long decreeId = 0)
    {
        var info = new MailInfo
        {
            MailType = (uint)type,
            Content = Any.Pack(body),
            SendId = (ulong)author.Id,
            SendName = author.Name,
            Head = author.Head,
            GuildShortName = Alliances.Of(turn, decreeId == 0 ? author : receiver)?.Tag ?? "",
        };
        var flags = author.Id == receiver.Id ? MailReadStatus.KMailReadStatus : default;
        Deliver(turn, receiver, info, new StoredMail { ReadFlags = (uint)flags, DecreeId = decreeId });
    }

    [NewPlayer]
    public static void Welcome(Turn turn, Player player)
    {
        foreach (var row in turn.Tables.All<NoobMailDefine>())
            Send(turn, player, (MailType)row.mail, new NormalMailContent(), turn.Draw(row.reward));
    }

    private static void Deliver(Turn turn, Player receiver, MailInfo info, StoredMail mail)
    {
        if (ComputerPlayers.Includes(turn, receiver))
            return;

        (info.ReceiveId, info.CreateTime) = ((ulong)receiver.Id, turn.Now);
        (mail.PlayerId, mail.Type, mail.Info, mail.OperateTime) = (receiver.Id, (MailType)info.MailType, info.ToByteArray(), turn.Now);
        turn.Save(mail);
        turn.Push(receiver, new MsgGS2CLMailNewNotice { Mail = mail.Read() });
    }
}
