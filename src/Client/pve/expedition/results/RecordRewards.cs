/*
 * Converts reward records into what the reward views can show. One extension turns a whole record
 * into a list of entries, the other puts a single reward into one cell. Both treat a currency of
 * zero as absent.
 */
using SprotoType;

namespace Client;

/// <summary>Shows the rewards of records, which only the expedition gives.</summary>
public static class RecordRewards
{
    extension(RewardGroupProxy groups)
    {
        // The order of the calls is the order of the resulting list. Missing item, soldier or hero
        // lists add nothing.
        public List<RewardGroupData> GetRewardDataByRewardInfo(RewardInfo rewardInfo)
        {
            var rewards = new List<RewardGroupData>();
            AddCurrency(EnumCurrencyType.food, rewardInfo.food);
            AddCurrency(EnumCurrencyType.wood, rewardInfo.wood);
            AddCurrency(EnumCurrencyType.stone, rewardInfo.stone);
            AddCurrency(EnumCurrencyType.gold, rewardInfo.gold);
            AddCurrency(EnumCurrencyType.denar, rewardInfo.denar);
            rewardInfo.items?.ForEach(item => Add(EnumRewardType.Item, item.itemId, item.itemNum));
            rewardInfo.soldiers?.ForEach(soldiers => Add(EnumRewardType.Soldier, soldiers.id, soldiers.num));
            rewardInfo.heros?.ForEach(hero => Add(EnumRewardType.Hero, hero.heroId, hero.num));
            AddCurrency(EnumCurrencyType.conquerorMedal, rewardInfo.expeditionCoin);
            AddCurrency(EnumCurrencyType.individualPoints, rewardInfo.guildPoint);
            AddCurrency(EnumCurrencyType.vipPoint, rewardInfo.vip);
            AddCurrency(EnumCurrencyType.leaguePoints, rewardInfo.leaguePoints);
            return rewards;

            // A local function, so that each entry goes through the proxy's conversion and into
            // the same list.
            void Add(EnumRewardType kind, long id, long count) => rewards.Add(groups.ConvertRewardGroupData((int)kind, (int)id, count));

            void AddCurrency(EnumCurrencyType currency, long amount)
            {
                // Only currencies are filtered; items, soldiers and heroes are added whatever
                // their number.
                if (amount > 0)
                    Add(EnumRewardType.Currency, (int)currency, amount);
            }
        }
    }

    extension(UI_Model_RewardGet_SubView cell)
    {
        /// <summary>Shows the first currency of a bundle, or else its first item.</summary>
        public void RefreshRewardInfo(RewardInfo info)
        {
            (EnumCurrencyType Type, long Amount)[] currencies =
            [
                (EnumCurrencyType.food, info.food), (EnumCurrencyType.wood, info.wood), (EnumCurrencyType.stone, info.stone),
                (EnumCurrencyType.gold, info.gold), (EnumCurrencyType.denar, info.denar),
                (EnumCurrencyType.conquerorMedal, info.expeditionCoin),
            ];
            // The array's order decides: food 0, wood 500 and gold 20 show wood 500. With no
            // positive amount, FirstOrDefault yields a tuple with amount 0, which fails the
            // pattern and leads on to the items. If there is no known item either, the cell stays
            // as it was.
            if (currencies.FirstOrDefault(currency => currency.Amount > 0) is { Amount: > 0 } first)
                cell.Refresh(Data.Get<CurrencyDefine>((int)first.Type), first.Amount);
            else if (info.items is [var entry, ..] && Data.Find<ItemDefine>((int)entry.itemId) is { } item)
                cell.RefreshItem(item, entry.itemNum);
        }
    }
}
