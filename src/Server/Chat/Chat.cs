/*
 * Takes chat requests from clients, stores each line and pushes it to the readers who are playing.
 * Send checks the request and hands it to Say, which ComputerTalk calls directly for its own
 * lines. Numbers and read marks live in Channel and its seats: MarkRead raises a mark, and its
 * distance from the last number is what a talk shows as unread. TellRecent and TellTalks push
 * whole lists, at the client's request or when an alliance or a name has changed.
 */
using Google.Protobuf.WellKnownTypes;
using Protocol;
using static Protomsg.ChatContentType;
using static Protomsg.ChatType;
using static Protomsg.ErrorCode;

namespace Server;

/// <summary>The kingdom's channel, the alliances', and private talks.</summary>
internal static class Chat
{
    /// <summary>Mentions, emoji and shared places are longer on the wire than what the player has typed.</summary>
    private const int MarkupFactor = 10;

    /// <summary>
    /// Puts rank and office into one number: rank 4 with office 3 becomes 40,003. The two can be
    /// told apart only while offices stay below 10,000.
    /// </summary>
    private const uint RankFactor = 10_000;

    /// <summary>Everybody in the channel hears it, the author too.</summary>
    public static void Say(Turn turn, Channel channel, ChatInfo info, long? time = null)
    {
        var author = turn.PlayerOf(channel.ReaderId);
        // The sender's name and alliance are stored with the line as they are now, so a later
        // renaming leaves old lines as they were.
        var message = new ChatMessage { Sender = SenderOf(turn, author), Info = info, CreateTime = time ?? turn.Now };
        // Must come before the pushing and MarkRead, because Append gives the message the number
        // that both use.
        channel.Append(turn, message);
        var notice = new MsgGS2CLOneChatMessageNotice { Type = channel.Type, ChatMessage = message, ReceiveId = (ulong)channel.TargetId };
        // Opening the partner's seat puts the talk in his list, which is built from seats. A new
        // private seat starts at 0, so this line counts as unread for him, while the author's own
        // mark moves up to it.
        if (channel.Type == KChatPrivate)
        {
            new Channel(KChatPrivate, channel.TargetId, author.Id).Seat(turn);
            MarkRead(turn, channel, (long)message.MsgId);
        }

        foreach (var reader in turn.World.Playing.Select(link => turn.PlayerOf(link.PlayerId)).Where(Hears))
            turn.Push(reader, notice);

        bool Hears(Player reader) => channel.Type switch
        {
            KChatGuild => reader.AllianceId == channel.TargetId,
            KChatPrivate => reader.Id == author.Id || reader.Id == channel.TargetId,
            _ => true,
        };
    }

    [Handler]
    public static void Send(Turn turn, MsgCL2GSSendChatMessageRequest request, MsgGS2CLSendChatMessageReply reply)
    {
        var (player, channel) = (turn.Player, Channel.Of(turn, turn.Player, request.Type, request.ReviceId));
        var (row, seat) = (channel.Row(turn), channel.Seat(turn));
        Silence.Check(turn, player);
        Refusal.Unless(Building.TownHallLevel(turn.Db, player.Id) >= row.lvLimit, KEcchatCastleLevelLimit);
        // With an interval of 5 and a last line at 100, the next is accepted from 105 on.
        Refusal.Unless(turn.Now >= seat.WroteAt + row.timeInterval, KEcchatWorldChatTimeIntervelLimit);
        // Saved before Say, since MarkRead loads the seat again for a private line; saving this
        // object afterwards could put the older mark back.
        seat.WroteAt = turn.Now;
        turn.Save(seat);

        Say(turn, channel, Checked(turn, request.Info ?? new ChatInfo()));
        ComputerTalk.OnSpokenTo(turn, channel);
    }

    [Handler]
    public static void TellAll(Turn turn, MsgCL2GSAllChatMessageRequest request, MsgGS2CLAllChatMessageReply reply)
    {
        var player = turn.Player;
        TellRecent(turn, player, KChatKing);
        // Channel.Of refuses the alliance's channel to a player without one, which would end the
        // request before the talks are sent.
        if (player.AllianceId != 0)
            TellRecent(turn, player, KChatGuild);
        TellTalks(turn, player);
        Silence.Tell(turn, player);
    }

