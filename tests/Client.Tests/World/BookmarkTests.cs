/*
 * Checks how the bookmark proxy matches server replies to waiting requests, sorts bookmarks into
 * pages and names new ones. Add and edit calls leave a request waiting; a reply takes the request
 * it belongs to, and only then does the bookmark appear or change. Several tests therefore depend
 * on the exact order of requests, refusals and replies. The tests feed in replies by hand or call
 * the proxy's queue methods directly.
 */
using Protomsg;
using Tables;
using static Protomsg.EntityType;

namespace Client.Tests;

public class BookmarkTests : MapTest
{
    private static MapMarkerProxy Marks => Facade.RetrieveProxy<MapMarkerProxy>()!;

    [Fact]
    public void Replies_find_their_requests_past_a_refusal_and_an_edit_shows_in_the_bookmark_that_a_window_holds()
    {
        Marks.AddPersonOrGuildMapMarker(1002, "refused", 1, 1);
        Marks.AddPersonOrGuildMapMarker(2000, "the alliance's", 2, 2);
        Marks.AddPersonOrGuildMapMarker(1000, "mine", 12.3456f, 7.0009f);
        // Three requests wait here. The reply below yields "mine", so both the refused one and the
        // alliance's, of type 2000, are passed over.
        Marks.DropUnanswered();
        Marks.UpdateMapMarkerByOwner([Marks.GetOwnerByWillRequestQueue(Id, time: 5)!]);
        // The lookup has a tolerance: the bookmark lies nearly 1 away on x and 1 on y. Positions
        // are cut to thousandths, not rounded, so 12.3456 is kept as 12.345.
        Assert.True(Marks.IsPersonContainsByPos(13.3f, 6, out var held));
        Assert.Equal((Id, "mine", new Vector2(12.345f, 7)), (held.markerIndex, held.description, held.pos));

        // No bookmark has the id 7, and this edit must not take the reply meant for the next one.
        Marks.EditPersonMapMarker(7, 1001, "nobody's");
        Marks.EditPersonMapMarker(Id, 1001, "a friend");
        Assert.Equal("mine", held.description);
        Marks.UpdateMapMarkerByOwner([Marks.GetOwnerByWillRequestQueue(Id, time: 6)!]);

        // The held object was fetched before the edit, so the reply has to change it in place and
        // not put a new one in its stead.
        Assert.Equal((1001, "a friend", 6), (held.markerId, held.description, held.markerTime));
        // With no request left waiting, the queue gives null.
        Assert.Null(Marks.GetOwnerByWillRequestQueue(1, 1));
        Marks.DeleteMapMarkerByPersonLabelId(Id);
        ExpectTip("Bookmark deleted.");
    }

    [Fact]
    public void A_request_that_a_lost_link_has_swallowed_does_not_take_a_later_reply()
    {
        Marks.AddPersonOrGuildMapMarker(1000, "swallowed", 1, 1);
        // Clears the waiting "swallowed" request. If it stayed, the refusal would use it up and
        // the id 5 would go to "refused" instead of "kept".
        Send(CmdConstant.NetWorkReconnecting);
        Marks.AddPersonOrGuildMapMarker(1001, "refused", 2, 2);
        Marks.AddPersonOrGuildMapMarker(1002, "kept", 3, 3);

        Receive(new MsgGS2CLAddLabelReply { ErrorCode = (int)ErrorCode.KEclabelLabelCountLimit });
        Receive(new MsgGS2CLAddLabelReply { Id = 5 });

        Assert.Equal("kept", Marks.GetOwnerMapMarkers().Values.Single().description);
    }

