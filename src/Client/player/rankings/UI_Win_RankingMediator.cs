/*
 * Drives a window with two pages: the boards with their leaders, and one board's list under the
 * player's own block. m_board chooses between them and ShowPage draws the one it names. InitData
 * and a renewed login go through Load; OnClickEntry empties m_entries and asks from rank 1, OnPage
 * appends what comes, and FillRow asks for more when rows near the end are drawn. While m_isAsking
 * is set, scrolling sends no second request.
 */
using Protomsg;
using static Client.RankLooks;

namespace Client;

/// <summary>A page of all boards with their leaders, and for each a list that is fetched page by page as it is scrolled.</summary>
public sealed class UI_Win_RankingMediator(SceneObject go) : WindowMediator<UI_Win_RankingView>(go)
{
    /// <summary>
    /// A reply with fewer rows than this is taken as the last page, so it has to match the number
    /// the server sends.
    /// </summary>
    private const int PageSize = 50;
    private const int TitleText = 300063, BoardTitleText = 300148;

    /// <summary>The page before stays so long for the next, which seldom takes longer.</summary>
    private const double PatienceSeconds = 0.3;

    private static readonly string[] s_banners =
    [
        "ui_activity[img_activity_title1]", "ui_activity[img_activity_title2]", "ui_activity[img_activity_title3]",
        "ui_activity[img_activity_title4]",
    ];

    private readonly List<RankInfo> m_entries = [];
    private WindowPages m_pages = null!;

    /// <summary>Null on the page of all boards.</summary>
    private RankingDefine? m_board;
    private bool m_isAsking, m_hasAll, m_hasLeaders;
    /// <summary>
    /// Kept from the last accepted page, so that RefreshTopScore can run again when alliance data
    /// arrives without a new page.
    /// </summary>
    private ulong m_serverScore;

    /// <summary>
    /// A board counts as missing only while its first page is awaited. Once that has come, even
    /// empty, or while later pages load, the list stays in view.
    /// </summary>
    private bool IsPageMissing => m_board == null ? !m_hasLeaders : m_isAsking && m_entries.Count == 0;

    private RankingDefine? Target => (view.data as RankingViewData)?.TargetLeaderboard;

    public override bool onMenuBackCallback()
    {
        GoBack();
        return true;
    }

    protected override void Listen()
    {
        On<MsgGS2CLRankQueryRankBoardReply>(OnPage);
        On<MsgGS2ChampionRankBoardInfoReply>(OnChampions);
        // These replies may come after the first page has been drawn, so the player's score is
        // worked out once more.
        On([nameof(MsgGS2CLGuildBaseInfoReply), nameof(MsgGS2CLGuildQueryReply)], RefreshTopScore);

        // What was asked over the old link is never answered.
        On(nameof(MsgGS2CLEnterGameReply), Load);
    }

    protected override void InitData()
    {
        m_pages = new(view.m_pl_Total.Object, view.m_pl_Detail.Object);
        view.m_pl_Total.SetVisible(false);
        view.m_pl_Detail.SetVisible(false);
        // Self reads the alliance from AllianceProxy, so its data is asked for up front; a GuildId
        // of 0 means there is none to ask for.
        if (Proxy<PlayerProxy>().GuildId is not 0 and var alliance)
        {
            Proxy<AllianceProxy>().SendGuildBaseInfo();
            Proxy<AllianceProxy>().SendGuildQuery(alliance);
        }

        m_board = Target;
        Load();
    }

    protected override void BindUIEvent() => view.m_UI_Model_Window_Type3.setCloseHandle(GoBack);

    /// <summary>The player as they are now, which the server's list may not know yet.</summary>
    private static RankMiscInfo Self(RankingDefine board)
    {
        var player = Proxy<PlayerProxy>();
        // Without an alliance an empty one stands in, whose GuildId of 0 and empty names come out
        // as dashes and a hidden flag.
        var alliance = Proxy<AllianceProxy>().HasJoinGuild() ? Proxy<AllianceProxy>().GetGuild()! : new PlayerGuildInfo();
        // On an alliance board PlayerName carries the leader's name, because NamesOf prints that
        // field as the leader's line there.
        return new RankMiscInfo
        {
            PlayerId = (ulong)player.Rid, PlayerName = board.ListsAlliances() ? alliance.LeaderName : player.PlayerName,
            PlayerHead = player.GetHeadIcon(), GuildId = alliance.GuildId, GuildName = alliance.GuildName,
            GuildShortName = alliance.GuildShortName, GuildIcon = alliance.GuildIcon,
        };
    }

    private void Load()
    {
        // A window opened on one board closes instead of going back to the page of all, so it has
        // no use for the leaders.
        if (Target == null)
            Send(new MsgCL2GSChampionRankBoardInfoRequest());
        // After a renewed login the open board starts again from rank 1, as a page asked for
        // earlier will not come.
        if (m_board != null)
            OnClickEntry(m_board);
        After(PatienceSeconds, ShowPage);
    }

