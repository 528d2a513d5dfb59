/*
 * Fills one list in either of two ways: with tasks through RefreshTasks when the event's kind is
 * Tasks, else with a row for each behavior of its schedule. Unless the event is of the drop type,
 * ShowParts also loads a ranking part into the frame, whose button opens the ranking window.
 */
using static Protomsg.ActivityType;

namespace Client;

/// <summary>An event with a ranking and tasks, or one that tells where its goods are found.</summary>
public partial class UI_Item_EventTypeCom3_SubView
{
    protected override UI_Model_EventType_SubView Frame => m_UI_Model_EventType;

    protected override bool IsExpire => Type is KActivityTypeTargetRankShow or KActivityTypeDropRankShow;

    private Protomsg.ActivityType Type => (Protomsg.ActivityType)Row.activityType;

    protected override void ShowParts()
    {
        if (Type != KActivityTypeDrop)
            Frame.ShowSubPart<UI_Activity_RankPart_SubView>(RS.UI_Activity_RankPart, LoadRankPartComplete);
    }

    protected override void Refresh()
    {
        if (EventTypes.Of(Row).Kind == ActivityKind.Tasks)
        {
            RefreshTasks();
            return;
        }

        // Without progress the list is filled with no rows, which also clears what stood there.
        var tips = Progress?.GetBehaviorList() ?? [];
        Frame.m_sv_list_ListView.Fill(tips.Count, new ListView.FuncTab
        {
            GetItemPrefabName = _ => UI_Item_EventType3Item_SubView.VIEW_NAME,
            ItemEnter = item => item.go!.ViewAs<UI_Item_EventType3Item_SubView>().Refresh(tips[item.index].Id),
        });
    }

    private void LoadRankPartComplete(UI_Activity_RankPart_SubView part)
    {
        part.ShowPreview(Row);
        // The event's id is looked up at the tap, and without progress the row's own id serves.
        part.m_UI_Activity_RankPart_GameButton.OnClick(() =>
            UI.s_activityRankPop.Show(new EventRankPopViewData { activityId = Progress?.PreActivityId ?? Row.id, sourceType = 1 }));
    }
}
