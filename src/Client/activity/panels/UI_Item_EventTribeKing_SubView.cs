/*
 * Shows the score, ranks and goal chests of a player's or an alliance's event, while it runs or
 * when its results are out. Refresh reads and sorts the chests, draws them, and asks for the
 * ranking boards; OnNewRankData collects the replies and draws scores and ranks once the needed
 * boards are in. For results, Scored is the preceding event, and boards, alliance tasks and claims
 * go by its id, while names and times come from the panel's own row. RefreshBox is the one place
 * where chests and progress bar are drawn.
 */
using Engine.UI;
using Protomsg;
using static Protomsg.ActivityType;

namespace Client;

/// <summary>The score of a player or an alliance, with a chest at each of four goals. A player opens his own; an alliance's come by mail.</summary>
public partial class UI_Item_EventTribeKing_SubView
{
    private const int OverText = 762136, OwnScoreText = 762246, OwnRankText = 762247, AllianceScoreText = 124036, AllianceRankText = 762248;
    private const int PeriodText = 762020, PointsText = 762223;
    private const int TribesBoards = 3, AllianceBoards = 4, FirstTab = 1, SecondTab = 2;
    private const int TasksPerGroup = 100;

    private readonly Dictionary<uint, MsgGS2CLRankQueryRankBoardReply> m_rankDatas = [];
    private List<ActivityBehaviorData> m_behaviorList = [];
    /// <summary>
    /// Null until the alliance's board has come. It outlives a Refresh, so the chests stay drawn
    /// while new boards are awaited.
    /// </summary>
    private long? m_allianceScore;

    private bool IsAlliance => (ActivityType)Row.activityType is KActivityTypeTribeKing or KActivityTypeTribeKingShow;

    /// <summary>An alliance's comes only with its ranking. Before that no chest can be called closed.</summary>
    private long? Score => IsAlliance ? m_allianceScore : Schedule?.Info.score ?? 0;

    private bool IsOver => (ActivityType)Row.activityType is KActivityTypeFightHornShow or KActivityTypeTribeKingShow;

    /// <summary>The event that is or was scored.</summary>
    private ActivityDefine Scored => Data.Get<ActivityDefine>(Events.GetPreActivityId(Row.id));

    private uint AllianceBoard => (uint)Events.GetAllianceRankId(Scored.id);

    private uint[] Boards => IsAlliance ? [AllianceBoard] : [(uint)Scored.id, AllianceBoard];

    private UI_Item_EventTribeKingBox_SubView[] Boxes => field ??=
        [m_UI_Item_EventTribeKingBox1, m_UI_Item_EventTribeKingBox2, m_UI_Item_EventTribeKingBox3, m_UI_Item_EventTribeKingBox4];

    protected override void BindEvent()
    {
        HearProgress();
        // Only boards without an error reach OnNewRankData.
        HearBoards(board => Boards.Contains(board), OnNewRankData);
    }

    protected override void Draw()
    {
        if (ReadBoxes().Count == 0)
            Log.Error($"互动数据为空:{Row.id}");
        ShowNames(m_lbl_title_LanguageText, m_lbl_desc_LanguageText);
        m_UI_Item_ActivitySkeletonImg.DrawActivitySpineOrImg(Row.id);
        OfferRules(m_btn_info_GameButton);
        m_UI_Activity_RankPart.ShowPreview(Row);
        m_UI_Activity_RankPart.m_UI_Activity_RankPart_GameButton.OnClick(() => UI.s_activityRankPop.Show(new EventRankPopViewData
        {
            activityId = Scored.id, sourceType = IsAlliance ? AllianceBoards : TribesBoards,
            ckType = IsAlliance ? 0 : IsOver ? FirstTab : SecondTab, allianceRankId = (int)AllianceBoard,
        }));

        // Results are dated by the days in which they were scored.
        m_lbl_coming_LanguageText.text = EventDateTip.Period(
            PeriodText, IsOver ? new ActivityTime(Scored.id, Time.TimeBegin - Scored.durationTime, Time.TimeBegin) : Time);
        // The label keeps one fixed text, but the countdown still runs and closes the events
        // window at its end.
        if (IsOver)
            CountDown(m_lbl_time_LanguageText, Time.TimeEnd, _ => Text(OverText));
        else
            CountDown(m_lbl_time_LanguageText, Time.TimeEnd);
    }

    protected override void Refresh()
    {
        // After a reconnect the event is listed again before its boxes come.
        if (ReadBoxes() is not { Count: > 0 } boxes)
            return;

        // Way and the row of chests rely on rising goals.
        m_behaviorList = [.. boxes.OrderBy(box => box.Count)];
        RefreshBox();
        // Old replies are dropped, so that a fresh board is not shown beside one from an earlier
        // request.
        m_rankDatas.Clear();
        foreach (var board in Boards)
            AskForBoard(board);
    }

