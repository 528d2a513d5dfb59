/*
 * Plays one or more players against a running server and checks names, portraits, action points,
 * the civilisation, stored settings and the lookup of others. A test enters as a player, sends
 * requests through a Caller and reads the notices that came with the reply; entering again shows
 * what the world has stored. Where play would reach a state too slowly, the test writes to the
 * database or moves the clock. Player ids follow the order in which accounts first appear, so
 * tests can speak of player 1.
 */
namespace Server.Tests;

public class ProfileTests : WorldTest
{
    private static int RenameItem => Tables.Config.playerNameCostItem;

    [Theory]
    [InlineData("ab", 1153)]
    [InlineData("一二三四五六七八九", 1153)]
    [InlineData("<b>Anna", 1150)]
    [InlineData("An|na", 1150)]
    [InlineData(" Anna", 1150)]
    [InlineData("An\nna", 1150)]
    [InlineData("BigWanker", 1150)]
    [InlineData("\u3164\u3164", 1150)]
    [InlineData("Lo\u034Frd2", 1150)]
    [InlineData("Lord2\uFE00", 1150)]
    [InlineData("L\u043Erd2", 1150)]
    [InlineData("Ame\u0301lie", 1150)]
    [InlineData("王\u0358王", 1150)]
    [InlineData("\u0E01\u0EC8\u0E01", 1150)]
    [InlineData("\uFF2C\uFF4Frd\u0661", 1152)]
    [InlineData("lord1", 1152)]
    [InlineData("Lord2", 1152)]
    public void A_refused_name_costs_nothing(string name, int code)
    {
        // The ticket for another account puts a second player into the world, so Lord1 and Lord2
        // are both taken when the last cases try them. One of the two is the caller's own name,
        // which is refused as well.
        Ticket(account: 6);
        var caller = Enter();
        // Copied at once, because the next request replaces the caller's notices.
        var before = caller.Notices.ToArray();

        var reply = Rename(caller, name);

        Assert.Equal((code, name), (reply.ErrorCode, reply.Name));
        Assert.Empty(caller.Notices);
        Assert.Equal(before, Enter().Notices);
    }

    [Theory]
    [InlineData("Ivo", "lvo", true)]
    [InlineData("Ivo", "IVO", true)]
    [InlineData("Ivo", "\u0406vo", true)]
    [InlineData("Ivo", "Lvo", false)]
    [InlineData("\u0958\u092E\u0932", "\u0915\u093C\u092E\u0932", true)]
    [InlineData("\u0958\u092E\u0932", "\u0915\u092E\u0932", false)]
    [InlineData("\u0C95\u0CCB", "\u0C95\u0CC6\u0CC2\u0CD5", true)]
    [InlineData("\u0E19\u0E49\u0E33", "\u0E19\u0E4D\u0E49\u0E32", true)]
    public void Nobody_can_pass_for_another(string name, string other, bool isAlike)
    {
        Assert.True(NameLook.IsPlain(name));
        Assert.Equal(isAlike, NameLook.AreAlike(name, other));
    }

    [Fact]
    public void The_highest_power_outlasts_a_loss_and_a_restart_and_anybody_may_ask()
    {
        var player = Enter();
        Gm(player, "townhall 9", "alliance OAK");
        var highest = Server.Run(turn => turn.PlayerOf(1).Power);
        // The town hall falls from 9 to 2, so the present power drops below the highest one noted
        // above.
        Gm(player, "townhall 2");

        Restart();
        var other = Enter(account: 8);

        var lord = other.Ask<MsgGS2CLQueryPlayerLordInfoReply>(new MsgCL2GSQueryPlayerLordInfoRequest { PlayerId = 1 }).Info;
        var battles = other.Ask<MsgGS2CLBattleStatisticsReply>(new MsgCL2GSBattleStatisticsRequest { PlayerId = 1 }).BattleStatistics;
        Assert.Equal(("OAK", (ulong)highest), (lord.GuildShortName, battles.MaxPower));
        // Without a real loss the test would prove nothing, as present and highest power would be
        // equal.
        Assert.True(lord.Power < battles.MaxPower);
        // An unknown id gets an error, and the reply still repeats the id that was asked for.
        var nobody = other.Ask<MsgGS2CLKillReply>(new MsgCL2GSKillRequest { PlayerId = 99 });
        Assert.Equal((99ul, (int)ErrorCode.KEcgeneralNotFoundPlayer), (nobody.PlayerId, nobody.ErrorCode));
    }

