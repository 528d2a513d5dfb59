/*
 * Plays ranking events through the real windows: developer commands move the time and give the
 * player a score, then the driver taps tabs and reads labels. The time has to be moved first, as
 * the score is meant for an event that is running by then. The same score of 400000 is looked for
 * throughout, shown as 400,000.
 */
namespace Client.Tests;

public sealed class EventRankingTests : PlayerTest
{
    private const int Contest = 3011, Ride = 3031, Day = 86400;

    [Fact]
    public void A_contest_shows_its_stages_and_the_whole_and_the_rolls_of_past_ones()
    {
        Gm($"time +{5 * Day}");
        Gm($"score {Contest} 400000");
        UI.s_activityRankPop.Show(new EventRankPopViewData { activityId = Contest, sourceType = 2, ckType = 2 });
        Driver.Expect("pl_playermes/lbl_source", "400,000");
        Driver.Expect("sv_stage_list/UI_Item_EventTypeRankTitle", "Stage 1: The Hunt");
        Driver.Expect("pl_stage_05/lbl_stageRank1_2", "1");
        Driver.Tap("=Overall");
        Driver.Expect("sv_total_list/UI_Item_EventTypeRankItem", "400,000");
        Driver.Tap("btn_reward");
        Driver.Expect("UI_Win_EventTypeRankReward/lbl_desc", "all five stages");
        Driver.Tap("UI_Win_EventTypeRankReward/=Stage");
        Driver.Expect("UI_Win_EventTypeRankReward/lbl_desc", "one stage");

        // Five more days take the clock past the contest, which then appears in the roll of past
        // ones.
        Gm($"time +{5 * Day}");
        UI.s_strongerPlayerRank.Show();
        Driver.Expect("UI_Win_StrongerPlayerRank/UI_Item_StrongerPlayerRank", "Contest 1");
        Driver.Expect("UI_Win_StrongerPlayerRank/UI_Item_EventTypeRankItem_2", "400,000");
    }

    [Fact]
    public void Who_is_in_no_alliance_has_no_place_among_the_alliances()
    {
        Gm($"time +{Day}");
        Gm($"score {Ride} 400000");
        UI.s_activityRankPop.Show(new EventRankPopViewData { activityId = Ride, sourceType = 3, ckType = 1 });
        // The window opens on the alliances, where a player without one gets a dash; the score
        // itself is still found under the personal tab.
        Driver.Expect("pl_playermes/lbl_rank", "-");
        Driver.Tap("=Personal");
        Driver.Expect("pl_playermes/lbl_source", "400,000");
    }

    [Fact]
    public void An_event_is_shown_when_its_pictures_and_the_players_score_are_there()
    {
        Gm($"time +{Day}");
        Gm($"score {Ride} 400000");
        UI.s_eventDate.Show();
        Driver.Tap("UI_Win_EventDate/=Ride of the Valley");
        Driver.WaitUntilSeen("UI_Item_EventTribeKing", isSeen: true);
        // Score and sprites are checked as soon as the panel is seen, so a panel shown before they
        // have loaded fails here.
        Assert.Equal("400,000", Driver.TextOf("UI_Item_EventTribeKingScore1/lbl_score_num"));
        Assert.All(Driver.WaitFor("UI_Item_EventTribeKing").GetAllInChildren<PolygonImage>(), image => Assert.NotNull(image.Sprite));
    }
}
