/*
 * Checks the map search of RssProxy from both ends: the request that SendSearchRss builds, and
 * what SearchRssCallBack does with a reply.
 */
using Protomsg;

namespace Client.Tests;

public class SearchTests : MarchTest
{
    private static RssProxy Map => Shortcuts.Proxy<RssProxy>();

    /// <summary>
    /// For a resource the parameter is 2 if occupied ones are wanted and 1 if not; for barbarians
    /// it is 0 whatever the flag says.
    /// </summary>
    [Theory]
    [InlineData(SearchType.Farmland, true, 2)]
    [InlineData(SearchType.Gold, false, 1)]
    [InlineData(SearchType.Barbarian, true, 0)]
    public void Only_resources_can_be_asked_for_occupied(SearchType type, bool occupied, uint parameter)
    {
        Map.SendSearchRss((int)type, 3, occupied);

        var request = Assert.Single(Sent<MsgCL2GSMapSearchRequest>());
        Assert.Equal(((int)type, 3u, parameter), ((int)request.SearchType, request.SearchLevel, request.SearchParam));
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(4, true)]
    public void The_view_goes_once_to_an_answer_of_at_least_the_level(uint level, bool isShown)
    {
        // Asks for level 3, so the reply of level 2 falls short and that of level 4 is good
        // enough.
        Map.SendSearchRss((int)SearchType.Farmland, 3, false);

        Map.SearchRssCallBack(
            new MsgGS2CLMapSearchReply { SearchType = MapSearchType.KMapSearchTypeFood, SearchLevel = level, Position = At(130, 140) });

        // Looks for the exact place, since other view requests may have been sent as well.
        Assert.Equal(isShown, Sent<MsgCL2GSViewMapRequest>().Any(request => request.Position.Equals(At(130, 140))));
        Assert.False(Map.SearchRssDef());
    }
}
