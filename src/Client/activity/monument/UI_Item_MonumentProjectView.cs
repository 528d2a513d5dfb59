/*
 * Fills one row of the monument window from a table row and the server's report on it, which is
 * null for a chapter without one. Show derives the state once from the report and passes it to the
 * parts for rewards, status, share and progress, so that they agree. It runs again on every
 * refresh of the window, so the parts set both what is shown and what is hidden. ShowRewards also
 * records where the goods stand, which FlyRewards needs after a claim.
 */
using Engine.UI;
using Protomsg;
using static Client.UI_Win_MonumentMediator;

namespace Client;

/// <summary>A chapter of the kingdom: not open, running, or over with or without its goal.</summary>
public partial class UI_Item_MonumentProjectView
{
    private const int EndsText = 762019, ProgressText = 730290, NotOpenText = 183012, ReachedText = 183013, OverText = 183014;
    private const int ClaimableText = 183007, ClaimedText = 762150;
    private const int KingdomMissedText = 183008, PlayerMissedText = 183009, AllianceMissedText = 183010;
    private const int FirstCaption = 183001, Captions = 4;

    // The kinds of rewards, as the table numbers them.
    private const int ForKingdom = 1, ForPlayer = 2, ForBestAlliances = 3, ForAlliance = 4;

    private static readonly Color s_receivedColor = Color.Parse("#724f35");

    /// <summary>
    /// Rebuilt whenever the rewards are drawn. A search that finds nothing yields an entry with a
    /// null Place, and the reward then flies from the first cell.
    /// </summary>
    private readonly List<((int, int) Goods, RectTransform Place)> m_cells = [];

    public void Show(EvolutionMilestoneDefine row, MileStonePlayerRewardInfo? info, Action<UI_Item_MonumentProjectView, int> claim)
    {
        var state = GetEventState(info);
        ClientUtils.LoadSprite(m_img_img_PolygonImage, row.backImage);
        m_lbl_title_LanguageText.Set(row.l_nameId);
        m_lbl_tips_LanguageText.text = GoalOf(row);
        ShowRewards(row, isGray: state == EventState.NotOpen);
        ShowStatus(row, info, state);
        // The order doubles as the milestone's id: the window matches reports by it and sends it
        // with the claim.
        m_btn_receiveReward_GameButton.OnClick(() => claim(this, row.order));
        ShowShare(row, info, state);
        ShowProgress(row, info, state);
    }

    /// <summary>Each from the cell that has announced it.</summary>
    public void FlyRewards(List<RewardGroupData> rewards) => UIHelper.FlyRewardEffect(
        [.. rewards.Select(reward => m_cells.Find(cell => cell.Goods == KeyOf(reward)).Place ?? m_UI_Model_Item.m_root_RectTransform)], rewards);

    /// <summary>
    /// Item and currency ids stay apart: item 5 gives (5, 0) and currency 5 gives (0, 5), so they
    /// can't be taken for each other.
    /// </summary>
    private static (int, int) KeyOf(RewardGroupData reward) => (reward.ItemData?.ID ?? 0, reward.CurrencyData?.ID ?? 0);

    private static string GoalOf(EvolutionMilestoneDefine row) => Text(row.l_desc).Fill("p1", $"{row.param1}")
        .Fill("p2", $"{row.param2}").Fill("r1", ClientUtils.FormatComma(row.require));

    private void ShowRewards(EvolutionMilestoneDefine row, bool isGray)
    {
        var goods = Proxy<RewardGroupProxy>().GetRewardDataByGroup(row.rewardShow) ?? [];
        // A kind outside 1 to 4 gets the kingdom's caption. The captions' ids follow one another,
        // so kind 3 gives 183001 + 3 - 1 = 183003.
        var kind = row.getRewardType is >= 1 and <= Captions ? row.getRewardType : ForKingdom;
        m_lbl_awardText_LanguageText.Set(FirstCaption + kind - 1);
        // Emptied before the cells are filled, as the callback below adds to it and the places of
        // an earlier Show would otherwise be found first.
        m_cells.Clear();
        m_UI_Model_Item.Repeat(goods.Count, (cell, index) =>
        {
            m_cells.Add((KeyOf(goods[index]), cell.m_root_RectTransform));
            cell.RefreshByGroup(goods[index], RewardSource.Counted);
            cell.SetGray(isGray);
        });

        (int Text, int Kind, string Icon)[] features =
            [(row.fogOpenDesc1, row.fogOpenFlag1, row.fogOpenImg1), (row.fogOpenDesc2, row.fogOpenFlag2, row.fogOpenImg2)];
        // A feature without an icon gets no cell, so a chapter shows none, one or two.
        features = Array.FindAll(features, feature => feature.Icon.Length > 0);
        m_UI_MonumentItem.Repeat(features.Length, (cell, index) =>
        {
            // After the goods, whose copies come last.
            cell.gameObject.SetAsLastSibling();
            cell.Refresh(features[index].Text, features[index].Kind, features[index].Icon);
            cell.SetGray(isGray);
        });

        m_btn_info_GameButton.SetVisible(row.recordRankReward != 0);
        m_btn_info_GameButton.OnClick(() => UI.s_eventTypeRankReward.Show(
            Data.All<EvolutionRankRewardDefine>().Where(prize => prize.id == row.recordRankReward).ToList()));
    }