    /// <summary>
    /// A player's chests come with the schedule. An alliance's are found by task id: group 12
    /// covers 1201 to 1299, read up to the first id that has no task.
    /// </summary>
    private List<ActivityBehaviorData> ReadBoxes() => !IsAlliance ? Schedule?.GetBehaviorList() ?? [] : Events.GetChildBehaviorList2(
        Scored.subactivity.SelectMany(group => Enumerable.Range((group * TasksPerGroup) + 1, TasksPerGroup - 1)
            .TakeWhile(id => Events.GetTaskDefine(id) != null)));

    /// <summary>Draws when all boards that were asked for are there.</summary>
    private void OnNewRankData(MsgGS2CLRankQueryRankBoardReply board)
    {
        m_rankDatas[board.RankBoardId] = board;
        // The replies may come in either order. A player's event needs both boards, so whichever
        // comes first is only stored.
        if (!m_rankDatas.TryGetValue(AllianceBoard, out var alliance))
            return;

        if (IsAlliance)
        {
            m_allianceScore = (long)alliance.SelfScore;
            m_UI_Item_EventTribeKingScore1.Show(AllianceScoreText, (long)alliance.SelfScore);
        }
        else if (m_rankDatas.TryGetValue((uint)Scored.id, out var own))
        {
            // The player's score comes from the schedule, as the chests' does; the board gives
            // only the rank.
            m_UI_Item_EventTribeKingScore1.Show(OwnScoreText, Schedule?.Info.score ?? 0);
            m_UI_Item_EventTribeKingScore2.ShowRank(OwnRankText, own.SelfRank);
        }
        else
        {
            return;
        }

        m_UI_Item_EventTribeKingScore2.SetVisible(!IsAlliance);
        m_UI_Item_EventTribeKingScore3.ShowRank(AllianceRankText, alliance.SelfRank);
        RefreshBox();
    }

    private void RefreshBox()
    {
        // Without a score no chest is filled in, and the bar stands at 0.
        Boxes.Fill(Score == null ? 0 : m_behaviorList.Count, (box, index) =>
        {
            var goal = m_behaviorList[index];
            // An alliance's chest counts as opened once its goal is reached and can never be
            // opened by hand.
            box.Show(goal.Count, IsOpened(goal), !IsAlliance && Score >= goal.Count);
            box.m_btn_box_GameButton.OnClick(() => ClickBox(box, goal));
        });
        m_pb_rogressBar_GameSlider.Value = Way(Score ?? 0);
    }

    private bool IsOpened(ActivityBehaviorData goal) => IsAlliance ? Score >= goal.Count : Schedule?.IsReceive(goal.Id) == true;

    /// <summary>The boxes stand at equal distances, whatever their goals.</summary>
    private float Way(long score)
    {
        var reached = m_behaviorList.TakeWhile(goal => score >= goal.Count).Count();
        // This also covers an empty list, which would otherwise be divided by its count of 0.
        if (reached == m_behaviorList.Count)
            return 1;

        var from = reached == 0 ? 0 : m_behaviorList[reached - 1].Count;
        // With goals 100, 300, 600 and 1000, a score of 450 has passed two and is halfway to the
        // third: (2 + 150 / 300) / 4 = 0.625.
        return (reached + ((score - from) / (float)(m_behaviorList[reached].Count - from))) / m_behaviorList.Count;
    }

    private void ClickBox(UI_Item_EventTribeKingBox_SubView box, ActivityBehaviorData goal)
    {
        // Only a player's own chest that is reached and not yet opened is claimed; a tap on any
        // other shows its rewards.
        if (IsAlliance || IsOpened(goal) || Score < goal.Count)
        {
            BoxRewardTip.Show(int.Parse(Data.Get<ActivityTaskDefine>(goal.Id).reward[0]), Text(PointsText, ClientUtils.FormatComma(goal.Count)),
                IsOpened(goal), box.m_btn_box_GameButton.Object);
            return;
        }

        var place = box.m_btn_box_GameButton.Object.Rect()!;
        Events.Claims.Send<MsgCL2GSActivityTaskAwardReply>(
            () => Send(new MsgCL2GSActivityTaskAwardRequest { ActivityId = (uint)Scored.id, TaskId = (uint)goal.Id }),
            reply =>
            {
                if (reply.ErrorCode != 0)
                    return;

                // The panel may be gone when the reply comes; then only the animation is left out,
                // and the rewards are still celebrated.
                if (gameObject.Exists())
                    box.m_UI_Model_AnimationBox.OpenBoxAni(RefreshBox);
                RewardNews.Celebrate(place, reply.Awards);
            });
    }
}
