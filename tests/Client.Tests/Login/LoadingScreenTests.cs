/*
 * Checks the loading screen: the order of its steps, its bar and caption, its hold on other
 * windows, its service button and the opening film. Some tests let the whole login chain run and
 * wait for the game or the choice of a civilisation. The others call StandStill, which cuts the
 * chain off before the start, so that the notifications sent by the test are what moves the
 * screen.
 */
using Engine.UI;
using Protomsg;

namespace Client.Tests;

public sealed class LoadingScreenTests : LoginTest
{
    private static double Bar => LoosePath.Find("pb_rogressBar")!.Get<Slider>()!.Value;

    private string Caption => Driver.TextOf("lbl_doing");

    [Fact]
    public void A_returning_player_passes_every_step_in_order_and_his_key_is_never_logged()
    {
        ReloadWith(() => { });
        ReachGame();

        // GetValues returns the steps in ascending order, so equality demands each one exactly
        // once and rising.
        Assert.Equal(Enum.GetValues<LoadingProcessEvent>().Select(step => (int)step), Steps);
        Assert.DoesNotContain(Logged, line => line.Contains(Net.MPassword));
    }

    [Fact]
    public void The_percentage_never_goes_back_and_the_update_counts_share_the_bar()
    {
        StandStill();
        Send(CmdConstant.SetLoadingProgress, 60);
        // A step that does not exceed 60 must change neither the caption nor the bar.
        Send(CmdConstant.SetLoadingProgress, LoadingProcessEvent.SendEnterGameRequest);
        Assert.Equal((Text(100034, 60), 0.6), (Caption, Bar));

        Send(CmdConstant.HotfixStartDownload, 4096L);
        // 1024 of 4096 bytes fills a quarter of the bar.
        Send(CmdConstant.HotfixDownloadProgress, 1024L);
        Assert.Equal((Text(100062, "1.00 KB", "4.00 KB"), 0.25), (Caption, Bar));

        Send(CmdConstant.HotfixUnCompress, 10);
        Send(CmdConstant.HotfixUnCompressProgress, 5);
        Assert.Equal((Text(100063, 5, 10), 0.5), (Caption, Bar));

        // With a total of zero the share must come out as 0, not as the NaN of 0 / 0.
        Send(CmdConstant.HotfixPatch, 0);
        Assert.Equal((Text(100305, 0, 0), 0), (Caption, Bar));
    }

    [Fact]
    public void Windows_wait_from_entering_until_the_bar_is_full_and_then_open_in_order()
    {
        StandStill();
        var opened = new List<string>();
        // Handing the reply straight to the mediator puts the screen into its entering state
        // without a server.
        Facade.RetrieveMediator<LoadingMediator>()!.HandleNotification(new(nameof(MsgGS2CLEnterGameReply), new MsgGS2CLEnterGameReply()));
        UIInfo[] asked = [UI.s_AccountSwitch, UI.s_mainInterface, UI.s_reConnecting, UI.s_AccountLoginOther, UI.s_AccountCenter];
        foreach (var window in asked)
            CoreUtils.uiManager.ShowUI(window, () => opened.Add(window.assetName));
        Driver.Pause(0.5);
        // These two may open while the player is entering; the other three are held back.
        Assert.Equal([UI.s_reConnecting.assetName, UI.s_AccountLoginOther.assetName], opened);

        Send(CmdConstant.SetLoadingProgress, LoadingProcessEvent.Complete);
        Driver.Pause(0.5);
        // The slice skips the two windows opened earlier. The main interface was asked for as
        // well, but its callback must not have run.
        Assert.Equal([UI.s_AccountSwitch.assetName, UI.s_AccountCenter.assetName], opened[2..]);
    }

    [Fact]
    public void The_map_behind_it_cannot_be_zoomed()
    {
        StandStill();
        Assert.False(WorldMainCamera.Instance!.canZoom);

        UI.s_Loading.Close();
        Driver.Pause(0.5);
        Assert.True(WorldMainCamera.Instance!.canZoom);
    }

    [Fact]
    public void The_service_button_works_again_after_a_failure_and_the_back_key_only_asks_about_leaving()
    {
        StandStill();
        Switches.Failures[SdkRequest.Url] = "1";
        Driver.Tap("btn_service");
        Assert.Empty(Browsed);

        Switches.Failures.Clear();
        Driver.Tap("btn_service");
        Assert.Single(Browsed);

        PressBack();
        Driver.Expect("UI_Common_Alert", Text(100046));
        Assert.True(IsShown(UI.s_Loading));
    }

    [Fact]
    public void A_film_that_cannot_be_shown_is_skipped()
    {
        Start();
        (CoreUtils.Config.initialCGSwitch, CoreUtils.Config.initialCG) = (1, "absent.webp");

        ReachChoice();
    }

    /// <summary>The screen alone, without the chain behind it.</summary>
    private void StandStill()
    {
        // This has to precede the start: LoadAppConfig then finds no command and the login goes no
        // further.
        Facade.RemoveCommand(CmdConstant.LoadAppConfig);
        Start();
        StepUntil(() => Steps.Length > 0);
    }
}
