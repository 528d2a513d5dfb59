/*
 * Opens tavern chests through a player's requests and checks the prizes, the keys that are left
 * and the waiting times against the content tables. The constructor lets one player enter and
 * places the tavern, and xUnit builds the class anew for each case, so no case sees another's
 * keys. Gm commands set up clock, bag and prizes before a chest is opened through Open, or refused
 * through Request.
 */
using System.Globalization;
using static Protomsg.RecruitType;

namespace Server.Tests;

public sealed class TavernTests : WorldTest
{
    private const int SilverKey = 502040001, GoldenKey = 502040002, OwnHero = 1001, Maelis = 1004, MaelisCrest = 509001004;
    private const int StartingKeys = 2;

    private Caller _player;

    public TavernTests()
    {
        _player = Enter();
        Gm(_player, "place 18 1 12 25");
    }

    [Fact]
    public void Free_silver_chests_wait_for_each_other_run_out_and_come_back_the_next_day()
    {
        // Moves to a minute past the next midnight, so that the openings before the long wait fall
        // on one day. At 80,000 seconds into a day this adds 6,460.
        Gm(_player, $"time +{86_400 - (Clock.Seconds % 86_400) + 60}");
        int KeysAfterOpening(int wait)
        {
            Gm(_player, $"time +{wait}");
            Assert.Equal(4, Open(KRecruitTypeNormal).Set.Res.Count);
            return (int)Held(SilverKey);
        }

        Gm(_player, $"give {SilverKey} {10 - StartingKeys}");
        // The first chest is free. The second comes after 299 seconds, too early, and costs a key;
        // one second later the next is free. After 300 more the wait is over but the day's free
        // chests are used up, so a key goes. A day later it is free again.
        Assert.Equal([10, 9, 9, 8, 8], new[] { 1, 299, 1, 300, 86_400 }.Select(KeysAfterOpening));
    }

    [Fact]
    public void The_first_golden_chest_brings_the_own_hero_and_its_wait_outlasts_a_restart()
    {
        Assert.Contains(Open(KRecruitTypeAdvanced).Set.Res, prize => prize is { ResType: (uint)GoodKind.Hero, SubType: OwnHero });
        // Worked out before the restart, because the stored time must still be this one
        // afterwards.
        var next = Clock.Seconds + Tables.Get<CityPoliceofficeLvDefine>(1).free_serachtime;

        Restart();
        _player = Enter();

        Assert.Equal(ErrorCode.KEcrecruitItemNotEnough, _player.CodeOf(Request(KRecruitTypeAdvanced)));
        Assert.Equal(next, Server.Run(turn => turn.RowsOf<TavernVisits>(turn.PlayerOf(1))[0].NextGoldTime));
    }

    [Fact]
    public void A_second_of_a_hero_is_listed_as_a_hero_and_given_as_crests()
    {
        Gm(_player, $"prizes {Maelis} {Maelis} {GoldenKey} {GoldenKey}");

        var prizes = Open(KRecruitTypeNormal).Set.Res;

        Assert.Equal([Maelis, Maelis, GoldenKey, GoldenKey], prizes.Select(prize => (int)prize.SubType));
        // The first Maelis joins as a hero and the second turns into ten crests, though both were
        // listed as heroes.
        Assert.Equal((10, 2), (Held(MaelisCrest), Held(GoldenKey)));
    }

    [Theory]
    [InlineData(3, false, 0, ErrorCode.KEcrecruitUnknown)]
    [InlineData(2, false, 0, ErrorCode.KEcrecruitItemNotEnough)]
    [InlineData(2, true, 0, ErrorCode.KEcrecruitItemNotEnough)]
    [InlineData(2, false, 1, ErrorCode.KEcgeneralNotEnoughResource)]
    [InlineData(1, false, 2, ErrorCode.KEcgeneralInvalidParameter)]
    [InlineData(1, true, 1, ErrorCode.KEcgeneralInvalidParameter)]
    public void Refusals(int type, bool isAll, uint buyCount, ErrorCode code)
    {
        // Uses up the free golden chest, which would otherwise be opened where a refusal is
        // expected.
        Open(KRecruitTypeAdvanced);

        Assert.Equal(code, _player.CodeOf(Request((RecruitType)type, isAll, buyCount)));
    }

