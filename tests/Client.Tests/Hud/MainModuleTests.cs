/*
 * Checks which modules of the main screen are shown while windows, scenes, the guide and plain
 * requests compete for them. Shown reduces the mediator's state to one set of flags, which tests
 * compare with the set noted at the start. Windows are opened for real, whereas scenes and guide
 * steps are told to the mediator alone.
 */
using Engine.UI;
using static Client.EnumMainModule;

namespace Client.Tests;

public class MainModuleTests : PlayerTest
{
    private static MainInterfaceMediator Main => Shortcuts.Global<MainInterfaceMediator>();

    private static EnumMainModule Shown => Main.m_moduleState.Where(module => module.Value).Aggregate(None, (all, one) => all | one.Key);

    [Fact]
    public void The_modules_come_back_when_the_last_window_has_closed_and_not_before()
    {
        var usual = Shown;
        Open(UI.s_PlayerInfo);
        Open(UI.s_quickUseRss, 0);
        Assert.Equal(None, Shown);

        Shut(UI.s_quickUseRss);
        // Closing a closed window, or one that was never opened, must not count as a closing; the
        // player window is still open.
        UI.s_quickUseRss.Close();
        UI.s_bagInfo.Close();
        Assert.Equal(None, Shown);

        Shut(UI.s_PlayerInfo);
        Assert.Equal(usual, Shown);
    }

    [Fact]
    public void A_module_that_has_slid_out_takes_no_taps()
    {
        // The point is taken before hiding, because the button moves away and the ray must test
        // its old place.
        var bag = Driver.PointOf("UI_Item_Features/UI_Model_Item");
        var reaches = () => UIRaycast.Top(bag).Object?.Name == "UI_Model_Item";

        Send(CmdConstant.HideMainCityUI, (int)Features);
        Step();
        Assert.False(reaches());

        Send(CmdConstant.ShowMainCityUI);
        Driver.Pause(0.5);
        Assert.True(reaches());
    }

    public static TheoryData<string, string, EnumMainModule> Scenes => new()
    {
        { CmdConstant.AgeStart, CmdConstant.AgeEnd, CurAge },
        { CmdConstant.ShowNPCDiaglog, CmdConstant.OnNPCDiaglogEnd, None },
    };

    [Theory]
    [MemberData(nameof(Scenes))]
    public void A_scene_chooses_its_own_modules_and_outranks_other_requests(string begin, string end, EnumMainModule during)
    {
        var usual = Shown;
        Tell(begin);
        // Neither the request to hide the chat nor the loaded city may alter the scene's choice,
        // and neither leaves a trace after its end.
        Tell(CmdConstant.HideMainCityUI, (int)Chat);
        Tell(CmdConstant.OnCityLoadFinished);
        Assert.Equal(during, Shown);

        Tell(end);
        Assert.Equal(usual, Shown);
    }

    [Fact]
    public void The_guide_locks_modules_until_a_step_asks_for_them_or_it_ends()
    {
        const int ChatRow = 4;
        var usual = Shown;
        GuideProxy.IsOpenGuide = true;
        Player.NoviceGuideStep = 0;

        Tell(CmdConstant.OnGuideMainInterfaceModule, new GuideDefine { showUi = [ChatRow] });
        // Three modules are shown at this step besides the chat that its row asks for. Mail is not
        // among them, so a direct request for it is refused.
        Assert.Equal(PlayerPowerInfo | PlayerResources | SearchOrBuild | Chat, Shown);
        Main.OnShowModule(Mail, show: true);
        Assert.False(Main.m_moduleState[Mail]);

        // The flag is cleared before the notification, so the mediator finds no guide running when
        // it restores the modules.
        GuideProxy.IsOpenGuide = false;
        Tell(CmdConstant.GuideFinished);
        Assert.Equal((usual, MainInterfaceMediator.MainMenuState.OnNormal), (Shown, Main.CurrentMainMenuState));
    }

    /// <summary>Only the main screen hears it, so no dialogue or film starts.</summary>
    private static void Tell(string name, object? body = null) => Main.HandleNotification(new Notification(name, body));

    private void Open(UIInfo window, object? data = null)
    {
        window.Show(data);
        WaitFor(window);
    }

    private void Shut(UIInfo window)
    {
        window.Close();
        WaitUntilClosed(window);
    }
}