    [Fact]
    public void Renaming_takes_the_item_then_gems_and_tells_so_before_the_reply()
    {
        var caller = Enter();
        var price = Tables.Get<ItemDefine>(RenameItem).price_gem;
        // The second renaming has to draw on both purses: 1 gem in one and price + 4 in the other,
        // which is 5 more than it costs.
        Execute($"update players set Gems = 1, PaidGems = {price + 4}");

        Assert.Equal(0, Rename(caller, "Änne").ErrorCode);
        // The count is left at its default of zero, so the notice says that the one item a new
        // player holds is used up. No gems may move while an item is there to pay with.
        Assert.Equal(new() { ItemId = (uint)RenameItem }, caller.Notice<MsgGS2CLUpdateItemNotice>().Info);
        Assert.Empty(caller.Notices.OfType<MsgGS2CLPlayerAttributeNotice>());

        Assert.Equal(0, Rename(caller, "王小明").ErrorCode);
        var paid = caller.Notice<MsgGS2CLPlayerAttributeNotice>().Attributes;
        // Gems goes first and gives 1, PaidGems gives the remaining price - 1, and price + 4 -
        // (price - 1) leaves 5. Taking from PaidGems first would have left 1 and 4.
        Assert.Equal([(1u, 1u, 0ul), (1u, 9u, 5ul)], paid.Select(attribute => (attribute.Type, attribute.SubType, attribute.Value)));

        // Only 5 gems are left, so the third renaming fails and the second name stays.
        Assert.Equal(203, Rename(caller, "Pauper").ErrorCode);
        Assert.Equal("王小明", Enter().Notice<MsgGS2CLPlayerBaseNotice>().Name);
    }

    [Fact]
    public void A_new_player_is_not_stopped_by_somebody_who_has_taken_its_name()
    {
        Rename(Enter(), "Lord2");

        // The newcomer would have been called Lord2 by its id; the name is given a suffix instead
        // of the entry being refused.
        Assert.Equal("Lord2-2", Enter(account: 8).Notice<MsgGS2CLPlayerBaseNotice>().Name);
    }

    [Fact]
    public void A_request_that_fails_half_way_is_undone_and_answered()
    {
        var caller = Enter();
        var before = caller.Notices.ToArray();
        // The trigger makes SQLite abort any update of players, so the request fails in the middle
        // of its work and not at a check beforehand.
        Execute("create trigger broken before update on players begin select raise(abort, 'disk trouble'); end");

        Assert.Equal(103, Rename(caller, "Anna").ErrorCode);

        Assert.Empty(caller.Notices);
        Assert.Contains(Logged, line => line.Contains("disk trouble"));
        // The same notices as before show that nothing the request did ahead of the failure has
        // been kept.
        Assert.Equal(before, Enter().Notices);
    }

    /// <summary>
    /// A point returns every 30 seconds and the remainder is kept: after 70 seconds, 10 missing
    /// points become 8, and the last one came 10 seconds ago. At the limit the count of seconds
    /// starts afresh, hence 0 in the third case. A negative number spent means 5 points above the
    /// limit, which are neither raised nor cut.
    /// </summary>
    [Theory]
    [InlineData(10, 29, 10, 29)]
    [InlineData(10, 70, 8, 10)]
    [InlineData(1, 50, 0, 0)]
    [InlineData(-5, 50, -5, 0)]
    public void Action_points_grow_back_to_their_limit(int spent, int seconds, int stillSpent, int secondsSinceLast)
    {
        Enter();
        Execute($"update players set ActionPoints = {Defaults.vitalitylimit} - ({spent})");
        Clock.Advance(seconds);

        var player = Enter();
        // The notice must be read first, because asking replaces the notices that came on
        // entering.
        var (told, reply) = (player.Notice<MsgGS2CLPlayerAPDataNotice>(), player.Ask<MsgCL2GSGetCurApReply>(new MsgCL2GSGetCurApRequest()));

        Assert.Equal((told.Ap, told.LastAddTime), (reply.Ap, reply.LastAddTime));
        Assert.Equal((Defaults.vitalitylimit - stillSpent, Clock.Seconds - secondsSinceLast), ((int)reply.Ap, reply.LastAddTime));
    }

    /// <summary>
    /// Portrait and frame are stored as one text, "head|frame", and "1|101" is what a new player
    /// wears. An id of the wrong kind is refused: 5 can be worn as a head but not as a frame. Text
    /// that is not a number gets the same answer.
    /// </summary>
    [Theory]
    [InlineData("5", "102", 0, 0, "5|102")]
    [InlineData("101", "103", 6001, 6002, "1|101")]
    [InlineData("x", "5", 6001, 6002, "1|101")]
    public void Only_owned_portraits_are_worn(string head, string frame, int headCode, int frameCode, string worn)
    {
        var caller = Enter();

        var headReply = caller.Ask<MsgGS2CLSetDisplayPhotoReply>(new MsgCL2GSSetDisplayPhotoRequest { Displayphoto = head });
        var frameReply =
            caller.Ask<MsgGS2CLSetDisplayPhotoFrameReply>(new MsgCL2GSSetDisplayPhotoFrameRequest { DisplayPhotoFrame = frame });

        Assert.Equal((headCode, frameCode), (headReply.ErrorCode, frameReply.ErrorCode));
        Assert.Equal(worn, Enter().Notice<MsgGS2CLPlayerBaseNotice>().Head);
    }

