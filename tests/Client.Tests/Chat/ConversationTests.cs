/*
 * Drives the chat client through server messages and checks which lines, unread counts and
 * requests come of them. Each test feeds in notices and replies with Receive, Say, Batch or
 * Contacts, lets frames pass with Step where lines arrive in a batch, and then reads the channel,
 * the private contacts or the messages sent. Replacing the registered ChatProxy by a new one plays
 * a restart, so what is found afterwards comes from the stored preferences or from the server.
 */
using Protomsg;
using static Protomsg.ChatType;

namespace Client.Tests;

public sealed class ConversationTests : ChatTest
{
    [Fact]
    public void A_batch_comes_one_a_frame_and_a_reconnect_doubles_nothing()
    {
        var updates = Listen(CmdConstant.UpdateChatMsg);
        // Three lines are queued under a read mark of 10. Two frames take in 10 and 11, and no
        // update goes out while the batch is unfinished.
        Batch(read: 10, 10, 11, 12);
        Step(2);
        Assert.Equal([10L, 11], Ids(World));
        Assert.Empty(updates);
        Step(2);
        Assert.Equal((1, 2), (updates.Count, Chat.GetMainInterfaceRedDotCount()));

        // A reconnect sends 11 and 12 again along with 13. The repeated ids are dropped, and the
        // new mark of 11 leaves 12 and 13 unread.
        Batch(read: 11, 11, 12, 13);
        Step(4);
        Assert.Equal([10L, 11, 12, 13], Ids(World));
        Assert.Equal(2, World.GetUnreadCount());

        Chat.SendReadRecord(World);
        // The second call has nothing new to report: one request with id 13 goes out for both
        // calls.
        Chat.SendReadRecord(World);
        Assert.Equal(13ul, Assert.Single(Sent<MsgCL2GSReadMaxMsgIdRequest>()).ReadedMsgId);
        Assert.Equal(13, Preferences.GetInt($"LastMsgIndexKChatKing{Proxy<PlayerProxy>().StoredName}00"));

        // After a long absence the old lines go, so that paging can reach the missed ones.
        Batch(read: 13, 90, 91);
        Step(3);
        Assert.Equal([90L, 91], Ids(World));
    }

    [Fact]
    public void What_the_player_writes_or_has_read_line_by_line_is_not_counted_again()
    {
        Batch(read: 10, 10);
        Step(2);
        // Id 11 lies above the read mark of 10, yet the count stays at 0 because the player wrote
        // the line.
        Say(Line(11, from: Rid));
        Assert.Equal(0, World.GetUnreadCount());

        Say(Line(12));
        // Reading up to 12 moves the mark line by line, so after the record is sent the next line,
        // 13, counts as 1 and not as 2 or 3.
        World.SetRead(World.lastMsg!);
        Chat.SendReadRecord(World);
        Say(Line(13));
        Assert.Equal(1, World.GetUnreadCount());

        Say(Line(1), KChatPrivate, to: Rid);
        // The player's own answer adds nothing in a private talk either; the 1 is Ann's line.
        Say(Line(2, from: Rid), KChatPrivate, to: Ann);
        Assert.Equal(1, Chat.PrivateContact[Ann].GetUnreadCount());
    }

    [Fact]
    public void An_ally_s_earlier_lines_stand_under_the_name_and_tag_of_now()
    {
        Proxy<AllianceProxy>().UpdateGuildBaseInfo(new() { GuildId = 5, GuildShortName = "OAK" });
        // The member carries the same id as the sender of the lines below. That is how the author
        // gets the alliance's tag and the member's name.
        var ally = new GuildMemberData { PlayerId = (ulong)Ann, Name = "Ironhand", Position = GuildPosition.KGuildPositionMember };
        Proxy<AllianceProxy>().UpdateGuildMembers(new() { Members = { ally } });
        Batch(read: 10, 10, 11);
        Step(3);
        var author = World.lastMsg!.contactInfo!;
        Assert.Equal(("OAK", "Ironhand"), (author.guildName, author.name));
    }

