/*
 * Checks the bag, currency and reward proxies through server notices. Hold sends the whole bag and
 * replaces what was there, whereas Change updates one item and can raise a red dot. Smithy adds a
 * small chain of rows for iron, steel and a helmet, which the tests of materials and equipment
 * need first. Choose wraps the choice of items that cover a lack of currency.
 */
using Protomsg;

namespace Client.Tests;

public sealed class BagTests : ModelTest
{
    private const int Food = 3, Wood = 4;
    private const int Food1K = 101030001, Food10K = 101030002, Wood1K = 101040001, Chest = 102020001, SpeedUp = 201010013;
    private const int Iron = 401000001, Steel = 401000002, Helmet = 402000001;

    private static BagProxy Bag => Proxy<BagProxy>();

    [Fact]
    public void A_red_dot_counts_gains_until_something_is_spent()
    {
        var changes = Listen(CmdConstant.ItemInfoChange);
        Hold((Food1K, 9));
        Assert.Equal(0, Bag.GetBagReddotTotal());

        // Gains add up, 5 and then 3 more making 8. Any loss sets the dot to zero, so going from 7
        // to 9 shows 2 and not 9.
        foreach (var (count, dot) in ((uint, long)[])[(5, 5), (8, 8), (7, 0), (9, 2), (0, 0)])
        {
            Change(SpeedUp, count);
            Assert.Equal((dot, dot), (Bag.GetBagReddotNumByType((int)BagItemType.Speedup), Bag.GetBagReddotTotal()));
        }

        // A count of zero is still announced, but the entry itself leaves the bag.
        Assert.Equal((0, false), (changes[^1].BodyAs<ItemInfo>().ItemNum, Bag.Items.ContainsKey(SpeedUp)));
    }

    [Fact]
    public void The_whole_bag_replaces_equipment_and_dots()
    {
        Smithy();
        // A zero for a piece that is not held must not create an empty entry.
        Change(Helmet, 0);
        Assert.Empty(Bag.GetEquipItems());
        Change(Helmet, 1);
        Change(Iron, 2);
        Change(SpeedUp, 3);
        Assert.Equal((1, 3), (Bag.GetRegionRedPointCount(), Bag.GetBagReddotTotal()));

        Hold((Steel, 1));

        Assert.Equal([Steel], Bag.GetMaterialItems().Keys);
        Assert.Equal((0, 0), (Bag.GetEquipItems().Count, Bag.GetBagReddotTotal()));
    }

    [Fact]
    public void Materials_are_mixed_from_lower_ones_and_a_dismissed_dot_returns_next_day()
    {
        Smithy();
        Hold((Steel, 1), (Iron, 8));
        Dictionary<int, long>? used = [];
        Bag.MakeMaterial(ref used, Steel, 3);
        // One steel is at hand and the other two cost four iron each, which uses up all eight. A
        // fourth would need twelve iron.
        Assert.Equal(new Dictionary<int, long> { [Steel] = 1, [Iron] = 8 }, used);
        Assert.False(Bag.MaterialCanBeMake(Steel, 4));

        Bag.AddForgeEquipIgnoreRedDot(Helmet);
        Bag.GetForgeEquipIgnoreRedDotInfo();
        // The steel in the bag would make the helmet, so it is only the dismissal that silences
        // the dot until the day changes.
        Assert.False(Bag.HasEquipCanBeForged());
        Notify(CmdConstant.SystemDayTimeChange);
        Assert.True(Bag.HasEquipCanBeForged());
    }

