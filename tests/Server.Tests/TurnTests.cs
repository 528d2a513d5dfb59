/*
 * Tests what a turn does when Server.Run passes it to a piece of code: grants, payments, draws,
 * timed work, scheduled events and mail. A test enters its players first, because the turns look
 * them up by number, and then checks what the callers were told as well as what a later turn reads
 * back. Time moves through Clock, Restart or the time command, so events fall due without waiting.
 */
namespace Server.Tests;

public sealed class TurnTests : WorldTest
{
    private const CurrencyType Food = CurrencyType.KCurrencyTypeFood;

    [Fact]
    public void A_turn_without_a_link_changes_one_copy_of_each_player_and_tells_those_who_are_there()
    {
        var (first, second) = (Enter(1), Enter(2));
        // The push below goes to the alliance of the first player, which the second has not
        // joined, so the second must hear nothing of it.
        Gm(first, "alliance AAA");

        Server.Run(turn =>
        {
            turn.Grant(turn.PlayerOf(1), Goods.Of(Food, 5));
            turn.Grant(turn.PlayerOf(1), Goods.Of(Food, 7));
            turn.PushToAlliance(turn.PlayerOf(1).AllianceId, new MsgGS2CLMagicLampNotice());
            return 0;
        });

        first.Ping();
        second.Ping();
        // Grants of 5 and 7 in one turn must arrive as a single attribute with the final value,
        // the default plus 12, and not as two steps.
        Assert.Equal((ulong)Defaults.food + 12, Assert.Single(first.Notice<MsgGS2CLPlayerAttributeNotice>().Attributes).Value);
        first.Notice<MsgGS2CLMagicLampNotice>();
        Assert.Empty(second.Notices);
    }

    /// <summary>
    /// Two handlers marked with the same kind would repeat a value in this list and fail the test.
    /// </summary>
    [Fact]
    public void Each_kind_of_due_event_has_one_handler() =>
        Assert.Distinct(Hook<DueAttribute, Action<Turn, long>>.All.Select(hook => hook.Mark.Kind));

    /// <summary>
    /// In order: a negative price, a negative factor, a product beyond the range of a long (half
    /// the maximum times 4), and one gem more than the 300 the player has.
    /// </summary>
    [Theory]
    [InlineData(-5, 1, ErrorCode.KEcgeneralInvalidParameter)]
    [InlineData(5, -1, ErrorCode.KEcgeneralInvalidParameter)]
    [InlineData(long.MaxValue / 2, 4, ErrorCode.KEcgeneralInvalidParameter)]
    [InlineData(301, 1, ErrorCode.KEcgeneralNotEnoughResource)]
    public void A_price_that_is_negative_overflows_or_is_too_high_takes_nothing(long gems, long times, ErrorCode code)
    {
        Enter();

        var refusal = Assert.Throws<Refusal>(() => Server.Run(turn =>
        {
            // The item alone could be paid, so a payment that took it before it found the gems
            // wanting would show in the count of 3 below.
            turn.Pay(turn.PlayerOf(1), Goods.Item(101030001) + (Goods.Gems(gems) * times));
            return 0;
        }));

        Assert.Equal(code, refusal.Code);
        Assert.Equal((300, 3), Server.Run(turn => (turn.PlayerOf(1).Gems, Bag.CountOf(turn, turn.PlayerOf(1), 101030001))));
    }

    [Fact]
    public void A_hero_joins_once_with_power_and_then_becomes_crests()
    {
        var player = Enter();
        var (before, row) = (player.Notice<MsgGS2CLPlayerBaseNotice>().Power, Tables.Get<HeroDefine>(1001));

        // Of three copies the first joins as the hero, and the other two turn into twice
        // hero_debris_num of its hero_debris item.
        var got = Server.Run(turn => turn.Grant(turn.PlayerOf(1), new Goods([new Good(GoodKind.Hero, 1001, 3)])));

        Assert.Equal([new Good(GoodKind.Hero, 1001, 1), new Good(GoodKind.Item, row.hero_debris, 2 * row.hero_debris_num)], got.Entries);
        player.Ping();
        Assert.Equal([10011u], player.Notice<MsgGS2CLUpdateHeroNotice>().Info.Skills.Select(skill => skill.SkillId));
        Assert.True(player.Notice<MsgGS2CLPlayerAttributeNotice>().Attributes[0].Value >= before + (ulong)row.score);
    }

