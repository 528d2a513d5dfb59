/*
 * Tests three rules of the shop and bag windows as plain functions, without opening a window or
 * reaching a server. The rows sit on both sides of each limit, so a shifted boundary shows up at
 * once.
 */
namespace Client.Tests;

public class ShopWindowRuleTests
{
    /// <summary>
    /// A third of 900 is 300, so 299 turns nothing, and the sign gives the direction. At 1080 the
    /// 180 beyond a full width already count as a second page.
    /// </summary>
    [Theory]
    [InlineData(300, 1)]
    [InlineData(299, 0)]
    [InlineData(-299, 0)]
    [InlineData(-300, -1)]
    [InlineData(1080, 2)]
    public void A_swipe_turns_a_page_from_a_third_of_its_width(float travel, int pages) =>
        Assert.Equal(pages, VipPages.PagesOfSwipe(travel, width: 900));

    /// <summary>
    /// Up to 10 the rest stands alone, from 11 to 100 a 5 joins it, and above 100 a 20. With
    /// nothing left there is no offer.
    /// </summary>
    [Theory]
    [InlineData(0, "")]
    [InlineData(10, "10")]
    [InlineData(11, "11 5")]
    [InlineData(100, "100 5")]
    [InlineData(101, "101 20")]
    public void Quick_buy_offers_the_rest_and_a_handy_part(long remaining, string counts) =>
        Assert.Equal(counts, string.Join(' ', UI_Win_VipStoreMediator.QuickBuyCounts(remaining)));

    /// <summary>
    /// Of the two items with subType 3, id 7 at position 2 beats id 9. Without a subType the tab
    /// decides, and id 4 wins. An unknown subType gives position 0 and does not fall back to the
    /// tab.
    /// </summary>
    [Theory]
    [InlineData(true, 3, 0, 2)]
    [InlineData(true, 0, 2, 1)]
    [InlineData(true, 9, 2, 0)]
    [InlineData(false, 3, 0, 0)]
    public void The_bag_points_at_the_wanted_item_with_the_lowest_id(bool finds, int subType, int tab, int position)
    {
        List<ItemDefine> items =
        [
            new() { item_id = 9, subType = 3, tab = 2 },
            new() { item_id = 4, subType = 1, tab = 2 },
            new() { item_id = 7, subType = 3, tab = 2 },
        ];

        Assert.Equal(position, new BagParam { IsFindItem = finds, SubType = subType, Type = tab }.FindIn(items));
    }
}