    private void OnChampions(MsgGS2ChampionRankBoardInfoReply reply)
    {
        if (reply.ErrorCode != 0)
        {
            // A failed request closes the window only if the page of all is open and has nothing
            // to show; leaders received before stay as they are.
            if (m_board == null && IsPageMissing)
                Close();
            return;
        }

        m_hasLeaders = true;
        UI_Item_GuildRankingBtn_SubView[] buttons =
        [
            view.m_UI_Guild0, view.m_UI_Guild1, view.m_UI_Guild2,
            view.m_UI_Person0, view.m_UI_Person1, view.m_UI_Person2, view.m_UI_Other0,
        ];
        var boards = Data.All<RankingDefine>().Where(board => board.IsOfKingdom()).OrderBy(board => board.id).ToList();
        // A board without a leader in the reply gets an empty RankMiscInfo, which RefreshEntryBtn
        // turns into dashes.
        buttons.Fill(boards.Count, (button, i) => RefreshEntryBtn(
            button, boards[i], reply.Infos.FirstOrDefault(leader => leader.RankBoardId == boards[i].id)?.Info?.Misc ?? new()));
        if (m_board == null)
            ShowPage();
    }

    private void RefreshEntryBtn(UI_Item_GuildRankingBtn_SubView button, RankingDefine board, RankMiscInfo leader)
    {
        var (player, alliance) = (OrDash(leader.PlayerName), AllianceOf(leader));
        (button.m_lbl_mid_LanguageText.text, button.m_lbl_name_LanguageText.text) =
            board.ListsAlliances() ? (alliance, player) : (player, alliance);
        button.m_lbl_title_LanguageText.Set(board.nameID);
        button.m_img_icon_PolygonImage.SetVisible(board.icon.Length > 0);
        ClientUtils.LoadSprite(button.m_img_icon_PolygonImage, board.icon);
        button.m_btn_btn_GameButton.OnClick(() => OnClickEntry(board));
    }

    private void OnClickEntry(RankingDefine board)
    {
        (m_board, m_hasAll) = (board, false);
        // Has to come before AskForNextPage, which takes the first rank to ask for from the number
        // of entries: 0 entries ask from rank 1, 50 from rank 51.
        m_entries.Clear();
        RefreshListView(board, rewind: true);
        AskForNextPage(board);
        // The page shown before stays meanwhile. If the reply comes within the delay, OnPage has
        // already shown the board and no spinner appears.
        After(PatienceSeconds, ShowPage);
    }

    /// <summary>All boards, or the chosen one; a spinner for what the server has not told yet.</summary>
    private void ShowPage()
    {
        var page = m_board == null ? view.m_pl_Total : view.m_pl_Detail;
        view.m_UI_Model_Window_Type3.setWindowTitle(m_board == null ? Text(TitleText) : Text(BoardTitleText, Text(m_board.nameID)));
        if (IsPageMissing)
        {
            view.m_img_wait_PolygonImage.SetVisible(true);
            view.m_pl_Total.SetVisible(false);
            view.m_pl_Detail.SetVisible(false);
        }
        else
        {
            m_pages.Show(page.Object, () => view.m_img_wait_PolygonImage.SetVisible(false));
        }
    }

    private void AskForNextPage(RankingDefine board)
    {
        m_isAsking = true;
        Send(new MsgCL2GSRankQueryRankBoardRequest
        {
            Type = RankBoardType.KRankBoardTypeCommon, RankBoardId = (uint)board.id, StartRank = (uint)m_entries.Count + 1,
        });
    }

    private void OnPage(MsgGS2CLRankQueryRankBoardReply reply)
    {
        // Drops a reply that comes after the player has gone back to the page of all, or when no
        // request is open.
        if (m_board is not { } board || !m_isAsking)
            return;
        if (reply.ErrorCode != 0)
        {
            // Clearing the flag lets a later FillRow ask for the same page again. Only a board
            // with no entries at all is left.
            m_isAsking = false;
            if (m_entries.Count == 0)
                GoBack();
            return;
        }

        // The answer to a board that the player has left since.
        if (reply.RankBoardId != board.id || reply.StartRank != m_entries.Count + 1)
            return;

        // The flags below must be set before RefreshListView, because the rows it fills read them
        // to decide whether to ask on. Pages of 50, 50 and 20 give 120 entries, and the third ends
        // the list; reaching showLimit ends it too.
        m_entries.AddRange(reply.Infos);
        (m_isAsking, m_hasAll) = (false, reply.Infos.Count < PageSize || m_entries.Count >= board.showLimit);
        view.m_lbl_noOne_LanguageText.SetVisible(m_entries.Count == 0);
        RefreshTopSelf(board, reply);
        // Only the first page rewinds the list; later ones keep the place the player has scrolled
        // to.
        RefreshListView(board, rewind: reply.StartRank == 1);
        ShowPage();
    }

