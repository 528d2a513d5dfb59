/*
 * Shows the ranking of one event, with a second tab for contests and for alliances with players.
 * InitData sets the event and tab and calls Ask, which requests what the tab still lacks and
 * starts a short wait. Replies are stored, so a tab whose data has come is not requested again.
 * Show draws once all is there or the wait ends, and later replies draw again. BoardId,
 * ListsAlliances and ListsStages depend on m_data, m_event and m_ckType, so these must be set
 * before Ask or Show.
 */
using Protomsg;

namespace Client;

/// <summary>The ranking of an event: of players, of alliances, or of the stages of a contest.</summary>
public sealed class UI_Pop_EventTypeRankViewMediator(SceneObject go) : WindowMediator<UI_Pop_EventTypeRankViewView>(go)
{
    private const int FirstTab = 1, SecondTab = 2;
    private const int ContestSource = 2, TribesSource = 3, AlliancesSource = 4;
    private const int StageText = 762204, OverallText = 762205, PersonalText = 762249, AllianceText = 762250, AlliancesTitle = 300063;

    /// <summary>So long the player goes on seeing what he has come from.</summary>
    private const double PatienceSeconds = 0.3;

    /// <summary>
    /// Holds replies without error by their board id, so a board that was refused is requested
    /// again the next time Ask needs it.
    /// </summary>
    private readonly Dictionary<uint, MsgGS2CLRankQueryRankBoardReply> m_boards = [];
    /// <summary>
    /// Null until the stages have come, and empty when they came without entries; Ask and
    /// IsComplete rely on the difference.
    /// </summary>
    private List<RankItemData>? m_stageRankDataList;
    private WindowPages m_pages = null!;
    private EventRankPopViewData m_data = null!;
    private ActivityDefine m_event = null!;
    private int m_ckType;
    /// <summary>
    /// Patient from Ask until the next Show, and meanwhile incomplete data is not drawn. Refused
    /// means that an error came since the last Ask, which keeps the waiting sign away.
    /// </summary>
    private bool m_isPatient, m_isRefused;

    private static ActivityProxy Events => Proxy<ActivityProxy>();

    /// <summary>
    /// With alliances only, the tab does not matter; with alliances and players, only the first tab
    /// lists alliances.
    /// </summary>
    private bool ListsAlliances => m_data.sourceType == AlliancesSource || (m_data.sourceType == TribesSource && m_ckType == FirstTab);

    /// <summary>
    /// For a contest any tab value but 1 means the stages, also the 0 of an opener that set none.
    /// </summary>
    private bool ListsStages => m_data.sourceType == ContestSource && m_ckType != FirstTab;

    /// <summary>The board whose ranks are the player's own: with stages, that of the present one.</summary>
    private uint BoardId => (uint)(ListsStages ? Events.curStageId_StrongPlayer
        : ListsAlliances ? Events.GetAllianceRankId(m_event.id) : m_event.id);

    /// <summary>
    /// The stage tab needs two replies: the present stage's board for the player's own line, and
    /// the batch of stages for the list.
    /// </summary>
    private bool IsComplete => m_boards.ContainsKey(BoardId) && (!ListsStages || m_stageRankDataList != null);

    protected override void Listen()
    {
        On<MsgGS2CLRankQueryRankBoardReply>(OnBoard);
        On<MsgCL2GSRankQueryBatchRankBoardReply>(OnStages);
        On<MsgCL2GSQueryCommandRanksRequestReply>(OnOwnStageRanks);
    }

