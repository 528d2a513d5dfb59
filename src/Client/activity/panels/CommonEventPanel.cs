namespace Client;

/// <summary>A panel that shows an event as a list of rows in the common frame.</summary>
public abstract class CommonEventPanel : UI_SubView, IEventPanel
{
    protected static ActivityProxy Events => Proxy<ActivityProxy>();

    protected abstract UI_Model_EventType_SubView Frame { get; }

    protected ActivityItemData MenuData { get; private set; } = null!;

    protected ActivityDefine Row => MenuData.Define!;

    /// <summary>Only its results are shown now: nothing can be claimed.</summary>
    protected virtual bool IsExpire => false;

    /// <summary>Null until the server has told of the event.</summary>
    protected ActivityScheduleData? Schedule => Events.GetActivitySchedule(Row.id);

    /// <summary>What the event offers, with the player's progress. Results are those of the event before.</summary>
    protected ActivityScheduleData? Progress => Schedule?.GetScheduleData() ?? Events.GetActivitySchedule(Row.prepositionID);

    public void Init(ActivityItemData menuData)
    {
        MenuData = menuData;
        Frame.Refresh(menuData, IsExpire);
        ShowParts();
        RefreshList();
    }

    public void Return(ActivityItemData menuData)
    {
        MenuData = menuData;
        RefreshList();
    }

    public void RefreshSchedule() => RefreshList();

    protected override void BindEvent() => Hear(RefreshList, CmdConstant.UpdateActivityReddot, CmdConstant.ReceiveBehaviorReward);

    protected virtual void ShowParts()
    {
    }

    protected abstract void RefreshList();

    /// <summary>The tasks, what can be claimed first.</summary>
    protected void RefreshTasks()
    {
        if (Progress is not { } progress)
            return;

        var tasks = progress.GetBehaviorList().OrderByDescending(progress.GetReceiveStatus).ThenBy(task => task.Id).ToList();
        Frame.m_sv_list_ListView.Fill(tasks.Count, new ListView.FuncTab
        {
            GetItemPrefabName = _ => UI_Item_EventType2Item_SubView.VIEW_NAME,
            ItemEnter = item => item.go!.ViewAs<UI_Item_EventType2Item_SubView>().Refresh2(tasks[item.index].Id, progress, IsExpire),
        });
    }

    protected void Hear(Action refresh, params string[] notifications) => SubViewManager.Instance.AddListener(notifications, gameObject, _ =>
    {
        if (MenuData != null)
            refresh();
    });
}

/// <summary>An event's tasks, afresh every day or until its end.</summary>
public partial class UI_Item_EventTypeCom2_SubView
{
    private const int ResetText = 762021;

    protected override UI_Model_EventType_SubView Frame => m_UI_Model_EventType;

    protected override void ShowParts()
    {
        if (Row is { activityType: (int)Protomsg.ActivityType.KActivityTypeDayReset })
            Frame.ShowSubPart<UI_Activity_RestPart_SubView>(RS.UI_Activity_RestPart, part => part.m_lbl_reset_LanguageText.Set(ResetText));
    }

    protected override void RefreshList() => RefreshTasks();
}