    /// <summary>
    /// Two small packs cover 2000 and leave the large one shut; with a single small pack the large
    /// one goes alone. Chests are touched only when packs fall short: 15,000 less two small packs
    /// leaves 13,000, hence two chests. In the last row everything is opened and still does not
    /// suffice.
    /// </summary>
    [Theory]
    [InlineData(2000, 3, 1, 0, "101030001×2", true)]
    [InlineData(2000, 1, 1, 0, "101030002×1", true)]
    [InlineData(10_500, 1, 1, 5, "101030002×1 101030001×1", true)]
    [InlineData(15_000, 2, 0, 5, "101030001×2 102020001×2", true)]
    [InlineData(25_000, 0, 1, 1, "101030002×1 102020001×1", false)]
    public void Quick_use_opens_as_little_as_covers_the_lack(long lack, uint small, uint large, uint chests, string opened, bool isEnough)
    {
        Hold((Food1K, small), (Food10K, large), (Chest, chests));
        var (chosen, enough) = Choose((Food, lack));

        Assert.Equal(opened, string.Join(' ', chosen[Food].Select(pick => $"{pick.Key.item_id}×{pick.Value}")));
        // The quick check must agree with the detailed choice.
        Assert.Equal((isEnough, isEnough), (enough[Food], Proxy<CurrencyProxy>().CheckCurrencyItemEnough(EnumCurrencyType.food, lack)));
    }

    [Fact]
    public void Currencies_share_the_chests_and_each_names_its_own_choice()
    {
        const int Gems = 1;
        Hold((Chest, 3), (Wood1K, 1));
        // Food is served first and takes two of three chests, so wood gets only the last one
        // besides its own pack and falls short.
        var (chosen, enough) = Choose((Food, 20_000), (Wood, 20_000));
        Bag.QuickUseMultiResProps(chosen);

        Assert.Equal((true, false), (enough[Food], enough[Wood]));
        Assert.Equal(
            [$"{Chest} 2 0", $"{Wood1K} 1 ", $"{Chest} 1 1"],
            Assert.Single(Sent<MsgCL2GSItemMultiUseRequest>())
                .ItemParamInfo.Select(use => $"{use.ItemId} {use.Count} {string.Join(',', use.Params)}"));
        Assert.Empty(Choose((Gems, 10)).Chosen);
    }

    [Fact]
    public void A_resource_window_lists_what_is_held_before_what_can_be_bought()
    {
        Hold((Food10K, 2), (Chest, 1));
        List<KeyValuePair<int, int>> rows = [];
        Bag.GetResItemData(Bag.GetResItems(Food), ref rows);
        // Each row pairs the number held with a place in the list of resource items. The large
        // pack, at place 1, appears both as held and as something to buy; the chest, at place 4,
        // only as held.
        Assert.Equal([(2, 1), (1, 4), (0, 0), (0, 1), (0, 2), (0, 3)], rows.Select(row => (row.Key, row.Value)));
    }

    [Theory]
    [InlineData(Chest, 0, false, "UI_Win_RewardGetWin")]
    [InlineData(Chest, 0, true, null)]
    [InlineData(Chest, 202, false, null)]
    [InlineData(502020001, 0, true, "UI_Win_ItemCollection")]
    public void Every_use_is_answered_and_only_a_success_shows_its_reward(uint item, int error, bool isIgnored, string? window)
    {
        var answered = Listen(CmdConstant.ItemUse);
        Bag.TellsRewards(this, isIgnored);
        Receive(new MsgGS2CLItemUseReply { Id = item, Count = 1, ErrorCode = error, Reward = new() { Res = { Reward(1, 1, 50) } } });

        Assert.Single(answered);
        // With no window requested, the default entry has a null window, which matches the null
        // cases. More than one request would throw.
        Assert.Equal(window, Requested.SingleOrDefault().Window?.assetName);
    }

