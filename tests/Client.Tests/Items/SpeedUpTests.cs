/*
 * Tests what shortens a building work: the choice of items on its own, then the speed-up window,
 * driven by taps against the local server. The window tests give the player goods, call Open to
 * start a work and show the window on it, and then tap. Work and IsDone read the outcome on the
 * server, so a change that only the client shows does not pass.
 */
using Protomsg;
using Server;

namespace Client.Tests;

public class SpeedUpTests : ItemWindowTest
{
    private const int FiveMinutes = 201010013, Quarter = 201020003, Hour = 201010004, Chest = 202020001;
    private const int Barracks = 4;

    /// <summary>
    /// Single throws unless exactly one building work runs, so this can be read only until the work
    /// is done. From then on IsDone is the one to ask.
    /// </summary>
    private Work Work => LocalServer.Run(turn => TimedWork.Of(turn, turn.PlayerOf(1), WorkKind.Building).Single());

    private bool IsDone => LocalServer.Run(turn => Buildings.Get(turn, turn.PlayerOf(1), Barracks).Level == 2);

    [Fact]
    public void The_quick_use_takes_the_longest_items_that_fit()
    {
        // The bag holds items of 300, 3,600 and 900 s. Of 3,601 s with 300 s free, 3,301 s are to
        // be covered: the hour is too long, three quarters leave 601 s and two fives leave 1 s. A
        // last item may overshoot by 59 s (241 s takes a 300) but not by 60 s (240 s takes none).
        SpeedUpItem[] bag = [Held(FiveMinutes, 5), Held(Hour, 1), Held(Quarter, 3)];
        (long Remaining, long Free, string Chosen)[] cases =
        [
            (3_601, 0, "1×3600"), (5_400, 0, "1×3600 2×900"), (3_601, 300, "3×900 2×300"), (241, 0, "1×300"), (240, 0, ""),
            (99_999, 0, "1×3600 3×900 5×300"), (100, 300, ""),
        ];

        Assert.All(cases, each => Assert.Equal(
            each.Chosen,
            string.Join(' ', SpeedUpItem.Choose(bag, each.Remaining, each.Free).Select(use => $"{use.Count}×{use.Row.Seconds}"))));

        static SpeedUpItem Held(int id, long count) =>
            new(Shortcuts.Data.Get<ItemDefine>(id), Shortcuts.Data.Get<ItemDefine>(id), null, count);
    }

    [Fact]
    public void Items_a_batch_and_a_chest_shorten_the_work_and_a_waste_is_asked_about()
    {
        Hold(FiveMinutes, 4);
        Hold(Chest, 1);
        var end = Open(seconds: 3_000);

        Driver.Tap($"{RowWith("Owned: 4")}/UI_Model_Blue_big");
        Driver.Expect("pl_quick", "×3");
        Driver.Tap("pl_quick/UI_Model_StandardButton_MiniBlue");
        Expect(0, () => Bag.GetItemNum(FiveMinutes));
        // One item from its row and three from the batch take 4 × 300 s off the end.
        Assert.Equal(end - 1_200, Work.EndTime);

        Driver.Tap($"{RowWith("Foreman")}/UI_Model_Blue_big");
        Agree("30 min more", LeftButton);

        WaitUntilClosed(UI.s_speedUp);
        Assert.True(IsDone);
        Assert.False(Bag.IgnoreUstItemRewardShow);
    }

    [Fact]
    public void A_quick_use_leaves_the_free_time_over_and_then_takes_it()
    {
        Grant(CurrencyType.KCurrencyTypeVip, 100);
        Hold(FiveMinutes, 9);
        // Two fives bring 715 s down to 115 s at most, which the free time covers. The work is
        // therefore done with 7 of the 9 items left.
        Open(seconds: 715);

        Driver.Tap("UI_Item_QuickUse/UI_Model_Yellow");
        Driver.Expect("lbl_Available", "00:10:00");
        Driver.Tap("UI_Win_QuickUse/btn_use");

        Expect(true, () => IsDone);
        Assert.Equal(7, Bag.GetItemNum(FiveMinutes));
    }

    [Fact]
    public void When_the_free_time_begins_the_window_and_the_building_offer_it()
    {
        Grant(CurrencyType.KCurrencyTypeVip, 100);
        Shortcuts.Proxy<CityBuildingProxy>().AddBuild(
            new CityBuildingInfo(Barracks, EnumCityBuildingType.Barracks, isPlayer: true), new SceneObject("barracks"));
        // 125 s lies just above the free time, so nothing is offered at first and the pause of 6
        // carries the work across the border.
        Open(seconds: 125);
        var buttons = Shortcuts.Global<VipFreeBuildingGlobalMediator>();
        Driver.WaitFor("UI_Item_QuickUse");
        Assert.False(buttons.IsShown(Barracks));

        Driver.Pause(6);
        Assert.True(buttons.IsShown(Barracks));
        Send(CmdConstant.BuidingMenuOpen, Barracks);
        Assert.False(buttons.IsShown(Barracks));
        Send(CmdConstant.OnCloseBuildingHudMenu);
        Assert.True(buttons.IsShown(Barracks));

        Driver.Tap("UI_Item_VipFreeUse/UI_Model_Yellow");
        Expect(true, () => IsDone);
        Assert.False(buttons.IsShown(Barracks));
        WaitUntilClosed(UI.s_speedUp);
    }

    /// <summary>Starts a work on the server and opens the window on it. Returns its end.</summary>
    private long Open(long seconds)
    {
        var work = new Work { Kind = WorkKind.Building, Queue = 1, Subject = Barracks };
        LocalServer.Run(turn => TimedWork.Start(turn, turn.PlayerOf(1), work, seconds, Goods.None));
        // The window is given the queue from the client's own data, so the client must have heard
        // of the work first.
        Expect(true, () => Player.GetBuildQueueByBuildingIndex(Barracks) != null);
        Send(CmdConstant.SpeedUp,
            new SpeedUpData { type = EnumSpeedUpType.buiding, buildQueue = Player.GetBuildQueueByBuildingIndex(Barracks) });
        return work.EndTime;
    }
}
