using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>One conversation, as one of its readers names it. The target is the alliance, the partner, or 0 for the kingdom.</summary>
internal readonly record struct Channel(ChatType Type, long ReaderId, long TargetId)
{
    /// <summary>The same for all its readers.</summary>
    public string Key => Type == ChatType.KChatPrivate
        ? $"{Math.Min(ReaderId, TargetId)}+{Math.Max(ReaderId, TargetId)}"
        : $"{(int)Type}:{TargetId}";

    /// <summary>Refuses a channel that the player has no part in.</summary>
    public static Channel Of(Turn turn, Player player, ChatType type, ulong partnerId = 0) => new(type, player.Id, type switch
    {
        ChatType.KChatKing => 0,
        ChatType.KChatGuild => Alliances.Require(turn, player, GuildRoot.chat).Id,
        ChatType.KChatPrivate when (long)partnerId != player.Id => turn.PlayerOf((long)partnerId).Id,
        _ => throw new Refusal(ErrorCode.KEcchatNotFoundChatRoomType),
    });

    /// <summary>Up to so many, the oldest first, ending at the given number.</summary>
    public List<ChatMessage> Read(Turn turn, int count, long last = long.MaxValue) =>
    [
        .. turn.Db.Query<ChatLine>("select * from chat_lines where Channel = ? and Number <= ? order by Number desc limit ?", Key,
        last, count)
            .Select(line => ChatMessage.Parser.ParseFrom(line.Message)).Reverse(),
    ];

    /// <summary>0 while there is none.</summary>
    public long LastNumber(Turn turn) =>
        turn.Db.ExecuteScalar<long>("select coalesce(max(Number), 0) from chat_lines where Channel = ?", Key);

    /// <summary>Numbers the message, and forgets the oldest beyond the channel's limit.</summary>
    public void Append(Turn turn, ChatMessage message)
    {
        var number = LastNumber(turn) + 1;
        message.MsgId = (ulong)number;
        turn.Save(new ChatLine { Channel = Key, Number = number, AuthorId = ReaderId, Message = message.ToByteArray() });
        turn.Db.Execute("delete from chat_lines where Channel = ? and Number <= ?", Key, number - Row(turn).saveStorageNum);
    }

    public ChatChannelDefine Row(Turn turn) => turn.Tables.Get<ChatChannelDefine>((int)Type);

    /// <summary>What was said in a public channel before the reader came is not news.</summary>
    public ChatSeat Seat(Turn turn)
    {
        if (turn.Db.FindWithQuery<ChatSeat>("select * from chat_seats where PlayerId = ? and Type = ? and TargetId = ?", ReaderId,
            Type, TargetId)
            is { } seat)
        {
            // Older worlds number from 0, and had −1 for nothing.
            seat.ReadUpTo = Math.Max(0, seat.ReadUpTo);
            return seat;
        }

        seat = new ChatSeat { PlayerId = ReaderId, Type = Type, TargetId = TargetId, ReadUpTo = Type == ChatType.KChatPrivate
            ? 0 : LastNumber(turn) };
        turn.Save(seat);
        return seat;
    }
}

[Table("chat_lines")]
internal sealed class ChatLine
{
    [PrimaryKey, AutoIncrement]
    public long Id { get; set; }

    [Indexed("chat_order", 0, Unique = true)]
    public string Channel { get; set; } = "";

    /// <summary>From 1 without gaps: a read mark of 0 says that nothing has been read.</summary>
    [Indexed("chat_order", 1, Unique = true)]
    public long Number { get; set; }

    public long AuthorId { get; set; }

    /// <summary>A <see cref="ChatMessage"/>.</summary>
    public byte[] Message { get; set; } = [];
}

/// <summary>How far a player has read in a channel, and when they last wrote there.</summary>
[Table("chat_seats")]
internal sealed class ChatSeat : PlayerRow
{
    public ChatType Type { get; set; }
    public long TargetId { get; set; }
    public long ReadUpTo { get; set; }
    public long WroteAt { get; set; }
}
