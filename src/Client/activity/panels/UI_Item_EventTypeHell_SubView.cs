/*
 * Shows the score of a trial, its sources, its chests and the way to the next one. Draw sets up
 * the names, the countdown and the ranking button, while Refresh reads the schedule and runs again
 * whenever the score or rank changes. Refresh keeps the behavior list and the trial's row in
 * fields, which StatusOf, RefreshSilder and the ranking button read, so it must set them first.
 * End closes the open tips and the event window when the countdown is over.
 */
namespace Client;

/// <summary>A trial of one evening: the ways to score in it, and three chests on the way. No server runs one yet.</summary>
public partial class UI_Item_EventTypeHell_SubView
{
    private const int ScoreText = 762220, MissingText = 762221, RankText = 762222, LeftText = 787003, OverText = 762232;
    private const int TrialBoards = 3, Hurry = 600;

    private List<ActivityBehaviorData> m_behaviorList = [];

    private ActivityInfernalDefine? m_infernalDefine;

    private UI_Item_EventHell_SubView[] Boxes => field ??= [m_UI_Item_EventHell1, m_UI_Item_EventHell2, m_UI_Item_EventHell3];

    private UI_Item_EventBtnSource_SubView[] Sources => field ??= [m_btn_source1, m_btn_source2, m_btn_source3];

    private long Score => Schedule?.Info.score ?? 0;

    protected override void BindEvent() => Hear(Refresh, CmdConstant.ActivityRankOrScoreUpdate);

    protected override void Draw()
    {
        ShowNames(m_lbl_name_LanguageText, m_lbl_title_LanguageText);
        m_lbl_score_LanguageText.Set(ScoreText);
        OfferRules(m_btn_info_GameButton);
        m_lbl_time_LanguageText.CountDownTo(Time.TimeEnd, End, ShowTime);
        m_UI_Activity_RankPart.ShowPreview(Row);
        // The trial's row is read at the tap, so the button passes the one the latest Refresh
        // found, or 0 when there was none.
        m_UI_Activity_RankPart.m_UI_Activity_RankPart_GameButton.OnClick(() => UI.s_eventTypeRankReward.Show(new EventTypeRankParam
        {
            Type = TrialBoards, ActivityId = Row.id, SubId = m_infernalDefine?.ID ?? 0,
        }));
    }

    protected override void Refresh()
    {
        var ids = Schedule?.Info.ids ?? [];
        m_behaviorList = Schedule?.GetBehaviorList() ?? [];
        m_infernalDefine = Data.Find<ActivityInfernalDefine>(m_behaviorList.FirstOrDefault()?.Id ?? 0);
        Sources.Fill(ids.Count, (source, index) => source.Refresh((int)ids[index]));
        m_lbl_score_val_LanguageText.text = ClientUtils.FormatComma(Score);

        // This takes the first stage the score has not reached, which is the nearest only while
        // the list runs from low to high counts. Null means that all are reached, and the label
        // then turns from missing points to the rank.
        var next = m_behaviorList.Find(stage => Score < stage.Count);
        m_lbl_difference_LanguageText.Set(next != null ? MissingText : RankText);
        m_lbl_difference_val_LanguageText.text = next != null ? ClientUtils.FormatComma(next.Count - Score) : $"{Schedule?.Info.rank ?? 0}";
        RefreshSilder(next);
        Boxes.Fill(m_behaviorList.Count, (box, index) => box.Refresh(m_infernalDefine!, index, StatusOf(index)));
    }

    /// <summary>
    /// Boxes count from 0 here but from 1 in IsReceive2. The received state is tested first,
    /// because the score of a received chest is reached as well. Without a schedule the list is
    /// empty and no box asks.
    /// </summary>
    private int StatusOf(int box) => Schedule!.IsReceive2(box + 1) ? UI_Item_EventHell_SubView.Received
        : Score >= m_behaviorList[box].Count ? UI_Item_EventHell_SubView.Claimable : UI_Item_EventHell_SubView.Closed;

    /// <summary>One bar runs with the score, the other from chest to chest.</summary>
    private void RefreshSilder(ActivityBehaviorData? next)
    {
        // At least 1, so an empty list gives two empty bars and no division by zero.
        var count = Math.Max(1, m_behaviorList.Count);
        var reached = next == null ? m_behaviorList.Count : m_behaviorList.IndexOf(next);
        // If the second of three stages runs from 100 to 300 and the score is 200, reached is 1
        // and way is 0.5: one bar stands at 1.5 / 3, the other at 1 / 3. The cast keeps the
        // division from dropping the fraction.
        var way = next == null ? 0 : (Score - next.Condition) / (float)(next.Count - next.Condition);
        m_pb_rogressBar0_GameSlider.Value = (reached + way) / count;
        m_pb_rogressBar_GameSlider.Value = (float)reached / count;
    }

    private string ShowTime(long left)
    {
        m_img_time_PolygonImage.Color = left <= Hurry ? Color.Parse("#e8452f") : Color.Parse("#4fae3a");
        return Text(LeftText, ClientUtils.FormatCountDown((int)left));
    }

    private void End()
    {
        Tip.CreateTip(OverText, Tip.TipStyle.Top).Show();
        foreach (var source in Sources)
            source.CloseTip();
        UI.s_eventDate.Close();
    }
}
