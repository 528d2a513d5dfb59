/*
 * Checks the ranking boards as a player sees them: paging, the player's own rank, the rank at the
 * last midnight, and the answers for empty or unknown boards. Each test shapes the world with
 * game-master commands, then asks for pages through the shared helper Page, whose reply carries
 * both the rows and the asker's own standing.
 */
namespace Server.Tests;

public sealed class RankingTests : WorldTest
{
    private const uint AlliancePower = 1, Power = 4, TownHall = 6;

    [Fact]
    public void A_board_comes_in_pages_up_to_its_limit_and_knows_the_rank_of_one_beyond_it()
    {
        var player = Enter();
        Gm(player, "lords 230");

        // With 230 lords and the caller there are 231 players, but the board ends at 200. Start 0
        // counts as 1, as the ranks run from 1 to 200 without a gap. Starts beyond the end, up to
        // the largest uint, give empty pages.
        var pages = new uint[] { 0, 51, 101, 151, 201, uint.MaxValue }.Select(start => Page(player, Power, start)).ToList();

        Assert.Equal([50, 50, 50, 50, 0, 0], pages.Select(page => page.Infos.Count));
        var rows = pages.SelectMany(page => page.Infos).ToList();
        Assert.Equal(Enumerable.Range(1, 200), rows.Select(row => (int)row.Rank));
        Assert.Equal(rows.Select(row => row.Score).OrderDescending(), rows.Select(row => row.Score));
        Assert.Equal(200, rows.DistinctBy(row => row.Misc.PlayerId).Count());
        Assert.InRange(pages[0].SelfRank, 201u, 231u);
    }

    [Fact]
    public void The_last_rank_is_that_of_midnight_and_survives_a_restart()
    {
        Gm(Enter(account: 8), "townhall 5");
        // No midnight has passed yet, so the last rank equals the present one.
        Assert.Equal((2u, 2u), Ranks(Page(Enter(), TownHall)));

        Restart(downSeconds: TimeSpan.SecondsPerDay);
        var player = Enter();
        Assert.Contains("104", player.Notice<MsgGS2CLPlayerBaseNotice>().DisplayPhotoFrame);
        // Rising after midnight changes the rank but not the last rank: the caller goes from 2 to
        // 1, and the other player moves down and still shows 1.
        Gm(player, "townhall 9", "alliance OAK Oathkeepers");

        var page = Page(player, TownHall);
        Assert.Equal(((1u, 2u), 9ul), (Ranks(page), page.SelfScore));
        Assert.Equal([(2u, "OAK"), (1u, "")], page.Infos.Select(row => (row.LastRank, row.Misc.GuildShortName)));
        var champions = player.Ask<MsgGS2ChampionRankBoardInfoReply>(new MsgCL2GSChampionRankBoardInfoRequest()).Infos;
        Assert.Equal(page.Infos[0], champions.Single(champion => champion.RankBoardId == TownHall).Info);

        static (uint, uint) Ranks(MsgGS2CLRankQueryRankBoardReply reply) => (reply.SelfRank, reply.SelfLastRank);
    }

    /// <summary>
    /// A new world has no alliances, so their board is empty yet valid.
    /// </summary>
    [Theory]
    [InlineData(AlliancePower, 0)]
    [InlineData(99u, (int)ErrorCode.KEcrankNoExistRankBoard)]
    public void An_empty_board_is_answered_and_an_unknown_one_refused(uint board, int code)
    {
        var page = Page(Enter(), board);

        Assert.Equal((code, board, 0), (page.ErrorCode, page.RankBoardId, page.Infos.Count));
    }

    private static MsgGS2CLRankQueryRankBoardReply Page(Caller player, uint board, uint start = 1) =>
        player.Ask<MsgGS2CLRankQueryRankBoardReply>(
            new MsgCL2GSRankQueryRankBoardRequest { Type = RankBoardType.KRankBoardTypeCommon, RankBoardId = board, StartRank = start });
}
