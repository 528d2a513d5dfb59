/*
 * Tests the page on which a new player chooses a civilisation, and the same page when it later
 * offers a change for gems. Most tests call Welcome to get there, tap flags with Choose and then
 * compare what is shown with what the server or the player's data holds. Choose waits until the
 * page has turned, because taps during the turn are ignored. Refusals show up as a tip, with the
 * chosen part of the page still missing.
 */
using Engine.UI;
using Protomsg;

namespace Client.Tests;

public class CivilisationChoiceTests : LoginTest
{
    private const string Finger = "UI_10009";

    /// <summary>
    /// Looked up anew on each use, because a restart brings a new facade and with it another proxy.
    /// </summary>
    private static PlayerProxy Player => Facade.RetrieveProxy<PlayerProxy>()!;

    [Fact]
    public void Hidden_rows_are_left_out_and_locked_ones_come_last()
    {
        (int Show, int Lock)[] rows = [(2, 0), (1, 1), (1, 0), (0, 0), (1, 1), (1, 0)];

        // The ids are the positions in rows. Id 3 has ifShow 0 and drops out. The rest is ordered
        // by ifShow, then by ifLock, then as in the table, so the locked 1 and 4 follow 2 and 5,
        // but the unlocked 0 comes after them because its ifShow is 2.
        var listed = CreateCharMediator.Listed(
            rows.Select((row, id) => new ChooseInfluenceDefine { id = id, ifShow = row.Show, ifLock = row.Lock }));

        Assert.Equal([2, 5, 1, 4, 0], listed.Select(row => row.id));
    }

    [Theory]
    [InlineData(0, 101, "Aldermark", "Building speed +5%", "hero_edric")]
    [InlineData(1, 201, "Solkhar", "Troop load +10%", "hero_samira")]
    [InlineData(2, 301, "Myrrowen", "Archer attack +5%", "hero_ilwen")]
    public void The_civilisation_that_is_shown_becomes_the_players(int flag, int id, string name, string bonus, string hero)
    {
        Welcome();
        // Another flag is shown first (for flag 2 it is 0), so the test fails if the first choice
        // sticks.
        Choose((flag + 1) % 3);
        Choose(flag);

        Assert.Equal(name, Driver.TextOf("lbl_countryName"));
        Assert.Contains(bonus, Driver.TextOf("lbl_spDes"));
        Assert.Equal(hero, Driver.WaitFor("pl_heroOffset").Get<SkeletonGraphic>()!.Data!.Name);
        StepUntil(() => Audio.Audible.Contains(name.ToLowerInvariant()), "its music");
        Driver.Tap("UI_btn_ok");
        ReachGame();

        Assert.Equal(id, Player.GetCivilization());
        Assert.False(CoreUtils.uiManager.ExistUI(UI.s_CreateCharacter));
        // Pins the order of the login steps after the choice. Step 65 is left out of the
        // comparison.
        Assert.Equal([61, 62, 68, 70, 75, 80, 100], Steps.Where(step => step is > 60 and not 65));
    }

    [Fact]
    public void Without_consent_nothing_is_selected_and_the_fingers_do_not_return()
    {
        Welcome();
        // The finger has to be seen once, or its absence at the end would prove nothing.
        Driver.WaitFor(Finger);
        Driver.Tap("ck_proto");

        Choose(0);

        ExpectTip(Text(100037));
        Assert.Null(LoosePath.Find("pl_charChoose"));
        // A refresh fills the rows again, which is a moment when the fingers could come back.
        LoosePath.Find("sv_list_country")!.Get<ListView>()!.ForceRefresh();
        Driver.Pause(1.5);
        Assert.Null(LoosePath.Find(Finger));
    }

    [Fact]
    public void A_locked_civilisation_is_refused()
    {
        Start();
        // The row can be changed only once the tables are loaded, and has to be changed before the
        // page lists it. Being third already, 301 keeps its place when it is locked.
        CoreUtils.dataService.QueryRecord<ChooseInfluenceDefine>(301)!.ifLock = 1;
        ReachChoice();

        Choose(2);

        ExpectTip(Text(300108));
        Assert.Null(LoosePath.Find("pl_charChoose"));
    }

