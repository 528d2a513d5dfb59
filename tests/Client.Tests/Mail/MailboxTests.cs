/*
 * Exercises the mailbox, its disk cache and the orders a player gives to mails, with the test in
 * the server's place. Most tests open the box with Enter, act on it, and then read the requests
 * sent or the mails left. The cache file depends on server address and role, so UseServer switches
 * to another file. Orders go out one after another, which is why a reply must be received before
 * the next request shows up. Drafts and contacts are kept in files of their own and are tested
 * against damaged ones.
 */
using Protomsg;
using SQLite;

namespace Client.Tests;

public sealed class MailboxTests : MailTest
{
    /// <summary>
    /// Worked out anew at each use, so it follows the address that UseServer saved last.
    /// </summary>
    private static string CachePath => MailCache.GetDBPath(Rid);

    [Fact]
    public void Only_what_the_cache_lacks_is_fetched()
    {
        Assert.Equal([3ul, 1, 2], Enter(Letter(3), Letter(1, flags: 1), Letter(2)));
        Assert.Equal($"MTAuMC4wLjE=_{Rid}_mail.db", Path.GetFileName(CachePath));
        Assert.Empty(Enter(Letter(3), Letter(1, flags: 1), Letter(2)));
        Assert.Equal([2L, 3], Box.RedPointsIndex.Order());

        // The operation time tells whether a cached mail is out of date. Mail 2 now has time 5 and
        // is fetched again, 4 is new, 1 is unchanged, and 3 is dropped because the list no longer
        // names it.
        var changed = Letter(2, flags: 1);
        changed.OperateTime = 5;
        Assert.Equal([2ul, 4], Enter(Letter(1, flags: 1), changed, Letter(4)));
        Assert.Equal([1L, 2, 4], Box.GetEmails.Keys.Order());
        Assert.Equal([4L], Box.RedPointsIndex);
        // Mail 3 had left the cache too, not only the box, so it must be fetched again.
        Assert.Equal([3ul], Enter(changed, Letter(3)));

        // Another server of the same host has other mails of these numbers.
        UseServer("10.0.0.1", port: 2);
        Assert.Equal([3ul], Enter(Letter(3)));
    }

