using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using SQLite;

namespace Server;

/// <summary>Stores mails and pushes them. Every feature that tells a player of something sends it through here.</summary>
internal static class Post
{
    /// <param name="turn">Its time becomes the mail's.</param>
    /// <param name="receiver">Need not be connected.</param>
    /// <param name="type">A row of <see cref="MailDefine"/>, which decides the class of the body.</param>
    /// <param name="body">With every sub-message set: one gap breaks the client's list.</param>
    /// <param name="goods">What the mail carries, to be claimed.</param>
    /// <param name="isDelivered">The goods are only reported: the player has them already.</param>
    public static void Send(Turn turn, Player receiver, MailType type, IMessage body, Goods? goods = null, bool isDelivered = false)
    {
        var info = new MailInfo { MailType = (uint)type, ReceiveId = (ulong)receiver.Id, CreateTime = turn.Now, Content = Any.Pack(body) };
        if (goods is { Entries.Count: > 0 })
            info.Ress = new MailRes { IsGet = isDelivered, Ress = goods.ToSet() };

        var flags = isDelivered ? (uint)MailReadStatus.KMailGetStatus : 0;
        var mail = new StoredMail { PlayerId = receiver.Id, Info = info.ToByteArray(), ReadFlags = flags, OperateTime = turn.Now };
        turn.Db.Insert(mail);
        turn.Push(receiver, new MsgGS2CLMailNewNotice { Mail = mail.Read() });
    }

    [Handler]
    public static void ListIds(Turn turn, MsgGS2CLMailIDListRequest request, MsgGS2CLMailIDListReply reply) => reply.Id.Add(
        turn.Db.Query<StoredMail>("select Id, OperateTime from mails where PlayerId = ? order by Id", turn.Player.Id)
            .Select(mail => new MailID { Id = (ulong)mail.Id, OpeartorTime = (ulong)mail.OperateTime }));

    /// <summary>Ids that name no mail of this player are passed over.</summary>
    [Handler]
    public static void List(Turn turn, MsgCL2GSMailListRequest request, MsgGS2CLMailListReply reply) => reply.Mail.Add(
        request.Id.Distinct().Select(id => turn.Db.Find<StoredMail>((long)id)).Where(mail => mail?.PlayerId == turn.Player.Id)
            .Select(mail => mail.Read()));
}

[Table("mails")]
internal sealed class StoredMail : PlayerRow
{
    /// <summary>What never changes of the mail, as the wire describes it.</summary>
    public byte[] Info { get; set; } = [];

    /// <summary>Bits of <see cref="MailReadStatus"/>.</summary>
    public uint ReadFlags { get; set; }

    public uint SaveFlag { get; set; }

    /// <summary>Changes with the flags; a client fetches the mail again when it differs from its own.</summary>
    public long OperateTime { get; set; }

    public MailInfo Read()
    {
        var info = MailInfo.Parser.ParseFrom(Info);
        (info.Id, info.ReadFlag, info.SaveFlag, info.OperateTime) = ((ulong)Id, ReadFlags, SaveFlag, (ulong)OperateTime);
        return info;
    }
}
