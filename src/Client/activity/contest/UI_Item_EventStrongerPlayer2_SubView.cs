/*
 * Runs one page in two forms, which IsOver chooses by the row's activity type. While the contest
 * runs, Refresh works out the stage from the server's time, lights the signs, places the bubble,
 * lists the tasks and asks for the stage's board, whose reply ShowOwnRank writes. Afterwards
 * ShowResult asks for the ranks of the stages, and ShowStageRanks fills them in. BindEvent ties
 * the replies to these methods, and m_stageDefine carries the stage from ReadStageData to the
 * bubble and the help.
 */
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>The contest for the strongest lord: the running stage with its tasks, and afterwards the player's results.</summary>
public partial class UI_Item_EventStrongerPlayer2_SubView
{
    private const int StageText = 762199, RankText = 762200, ScoreText = 762201, OverText = 762210, ResultText = 762209;
    private const int ContestBoards = 2, OverallTab = 1, StageTab = 2;
    private const int MostShown = 1000, ShownAbove = 999;
    private const float HelpOffset = 24;

    private ActivityStageDefine? m_stageDefine;
    private bool m_hasStageRanks;

    /// <summary>
    /// The results depend on a reply of their own, so this form counts as answered only when
    /// ShowStageRanks has run.
    /// </summary>
    public override bool IsAnswered => IsOver ? m_hasStageRanks : base.IsAnswered;

    private bool IsOver => Row.activityType == (int)ActivityType.KActivityTypeShow;

    /// <summary>The one whose stages and rankings are shown.</summary>
    private ActivityDefine Contest => Data.Get<ActivityDefine>(Events.GetPreActivityId(Row.id));

    private UI_Item_EventStrongerPlayerCK_SubView[] Stages =>
        field ??= [m_ck_day1, m_ck_day2, m_ck_day3, m_ck_day4, m_ck_day5, m_ck_day6];

    private LanguageText[] StageRanks => field ??=
    [
        m_lbl_stageRank1_LanguageText, m_lbl_stageRank2_LanguageText, m_lbl_stageRank3_LanguageText, m_lbl_stageRank4_LanguageText,
        m_lbl_stageRank5_LanguageText, m_lbl_stageRank6_LanguageText, m_lbl_stageRank7_LanguageText,
    ];

    private LanguageText[] StageNames => field ??=
    [
        m_lbl_stageName1_LanguageText, m_lbl_stageName2_LanguageText, m_lbl_stageName3_LanguageText, m_lbl_stageName4_LanguageText,
        m_lbl_stageName5_LanguageText, m_lbl_stageName6_LanguageText,
    ];

    protected override void BindEvent()
    {
        HearProgress();
        // Replies for other boards are passed over, as the two labels show the current stage only.
        HearBoards(board => !IsOver && board == Events.curStageId_StrongPlayer, ShowOwnRank);
        Hear<MsgCL2GSQueryCommandRanksRequestReply>(ShowStageRanks, nameof(MsgCL2GSQueryCommandRanksRequestReply));
    }

    protected override void Draw()
    {
        ShowNames(m_lbl_title_LanguageText, m_lbl_tagline_LanguageText);
        ShowPeriod(m_lbl_lifeDay_LanguageText);
        m_UI_Item_ActivitySkeletonImg.DrawActivitySpineOrImg(Row.id);
        m_UI_Item_EventHero.Show(Row);
        OfferRules(m_btn_info_GameButton);
        m_btn_question_GameButton.OnClick(ExplainStage);
        m_btn_question_GameButton.SetVisible(!IsOver);
        m_UI_Activity_RankPart.ShowPreview(Row);
        m_UI_Activity_RankPart.m_UI_Activity_RankPart_GameButton.OnClick(() => UI.s_activityRankPop.Show(new EventRankPopViewData
        {
            activityId = Contest.id, sourceType = ContestBoards, ckType = IsOver ? OverallTab : StageTab,
        }));

        m_pl_result.SetVisible(IsOver);
        m_pl_rank.SetVisible(!IsOver);
        m_pl_pos.SetVisible(!IsOver);
        m_sv_list_ListView.SetVisible(!IsOver);
        if (IsOver)
            ShowResult();
        else
            CountDown(m_lbl_lifeTime_LanguageText, Time.TimeEnd);
    }

    protected override void Refresh()
    {
        var (stage, end) = ReadStageData();
        // The number counts from 1 and the index from 0, so stage 3 lights the first three signs.
        Stages.Fill(Contest.subactivity.Count, (toggle, index) => toggle.SetActive(index + 1, IsOver || stage > index));
        if (IsOver || Schedule is not { } schedule)
            return;

        ShowStage(stage, end);
        ShowTasks(m_sv_list_ListView, schedule, isExpire: false);
        AskForBoard((uint)Events.curStageId_StrongPlayer);
    }

