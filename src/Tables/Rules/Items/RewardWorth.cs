namespace Tables;

/// <summary>What goods are worth in gems, by what the shops ask for the same things. Chance counts by its odds.</summary>
public static class RewardWorth
{
    private const int AlwaysGiven = 0;
    private const double FoodForGem = 400;

    /// <param name="group">A row of <see cref="RewardGroupDefine"/>.</param>
    public static double OfGroup(ITables tables, int group) =>
        Amount.ParseAll(tables.Get<RewardGroupDefine>(group).dropGroup).Sum(entry => entry.Count * OfDraw(tables, entry.Id));

    /// <summary>By its price in gems, or else by what a merchant would ask for it in food. 0 for what has neither.</summary>
    public static double OfItem(ItemDefine item) => item.price_gem > 0 ? item.price_gem : item.price_food / FoodForGem;

    /// <summary>Resources are worth what it takes to have them at once, soldiers their training, and a hero his crests.</summary>
    public static double Of(ITables tables, RewardDropDefine row)
    {
        switch ((GoodKind)row.type)
        {
            case GoodKind.Currency:
                var cost = Cost.Parse([$"{row.type}*{row.itemid}*{row.num}"]);
                return cost.Gems + GemPrices.AtOnce(tables, EnumSpeedUpType.common, 0, cost);
            case GoodKind.Item:
                return row.num * OfItem(tables.Get<ItemDefine>(row.itemid));
            case GoodKind.Hero:
                var hero = tables.Get<HeroDefine>(row.itemid);
                return row.num * hero.hero_debris_num * OfItem(tables.Get<ItemDefine>(hero.hero_debris));
            case GoodKind.Soldiers:
                var training = TrainingRules.Train(tables.Get<TroopDefine>(row.itemid), row.num, bonus: 0);
                return GemPrices.AtOnce(tables, EnumSpeedUpType.train, training.Seconds, training.Cost);
            default:
                return 0;
        }
    }

    private static double OfDraw(ITables tables, int dropGroup)
    {
        var rows = RewardRules.Rows(tables, dropGroup).ToLookup(row => row.randomType == AlwaysGiven);
        return rows[true].Sum(row => Of(tables, row))
            + (rows[false].Sum(row => row.odds * Of(tables, row)) / Math.Max(1, rows[false].Sum(row => row.odds)));
    }
}
