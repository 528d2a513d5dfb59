/*
 * Checks when GemSpending.Ask pays at once, when it puts its question first and when it drops the
 * payment. The lambda passed to Ask reads _price, which the tests change between question, tap and
 * turn, while _spent counts payments carried out. The later tests add RequestLock: one order is
 * kept waiting by ignoring or dropping its request, so the payment behind it has to wait for its
 * turn.
 */
using Protomsg;

namespace Client.Tests;

public sealed class GemSpendingTests : PlayerTest
{
    private const string Confirm = "UI_Common_AlertSure/UI_Model_DoubleLineButton_Blue";

    private readonly RequestLock _lock = new();
    /// <summary>
    /// Read anew through the lambda whenever Ask wants the price, so assigning the field changes
    /// the price under an open question or a waiting payment. Null means that there is no price,
    /// and then nothing is paid or asked.
    /// </summary>
    private long? _price = 100;
    private int _spent;

    public GemSpendingTests() => Gm("give gems 1000");

    /// <summary>
    /// The player agrees to 100. At 60 the tap pays without more ado, at 101 it pays nothing and a
    /// new question names 101, and at null it does neither.
    /// </summary>
    [Theory]
    [InlineData(60, 1, null)]
    [InlineData(101, 0, "Spend 101 gems?")]
    [InlineData(null, 0, null)]
    public void Nobody_pays_more_than_he_has_agreed_to(int? later, int spent, string? question)
    {
        GemSpending.Ask(() => _price, () => _spent++);
        Driver.Expect("UI_Common_AlertSure", "Spend 100 gems?");
        _price = later;
        Driver.Tap(Confirm);
        Driver.Pause(1);

        Assert.Equal(spent, _spent);
        Assert.Equal(question != null, LoosePath.Find("UI_Common_AlertSure") != null);
        if (question == null)
            return;

        Driver.Expect("UI_Common_AlertSure", question);
        Driver.Pause(1);
        Driver.Tap(Confirm);
        StepUntil(() => _spent == 1);
    }

    /// <summary>
    /// With the question switched off, the price seen at the tap still binds: 100 seen against 100
    /// is paid, 99 seen against 100 is asked about.
    /// </summary>
    [Theory]
    [InlineData(100, 1)]
    [InlineData(99, 0)]
    public void Who_wants_no_questions_is_asked_all_the_same_if_he_has_tapped_a_lower_price(int seen, int spent)
    {
        PersonalSettings.SwitchOff(EnumClientSettingType.GemUseConfirm);
        GemSpending.Ask(() => _price, () => _spent++, seen);
        Driver.Pause(1);

        Assert.Equal((spent, spent == 0), (_spent, LoosePath.Find(Confirm) != null));
    }

    /// <summary>
    /// Order 1 gets no answer, so the payment waits until the reply is fed in by hand. The price is
    /// compared again at that moment, whether order 1 holds the same lock or another one.
    /// </summary>
    [Theory]
    [InlineData(100, false, false)]
    [InlineData(101, false, true)]
    [InlineData(101, true, true)]
    public void A_payment_that_has_waited_for_its_turn_is_asked_about_if_it_has_become_dearer(int later, bool isElsewhere, bool isAsked)
    {
        PersonalSettings.SwitchOff(EnumClientSettingType.GemUseConfirm);
        LocalServer.Faults.IgnoreNext<MsgCL2GSPushMessageNoticeSetRequest>();
        Order(isElsewhere ? new RequestLock() : _lock, 1, () => { });

        GemSpending.Ask(() => _price, () => Order(_lock, 2, () => _spent++));
        _price = later;
        Receive(new MsgGS2CLPushMessageNoticeSetReply());
        Driver.Pause(1);

        Assert.Equal((isAsked ? 0 : 1, isAsked), (_spent, LoosePath.Find(Confirm) != null));
    }

    [Fact]
    public void A_second_tap_on_what_waits_for_another_window_pays_nothing()
    {
        PersonalSettings.SwitchOff(EnumClientSettingType.GemUseConfirm);
        LocalServer.Faults.IgnoreNext<MsgCL2GSPushMessageNoticeSetRequest>();
        Order(new RequestLock(), 1, () => { });
        for (var tap = 0; tap < 2; tap++)
        {
            // Both taps carry the order name "goods", so the second adds nothing while the first
            // still waits.
            _lock.InTurn(() => GemSpending.Ask(() => _price, () => Order(_lock, 2, () => _spent++)), order: "goods");
            Driver.Pause(1);
        }

        Receive(new MsgGS2CLPushMessageNoticeSetReply());
        StepUntil(() => !_lock.IsHeld);

        Assert.Equal(1, _spent);
    }

    [Fact]
    public void A_payment_that_waits_for_another_window_outlives_its_own()
    {
        var replies = Listen(nameof(MsgGS2CLPushMessageNoticeSetReply));
        LocalServer.Faults.IgnoreNext<MsgCL2GSPushMessageNoticeSetRequest>();
        Order(new RequestLock(), 1, () => { });
        GemSpending.Ask(() => _price, () => Order(_lock, 2, () => { }));
        Driver.Tap(Confirm);

        // Forgetting and leaving the payment's own lock must not cancel it. Of the two replies
        // awaited below, one is fed in by hand and the other answers the payment.
        _lock.Forget();
        _lock.Leave();
        Receive(new MsgGS2CLPushMessageNoticeSetReply());

        StepUntil(() => replies.Count == 2);
    }

    [Fact]
    public void A_payment_that_waits_for_a_lost_reply_is_not_made_and_the_player_is_told()
    {
        LocalServer.Faults.DropOnNext<MsgCL2GSPushMessageNoticeSetRequest>();
        Order(new RequestLock(), 1, () => { });
        PersonalSettings.SwitchOff(EnumClientSettingType.GemUseConfirm);
        GemSpending.Ask(() => _price, () => Order(_lock, 2, () => _spent++));

        Driver.Expect("pl_tip", "has not been carried out");
        Assert.Equal((0, false), (_spent, _lock.IsHeld));
    }

    /// <summary>
    /// The request costs no gems itself; done runs on the reply, so a payment counts when it is
    /// answered, not when it is sent.
    /// </summary>
    private static void Order(RequestLock requests, ulong thing, Action done) => requests.Send<MsgGS2CLPushMessageNoticeSetReply>(
        new MsgCL2GSPushMessageNoticeSetRequest { SwitchGroup = thing }, _ => done());
}
