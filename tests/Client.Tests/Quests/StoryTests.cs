/*
 * Plays conversations, chapter beats and the story mask through notifications, and judges them by
 * what the screen shows and which end notifications are heard. Most tests show group 9001 and read
 * its lines in order from the dialog's text label, tapping to move on. The choice of model, name
 * and voice is tested on a row built by hand, without a dialog.
 */
namespace Client.Tests;

public class StoryTests : PlayerTest
{
    private const int FirstMeeting = 9001;

    [Fact]
    public void A_conversation_tells_its_end_however_it_goes_and_the_next_can_start_inside_that_call()
    {
        // Expected ends are 9001, 404, 7. Showing 9001 again while it is open starts it over
        // without telling an end, so it is in the list once, from the back press.
        var ended = Listen(CmdConstant.OnNPCDiaglogEnd, CmdConstant.OnChapterDiaglogEnd);
        var next = new Queue<int>([404]);
        // Each end makes a new command, but they share this queue. The end of 9001 takes 404 and
        // shows it from inside the notification; the end of 404 finds the queue empty, which stops
        // the chain.
        Facade.RegisterCommand(CmdConstant.OnNPCDiaglogEnd, () => new Continue(next));

        Send(CmdConstant.ShowNPCDiaglog, FirstMeeting);
        Driver.Expect("UI_Win_NPCDialog/lbl_text", "Welcome home");
        Driver.Tap("btn_noTextButton");
        Driver.Expect("UI_Win_NPCDialog/lbl_text", "counted everything");
        Send(CmdConstant.ShowNPCDiaglog, FirstMeeting);
        Driver.Expect("UI_Win_NPCDialog/lbl_text", "Welcome home");
        PressBack();
        StepUntil(() => ended.Count == 2, "the empty conversation to end");
        Send(CmdConstant.ShowChapterDiaglog, 7);
        StepUntil(() => ended.Count == 3, "the chapter's beat to end");

        Assert.Equal([FirstMeeting, 404, 7], ended.Select(each => each.Body));
    }

    [Fact]
    public void A_line_that_nobody_can_read_yet_is_not_tapped_away()
    {
        Driver.Tap(Screen.Size / 2);
        Send(CmdConstant.ShowNPCDiaglog, FirstMeeting);
        // Four quick taps, 0 to 120 to the right of the centre, must leave the first line
        // standing. Only the later tap on the button moves on, and the two taps right after it
        // must not skip the second line either.
        TapAround(4);
        Driver.Expect("UI_Win_NPCDialog/lbl_text", "Welcome home");

        Driver.Tap("UI_Win_NPCDialog/btn_noTextButton");
        TapAround(2);
        Driver.Expect("UI_Win_NPCDialog/lbl_text", "counted everything");

        void TapAround(int taps)
        {
            for (var i = 0; i < taps; i++)
                Driver.Tap(Screen.Size / 2 + new Vector2(40 * i, 0));
            Driver.Pause(1);
        }
    }

    [Fact]
    public void A_speaker_who_changes_sides_brings_her_portrait_along()
    {
        Send(CmdConstant.ShowNPCDiaglog, FirstMeeting);
        foreach (var words in (string[])["Welcome home", "counted everything", "fifty spears", "saw smoke"])
        {
            Driver.Expect("UI_Win_NPCDialog/lbl_text", words);
            Driver.Tap("btn_noTextButton");
        }

        Driver.Expect("UI_Win_NPCDialog/lbl_nameright", "Wren");
        // The name label alone would not show that the portrait moved too, so the skeleton loaded
        // on the right side is checked as well.
        Assert.Equal("hero_wren", ((NPCDialogView)UI.s_NPCDialog.View!).m_spine_hero_right_SkeletonGraphic.Data?.Name);
    }

    [Fact]
    public void A_line_goes_by_civilisation_age_and_language()
    {
        var row = new GuideDialogDefine
        {
            model = "old", npcAgeModel = ["young"], npcName = "101|102", civilization = [101, 201], heroSound = ["first", ""],
            languageSet = [10], soundClient = ["english"],
        };
        (string, int, string?) Read(int civilisation, int age)
        {
            var line = new DialogLine(row, civilisation, age, isMirrored: false);
            return (line.Model, line.NameText, line.VoiceIn(10));
        }

        // Civilisation 201 is second in its list, so it takes name 102 and the second voice, which
        // stays empty and does not fall back to the language. 301 is not listed: name 0, and the
        // voice for language 10. Age 1 takes the first age model; ages 0 and 2 have none and keep
        // "old".
        Assert.Equal([("young", 101, "first"), ("old", 102, ""), ("old", 0, "english")], [Read(101, 1), Read(201, 2), Read(301, 0)]);
        row.model = "1";
        Assert.Equal("hero_samira", Read(201, 1).Item1);
    }

    [Fact]
    public void There_is_one_mask_however_often_it_is_asked_for()
    {
        var layer = CoreUtils.uiManager.GetUILayer((int)UILayer.StoryLayer).Object;

        Send(CmdConstant.HideMask);
        Send(CmdConstant.ShowMask);
        Send(CmdConstant.ShowMask);
        Assert.NotNull(layer.Find("StoryMask"));

        // One hide after two shows must leave nothing: shows are not counted, and a second mask
        // would still be found here.
        Send(CmdConstant.HideMask);
        Assert.Null(layer.Find("StoryMask"));
    }

    private sealed class Continue(Queue<int> groups) : GameCmd
    {
        public override void Execute(Notification notification)
        {
            if (groups.TryDequeue(out var group))
                Send(CmdConstant.ShowNPCDiaglog, group);
        }
    }
}