    [Fact]
    public void Worlds_of_one_seed_draw_the_same_rewards_and_no_two_requests_alike()
    {
        // Five draws of one group in one turn, flattened into one list. The 20 entries expected
        // below are four to a draw.
        List<Good> Draw() => Server.Run(turn => Enumerable.Range(0, 5).SelectMany(_ => turn.Draw(201).Entries).ToList());
        var (first, second) = (Draw(), Draw());
        // With the stored count back at zero, the next draws must repeat the first list.
        Execute("update kingdom set Throws = 0");

        Assert.Equal(20, first.Count);
        Assert.NotEqual(first, second);
        Assert.Equal(first, Draw());
    }

    [Fact]
    public void Work_is_paid_shortened_and_done_at_its_time_and_a_cancelled_one_refunds_its_share()
    {
        Enter();
        Work Start(int queue) => Server.Run(turn =>
            TimedWork.Start(turn, turn.PlayerOf(1), new Work { Kind = WorkKind.Training, Queue = queue }, 100, Goods.Of(Food, 1000)));
        bool IsDone(Work work) => Server.Run(turn => turn.Db.Get<Work>(work.Id).IsDone);
        var (kept, cancelled) = (Start(1), Start(2));
        // Queue 1 is still busy, so this start is refused. It must take no food either, or the sum
        // at the end would be 1000 lower.
        Assert.Throws<Refusal>(() => Start(1));

        Server.Run(turn =>
        {
            // 100 seconds less 60 leave 40. Of these, 39 pass while the server is down, and the
            // one after them completes the work.
            TimedWork.Shorten(turn, kept, 60);
            TimedWork.Cancel(turn, cancelled, refundPerMille: 500);
            return 0;
        });

        Restart(downSeconds: 39);
        Assert.False(IsDone(kept));
        Clock.Advance(1);
        Assert.True(IsDone(kept));
        // Goes past the moment at which the cancelled work would have ended, to show that it
        // neither changes the food nor logs anything.
        Clock.Advance(100);
        // Two starts cost 2000, and cancelling gives back 500 per mille of 1000, so 1500 are gone.
        Assert.Equal(Defaults.food - 1500, Server.Run(turn => turn.PlayerOf(1).Food));
        Assert.Empty(Logged);
    }

    [Fact]
    public void An_event_that_throws_is_set_aside_and_the_others_run_and_missed_days_count_once()
    {
        var player = Enter();
        Server.Run(turn =>
        {
            // Nothing in this test has the number 999, so the handler throws when the event falls
            // due. The notices below show that the other events still ran.
            turn.Schedule(Statuses.EndEvent, subject: 999, turn.Now + 5);
            return 0;
        });

        Gm(player, $"time +{10 * TimeSpan.SecondsPerDay}");

        player.Notice<MsgGS2CLRemoveStatusNotice>();
        player.Notice<MsgGS2CLPlayerAPDataNotice>();
        Gm(player, $"time +{TimeSpan.SecondsPerDay}");
        player.Notice<MsgGS2CLPlayerAPDataNotice>();
        Assert.Contains("set aside", Assert.Single(Logged));
    }

    [Fact]
    public void A_mail_is_pushed_kept_and_shown_to_its_receiver_alone()
    {
        var receiver = Enter(1);
        Server.Run(turn =>
        {
            Post.Send(turn, turn.PlayerOf(1), (MailType)210000, new ReportCollectContent(), Goods.Of(Food, 9), isDelivered: true);
            return 0;
        });
        var pushed = receiver.Await<MsgGS2CLMailNewNotice>().Mail;
        Restart();

        // The id is asked for twice, yet the mail must come back once, and from what was saved
        // before the restart.
        var request = new MsgCL2GSMailListRequest { Id = { pushed.Id, pushed.Id } };
        Assert.Equal((uint)MailReadStatus.KMailGetStatus, pushed.ReadFlag);
        Assert.Equal([pushed], Enter(1).Ask<MsgGS2CLMailListReply>(request).Mail);
        Assert.Equal(pushed.OperateTime, Enter(1).Ask<MsgGS2CLMailIDListReply>(new MsgGS2CLMailIDListRequest()).Id[^1].OpeartorTime);
        Assert.Empty(Enter(2).Ask<MsgGS2CLMailListReply>(request).Mail);
    }
}
