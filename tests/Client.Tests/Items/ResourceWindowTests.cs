/*
 * Covers the windows for using, buying and topping up resources, from a row's button through the
 * batch bubble to the shortage windows. Amounts are compared with the purse as it was before the
 * action. Several tests make the server refuse, ignore or drop a request to see that buttons come
 * free again, that nothing is paid twice and that no false reward is shown.
 */
using Protomsg;

namespace Client.Tests;

public class ResourceWindowTests : ItemWindowTest
{
    private const int Food = 101030001, Crate = 102010001, Chest = 102020001, SilverKey = 502040001;
    private const string Batch = "UI_Pop_UseAddItem";

    [Fact]
    public void A_use_offers_the_batch_that_reaches_the_cost_and_the_offer_ends_with_the_need()
    {
        Hold(Food, 7);
        // The array holds the totals needed, not the gaps, with food first. One use gives 1,000
        // and leaves 2,500 missing, so the bubble offers three more. That makes 7,000 of 6,500,
        // and 3 of the 7 items remain.
        UI.s_AddRes.Show(new long[] { Purse.Food + 3_500, 0, 0, 0 });

        Driver.Tap($"{RowWith("Owned: 7")}/UI_Model_Blue_big");
        ExpectTip("You receive Food ×1,000");
        Driver.Expect(Batch, "×3");
        Driver.Tap($"{Batch}/UI_left");

        Driver.Expect("UI_Item_PBinTech", "7,000/6,500");
        Driver.WaitUntilGone(Batch);
        InputFeed.MovePointer(Vector2.Zero);
        Driver.WaitUntilGone("UI_Item_QuickUse");
        Assert.Equal(3, Bag.GetItemNum(Food));
        Assert.False(UI.s_rewardGetWin.IsOpen);
    }

    /// <summary>
    /// The first chest is used singly and the left button uses the other 34. At 5,000 stone a
    /// chest, 35 give 175,000, and food stays as it was.
    /// </summary>
    [Fact]
    public void A_chest_gives_the_resource_of_its_tab_and_all_can_be_used_at_once()
    {
        Hold(Chest, 35);
        var (food, stone) = (Purse.Food, Purse.Stone);
        UI.s_quickUseRss.Show(0);
        Driver.Tap("UI_Model_PageButton_stone");

        Driver.Tap($"{RowWith("Owned: 35")}/UI_Model_Blue_big");
        Driver.Expect($"{Batch}/UI_right", "×10");
        Driver.Tap($"{Batch}/UI_left");

        Expect((food, stone + 175_000), () => (Purse.Food, Purse.Stone));
        WaitUntilClosed(UI.s_helpTip);
        PressBack();
        WaitUntilClosed(UI.s_quickUseRss);
        Assert.False(Bag.IgnoreUstItemRewardShow);
    }

    [Fact]
    public void The_answer_to_a_last_use_opens_no_reward_window_once_its_own_has_closed()
    {
        Hold(Crate, 2);
        Bag.TellsRewards(this, isOpen: true);
        Bag.UseItem(Crate, 1);
        // Withdrawn straight after the use, before the reply has been awaited. The use was made
        // while rewards were being told here, so its late answer must not open the reward window,
        // whereas the next use does.
        Bag.TellsRewards(this, isOpen: false);
        Expect(1, () => Bag.GetItemNum(Crate));
        Driver.Pause(0.5);
        Assert.False(UI.s_rewardGetWin.IsOpen);

        Bag.UseItem(Crate, 1);
        StepUntil(() => UI.s_rewardGetWin.IsOpen);
    }

    [Fact]
    public void A_purchase_that_waits_is_not_sent_twice_and_a_refusal_is_not_celebrated()
    {
        var (gems, food) = (Purse.Gem, Purse.Food);
        UI.s_quickUseRss.Show(0);
        var buy = $"{RowWith("1,000 Food")}/UI_Model_Yellow";

        // A refusal also shows a tip, so the test looks at its text: it must not say that anything
        // was received.
        LocalServer.Faults.RefuseNext<MsgCL2GSItemBuyAndUseRequest>((int)ErrorCode.KEcgeneralNotEnoughResource);
        Driver.Tap(buy);
        Driver.WaitFor("pl_tip");
        Assert.DoesNotContain("receive", Driver.TextOf("pl_tip"));

        Driver.Pause(1);
        LocalServer.Faults.IgnoreNext<MsgCL2GSItemBuyAndUseRequest>();
        Driver.Tap(buy);
        Driver.WaitFor($"{buy}/UI_Common_Waiting");
        // Just one request is ignored. Had this second tap sent another, the server would have
        // carried it out and the gems would have dropped.
        Driver.Tap(buy);
        // Once the lock's time is up the waiting sign must go, and the same button must be able to
        // buy again.
        Driver.Pause(RequestLock.TimeOutSeconds);
        Assert.Null(LoosePath.Find("UI_Common_Waiting"));
        Assert.Equal(gems, Purse.Gem);

        Driver.Tap(buy);
        Expect((gems - 5, food + 1_000), () => (Purse.Gem, Purse.Food));
    }

