/*
 * Checks what the map shows about marches: the camp colour of a troop, the buttons and strength in
 * the army pop-up, and the marker left by an order. The pop-up is instantiated anew for each test,
 * since the test framework creates a new instance of the class every time. Buttons reads the
 * active ones from it at the moment of asking.
 */
using Protomsg;
using static Client.HUDHelp.TroopCampColor;

namespace Client.Tests;

public class MarchHudTests : MarchTest
{
    private readonly UI_Pop_WorldArmyCmdView _popUp;

    public MarchHudTests() => _popUp = Assets.Instantiate("UI_Pop_WorldArmyCmd").ViewAs<UI_Pop_WorldArmyCmdView>();

    private GameButton[] Buttons => [.. _popUp.gameObject.GetAllInChildren<GameButton>().Where(button => button.Object.ActiveInHierarchy)];

    [Fact]
    public void A_stranger_is_red_only_while_he_attacks_the_player_or_an_ally()
    {
        var (own, stranger, third) = (AddMarch(1), AddForeignMarch(), AddForeignMarch(Target + 1));
        Assert.Equal((Green, White), (HUDHelp.GetTroopCampColor(own), HUDHelp.GetTroopCampColor(stranger)));

        // The attacked march belongs to nobody the player is allied with, so the stranger stays
        // white until both share a guild below.
        stranger.targetId = third.objectId;
        Assert.Equal(White, HUDHelp.GetTroopCampColor(stranger));

        // The same attack now turns the stranger red, because the shared guild id makes its victim
        // an ally, shown in blue.
        Player.GuildId = third.guildId = 77;
        Assert.Equal((Red, Blue), (HUDHelp.GetTroopCampColor(stranger), HUDHelp.GetTroopCampColor(third)));

        (stranger.targetId, stranger.marchTargetId) = (0, own.objectId);
        Assert.Equal(Red, HUDHelp.GetTroopCampColor(stranger));

        stranger.marchTargetId = 0;
        // With both target fields at 0, the player's own list of attackers is enough to keep the
        // stranger red.
        own.UpdateAtkIdList(Target);
        Assert.Equal(Red, HUDHelp.GetTroopCampColor(stranger));
    }

    [Fact]
    public void Each_command_of_the_latest_list_has_one_button_and_one_tap()
    {
        var tapped = new List<object?>();
        // Going from 4 to 2 shows whether surplus buttons are hidden, and repeating 2 whether
        // listeners pile up. Either failing would add entries to the expected taps 0 and 1.
        foreach (var count in new[] { 4, 2, 2 })
        {
            _popUp.m_UI_Item_CMDBtns.SetBtnParams(
                [.. Enumerable.Range(0, count).Select(index => new CMDBtnsParam { ClickParam = index, OnBtnClickListener = tapped.Add })]);
        }

        Array.ForEach(Buttons, button => button.Clicked.Invoke());
        _popUp.m_UI_Item_CMDBtns.SetBtnParams([]);

        Assert.Equal([0, 1], tapped);
        Assert.Empty(Buttons);
    }

    [Fact]
    public void A_strangers_rally_hides_its_strength_and_the_own_takes_no_commands()
    {
        var rallies = Shortcuts.Proxy<RallyTroopsProxy>();

        HUDHelp.OnRallyTroopHud(_popUp, AddForeignMarch(), rallies, null);
        Assert.Equal(("????", 3), (_popUp.m_lbl_count_LanguageText.text, Buttons.Length));

        HUDHelp.OnRallyTroopHud(_popUp, AddMarch(1, soldiers: 12_000), rallies, null);
        Assert.Equal(("12,000", 0), (_popUp.m_lbl_count_LanguageText.text, Buttons.Length));
    }

    [Fact]
    public void Orders_in_quick_succession_leave_one_marker_at_the_last_place()
    {
        AddMarch(1);
        // Positions are in thousandths of a map unit, so the last order at (9000, 7000) leaves its
        // marker at (9, 0, 7).
        foreach (var x in new[] { 5000, 9000 })
        {
            Marches.TroopMapMarCh(1, TroopAttackType.Space, 0, new TroopPosInfo { x = x, y = 7000 });
            Receive(new MsgGS2CLMarchCommandReply());
        }

        Driver.Pause(0.2);

        Assert.Equal(new Vector3(9, 0, 7), Assert.Single(Scene.Find("SceneObject/TroopLine_root")!.Children.ToArray()).Position);
    }
}
