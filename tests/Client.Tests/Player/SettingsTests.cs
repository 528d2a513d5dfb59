/*
 * Drives the settings, ranking and player search windows by taps against the local server, and
 * reads the outcome from player data, preferences and the nodes of the window. Open shows a window
 * and lets it settle before the first tap. The two ranking tests begin with OpenPowerUnanswered,
 * which swallows the server's own reply, so that Receive can feed a prepared one. A fault on the
 * server covers the next request of its type and therefore has to be set before the action that
 * sends it.
 */
using Protomsg;

namespace Client.Tests;

public class SettingsTests : PlayerTest
{
    [Fact]
    public void A_refused_reminder_springs_back_and_the_next_change_goes_through()
    {
        const string First = "UI_Item_SettingNoticeItem/ck_switch";
        Open(UI.s_NoticeSetting);

        // Only one request is refused. The switch ends open again after the first tap, so the
        // second tap, which is answered normally, can close it.
        LocalServer.Faults.RefuseNext<MsgCL2GSPushMessageNoticeSetRequest>((int)ErrorCode.KEcrankUnknown);
        Driver.Tap(First);
        Driver.Pause(0.5);
        Assert.True(Player.GetOpenPushInfos()[0].IsOpen);
        Assert.NotNull(LoosePath.Find($"{First}/img_switch"));

        Driver.Tap(First);
        Driver.Pause(0.5);
        Assert.False(Player.GetOpenPushInfos()[0].IsOpen);
        Assert.True(LoosePath.Find(First)!.Find("img_switchClose")!.Active);
    }

    [Fact]
    public void A_switch_that_is_flipped_while_another_waits_stays_so_through_both_answers()
    {
        Open(UI.s_NoticeSetting);

        Driver.Tap("UI_Item_SettingNoticeItem[0]/ck_switch");
        LocalServer.Faults.RefuseNext<MsgCL2GSPushMessageNoticeSetRequest>((int)ErrorCode.KEcrankUnknown);
        // The second and third reminders are changed with no pause between them, so one change is
        // made while another still awaits its answer. A refusal is queued as well, yet all three
        // have to end closed.
        Player.SendPushSetting(Player.GetOpenPushInfos()[1].Define.ID);
        Player.SendPushSetting(Player.GetOpenPushInfos()[2].Define.ID);
        Driver.Pause(0.5);

        Assert.Equal([false, false, false], Player.GetOpenPushInfos().Take(3).Select(reminder => reminder.IsOpen));
    }

    [Fact]
    public void Volume_and_frame_rate_act_at_once_and_the_graphics_on_closing()
    {
        // A known level other than LOW is set first; otherwise the change at the end could not be
        // told from the starting state.
        QualitySetting.SetGraphic(CoreUtils.GraphicLevel.MEDIUM);
        Open(UI.s_generalSetting);

        Driver.Tap("img_music_min");
        LoosePath.Find("sd_framerate")!.Get<GameSlider>()!.Value = 3;
        LoosePath.Find("sd_picture")!.Get<GameSlider>()!.Value = 1;
        Driver.Tap("UI_Item_SettingNoticeItem1/ck_switch");
        // The fallback is 1, so only a stored 0 can satisfy the music check, while the effects
        // volume passes whether it is stored as 1 or not stored.
        Assert.Equal((0, 1), (Preferences.GetFloat("BGMVolume", 1), Preferences.GetFloat("SfxVolume", 1)));
        // The frame rate has already followed its slider, but the graphics stay MEDIUM until the
        // window is closed by PressBack below.
        Assert.Equal((EnumFrameRate.high, CoreUtils.GraphicLevel.MEDIUM),
            (QualitySetting.GetCurrentEnumFrameRate, QualitySetting.GetGraphicLevel));
        Assert.False(TipRemindProxy.IsShowRemind(EnumClientSettingType.GemUseConfirm));

        PressBack();
        ExpectTip(Text(300224));
        Assert.Equal(CoreUtils.GraphicLevel.LOW, GraphicManager.GraphicLevel);
    }

