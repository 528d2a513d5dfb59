/*
 * Opens the window that lists the player's armies and checks its rows and its notes page. AddOwn
 * puts a caravan or scout on the map, the test hands it to its proxy, and OpenFirstRow then opens
 * the window and waits for the row. The data given to Open decides the mode: null shows the list,
 * an ArmyShowViewData only the notes.
 */
using Protomsg;
using static Protomsg.EntityPropertyType;

namespace Client.Tests;

public class OverviewTests : MarchTest
{
    /// <summary>
    /// Looks the mediator up at each access, so it works only while the window is open; Open waits
    /// for that.
    /// </summary>
    private static UI_Win_ArmyShowView Window => Shortcuts.FindMediator<UI_Win_ArmyShowMediator>()!.view;

    [Fact]
    public void A_caravan_shows_its_load_and_is_recalled_once_a_tap()
    {
        var package = new GuildTransportPackage { FromPlayerId = (ulong)Player.Rid, ToPlayerId = Stranger, ToPlayerName = "Brenna" };
        package.ResourceSet.Add(new TransportResource { SubType = (uint)EnumCurrencyType.food, Value = 1500 });
        AddOwn(EntityType.KEntityTypeTransport, Part(KEntityPropertyTypeTransport, new TransportData { TransportIndex = 7 }),
            Part(KEntityPropertyTypeTransportCommand, new TransportCommand { CommandPackage = new() { GuildPackage = package } }));
        // The lookup by id finds the caravan only after AddOwn has delivered its notice, so the
        // order matters.
        Shortcuts.Proxy<TransportProxy>().AddTransport(TroopHelp.GetTransportLandObjData(Own)!);

        var row = OpenFirstRow().ViewAs<UI_Item_ArmyShowView>();
        // Refreshes the list while the row exists. If that attached the click handler again, the
        // one tap below would send two requests and Assert.Single would fail.
        Facade.SendNotification(CmdConstant.OnTroopDataChanged);
        row.m_btn_return_GameButton.Clicked.Invoke();
        row.m_btn_info2_GameButton.Clicked.Invoke();

        Assert.Equal(7u, Assert.Single(Sent<MsgCL2GSTransportRequest>()).TransportIndex);
        Assert.Equal("City of Brenna", row.m_UI_Model_Link_transport.m_UI_Model_Link_LanguageText.text);
        // The index 7 and the value 1500 of the package come back as the caravan's name and its
        // load, with a thousands separator.
        Assert.Equal(("Caravan 7", "Load: 1,500"), (Window.m_lbl_name2_LanguageText.text, Window.m_lbl_count2_LanguageText.text));
    }

    [Fact]
    public void A_scout_has_a_row_of_its_own()
    {
        var command = new ScoutCommand
        {
            TargetType = ScoutCommandTarget.KScoutCommandTargetMoveBack, CommandStatus = ScoutCommandStatus.KScoutCommandStatusMoving,
        };
        AddOwn(EntityType.KEntityTypeScout, Part(KEntityPropertyTypeScout, new EntityScoutData { ScoutIndex = 1 }),
            Part(KEntityPropertyTypeScoutCommand, command));
        Shortcuts.Proxy<ScoutProxy>().UpdateActiveScout(TroopHelp.GetScoutLandObjData(Own));

        var row = OpenFirstRow().ViewAs<UI_Item_Scout_SubView>();

        Assert.StartsWith("Returning", row.m_lbl_desc_LanguageText.text);
        // The scout stands at (90, 90) on the map, and the link shows 15: displayed coordinates
        // are map units divided by 6.
        Assert.Equal("X:15 Y:15", row.m_pl_Link.m_UI_Model_Link_LanguageText.text);
    }

    [Fact]
    public void The_expedition_gets_only_the_notes()
    {
        // Any data object instead of null hides the list, so the back button has no list to return
        // to and must close the window.
        Open(new ArmyShowViewData());
        Assert.False(Window.m_pl_list_Animator.Object.Active);

        Window.m_UI_Model_Window_Type2.m_btn_back_GameButton.Clicked.Invoke();

        StepUntil(() => !UI.s_WinArmyShow.IsOpen);
    }

    [Fact]
    public void Who_leaves_the_notes_while_they_load_is_back_at_the_list()
    {
        Open(null);
        Clock.Run(1);
        Window.m_btn_blet_GameButton.Clicked.Invoke();
        // Back is pressed before the clock runs on, while the notes are still loading. Their late
        // arrival must not bring the notes up over the list.
        Window.m_UI_Model_Window_Type2.m_btn_back_GameButton.Clicked.Invoke();
        Clock.Run(1);

        Assert.Equal((true, false), (Window.m_pl_list_Animator.Object.Active, Window.m_pl_notes_Animator.Object.Active));
    }

    private static void AddOwn(EntityType type, params SyncData[] parts) =>
        Receive(new MsgGS2CLAddPlayerEntityNotice { SyncData = { Entity(Own, type, 0, At(90, 90), [Owner(Player.Rid), .. parts]) } });

    /// <summary>
    /// Showing a window takes several steps of the game; without the wait, Window would find no
    /// mediator.
    /// </summary>
    private void Open(object? data)
    {
        UI.s_WinArmyShow.Show(data);
        StepUntil(() => Shortcuts.FindMediator<UI_Win_ArmyShowMediator>() != null);
    }

    private SceneObject OpenFirstRow()
    {
        Open(null);
        // The list creates its items after the window has opened, so the first may be missing or
        // still without its object.
        StepUntil(() => Window.m_sv_armys_ListView.GetItemByIndex(0)?.go != null);
        return Window.m_sv_armys_ListView.GetItemByIndex(0)!.go!;
    }
}
