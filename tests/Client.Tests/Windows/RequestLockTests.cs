/*
 * Checks that RequestLock lets a request go out once, keeps repeats back while it is under way,
 * and frees itself on a reply, refusal, timeout or lost link. Tests send a harmless push setting
 * through Tap, steer the local server's answer with a fault set beforehand, and step until the
 * lock is no longer held. What the callbacks report gathers in one list, so both their number and
 * their order are checked. Later tests cover windows that close with orders under way, and a
 * successor lock that takes over from the last.
 */
using Protomsg;
using static Tables.EnumCityBuildingType;

namespace Client.Tests;

public sealed class RequestLockTests : PlayerTest
{
    /// <summary>
    /// Not readonly, because one test replaces it with a lock built from this one.
    /// </summary>
    private RequestLock _lock = new();
    /// <summary>
    /// Holds, in order, the error code of each reply heard, "released" when a wait ends, and
    /// "missed" for a reply that came after the window had left.
    /// </summary>
    private readonly List<string> _calls = [];

    [Theory]
    [InlineData("reply", "0", "released")]
    [InlineData("refusal", "101", "released")]
    [InlineData("silence", "released")]
    [InlineData("cut link", "released")]
    public void A_second_tap_sends_nothing_until_the_wait_ends_in_whichever_way(string end, params string[] calls)
    {
        if (end == "refusal")
            LocalServer.Faults.RefuseNext<MsgCL2GSPushMessageNoticeSetRequest>(101);
        else if (end == "silence")
            LocalServer.Faults.IgnoreNext<MsgCL2GSPushMessageNoticeSetRequest>();
        else if (end == "cut link")
            LocalServer.Faults.DropOnNext<MsgCL2GSPushMessageNoticeSetRequest>();
        var start = Time.RealNow;

        // The tuple is evaluated from left to right, so the first tap sends and the second meets a
        // held lock.
        Assert.Equal((true, false), (Tap(), Tap()));
        StepUntil(() => !_lock.IsHeld);

        Assert.Equal(calls, _calls);
        // Only silence may last the full timeout; a reply, a refusal and a cut link must all free
        // the lock sooner.
        Assert.Equal(end == "silence", Time.RealNow - start >= RequestLock.TimeOutSeconds);
        Assert.True(Tap());
    }

    /// <summary>
    /// An action given to InTurn runs after the one before it has been answered. If the link is
    /// lost it is dropped unrun, which is why a single "released" remains.
    /// </summary>
    [Theory]
    [InlineData(false, "0", "released", "0", "released")]
    [InlineData(true, "released")]
    public void A_tap_in_turn_follows_the_reply_and_is_forgotten_with_a_lost_one(bool isLost, params string[] calls)
    {
        if (isLost)
            LocalServer.Faults.DropOnNext<MsgCL2GSPushMessageNoticeSetRequest>();

        _lock.InTurn(() => Tap());
        _lock.InTurn(() => Tap());
        StepUntil(() => !_lock.IsHeld);

        Assert.Equal(calls, _calls);
    }

    /// <summary>
    /// Different orders are both accepted at once and sent one after the other, while a repeat of
    /// either is refused. Unlike an action given to InTurn, a waiting order was already accepted,
    /// so after a lost link it too reports "released".
    /// </summary>
    [Theory]
    [InlineData(false, "0", "released", "0", "released")]
    [InlineData(true, "released", "released")]
    public void What_else_is_ordered_waits_its_turn_and_is_given_up_with_a_lost_link(bool isLost, params string[] calls)
    {
        if (isLost)
            LocalServer.Faults.DropOnNext<MsgCL2GSPushMessageNoticeSetRequest>();

        Assert.Equal((true, true, false, false), (Tap(1), Tap(2), Tap(1), Tap(2)));
        StepUntil(() => !_lock.IsHeld);

        Assert.Equal(calls, _calls);
    }

    [Fact]
    public void A_tap_that_has_waited_for_its_turn_is_not_lost_without_a_word()
    {
        // The fault is set inside the first reply's handler so that it hits the second request,
        // the one that waited, and not the first.
        _lock.InTurn(() => _lock.Send<MsgGS2CLPushMessageNoticeSetReply>(
            new MsgCL2GSPushMessageNoticeSetRequest(), _ => LocalServer.Faults.DropOnNext<MsgCL2GSPushMessageNoticeSetRequest>()));
        _lock.InTurn(() => Tap());

        Driver.Expect("pl_tip", "Connection lost");
    }