    private void ShowStatus(EvolutionMilestoneDefine row, MileStonePlayerRewardInfo? info, EventState state)
    {
        // A missing report fails the pattern, so nothing can be claimed without one.
        var canClaim = state == EventState.Closed && info is { IsComplete: true, IsGetReward: false };
        m_btn_receiveReward_GameButton.SetVisible(canClaim);
        m_img_reddot_PolygonImage.SetVisible(canClaim);
        m_lbl_status_LanguageText.SetVisible(state == EventState.Closed);
        // Chapters for the best alliances share the player's wording, and unknown kinds fall to
        // the kingdom's.
        var missed = row.getRewardType switch
        {
            ForPlayer or ForBestAlliances => PlayerMissedText,
            ForAlliance => AllianceMissedText,
            _ => KingdomMissedText,
        };
        // The claimed case must be tested first: a report can be both complete and claimed, and
        // would otherwise still be announced as claimable. A null report ends in the last case,
        // but the label is hidden then, as the state isn't Closed.
        var (text, color) = info switch
        {
            { IsGetReward: true } => (ClaimedText, s_receivedColor),
            { IsComplete: true } => (ClaimableText, ColorHelper.ColorOf(ColorEnumType.MonumentAwardTip)),
            _ => (missed, ColorHelper.ColorOf(ColorEnumType.Red)),
        };
        m_lbl_status_LanguageText.Set(text);
        m_lbl_status_LanguageText.Color = color;
    }

    private void ShowShare(EvolutionMilestoneDefine row, MileStonePlayerRewardInfo? info, EventState state)
    {
        // The ranking button and the line on the player's share exclude each other.
        var hasRanking = state == EventState.Closed && row.allianceRankDesc != 0;
        m_btn_check01_GameButton.SetVisible(hasRanking);
        m_lbl_desc_LanguageText.SetVisible(!hasRanking);
        // The ranking window matches this array by position and type: the report, then the text id
        // as an int. The report can't be null where the button shows, since GetEventState gives
        // Closed only for a report with an end time.
        m_btn_check01_GameButton.OnClick(() => UI.s_monumentAlliance.Show(new object[] { info!, row.allianceRankDesc }));

        var share = (long)(info?.MyValue ?? 0);
        // The first text serves until the chapter is over, then the share decides. With
        // personRequire 500, a share of 500 picks contributeP1 and 499 picks contributeP2.
        var text = state != EventState.Closed ? row.contributeP0 : share >= row.personRequire ? row.contributeP1 : row.contributeP2;
        m_lbl_desc_LanguageText.Set(text, ClientUtils.FormatComma(share));
    }

    private void ShowProgress(EvolutionMilestoneDefine row, MileStonePlayerRewardInfo? info, EventState state)
    {
        // The best alliances win, so there is no figure to reach: it only tells how one's own stands.
        var isContest = row.getRewardType == ForBestAlliances;
        var isShared = row.gobalFlag == 1;
        // Shared chapters and contests count the report's Value, the others the player's MyValue;
        // without a report it is 0.
        var value = (long)((isShared || isContest ? info?.Value : info?.MyValue) ?? 0);
        // The figure alone settles only a shared chapter. With require 1000 and a value of 1000, a
        // chapter that isn't shared also needs the report to say it is complete.
        var isReached = value >= row.require && (isShared || info is { IsComplete: true });
        var progress = Text(ProgressText, ClientUtils.FormatComma(value), ClientUtils.FormatComma(row.require));

        // A countdown from an earlier Show may still be running, and would overwrite the text set
        // at the end of this method.
        m_lbl_milestone01_LanguageText.StopCountdown();
        // Hidden only for a chapter that is over and reached, where the second label tells the day
        // instead.
        m_lbl_milestone01_LanguageText.SetVisible(state != EventState.Closed || !isReached);
        // A missed chapter still shows its figures if it is for the kingdom or the player; for
        // alliances only the text that it is over remains. While a chapter runs, the bar carries
        // the figures, except in a contest, which has no bar.
        m_lbl_milestone02_LanguageText.SetVisible(state switch
        {
            EventState.Closed => isReached || row.getRewardType is ForKingdom or ForPlayer,
            EventState.Doing => isContest,
            _ => false,
        });
        m_pb_milestoneBar_GameSlider.SetVisible(state == EventState.Doing && !isContest);
        // The cast keeps the fraction: 250 of 1000 gives 0.25, where whole numbers would give 0.
        m_pb_milestoneBar_GameSlider.Value = (float)value / row.require;
        m_lbl_process_LanguageText.text = progress;
        // The running contest comes first, so it shows its standing even when the value has passed
        // require. Of the rest, only a reached chapter gets the date.
        m_lbl_milestone02_LanguageText.text = state == EventState.Doing && isContest
            ? Text(row.allianceRankDesc, ClientUtils.FormatComma(value))
            : !isReached ? progress
            : Text(ReachedText, Dates.Day(ServerTimeModule.Instance.ConvertToUTCTime(info!.EndTime)));
        m_lbl_milestone02_LanguageText.Color =
            ColorHelper.ColorOf(isReached ? ColorEnumType.MonumentCompleteTime : ColorEnumType.MonumentMilestone02);

        m_lbl_milestone01_LanguageText.Color =
            ColorHelper.ColorOf(state == EventState.Closed ? ColorEnumType.MonumentChapterEndTip : ColorEnumType.MonumentMilestone01);
        // Doing implies a report with an end time. At zero the row doesn't change its own state:
        // it asks the server, and the answer redraws the window.
        if (state == EventState.Doing)
        {
            m_lbl_milestone01_LanguageText.CountDownTo(info!.EndTime,
                () => Proxy<PlayerProxy>().SendMonumentInfo(), left => Text(EndsText, ClientUtils.FormatCountDown((int)left)));
        }
        else
        {
            m_lbl_milestone01_LanguageText.Set(state == EventState.NotOpen ? NotOpenText : OverText);
        }
    }
}
