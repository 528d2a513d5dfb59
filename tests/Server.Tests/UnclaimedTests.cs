/*
 * Each test lets a player earn something, leaves all or part of it unclaimed, and moves time past
 * the deadline, either with the time command or by restarting the server after some days down. It
 * then compares the letter in the player's mailbox with what the tables promise. Both sides are
 * turned into sorted text, by GoodsIn for a letter and by Worth for reward groups, so equal goods
 * compare equal in whatever order they were drawn. After a restart a test enters again before it
 * uses the player.
 */
using static Protomsg.ErrorCode;
using static Protomsg.MailType;

namespace Server.Tests;

/// <summary>What a player has earned or paid for and does not fetch in time comes by mail: all of it, and once.</summary>
public sealed class UnclaimedTests : WorldTest
{
    private const int Opening = 1001, Gathering = 4021, Ride = 3031, Contest = 3011, Errands = 4011;
    private const long Day = TimeSpan.SecondsPerDay;

    /// <summary>
    /// The event is entered on its day firstDay, and the server then stays down for the given
    /// number of days, which takes it past the last chance to claim.
    /// </summary>
    [Theory]
    [InlineData(Gathering, 3, 3)]
    [InlineData(Ride, 2, 4)]
    public void Goals_of_an_event_come_by_mail_when_they_can_no_longer_be_claimed(int activity, int firstDay, int days)
    {
        var player = Enter();
        Gm(player, $"time +{(firstDay - 1) * Day}", $"score {activity} 999999");
        var goals = ActivityPlan.Of(Tables).TasksOf(Tables.Get<ActivityDefine>(activity)).ToList();
        // The first goal is claimed by hand, so the letter must hold the rewards of the others
        // alone.
        Assert.Equal(default, player.CodeOf(ClaimOf(goals[0])));
        Assert.Empty(Letters(activity));

        // The last midnight passes while the server is stopped, and later ones too.
        Restart(days * Day);
        player = Enter();
        var letter = Assert.Single(Letters(activity));
        // Once the letter is out, a claim is refused for every goal, or the goods could be had
        // twice.
        Assert.All(goals, goal => Assert.NotEqual(default, player.CodeOf(ClaimOf(goal))));
        // More midnights and another entry must not bring a second letter.
        Restart(5 * Day);
        Enter();
        Assert.Single(Letters(activity));
        Assert.Equal(Worth(goals.Skip(1).Select(goal => int.Parse(goal.Row.reward[0]))), GoodsIn(letter));

        MsgCL2GSActivityTaskAwardRequest ClaimOf(ActivityTask goal) => new() { ActivityId = (uint)activity, TaskId = (uint)goal.Row.id };
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_contest_sends_the_supplies_for_its_battle_to_those_who_have_not_fetched_them(bool isClaimed)
    {
        var player = Enter();
        _ = Enter(8);
        // Nine days have passed after these commands, and the supplies can still be fetched. The
        // tenth, below, closes them.
        Gm(player, $"time +{5 * Day}", $"score {Contest} 100", $"time +{4 * Day}");
        if (isClaimed)
            Assert.Equal(default, player.CodeOf(new MsgCL2GSActivityCommand5RewardRequest { ActivityId = Contest }));

        Gm(player, $"time +{Day}");
        Assert.Equal(isClaimed ? [] : [Worth([Tables.Config.activityKillHintReward])], Letters(Contest).Select(GoodsIn));
        // Both cases end in a refusal: the supplies were either fetched already or sent by mail.
        Assert.NotEqual(default, player.CodeOf(new MsgCL2GSActivityCommand5RewardRequest { ActivityId = Contest }));
        Gm(player, $"time +{Day}");
        Assert.Equal(isClaimed ? 0 : 1, Letters(Contest).Count);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Tasks_of_the_first_days_that_nobody_claims_fill_the_great_chest_too(bool isOpened)
    {
        var player = Enter();
        Gm(player, $"time +{5 * Day}");
        // By now the unclaimed tasks have been mailed. Their goods are remembered so that the same
        // letter can be compared after the chest closes.
        var tasks = GoodsIn(Assert.Single(Letters(Opening)));

        // The only task that is done on the first day by being there adds one point.
        var content = Worth([ActivityPlan.Of(Tables).TasksOf(Tables.Get<ActivityDefine>(Opening)).First().Row.specialReward]);
        if (isOpened)
        {
            // Opening the chest by hand must give just the reward of the one point scored, and
            // leaves nothing of it to be mailed.
            var open = new MsgCL2GSActivityBoxStatusRequest { ActivityId = Opening, Isaward = true };
            Assert.Equal(content, Sorted(Goods.Of(player.Ask<MsgCL2GSActivityBoxStatusReply>(open).Awards)));
        }

        Gm(player, $"time +{3 * Day}");
        // There is one letter in both cases. An unopened chest adds its goods to that letter, so
        // the text differs from before; an opened one leaves it unchanged.
        Assert.Equal(isOpened, GoodsIn(Assert.Single(Letters(Opening))) == tasks);
    }

    [Fact]
    public void An_event_that_was_decided_before_it_sent_letters_sends_them_as_it_closes()
    {
        var player = Enter();
        Gm(player, $"time +{2 * Day}", $"score {Gathering} 100");
        Restart();
        Server.Dispose();
        // Marks the run as decided in the database while the server is stopped and no letter has
        // been sent. The closing of the event has to send it all the same.
        Execute($"update activity_runs set IsDecided = 1 where Id = {Gathering}");
        Restart(5 * Day);

        Enter();
        Assert.Single(Letters(Gathering));
    }

    [Fact]
    public void Errands_and_the_day_s_tasks_come_in_one_letter_each_for_a_day_on_which_somebody_was_there()
    {
        const uint FirstTask = 10000001;
        const int DailyTasks = 700003;
        var player = Enter();
        Gm(player, "tasks done");
        Assert.Equal(default, player.CodeOf(new MsgCL2GSTaskDailyTaskAwardRequest { TaskId = FirstTask }));
        // One claimed task does not reach the first chest, although all tasks are done. The chests
        // in the letter therefore have to count the unclaimed tasks as well.
        Assert.Equal(KEctaskInvalidTaskStatus, player.CodeOf(new MsgCL2GSTaskDailyTaskAwardBoxRequest { Stage = 1 }));

        Restart(Day);
        // The player is away for these 20 days, so they must add nothing: one letter for the tasks
        // and one for the errands remain.
        Restart(20 * Day);
        Enter();

        // Task 1 is left out because it was claimed above. The chests are expected in full, since
        // none was opened.
        var tasks = Tables.All<TaskDailyDefine>().Where(task => task.age == 1 && task.id != 1).Select(task => task.reward);
        var chests = Tables.All<TaskActivityRewardDefine>().Where(chest => chest.castleLevel == 1).Select(chest => chest.reward);
        Assert.Equal(Worth(tasks.Concat(chests)), GoodsIn(Assert.Single(Letters(DailyTasks))));
        // This letter carries the errands' text number as its name, so it is looked up by that and
        // not by the id of the event.
        Assert.Single(Letters(Tables.Get<ActivityDefine>(Errands).l_nameID));
    }

    [Fact]
    public void Supplies_that_were_missed_come_in_one_letter_and_no_day_pays_twice()
    {
        // The row of the price table that is bought here, once by command and once through
        // Mall.Purchase.
        const int Granary = 21;
        var claim = new MsgCL2GSRechargeReceiveSupplyRequest { Id = 1 };
        Gm(Enter(), $"purchase {Granary}");

        // The first day is missed at midnight, the second is claimed, and the next two are missed while the player is away.
        var player = Enter();
        Gm(player, $"time +{Day}");
        Assert.Equal(Packages(1), GoodsIn(Letter()));
        Assert.Equal(default, player.CodeOf(claim));
        Restart(Day);
        Restart(2 * Day);
        player = Enter();
        Restart();
        player = Enter();
        // One day from the first letter and two missed since make three. They are gathered in the
        // same letter because its goods have not been claimed, and the extra restart before this
        // adds nothing.
        Assert.Equal(Packages(3), GoodsIn(Letter()));

        // It is extended from outside the game two days later, and then it ends.
        Assert.Equal(default, player.CodeOf(claim));
        Restart(2 * Day);
        Server.Run(turn =>
        {
            Mall.Purchase(turn, turn.PlayerOf(1), Tables.Get<PriceDefine>(Granary).recharge_id);
            return true;
        });
        Restart(40 * Day);
        Enter();
        // The 12 mailed days and the 2 claimed ones make 14 over both purchases. The 40 days down
        // reach past the end, so no further day is paid.
        Assert.Equal(Packages(12), GoodsIn(Letter()));

        StoredMail Letter() => Assert.Single(MailsOf(KMailRechargeSupply));

        string Packages(int days) => Worth(Enumerable.Repeat(Tables.Get<RechargeSupplyDefine>(1).item_package, days));
    }

    [Fact]
    public void Vip_rewards_come_later_for_days_on_which_the_player_was_there()
    {
        var player = Enter();
        // Only the daily box is claimed on this day. The other box stays behind and is what the
        // letter holds, once, since the player was away on the days after.
        Assert.Equal(default, player.CodeOf(new MsgCL2GSVipReceiveDailyBoxRequest()));
        Restart(3 * Day);
        player = Enter();
        var letter = Assert.Single(MailsOf(KMailVipDailyFreeBox));
        Assert.Equal(Worth([Tables.All<VipDefine>()[0].freeBox]), GoodsIn(letter));

        // With both boxes claimed, this day leaves nothing to send, and the number of letters
        // stays at one.
        Assert.Equal([default, default],
            new[] { player.CodeOf(new MsgCL2GSVipReceiveDailyBoxRequest()), player.CodeOf(new MsgCL2GSVipReceivePrivilegeBoxRequest()) });
        Restart(Day);
        player = Enter();
        Assert.Single(MailsOf(KMailVipDailyFreeBox));

        // What comes after its goods have been claimed is a letter of its own.
        var claim = new MailOperator { Id = (ulong)letter.Id, ReadFlag = (uint)MailReadFlag.KMailFlagExtract };
        Assert.NotEmpty(player.Ask<MsgGS2CLMailOperatorReply>(new MsgCL2GSMailOperatorRequest { OperatorIds = { claim } }).Set.Res);
        Restart(Day);
        Enter();
        // The emptied letter stays as it was, and the day after it gets a letter with goods still
        // to claim.
        Assert.Equal([false, true], MailsOf(KMailVipDailyFreeBox).Select(mail => mail.HasGoodsToClaim));
    }

    [Fact]
    public void The_free_chest_of_the_offers_comes_later_for_a_day_on_which_the_player_was_there_and_could_claim_it()
    {
        const int FreeChest = 1975069;
        // The player is there on this day but cannot claim the chest yet, so no letter may follow.
        Enter();
        Restart(Day);
        var player = Enter();
        Assert.Empty(Letters(FreeChest));

        Gm(player, "townhall 4");
        // A day whose chest was claimed brings no letter either. The letter at the end is for the
        // next day, on which the player enters and claims nothing.
        Assert.Equal(default, player.CodeOf(new MsgCL2GSRechargeReceiveDailyRequest()));
        Restart(Day);
        Enter();
        Assert.Empty(Letters(FreeChest));

        Restart(20 * Day);
        Enter();
        // Entering a second time must not send the chest again.
        Enter();
        Assert.Equal(Worth([Tables.Config.rechargeDailyGift]), GoodsIn(Assert.Single(Letters(FreeChest))));
    }

    private static string GoodsIn(StoredMail mail) => Sorted(Goods.Of(mail.Read().Ress.Ress.Res));

    /// <summary>
    /// Merging equal goods and ordering them by kind and id makes the text independent of how the
    /// goods were split or drawn.
    /// </summary>
    private static string Sorted(Goods goods) => string.Join(' ', goods.Merged().Entries.OrderBy(good => (good.Kind, good.Id)));

    /// <summary>
    /// Draws the groups afresh in a turn of its own, so it can stand for an expected letter only
    /// where a group gives the same goods at each draw.
    /// </summary>
    private string Worth(IEnumerable<int> groups) =>
        Server.Run(turn => Sorted(new Goods(groups.SelectMany(group => turn.Draw(group).Entries))));

    /// <summary>Letters of an event, or under the name of the text.</summary>
    private List<StoredMail> Letters(int source)
    {
        // A number without a row in the activity table is itself taken as the number of the text.
        var name = Tables.Find<ActivityDefine>(source)?.l_nameID ?? source;
        return MailsOf(KMailActivityOpenServerReward)
            .FindAll(mail => mail.Read().Content.Unpack<CommonMailContent>().Content.Single() == $"{name}");
    }

    /// <summary>
    /// Reads the mailbox of player 1, so a test has to earn its goods with that player.
    /// </summary>
    private List<StoredMail> MailsOf(MailType type) =>
        Server.Run(turn => turn.RowsOf<StoredMail>(turn.PlayerOf(1)).FindAll(mail => mail.Type == type));
}
