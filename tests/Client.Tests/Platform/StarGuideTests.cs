/*
 * Plays through the rating window: liking leads to the store page and a reward, disliking to a
 * written proposal. The constructor brings the player into the game and then starts collecting
 * tracked events and server replies. Ask sets the rating mode and opens the window, and the tests
 * steer the local server through its faults to see what the window shows.
 */
using Protomsg;

namespace Client.Tests;

public sealed class StarGuideTests : LoginTest
{
    private const string Window = "UI_IF_StarGuide";

    private readonly List<TrackedEvent> _tracked = [];
    private readonly List<Notification> _replies;

    public StarGuideTests()
    {
        // The client has to be running first, as the two lines after it subscribe to the SDK and
        // the messages of this run.
        StartInGame();
        StandInSdk.Current.Outside.Tracked += _tracked.Add;
        _replies = Listen(nameof(MsgGS2CLPlayerStarRatingReply));
    }

    [Fact]
    public void A_refused_reward_is_not_shown_as_given_and_a_second_try_gets_it()
    {
        Ask(TessivAppRatingMode.Standard);
        Driver.Expect($"{Window}/lbl_desc", "100");
        Driver.Tap("UI_Like");
        // Refuses a single request, so the second tap gets through. The fault is set before the
        // tap that sends the request.
        LocalServer.Faults.RefuseNext<MsgCL2GSPlayerStarRatingRequest>((int)ErrorCode.KBaseAlreadyStarReward);
        Driver.Tap("UI_Model_score");
        StepUntil(() => _replies.Count == 1);
        ExpectTip(Text(1907054));
        // After the refusal the text must still be the one from before the reward.
        Assert.Equal(Text(101310), Driver.TextOf("lbl_Text2"));

        Driver.Tap("UI_Model_score");
        StepUntil(() => _replies.Count == 2);
        Assert.Equal((Text(101304), Text(101311)), (Driver.TextOf("lbl_Text1"), Driver.TextOf("lbl_Text2")));
        Assert.Null(LoosePath.Find("UI_Model_score"));
        Assert.Contains(StandInUrls.Page("rate"), Browsed);
    }

    [Fact]
    public void A_proposal_needs_a_text_and_is_sent_once()
    {
        Ask(TessivAppRatingMode.Standard);
        Driver.Tap("UI_Dislike");
        Driver.Tap("UI_Model_proposal");
        Driver.Tap("UI_Model_Submit");
        Driver.Expect("TipLayer", Text(101312));
        // An empty proposal stops at the tip, before anything is tracked or sent.
        Assert.Empty(_tracked);

        Driver.Tap("ipt_desc");
        Driver.Type("More dragons");
        Driver.Tap("UI_Model_Submit");
        StepUntil(() => _replies.Count == 1);
        Assert.Equal(Text(101306), Driver.TextOf("lbl_Text1"));
        var feedback = Assert.Single(_tracked);
        Assert.Equal(("1", 5, "More dragons"), (feedback.Name, feedback.Parameters["score"], feedback.Parameters["content"]));
    }

    [Fact]
    public void A_silent_server_does_not_hold_the_player_in_the_window()
    {
        Ask(TessivAppRatingMode.Standard);
        LocalServer.Faults.IgnoreNext<MsgCL2GSPlayerStarRatingRequest>();
        Driver.Tap("UI_Like");
        Driver.Tap("UI_Model_score");
        // The second tap comes while the first request is unanswered and must not open another
        // page.
        Driver.Tap("UI_Model_score");
        Assert.Single(Browsed);

        PressBack();
        WaitUntilClosed(UI.s_StarGuide);
    }

    /// <summary>
    /// Minimized goes straight to the rating page without a window; Disable does neither.
    /// </summary>
    [Theory]
    [InlineData(TessivAppRatingMode.Disable, 0)]
    [InlineData(TessivAppRatingMode.Minimized, 1)]
    public void The_other_modes_open_no_window(TessivAppRatingMode mode, int pages)
    {
        Ask(mode);
        Assert.False(CoreUtils.uiManager.ExistUI(UI.s_StarGuide));
        Assert.Equal(pages, Browsed.Count);
    }

    private void Ask(TessivAppRatingMode mode)
    {
        Switches.RatingMode = mode;
        Send(CmdConstant.OpenAppRating);
        // Gives a window time to appear, without which the check that none is open would pass too
        // early.
        Step(10);
    }
}
