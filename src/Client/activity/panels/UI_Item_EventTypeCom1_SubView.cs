/*
 * Lists an event's exchanges and sends a request for each one the player taps. Refresh fills the
 * rows and hands each a tap handler, which goes through Order into the claims queue that Events
 * keeps, and from there to Exchange. BindEvent has Refresh run again when exchanges or items
 * change, so the order of the rows follows what the player can make now.
 */
using Protomsg;

namespace Client;

/// <summary>An event's exchanges, what can be made first.</summary>
public partial class UI_Item_EventTypeCom1_SubView
{
    private const int RemindersOn = 0, RemindersOff = 2;

    protected override UI_Model_EventType_SubView Frame => m_UI_Model_EventType;

    protected override void BindEvent() => Hear(Refresh, CmdConstant.ActivityExchangeRefresh, CmdConstant.ItemInfoChange);

    protected override void ShowParts() =>
        Frame.ShowSubPart<UI_Activity_ExchangePart_SubView>(RS.UI_Activity_ExchangePart, part =>
        {
            var toggle = part.m_UI_Activity_ExchangePart_GameToggle;
            // The stored choice is set before the listener is added and without notice, so showing
            // the part does not write the status back.
            toggle.SetIsOnWithoutNotify(Events.IsExchangeRemind());
            toggle.ValueChanged.AddListener(isOn => Events.SetExchangeRemindStatus(isOn ? RemindersOn : RemindersOff, true));
        });

    protected override void Refresh()
    {
        if (Schedule is not { } schedule)
            return;

        // Descending order puts true before false, so exchanges that can be made lead; within each
        // half the Id keeps the order steady.
        var offers = schedule.GetBehaviorList().OrderByDescending(schedule.CanExchange).ThenBy(offer => offer.Id).ToList();
        Frame.m_sv_list_ListView.FillSteadily<UI_Item_EventType1Item_SubView, ActivityBehaviorData>(
            offers, offer => (offer.Id, null),
            (row, offer) => row.Refresh(offer, schedule, () => Tap.Once(() => Order(schedule, offer, row))));
    }

    /// <summary>Each tap is one more exchange, unless the panel before this one is still making it.</summary>
    private void Order(ActivityScheduleData schedule, ActivityBehaviorData offer, UI_Item_EventType1Item_SubView row)
    {
        if (!Events.Claims.ShowLeft(offer.Id))
        {
            // The test is passed as a function, so it is judged on the schedule's state when it is
            // asked, not on that of the tap.
            Events.Claims.InTurn(() => Exchange(schedule.ActivityId, offer.Id, row), isWanted: () => schedule.CanExchange(offer),
                order: offer.Id, countsEach: true);
        }
    }

    private void Exchange(long activityId, int offerId, UI_Item_EventType1Item_SubView row)
    {
        var request = new MsgCL2GSActivityExchangeRequest { ActivityId = (uint)activityId, ExchangeId = (uint)offerId };
        Events.Claims.Send<MsgCL2GSActivityExchangeReply>(request, reply =>
        {
            // A reply that fails or names another exchange shows no goods.
            if (reply.ErrorCode == 0 && reply.ExchangeId == offerId)
                RewardNews.Celebrate(row.m_btn_exchange.m_root_RectTransform, reply.Awards);
        });
    }
}