    [Fact]
    public void Rewards_are_merged_by_kind_and_id_and_groups_keep_their_order()
    {
        var rewards = Proxy<RewardGroupProxy>();
        // Kind and id together form the key: the two packs merge to 12, while id 3 stays apart as
        // currency and as item. No item has that id, so its data is empty.
        var merged = rewards.GetRewardDataByRewardInfo(
            [Reward(2, Food1K, 5), Reward(1, 3, 100), Reward(2, Food1K, 7), Reward(1, 100_003, 1), Reward(2, 3, 1)]);

        Assert.Equal([12, 100, 1, 1], merged.Select(reward => reward.number));
        Assert.Equal(
            ("item0[img_item_bg1]", Food1K, 3), (merged[0].ItemData!.qualityIcon, merged[0].ItemData!.ID, merged[1].CurrencyData!.ID));
        Assert.Equal((null, 0), (merged[3].name, merged[3].ItemData!.ID));
        Assert.Null(rewards.GetRewardDataByGroup(-1));
        // The string without a numeric group is passed over, and group 101, named twice, still
        // yields four different rewards.
        Assert.Equal([Food10K, 101040002, 101050002, 101020002], rewards.GetRewardByString(["101", "x*1", "101*any"])
            .Select(reward => reward.Id));

        var bundle = new SprotoType.RewardInfo { vip = 5, food = 0, denar = 9, items = [new() { itemId = Food1K }] };
        // Zero food is left out, but an item without a number stays with 0, and it stands between
        // denar and vip.
        Assert.Equal([(1, 9), (2, 0), (1, 5)], rewards.GetRewardDataByRewardInfo(bundle)
            .Select(reward => (reward.RewardType, (int)reward.number)));
    }

    [Fact]
    public void Only_changed_currencies_are_announced_and_what_is_held_costs_no_gems()
    {
        var (currencies, heard) = (Proxy<CurrencyProxy>(), Listen(CmdConstant.UpdateCurrency, CmdConstant.UpdateFloatCurrency));
        Player.Gold = 7;
        currencies.UpdateCurrency();
        (Player.PayDenar, Player.Food) = (5, 500);
        currencies.UpdateCurrency();
        // The first update sends only true. The second sends false and then the currencies that
        // changed, without the unchanged gold.
        Assert.Equal([true, false, EnumCurrencyType.food, EnumCurrencyType.denar], heard.Select(change => change.Body));

        Hold((Food1K, 2));
        // What is held is subtracted before pricing: two of the five packs are in the bag, so only
        // three must be paid for.
        Assert.Equal(40 + 15,
            currencies.CaculateImmediatelyFinishPrice(EnumSpeedUpType.train, 0, 10_500, 0, 0, 7, [new() { ItemId = Food1K, Num = 5 }]));
    }

    private static Resource Reward(uint kind, uint id, ulong count) => new() { ResType = kind, SubType = id, Value = count };

    private static void Hold(params (int Id, uint Count)[] items) => Receive(new MsgGS2CLAllItemNotice
    {
        Infos = { items.Select(item => new Protomsg.ItemInfo { ItemId = (uint)item.Id, Count = item.Count }) },
    });

    private static void Change(int id, uint count) =>
        Receive(new MsgGS2CLUpdateItemNotice { Info = new() { ItemId = (uint)id, Count = count } });

    private static (Dictionary<int, Dictionary<ItemDefine, int>> Chosen, Dictionary<int, bool> Enough) Choose(
        params (int Currency, long Lack)[] lacks)
    {
        (Dictionary<int, Dictionary<ItemDefine, int>> chosen, Dictionary<int, bool> enough) = ([], []);
        Bag.CalculateQuickUseRes(lacks.Select(lack => KeyValuePair.Create(lack.Currency, lack.Lack)), chosen, enough);
        return (chosen, enough);
    }

    /// <summary>Four iron make a steel, and a steel makes a helmet.</summary>
    private void Smithy()
    {
        foreach (var id in (int[])[Iron, Steel, Helmet])
            Row(id, new ItemDefine { item_id = id, tab = 4, subType = 1, typeGroup = id == Helmet ? 2 : 1 });
        // The link is written on both rows: iron names what it is mixed into and at what cost,
        // steel what it splits into.
        Row(Iron, new EquipMaterialDefine { itemID = Iron, mix = Steel, mixCostNum = 4 });
        Row(Steel, new EquipMaterialDefine { itemID = Steel, split = Iron });
        Row(Helmet, new EquipDefine { itemID = Helmet, makeMaterial = [Steel], makeMaterialNum = [1] });
    }
}