    [Fact]
    public void A_question_in_its_turn_keeps_back_only_further_taps_on_the_same()
    {
        // Ignoring the request keeps the first tap under way until the reply is delivered by hand
        // below, so all that follows has to queue.
        LocalServer.Faults.IgnoreNext<MsgCL2GSPushMessageNoticeSetRequest>();
        Tap();
        // The same order name is queued twice but asks once. The tap after it has an order of its
        // own and still gets its turn.
        for (var tap = 0; tap < 2; tap++)
            _lock.InTurn(() => _calls.Add("asked"), order: "dear goods", countsEach: true);
        _lock.InTurn(() => Tap(1));

        Receive(new MsgGS2CLPushMessageNoticeSetReply());
        StepUntil(() => !_lock.IsHeld);

        Assert.Equal(["0", "released", "asked", "0", "released"], _calls);
    }

    [Fact]
    public void An_order_that_fails_leaves_nothing_to_the_next()
    {
        // With nothing under way the action runs inside InTurn, so its exception reaches the
        // caller. The lock must then take orders as if it had never run.
        Assert.Throws<FormatException>(() => _lock.InTurn(() => throw new FormatException(), order: "broken"));

        Assert.Equal((true, true, false), (Tap(1), Tap(2), Tap(1)));
    }

    [Fact]
    public void Payments_whose_turns_come_in_quick_succession_are_no_double_tap()
    {
        LocalServer.Faults.IgnoreNext<MsgCL2GSPushMessageNoticeSetRequest>();
        Tap();
        for (var order = 1ul; order <= 2; order++)
        {
            // The loop variable is shared by the queued actions, which run after the loop when it
            // is already 3; the copy keeps each payment's own number.
            var paid = order;
            // The class name is written out in full because this class has a Tap method of its
            // own. The half second between the orders separates the requests, but their turns
            // follow closely on one another once the reply is in.
            _lock.InTurn(() => Client.Tap.Once(() => Tap(paid)));
            Clock.Run(0.5);
        }

        Receive(new MsgGS2CLPushMessageNoticeSetReply());
        StepUntil(() => !_lock.IsHeld);

        Assert.Equal(["0", "released", "0", "released", "0", "released"], _calls);
    }

    [Fact]
    public void What_the_player_agrees_to_follows_the_reply()
    {
        Tap();

        // A plain second tap would be refused here. One made by answering an alert is accepted and
        // sent after the first reply.
        Alert.CreateAlert("").Answer(() => Assert.True(Tap()));
        StepUntil(() => !_lock.IsHeld);

        Assert.Equal(["0", "released", "0", "released"], _calls);
    }

    [Fact]
    public void A_window_that_has_gone_hears_nothing()
    {
        var replies = Listen(nameof(MsgGS2CLPushMessageNoticeSetReply));
        Tap();

        // Release silences everything, even "released". The raw message is listened for to prove
        // that the reply did arrive, and the clock then runs past the timeout to catch a late
        // call.
        _lock.Release();
        StepUntil(() => replies.Count == 1);
        Clock.Run(RequestLock.TimeOutSeconds + 1);

        Assert.Empty(_calls);
    }

    /// <summary>
    /// After Leave a successful reply is reported as missed, a refused one not at all. The second
    /// order was still waiting and is dropped: no second report comes, even after the timeout.
    /// </summary>
    [Theory]
    [InlineData(0, "missed")]
    [InlineData(101)]
    public void What_an_order_has_brought_is_told_although_its_window_has_gone(int errorCode, params string[] calls)
    {
        var replies = Listen(nameof(MsgGS2CLPushMessageNoticeSetReply));
        if (errorCode != 0)
            LocalServer.Faults.RefuseNext<MsgCL2GSPushMessageNoticeSetRequest>(errorCode);
        Tap(1);
        Tap(2);

        _lock.Leave();
        StepUntil(() => replies.Count == 1);
        Clock.Run(RequestLock.TimeOutSeconds + 1);

        Assert.Equal(calls, _calls);
    }