    private static string RankOf(uint rank) => rank switch
    {
        0 => RankLooks.Dash,
        > MostShown => $"{ShownAbove}+",
        _ => $"{rank}",
    };

    /// <summary>The running stage's number and the time at which the next begins. Outside all stages the first is shown.</summary>
    private (int Number, long End) ReadStageData()
    {
        // The ends are summed up from the event's begin. With stages of 1 and 2 days and 100000
        // seconds gone, the first end, at 86400, is past and the second, at 259200, is not, so the
        // result is stage 2 with that end. When no stage is left, m_stageDefine keeps its former
        // value.
        var end = Time.TimeBegin;
        foreach (var (index, id) in Row.subactivity.Index())
        {
            var stage = Data.Get<ActivityStageDefine>(id);
            end += stage.duration * TimeSpan.SecondsPerDay;
            if (ServerNow >= end)
                continue;

            m_stageDefine = stage;
            return (index + 1, end);
        }

        return (1, end);
    }

    /// <summary>In a bubble under the stage's sign. The bubble keeps inside the strip, and its arrow goes on pointing at the sign.</summary>
    private void ShowStage(int stage, long end)
    {
        var name = m_stageDefine is { } row ? Text(row.desc) : "";
        m_lbl_time_LanguageText.CountDownTo(end, null, left => Text(StageText, stage, name, ClientUtils.FormatCountDown((int)left)));

        var (strip, bubble) = (m_pl_pos, m_pl_offset);
        var width = strip.Width / Contest.subactivity.Count;
        // The sign is measured from the strip's left edge, the bubble from the strip's middle.
        // With a strip of 600, six stages and a bubble of 200, stage 1 has its sign at 50. The
        // bubble is held at 100, so its X is 100 − 300 = −200, and the arrow's X is 50 − 100 =
        // −50. In Arabic the signs run from the right, which puts stage 1 at 550.
        var sign = width * (LanguageUtils.IsArabic() ? Contest.subactivity.Count - stage + 0.5f : stage - 0.5f);
        // Math.Clamp throws if its lower bound exceeds the upper one, so the bubble must not be
        // wider than the strip.
        var place = Math.Clamp(sign, bubble.Width / 2, strip.Width - (bubble.Width / 2));
        bubble.AnchoredPosition = bubble.AnchoredPosition with { X = place - (strip.Width / 2) };
        var arrow = m_img_arrowSideTop_PolygonImage.Object.Rect()!;
        arrow.AnchoredPosition = arrow.AnchoredPosition with { X = sign - place };
    }

    private void ShowOwnRank(MsgGS2CLRankQueryRankBoardReply board)
    {
        m_lbl_myRank_LanguageText.Set(RankText, board.SelfRank == 0 ? RankLooks.Dash : $"{board.SelfRank}");
        m_lbl_myScore_LanguageText.Set(ScoreText, ClientUtils.FormatComma((long)board.SelfScore));
    }

    private void ExplainStage()
    {
        // There is nothing to explain until ReadStageData has found a stage.
        if (m_stageDefine is { } stage)
        {
            HelpTip.CreateTip(Text(stage.tips), m_btn_question_GameButton.Object).SetStyle(HelpTipData.Style.arrowUp)
                .SetOffset(HelpOffset).Show();
        }
    }

    private void ShowResult()
    {
        m_lbl_lifeTime_LanguageText.Set(OverText);
        CountDown(m_lbl_result_LanguageText, Time.TimeEnd, left => Text(ResultText, left));
        m_UI_PlayerHead.LoadPlayerIcon();
        m_lbl_name_LanguageText.text = Proxy<AllianceProxy>().GetName();
        m_lbl_source_LanguageText.text = ClientUtils.FormatComma(Schedule?.Info.score ?? 0);
        foreach (var (label, stage) in StageNames.Zip(Contest.subactivity))
            label.Set(Data.Get<ActivityStageDefine>(stage).desc);
        Send(new MsgCL2GSQueryCommandRanksRequest { ActivityId = (uint)Contest.id });
    }

    /// <summary>The stages in their order, and last the whole contest.</summary>
    private void ShowStageRanks(MsgCL2GSQueryCommandRanksRequestReply reply)
    {
        // Set before the error check, so that IsAnswered turns true for a failed reply as well.
        m_hasStageRanks = true;
        if (!IsOver || reply.ErrorCode != 0)
            return;

        foreach (var (index, label) in StageRanks.Index())
        {
            // The last label is for the whole contest, whose rank follows those of the stages in
            // the reply. With four stages, the first four labels take the first four ranks, the
            // fifth and sixth are hidden, and the seventh takes the fifth rank. A rank missing
            // from the reply becomes 0, which RankOf shows as a dash.
            var isStage = index < Contest.subactivity.Count;
            label.Object.Parent!.SetActive(isStage || index == StageRanks.Length - 1);
            label.text = RankOf(reply.Rank.ElementAtOrDefault(isStage ? index : Contest.subactivity.Count));
        }
    }
}