    protected override void InitData()
    {
        view.vb.AwaitPage();
        m_pages = new(view.m_pl_stage_sv.Object, view.m_pl_total_sv.Object);
        view.m_pl_playermes.SetVisible(false);
        m_data = OpenData<EventRankPopViewData>();

        // Results are those of the event before.
        m_event = Data.Get<ActivityDefine>(Events.GetPreActivityId((int)m_data.activityId));
        m_ckType = m_data.ckType;
        var (first, second) = m_data.sourceType == TribesSource ? (AllianceText, PersonalText) : (OverallText, StageText);
        view.m_lbl_total_LanguageText.Set(first);
        view.m_lbl_single_LanguageText.Set(second);

        var hasTabs = m_data.sourceType is ContestSource or TribesSource;
        view.m_pl_ck_ToggleGroup.SetVisible(hasTabs);
        view.m_img_title_PolygonImage.SetVisible(!hasTabs);
        view.m_lbl_title_LanguageText.SetVisible(!hasTabs);
        if (m_data.sourceType == AlliancesSource)
            view.m_lbl_title_LanguageText.Set(AlliancesTitle);
        (m_ckType == FirstTab ? view.m_ck_total_GameToggle : view.m_ck_single_GameToggle).SetIsOnWithoutNotify(true);
        // The player's ranks in the stages are not part of IsComplete; their labels are filled
        // whenever this reply comes.
        if (m_data.sourceType == ContestSource)
            Send(new MsgCL2GSQueryCommandRanksRequest { ActivityId = (uint)m_event.id });
        // The toggle was set without notice, so Choose does not run and the first request has to
        // start here.
        Ask();
    }

    protected override void BindUIEvent()
    {
        view.m_ck_total_GameToggle.OnChosen(() => Choose(FirstTab));
        view.m_ck_single_GameToggle.OnChosen(() => Choose(SecondTab));
        view.m_btn_close_GameButton.OnClick(Close);
        // The prize window has the hourly trial as its type 3, so sources above 2 move up by one:
        // 3 becomes 4 and 4 becomes 5, while 1 and 2 stay.
        view.m_btn_reward_GameButton.OnClick(() => UI.s_eventTypeRankReward.Show(new EventTypeRankParam
        {
            Type = m_data.sourceType > ContestSource ? m_data.sourceType + 1 : m_data.sourceType, ActivityId = m_event.id, RankType = m_ckType,
        }));
    }

    private void Choose(int tab)
    {
        if (tab == m_ckType)
            return;

        m_ckType = tab;
        Ask();
    }

    /// <summary>Asks for what has not come yet.</summary>
    private void Ask()
    {
        if (!m_boards.ContainsKey(BoardId))
            Send(new MsgCL2GSRankQueryRankBoardRequest { Type = RankBoardType.KRankBoardTypeActivity, RankBoardId = BoardId });
        if (ListsStages && m_stageRankDataList == null)
        {
            // Only stages up to the present one are requested. An id without a stage row drops out
            // too, since a comparison with null is false.
            Send(new MsgCL2GSRankQueryBatchRankBoardRequest
            {
                Type = RankBoardType.KRankBoardTypeActivity,
                RankBoardId =
                {
                    m_event.subactivity.Where(id => Events.GetStageDefine(id)?.stageid <= Events.curStage_StrongPlayer).Select(id => (uint)id),
                },
            });
        }

        (m_isPatient, m_isRefused) = (true, false);
        // The timer is not stopped when the data comes sooner, so it checks that nothing has been
        // drawn since.
        After(PatienceSeconds, () =>
        {
            if (m_isPatient)
                Show();
        });
        // When all was stored before, this shows the tab at once, without the wait.
        ShowWhenComplete();
    }

    private void ShowWhenComplete()
    {
        // Once the wait is over each reply draws what there is, so the stage list and the player's
        // own line may appear one after the other.
        if (!m_isPatient || IsComplete)
            Show();
    }

    private void OnBoard(MsgGS2CLRankQueryRankBoardReply reply)
    {
        if (reply.ErrorCode != 0)
            EndWait();
        if (reply.Type != RankBoardType.KRankBoardTypeActivity || reply.ErrorCode != 0)
            return;

        // A board that comes after the player has changed tabs is still stored for his return, but
        // it does not redraw the tab he is on now.
        m_boards[reply.RankBoardId] = reply;
        if (reply.RankBoardId == BoardId)
            ShowWhenComplete();
    }

