namespace Client;

/// <summary>A panel that shows an event as a list of rows in the common frame.</summary>
public abstract class CommonEventPanel : EventPanel
{
    protected abstract UI_Model_EventType_SubView Frame { get; }

    /// <summary>Only its results are shown now: nothing can be claimed.</summary>
    protected virtual bool IsExpire => false;

    /// <summary>What the event offers, with the player's progress. Results are those of the event before.</summary>
    protected ActivityScheduleData? Progress => Schedule?.GetScheduleData() ?? Events.GetActivitySchedule(Row.prepositionID);

    protected override void Draw()
    {
        Frame.Refresh(MenuData, IsExpire);
        ShowParts();
    }

    protected override void BindEvent() => Hear(Refresh, CmdConstant.UpdateActivityReddot, CmdConstant.ReceiveBehaviorReward);

    protected virtual void ShowParts()
    {
    }

    protected void RefreshTasks()
    {
        if (Progress is { } progress)
            ShowTasks(Frame.m_sv_list_ListView, progress, IsExpire);
    }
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

    protected override void Refresh() => RefreshTasks();
}