    /// <summary>
    /// The change costs 5000 gems, so 4999 buy nothing and stay untouched. The present
    /// civilisation, 101, and the unknown 5 are refused with one code before gems are taken.
    /// </summary>
    [Theory]
    [InlineData(301, 5000, 0, 301, 0)]
    [InlineData(301, 4999, 203, 101, 4999)]
    [InlineData(101, 5000, 1037, 101, 5000)]
    [InlineData(5, 5000, 1037, 101, 5000)]
    public void Another_civilisation_has_its_price(uint camp, int gems, int code, uint campAfter, ulong gemsAfter)
    {
        var caller = Enter();
        Execute($"update players set Gems = {gems}");

        var reply = caller.Ask<MsgGS2CLChangeCampReply>(new MsgCL2GSChangeCampRequest { CampId = camp });

        var player = Enter().Notice<MsgGS2CLPlayerBaseNotice>();
        // The reply repeats the civilisation asked for, even on refusal; the one in force shows
        // only on entering again.
        Assert.Equal((code, camp, campAfter, gemsAfter), (reply.ErrorCode, reply.CampId, player.CampId, player.Emoney));
    }

    [Fact]
    public void Settings_and_the_session_survive_a_restart()
    {
        var ticket = Ticket();
        var caller = Connect().Enter(ticket);
        // Slot 1 is written twice and the later text wins, slots 0 and 5 are ignored, and the text
        // with quotes has to come back letter for letter.
        foreach (var (slot, text) in new[] { (1, "old"), (1, "new"), (4, "'; drop table players; --"), (0, "no"), (5, "no") })
            caller.Send(new MsgCL2GSUpdateClientLocalDataRequest { Type = (ClientLocalDataType)slot, Data = text });
        // Waiting for this reply ensures that the messages sent before it on the same connection
        // have been handled. The number is beyond the signed 64-bit range, so it shows whether
        // storage keeps each bit.
        caller.Ask<MsgGS2CLPushMessageNoticeSetReply>(new MsgCL2GSPushMessageNoticeSetRequest { SwitchGroup = ulong.MaxValue - 1 });
        Assert.Empty(caller.Notices);

        Restart();

        var again = Connect().Enter(ticket);
        Assert.Equal(["", "new", "", "", "'; drop table players; --"], again.Notice<MsgGS2CLPlayerBaseNotice>().ClientLocalDatas);
        Assert.Equal(ulong.MaxValue - 1, again.Notice<MsgGS2CLPushMessageNoticeSetNotice>().PushSwitch);
    }

    [Fact]
    public void A_rating_is_rewarded_once()
    {
        var caller = Enter();

        Assert.Equal(0, caller.Ask<MsgGS2CLPlayerStarRatingReply>(new MsgCL2GSPlayerStarRatingRequest()).ErrorCode);
        var reward = caller.Notice<MsgGS2CLUpdateItemNotice>().Info;
        // The notice gives the number held afterwards, which equals the reward because a new
        // player has none of the item yet.
        Assert.Equal(Tables.Config.appraisereward, [(int)reward.ItemId, (int)reward.Count]);

        Assert.Equal(7900, caller.Ask<MsgGS2CLPlayerStarRatingReply>(new MsgCL2GSPlayerStarRatingRequest()).ErrorCode);
        Assert.Empty(caller.Notices);
    }

    [Fact]
    public void Other_players_are_found_by_id_and_by_a_part_of_the_name()
    {
        Rename(Enter(account: 5), "Marianne");
        Rename(Enter(account: 6), "Anne");
        var caller = Enter();

        // A part of the name is enough, in either case, and Anne comes first although Marianne has
        // the lower id.
        Assert.Equal(["Anne", "Marianne"], Search("anne"));
        // A percent sign is an ordinary character here and not a wildcard that finds everybody.
        Assert.Empty(Search("%"));
        Rename(caller, "Işıl");
        Assert.Equal(["Işıl"], Search("ışIL"));
        Assert.Equal(["Işıl", ""], new[] { "ışıl", "işil" }.Select(name =>
            caller.Ask<MsgGS2CLMailPlayerIsInvalReply>(new MsgCL2GSMailPlayerIsInvalRequest { Name = name }).PlayerName));
        Assert.Equal(("Marianne", 1u), (Lord(1).Info.Name, Lord(1).Info.CastleLv));
        Assert.Equal((201, 44ul), (Lord(44).ErrorCode, Lord(44).Info.PlayerId));

        IEnumerable<string> Search(string name) =>
            caller.Ask<MsgCL2GSQueryPlayerByNameReply>(new MsgCL2GSQueryPlayerByNameRequest { Name = name }).Info.Select(info => info.Name);

        MsgGS2CLQueryPlayerLordInfoReply Lord(ulong id) =>
            caller.Ask<MsgGS2CLQueryPlayerLordInfoReply>(new MsgCL2GSQueryPlayerLordInfoRequest { PlayerId = id });
    }

    /// <summary>
    /// Returns once the reply is there; the caller's notices are then those that this renaming
    /// caused.
    /// </summary>
    private static MsgGS2CLRenameReply Rename(Caller caller, string name) =>
        caller.Ask<MsgGS2CLRenameReply>(new MsgCL2GSRenameRequest { Name = name });
}