    private void EndWait()
    {
        // The flag has to outlast this call, or the Show at the end of the wait would bring the
        // sign back.
        m_isRefused = true;
        view.m_pl_wait.SetVisible(false);
    }

    /// <summary>Shows what has come.</summary>
    private void Show()
    {
        // Cleared first, so that replies from now on draw as they come.
        m_isPatient = false;
        view.m_pl_wait.SetVisible(!IsComplete && !m_isRefused);
        var page = ListsStages ? view.m_pl_stage_sv : view.m_pl_total_sv;
        page.SetVisible(true);
        if (ListsStages)
            ListStages(m_stageRankDataList ?? []);
        else
            ListBoard(m_boards.GetValueOrDefault(BoardId));
        // The head is handed over as a callback, so m_pages decides when it changes along with the
        // page.
        m_pages.Show(page.Object, ShowHead);
    }

    /// <summary>What stands over the list, which changes with it.</summary>
    private void ShowHead()
    {
        view.vb.OnPageShown();
        view.m_pl_stage_05.SetVisible(ListsStages && !Events.isSixStage);
        view.m_pl_stage_06.SetVisible(ListsStages && Events.isSixStage);
        // The player's own line stays hidden until its board has come, even if the list is shown
        // already.
        var board = m_boards.GetValueOrDefault(BoardId);
        view.m_pl_playermes.SetVisible(board != null);
        if (board != null)
            ShowSelf(board);
    }

    private void ListBoard(MsgGS2CLRankQueryRankBoardReply? board)
    {
        // A board that has not come is null and does not match, so the notice stands only for one
        // that came empty.
        view.m_lbl_noOne_LanguageText.SetVisible(board is { Infos.Count: 0 });
        view.m_sv_total_list_ListView.Fill<UI_Item_EventTypeRankItem_SubView>(board?.Infos.Count ?? 0, (row, index) => row.Refresh(new RankItemData
        {
            ShowType = RankItemData.BoardEntry, RankData = board!.Infos[index], Status = ListsAlliances ? 1 : 0,
        }), rewind: true);
    }

    private void ShowSelf(MsgGS2CLRankQueryRankBoardReply board)
    {
        var alliances = Proxy<AllianceProxy>();
        // A missing ranking row gives a limit of 0, and the rank is then shown as a dash.
        var limit = Data.Find<RankingDefine>(ListsAlliances ? m_event.allianceleaderboard : m_event.rankid)?.showLimit ?? 0;

        // The ranks in the stages stand below, and after the contest none of them is the present one.
        var isOver = ListsStages && Events.IsOverDisplay(m_event.id);
        view.m_lbl_rank_LanguageText.SetVisible(!ListsStages || isOver);
        view.m_lbl_rank_LanguageText.text = isOver || board.SelfRank == 0 || limit < 1
            ? RankLooks.Dash : ActivityProxy.RankNumFormat(board.SelfRank, limit, isShowLimit: false);
        // A score of 0 is a dash on the other tabs but a plain 0 in a running stage.
        view.m_lbl_source_LanguageText.text = isOver || (board.SelfScore == 0 && !ListsStages)
            ? RankLooks.Dash : ClientUtils.FormatComma((long)board.SelfScore);

        // 0 is no place, so it is worse than any.
        var (now, before) = (board.SelfRank - 1, board.SelfLastRank - 1);
        // A lower rank is better: from place 5 to place 3, now is 2 and before is 4, so the up
        // arrow shows. Equal places show neither. That 0 counts as worst rests on unsigned ranks,
        // where 0 - 1 wraps to the highest value.
        view.m_img_arrow_up_PolygonImage.SetVisible(!ListsStages && now < before);
        view.m_img_arrow_down_PolygonImage.SetVisible(!ListsStages && now > before);

        view.m_UI_PlayerHead.SetVisible(!ListsAlliances);
        view.m_UI_PlayerHead.LoadPlayerIcon();
        view.m_UI_Model_GuildFlag.SetVisible(ListsAlliances && alliances.HasJoinGuild());
        if (ListsAlliances && alliances.GetGuild() is { } own)
            view.m_UI_Model_GuildFlag.setData(own.GuildIcon);
        // The player's name stands here unless alliances are listed; then it is his alliance with
        // its tag, or a dash when he has none.
        view.m_lbl_name_LanguageText.text = !ListsAlliances ? alliances.GetName()
            : alliances.GetGuild() is { } alliance
                ? Text(UI_Item_EventTypeRankItem_SubView.TaggedText, alliance.GuildShortName, alliance.GuildName) : RankLooks.Dash;
    }