    private void RefreshListView(RankingDefine board, bool rewind) =>
        view.m_sv_list_ListView.Fill<UI_Item_RankingItemView>(m_entries.Count, (row, i) => FillRow(board, row, i), rewind);

    private void FillRow(RankingDefine board, UI_Item_RankingItemView row, int index)
    {
        var entry = m_entries[index];
        var who = entry.Misc ?? new RankMiscInfo();
        // The player's own row shows the current name, head and alliance, while rank and score
        // stay those of the entry, so that the order still agrees with the numbers.
        if (!board.ListsAlliances() && (long)who.PlayerId == Proxy<PlayerProxy>().Rid)
            who = Self(board);

        ShowRank(board, entry.Rank, row.m_lbl_rank_LanguageText, row.m_img_rank_PolygonImage);
        ShowTrend(entry.Rank, entry.LastRank, row.m_img_arrowUp_PolygonImage, row.m_img_arrowDown_PolygonImage);
        ShowEmblem(board, who, row.m_UI_PlayerHead, row.m_UI_GuildFlag);
        (row.m_lbl_name_LanguageText.text, row.m_lbl_guildName_LanguageText.text) = NamesOf(board, who);
        row.m_lbl_power_LanguageText.text = ClientUtils.FormatComma((long)entry.Score);
        row.m_btn_btn_GameButton.OnClick(
            board.ListsAlliances() ? () => UIHelper.ShowAlliance((long)who.GuildId) : () => UIHelper.ShowPlayer((long)who.PlayerId));

        // Asks half a page ahead. With 50 entries the row at index 26 is the first to do so, as 26
        // + 25 is above 50; AskForNextPage then sets m_isAsking, which keeps the following rows
        // from asking too.
        if (!m_isAsking && !m_hasAll && index + (PageSize / 2) > m_entries.Count)
            AskForNextPage(board);
    }

    private void RefreshTopSelf(RankingDefine board, MsgGS2CLRankQueryRankBoardReply reply)
    {
        var self = Self(board);
        // A SelfRank of 0 means unranked and becomes one past the limit. With a showLimit of 100
        // that is 101, which ShowRank words as beyond 100.
        long rank = reply.SelfRank != 0 ? reply.SelfRank : board.showLimit + 1;
        // ShowTrend takes a last rank of 0 for a newcomer's rise. An unranked player therefore
        // gets equal ranks and no arrow, while one who enters at 12 keeps the 0 and gets the
        // upward one.
        var lastRank = reply.SelfLastRank == 0 && rank > board.showLimit ? rank : reply.SelfLastRank;
        // Ranks 1 to 3 have their own banner and all others share the fourth: rank 57 gives
        // min(57, 4) - 1 = 3.
        ClientUtils.LoadSprite(view.m_img_Blet_PolygonImage, s_banners[Math.Min(rank, s_banners.Length) - 1]);
        ShowRank(board, rank, view.m_lbl_ranking_LanguageText, view.m_img_rank_PolygonImage);
        // Has to follow ShowRank, which writes the same label.
        if (board.ListsAlliances() && self.GuildId == 0)
            view.m_lbl_ranking_LanguageText.text = Dash;
        ShowTrend(rank, lastRank, view.m_img_arrowUp_PolygonImage, view.m_img_arrowDown_PolygonImage);
        ShowEmblem(board, self, view.m_UI_PlayerHead, view.m_UI_GuildFlag);
        (view.m_lbl_playerName_LanguageText.text, view.m_lbl_guildName_LanguageText.text) = NamesOf(board, self);
        m_serverScore = reply.SelfScore;
        RefreshTopScore();
    }

    private void RefreshTopScore()
    {
        // Does nothing on the page of all, or for a board whose typeNameID has fewer than two
        // texts: the first is the title, the second the format of the score.
        if (m_board is not { typeNameID: [var title, var format, ..] } board)
            return;

        var score = Proxy<PlayerProxy>().GetCurSelfRankingScore(board.id, m_serverScore);
        view.m_lbl_itemTitle1_LanguageText.Set(title);
        view.m_lbl_playerPow_LanguageText.Set(format, ClientUtils.FormatComma((long)score));
    }

    /// <summary>From a board to the page of all, unless the window was opened on it; from there, out.</summary>
    private void GoBack()
    {
        if (m_board == null || Target != null)
        {
            Close();
            return;
        }

        // With no board set, OnPage ignores a list reply that is still under way.
        m_board = null;
        ShowPage();
    }
}
