/*
 * Tests mail, decrees and chat by way of the messages that a client sends. The constructor enters
 * two players, Ann and Bob, and the tests share their connections and ids. Letters that players do
 * not write themselves are posted straight from a server turn with Post.Send; the rest goes
 * through a connection, whose replies, error codes and notices are compared. Time moves by the
 * time command, by Clock.Advance or by a restart with down time. After a restart the tests call
 * Enter again and go on with the connection it returns.
 */
using static Protomsg.ChatType;
using static Protomsg.ErrorCode;
using static Protomsg.MailReadFlag;

namespace Server.Tests;

public sealed class MailAndChatTests : WorldTest
{
    private readonly Caller _ann, _bob;
    private readonly ulong _annId, _bobId;

    public MailAndChatTests()
    {
        // The inner assignment keeps the connection, and the id is then taken from the base notice
        // that entering brings.
        _annId = (_ann = Enter(1)).Notice<MsgGS2CLPlayerBaseNotice>().PlayerId;
        _bobId = (_bob = Enter(2)).Notice<MsgGS2CLPlayerBaseNotice>().PlayerId;
    }

    [Theory]
    [InlineData(KMailFlagExtract)]
    [InlineData(KMailFlagDel)]
    public void Goods_are_paid_once_and_only_to_their_owner(MailReadFlag code)
    {
        var welcome = Mails(_ann).First(HasGoods);

        // The order matters: Bob tries while the goods are still unclaimed, so his failure is
        // about ownership. Ann then names the letter twice in one request and is paid a single
        // time, and a further request pays nothing.
        Assert.Equal([welcome.Id], Operate(_bob, code, welcome.Id).FailIds);
        Assert.Equal(welcome.Ress.Ress, Operate(_ann, code, welcome.Id, welcome.Id).Set);
        Assert.Empty(Operate(_ann, code, welcome.Id).Set.Res);
        // The filter lets one check serve both flags: a letter that is no longer listed leaves
        // nothing to compare, while one that is still there must be marked as read, paid and newly
        // operated on.
        Assert.All(
            Mails(_ann).Where(mail => mail.Id == welcome.Id),
            mail => Assert.True(mail is { ReadFlag: 3, Ress.IsGet: true } && mail.OperateTime != welcome.OperateTime));
    }

    [Fact]
    public void Old_mail_goes_while_she_is_away_unless_it_is_saved_or_holds_goods()
    {
        // Taken before anything is posted, so that Skip(welcome.Count) below finds the new letters
        // behind the welcome ones.
        var welcome = Mails(_ann);
        Send(1, MailType.KMailSystemNormal);
        Send(1, MailType.KMailGuildBuildingBeAttacked);
        // Ten more than the limit, so that some have to go even before age counts.
        Send(Tables.Config.emailSave + 10, MailType.KMailSystemNormal);
        Gm(_ann, $"time +{4 * 86_400}");

        // Whatever her list still shows can be saved.
        var saved = Mails(_ann).Skip(welcome.Count).Take(2).ToList();
        // Kept in the order of the list, because the last assertion compares the ids as a
        // sequence.
        List<MailInfo> kept = [.. welcome.Where(HasGoods), .. saved];
        Assert.Equal(2, Operate(_ann, KMailFlagCollect, saved[0].Id, saved[1].Id).SuccessIds.Count);

        // The count after 40 days is the full limit plus the kept letters, so saved letters and
        // letters with goods take no room from the ordinary ones.
        Restart(downSeconds: 40 * 86_400);
        Assert.Equal(Tables.Config.emailSave + kept.Count, Mails(Enter(1)).Count(IsListed));

        // Her month begins only now.
        for (var visit = 0; visit < 7; visit++)
        {
            // Seven visits with five days between them make 35 days, enough for the ordinary
            // letters to run out although she keeps coming back.
            Gm(Enter(1), "time +60");
            Restart(downSeconds: 5 * 86_400);
        }

        Assert.Equal(kept.Select(mail => mail.Id), Mails(Enter(1)).Where(IsListed).Select(mail => mail.Id));

        // What she has earned and not claimed has come meanwhile.
        static bool IsListed(MailInfo mail) =>
            (MailType)mail.MailType is not (MailType.KMailActivityOpenServerReward or MailType.KMailVipDailyFreeBox);

        // All is what drives the lazy range: the lambda returns true each time, so it runs count
        // times. With a count of zero nothing is posted.
        void Send(int count, MailType type) => Server.Run(turn => Enumerable.Range(0, count).All(_ =>
        {
            Post.Send(turn, turn.PlayerOf((long)_annId), type, new NormalMailContent());
            return true;
        }));
    }

