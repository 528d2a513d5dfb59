/*
 * Drives the windows about a lord, for renaming, looking at another player, changing the
 * civilisation and listing active effects, by taps, keys and typing. The local server holds the
 * truth about items and names, and AddRival and StartStatus change it directly. Where a test must
 * control the timing, it lets the server ignore a request and hands the client its own reply.
 */
using Protomsg;
using Server;

namespace Client.Tests;

public class ProfileWindowTests : ItemWindowTest
{
    private const int Token = 502050001, Quill = 502010001, Solkhar = 201, ShortShield = 30101, FoodBoost = 40101;
    private const string Other = "UI_Win_OtherPlayerData";

    [Fact]
    public void A_name_is_cleaned_and_judged_while_it_is_typed_and_a_taken_one_costs_nothing()
    {
        AddRival("Taken");
        // A single quill, so that a rename that cost something would leave none.
        Hold(Quill, 1);
        UI.s_PlayerChangeName.Show();
        var field = Driver.WaitFor("ipt_name").Get<GameInput>()!;
        (string Typed, string Kept, string Problem)[] cases =
        [
            ("Al", "Al", "too short"), ("Sir Al", "Sir Al", "spaces"), ("Al가dric😀", "Aldric", ""),
            ("丝绸之路丝绸之路丝", "丝绸之路丝绸之路", ""), (new string('a', 24), new string('a', 24), ""), ("Taken", "Taken", ""),
        ];

        // Characters outside the allowed ones vanish as they are typed: "Al가dric😀" becomes
        // "Aldric". Of nine Chinese characters eight are kept, while 24 Latin letters all stay.
        // "Taken" passes here, since only the server knows that the name is in use.
        foreach (var (typed, kept, problem) in cases)
        {
            field.text = typed;
            Assert.Equal((kept, problem == ""), (field.text, Driver.TextOf("lbl_error") == ""));
            // An empty problem is contained in any text, so for good names the check above, that
            // the label is empty, does the work.
            Assert.Contains(problem, Driver.TextOf("lbl_error"));
        }

        Driver.Tap("btn_item");
        WaitUntilClosed(UI.s_PlayerChangeName);
        Driver.WaitFor("pl_tip");
        // The refusal came from the server after the window had closed. The old name and the quill
        // are both still there.
        Assert.Equal(("Lord1", 1), (Player.PlayerName, Bag.GetItemNum(Quill)));
    }

    /// <summary>
    /// Escape throws the typed text away and a tap outside keeps it. Either way the first attempt
    /// only takes the keyboard from the field.
    /// </summary>
    [Theory]
    [InlineData("Escape", "")]
    [InlineData("a tap beside the window", "Al")]
    public void Leaving_a_field_does_not_close_its_window_unless_nothing_has_been_typed(string way, string kept)
    {
        UI.s_PlayerChangeName.Show();
        Driver.WaitUntil(() => Input.TextEntry, () => "The field does not have the keyboard.");
        Assert.Equal("", Driver.TextOf("lbl_error"));
        // Nothing has been typed yet, so one attempt is enough to close the window.
        Leave();
        WaitUntilClosed(UI.s_PlayerChangeName);

        UI.s_PlayerChangeName.Show();
        Driver.WaitUntil(() => Input.TextEntry, () => "The field does not have the keyboard.");
        Driver.Type("Al");
        Leave();
        Assert.Equal((kept, false), (Driver.WaitFor("ipt_name").Get<GameInput>()!.text, Input.TextEntry));
        // The field no longer has the keyboard, so this second attempt closes the window.
        Leave();
        WaitUntilClosed(UI.s_PlayerChangeName);

        void Leave()
        {
            Driver.Pause(1);
            if (way == "Escape")
                Driver.PressKey(Key.Escape);
            else
                Driver.Tap(new Vector2(20, 20));
            Driver.Pause(0.5);
        }
    }

