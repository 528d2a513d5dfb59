/*
 * Lists an event's tasks through RefreshTasks, and adds a line about the reset to the frame only
 * when the event's type is the daily reset and its time type is not Forever.
 */
using Protomsg;

namespace Client;

/// <summary>An event's tasks, afresh every day or until its end.</summary>
public partial class UI_Item_EventTypeCom2_SubView
{
    private const int ResetText = 762021;

    protected override UI_Model_EventType_SubView Frame => m_UI_Model_EventType;

    protected override void ShowParts()
    {
        if (Row is { activityType: (int)ActivityType.KActivityTypeDayReset, timeType: not (int)ActivityTimeType.Forever })
            Frame.ShowSubPart<UI_Activity_RestPart_SubView>(RS.UI_Activity_RestPart, part => part.m_lbl_reset_LanguageText.Set(ResetText));
    }

    protected override void Refresh() => RefreshTasks();
}