    [Fact]
    public void Paging_goes_on_past_a_live_line_a_cut_link_and_a_refusal_and_ends_with_a_short_page()
    {
        Say(Line(70));
        // The first call asks for what lies before 70, with id 69, and returns false. The second
        // finds that request still open, sends nothing and returns true.
        Assert.False(Chat.CheckContactMsgAllReceive(World));
        Assert.True(Chat.CheckContactMsgAllReceive(World));
        Page(50, 20);
        // A live line is newer than the page and must not shift the paging: the next request goes
        // by the oldest line, 50, and asks for 49.
        Say(Line(71));
        Assert.False(Chat.CheckContactMsgAllReceive(World));
        // The cut link ends the open request without an answer, so the next call asks for 49
        // again. The refusal below has the same effect, which makes three requests for 49.
        Notify(CmdConstant.NetWorkReconnecting);
        Assert.False(Chat.CheckContactMsgAllReceive(World));
        Receive(new MsgGS2CLQueryChatListReply { Type = KChatKing, ErrorCode = 1 });
        Assert.False(Chat.CheckContactMsgAllReceive(World));
        // Five lines after a page of twenty count as a short page, and that marks the history as
        // complete.
        Page(45, 5);

        Assert.True(World.IsReceivedAllMsg());
        Assert.Equal([69ul, 49, 49, 49], Sent<MsgCL2GSQueryChatListRequest>().Select(request => request.MsgId));
        // 45 to 71 makes 27 ids: 5 and 20 from the pages and the 2 live lines, in order and
        // without gaps.
        Assert.Equal(Enumerable.Range(45, 27).Select(id => (long)id), Ids(World));
        Assert.Equal(7, World.ChatMsgList.ChatMsg[0].contactInfo!.rid);

        static void Page(int first, int count) => Receive(new MsgGS2CLQueryChatListReply
        {
            Type = KChatKing, ChatMessages = { Enumerable.Range(first, count).Select(id => Line(id, from: 7)) },
        });
    }

    [Fact]
    public void A_private_talk_is_listed_with_its_first_message_and_counts_as_the_server_does()
    {
        Chat.BeginChat(Ann, "Ann", "", 0, null);
        // The talk is handed to the window but is not yet listed. The first message must put this
        // same object in the list, or the open window would show a different talk.
        var opened = (ChatContact)Assert.Single(Requested).Data!;
        Assert.Empty(Chat.AllContact);

        // Id 0 is a valid first message and must not be taken for "no message".
        Say(Line(0), KChatPrivate, to: Rid);
        Say(Line(1, from: Rid), KChatPrivate, to: Ann);
        Assert.Same(opened, Assert.Single(Chat.AllContact));
        Assert.Equal([0L, 1], Ids(opened));

        // The server's count of 3 is taken over, although just two of the lines held here are
        // Ann's. With noDisturb set the normal count drops to 0, while the other one still gives
        // 3.
        Contacts(Line(2), unread: 3);
        opened.noDisturb = true;
        Assert.Equal((0, 3), (opened.GetUnreadCount(), opened.GetUnreadCountWithoutNoDisturb()));
    }