    [Fact]
    public void A_letter_with_an_item_that_was_dropped_since_can_be_claimed_with_all_others()
    {
        // Without the welcome letters, the claim below covers the two letters posted here and
        // nothing else.
        Server.Run(turn => turn.Db.Execute("delete from mails"));
        Server.Run(turn =>
        {
            // The three goods with id 1 play the dropped content: the claim must leave them out
            // and still pay the gems beside them.
            var reward = new Goods([new Good(GoodKind.Item, 1, 5), new Good(GoodKind.Soldiers, 1, 5), new Good(GoodKind.Hero, 1, 1)]);
            Post.Send(turn, turn.PlayerOf((long)_annId), MailType.KMailSystemNormal, new NormalMailContent(), reward + Goods.Gems(5));
            Post.Send(turn, turn.PlayerOf((long)_annId), MailType.KMailSystemNormal, new NormalMailContent(), Goods.Gems(7));
            return true;
        });

        var claimed = Operate(_ann, KMailFlagExtract, [.. Mails(_ann).Select(mail => mail.Id)]);

        // Both letters succeed, and the set holds 5 + 7 = 12 gems and no trace of the dropped
        // goods.
        Assert.Equal((2, Goods.Gems(12).ToSet()), (claimed.SuccessIds.Count, claimed.Set));
    }

    [Fact]
    public void The_report_on_a_pass_stays_until_it_has_lifted_the_fog()
    {
        // The report on the pass is posted first and is thus the oldest, the first to go if it
        // counted towards the limit that the village reports exceed by ten.
        Find(MailType.KScoutFindPassEmail, 1);
        Find(MailType.KScoutFindVillageEmail, Tables.Config.mailExploreSave + 10);
        var ann = Enter(1);
        // Single throws when the report has been cleared away, so this line is itself the check
        // that it stayed.
        var pass = Mails(ann).Single(mail => mail.MailType == (uint)MailType.KScoutFindPassEmail);
        Operate(ann, KMailFlagDo, pass.Id);
        Assert.DoesNotContain(Mails(Enter(1)), mail => mail.Id == pass.Id);

        void Find(MailType type, int count) => Server.Run(turn => Enumerable.Range(0, count).All(_ =>
        {
            Post.Send(turn, turn.PlayerOf((long)_annId), type, new ScoutFindContent());
            return true;
        }));
    }

    [Fact]
    public void Letters_reach_the_receiver_leave_a_copy_and_are_rationed()
    {
        var letter = new MsgCL2GSMailSendPrivateRequest { ReceiveIds = { _bobId }, Content = "Good day" };
        // The letter is addressed to Bob, so it is refused when he sends it himself.
        Assert.Equal(KEcmailNotSendMyself, _bob.CodeOf(letter));
        // The elements are evaluated from left to right: the first letter goes out, and the second
        // follows with no time between.
        Assert.Equal([default, KEcmailSendIntervalShort], [_ann.CodeOf(letter), _ann.CodeOf(letter)]);
        Assert.Equal((400000u, _annId), Mails(_bob).Select(mail => (mail.MailType, mail.SendId)).Last());
        Assert.Equal(400002u, Mails(_ann)[^1].MailType);

        // Ann's first letter went out above. Those 11 and 22 seconds later pass, which makes
        // three; the fourth, at 33 seconds, is over the limit, and an hour after that she may
        // write again.
        Assert.Equal([default, default, KEcmailSendNumOverLimit, default], [After(11), After(11), After(11), After(3600)]);

        ErrorCode After(long seconds)
        {
            Gm(_ann, $"time +{seconds}");
            return _ann.CodeOf(letter);
        }
    }

    [Fact]
    public void A_decree_follows_the_membership()
    {
        const Enum_DecreeType Kind = Enum_DecreeType.KEnumDecreeTypeGuild;
        Gm(_ann, "alliance OAK Oak Wardens");
        Assert.Equal(default, _ann.CodeOf(new MsgCL2GSIssueDecreeRequest { Type = Kind, Content = "Be kind" }));
        var alliance = (ulong)Server.Run(turn => turn.PlayerOf((long)_annId).AllianceId);
        // Bob joins after the decree was issued and must find it in his mail all the same.
        Assert.Equal(default, _bob.CodeOf(new MsgCL2GSGuildJoinRequest { GuildId = alliance }));

        var change = new MsgCL2GSChangeDecreeRequest { Type = Kind, Id = Assert.Single(Decrees()).NID, Content = "Be bold" };
        // Bob's attempt comes first and must change nothing. Ann's change then replaces the text
        // of the one decree and adds no second letter.
        Assert.Equal([KEcguildNoPermission, default], [_bob.CodeOf(change), _ann.CodeOf(change)]);
        Assert.Equal(["Be bold"], Assert.Single(Decrees()).Content);

        Assert.Equal(default, _ann.CodeOf(new MsgCL2GSGuildKickMemberRequest { PlayerId = _bobId }));
        Assert.Empty(Decrees());

        // Lazy, and each call asks the server for Bob's mail again, so a later call shows the
        // state after a change or a kick.
        IEnumerable<DecreeContent> Decrees() =>
            Mails(_bob).Where(mail => mail.MailType == 400009).Select(mail => mail.Content.Unpack<DecreeContent>());
    }

