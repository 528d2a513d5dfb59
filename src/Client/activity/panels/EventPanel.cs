using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>What the panels of events share: the event, the player's progress in it, and the news that changes either.</summary>
public abstract class EventPanel : UI_SubView, IEventPanel
{
    private const int PeriodText = 762020, EndsText = 762019;

    private readonly HashSet<uint> m_askedBoards = [];

    public virtual bool IsAnswered => m_askedBoards.Count == 0;

    protected static ActivityProxy Events => Proxy<ActivityProxy>();

    protected ActivityItemData MenuData { get; private set; } = null!;

    protected ActivityDefine Row => MenuData.Define!;

    protected ActivityTime Time => MenuData.Data!;

    /// <summary>Null until the server has told of the event.</summary>
    protected ActivityScheduleData? Schedule => Events.GetActivitySchedule(Row.id);

    public void Init(ActivityItemData menuData)
    {
        MenuData = menuData;
        Draw();
        Refresh();
    }

    public void Return(ActivityItemData menuData)
    {
        MenuData = menuData;
        Refresh();
    }

    public void RefreshSchedule() => Refresh();

    /// <summary>Closes the events window when the time is up.</summary>
    protected static void CountDown(Text label, long end, Func<string, string> format) =>
        label.CountDownTo(end, () => UI.s_eventDate.Close(), left => format(ClientUtils.FormatCountDown((int)left)));

    protected static void CountDown(Text label, long end) => CountDown(label, end, left => Text(EndsText, left));

    /// <summary>What stays as it is while the event is shown.</summary>
    protected abstract void Draw();

    /// <summary>What the player's deeds and claims change.</summary>
    protected virtual void Refresh()
    {
    }

    protected void ShowNames(Text name, Text tagline)
    {
        ShowName(name, Row.l_nameID, Row.nameColour);
        ShowName(tagline, Row.l_taglineID, Row.taglineColour);
    }

    protected void ShowPeriod(Text label) => label.text = EventDateTip.Period(PeriodText, Time);

    protected void OfferRules(Button button) => button.OnClick(() => UI.s_activityInfoPop.Show(Text(Row.l_ruleID)));

    protected List<RewardGroupData> PreviewRewards() => RewardsOf(Events.GetRewardGroupId(Row));

    protected static List<RewardGroupData> RewardsOf(int group) => Proxy<RewardGroupProxy>().GetRewardDataByGroup(group) ?? [];

    protected void Hear(Action refresh, params string[] notifications) => Hear<object>(_ => refresh(), notifications);

    /// <summary>Results are those of the event before.</summary>
    protected void HearProgress() => SubViewManager.Instance.AddListener([CmdConstant.UpdateActivityReddot], gameObject, notification =>
    {
        if (MenuData != null && notification.Body is long id && (id == Row.id || id == Row.prepositionID))
            Refresh();
    });

    /// <summary>A body of another type is passed over.</summary>
    protected void Hear<TBody>(Action<TBody> handle, params string[] notifications) where TBody : class =>
        SubViewManager.Instance.AddListener(notifications, gameObject, notification =>
        {
            if (MenuData != null && (notification.Body is TBody || typeof(TBody) == typeof(object)))
                handle((notification.Body as TBody)!);
        });

    protected void AskForBoard(uint id)
    {
        m_askedBoards.Add(id);
        Events.SendChargeIntoEnemyAndAllianceRankRequest((int)id, (int)RankBoardType.KRankBoardTypeActivity);
    }

    /// <summary>
    /// For the boards that the panel asks for whenever it is drawn. That one is refused is news only to whoever has opened the ranking.
    /// </summary>
    protected void HearBoards(Predicate<uint> isOwn, Action<MsgGS2CLRankQueryRankBoardReply> show) => Hear<MsgGS2CLRankQueryRankBoardReply>(
        board =>
        {
            m_askedBoards.Remove(board.RankBoardId);
            if (!isOwn(board.RankBoardId))
                return;

            board.IsHandled = !UI.s_activityRankPop.IsOpen;
            if (board.ErrorCode == 0)
                show(board);
        }, nameof(MsgGS2CLRankQueryRankBoardReply));

    /// <summary>The tasks, what can be claimed first.</summary>
    protected static void ShowTasks(ListView list, ActivityScheduleData progress, bool isExpire)
    {
        var tasks = progress.GetBehaviorList().OrderByDescending(progress.GetReceiveStatus).ThenBy(task => task.Id).ToList();
        list.FillSteadily(tasks, task => (task.Id, null), shown => new()
        {
            GetItemPrefabName = _ => UI_Item_EventType2Item_SubView.VIEW_NAME,
            ItemEnter = item => item.go!.ViewAs<UI_Item_EventType2Item_SubView>().Refresh2(shown[item.index].Id, progress, isExpire),
        });
    }

    private static void ShowName(Text label, int textId, string colour)
    {
        label.Set(textId);
        if (colour.Length > 0)
            label.Color = Color.Parse(colour);
    }
}