    /// <summary>
    /// The new lock is built from the one that was left. It does not count as held, yet it refuses
    /// order 1 while that is under way, even from an alert's answer. Order 2 is accepted and waits:
    /// after a reply the old order reports "missed" and order 2 runs, while silence or a cut link
    /// gives order 2 up as well.
    /// </summary>
    [Theory]
    [InlineData("reply", "missed", "0", "released")]
    [InlineData("silence", "released")]
    [InlineData("cut link", "released")]
    public void The_next_window_finds_under_way_what_the_last_has_ordered(string end, params string[] calls)
    {
        if (end == "silence")
            LocalServer.Faults.IgnoreNext<MsgCL2GSPushMessageNoticeSetRequest>();
        else if (end == "cut link")
            LocalServer.Faults.DropOnNext<MsgCL2GSPushMessageNoticeSetRequest>();
        Tap(1);
        _lock.Leave();

        _lock = new RequestLock(_lock);
        Assert.False(_lock.IsHeld);
        Alert.CreateAlert("").Answer(() => Assert.False(Tap(1)));
        Assert.True(Tap(2));
        Assert.True(_lock.IsHeld);
        StepUntil(() => !_lock.IsHeld);

        Assert.Equal(calls, _calls);
        // Once the old request has ended, its order is free again in the new lock.
        Assert.True(Tap(1));
    }

    [Fact]
    public void A_window_that_is_opened_again_for_the_same_shows_what_is_still_under_way()
    {
        const string Blue = "UI_Model_DoubleLineButton_Blue", Yellow = "UI_Model_DoubleLineButton_Yellow";
        Gm("townhall 3", "build 2 2 2", "give food 99999", "give wood 99999", "give stone 9999", "give gems 9999");
        var farms = Proxy<CityBuildingProxy>().GetAllBuildingInfoByType(Farm).ConvertAll(building => building.buildingIndex);
        UI.s_buildingUpdate.Show(farms[0]);
        // Without an answer the upgrade stays under way, so the waiting sign has to survive
        // closing and reopening the window.
        LocalServer.Faults.IgnoreNext<MsgCL2GSCityUpgradeBuidlingRequest>();
        Driver.Tap(Blue);
        Assert.False(CanPress(Yellow));

        OpenAgain(farms[0]);
        Driver.WaitFor($"{Blue}/UI_Common_Waiting");
        Assert.False(CanPress(Yellow));

        // The other farm has nothing under way, so its window must show no sign and leave its
        // buttons free.
        OpenAgain(farms[1]);
        Driver.Pause(1);
        Assert.Null(LoosePath.Find("UI_Common_Waiting"));
        Assert.True(CanPress(Yellow));

        OpenAgain(farms[0]);
        Driver.WaitFor($"{Blue}/UI_Common_Waiting");
        // The wait began with the tap and not with reopening, so a full timeout from here is more
        // than enough to end it.
        Driver.Pause(RequestLock.TimeOutSeconds);
        Assert.Null(LoosePath.Find("UI_Common_Waiting"));
        Assert.True(CanPress(Yellow));

        void OpenAgain(long building)
        {
            PressBack();
            StepUntil(() => !UI.s_buildingUpdate.IsOpen);
            UI.s_buildingUpdate.Show(building);
            Driver.WaitFor(Blue);
        }

        // A button without a canvas group counts as free; with one, it must be both interactable
        // and open to raycasts.
        static bool CanPress(string button) =>
            LoosePath.Find(button)!.Get<Engine.UI.CanvasGroup>() is null or { Interactable: true, BlocksRaycasts: true };
    }

    /// <summary>
    /// The order number travels in the request and is all that tells two taps apart: equal numbers
    /// are a repeat, different ones are separate orders. Returns whether the lock accepted the
    /// request.
    /// </summary>
    private bool Tap(ulong order = 0) => _lock.Send<MsgGS2CLPushMessageNoticeSetReply>(
        new MsgCL2GSPushMessageNoticeSetRequest { SwitchGroup = order }, reply => _calls.Add($"{reply.ErrorCode}"),
        released: () => _calls.Add("released"), missed: _ => _calls.Add("missed"));
}