    [Fact]
    public void While_the_page_turns_neither_a_flag_nor_the_button_counts()
    {
        Welcome();
        Choose(0);

        // The clicks are raised directly and without a pause. The first starts the turn to
        // Solkhar, and the other two fall into it. MCampId 0 shows that the button has confirmed
        // nothing.
        foreach (var path in new[] { Flag(1), Flag(2), "UI_btn_ok/btn_languageButton" })
            LoosePath.Find(path)!.Get<GameButton>()!.Clicked.Invoke();
        Driver.Pause(1);

        Assert.Equal(("Solkhar", 0), (Driver.TextOf("lbl_countryName"), Net.MCampId));
    }

    [Fact]
    public void The_back_key_closes_the_policy_but_never_the_choice()
    {
        Welcome();
        Driver.Tap("btn_proto/btn_treaty");
        Driver.Expect("UI_Win_WebView", Text(1907030));

        PressBack();
        WaitUntilClosed(UI.s_WebView);
        PressBack();
        PressBack();

        Choose(1);
        Assert.Equal("Solkhar", Driver.TextOf("lbl_countryName"));
    }

    [Fact]
    public void A_creation_that_fails_leads_back_to_the_choice()
    {
        Welcome();
        Choose(1);
        // Only the next login request is refused, so the second attempt can succeed, with 301 and
        // not the 201 of the first.
        LocalServer.Faults.RefuseNext<MsgCL2LSLoginRequest>(1028);

        Driver.Tap("UI_btn_ok");
        Answer(Text(100033));
        WaitFor(UI.s_Loading);
        WaitFor(UI.s_CreateCharacter);
        Choose(2);
        Driver.Tap("UI_btn_ok");
        ReachGame();

        Assert.Equal(301, Player.GetCivilization());
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(100_000, true)]
    public void A_change_is_offered_for_another_civilisation_at_its_price(long gems, bool canPay)
    {
        StartInGame();
        Player.Denar = gems;
        Facade.RetrieveProxy<CurrencyProxy>()!.UpdateCurrency();
        // Silences the reminder before a purchase, so that the tap on the price leads on at once.
        TipRemindProxy.HideRemindIgnoreTime(TipRemindProxy.StoreBuyRemind);
        CoreUtils.uiManager.ShowUI(UI.s_PlayerChangeCivilization, data: 1);
        Driver.Expect("lbl_countryName", "Aldermark");
        Assert.Null(LoosePath.Find("UI_change") ?? LoosePath.Find("UI_btn_ok"));
        var requested = new List<(UIInfo, int?)>();
        // Set only after the page is open, so that the list holds just the windows asked for from
        // here on. The id is null if a window is not given a civilisation, as with the one for
        // missing gems.
        CoreUtils.uiManager.SetCheckIsLoadingWaitCallback((window, _, data) =>
        {
            requested.Add((window, (data as ChooseInfluenceDefine)?.id));
            return true;
        });

        Choose(1);
        var price = CoreUtils.dataService.QueryRecord<ItemDefine>(CoreUtils.Config.civilizationAlterItem)!.price_gem;
        Assert.Equal(ClientUtils.FormatComma(price), Driver.TextOf("UI_change/lbl_line2"));
        Driver.Tap("UI_change");

        Assert.Equal([canPay ? (UI.s_ChangeCivilization, 201) : (UI.s_GemShort, null)], requested);
        Driver.Tap("UI_Model_Interface/btn_back");
        WaitUntilClosed(UI.s_PlayerChangeCivilization);
        Assert.True(IsShown(UI.s_mainInterface));
    }

    private static string Flag(int index) => $"CreateCharFlagItem[{index}]/img_civilization";

    private void Welcome()
    {
        Start();
        ReachChoice();
    }

    private void Choose(int flag)
    {
        Driver.Tap(Flag(flag));
        Driver.Pause(0.8);
    }
}
