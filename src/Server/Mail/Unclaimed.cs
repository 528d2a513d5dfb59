using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;

namespace Server;

/// <summary>What somebody has earned or paid for and not fetched in time comes by mail.</summary>
internal static class Unclaimed
{
    /// <summary>Adds to the letter about the same thing as long as that holds its goods: who seldom looks does not find thirty.</summary>
    /// <param name="turn">Its time becomes the letter's.</param>
    /// <param name="player">Gets no letter if the goods are none.</param>
    /// <param name="type">Its body is a <see cref="CommonMailContent"/>.</param>
    /// <param name="goods">What was left.</param>
    /// <param name="source">What has brought it, as the texts of this type of mail expect it.</param>
    public static void Send(Turn turn, Player player, MailType type, Goods goods, params string[] source)
    {
        if (goods.Entries.Count == 0)
            return;

        var body = new CommonMailContent { Subtitle = { source }, Content = { source } };
        if (turn.Db.Query<StoredMail>("select * from mails where PlayerId = ? and Type = ? and HasGoodsToClaim", player.Id, type)
            .Find(mail => mail.Read().Content.Equals(Any.Pack(body))) is { } letter)
            Add(turn, player, letter, goods);
        else
            Post.Send(turn, player, type, body, goods.Merged());
    }

    private static void Add(Turn turn, Player player, StoredMail letter, Goods goods)
    {
        var info = MailInfo.Parser.ParseFrom(letter.Info);
        (info.CreateTime, info.Ress.Ress) = (turn.Now, (Goods.Of(info.Ress.Ress.Res) + goods).Merged().ToSet());
        (letter.Info, letter.ReadFlags, letter.OperateTime) = (info.ToByteArray(), 0, Math.Max(turn.Now, letter.OperateTime + 1));
        turn.Save(letter);
        turn.Push(player, new MsgGS2CLMailNewNotice { Mail = letter.Read() });
    }
}
