using System.Globalization;
using System.Text.RegularExpressions;
using Tables;

namespace Content;

/// <summary>Rows, written <c>Table:key</c>, that code asks for by number or that other rows refer to.</summary>
internal sealed partial class RowCheck : ICheck
{
    private const string ItemInPrice = "2*";

    /// <summary>Columns whose entries are keys of another table, or begin with one before a "*".</summary>
    private static readonly (string Table, string Columns, string Target)[] s_links =
    [
        ("Activity", "rewardPrview", "RewardGroup"),
        ("Activity", "showID prepositionID postpositionID", "Activity"),
        ("ActivityConversionType", "activityId", "Activity"),
        ("ActivityConversionType", "conversionItem", "Item"),
        ("ActivityConversionType", "itemPackage", "RewardGroup"),
        ("ActivityInfernal", "reward", "RewardGroup"),
        ("ActivityRank", "rewardid", "RewardGroup"),
        ("ActivityTask", "activityType", "Activity"),
        ("ActivityTask", "reward specialReward", "RewardGroup"),
        ("AllianceDonateRanking", "itemPackage", "RewardGroup"),
        ("AllianceGiftReward", "reward", "RewardGroup"),
        ("AllianceShopItem", "itemType", "Item"),
        ("AllianceTreasure", "reward", "RewardGroup"),
        ("BattleMail", "mailID1 mailID2 mailID3 mailID4 mailID5 mailID6 mailID7 mailID8 mailID9 mailID10", "Mail"),
        ("ChooseInfluence", "add", "BuffType"),
        ("ChooseInfluence", "featureArms", "Troop"),
        ("ChooseInfluence", "hero", "Hero"),
        ("CityArrowtowerLv", "troop_id", "Troop"),
        ("CityBuilding", "menuButtons", "BuildingMenuData"),
        ("CityBuildingLevel", "citybuilding_buff", "BuffType"),
        ("CityBuildingLevel", "id request_building", "CityBuilding"),
        ("CityCastleLv", "war_buff", "NormalStatus"),
        ("Config", "cityRemoveItem1 cityRemoveItem2 cityRemoveItem3 cityRemoveItem4 civilizationAlterItem playerNameCostItem", "Item"),
        ("Config", "talentResetItemID vitalitytecoveryitem workQueueItem", "Item"),
        ("Config", "guideHero", "Hero"),
        ("DefaultBuilding", "building_id", "CityBuilding"),
        ("DefaultStats", "displayphoto displayphotoframe", "PlayerHead"),
        ("DefaultStats", "hero_id", "Hero"),
        ("DefaultStats", "item", "Item"),
        ("DefaultStats", "peaceshield", "NormalStatus"),
        ("DefaultStats", "quest task", "TaskMain"),
        ("DefaultStats", "troop_id", "Troop"),
        ("Equip", "itemID makeMaterial decomposeMaterial", "Item"),
        ("EquipMaterial", "itemID mix split", "Item"),
        ("EvolutionMilestone", "reward rewardShow", "RewardGroup"),
        ("EvolutionRankReward", "reward rewardShow", "RewardGroup"),
        ("Expedition", "firstReward reward1 reward2 reward3", "RewardGroup"),
        ("ExpeditionHead", "heroID", "Hero"),
        ("ExpeditionHead", "itemID", "Item"),
        ("ExpeditionShop", "itemID", "Item"),
        ("GiftCode", "reward", "RewardGroup"),
        ("Hero", "country", "ChooseInfluence"),
        ("Hero", "exchange hero_debris", "Item"),
        ("Hero", "skill awakening_skills", "HeroSkill"),
        ("Hero", "talent", "HeroTalentType"),
        ("HeroStarExp", "itemID", "Item"),
        ("HeroTalentGainTree", "attrType", "BuffType"),
        ("HeroTalentGainTree", "pre_id", "HeroTalentGainTree"),
        ("Item", "item_from", "ItemGet"),
        ("ItemGet", "openUi", "OpenUi"),
        ("MapItemType", "buffData", "NormalStatus"),
        ("NoobMail", "mail", "Mail"),
        ("NoobMail", "reward", "RewardGroup"),
        ("NormalStatus", "attr", "BuffType"),
        ("NormalStatus", "item", "Item"),
        ("NormalStatus", "series", "NormalStatusSeries"),
        ("Pass", "capture_reward", "RewardGroup"),
        ("Pass", "monster_id", "WorldMonsterTroops"),
        ("Quantity", "building_id", "CityBuilding"),
        ("RechargeDailySpecial", "hero_limit", "Hero"),
        ("RechargeDailySpecial", "item_package", "RewardGroup"),
        ("RechargeFirst", "front_id next_id", "RechargeFirst"),
        ("RechargeFirst", "hero_show", "Hero"),
        ("RechargeFirst", "item_package", "RewardGroup"),
        ("RechargeLimitTimeBag", "item_package", "RewardGroup"),
        ("RechargeSale", "itemPackage", "RewardGroup"),
        ("RechargeSupply", "discount_item", "Item"),
        ("RechargeSupply", "item_package", "RewardGroup"),
        ("Recruit", "reward", "RewardGroup"),
        ("ResourceGatherType", "drop_id", "RewardGroup"),
        ("ResourceGatherType", "mail", "Mail"),
        ("ResourceGatherType", "scienceLevReq", "Science"),
        ("RewardGroup", "dropGroup", "RewardDrop"),
        ("Science", "buffType", "BuffType"),
        ("ShopBasic", "item", "Item"),
        ("Skills", "attrType", "BuffType"),
        ("TaskActivityReward", "reward", "RewardGroup"),
        ("TaskDaily", "reward", "RewardGroup"),
        ("TaskMain", "rewardGroup", "RewardGroup"),
        ("TaskSide", "rewardGroup", "RewardGroup"),
        ("Temple", "buff", "NormalStatus"),
        ("Temple", "capture_reward", "RewardGroup"),
        ("Temple", "monster_id", "WorldMonsterTroops"),
        ("Troop", "class_unlock client_class_unlock", "Science"),
        ("Troop", "skill1 skill2 skill3", "TroopSkill"),
        ("TroopSkill", "tipsID", "HelpTips"),
        ("Vip", "freeBox specialBox", "RewardGroup"),
        ("Vip", "specialboxhero", "Hero"),
        ("VipAtt", "att", "BuffType"),
        ("WorldBarbarian", "monster_id", "WorldMonsterTroops"),
        ("WorldBarbarian", "reward", "RewardGroup"),
        ("WorldMonsterDamageReward", "rewardId", "RewardGroup"),
        ("WorldMonsterTroops", "heroID1 heroID2", "Hero"),
        ("WorldMonsterTroops", "troopsId", "WorldMonsterTroopsAttr"),
        ("WorldMonsterTroopsAttr", "armType", "Troop"),
    ];

