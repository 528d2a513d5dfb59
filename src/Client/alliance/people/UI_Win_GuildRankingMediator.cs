/*
 * Shows a page with a button for each board, and the full list of a board once its button is
 * pressed. Reset asks the server for all the boards; OnBoard stores each reply in m_boards, fills
 * its button and only then shows it. ShowDetail switches between page and list, with m_board as
 * the state they share. The back key and the close button both return from a list to the page
 * first.
 */
using Protomsg;
using static Protomsg.CommonRankBoardType;

namespace Client;

/// <summary>The members of the own alliance on six boards: a page of all, and the list of each.</summary>
public sealed class UI_Win_GuildRankingMediator(SceneObject go) : WindowMediator<UI_Win_GuildRankingView>(go)
{
    private const int TitleText = 300063, BoardTitleText = 300148, ResetText = 730201, NoScoreText = 3220068;
    private const int ResearchTip = 4003, BuildingTip = 4005;

    private readonly Dictionary<CommonRankBoardType, MemberBoard> m_boards = [];

    /// <summary>Null on the page of all boards.</summary>
    private RankingDefine? m_board;

    private Dictionary<CommonRankBoardType, UI_Item_GuildRankingBtn_SubView> Buttons => field ??= new()
    {
        [KCommonRankBoardTypeGuildPlayerBattlePower] = view.m_UI_Person,
        [KCommonRankBoardTypeGuildPlayerKillCount] = view.m_UI_Killer,
        [KCommonRankBoardTypeGuildScience] = view.m_UI_Technology,
        [KCommonRankBoardTypeGuildBuild] = view.m_UI_Builder,
        [KCommonRankBoardTypeGuildHelp] = view.m_UI_Help,
        [KCommonRankBoardTypeGuildSupport] = view.m_UI_Resource,
    };

    /// <summary>
    /// True means that a list was open and the step back is used up. The close handler below closes
    /// the window only on false, when the page was already showing.
    /// </summary>
    public override bool onMenuBackCallback()
    {
        var wasOpen = m_board != null;
        ShowDetail(null);
        return wasOpen;
    }

    protected override void Listen()
    {
        On<MsgGS2CLGuildQueryMemberRankBoardReply>(OnBoard);
        // New member data can change names and offices, so the open list is drawn again without
        // losing its scroll position.
        On(CmdConstant.AllianceUpdateMembers, () => ShowDetail(m_board, rewind: false));
    }

    protected override void BindUIData()
    {
        // A button stays hidden until its scores arrive, because ShowDetail reads m_boards without
        // checking for the key.
        foreach (var button in Buttons.Values)
            button.SetVisible(false);
        ShowDetail(null);
        Reset();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type3.setCloseHandle(() =>
        {
            if (!onMenuBackCallback())
                Close();
        });
        view.m_btn_help_GameButton.OnClick(() =>
            HelpTip.CreateTip(TipOf(m_board), view.m_img_help_PolygonImage.Object).SetAutoFilter(true).Show());
    }

    /// <summary>
    /// Without a board the id becomes 0 and so does the tip. ShowDetail also uses 0 to hide the
    /// help button.
    /// </summary>
    private static int TipOf(RankingDefine? board) => (CommonRankBoardType)(board?.id ?? 0) switch
    {
        KCommonRankBoardTypeGuildScience => ResearchTip,
        KCommonRankBoardTypeGuildBuild => BuildingTip,
        _ => 0,
    };

    /// <summary>The scores begin anew each week.</summary>
    private void Reset()
    {
        foreach (var type in Buttons.Keys)
            Send(new MsgCL2GSGuildQueryMemberRankBoardRequest { Type = type });
        // The end is the server's time plus what is left until the weekly refresh. Reset passes
        // itself to the countdown, so the end of one week asks for the boards anew and starts the
        // next count.
        var end = ServerNow + ServerTimeModule.Instance.GetNextWeekRefreshTime(0);
        Countdown(view.m_lbl_lifeTime_LanguageText, end, Reset, left => Text(ResetText, ClientUtils.FormatCountDown((int)left)));
    }

    private void OnBoard(MsgGS2CLGuildQueryMemberRankBoardReply reply)
    {
        // The first reply ends the wait, even one that carries an error.
        view.m_pl_wait.SetVisible(false);
        if (reply.ErrorCode != 0 || reply.Board is not { } scores || !Buttons.TryGetValue(scores.Type, out var button))
            return;

        var board = m_boards[scores.Type] = new MemberBoard(scores.Infos);
        // Places without a score have no leader: with nothing but zeros the button shows a dash
        // and the text for no score.
        var first = board.Places.Find(entry => entry.Score > 0);
        var leader = first == null ? null : Proxy<AllianceProxy>().GetGuildMember((long)first.PlayerId);
        button.SetBtnInfo(leader, Data.Get<RankingDefine>((int)scores.Type), ShowDetail);
        button.m_lbl_name_LanguageText.text = first == null ? Text(NoScoreText) : ClientUtils.FormatComma(first.Score);
        button.SetVisible(true);
        // The open list still shows the places of the earlier reply, so it is drawn again from the
        // new ones.
        if (m_board?.id == (int)scores.Type)
            ShowDetail(m_board, rewind: false);
    }

    /// <summary>
    /// SetBtnInfo takes an Action with one parameter, which the overload with rewind does not fit.
    /// A press therefore starts the list at the top.
    /// </summary>
    private void ShowDetail(RankingDefine? board) => ShowDetail(board, rewind: true);

    private void ShowDetail(RankingDefine? board, bool rewind)
    {
        m_board = board;
        view.m_pl_Total_GridLayoutGroup.SetVisible(board == null);
        view.m_pl_Detail.SetVisible(board != null);
        view.m_UI_Model_Window_Type3.setWindowTitle(Text(TitleText));
        if (board == null)
            return;

        view.m_UI_Model_Window_Type3.setWindowTitle(Text(BoardTitleText, Text(board.nameID)));
        view.m_btn_help_GameButton.SetVisible(TipOf(board) != 0);
        var places = m_boards[(CommonRankBoardType)board.id].Places;
        view.m_lbl_noOne_LanguageText.SetVisible(places.Count == 0);
        view.m_sv_list_ListView.Fill<UI_Item_GuildRankingItem_SubView>(
            places.Count, (row, index) => row.SetInfo(places[index], index), rewind);
        ShowOwnPlace(board, places);
    }

    private void ShowOwnPlace(RankingDefine board, List<MemberRankInfo> places)
    {
        var player = Proxy<PlayerProxy>();
        // A player who is not on the board has index -1. ElementAtOrDefault turns that into null,
        // so the score is 0, and ShowPlace receives the -1 as it is.
        var index = places.FindIndex(entry => (long)entry.PlayerId == player.Rid);
        var (title, score) = (Text(board.typeNameID is [var name, ..] ? name : 0), places.ElementAtOrDefault(index)?.Score ?? 0);
        view.m_lbl_scoreType_LanguageText.text = title;
        view.m_lbl_playerScoreType_LanguageText.text = title;
        view.m_lbl_playerPow_LanguageText.text = ClientUtils.FormatComma(score);
        view.m_lbl_playerName_LanguageText.text = player.PlayerName;
        view.m_lbl_playerJob_LanguageText.text = MemberBoard.OfficeOf(player.Rid);
        view.m_UI_PlayerHead.LoadPlayerIcon();
        MemberBoard.ShowPlace(index, score, view.m_lbl_ranking_LanguageText, view.m_img_rank_PolygonImage);
    }
}
