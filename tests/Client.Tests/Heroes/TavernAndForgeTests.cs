/*
 * Checks the ordering and rounding rules behind the tavern and forge windows, without the windows.
 * Drawn turns pairs of kind and id into tavern rewards, and the forge tests build their entries
 * from the data tables or by hand. Each expected list therefore fixes both the order and what is
 * left out.
 */
using Protomsg;

namespace Client.Tests;

public sealed class TavernAndForgeTests : ModelTest
{
    private const int MilitiaSword = 402001000, Longsword = 402002000, EmberBlade = 402003000;

    [Fact]
    public void Many_openings_are_counted_together_with_the_best_heroes_first_and_then_the_crests()
    {
        var rewards = Drawn(
            (2, 201010013), (11, 1009), (2, 101030001), (1, 3), (11, 1004), (2, 509001010), (11, 1001), (11, 1009), (2, 201010013));

        // The currency (1, 3) gets no cell. Heroes are not in order of drawing: 1009 came first
        // but stands last among them, counted twice.
        Assert.Equal(
            [(1004, 1), (1001, 1), (1009, 2), (509001010, 1), (101030001, 1), (201010013, 2)],
            TavernRewards.InGridOrder(rewards).Select(cell => (cell.rewardData.Id, cell.rewardData.Number)));
    }

    [Fact]
    public void A_hero_who_comes_twice_is_new_only_in_his_first_slot()
    {
        var slots = TavernRewards.InSlotOrder(Drawn((11, 1004), (11, 1009), (11, 1004), (2, 101030001)), newHeroes: [1004]);

        // Slots are not merged, so four prizes stay four, and the flag must sit on the earlier
        // 1004.
        Assert.Same(slots.First(slot => slot.Id == 1004), Assert.Single(slots, slot => slot.isNew));
        Assert.Equal(4, slots.Length);
    }

    [Theory]
    [InlineData(EquipType.Weapon, ForgeEquipSortType.Forgeable, MilitiaSword, Longsword, EmberBlade)]
    [InlineData(EquipType.Weapon, ForgeEquipSortType.HighQuality, EmberBlade, Longsword, MilitiaSword)]
    [InlineData(EquipType.Weapon, ForgeEquipSortType.LowQuality, MilitiaSword, Longsword, EmberBlade)]
    [InlineData(EquipType.Weapon, ForgeEquipSortType.DrawingOrder, Longsword, MilitiaSword, EmberBlade)]
    [InlineData(EquipType.Forgeable, ForgeEquipSortType.HighQuality, Longsword, MilitiaSword)]
    public void Recipes_are_listed_by_what_the_bag_can_make(EquipType tab, ForgeEquipSortType sort, params int[] listed)
    {
        // The plain sword's materials are there; the long one's must be mixed up two grades.
        uint[] held = [403001000, 403002000, 401000102, 401000302, 401000402];
        Receive(new MsgGS2CLAllItemNotice { Infos = { held.Select(id => new Protomsg.ItemInfo { ItemId = id, Count = 96 }) } });
        // The entries are made lazily, when Recipes reads them, and so after the bag has been
        // filled.
        var all = Data.All<EquipDefine>().Select(row => new ForgeEquipItemInfo(row.itemID));

        Assert.Equal(listed, ForgeOrders.Recipes(all, tab, sort).Select(entry => entry.EquipID));
    }

    /// <summary>
    /// Worn and Exclusive only move the matching piece to the front; the others follow from low to
    /// high quality. The fourth piece, MilitiaSword + 1, is no weapon and drops out.
    /// </summary>
    [Theory]
    [InlineData(ResolveEquipSortType.LowQuality, MilitiaSword, Longsword, EmberBlade)]
    [InlineData(ResolveEquipSortType.HighQuality, EmberBlade, Longsword, MilitiaSword)]
    [InlineData(ResolveEquipSortType.Worn, EmberBlade, MilitiaSword, Longsword)]
    [InlineData(ResolveEquipSortType.Exclusive, Longsword, MilitiaSword, EmberBlade)]
    public void Pieces_are_listed_in_four_orders(ResolveEquipSortType sort, params int[] listed)
    {
        EquipItemInfo[] pieces =
        [
            new(new() { ItemId = Longsword }) { Exclusive = 101 }, new(new() { ItemId = EmberBlade }) { HeroID = 1001 },
            new(new() { ItemId = MilitiaSword }), new(new() { ItemId = MilitiaSword + 1 }),
        ];

        Assert.Equal(listed, ForgeOrders.Pieces(pieces, EquipType.Weapon, sort).Select(piece => piece.ItemID));
    }

    /// <summary>
    /// Ties go to the even number of halves: 0.75 is 1.5 halves and becomes 2, giving 1, while 1.25
    /// is 2.5 halves and also becomes 2.
    /// </summary>
    [Theory]
    [InlineData(5, 1, 5)]
    [InlineData(3, 0.25f, 1)]
    [InlineData(5, 0.25f, 1)]
    [InlineData(5, 0.3f, 1.5f)]
    public void A_talents_bonus_goes_to_the_nearest_half(int value, float factor, float bonus) =>
        Assert.Equal(bonus, UI_Model_EquipAtt_SubView.BonusOf(value, factor));

    private static RecruitRewardsInfo Drawn(params (uint Kind, uint Id)[] prizes) => TavernRewards.Of(
        new ResourceSet { Res = { prizes.Select(prize => new Resource { ResType = prize.Kind, SubType = prize.Id, Value = 1 }) } });
}
