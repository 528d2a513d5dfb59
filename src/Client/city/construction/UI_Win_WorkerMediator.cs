/*
 * Shows what the two build queues are doing and lets the player act on them. InitData keeps the
 * seconds of the job in hand; Refresh asks the worker proxy for both states, explains the second
 * if needed, draws the rows and then the price. A change of the queue leads straight to Refresh,
 * while opening the window or the end of a hire goes through Reconsider, which has the proxy
 * update the queue first. The rows' buttons speed up a job, look for work or hire the second
 * builder.
 */
using Protomsg;
using static Client.BuildQueueState;
using static Client.CityShortcuts;

namespace Client;

/// <summary>The two builders. Opened with the seconds of a job that found none free, it also says why.</summary>
public sealed class UI_Win_WorkerMediator(SceneObject go) : WindowMediator<UI_Win_WorkerView>(go)
{
    private const int BuildersTitle = 180518, ExtendTitle = 180525, BusyTitle = 180530;
    private const int TooShortText = 180527, HireText = 180529, BothBusyText = 180531;
    private const int MainQueue = 1, SecondQueue = 2;

    /// <summary>
    /// Zero when no job is waiting, which also keeps the title plain.
    /// </summary>
    private long m_buildingTime;

    private static WorkerProxy Workers => Proxy<WorkerProxy>();

    /// <summary>Null unless the bag holds one.</summary>
    private static ItemDefine? Contract =>
        Proxy<BagProxy>().GetItemNum(Data.Config.workQueueItem) > 0 ? Data.Find<ItemDefine>(Data.Config.workQueueItem) : null;

    protected override void Listen()
    {
        On(CmdConstant.buildQueueChange, Refresh);
        // Gems and items change only the price, so the rows and their countdowns are left alone.
        On([CmdConstant.UpdateCurrency, CmdConstant.ItemInfoChange], ShowHirePrice);
    }

    /// <summary>
    /// A jump carries its seconds as an int and anything else in data1 counts as 0; other callers
    /// pass a long.
    /// </summary>
    protected override void InitData() => m_buildingTime = view.data is FunctionJumpData jump ? jump.data1 as int? ?? 0 : OpenData(0L);

    protected override void BindUIData() => Reconsider();

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type1.setCloseHandle(Close);
        foreach (var (row, queue) in new[] { (view.m_UI_Item_Worker1, MainQueue), (view.m_UI_Item_Worker2, SecondQueue) })
        {
            // Both rows get the same listeners, since the row's state decides which button can be
            // seen. Each pass of the loop has its own queue variable, so the listener keeps the
            // right number.
            row.m_UI_Model_DoubleLineButton_Blue.OnClick(() => SpeedUp(queue));
            row.m_UI_Model_StandardButton_Blue.OnClick(FindWork);
        }