    [Fact]
    public void A_mail_that_comes_before_the_list_waits_for_it_also_after_a_reconnect()
    {
        Enter(Letter(1));
        var bubbles = Listen(CmdConstant.AddEmailBubble);
        Notify(CmdConstant.NetWorkReconnecting);
        // The box is closed at this point, so the mail is held back and must not show yet.
        Receive(new MsgGS2CLMailNewNotice { Mail = Letter(2, subject: "Early") });
        Assert.Empty(Box.GetEmails);

        // The list names only mail 1, which is cached. Mail 2 must be added on top of it, and its
        // bubble must appear once.
        Receive(new MsgGS2CLMailIDListNotice { Id = { new MailID { Id = 1 } } });
        Step(5);

        Assert.Equal([1L, 2], Box.GetEmails.Keys.Order());
        Assert.Equal("Early", Assert.Single(bubbles).BodyAs<EmailBubblesData>().message);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void A_later_list_of_ids_counts_only_for_an_empty_mailbox(bool hasMail, int fetches)
    {
        // An entry without mails leaves the box open but empty, and only then is a later list
        // taken up and mail 2 fetched.
        Enter(hasMail ? [Letter(1)] : []);

        Receive(new MsgGS2CLMailIDListNotice { Id = { new MailID { Id = 2 } } });

        Assert.Equal(fetches, Sent<MsgCL2GSMailListRequest>().Count(request => request.Id.Contains(2)));
    }

    [Fact]
    public void A_refused_list_is_asked_for_again_until_the_link_is_cut()
    {
        Receive(new MsgGS2CLMailIDListReply { Id = { new MailID { Id = 1 } } });
        Step(5);
        Receive(new MsgGS2CLMailListReply { ErrorCode = 1 });
        // Long enough for the second attempt, which brings the count to two while the box stays
        // closed.
        Wait(6);
        Assert.False(Box.EmailReceived);
        Assert.Equal(2, Sent<MsgCL2GSMailListRequest>().Length);

        // This refusal would lead to a third attempt. Reconnecting must cancel it, as a new login
        // brings a list of its own, so the count stays at two.
        Receive(new MsgGS2CLMailListReply { ErrorCode = 1 });
        Notify(CmdConstant.NetWorkReconnecting);
        Wait(6);
        Assert.Equal(2, Sent<MsgCL2GSMailListRequest>().Length);
    }

    [Theory]
    [InlineData("x'ffffff'")]
    [InlineData("null")]
    [InlineData("'a text'")]
    public void A_damaged_row_loses_only_itself(string data)
    {
        Enter(Letter(1), Letter(2), Letter(3));
        Box.ReLoad();
        // The parameter is put into the statement as an SQL literal: a blob that is no mail, a
        // null, and a text where a blob belongs.
        using (var db = new SQLiteConnection(CachePath))
            db.Execute($"update MailCacheItem set Data = {data} where Id = 2");

        // Only the damaged mail is fetched. Its new copy replaces the row, so the entry after that
        // asks for nothing.
        Assert.Equal([2ul], Enter(Letter(1), Letter(2), Letter(3)));
        Assert.Empty(Enter(Letter(1), Letter(2), Letter(3)));
    }

    [Fact]
    public void A_damaged_file_is_made_anew_and_without_any_file_the_mail_still_comes()
    {
        // Not a database at all, so the file has to be replaced; the second entry proves that the
        // new one works.
        File.WriteAllText(CachePath, new string('x', 5000));
        Assert.Equal([1ul], Enter(Letter(1)));
        Assert.Empty(Enter(Letter(1)));

        UseServer("10.0.0.2");
        // A folder at the path of the file means that no database can be opened there. The mails
        // must then live in memory alone.
        Directory.CreateDirectory(CachePath);
        Assert.Equal([1ul], Enter(Letter(1)));
        Assert.Single(Box.GetEmails);
    }

    [Fact]
    public void A_kill_in_the_middle_of_a_write_leaves_the_mails_before_it()
    {
        var cache = new MailCache();
        cache.Initialize(Rid);
        cache.InsertMail(new EmailInfo(Letter(1)));
        var source = CachePath;
        // Moves CachePath to a second file name while the open cache goes on writing to the first,
        // so the copies below land where the second address looks.
        UseServer("10.0.0.2");

        // What lies on the disk at this moment is what a killed process leaves. So much is written that a part has left memory.
        cache.Batch(Enumerable.Range(2, 60), id =>
        {
            // The copy is made at id 60, inside the batch, which runs to 61. Both the database and
            // its write-ahead log are needed, since SQLite keeps recent writes in the log.
            cache.InsertMail(new EmailInfo(Letter((ulong)id, subject: new string('x', 100_000))));
            foreach (var suffix in id == 60 ? new[] { "", "-wal" } : [])
                File.Copy(source + suffix, CachePath + suffix);
        });
        cache.DeInitialize();

        // Proves that part of the unfinished batch had reached the disk; otherwise the next check
        // would pass without testing anything. Mail 1 was written before the batch and survives,
        // while 2 belongs to it and is fetched.
        Assert.True(new FileInfo(CachePath + "-wal").Length > 1_000_000);
        Assert.Equal([2ul], Enter(Letter(1), Letter(2)));
    }

    [Fact]
    public void No_address_leads_the_cache_out_of_its_folder()
    {
        // Slashes and parent steps would lead to another folder if they reached the path
        // unchanged.
        UseServer("???/../..");
        Assert.Equal(AppFolders.Persistent, Path.GetDirectoryName(CachePath));
    }

    [Fact]
    public void A_claim_is_sent_once_and_a_refusal_changes_nothing()
    {
        Enter(Letter(1));
        Box.MailOperatorRequest([1], OperatorType.GetReward);
        Box.MailOperatorRequest([1], OperatorType.GetReward);
        // The second tap comes while the first claim is unanswered and is swallowed. The flag sent
        // for a claim is 3.
        Assert.Equal(3u, Assert.Single(Sent<MsgCL2GSMailOperatorRequest>()).OperatorIds.Single().ReadFlag);

        // The refused reply also names mail 1 as done, so this checks that the error code
        // outweighs the list.
        var reply =
            new MsgGS2CLMailOperatorReply { ErrorCode = 1, OpeartorTime = 9, SuccessIds = { new MailOperator { Id = 1, ReadFlag = 3 } } };
        Receive(reply);
        Assert.Equal([1L], Box.RedPointsIndex);

        // A refusal must free the mail for another claim, or this order would be swallowed like
        // the second one above.
        Box.MailOperatorRequest([1], OperatorType.ReadGetReward);
        (reply.ErrorCode, reply.Set) = (0, new ResourceSet());
        Receive(reply);
        Assert.Empty(Box.RedPointsIndex);
        Assert.Equal((UI.s_rewardGetWin, reply.Set), Assert.Single(Requested));

        // Time 9 is the one from the reply. Nothing is fetched only if the claim had stored both
        // the new flag and this time in the cache.
        var claimed = Letter(1, flags: 3);
        claimed.OperateTime = 9;
        Assert.Empty(Enter(claimed));
        Assert.True(Box.GetEmails[1].IsContainStatus(EmailReadFlag.kMailGetFlag));
    }

    [Fact]
    public void Deleting_the_read_spares_goods_that_wait_and_deleting_one_moves_the_selection()
    {
        var parcel = Letter(1, flags: 1);
        parcel.Ress = new MailRes { Ress = new ResourceSet() };
        Enter(parcel, Letter(2, flags: 1), Letter(3));
        var moves = Listen(CmdConstant.ChangeSelectEmailIndex);

        // Mail 2 goes although the reply lists it as failed. Mail 1 stays because its goods are
        // unclaimed, and 3 because it is unread.
        Box.MailOperatorRequest([1, 2, 3], OperatorType.DeleteRead);
        Receive(new MsgGS2CLMailOperatorReply { FailIds = { 1, 2, 3 } });
        Assert.Equal([1L, 3], Box.GetEmails.Keys.Order());

        Box.DeleteEmailIndex = 3;
        Box.MailOperatorRequest([3], OperatorType.Delete);
        Receive(new MsgGS2CLMailOperatorReply { SuccessIds = { new MailOperator { Id = 3, SaveFlag = 2 } } });
        // Mail 1 is left, and as it is read it gives no red point even with goods waiting.
        Assert.Equal((1, -1L, false), (moves.Count, Box.DeleteEmailIndex, Box.IsEmailHasRedPoint()));
        Driver.Expect("pl_tip", "Mail deleted.");
    }

    [Fact]
    public void A_mail_that_the_server_no_longer_has_is_not_called_saved()
    {
        Enter(Letter(1));
        Box.MailOperatorRequest([1], OperatorType.Collect);
        Receive(new MsgGS2CLMailOperatorReply { FailIds = { 1 } });
        // A failed id must not set the flag, even though the reply carries no error code.
        Assert.Equal(0u, Box.GetEmails[1].MailInfo.SaveFlag);
        Driver.Expect("pl_tip", "This is no longer there.");
    }

    [Fact]
    public void What_is_ordered_while_a_mail_is_being_marked_as_read_follows_in_turn()
    {
        Enter(Letter(1), Letter(2));
        // This order is on its way when the others come, so they queue up behind it. The second
        // delete repeats one that waits, and the last read concerns a mail already marked, so both
        // are dropped.
        Box.MailOperatorRequest([1], OperatorType.Read);
        Box.MailOperatorRequest([2], OperatorType.Collect);
        Box.MailOperatorRequest([1], OperatorType.Delete);
        Box.MailOperatorRequest([1], OperatorType.Delete);
        Box.MailOperatorRequest([1], OperatorType.Read);

        // One reply more than the three expected orders need, so that a duplicate left in the
        // queue would be sent and seen.
        for (var i = 0; i < 4; i++)
            Receive(new MsgGS2CLMailOperatorReply { SuccessIds = { new MailOperator { Id = 1, ReadFlag = 1 } } });

        Assert.Equal([(1ul, MailReadFlag.KMailFlagRead), (2, MailReadFlag.KMailFlagCollect), (1, MailReadFlag.KMailFlagDel)],
            Sent<MsgCL2GSMailOperatorRequest>().Select(request => request.OperatorIds.Single())
                .Select(order => (order.Id, (MailReadFlag)order.ReadFlag)));
    }

    [Fact]
    public void A_claim_that_waits_for_a_mail_to_be_marked_as_read_is_not_lost_without_a_word()
    {
        Enter(Letter(1));
        Client.Tap.Aside(() => Box.MailOperatorRequest([1], OperatorType.Read));
        Client.Tap.ShowAt(
            CoreUtils.uiManager.GetUILayer(UILayer.WindowLayer).Object, () => Box.MailOperatorRequest([1], OperatorType.GetReward));

        // The claim is still queued behind the unanswered read, and the cut link drops it, so the
        // player has to be told.
        Shortcuts.Notify(CmdConstant.NetWorkReconnecting);

        Driver.Expect("pl_tip", "not been carried out");
    }

    [Fact]
    public void Discoveries_of_all_kinds_share_an_entry_that_keeps_its_place()
    {
        var (village, pass) = (Discovery(1, MailType.KScoutFindVillageEmail), Discovery(2, MailType.KScoutFindPassEmail));

        Assert.Equal(PlaceOfEntry(village), PlaceOfEntry(village, pass));

        static EmailInfo Discovery(ulong id, MailType type) => new(Mail(id, type, new ScoutFindContent { Position = new() }));

        static object PlaceOfEntry(params EmailInfo[] mails)
        {
            // Both kinds must fall into one entry, and its place must be equal with one mail or
            // two; otherwise the list would jump when another discovery arrives.
            var page = new MailPage(EmailType.report, mails);
            return page.PlaceOf(Assert.Single(page.Entries)).Thing;
        }
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    public void An_invitation_is_marked_only_when_the_server_has_taken_the_answer(int errorCode, int marks)
    {
        Enter(Letter(1));
        Box.AnswerInvitation(1, 5, GuildInviteeOpType.KInviteeOpTypeAgree);
        Box.MailOperatorRequest([1], OperatorType.Read);

        Receive(new MsgCL2GSJoinMailOperaReply { ErrorCode = errorCode });
        // Answers the read, which frees the queue. A mark that waits behind it can go out now, so
        // a count of zero means that none was ordered.
        Receive(new MsgGS2CLMailOperatorReply());

        Assert.Equal(marks, Sent<MsgCL2GSMailOperatorRequest>()
            .Count(request => request.OperatorIds.Single().ReadFlag == (uint)MailReadFlag.KMailFlagConfirm));
    }

    [Fact]
    public void Banned_words_are_masked_in_the_body_of_what_the_player_sends()
    {
        // The word is matched without regard to case, and each letter becomes a star. The title
        // keeps its words in the private letter.
        BannedWord.InitBadWord(["bad"]);

        Box.SendPrivateMailRequest([2, 3], "Ann, Ben", "Not bad", "BAD news", isReply: false, isGuildReply: false);
        Box.SendAllianceMailRequest("All", "Not bad", "BAD news");
        Box.SendDecreeMailRequest(Enum_DecreeType.KEnumDecreeTypeGuild, "All", "Not bad", "BAD news");

        var letter = Assert.Single(Sent<MsgCL2GSMailSendPrivateRequest>());
        Assert.Equal([2ul, 3], letter.ReceiveIds);
        Assert.Equal(("Not bad", "*** news"), (letter.SubTitle, letter.Content));
        Assert.Equal("*** news", Assert.Single(Sent<MsgCL2GSGuildSendMailRequest>()).Content);
        Assert.Equal("*** news", Assert.Single(Sent<MsgCL2GSIssueDecreeRequest>()).Content);
    }

    [Fact]
    public void An_answer_is_sent_once_and_closes_its_sheet_however_long_the_list_of_banned_words()
    {
        // So many words make the check of the text slow, which leaves time for a second tap before
        // the request is sent.
        BannedWord.InitBadWord(Enumerable.Range(0, 9000).Select(number => $"w{number}x"));
        Enter(Letter(1));
        UI.s_replyEmail.Show(Box.GetEmails[1]);
        var sheet = Opened<UI_Win_ReplyAMailView>(UI.s_replyEmail);

        sheet.m_ipt_content_GameInput.text = "Hello";
        Tap(sheet.m_btn_send.m_btn_languageButton_GameButton);
        Clock.Run(0.15);
        Tap(sheet.m_btn_send.m_btn_languageButton_GameButton);
        StepUntil(() => Sent<MsgCL2GSMailSendPrivateRequest>().Length > 0);
        Receive(new MsgGS2CLMailSendPrivateReply());

        StepUntil(() => !UI.s_replyEmail.IsOpen);
        Clock.Run(0.3);
        Assert.Single(Sent<MsgCL2GSMailSendPrivateRequest>());
    }

    [Fact]
    public void New_contacts_come_first_and_known_ones_keep_their_place()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Box.GetEmailContactPath())!);
        // A file cut off in the middle must count as an empty list and not stop the save.
        File.WriteAllText(Box.GetEmailContactPath(), "[{\"stableRid\":");
        Box.SaveNewContactInfo([Contact(2, "B"), Contact(1, "A")]);
        // New contacts are put in front one by one: C, then D before it. Number 2 is known, so it
        // only takes its new name and stays last.
        Box.SaveNewContactInfo([Contact(3, "C"), Contact(2, "Bö"), Contact(4, "D")]);
        Assert.Equal(["D", "C", "A", "Bö"], Box.GetContactInfo().Select(each => each.stableName));

