/*
 * Checks that an order outlives the window it was made in. The server ignores the first request,
 * the window is closed and opened again, and a second tap must show the order as waiting without
 * sending another. A refusal fed in by hand then ends the order, after which a further tap reaches
 * the server and brings the item.
 */
using Google.Protobuf;
using Protomsg;

namespace Client.Tests;

/// <summary>Windows that close while their order is under way, and are opened again.</summary>
public sealed class LeftOrderTests : ItemWindowTest
{
    private const int Ears = 505010001, Keys = 502040002, Minutes = 201010013, Food = 101030001;

    [Theory]
    [InlineData("goods of the market")]
    [InlineData("an exchange of an event")]
    [InlineData("a task of an event")]
    [InlineData("a free chest of the offers")]
    public void What_is_still_under_way_is_not_ordered_again(string what)
    {
        PersonalSettings.Set(EnumClientSettingType.GemUseConfirm, 0);
        Hold(Ears, 60);
        // The cast in the last arm gives the switch its type, since the arms hold different reply
        // types and one has null for a page.
        var (window, page, button, item, refusal) = what switch
        {
            "goods of the market" => (UI.s_store, null, "btn_buy", Food, new MsgGS2CLShopBuyItemReply { ErrorCode = 1 }),
            "an exchange of an event" =>
                (UI.s_eventDate, "=Harvest Market", "UI_Item_EventType1Item/btn_exchange", Keys, new MsgCL2GSActivityExchangeReply { ErrorCode = 1 }),
            "a task of an event" =>
                (UI.s_eventDate, "=Daily Errands", "UI_Item_EventType2Item/btn_get", Ears, new MsgCL2GSActivityTaskAwardReply { ErrorCode = 1 }),
            _ => ((UIInfo, string?, string, int, IMessage))
                (UI.s_Charge, "=Daily Bargains", "btn_box", Minutes, new MsgGS2CLRechargeReceiveDailyReply { ErrorCode = 1 }),
        };
        // Taken after Hold, so the 60 already in the bag do not count as something received.
        var held = Bag.GetItemNum(item);
        // One request of each type is swallowed, though a case sends just one type. A second
        // request of that type would be answered.
        LocalServer.Faults.IgnoreNext<MsgCL2GSShopBuyItemRequest>();
        LocalServer.Faults.IgnoreNext<MsgCL2GSActivityExchangeRequest>();
        LocalServer.Faults.IgnoreNext<MsgCL2GSActivityTaskAwardRequest>();
        LocalServer.Faults.IgnoreNext<MsgCL2GSRechargeReceiveDailyRequest>();
        Open();
        Driver.Tap(button);
        Driver.WaitFor($"{button}/UI_Common_Waiting");
        PressBack();
        WaitUntilClosed(window);

        Open();
        Driver.Tap(button);
        Driver.WaitFor($"{button}/UI_Common_Waiting");
        // Leaves time for an answer: had the second tap sent a request, the item would arrive and
        // the count below would differ.
        Driver.Pause(1);
        Assert.Equal(held, Bag.GetItemNum(item));

        // The refusal settles the order without giving anything, which frees the button for the
        // last tap.
        Receive(refusal);
        Driver.Pause(1);
        Assert.Equal(held, Bag.GetItemNum(item));
        Driver.Tap(button);
        Driver.WaitUntil(() => Bag.GetItemNum(item) > held, () => "Nothing has come.");

        void Open()
        {
            window.Show();
            if (page != null)
                Driver.Tap($"{window.assetName}/{page}");
            Driver.WaitFor(button);
            Driver.Pause(0.5);
        }
    }
}