    private static readonly Dictionary<string, string> s_rewardTables =
        new() { ["1"] = "Currency", ["2"] = "Item", ["11"] = "Hero", ["12"] = "Troop" };

    public string Kind => "row";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var rows = sources.Tables.Values.SelectMany(table => table.Rows.SelectMany(row =>
            new[] { $"{table.Name}:{row.Cells[0]}", $"{table.Name}:{row.Cells[0]},{row.Cells[1]}" })).ToHashSet();
        var queried = sources.InCode(Query()).Select(query => query with { Name = query.Name.Replace("Define>(", ":") });
        var linked =
            from link in s_links
            from entry in sources.InCells(link.Table, link.Columns).SelectMany(Sources.Entries)
            select entry with { Name = $"{link.Target}:{entry.Name.Split(Cell.PartSeparator)[0]}" };
        var prices =
            from cell in sources.InCells((_, column) => column.Rule is PriceAttribute)
            from entry in Sources.Entries(cell)
            where entry.Name.StartsWith(ItemInPrice, StringComparison.Ordinal)
            select entry with { Name = $"Item:{entry.Name.Split(Cell.PartSeparator)[1]}" };
        var drops = sources.Tables["RewardDrop"];
        return queried.Concat(linked).Concat(prices).Concat(Rewards(drops)).Concat(Predecessors(drops))
            .Where(mention => !rows.Contains(mention.Name));
    }

    // The type of a drop says which table its id belongs to.
    private static IEnumerable<Mention> Rewards(TableSource drops)
    {
        var (type, id) = (drops.IndexOf(nameof(RewardDropDefine.type)), drops.IndexOf(nameof(RewardDropDefine.itemid)));
        return drops.Rows
            .Where(row => s_rewardTables.ContainsKey(row.Cells[type]))
            .Select(row => new Mention($"{s_rewardTables[row.Cells[type]]}:{row.Cells[id]}", row.Place));
    }

    // Readers ask for the rows of a group one by one, until they come to a gap.
    private static IEnumerable<Mention> Predecessors(TableSource drops) =>
        from row in drops.Rows
        let id = int.Parse(row.Cells[1], CultureInfo.InvariantCulture)
        where id != 1
        select new Mention($"{drops.Name}:{row.Cells[0]},{id - 1}", row.Place);

    [GeneratedRegex(@"\b(?:QueryRecord|Find|Get)<(?<name>\w+Define>\([0-9]+)[,)]")]
    private static partial Regex Query();
}