        // Once he is hired, the button gives way to his work.
        var hire = view.m_UI_Item_Worker2.m_UI_Model_StandardButton_Yellow;
        // The lambda reads the button's visibility when it is asked, not when the listener is
        // bound.
        hire.OnOrder(InTurn(nameof(Hire), Hire, isWanted: () => hire.gameObject.Active));
        OneOf([hire.gameObject]);
    }

    /// <summary>
    /// A queue without an entry gives an empty one, so callers can read its fields without a null
    /// check.
    /// </summary>
    private static BuildWorkInfo WorkOf(int queue) => Proxy<PlayerProxy>().GetBuildQueue().GetValueOrDefault(queue) ?? new();

    private static string Clock(long seconds) => ClientUtils.FormatCountDown(int.CreateSaturating(seconds));

    private static void SpeedUp(int queue)
    {
        // The queue is read at the click, as its job may have changed since the listener was
        // bound. Without a building nothing happens.
        if (City.GetBuildingInfoByindex(WorkOf(queue).BuildingId) is { } building)
            City.AddBuildingUpdateSpeed(building);
    }

    /// <summary>A hire runs out without a word from the server, so the states are worked out again.</summary>
    private void Reconsider()
    {
        // The update comes first, because Refresh draws the states that the proxy then reports.
        Workers.UpdateBuildQueue();
        Refresh();
    }

    private void Refresh()
    {
        var (main, second) = (Workers.GetMainQueueState(), Workers.GetSecendQueueState(m_buildingTime));
        // There is something to explain only if a job waits and the main builder is busy.
        // Otherwise LEISURE1 is passed, which falls to the plain title without a reason.
        Explain(m_buildingTime == 0 || main != NOLEISURE ? LEISURE1 : second);
        ShowBuilder(view.m_UI_Item_Worker1, main, WorkOf(MainQueue));
        ShowBuilder(view.m_UI_Item_Worker2, second, WorkOf(SecondQueue));
        ShowHirePrice();
    }

    private void Explain(BuildQueueState second)
    {
        // Only LEISURE2 uses this: a hire that ends at 5000 has 600 seconds left at 4400.
        var hireLeft = WorkOf(SecondQueue).ExpiredTime - ServerNow;
        var (title, reason) = second switch
        {
            LOCK => (BusyTitle, Text(HireText)),
            LEISURE2 => (ExtendTitle, Text(TooShortText, Clock(hireLeft), Clock(m_buildingTime))),
            NOLEISURE => (BusyTitle, Text(BothBusyText)),
            _ => (BuildersTitle, ""),
        };
        view.m_UI_Model_Window_Type1.setWindowTitle(Text(title));
        view.m_lbl_TextArea_LanguageText.text = reason;
        view.m_lbl_TextArea_LanguageText.SetVisible(reason != "");
    }

    private void ShowBuilder(UI_Item_Worker_SubView row, BuildQueueState state, BuildWorkInfo work)
    {
        switch (state)
        {
            case LOCK:
                row.ShowLocked();
                break;
            case LEISURE2:
                row.ShowTooShort();
                break;
            case LEISURE1:
                row.ShowIdle();
                // ShowIdle has just stopped the countdown, so the hire's is started after it. An
                // expiry of 0 means that there is no hire to count.
                if (work.ExpiredTime != 0)
                    row.CountHireDown(work.ExpiredTime, Reconsider);
                break;
            // A busy builder whose building is not found falls to the default, which logs it and
            // leaves the row as it was.
            case NOLEISURE when City.GetBuldingObjDataByIndex(work.BuildingId) is { } building:
                row.ShowWork(work, building);
                break;
            default:
                Log.Info($"mainQueueInfo buildingIndex:{work.BuildingId} wrong!");
                break;
        }
    }

    private void ShowHirePrice() => view.m_UI_Item_Worker2.ShowHirePrice(Contract, Data.Config.workQueueDenar);

    /// <summary>Back to the job that was in hand; without one, to something that can be built or upgraded.</summary>
    private void FindWork()
    {
        Close();
        // With the upgrade window or the building menu still open, closing this window is enough.
        if (UI.s_buildingUpdate.IsOpen || HUDManager.Instance?.ExistSingleUIInfo(HUDLayer.citymenu) == true)
            return;

        // A type that can be built goes before an upgrade of the lowest building.
        if (City.TryBuildableType(out var type))
            UI.s_buildCity.Show((int)type);
        else if (City.GetBuildingInfominlevel() is { buildingIndex: not 0 } lowest)
            Notify(CmdConstant.ShowBuildingMenuAndMoveCameraToBuilding, lowest);
    }

    private void Hire()
    {
        // The same test as for the price on the button: one contract is used up if the bag holds
        // any, and gems are asked for only without one.
        if (Contract is { } contract)
            Request<MsgGS2CLItemUseReply>(() => Proxy<BagProxy>().UseItem(contract.item_id, 1));
        else
            GemSpending.Ask(() => Data.Config.workQueueDenar, () => Request(new MsgCL2GSCityBuyBuildQueueTimeRequest { Count = 1 }));
    }
}