    [Fact]
    public void What_is_ordered_while_another_order_waits_shows_it_and_is_given_up_with_the_window()
    {
        var gems = Purse.Gem;
        UI.s_quickUseRss.Show(0);
        LocalServer.Faults.IgnoreNext<MsgCL2GSItemBuyAndUseRequest>();
        Driver.Tap($"{RowWith("1,000 Food")}/UI_Model_Yellow");
        Driver.Pause(0.5);
        // This order queues behind the unanswered one and still shows the waiting sign. Closing
        // the window gives it up, so after the time-out neither order has cost gems.
        Driver.Tap($"{RowWith("10,000 Food")}/UI_Model_Yellow");
        Driver.WaitFor($"{RowWith("10,000 Food")}/UI_Model_Yellow/UI_Common_Waiting");

        PressBack();
        ExpectTip("Your last order has not been carried out.");
        Driver.Pause(RequestLock.TimeOutSeconds);
        Assert.Equal(gems, Purse.Gem);
    }

    [Fact]
    public void A_reconnect_frees_the_buttons_and_shows_the_servers_bag_and_a_reload_leaves_no_bubble()
    {
        Hold(Food, 7);
        UI.s_quickUseRss.Show(0);
        // The connection breaks on the use, so the server still has all 7. After the reconnect one
        // more use leaves the 6 that the bubble offers.
        LocalServer.Faults.DropOnNext<MsgCL2GSItemUseRequest>();
        Driver.Tap($"{RowWith("Owned: 7")}/UI_Model_Blue_big");
        StepUntil(() => Entries == 1, "the reconnect");
        Driver.Pause(3);

        UI.s_quickUseRss.Show(0);
        Driver.Tap($"{RowWith("Owned: 7")}/UI_Model_Blue_big");
        Driver.Expect(Batch, "×6");

        Send(CmdConstant.ReloadGame);
        ReachGame(entries: 2);
        Assert.Null(LoosePath.Find(Batch));
    }

    /// <summary>
    /// Three of the five chests cover both the food and the wood, shown as one count of 3, so two
    /// remain. Stone is not short and gets no entry.
    /// </summary>
    [Fact]
    public void A_quick_use_counts_each_chest_and_closes_the_shortage_that_it_covers()
    {
        Hold(Chest, 5);
        Purse.LackOfResources(Purse.Food + 15_000, Purse.Wood + 1, 0, 0);
        Driver.Expect("UI_Item_Food", "15,000");
        Assert.Null(LoosePath.Find("UI_Item_Stone"));

        Driver.Tap("UI_Model_use");
        Driver.Expect("sv_list_item_01/lbl_count", "3");
        Assert.Null(LoosePath.Find("lbl_notEnough"));
        Driver.Tap("UI_Win_QuickUse/btn_use");

        WaitUntilClosed(UI.s_ResShort);
        Assert.Equal(2, Bag.GetItemNum(Chest));
    }

    [Fact]
    public void A_quick_use_that_leaves_a_resource_short_leads_on_to_the_packs()
    {
        // One item gives 1,000 food, enough for the 500 missing, but nothing covers the wood. The
        // shortage window therefore stays open with food marked as enough.
        Hold(Food, 1);
        Purse.LackOfResources(Purse.Food + 500, Purse.Wood + 1, 0, 0);

        Driver.Tap("UI_Model_use");
        Driver.WaitFor("lbl_notEnough");
        Driver.Tap("UI_Win_QuickUse/btn_use");
        Driver.Tap("UI_Win_AddRes/btn_close");

        Driver.Expect("UI_Win_ResShort/UI_Item_Food", "Enough");
        Assert.False(UI.s_quickUseProps.IsOpen);
    }

    [Fact]
    public void Missing_items_are_bought_only_with_enough_gems()
    {
        // Keys cost 80 gems each. Four cost 320, more than the player's 300, and lead to the gem
        // shortage; with one in the bag the other three cost 240, which leaves 60.
        Purse.LackOfResources(0, 0, 0, 0, SilverKey, 4);
        Driver.Expect("btn_bug", "320");
        Driver.Tap("btn_bug");
        Agree("320", ConfirmButton);
        WaitFor(UI.s_GemShort);
        PressBack();
        WaitUntilClosed(UI.s_GemShort);

        Hold(SilverKey, 1);
        Driver.Tap("btn_bug");
        Agree("240", ConfirmButton);

        WaitUntilClosed(UI.s_resShortSpecial);
        Expect((60L, 4L), () => (Purse.Gem, Bag.GetItemNum(SilverKey)));
    }
}