    [Fact]
    public void A_board_of_one_full_page_stays_when_its_second_page_is_empty()
    {
        OpenPowerUnanswered();
        // The window waits for board 4, so a reply for board 5 must not open the detail panel.
        Receive(Page(board: 5, rows: 3));
        Assert.Null(LoosePath.Find("pl_Detail"));

        // Fifty rows make a full page, which tells the list that more may follow; scrolling to
        // index 40 then asks for the next one.
        Receive(Page(board: 4, rows: 50));
        Driver.Expect("sv_list", "Rival 1");
        // Listening starts after the first page has arrived, so Single counts nothing but the
        // reply to the scrolling.
        var replies = Listen(nameof(MsgGS2CLRankQueryRankBoardReply));
        var list = LoosePath.Find("pl_Detail/sv_list")!.Get<ListView>()!;
        list.MovePanelToItemIndex(40);
        Driver.Pause(1);

        // The second page begins at 50 + 1 = 51. It brings no rows, and the list must keep its 50
        // without showing the notice for an empty board.
        Assert.Equal(51u, Assert.Single(replies).BodyAs<MsgGS2CLRankQueryRankBoardReply>().StartRank);
        Assert.Equal((50, null), (list.ItemCount, LoosePath.Find("lbl_noOne")));
        Driver.Expect("sv_list", "Rival 42");
    }

    [Fact]
    public void A_refused_board_leads_back_and_one_that_a_cut_link_swallowed_is_asked_for_again()
    {
        OpenPowerUnanswered();
        // The reply carries an error and no rows; the window returns to the title it has for its
        // overview of boards.
        Receive(new MsgGS2CLRankQueryRankBoardReply { ErrorCode = (int)ErrorCode.KEcrankNoOpen });
        Assert.Equal(Text(300063), Driver.TextOf("UI_Win_Ranking/title"));

        // This request gets no answer. Once the link is dropped, the board can only fill if the
        // window asks again, and that second request is no longer ignored.
        LocalServer.Faults.IgnoreNext<MsgCL2GSRankQueryRankBoardRequest>();
        Driver.Tap("UI_Person0");
        Driver.Pause(0.5);
        LocalServer.Faults.DropLinks();

        Driver.Expect("pl_Detail/sv_list", Player.PlayerName);
    }

    [Fact]
    public void The_same_name_is_searched_for_again_only_after_a_while()
    {
        var replies = Listen(nameof(MsgCL2GSQueryPlayerByNameReply));
        Open(UI.s_searchPerformer);
        void Search(string name)
        {
            LoosePath.Find("ipt_ipt")!.Get<GameInput>()!.text = name;
            Driver.Tap("UI_Win_SearchPerformer/btn_search");
            Driver.Pause(0.3);
        }

        Search("lord");
        Search("lord");
        Driver.Expect("pl_right", Player.PlayerName);
        Search("nobody");
        // The searches lord, lord, nobody bring two replies, because the repeated name is not
        // sent. The failed search also removes the result panel of the one before.
        Assert.Equal((2, null), (replies.Count, LoosePath.Find("pl_right")));

        // After this wait the same name is sent again, which raises the count from 2 to 3.
        Driver.Pause(5);
        Search("nobody");
        Assert.Equal(3, replies.Count);
    }

    /// <summary>
    /// Builds a page that starts at rank 1 and names each row after its rank, so a text such as
    /// Rival 42 tells which row is in view.
    /// </summary>
    private static MsgGS2CLRankQueryRankBoardReply Page(uint board, int rows) => new()
    {
        RankBoardId = board, StartRank = 1,
        Infos = { Enumerable.Range(1, rows)
            .Select(rank => new RankInfo { Rank = (uint)rank, Misc = new() { PlayerName = $"Rival {rank}" } }) },
    };

    private void Open(UIInfo window)
    {
        window.Show();
        WaitFor(window);
        Driver.Pause(0.5);
    }

    /// <summary>
    /// Leaves the ranking window waiting for its board. The fault is set between opening and
    /// tapping, so that it hits the request that the tap sends.
    /// </summary>
    private void OpenPowerUnanswered()
    {
        Open(UI.s_ranking);
        LocalServer.Faults.IgnoreNext<MsgCL2GSRankQueryRankBoardRequest>();
        Driver.Tap("UI_Person0");
        Driver.Pause(0.3);
    }
}
