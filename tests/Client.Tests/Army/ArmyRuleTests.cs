/*
 * Checks the arithmetic of training, healing, towers and countdowns, mostly on rule objects that
 * are given their input directly. The test of the research trees instead goes through the game's
 * own data, so it can fail after a change of content alone. The countdown test uses a shared
 * instance and moves the time by itself.
 */
namespace Client.Tests;

public sealed class ArmyRuleTests : ModelTest
{
    private const int Militia = 10101, MenAtArms = 10103;

    [Fact]
    public void A_promotion_costs_the_difference_and_pays_nothing_out()
    {
        // In each cost, the second number is the kind of resource and the third the amount. Food
        // costs (300 - 100) * 3 = 600; the other kind would give 20 - 50, which is below zero and
        // counts as nothing.
        var from = new TroopDefine { time_cost = 10, resource_cost = ["1*3*100", "1*4*50"] };
        var to = new TroopDefine { time_cost = 31, resource_cost = ["1*3*300", "1*4*20"] };

        // Each time is rounded by itself (47 − 15), the priced one once.
        Assert.Equal(new Order(new Cost(Food: 600), 32, 32), TrainingRules.Promote(from, to, 3, bonus: 0.5f));
        // Amounts must be multiplied as long: 30 * 2^40 is far beyond an int.
        Assert.Equal(30 * (1L << 40), TrainingRules.Train(new TroopDefine { resource_cost = ["1*3*30"] }, 1L << 40, 0).Cost.Food);
    }

    /// <summary>
    /// The cases fit 20 food for a man-at-arms and 6 for a militiaman. With 58 food, two of the
    /// first take 40 and three of the second the remaining 18. With 19, nobody in the first row can
    /// be paid, but the next row still gets its turn. The last case is limited by the number of
    /// wounded.
    /// </summary>
    [Theory]
    [InlineData(0, 58, 2, 3)]
    [InlineData(0, 19, 0, 3)]
    [InlineData(0, 5, 0, 0)]
    [InlineData(0.5f, 200, 20, 0)]
    [InlineData(0, 9999, 30, 10)]
    public void The_stock_goes_to_the_first_wounded_and_its_rest_to_the_next(float discount, long food, long first, long second) =>
        Assert.Equal(
            [new(MenAtArms, first), new(Militia, second)],
            new HealingRules(Data, discount, 0).Affordable([new(MenAtArms, 30), new(Militia, 10)], new Cost(food, 9999, 9999)));

    /// <summary>
    /// Speed divides the time: 101 / 1.25 = 80.8, rounded up to 81. One soldier would need 0.8
    /// seconds and is raised to 3, but with nobody to heal the time stays 0.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 3)]
    [InlineData(101, 81)]
    public void Healing_anybody_takes_at_least_the_least_time(long count, long seconds) =>
        Assert.Equal(seconds, new HealingRules(Data, 0, Speed: 0.25f).Heal([new(Militia, count)]).Seconds);

    [Fact]
    public void A_healing_s_time_is_shared_out_and_its_rows_fill_in_turn()
    {
        var progress = new HealingProgress([new(Rank: 3, Count: 150, Seconds: 2), new(3, 50, 2), new(1, 100, 1)], duration: 1000);

        // A row weighs its count times its seconds: 300, 100 and 100 of 500, so the 1000 seconds
        // split into 600, 200 and 200. After 700, the first row is done and the second is halfway,
        // with 25 of 50.
        Assert.Equal([600, 200, 200], progress.Shares);
        Assert.Equal([150, 25, 0], Enumerable.Range(0, 3).Select(row => progress.Healed(row, 700)));
        Assert.Equal(1, progress.CurrentRow(700));
        // At the end, the current row is one past the last, so it must not be used as an index
        // without a check.
        Assert.Equal((3, 100), (progress.CurrentRow(1000), progress.Healed(2, 1000)));
    }

    /// <summary>
    /// A threshold belongs to the state below it: 750 of 1000 is already state 1, and 751 is still
    /// state 0. State 4 is kept for no health at all.
    /// </summary>
    [Theory]
    [InlineData(1000, 0)]
    [InlineData(751, 0)]
    [InlineData(750, 1)]
    [InlineData(1, 3)]
    [InlineData(0, 4)]
    public void A_tower_on_a_threshold_is_in_the_lower_state(long health, int state) =>
        Assert.Equal(state, TowerRules.StateOf(Data, health, 1000));

    /// <summary>A fork's picture has its branches at even distances, and no picture reaches further than the next column.</summary>
    [Fact]
    public void Every_prerequisite_of_the_trees_can_be_drawn()
    {
        var research = Proxy<ResearchProxy>();
        foreach (var row in research.Technologys().Where(row => row.lv == 1))
        {
            var dependents = research.GetTechnologySub(row.id) ?? [];
            var rises = dependents.Select(next => ResearchItemView.HeightOf(next) - ResearchItemView.HeightOf(row)).Order().ToList();
            Assert.All(dependents, next => Assert.Equal((row.index, row.columns + 1), (next.index, next.columns)));
            // The heights must run evenly from the lowest to its mirror image, for three branches
            // -h, 0 and h. A difference of less than 1 is allowed.
            if (rises.Count > 1)
                Assert.Equal(rises, rises.Select((_, i) => rises[0] * (1 - (2f * i / (rises.Count - 1)))), (a, b) => Math.Abs(a - b) < 1);
        }
    }

    [Fact]
    public void A_countdown_takes_new_times_in_place_and_ends_each_bar_once()
    {
        var (countdowns, ended) = (CityHudCountDownManager.Instance, new List<long>());
        var bars = Enumerable.Range(0, 3).Select(_ => new SceneObject("bar"))
            .Select(bar => (Slider: bar.Add<GameSlider>(), Label: new SceneObject("time", bar).Add<LanguageText>())).ToList();
        void Add(int bar, long left) => countdowns.AddUiQueue(
            null, bars[bar].Label, bars[bar].Slider, EnumQueueType.Training, bar, ServerNow + 2400, ServerNow + left, ServerNow - 1200,
            null, ended.Add);

        Add(0, left: 1800);
        // The bar is measured against the first planned end: from 1200 ago to 2400 ahead is 3600,
        // of which 1800 are left, hence 0.5. Time cut from the end thus counts as progress.
        Assert.Equal(("00:30:00", 0.5), (bars[0].Label.text, bars[0].Slider.Value));
        // Bar 0 is added a second time under the same id. That must replace its times, or it would
        // end twice.
        Enumerable.Range(0, 3).ToList().ForEach(bar => Add(bar, left: 2));
        // A bar whose slider is gone is dropped without its callback, so 2 is missing from the
        // result.
        bars[2].Slider.Object.Destroy();
        Wait(2);
        countdowns.UpdateCountDown();
        countdowns.UpdateCountDown();

        Assert.Equal([0, 1], ended);
    }
}