    [Fact]
    public void A_deleted_talk_stays_away_until_somebody_writes_in_it()
    {
        Say(Line(7), KChatPrivate, to: Rid);
        Chat.SaveLocalErrorMsg(Chat.PrivateContact[Ann], "Too fast", "mine", 200);
        Chat.RemoveContact(Chat.PrivateContact[Ann]);
        Contacts(Line(7), unread: 0);
        Assert.Empty(Chat.AllContact);
        Contacts(Line(8), unread: 1);
        Assert.Equal([8L], Ids(Assert.Single(Chat.AllContact)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void In_a_world_that_is_set_back_or_begins_anew_new_lines_of_a_deleted_talk_show(bool isSetBack)
    {
        Say(Line(7), KChatPrivate, to: Rid);
        Chat.RemoveContact(Chat.PrivateContact[Ann]);
        if (isSetBack)
            Contacts(Line(3, time: ServerNow - 60), unread: 0);
        Assert.Empty(Chat.AllContact);

        // Both 4 and 0 are lower than the deleted id 7, so comparing ids alone would hide the new
        // line for good. It has to show all the same, here with a later time.
        var next = isSetBack ? 4 : 0;
        Contacts(Line(next, time: ServerNow + 60), unread: 1);
        Assert.Equal([next], Ids(Assert.Single(Chat.AllContact)));
    }

    [Fact]
    public void What_the_server_refuses_or_the_link_loses_stays_with_its_reason()
    {
        Say(Line(1));
        string[] texts = ["first", $"second {ChatProxy.GetAtStr("Bo", 5)}", "third"];
        foreach (var text in texts)
            Chat.SendMsg(0, text, ChatContentType.KChatSpecialText, KChatKing);
        // The replies name no message and are matched in the order of sending: the first settles
        // "first", the second refuses "second". "third" is still unanswered when the link is cut.
        Receive(new MsgGS2CLSendChatMessageReply());
        Receive(new MsgGS2CLSendChatMessageReply { ErrorCode = (int)ErrorCode.KEcchatWorldChatTimeIntervelLimit });
        Notify(CmdConstant.NetWorkReconnecting);
        Notify(CmdConstant.NetWorkReconnecting);

        var kept = World.ChatMsgList.ChatLocalMsg.Select(line => line.GetMsg());
        Assert.Equal(["second @Bo", "You are writing too fast. Please wait a moment.", "third"], kept.Take(3));
        // Two kept lines, each with its reason, make four. The second cut must not add "third"
        // again.
        Assert.Equal(4, kept.Count());
    }

    [Fact]
    public void A_lost_line_that_the_server_has_stands_once_also_after_a_restart()
    {
        Chat.UpdatePlayerContactInfo();
        // This "Go" is known before the three lines are sent, so its return in the notice below
        // must not clear a lost one.
        Say(Line(3, "Go", from: Rid));
        foreach (var text in new[] { "Go", "Go", "Really lost" })
            Chat.SendMsg(0, text, ChatContentType.KChatInfoText, KChatKing);
        Notify(CmdConstant.NetWorkReconnecting);

        for (var i = 0; i < 2; i++)
        {
            Receive(new MsgGS2CLAllChatMessageNotice { Type = KChatKing, ChatMessages = { Line(3, "Go", from: Rid), Line(4, "Go", from: Rid) } });
            Step(3);
            Assert.Equal(["Go", "Really lost"], Lost());
            Facade.RemoveProxy(ChatProxy.ProxyNAME);
            Facade.RegisterProxy(new ChatProxy());
        }

        // A new id with the same text accounts for the second "Go".
        Say(Line(5, "Go", from: Rid));
        Assert.Equal(["Really lost"], Lost());

        // The filter on the player's id leaves out the entries that give the reason.
        static IEnumerable<string?> Lost() => World.ChatMsgList.ChatLocalMsg.Where(line => line.rid == Rid).Select(line => line.GetMsg());
    }

    [Fact]
    public void A_lost_line_that_appears_leaves_no_page_awaited_from_the_cut_link()
    {
        Say(Line(70));
        Facade.RegisterMediator(new Reader());
        Chat.SendMsg(0, "lost", ChatContentType.KChatInfoText, KChatKing);
        Notify(CmdConstant.NetWorkReconnecting);
        Assert.Equal(EnumChatInfoQueryStatus.Queried, World.queryStatus);
    }

    [Theory]
    [InlineData(3, new long[] { 1, 2, 4 })]
    [InlineData(2, new long[] { 1, 2 })]
    [InlineData(1, new long[] { 1 })]
    public void The_limit_spares_pinned_and_unread_talks_as_long_as_it_can(int limit, long[] kept)
    {
        for (var id = 1; id <= 4; id++)
            Say(Line(1, from: id, time: id), KChatPrivate, to: Rid);
        // Talk 2 stays unread and talk 1 is pinned. A limit of 3 drops 3, the oldest that is
        // neither; a limit of 2 drops 4 as well; a limit of 1 leaves no choice but to drop the
        // unread 2.
        Array.ForEach([1L, 3, 4], id => Chat.PrivateContact[id].SetRead());
        Chat.PrivateContact[1].SetIsTop(-9900);

        Chat.CheckContactLimit(KChatPrivate, limit);

        Assert.Equal(kept, Chat.AllContact.Select(contact => contact.rid));
    }

    [Fact]
    public void Refused_lines_stand_where_they_were_written_and_outlast_a_restart_once()
    {
        Chat.UpdatePlayerContactInfo();
        Say(Line(7, "seven", time: 100), KChatPrivate, to: Rid);
        Chat.SaveLocalErrorMsg(Chat.PrivateContact[Ann], "Too fast", "mine", 200);
        Say(Line(8, "eight", time: 600), KChatPrivate, to: Rid);
        // The newest stands first, and a time row follows the line it belongs to. The refused line
        // at 200 sorts between 100 and 600 and gets no time row of its own.
        Assert.Equal(["eight", "600", "Too fast", "mine", "seven", "100"], Shown());

        Facade.RemoveProxy(ChatProxy.ProxyNAME);
        Facade.RegisterProxy(new ChatProxy());
        Contacts(Line(7, "seven", time: 100), unread: 0);
        // The same list comes twice, and the stored lines must not be added a second time.
        Contacts(Line(7, "seven", time: 100), unread: 0);
        Assert.Equal(["Too fast", "mine", "seven", "100"], Shown());
        Assert.Equal(Rid, Chat.PrivateContact[Ann].ChatMsgList.ChatLocalMsg[0].rid);

        static IEnumerable<string> Shown() =>
            Chat.PrivateContact[Ann].ChatMsgList.ChatMsgWithTime.Select(line => line.GetMsg() ?? $"{line.timeStamp}");
    }

    [Theory]
    [InlineData("{\"10\":", 0)]
    [InlineData("{\"10\":null,\"1005\":{\"ChatType\":100,\"ChatMsgs\":null},\"1006\":{\"ChatType\":100}}", 0)]
    [InlineData("{\"10\":{\"ChatMsgs\":[null,{\"isLocalData\":true,\"msgType\":5,\"new\":1},{\"uniqueIndex\":3}]}}", 1)]
    public void A_damaged_store_of_refused_lines_loses_only_itself(string stored, int kept)
    {
        Preferences.SetString($"{Proxy<PlayerProxy>().StoredName}AllLocalChatMsg", stored);
        Receive(new MsgGS2CLPrivateChatContactsListNotice());
        Say(Line(3));
        Assert.Equal(kept + 1, Assert.Single(Chat.AllContact).ChatMsgList.GetAllMsgCount());
    }

    [Fact]
    public void Who_was_removed_while_he_was_away_finds_nothing_of_it_in_his_next_alliance()
    {
        Change(7);
        Chat.SaveLocalErrorMsg(Chat.AllianceContact!, "No", "secret", 1);
        Facade.RemoveProxy(ChatProxy.ProxyNAME);
        Facade.RegisterProxy(new ChatProxy());
        // The id is set directly, since no notice told the client of the removal. The line stored
        // under alliance 7 must not turn up in alliance 8.
        Player.GuildId = 0;
        Chat.InitChatChannel();
        Change(8);
        Assert.Equal(0, Chat.AllianceContact!.ChatMsgList.GetAllMsgCount());
    }

    [Fact]
    public void Leaving_the_alliance_ends_its_channel_whatever_is_still_on_its_way()
    {
        Change(7);
        Receive(new MsgGS2CLAllChatMessageNotice { Type = KChatGuild, ChatMessages = { Line(1), Line(2), Line(3) } });
        Step();
        Chat.SaveLocalErrorMsg(Chat.AllianceContact!, "No", "secret", 1);
        Change(0);
        Say(Line(4), KChatGuild);
        Assert.Empty(Chat.AllContact);

        Change(8);
        Step(4);
        Assert.Equal((8, 0), (Chat.AllianceContact!.guildID, Chat.AllianceContact.ChatMsgList.GetAllMsgCount()));
    }

    [Theory]
    [InlineData(null, 1, 200, true)]
    [InlineData(null, 1, 201, false)]
    [InlineData(null, 0, 1, false)]
    [InlineData(-5L, 1, 1, true)]
    [InlineData(60L, 1, 0, false)]
    [InlineData(long.MinValue, 1, 0, false)]
    public void Silence_level_and_length_keep_a_line_back(long? silencedFor, int level, int length, bool goes)
    {
        Chat.InitChatChannel();
        Player.Level = level;
        // long.MinValue marks an end time of ulong.MaxValue, which a long cannot hold and which
        // must still count as lying in the future.
        if (silencedFor is { } seconds)
            Receive(new MsgGS2CLSilenceEndTimeNotice { SilenceEndtime = seconds == long.MinValue
                ? ulong.MaxValue : (ulong)(ServerNow + seconds) });
        var text = new string('a', length);
        Assert.Equal(goes, Chat.CheckCanSendMsg(World, ref text));
    }

    /// <summary>
    /// Joins an alliance, or leaves it when the value is 0, by the attribute notice.
    /// </summary>
    private static void Change(ulong alliance) => Receive(new MsgGS2CLPlayerAttributeNotice
    {
        Attributes = { new PlayerAttribute { Type = (uint)PlayerAttributeType.KPlayerAttrGuild, Value = alliance } },
    });

    /// <summary>
    /// Queues lines in the world channel with the server's read mark; they appear only as Step lets
    /// frames pass.
    /// </summary>
    private static void Batch(ulong read, params long[] ids) =>
        Receive(new MsgGS2CLAllChatMessageNotice { Type = KChatKing, ReadedMsgId = read, ChatMessages = { ids.Select(id => Line(id)) } });

    /// <summary>
    /// Sends a contact list with one talk, whose partner is the sender of its last message.
    /// </summary>
    private static void Contacts(ChatMessage last, ulong unread) => Receive(new MsgGS2CLPrivateChatContactsListNotice
    {
        Infos = { new PrivateSenderInfo { LastMessage = last, PeerInfo = last.Sender, UnreadCount = unread } },
    });

    /// <summary>Asks for older lines at every change, as the window does when its list is short.</summary>
    private sealed class Reader : GameMediator
    {
        protected override void Listen() => On(CmdConstant.UpdateChatMsg, () => Chat.CheckContactMsgAllReceive(World));
    }
}