    private void OnStages(MsgCL2GSRankQueryBatchRankBoardReply reply)
    {
        if (reply.ErrorCode != 0)
        {
            EndWait();
            return;
        }

        // Built anew, so that a further reply replaces the rows instead of adding to them.
        m_stageRankDataList = [];
        // Stages without entries are left out, so no title stands alone. The highest board id
        // comes first.
        foreach (var board in reply.Infos.Where(board => board.Infos.Count > 0).OrderByDescending(board => board.RankBoardId))
        {
            if (Events.GetStageDefine((int)board.RankBoardId) is not { } stage)
                continue;

            // Titles and entries share one flat list: two stages with 3 and 2 entries make 7 rows.
            m_stageRankDataList.Add(new RankItemData { ShowType = RankItemData.StageTitle, Define = stage, Stage = stage.stageid });
            m_stageRankDataList.AddRange(board.Infos.Select(entry => new RankItemData { ShowType = RankItemData.StageEntry, StageRankData = entry }));
        }

        ShowWhenComplete();
    }

    private void ListStages(List<RankItemData> entries) => view.m_sv_stage_list_ListView.Fill(entries.Count, new ListView.FuncTab
    {
        GetItemPrefabName = item => entries[item.index].ShowType == RankItemData.StageTitle
            ? UI_Item_EventTypeRankTitle_SubView.VIEW_NAME : UI_Item_EventTypeRankItem_SubView.VIEW_NAME,
        ItemEnter = item => FillStageRow(item.go!, entries[item.index]),
    });

    /// <summary>
    /// The test has to match the one that picks the prefab in ListStages, since each view fits only
    /// its own prefab.
    /// </summary>
    private static void FillStageRow(SceneObject row, RankItemData entry)
    {
        if (entry.ShowType == RankItemData.StageTitle)
            row.ViewAs<UI_Item_EventTypeRankTitle_SubView>().Refresh(entry);
        else
            row.ViewAs<UI_Item_EventTypeRankItem_SubView>().Refresh(entry);
    }

    private void OnOwnStageRanks(MsgCL2GSQueryCommandRanksRequestReply reply)
    {
        const long HighestShown = 1000;
        if (reply.ErrorCode != 0)
            return;

        // The contest has six stages or five, each with its own set of labels; the choice must
        // follow the same flag by which ShowHead shows one of the two panels.
        LanguageText[] labels = Events.isSixStage
            ? [view.m_lbl_stageRank1_LanguageText, view.m_lbl_stageRank2_LanguageText, view.m_lbl_stageRank3_LanguageText,
                view.m_lbl_stageRank4_LanguageText, view.m_lbl_stageRank5_LanguageText, view.m_lbl_stageRank6_LanguageText]
            : [view.m_lbl_stageRank1_2_LanguageText, view.m_lbl_stageRank2_2_LanguageText, view.m_lbl_stageRank3_2_LanguageText,
                view.m_lbl_stageRank4_2_LanguageText, view.m_lbl_stageRank5_2_LanguageText];
        // Zip pairs the first rank with the first label and stops at the shorter side, so a label
        // without a rank keeps its text. A rank of 0 becomes a dash, 37 stays 37 and 1500 becomes
        // 999+.
        foreach (var (label, rank) in labels.Zip(reply.Rank))
            label.text = rank == 0 ? RankLooks.Dash : rank > HighestShown ? $"{HighestShown - 1}+" : $"{rank}";
    }
}