        Box.SaveNewContactInfo([.. Enumerable.Range(10, 19).Select(id => Contact(id, "E"))]);
        // Nineteen new contacts and four old ones make 23, and the list is cut to 20, so of the
        // old ones only D, the foremost, is left.
        Assert.Equal((20, "D"), (Box.GetContactInfo().Count, Box.GetContactInfo()[^1].stableName));

        static WriteMailReceiverInfo Contact(long id, string name) => new() { stableRid = id, stableName = name };
    }

    [Theory]
    [InlineData("Good news", false)]
    [InlineData("Good news, and more", true)]
    public void A_draft_goes_when_the_next_login_finds_that_it_was_sent(string draft, bool stays)
    {
        Enter(Letter(1));
        Box.SaveDraftInfoToFile(new EmailDraftData { Title = "Hello", Content = draft }, EmailDraftType.Write);
        // The server's copy of a sent letter. A draft with the same title and content is taken as
        // sent and removed; the longer one differs and stays.
        var copy = Mail(2, MailType.KMailPrivateNormalAlreadySend, new PrivateContent { SubTitile = "Hello", Content = "Good news" });
        copy.SendId = (ulong)Rid;
        Enter(Letter(1), copy);
        Assert.Equal(stays, Box.GetDraftInfo(EmailDraftType.Write) != null);
    }

    [Fact]
    public void A_draft_belongs_to_its_role_and_a_damaged_half_loses_only_itself()
    {
        Box.SaveDraftInfoToFile(new EmailDraftData { Title = "Old", Content = "Old" }, EmailDraftType.Write);
        // Title and content have separate files, so saving without a title must also clear the old
        // one.
        Box.SaveDraftInfoToFile(new EmailDraftData { Content = "Dear 王" }, EmailDraftType.Write);
        Assert.Equivalent(new EmailDraftData { Content = "Dear 王" }, Box.GetDraftInfo(EmailDraftType.Write));

        // Two mebibytes of zeros are no usable title, and the content must still be read.
        File.WriteAllBytes(Box.GetEmailDraftPath(EmailDraftType.Write, EmailDraftTextType.Title), new byte[2 << 20]);
        Assert.Equivalent(new EmailDraftData { Content = "Dear 王" }, Box.GetDraftInfo(EmailDraftType.Write));
        Assert.Null(Box.GetDraftInfo(EmailDraftType.Reply));

        // Somebody else has the receiver's number there.
        UseServer("10.0.0.2");
        Assert.Null(Box.GetDraftInfo(EmailDraftType.Write));
        Player.Rid++;
        Assert.Null(Box.GetDraftInfo(EmailDraftType.Write));
    }

    [Theory]
    [InlineData("12000,18000", 15, 21)]
    [InlineData("12000", 500, 500)]
    [InlineData("x,1", 500, 500)]
    public void A_link_flies_to_the_middle_of_its_map_position(string link, float x, float y)
    {
        var camera = WorldCamera.At(500, 500, 1000);
        // A position is divided by 1000 and moved by 3, half a tile, so 12000,18000 leads to
        // 15,21. A link without two numbers leaves the camera at 500,500.
        Box.CoordinateJump(link);
        Clock.Run(1.2);
        AssertNear(new Vector2(x, y), camera.GetViewCenter());
    }
}