    [Fact]
    public void A_private_talk_is_numbered_paged_and_kept_from_others()
    {
        var eve = Enter(3);
        for (var i = 1; i <= 5; i++)
        {
            Assert.Equal(default, _ann.CodeOf(Line(KChatPrivate, $"line {i}", _bobId)));
            // Numbers start at 1 and rise by one with each line of the talk.
            Assert.Equal((ulong)i, _ann.Notice<MsgGS2CLOneChatMessageNotice>().ChatMessage.MsgId);
            Clock.Advance(1);
        }

        var page = new MsgCL2GSQueryChatListRequest { Type = KChatPrivate, TargetId = _annId, MsgId = 3, MsgCount = 2 };
        Assert.Equal(["line 2", "line 3"], _bob.Ask<MsgGS2CLQueryChatListReply>(page).ChatMessages.Select(line => line.Info.TextContent));
        // The same request from Eve means her own talk with Ann, which is empty.
        Assert.Empty(eve.Ask<MsgGS2CLQueryChatListReply>(page).ChatMessages);
        Assert.DoesNotContain(eve.Notices, notice => notice is MsgGS2CLOneChatMessageNotice);

        // Bob has read 3 of 5 lines, so 2 must be unread, and that mark has to survive the
        // restart.
        _bob.CodeOf(new MsgCL2GSReadMaxMsgIdRequest { Type = KChatPrivate, TargetId = _annId, ReadedMsgId = 3 });
        Restart();
        var bob = Enter(2);
        bob.Ask<MsgGS2CLAllChatMessageReply>(new MsgCL2GSAllChatMessageRequest());
        Assert.Equal(2u, Assert.Single(bob.Notice<MsgGS2CLPrivateChatContactsListNotice>().Infos).UnreadCount);
    }

    [Fact]
    public void A_line_is_refused_when_it_is_too_long_too_soon_forged_or_silenced()
    {
        // The line shares a letter out of Bob's mail. From Ann it is a forgery and refused; from
        // Bob the same message is accepted, and its repetition is merely too soon.
        var forged = Line(KChatKing, "");
        (forged.Info.Type, forged.Info.AnyContent) =
            (ChatContentType.KChatShareMail, Google.Protobuf.WellKnownTypes.Any.Pack(Mails(_bob)[0]));

        Assert.Equal(KEcchatInvalidMsg, _ann.CodeOf(forged));
        Assert.Equal(KEcchatChatMsgSizeLimit, _ann.CodeOf(Line(KChatKing, new string('a', 5000))));
        Assert.Equal(KEcguildNotJoinGuildYet, _ann.CodeOf(Line(KChatGuild, "Hello")));
        Assert.Equal([default, KEcchatWorldChatTimeIntervelLimit], [_bob.CodeOf(forged), _bob.CodeOf(forged)]);

        Gm(_ann, "silence 20");
        Assert.Equal(KEcchatPlayerBanTalking, _ann.CodeOf(Line(KChatKing, "Hello")));
        // Exactly the 20 seconds of the silence: at its end she may speak again.
        Clock.Advance(20);
        Assert.Equal(default, _ann.CodeOf(Line(KChatKing, "Hello")));
    }

    [Fact]
    public void Those_who_join_a_founder_do_not_repeat_themselves()
    {
        Gm(_ann, "townhall 8", "alliance HAWK", "members 1");
        for (var line = 0; line < 4; line++)
        {
            Assert.Equal(default, _ann.CodeOf(Line(KChatGuild, "Hello")));
            Gm(_ann, "time +30");
        }

        // MsgId 99 lies beyond the last line, so the page ends with the newest, and 20 leaves room
        // for the whole talk.
        var talk = _ann.Ask<MsgGS2CLQueryChatListReply>(new MsgCL2GSQueryChatListRequest { Type = KChatGuild, MsgId = 99, MsgCount = 20 });
        // Four greetings must have drawn four answers with different texts; a repeated answer
        // would lower the distinct count.
        Assert.Equal(4, talk.ChatMessages.Select(line => line.Info.TextContent).Where(text => text != "Hello").Distinct().Count());
    }

    private static MsgCL2GSSendChatMessageRequest Line(ChatType type, string text, ulong to = 0) =>
        new() { Type = type, ReviceId = to, Info = new ChatInfo { TextContent = text } };

    /// <summary>
    /// Takes two requests, first the ids and then the letters with those ids, so every call shows
    /// the list as the server has it now.
    /// </summary>
    private static List<MailInfo> Mails(Caller player)
    {
        var ids = player.Ask<MsgGS2CLMailIDListReply>(new MsgGS2CLMailIDListRequest()).Id.Select(mail => mail.Id);
        return [.. player.Ask<MsgGS2CLMailListReply>(new MsgCL2GSMailListRequest { Id = { ids } }).Mail];
    }

    private static bool HasGoods(MailInfo mail) => mail.Ress != null;

    /// <summary>
    /// Puts the same flag on each id and passes repeated ids on as they are, which the test of
    /// double payment relies on.
    /// </summary>
    private static MsgGS2CLMailOperatorReply Operate(Caller player, MailReadFlag code, params ulong[] ids) =>
        player.Ask<MsgGS2CLMailOperatorReply>(
            new MsgCL2GSMailOperatorRequest { OperatorIds = { ids.Select(id => new MailOperator { Id = id, ReadFlag = (uint)code }) } });
}
