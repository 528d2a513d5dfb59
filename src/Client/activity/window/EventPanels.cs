/*
 * Maps the activity type in an event's table row to the prefab that shows it and to the function
 * that finds the panel on an instance of that prefab. Several types can share one panel. The arm
 * for the tribe king is a range over the numeric values of the enum, so a type whose number lies
 * between its ends gets that panel too, unless an earlier arm names it.
 */
using Protomsg;
using static Protomsg.ActivityType;

namespace Client;

/// <summary>Which panel an event of each type has.</summary>
internal static class EventPanels
{
    // A type that tables may use and the protocol has no name for.
    private const ActivityType PlainTasks = (ActivityType)400;

    /// <summary>Null for a type without a panel: only the event's picture is shown.</summary>
    public static (string Template, Func<SceneObject, IEventPanel> Bind)? Of(ActivityDefine row) => (ActivityType)row.activityType switch
    {
        KActivityTypeExchange => Panel<UI_Item_EventTypeCom1_SubView>(UI_Item_EventTypeCom1_SubView.VIEW_NAME),
        PlainTasks or KActivityTypeDayReset => Panel<UI_Item_EventTypeCom2_SubView>(UI_Item_EventTypeCom2_SubView.VIEW_NAME),
        KActivityTypeTargetRank or KActivityTypeTargetRankShow or KActivityTypeDrop or KActivityTypeDropRank or KActivityTypeDropRankShow =>
            Panel<UI_Item_EventTypeCom3_SubView>(UI_Item_EventTypeCom3_SubView.VIEW_NAME),
        KActivityTypeServerOpen => Panel<UI_Item_EventTypeStartServer_SubView>(UI_Item_EventTypeStartServer_SubView.VIEW_NAME),
        KActivityTypeAdvanceNotice => Panel<UI_Item_EventStrongerPlayer1_SubView>(UI_Item_EventStrongerPlayer1_SubView.VIEW_NAME),
        KActivityTypeMegMain or KActivityTypeShow =>
            Panel<UI_Item_EventStrongerPlayer2_SubView>(UI_Item_EventStrongerPlayer2_SubView.VIEW_NAME),
        >= KActivityTypeFightHorn and <= KActivityTypeTribeKingShow =>
            Panel<UI_Item_EventTribeKing_SubView>(UI_Item_EventTribeKing_SubView.VIEW_NAME),
        KActivityTypeLuoha => Panel<UI_Item_EventNarmer_SubView>(UI_Item_EventNarmer_SubView.VIEW_NAME),
        KActivityTypePlayerCreate => Panel<UI_Item_EventTypeHell_SubView>(UI_Item_EventTypeHell_SubView.VIEW_NAME),
        KActivityTypePlayerCommunity => Panel<UI_Item_EventStrongerPlayer4_SubView>(UI_Item_EventStrongerPlayer4_SubView.VIEW_NAME),
        _ => null,
    };

    /// <summary>
    /// Nothing is loaded here: ViewAs runs only when the caller hands Bind an instance of the
    /// template. The compiler checks that TView is a panel but not that the template belongs to it,
    /// so each arm has to pass the VIEW_NAME of the same view.
    /// </summary>
    private static (string, Func<SceneObject, IEventPanel>) Panel<TView>(string template) where TView : class, IEventPanel =>
        (template, go => go.ViewAs<TView>());
}