    [Handler]
    public static void Page(Turn turn, MsgCL2GSQueryChatListRequest request, MsgGS2CLQueryChatListReply reply)
    {
        (reply.Type, reply.TargetId) = (request.Type, request.TargetId);
        var channel = Channel.Of(turn, turn.Player, request.Type, request.TargetId);
        reply.ReadedMsgId = (ulong)channel.Seat(turn).ReadUpTo;
        // The page ends with the requested number, included: 50 with a count of 20 gives 31 to 50.
        // The channel's storage limit caps the count.
        reply.ChatMessages.Add(channel.Read(turn, (int)Math.Min(request.MsgCount, channel.Row(turn).saveStorageNum), (long)request.MsgId));
    }

    [Handler]
    public static void Mark(Turn turn, MsgCL2GSReadMaxMsgIdRequest request, MsgGS2CLReadMaxMsgIdReply reply)
    {
        (reply.Type, reply.TargetId) = (request.Type, request.TargetId);
        var channel = Channel.Of(turn, turn.Player, request.Type, request.TargetId);
        // Held between the present mark and the last line: with a mark of 30 and a last line of
        // 40, a request for 99 gives 40 and one for 10 gives 30.
        reply.ReadedMsgId = (ulong)MarkRead(turn, channel, Math.Min((long)request.ReadedMsgId, channel.LastNumber(turn)));
    }

    [Handler]
    public static void MarkTalk(Turn turn, MsgCL2GSClearNoticeCountRequest request, MsgGS2CLClearNoticCountReply reply)
    {
        reply.SendId = request.SendId;
        var channel = Channel.Of(turn, turn.Player, KChatPrivate, request.SendId);
        MarkRead(turn, channel, channel.LastNumber(turn));
    }

    /// <summary>The client reports each line that it has shown, so leaving a talk changes nothing.</summary>
    [Handler]
    public static void LeaveTalk(Turn turn, MsgCL2GSPrivateChatQuitRequest request, MsgGS2CLPrivateChatQuitReply reply)
    {
    }

    [OnDeed]
    public static void OnJoining(Turn turn, Player player, Deed deed)
    {
        if (deed.Kind == DeedKind.JoinedAlliance && !ComputerPlayers.Includes(turn, player))
            TellRecent(turn, player, KChatGuild);
    }

    [AllianceEnds]
    public static void Forget(Turn turn, Alliance alliance)
    {
        // The key of an alliance's channel leaves the reader out, so 0 serves here.
        turn.Db.Execute("delete from chat_lines where Channel = ?", new Channel(KChatGuild, 0, alliance.Id).Key);
        turn.Db.Execute("delete from chat_seats where Type = ? and TargetId = ?", KChatGuild, alliance.Id);
    }

    [OnDeed]
    public static void OnRenaming(Turn turn, Player player, Deed deed)
    {
        if (deed.Kind == DeedKind.Renamed)
            TellPartnersOf(turn, [player.Id]);
    }

    [AllianceRenamed]
    public static void OnNewTag(Turn turn, Alliance alliance) =>
        TellPartnersOf(turn, [.. Alliances.MembersOf(turn, alliance).Select(member => member.Id)]);

    /// <summary>Names come with the list of talks, so whoever talks with one of these players gets it again.</summary>
    private static void TellPartnersOf(Turn turn, HashSet<long> players)
    {
        foreach (var partner in turn.World.Playing.Select(link => turn.PlayerOf(link.PlayerId)).Where(TalksWithThem))
            TellTalks(turn, partner);

        bool TalksWithThem(Player partner) =>
            turn.RowsOf<ChatSeat>(partner).Exists(seat => seat.Type == KChatPrivate && players.Contains(seat.TargetId));
    }