    [Fact]
    public void Another_lord_is_asked_for_and_replies_about_others_are_passed_over()
    {
        var rival = AddRival("Maud");
        // Without this the server would answer with the rival's real kills, and the test could not
        // hand in a reply about someone else first.
        LocalServer.Faults.IgnoreNext<MsgCL2GSKillRequest>();
        UI.s_OtherPlayerInfo.Show(rival);
        Driver.Expect($"{Other}/lbl_playerName", "Maud");
        Assert.False(LoosePath.Find("UI_Item_PlayerDataAlliance/bg_btn")!.Get<GameButton>()!.Enabled);

        // Both replies are about player 77 while the window shows the rival. Neither may change
        // the name or open the tip.
        Receive(new MsgGS2CLQueryPlayerLordInfoReply { Info = new() { PlayerId = 77, Name = "Late" } });
        Driver.Tap($"{Other}/btn_killHelp");
        Receive(Kills(77));
        Driver.Pause(0.5);
        Assert.Equal(("Maud", null), (Driver.TextOf($"{Other}/lbl_playerName"), LoosePath.Find("UI_KillTip")));

        // Each call swallows one request, so the second tap needs its own.
        LocalServer.Faults.IgnoreNext<MsgCL2GSKillRequest>();
        Driver.Tap($"{Other}/btn_killHelp");
        Receive(Kills(rival));
        // 1,200 kills of rank 2 and 7 of rank 5 make 1,207. Ranks that the reply leaves out show
        // 0.
        Driver.Expect("UI_KillTip", "Total kills: 1,207");
        Assert.Equal(("0", "1,200", "7"), (Driver.TextOf("lbl_level1"), Driver.TextOf("lbl_level2"), Driver.TextOf("lbl_level5")));
        WaitFor(UI.s_helpTip);
        Driver.Pause(0.4);
        PressBack();
        WaitUntilClosed(UI.s_helpTip);

        Driver.Tap("UI_Item_PlayerDataMore/bg_btn");
        Driver.Expect("UI_PlayerPowerView/wincount", "0");
        Assert.Null(LoosePath.Find("buildLine"));
        Driver.Tap("btn_changename");
        Assert.Equal("Maud", Device.Clipboard);

        static MsgGS2CLKillReply Kills(long player) => new()
        {
            PlayerId = (ulong)player,
            KillArmyCount = new() { KillCount = { new KillArmyCount { Rank = 2, Count = 1200 },
                new KillArmyCount { Rank = 5, Count = 7 } } },
        };
    }

    [Fact]
    public void The_civilisation_stays_while_troops_train_and_changes_with_a_reload_even_if_the_window_is_left()
    {
        Hold(Token, 1);
        // Running training blocks the change on the server: a tip appears, and civilisation and
        // token stay as they were. The work is returned so that it can be removed below.
        var training = LocalServer.Run(turn =>
            TimedWork.Start(turn, turn.PlayerOf(1), new Work { Kind = WorkKind.Training }, 999, Goods.None));
        UI.s_ChangeCivilization.Show(Shortcuts.Data.Get<ChooseInfluenceDefine>(Solkhar));

        Driver.Tap("UI_Win_CivilizationChange/btn_sure");
        Driver.WaitFor("pl_tip");
        Assert.Equal((101, 1), (Player.GetCountry()!.id, Bag.GetItemNum(Token)));

        LocalServer.Run(turn => turn.Save(training, isGone: true));
        // Clicks without waiting and closes the window in the same step, before the server's
        // answer can arrive. The reload has to happen although the window that asked for it is
        // gone.
        LoosePath.Find("btn_sure/btn_languageButton")!.Get<GameButton>()!.Clicked.Invoke();
        CoreUtils.uiManager.CloseUI(UI.s_ChangeCivilization, IsForceClose: true);

        ReachGame();
        Assert.Equal((Solkhar, 0), (Player.Country, Bag.GetItemNum(Token)));
    }

    [Fact]
    public void The_list_of_effects_counts_down_and_closes_with_the_last()
    {
        StartStatus(ShortShield);
        StartStatus(FoodBoost);
        UI.s_buffList.Show(Vector3.Zero);
        // The shield lasts eight hours, and the row must count down on its own to three seconds
        // less.
        Driver.Expect("UI_Item_BuffListItem[1]/lbl_buffTime", "07:59:57");

        Receive(new MsgGS2CLRemoveStatusNotice { StatusId = ShortShield });
        Driver.WaitUntilGone("UI_Item_BuffListItem[1]");
        // With the last effect gone the window closes by itself.
        Receive(new MsgGS2CLRemoveStatusNotice { StatusId = FoodBoost });
        WaitUntilClosed(UI.s_buffList);
    }

    private void StartStatus(int id) => LocalServer.Run(turn =>
    {
        Statuses.Start(turn, turn.PlayerOf(1), turn.Tables.Get<NormalStatusDefine>(id));
        return id;
    });

    /// <summary>
    /// Creates the rival on the server alone, so the client has to ask for him. The id returned is
    /// what the window and the replies go by.
    /// </summary>
    private long AddRival(string name) => LocalServer.Run(turn =>
    {
        var rival = NewPlayer.Create(turn, Solkhar);
        rival.Rename(name);
        return rival.Id;
    });
}
