/*
 * Checks how victories unlock the next expedition stage, how the table coordinates of a stage
 * become a page and a place on it, and how expedition requests reach their answerer. Record writes
 * the victories into the player's role, from which ExpeditionProgress reads them.
 */
using SprotoType;

namespace Client.Tests;

public class ExpeditionChapterTests : PlayerTest
{
    private const long ExpeditionInfoTag = 101;

    [Theory]
    [InlineData("", 1)]
    [InlineData("1", 2)]
    [InlineData("1 2 3", 4)]
    [InlineData("1 2 3 4 5 6 7 8 9 10 11 12", 12)]
    public void The_next_stage_is_the_first_that_follows_a_victory(string won, int next)
    {
        Record([.. won.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(long.Parse)]);

        // Victories 1 to 3 give stage 4, but with all twelve won the result stays 12 instead of
        // passing the last stage.
        Assert.Equal(next, ExpeditionProgress.GetLastUnlockLevelId());
        // Stage 12 is open only when it is itself the next stage.
        Assert.Equal(next < 12, !ExpeditionProgress.IsOpen(Shortcuts.Data.Get<ExpeditionDefine>(12)));
    }

    [Fact]
    public void A_stage_on_the_line_between_two_pages_stands_at_the_foot_of_the_upper_one()
    {
        var first = Shortcuts.Data.Get<ExpeditionDefine>(1);
        var place = new Vector2(first.battleCoordinate[0], first.battleCoordinate[1]);
        // A page is half as high as the stage's y, so the stage lies at exactly two page heights
        // and must count to page 1. Its place there is measured from the page's centre: x less
        // 1440 / 2, and y half a page below, which is place.Y / 4.
        var road = new ChapterRoad(new Vector2(1440, place.Y / 2));

        Assert.Equal(1, road.PageOf(first));
        Assert.Equal(new Vector2(place.X - 720, -place.Y / 4), road.FlagsOf(1).Find(flag => flag.ExpeditionId == 1)!.PosInItem);
    }

    [Fact]
    public void Without_anybody_to_answer_a_request_is_refused_and_with_him_it_arrives()
    {
        var expedition = Shortcuts.Proxy<ExpeditionProxy>();
        List<object> heard = [];

        Assert.False(expedition.RequireOpen());
        expedition.Answerer = heard.Add;
        expedition.TroopMarchToEnemy(1, 2, null);

        Assert.Equal(2, Assert.IsType<Expedition_March.request>(Assert.Single(heard)).targetArg!.targetObjectIndex);
    }

    private static void Record(long[] won)
    {
        // Without victories the role has no expedition info and the list of changed tags stays
        // empty.
        var role = new RoleInfo
        {
            rid = Player.Rid, name = "Aldric", createTime = 1,
            expeditionInfo = won.Length == 0 ? null : won.ToDictionary(id => id, id => new ExpeditionInfo { id = id, star = 1 }),
        };
        Player.SetCrrRoleID(role.rid);
        Player.UpdateRoleInfo(role, won.Length == 0 ? [] : [ExpeditionInfoTag]);
    }
}
