/*
 * Covers the windows that turn items, gems or free claims into action points and VIP points. The
 * tests set the player's points and bag on the server, act through the buttons and compare client
 * values with those taken beforehand. Where two windows share an order, requests are ignored and
 * replies fed in by hand to fix the sequence.
 */
using Protomsg;

namespace Client.Tests;

public class PointWindowTests : ItemWindowTest
{
    private const int Potion = 502080001, VipPack = 101060002;

    [Fact]
    public void Potions_fill_the_meter_and_the_window_closes_when_nothing_is_left_to_take()
    {
        var limit = Player.GetActionPowerUpperLimit();
        // Starting 400 below the limit, the potions bring 200: one by the row's button and three
        // by the quick offer. The green button then fills the remaining 200, which is why its
        // question says "only 200".
        LocalServer.Run(turn => turn.PlayerOf(1).ActionPoints = limit - 400);
        Hold(Potion, 4);
        UI.s_useItem.Show(new UseItemViewData());

        Driver.Tap($"{RowWith("Owned: 4")}/UI_Model_Blue_big");
        Driver.Expect("pl_quick", "×3");
        Driver.Tap("pl_quick/UI_Model_StandardButton_MiniBlue");
        Expect(limit - 200, () => Player.ActionPower);

        Driver.Tap("UI_Model_Green");
        Agree("only 200", LeftButton);

        WaitUntilClosed(UI.s_useItem);
        Assert.Equal(limit, Player.ActionPower);
    }

    [Fact]
    public void An_exchange_raises_the_price_of_the_next()
    {
        var (gems, points) = (Purse.Gem, Player.ActionPower);
        UI.s_exchageActionPoint.Show();

        Driver.Tap("btn_sure");
        Agree("50 gems", ConfirmButton);

        ExpectTip("You receive 100 action points.");
        Driver.Expect("UI_Model_Item1/lbl_count", "100");
        Assert.Equal((gems - 50, points + 100), (Purse.Gem, Player.ActionPower));
    }

    [Fact]
    public void What_one_window_is_buying_is_dearer_in_the_other_too()
    {
        PersonalSettings.Set(EnumClientSettingType.GemUseConfirm, 1);
        Gm("give ap -900");
        UI.s_useItem.Show(new UseItemViewData());
        LocalServer.Faults.IgnoreNext<MsgCL2GSRecvApRequest>();
        Driver.Tap("UI_Model_Green");
        Driver.WaitFor("UI_Model_Green/UI_Common_Waiting");
        // Tapped while the green button's request is still open, so the question about 50 gems
        // comes after the reply below.
        Driver.Tap("UI_Model_Yellow");
        Receive(new MsgCL2GSRecvApReply());
        LocalServer.Faults.IgnoreNext<MsgCL2GSGemToApRequest>();
        Driver.Expect("UI_Common_AlertSure", "50 gems");
        Driver.Tap("UI_Common_AlertSure/UI_Model_DoubleLineButton_Blue");
        Driver.WaitFor("UI_Model_Yellow/UI_Common_Waiting");

        PressBack();
        WaitUntilClosed(UI.s_useItem);
        UI.s_exchageActionPoint.Show();
        Driver.Tap("btn_sure");
        // The first exchange is still unanswered, so the other window must hold back its question
        // instead of naming the old price.
        Driver.Pause(0.5);
        Assert.Null(LoosePath.Find("UI_Common_Alert"));

        // The notice has to come before the reply: the reply lets the waiting tap go on, and by
        // then the count of 1 must have raised the price to 100 gems.
        Receive(new MsgGS2CLPlayerAPDataNotice { DailyGemToApCount = 1 });
        Receive(new MsgGS2CLGemToApReply());
        Driver.Expect("UI_Common_Alert", "100 gems");
    }

    [Fact]
    public void Points_beyond_the_highest_level_are_asked_about_and_then_refused()
    {
        // Leaves 100 points to the highest level. A pack is worth 500 here, so the question names
        // 400 as lost.
        Grant(CurrencyType.KCurrencyTypeVip, Data.All<VipDefine>()[^2].point - 100);
        Hold(VipPack, 2);
        UI.s_useItem.Show(new UseItemViewData { ItemType = UseItemType.kVipPoint });

        Driver.Tap($"{RowWith("Owned: 2")}/UI_Model_Blue_big");
        Agree("400 VIP points would be lost", LeftButton);
        StepUntil(() => UI.s_VipUpGrade.IsOpen, "the new level to be shown");
        UI.s_VipUpGrade.Close();
        WaitUntilClosed(UI.s_VipUpGrade);
        Driver.Expect("UI_Win_UseItem/pb_rogressBar", "Highest VIP level");

        Driver.Tap($"{RowWith("Owned: 1")}/UI_Model_Blue_big");
        ExpectTip("Highest VIP level");
        // The second pack is refused before it is used up, so one stays in the bag.
        Assert.Equal(1, Bag.GetItemNum(VipPack));
    }
}