    /// <summary>
    /// Account 8 enters without the constructor's command that places a tavern.
    /// </summary>
    [Fact]
    public void A_city_without_a_tavern_opens_nothing() =>
        Assert.Equal(ErrorCode.KEccityBuildingNotExisit, Enter(account: 8).CodeOf(Request(KRecruitTypeNormal)));

    [Theory]
    [InlineData(KRecruitTypeNormal, SilverKey, StartingKeys)]
    [InlineData(KRecruitTypeAdvanced, GoldenKey, 0)]
    public void Draws_follow_the_chances_that_are_shown(RecruitType type, int key, int keysAtFirst)
    {
        var (limit, drops) = (Tables.Config.boxOpenLimit, RewardRules.Shown(Tables, Tables.Get<RecruitDefine>((int)type).reward)!);
        // Brings the keys to five more than one request may open. With a limit of 100 and two keys
        // at first, 103 are given and 5 of 105 must remain.
        Gm(_player, "hero own", $"give {key} {limit + 5 - keysAtFirst}");

        // Turns amounts back into draws: if a row gives 2 at a time, an amount of 6 counts as
        // three. Single throws if an item were in two rows.
        var draws = Open(type, isAll: true).Set.Res.ToLookup(
            prize => LineOf((int)prize.ResType, (int)prize.SubType),
            prize => (int)prize.Value / drops.Single(row => row.itemid == prize.SubType).num);

        Assert.Equal((4 * limit, 5), (draws.Sum(line => line.Sum()), Held(key)));
        Assert.All(Enumerable.Range(0, 6), line =>
        {
            var shown =
                double.Parse(Tables.Get<TavernProbilityDefine>(((int)type * 1000) + line).probability, CultureInfo.InvariantCulture);
            // The chance that is shown must match the odds in the tables almost exactly, while the
            // draws, being random, may stray by 0.025.
            var odds = drops.Where(row => LineOf(row.type, row.itemid) == line).Sum(row => row.odds) / (double)drops.Sum(row => row.odds);
            Assert.Equal(shown, odds, 0.0001);
            Assert.Equal(shown, draws[line].Sum() / (4.0 * limit), 0.025);
        });
    }

    /// <summary>Crests that are drawn come by twos, a hero who is owned already as ten.</summary>
    [Theory]
    [InlineData("skills 1010 5 5 5")]
    [InlineData("give 509001010 170")]
    public void A_hero_who_needs_no_more_crests_leaves_them_to_the_others(string gift)
    {
        const int Hilda = 1010, HildasCrest = 509001010, TareksCrest = 509001011;
        Gm(_player, $"hero {Hilda} 30 3", gift, $"give {SilverKey} 1000");

        Open(KRecruitTypeNormal, isAll: true);

        // A gift of 170 and tens for repeated heroes leave no remainder, but a single drawn pair
        // would make it 172.
        Assert.Equal(0, Held(HildasCrest) % 10);
        Assert.True(Held(TareksCrest) > 300);
    }

    /// <summary>Heroes, crests, laurels, journals, resources and speed-ups.</summary>
    private static int LineOf(int kind, int id) => kind == (int)GoodKind.Hero ? 0 : (id / 1_000_000) switch
    {
        504 or 509 => 1,
        503 => 2,
        502 => 3,
        < 200 => 4,
        _ => 5,
    };

    private static MsgCL2GSRecruitRequest Request(RecruitType type, bool isAll = false, uint buyCount = 0) =>
        new() { Type = type, IsAll = isAll, BuyCount = buyCount };

    private MsgGS2CLRecruitReply Open(RecruitType type, bool isAll = false) => _player.Ask<MsgGS2CLRecruitReply>(Request(type, isAll));

    private long Held(int itemId) => Server.Run(turn => Bag.CountOf(turn, turn.PlayerOf(1), itemId));
}
