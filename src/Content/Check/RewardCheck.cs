/*
 * Sorts the rows of many tables into ladders and reports each step that is worth less than the
 * last valued one before it. FindMissing lists the ladders, and Falls walks each with a function
 * for the ladder's key, one for the worth and, where file order will not do, one for the order.
 * Worth is mostly what RewardWorth makes of a reward group; for items it is the pieces that a gem
 * buys.
 */
using System.Globalization;
using Tables;

namespace Content;

/// <summary>
/// Steps that are worth less than the one before: the reward of a higher level, a later chest, a harder task or a better place, and what a gem
/// buys in a larger pack. Each change of a curve brings some.
/// </summary>
internal sealed class RewardCheck : ICheck
{
    private const int Resource = 1, SpeedUp = 3;

    public string Kind => "growth of";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var tables = new SourceTables(sources.Tables);
        // Some tables are walked along two axes: TaskActivityReward once within a castle level and
        // once across castle levels at the same stage. Ranks are negated so that places run from
        // worst to best, say 100, 10, 1, and the prize must not fall on the way to the first.
        // Dividing by 1000 drops the last three digits, so groups 3001 and 3002 share a ladder.
        return
        [
            .. Falls<WorldBarbarianDefine>(row => row.type, row => Gems(row.reward), row => row.level),
            .. Falls<WorldMonsterDamageRewardDefine>(row => row.group, row => Gems(row.rewardId)),
            .. Falls<WorldMonsterDamageRewardDefine>(row => (row.group / 1000, row.stage), row => Gems(row.rewardId), row => LevelOf(row.group)),
            .. Falls<TempleDefine>(_ => 0, row => Gems(row.capture_reward)),
            .. Falls<PassDefine>(_ => 0, row => Gems(row.capture_reward), row => row.level),
            .. Falls<ExpeditionDefine>(row => row.type, row => Gems(row.firstReward)),
            .. Falls<ExpeditionDefine>(row => row.type, row => Gems(row.reward1) + Gems(row.reward2) + Gems(row.reward3)),

            .. Falls<TaskDailyDefine>(row => row.id, row => Gems(row.reward)),
            .. Falls<TaskSideDefine>(row => row.group1, row => Gems(row.rewardGroup)),
            .. Falls<TaskActivityRewardDefine>(row => row.castleLevel, row => Gems(row.reward)),
            .. Falls<TaskActivityRewardDefine>(row => row.stage, row => Gems(row.reward)),
            .. Falls<ActivityTaskDefine>(
                row => (row.group, row.condition, string.Join(Cell.EntrySeparator, row.param.SkipLast(1))),
                row => Gems(int.Parse(row.reward.FirstOrDefault("0"), CultureInfo.InvariantCulture))),
            .. Falls<ActivityRankDefine>(row => row.id, row => Gems(row.rewardid), row => -row.rank),
            .. Falls<EvolutionMilestoneDefine>(row => row.getRewardType, row => Gems(row.reward)),
            .. Falls<EvolutionRankRewardDefine>(row => row.id, row => Gems(row.reward), row => -row.rankMin),

            .. Falls<AllianceGiftRewardDefine>(row => row.giftType, row => Gems(row.reward)),
            .. Falls<AllianceGiftRewardDefine>(row => (row.giftLevel, row.giftType / 10), row => Gems(row.reward)),
            .. Falls<AllianceTreasureDefine>(_ => 0, row => Gems(row.reward) / row.reqPoints),
            .. Falls<AllianceDonateRankingDefine>(row => row.type, row => Gems(row.itemPackage), row => -row.targetMin),

            .. Falls<VipDefine>(_ => 0, row => Gems(row.freeBox)),
            .. Falls<VipDefine>(_ => 0, row => Gems(row.specialBox)),
            .. Falls<VipDayPointDefine>(_ => 0, row => row.point),
            .. Falls<RecruitDefine>(_ => 0, row => Gems(row.reward)),
            .. Falls<RechargeFirstDefine>(row => row.need_denar > 0, row => Gems(row.item_package)),
            .. Falls<RechargeSaleDefine>(row => row.group, row => Gems(row.itemPackage), row => Cents(row.price)),
            .. Falls<RechargeLimitTimeBagDefine>(_ => 0, row => Gems(row.item_package), row => Cents(row.price)),
            .. Falls<RechargeDailySpecialDefine>(_ => 0, row => Gems(row.item_package[0]), row => Cents(row.price)),
            .. Falls<RechargeFundDefine>(_ => 0, row => row.gem),
            .. Falls<ItemDefine>(row => (row.type, row.subType, row.price_gem > 0), PiecesForAGem, row => row.data1.FirstOrDefault()),
        ];

        // Reward 0 is not looked up; its worth of 0 makes Falls skip the row.
        double Gems(int reward) => reward == 0 ? 0 : RewardWorth.OfGroup(tables, reward);

        // The first barbarian row with this damage reward gives the level. Without one it is 0,
        // which sorts the step before those of higher levels.
        int LevelOf(int damageReward) => tables.All<WorldBarbarianDefine>().FirstOrDefault(row => row.damageReward == damageReward)?.level ?? 0;

        // An order has to be an int, so a price of "4.99" becomes 499. A missing price row or a
        // text that is no number gives 0.
        int Cents(int price) => decimal.TryParse(tables.Find<PriceDefine>(price)?.price, CultureInfo.InvariantCulture, out var dollars)
            ? (int)(dollars * 100) : 0;

        // By default the order is that of the file. What is worth nothing is no step.
        IEnumerable<Mention> Falls<T>(Func<T, object> ladder, Func<T, double> worth, Func<T, int>? order = null)
            where T : class
        {
            foreach (var steps in tables.WithSources<T>().GroupBy(step => ladder(step.Row)))
            {
                // Starting at 0 means that the first step of a ladder is never a fall, as only
                // positive worths get as far as the comparison.
                var before = 0d;
                // OrderBy is stable, so steps of equal order stay as they were read.
                foreach (var (row, source) in steps.OrderBy(step => order?.Invoke(step.Row) ?? 0))
                {
                    // A skipped step leaves the previous worth as it is: in 10, 0, 8 the 8 is
                    // measured against the 10 and reported.
                    if (worth(row) is not (> 0 and var now))
                        continue;
                    if (now < before)
                    {
                        var name = $"{TableNames.Of(typeof(T))}:{source.Cells[0]}, which is worth {Show(now)} after {Show(before)}";
                        yield return new Mention(name, source.Place);
                    }

                    // The next step is measured against this one, even after a fall, and not
                    // against the highest so far: 10, 5, 7 reports only the 5.
                    before = now;
                }
            }
        }
    }

    /// <summary>
    /// With 1000 pieces in data1 and a worth of 50 gems this gives 20. Other types and items
    /// without a positive worth give 0 and are skipped. An item that is valued needs at least one
    /// entry in data1.
    /// </summary>
    private static double PiecesForAGem(ItemDefine item) =>
        item.type is Resource or SpeedUp && RewardWorth.OfItem(item) is > 0 and var price ? item.data1[0] / price : 0;

    /// <summary>
    /// Rounding to two decimals can make a very small fall show the same number twice.
    /// </summary>
    private static string Show(double worth) => worth.ToString("0.##", CultureInfo.InvariantCulture);
}
