/*
 * Checks how SoldierChoice divides a march among two kinds of soldiers: carts, which carry 3 each,
 * and veterans, which have the higher rank but carry 2. The local Offer sets the limit and the
 * load before it offers the free soldiers; the tests then call Suggest, Set or Take and read
 * Counts.
 */
namespace Client.Tests;

public class SoldierChoiceTests
{
    private const int Carts = 1, Veterans = 2;

    /// <summary>
    /// Without a load the best rank goes first: 600 veterans, then 400 carts up to 1000. With a
    /// load of 1000 the best carriers do: 334 carts are just enough (1002), while 100 carts carry
    /// 300 and need 350 veterans for the other 700. The limit of 150 cuts these to 50. The last
    /// load is beyond int and takes everyone.
    /// </summary>
    [Theory]
    [InlineData(1000, 0, 700, 600, 400, 600)]
    [InlineData(1000, 0, 300, 1000, 0, 1000)]
    [InlineData(1000, 1000, 500, 500, 334, 0)]
    [InlineData(1000, 1000, 100, 500, 100, 350)]
    [InlineData(150, 1000, 100, 500, 100, 50)]
    [InlineData(1000, 9_000_000_000, 100, 500, 100, 500)]
    public void The_suggestion_is_the_best_ranks_or_just_enough_carriers(
        int limit, long load, int freeCarts, int freeVeterans, int carts, int veterans)
    {
        var choice = Offer(limit, load, freeCarts, freeVeterans);

        choice.Suggest();

        Assert.Equal((carts, veterans), (choice.Counts.GetValueOrDefault(Carts), choice.Counts.GetValueOrDefault(Veterans)));
        Assert.True(choice.IsAtMaximum);
    }

    [Fact]
    public void A_count_stays_within_the_room_that_the_others_leave()
    {
        var choice = Offer(1000, 0, 700, 600);

        choice.Set(Veterans, 600);
        choice.Set(Carts, 700);
        // Of the 700 asked for, 1000 - 600 = 400 remain.
        Assert.Equal(400, choice.Counts[Carts]);

        choice.Set(Carts, -5);
        Assert.Equal(0, choice.Counts[Carts]);
        Assert.False(choice.IsAtMaximum);
    }

    [Fact]
    public void A_preset_may_pass_the_limit_and_then_leaves_no_room_at_all()
    {
        var choice = Offer(100, 0, 700, 300);

        // Only 300 of the 500 veterans are free, so they are reported as scarce; the unknown kind
        // 99 is passed over without a report.
        var scarce = choice.Take([(Veterans, 500), (99, 10)]);
        choice.Set(Carts, 50);

        Assert.Equal([Veterans], scarce.Select(kind => kind.Id));
        // The 300 veterans exceed the limit of 100, so the room is negative and counts as none.
        // The carts stay at 0 and are left out of Units.
        Assert.Equal([(Veterans, 300)], choice.Units().Select(unit => (unit.unitId, unit.unitCount)));
    }

    [Fact]
    public void Of_a_kind_that_falls_while_it_is_chosen_the_rest_goes()
    {
        var choice = Offer(1000, 0, 700, 300);
        choice.Suggest();

        // Suggest had chosen 300 veterans and 700 carts. The new offer cuts the carts to 50 and,
        // by leaving the veterans out, sets them to 0.
        choice.Offer([new SoldiersData { Id = Carts, Number = 50 }]);

        Assert.Equal((50, 0), (choice.Counts[Carts], choice.Counts[Veterans]));
    }

    private static SoldierChoice Offer(int limit, long load, int carts, int veterans)
    {
        var choice = new SoldierChoice { Limit = limit, LoadAtTarget = load };
        choice.Offer(
        [
            new SoldiersData { Id = Carts, Number = carts, ArmysCfg = new TroopDefine { rank = 4, capacity = 3 } },
            new SoldiersData { Id = Veterans, Number = veterans, ArmysCfg = new TroopDefine { rank = 5, capacity = 2 } },
        ]);
        return choice;
    }
}
