/*
 * Covers two ways of showing rewards: the window that reveals tiles one after another, and the
 * list that adds up what items give. The first is driven by RewardGet notifications and must keep
 * its queue in order. The second is filled directly or by item use replies, and its cells are
 * reused, so each refresh has to clear what the last one left.
 */
using Engine.UI;
using Protomsg;

namespace Client.Tests;

public class RewardWindowTests : PlayerTest
{
    private const int FiveMinutes = 201010013, GoldenKey = 502040002;

    /// <summary>
    /// Counts the tiles whose inner pl_rect is active, as all tiles may exist before they are
    /// revealed.
    /// </summary>
    private static int Revealed => LoosePath.Find("reward")!.Children.ToArray().Count(tile => tile.Find("pl_rect")!.Active);

    [Fact]
    public void Rewards_appear_one_by_one_a_tap_shows_the_last_row_and_the_next_closes()
    {
        var closed = 0;
        var rewards = Enumerable.Range(1, 20).Select(count => Reward(EnumRewardType.Item, FiveMinutes, count)).ToList();
        Send(CmdConstant.RewardGet, new RewardGetData { rewardGroupDataList = rewards, CloseCallback = () => closed++ });
        WaitFor(UI.s_rewardGet);
        Assert.Equal(1, Revealed);
        Driver.Pause(0.7);
        Assert.Equal(3, Revealed);

        // The first tap skips the animation: all 20 tiles appear, the list is scrolled by 600 and
        // the window stays open. The callback must wait for the second tap.
        Driver.Tap(new Vector2(30, 30));
        Assert.Equal((20, 600), (Revealed, LoosePath.Find("reward")!.Rect()!.AnchoredPosition.Y));
        Assert.Equal(0, closed);

        Driver.Tap(new Vector2(30, 30));
        WaitUntilClosed(UI.s_rewardGet);
        Assert.Equal(1, closed);
    }

    [Fact]
    public void Rewards_that_come_while_others_load_are_seen_or_fade_are_shown_each_in_its_turn()
    {
        // Two come before the window is up, the third while the first is on screen, and the fourth
        // right after the third has been told to close. Each must still appear alone and in order,
        // with its count telling them apart.
        Announce(1);
        Announce(2);
        WaitFor(UI.s_rewardGet);
        Announce(3);
        foreach (var count in Enumerable.Range(1, 4))
        {
            Driver.Expect(UI.s_rewardGet.assetName, $"5m\n{count}\n");
            UI.s_rewardGet.Close();
            if (count == 3)
                Announce(4);
        }

        WaitUntilClosed(UI.s_rewardGet);

        static void Announce(int count) =>
            Send(CmdConstant.RewardGet, new RewardGetData { rewardGroupDataList = [Reward(EnumRewardType.Item, FiveMinutes, count)] });
    }

    [Fact]
    public void The_list_adds_up_equal_rewards_and_a_reused_cell_keeps_nothing_of_the_last()
    {
        // The same entry is added twice, so 750 and 750 must merge into one cell with 1,500.
        var entry = new Resource { ResType = (uint)EnumRewardType.Item, SubType = FiveMinutes, Value = 750 };
        UI.s_rewardGetWin.Show(new ResourceSet { Res = { entry, entry } });
        Driver.Expect("UI_Model_RewardGet1", "5m\n1,500");
        Assert.Null(LoosePath.Find("UI_Model_RewardGet2"));

        var cell = LoosePath.Find("UI_Model_RewardGet1")!.ViewAs<UI_Model_RewardGet_SubView>();
        // Greyed on purpose to see that a refresh undoes it. With a count of 0 the cell shows the
        // name and no number.
        cell.m_UI_Model_Item.SetGray(true);
        cell.RefreshItem(Shortcuts.Data.Get<ItemDefine>(GoldenKey), 0, isShowName: true);
        Assert.Equal("Golden Key", Driver.TextOf("UI_Model_RewardGet1").Trim());
        Assert.True(cell.m_UI_Model_Item.m_makeChildrenGray.IsNormal);

        // The text must be exactly "12.5K", which also proves that the name from the previous
        // refresh is gone.
        cell.RefreshByGroup(Reward(EnumRewardType.Currency, (int)EnumCurrencyType.wood, 12_500), RewardSource.CountedShort);
        Assert.Equal("12.5K", Driver.TextOf("UI_Model_RewardGet1"));
        Driver.Tap("UI_Model_RewardGet1/btn_animButton");
        Driver.Expect(UI.s_helpTip.assetName, "Wood");
    }

    [Fact]
    public void What_the_next_item_gives_joins_the_rewards_on_screen_and_starts_a_new_list_once_they_are_closed()
    {
        Use(FiveMinutes);
        Use(GoldenKey);
        Driver.Expect("UI_Model_RewardGet2", "Golden Key");
        Driver.Expect("UI_Model_RewardGet1", "5-Minute Speed-up");

        // Closing ends the list. The next key therefore takes the first cell instead of being
        // added to the key and speed-up shown before.
        UI.s_rewardGetWin.Close();
        Use(GoldenKey);
        Driver.Expect("UI_Model_RewardGet1", "Golden Key");
        Assert.Null(LoosePath.Find("UI_Model_RewardGet2"));

        // The used item is the same in all replies; just the reward differs.
        void Use(uint reward) => Receive(new MsgGS2CLItemUseReply
        {
            Id = FiveMinutes, Count = 1,
            Reward = new() { Res = { new Resource { ResType = (uint)EnumRewardType.Item, SubType = reward, Value = 1 } } },
        });
    }

    private static RewardGroupData Reward(EnumRewardType kind, int id, long count) =>
        Shortcuts.Proxy<RewardGroupProxy>().ConvertRewardGroupData((int)kind, id, count);
}
