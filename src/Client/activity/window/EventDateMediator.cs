/*
 * Keeps the menu, the calendar and the event panel in step around one selected index. A click or a
 * switch by id moves the index, refills the list and has RefreshContent load the calendar or the
 * panel. Both loads are given HideOther, which takes away the content shown before. An entry
 * without a Define stands for the calendar.
 */
using Engine.UI;

namespace Client;

/// <summary>The events window: a menu of what is on, and beside it the calendar or the panel of the chosen event.</summary>
public sealed class EventDateMediator(SceneObject go) : WindowMediator<EventDateView>(go)
{
    private readonly EventMenu m_menu = new();
    /// <summary>
    /// The panel and the calendar need the view, so InitData makes them, and nothing may use them
    /// earlier.
    /// </summary>
    private EventPane m_pane = null!;
    private EventCalendar m_calendar = null!;
    private DateTime m_day;
    private int m_selectIndex;

    private static ActivityProxy Events => Proxy<ActivityProxy>();

    private static DateTime Today => ServerTimeModule.Instance.GetCurrServerDateTime().Date;

    /// <summary>
    /// The index must fit the current entries, so each ReadMenuData has to be followed by finding
    /// it again before this is read.
    /// </summary>
    private ActivityItemData Selected => m_menu.Entries[m_selectIndex];

    public override void WinClose() => m_pane.Leave();

    protected override void Listen()
    {
        On(CmdConstant.UpdateActivityReddot, _ => RefreshMenuList());
        On(CmdConstant.ActivitySwitch, SwitchActivityById);
        On(CmdConstant.ActivityScheduleUpdate, ScheduleUpdate);
        On(CmdConstant.UpdateActivityReadReddot, () => m_calendar.RefershCalendarList());

        // The list and the dates are those of one day. Its end is announced up to a second late, when a player may have opened the next.
        On(CmdConstant.SystemDayTimeChange, () =>
        {
            if (m_day != Today)
                Close();
        });
    }

    protected override void InitData()
    {
        view.vb.AwaitPage();
        m_day = Today;
        m_pane = new EventPane(view.m_pl_event_ArabLayoutCompment.Object.Rect()!);
        m_calendar = new EventCalendar(view, SwitchActivityById);
        // The order counts: the index refers to the entries just read, and filling the list
        // already reads Selected through MarkExchangesSeen.
        m_menu.ReadMenuData();
        m_selectIndex = m_menu.GetSelectIndex();
        RefreshMenuList();
        view.m_sv_list_ListView.CentreOn(m_selectIndex);
        RefreshContent();
    }

    private void RefreshMenuList()
    {
        // Comes before the fill so that the rows are drawn from the new state. As it runs at each
        // refill, exchanges that are open when the bag changes are marked as seen again.
        MarkExchangesSeen();
        view.m_sv_list_ListView.Fill(m_menu.Entries.Count, new ListView.FuncTab
        {
            GetItemPrefabName = item => m_menu.Entries[item.index].ShowType switch
            {
                EnumActivityItemShowType.Title => UI_Item_EventDateListLine_SubView.VIEW_NAME,
                EnumActivityItemShowType.Hell => UI_Item_EventDateListItemPb_SubView.VIEW_NAME,
                _ => UI_Item_EventDateListItem_SubView.VIEW_NAME,
            },
            ItemEnter = MenuItemByIndex,
        });
    }

    /// <summary>
    /// The view taken here must match the prefab that RefreshMenuList names for the same ShowType.
    /// Titles get no click handler, so the player cannot select them.
    /// </summary>
    private void MenuItemByIndex(ListView.ListItem item)
    {
        // The click handlers capture this index, so when the entries change, the list must be
        // refilled to bind them anew.
        var (entry, index) = (m_menu.Entries[item.index], item.index);
        switch (entry.ShowType)
        {
            case EnumActivityItemShowType.Title:
                item.go!.ViewAs<UI_Item_EventDateListLine_SubView>().RefreshItem(entry);
                break;
            case EnumActivityItemShowType.Hell:
                var trial = item.go!.ViewAs<UI_Item_EventDateListItemPb_SubView>();
                trial.RefreshItem(entry, index == m_selectIndex);
                trial.m_btn_click_GameButton.OnClick(() => ClickMenuItem(index));
                break;
            default:
                var row = item.go!.ViewAs<UI_Item_EventDateListItem_SubView>();
                row.RefreshItem(entry, index == m_selectIndex);
                row.m_btn_click_GameButton.OnClick(() => ClickMenuItem(index));
                break;
        }
    }

    private void ClickMenuItem(int index)
    {
        // A click on the open entry would only load the same content again.
        if (index == m_selectIndex)
            return;

        // Set before the refill, which compares each row with it to mark the selected one.
        m_selectIndex = index;
        m_menu.SetSelectIndex(Selected);
        RefreshMenuList();
        view.m_sv_list_ListView.ScrollIntoView(index);
        RefreshContent();
    }

    private void RefreshContent()
    {
        if (Selected.Define == null)
            m_calendar.RefershCalendarContent(HideOther);
        else
            m_pane.Show(Selected, HideOther);
    }

    /// <summary>What the player sees stays until what he has chosen is there.</summary>
    private void HideOther()
    {
        view.vb.OnPageShown();
        // Goes by the selection at the moment it runs, not by the one for which the load began.
        if (Selected.Define is not { } row)
        {
            m_pane.Hide();
            return;
        }

        ClientUtils.LoadSprite(view.m_img_bg2_PolygonImage, row.background);
        m_calendar.Hide();
    }

    /// <summary>Exchanges ask for no attention while the player looks at them, nor later until the bag changes.</summary>
    private void MarkExchangesSeen()
    {
        // The calendar's entry has no Define and asks for id 0. The test for ExchangeSeen lets the
        // notification go out once per change, though each refill comes through here.
        if (Events.GetActivitySchedule(Selected.Define?.id ?? 0) is not { ActivityType: ActivityKind.Exchange } schedule
            || schedule.ActivityType2 == ActivityPhase.ExchangeSeen)
            return;

        schedule.ActivityType2 = ActivityPhase.ExchangeSeen;
        // The new phase makes CalExchangeRedpot answer 0, but without this flag GetReddotNum would
        // return its stored number. Both are set before the notification so that listeners count
        // afresh.
        schedule.IsReddotChange = true;
        Notify(CmdConstant.UpdateActivityTotalReddot);
    }

    private void SwitchActivityById(long activityId)
    {
        m_menu.ReadMenuData();
        // A negative answer becomes 0, the first entry. Unlike a click, this does not stop at an
        // unchanged index, because the entries were read anew and the same position may now hold
        // another event.
        m_selectIndex = Math.Max(0, m_menu.FindIndexById(activityId));
        m_menu.SetSelectIndex(Selected);
        RefreshMenuList();
        view.m_sv_list_ListView.CentreOn(m_selectIndex);
        RefreshContent();
    }

    private void ScheduleUpdate(List<long> activityIds)
    {
        RefreshMenuList();
        // The menu is redrawn for any update, the panel only when its own event is among the ids.
        // With the calendar selected there is no row, so nothing more happens.
        if (Selected.Define is { } row && activityIds.Contains(row.id))
            m_pane.RefreshSchedule();
    }
}