    private static void TellTalks(Turn turn, Player player)
    {
        // A seat can exist before anything has been said, as Page opens one, so talks without a
        // line are left out. Sorting by the last line lets TakeLast keep the most recent ones.
        var talks = turn.RowsOf<ChatSeat>(player).Where(seat => seat.Type == KChatPrivate).Select(seat => TalkOf(turn, seat))
            .Where(talk => talk.LastMessage != null).OrderBy(talk => talk.LastMessage.CreateTime);
        turn.Push(player, new MsgGS2CLPrivateChatContactsListNotice { Infos = { talks.TakeLast(turn.Tables.Config.privateChatSaveNum) } });
    }

    private static void TellRecent(Turn turn, Player player, ChatType type)
    {
        var channel = Channel.Of(turn, player, type);
        turn.Push(player, new MsgGS2CLAllChatMessageNotice
        {
            Type = type,
            TargetId = (ulong)channel.TargetId,
            ReadedMsgId = (ulong)channel.Seat(turn).ReadUpTo,
            ChatMessages = { channel.Read(turn, turn.Tables.Config.channelPageLimit) },
        });
    }

    private static PrivateSenderInfo TalkOf(Turn turn, ChatSeat seat)
    {
        var channel = new Channel(KChatPrivate, seat.PlayerId, seat.TargetId);
        return new PrivateSenderInfo
        {
            LastMessage = channel.Read(turn, 1).FirstOrDefault(),
            PeerInfo = SenderOf(turn, turn.PlayerOf(seat.TargetId)),
            UnreadCount = (ulong)(channel.LastNumber(turn) - channel.Seat(turn).ReadUpTo),
        };
    }

    /// <summary>The mark only rises.</summary>
    private static long MarkRead(Turn turn, Channel channel, long number)
    {
        var seat = channel.Seat(turn);
        seat.ReadUpTo = Math.Max(seat.ReadUpTo, number);
        turn.Save(seat);
        return seat.ReadUpTo;
    }

    /// <summary>A shared report is taken from the sender's mailbox, not from the request.</summary>
    private static ChatInfo Checked(Turn turn, ChatInfo info)
    {
        Refusal.Unless(info.Type is KChatInfoText or KChatSpecialText or KChatPureEmoticon or KChatSharePosition or KChatShareMail,
            KEcchatClentChatMsgTypeLimit);
        // Two limits apply: with 100 as the word limit, the raw text may have 1,000 characters,
        // but ChatRules may count no more than 100. Places and mails need to keep only the first.
        var (text, limit) = (info.TextContent, turn.Tables.Config.channelWordLimit);
        Refusal.Unless(text.Length <= limit * MarkupFactor, KEcchatChatMsgSizeLimit);
        Refusal.Unless(info.Type is KChatSharePosition or KChatShareMail || ChatRules.LengthOf(text) <= limit, KEcchatChatMsgSizeLimit);
        // Only type and text are copied, so attached content is dropped from these lines.
        if (info.Type != KChatShareMail)
            return text == "" ? throw new Refusal(KEcchatInvalidMsg) : new() { Type = info.Type, TextContent = text };

        // The request supplies just the mail's id, or 0 if it holds no mail; if none is found for
        // the player, the line is refused.
        var mail = StoredMail.Of(turn, turn.Player, info.AnyContent.Read<MailInfo>()?.Id ?? 0) ?? throw new Refusal(KEcchatInvalidMsg);
        return new ChatInfo { Type = info.Type, TextContent = info.TextContent, AnyContent = Any.Pack(mail.Read()) };
    }

    private static ChatSender SenderOf(Turn turn, Player player)
    {
        var sender = new ChatSender { PlayerId = (ulong)player.Id, PlayerName = player.Name, Head = player.Head };
        if (Alliances.Of(turn, player) is not { } alliance)
            return sender;

        var member = Alliances.MemberOf(turn, player);
        (sender.GuildId, sender.GuildName) = ((ulong)alliance.Id, alliance.Tag);
        sender.GuildPosition = ((uint)member.Rank * RankFactor) + (uint)member.Office;
        return sender;
    }
}
