/*
 * Lists what each band of places in a ranking earns. InitData accepts two kinds of data: a ready
 * list of prizes, shown at once without tabs or description, or an EventTypeRankParam, for which
 * Show looks up the bands in the tables. Both ways end in ShowBands. Where there are tabs,
 * choosing one runs Show again for the same event.
 */
using Engine.UI;

namespace Client;

/// <summary>What each place of a ranking earns. A milestone passes its own list of prizes.</summary>
public sealed class EventTypeRankRewardMediator(SceneObject go) : WindowMediator<EventTypeRankRewardView>(go)
{
    private const int Stages = 2, Trial = 3, Tribes = 4, Alliances = 5;
    private const int FirstTab = 1, SecondTab = 2, BandsPerTrial = 1000;
    private const float RoomOfTabs = 56, RoomOfText = 46;
    private const int StageText = 762204, OverallText = 762205, PersonalText = 762249, AllianceText = 762250;

    protected override void InitData()
    {
        if (view.data is IEnumerable<EvolutionRankRewardDefine> prizes)
        {
            view.m_pl_rankGroup_ToggleGroup.SetVisible(false);
            view.m_lbl_desc_LanguageText.SetVisible(false);
            // Neither the tabs nor the description is shown here, so the list takes the room of
            // both, 56 + 46 = 102.
            GrowList(RoomOfTabs + RoomOfText);
            // The prizes are recast as bands so that ShowBands and its rows serve both kinds of
            // data; rank holds the last place of a band and targetMin the first.
            ShowBands([.. prizes.Select(prize => new ActivityRankDefine
            {
                id = prize.id, rank = prize.rankMax, targetMin = prize.rankMin, rewardid = prize.rewardShow,
            })]);
            return;
        }

        var opened = OpenData<EventTypeRankParam>();
        var row = Data.Get<ActivityDefine>(Proxy<ActivityProxy>().GetPreActivityId(opened.ActivityId));
        var (first, second) = opened.Type == Tribes ? (AllianceText, PersonalText) : (OverallText, StageText);
        view.m_lbl_total_LanguageText.Set(first);
        view.m_lbl_single_LanguageText.Set(second);
        var hasTabs = opened.Type is Stages or Tribes;
        view.m_pl_rankGroup_ToggleGroup.SetVisible(hasTabs);
        GrowList(hasTabs ? 0 : RoomOfTabs);
        view.m_ck_total_GameToggle.OnChosen(() => Show(opened, row, FirstTab));
        view.m_ck_single_GameToggle.OnChosen(() => Show(opened, row, SecondTab));

        // Whatever is not 1 opens the second tab, the default 0 included. Types without tabs are
        // not affected, since RankingOf gives them the same ranking for either tab.
        var tab = opened.RankType == FirstTab ? FirstTab : SecondTab;
        (tab == FirstTab ? view.m_ck_total_GameToggle : view.m_ck_single_GameToggle).SetIsOnWithoutNotify(true);
        // The toggle was set without notice, so the first list has to be shown from here.
        Show(opened, row, tab);
    }

    protected override void BindUIEvent() => view.m_UI_Model_Window_Type4.m_btn_close_GameButton.OnClick(Close);

    /// <summary>
    /// The stage tab takes the ranking of the contest's present stage, or 0 when that stage has no
    /// row, which leaves the description empty and finds only bands with id 0. The overall tab and
    /// the personal tab both fall through to the event's rankid.
    /// </summary>
    private static int RankingOf(EventTypeRankParam opened, ActivityDefine row, int tab) => (opened.Type, tab) switch
    {
        (Stages, SecondTab) => Proxy<ActivityProxy>().GetStageDefine(Proxy<ActivityProxy>().curStageId_StrongPlayer)?.rankid ?? 0,
        (Tribes, FirstTab) or (Alliances, _) => row.allianceleaderboard,
        _ => row.rankid,
    };

    /// <summary>Upwards, over what is not shown.</summary>
    private void GrowList(float by) => view.m_sv_list_ListView.Object.Rect()!.OffsetMax += new Vector2(0, by);

    private void Show(EventTypeRankParam opened, ActivityDefine row, int tab)
    {
        var ranking = RankingOf(opened, row, tab);
        view.m_lbl_desc_LanguageText.text = Data.Find<RankingDefine>(ranking) is { } board ? Text(board.l_desID) : "";
        if (opened.Type != Trial)
        {
            ShowBands([.. Data.All<ActivityRankDefine>().Where(band => band.id == ranking)]);
            return;
        }

        // The bands of a trial have keys of their own, without gaps.
        var first = ((Data.Find<ActivityInfernalDefine>(opened.SubId)?.rewardRank ?? 0) * BandsPerTrial) + 1;
        // With a rewardRank of 2, first is 2001 and the ids looked at are 2001 to 2999. They must
        // be sorted, because TakeWhile compares each with its position: of 2001, 2002 and 2004
        // only the first two are shown.
        var bands = Data.All<ActivityRankDefine>().Where(band => band.id >= first && band.id < first + BandsPerTrial - 1).OrderBy(band => band.id);
        ShowBands([.. bands.TakeWhile((band, index) => band.id == first + index)]);
    }

    private void ShowBands(List<ActivityRankDefine> bands)
    {
        var list = view.m_sv_list_ListView;
        list.Fill(bands.Count, new ListView.FuncTab
        {
            ItemEnter = item =>
            {
                var row = item.go!.ViewAs<UI_Item_EventTypeRankReward_SubView>();
                row.Refresh(bands[item.index]);
                // A row knows its height only after it has been filled, so the list is corrected
                // here, and only when the two differ.
                if (row.GetHeight() != list.GetItemSizeByIndex(item.index))
                    list.UpdateItemSize(item.index, row.GetHeight());
            },
        }, rewind: true);
    }
}