    [Fact]
    public void A_bookmark_waits_for_that_of_the_window_before_and_is_not_taken_for_it()
    {
        // The server drops this one request, so the first bookmark is still unanswered when the
        // second is asked for.
        LocalServer.Faults.IgnoreNext<MsgCL2GSAddLabelRequest>();
        Add(30);
        UI.s_MapMarkerOperation.Close();
        Driver.WaitUntil(() => !UI.s_MapMarkerOperation.IsOpen, () => "The window is still open.");
        Add(60);
        // Answers the first request by hand; the count reaches 2 only if the second bookmark then
        // gets through as well.
        Receive(new MsgGS2CLAddLabelReply { Id = Id });
        StepUntil(() => Marks.GetOwnerMapMarkers().Count == 2);

        void Add(float x)
        {
            UI.s_MapMarkerOperation.Show(new MapMarkerOperationData { type = MapMarkerOperationType.Add_Or_Edit_Person, x = x, y = 30 });
            Driver.Tap("UI_Win_BookAdd/btn_sure");
        }
    }

    [Fact]
    public void Pages_list_the_newest_first_and_the_alliances_before_the_players()
    {
        Marks.UpdateMapMarkerByOwner([Mark(1, 1000, 50), Mark(2, 1001, 60), Mark(3, 1000, 70), Mark(4, 1999, 10)]);
        Marks.UpdateMapMarkerByGuild([Mark(5, 2000, 20), Mark(6, 2001, 30), Mark(7, 2000, 40)]);

        // Page 0 holds all, page 4 the alliance's. Mark 5 is missing because 7 has the same
        // alliance type, 2000, and is newer. Mark 4, of type 1999, appears on page 0 alone.
        long[][] pages = [[7, 6, 3, 2, 1, 4], [3, 1], [2], [], [7, 6], []];
        Assert.Equal(pages,
            Enumerable.Range(0, 6).Select(page => Marks.GetMapMarkerInfoListByPageIndex(page).Select(mark => mark.markerIndex).ToArray()));
        // Four of the player's out of 100 and two of the alliance's out of 8 add up to 6 of 108 on
        // page 0.
        Assert.Equal([(6, 108), (4, 100), (2, 8)], new[] { 0, 3, 4 }.Select(Marks.CalMapMarkerProgress));
        Assert.Equal(2, Marks.CalNewGuildMapMarkerInfoNum());
        Marks.UpdateMapMarker();
        // UpdateMapMarker marks the alliance's bookmarks as seen, with a stored preference for
        // each type and player.
        Assert.Equal((0, 1), (Marks.CalNewGuildMapMarkerInfoNum(), Preferences.GetInt($"MarkerId_2001_{Player.Rid}")));

        static MapMarkerCoord Mark(long id, int type, long time) => new() { markerIndex = id, markerId = type, markerTime = time };
    }

    [Fact]
    public void A_new_bookmark_is_named_after_what_stands_there()
    {
        var tagged = new EntityOwnerData { PlayerName = "Ada", GuildShortName = "OAK" };
        // The alliance's short name goes in brackets before the player's name or the flag's, and
        // is left out if there is none. A row that is not in the tables gives an empty name.
        var flag = Text(Shortcuts.Data.Get<AllianceBuildingTypeDefine>(3).l_nameId);
        (SyncEntityData Entity, string Name)[] cases =
        [
            (Entity(KEntityTypeCastle, Id, tagged), "[OAK]Ada"),
                (Entity(KEntityTypeCastle, Id, new EntityOwnerData { PlayerName = "Bo" }), "Bo"),
            (Entity(KEntityTypeGuildFlag, Id, tagged, Row(3)), $"[OAK]{flag}"), (Entity(KEntityTypeGuildFlag, Id, Row(3)), flag),
            (Entity(KEntityTypeCollect, Id, Row(20001)), Text(Shortcuts.Data.Get<ResourceGatherTypeDefine>(20001).l_nameId)),
            (Entity(KEntityTypeTemple, Id, Row(987_654)), ""), (Entity(KEntityTypeBarbarians, Id, Row(1001)), ""),
        ];
        Assert.All(cases, each =>
        {
            // All cases use the same id, so the entity before has to go first.
            Remove(Id);
            Add(each.Entity);
            Assert.Equal(each.Name, Marks.GetDefaultDescription(DataOf<LandObjDataBase>(), isTerrainSpace: false));
        });
        Assert.Equal("Open Land", Marks.GetDefaultDescription(null, isTerrainSpace: true));
    }
}
