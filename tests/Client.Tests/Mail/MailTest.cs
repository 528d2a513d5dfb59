/*
 * Gives mail tests their messages and plays the server's part in a login. The builders pack a
 * typed body into the mail's Any field, as the client expects to unpack it. Enter then sends the
 * ids, collects what the client asks for and answers with just those mails, so its result tells
 * what the cache did not have.
 */
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Protomsg;

namespace Client.Tests;

/// <summary>A model with a server's address, and mails to hand to it.</summary>
public abstract class MailTest : ModelTest
{
    protected MailTest() => UseServer("10.0.0.1");

    protected static EmailProxy Box => Proxy<EmailProxy>();

    protected static void UseServer(string address, int port = 1) => Proxy<NetProxy>().SaveLoginInfo(address, port, "", "", "", 0);

    protected static MailInfo Mail(ulong id, MailType type, IMessage body) =>
        new() { Id = id, MailType = (uint)type, Content = Any.Pack(body) };

    protected static MailInfo Letter(ulong id, uint flags = 0, string subject = "Greetings")
    {
        var mail = Mail(id, MailType.KMailPrivateNormal, new PrivateContent { SubTitile = subject, Content = "Hello" });
        mail.ReadFlag = flags;
        return mail;
    }

    protected static BREntity Side(BRExtraType type, IMessage who) => new() { ExtraType = type, ExtraAny = Any.Pack(who) };

    /// <summary>
    /// The same battle is repeated, so a count above one gives a report of several battles. The
    /// result is a defeat in each case.
    /// </summary>
    protected static MailInfo Report(BattleType type, BREntity own, BREntity enemy, int battles = 1) =>
        Mail(9, MailType.KMailBattleReport, new BattleMail
    {
        Victor = BattleVictoryType.KBvtLose,
        BattleReport = { Enumerable.Repeat(new BattleReport { BattleType = type, Entity1 = own, Entity2 = enemy }, battles) },
    });

    protected static MailInfo Skirmish(string enemy) => Report(
        BattleType.KBattleTypeWildPvp,
        Side(BRExtraType.KBrextraTypeMarch, new BRExtraMarch { PlayerId = Rid }),
        Side(BRExtraType.KBrextraTypeMarch, new BRExtraMarch { PlayerId = 2, PlayerName = enemy, GuildShortName = "ABC" }));

    /// <summary>Plays a reconnect against a server that has these mails.</summary>
    /// <returns>The ids that the client has fetched.</returns>
    protected ulong[] Enter(params MailInfo[] mails)
    {
        // Requests of earlier entries stay in the record, so they are counted first and skipped
        // below.
        var before = Sent<MsgCL2GSMailListRequest>().Length;
        Notify(CmdConstant.NetWorkReconnecting);
        var ids = mails.Select(mail => new MailID { Id = mail.Id, OpeartorTime = mail.OperateTime });
        Receive(new MsgGS2CLMailIDListReply { Id = { ids } });
        Step(5);
        ulong[] asked = [.. Sent<MsgCL2GSMailListRequest>().Skip(before).SelectMany(request => request.Id)];
        // No reply goes out when nothing was asked, so the box must then open from its cache
        // alone. Clones keep the client's later changes out of the caller's mails.
        if (asked.Length > 0)
            Receive(new MsgGS2CLMailListReply { Mail = { mails.Where(mail => asked.Contains(mail.Id)).Select(mail => mail.Clone()) } });
        Assert.True(Box.EmailReceived);
        return asked;
    }
}
