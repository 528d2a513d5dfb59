/*
 * Checks the scout proxy through what it hands out: the slots kept for scouts that are out, the
 * order in which the selection menu offers them, and the bits of the map fog. A scout is put on
 * the map as an object and given to UpdateActiveScout; the tests then read the proxy or the open
 * menu.
 */
namespace Client.Tests;

public class ScoutTests : PlayerTest
{
    private static ScoutProxy Scouts => Shortcuts.Proxy<ScoutProxy>();

    [Fact]
    public void A_slot_follows_its_scout_on_the_map_and_is_free_again_after_a_lost_link()
    {
        var scout = Put(new ScoutLandObjData { objectId = 8_000_000_000, scoutsIndex = 3, targetId = 77, IsInCave = true });
        (scout.armyStatus, scout.startMillTime, scout.arrivalMillTime) = ((long)ArmyStatus.SURVEYING, 5_900, 9_000);
        scout.movePath.AddRange([new(1, 1), new(20.7f, 30.2f)]);

        Scouts.UpdateActiveScout(scout);

        var slot = Assert.Single(Scouts.GetAllActiveScounts());
        // Milliseconds become whole seconds, 5,900 to 5, and the target is the last point of the
        // path without its fractions, (20.7, 30.2) to (20, 30).
        Assert.Equal((3, 5, 9, 20, 30), (slot.scoutIndex, slot.startTime, slot.endTime, slot.TargetPosX, slot.TargetPosY));
        Assert.Equal((3, scout.objectId), (Scouts.GetScoutNum(), Scouts.GetVisitScoutId(77)));

        Send(CmdConstant.NetWorkReconnecting);
        Assert.Equal((false, 3, null), (Scouts.isHaveScoutMap(), Scouts.GetActiveScountCount(), Scouts.GetSoutInfoById(scout.objectId)));
    }

    [Fact]
    public void Of_busy_scouts_the_explorer_is_offered_first_and_without_a_price()
    {
        Out(1, ArmyStatus.SCOUNT);
        Out(2, ArmyStatus.DISCOVER);
        Put(new CastleLandObjData { objectId = 9_000_000_000, objectPos = new(600, 600) });

        UI.s_scoutSelectMenu.Show(new ScoutSelectParam { targetIndex = 9_000_000_000 });
        // Scout 2 is offered first although scout 1 was reported before it.
        Driver.Expect("UI_Pop_ScoutSelect/lbl_state", "Exploring");
        Assert.Null(LoosePath.Find("UI_Pop_ScoutSelect/lbl_line2"));

        Driver.Tap("UI_Pop_ScoutSelect/UI_Item_ScoutQueueHead1");
        Driver.Expect("UI_Pop_ScoutSelect/lbl_line2", "80");

        static void Out(int number, ArmyStatus state) => Scouts.UpdateActiveScout(
            Put(new ScoutLandObjData { objectId = 8_000_000_000 + number, scoutsIndex = number, armyStatus = (long)state }));
    }

    [Fact]
    public void The_fog_opens_bit_by_bit_and_only_where_the_server_has_sent_words()
    {
        Scouts.UpdateAllMapFogData([0, 1], isAllClear: false);
        Scouts.ClearMapFog([63, 128, -1], isAllClear: false);
        Scouts.ClearMapFog([5], isAllClear: true);

        // A word holds 64 tiles. Tile 64 is bit 0 of the second word sent, and 63 was cleared by
        // hand. Tile 128 would need a third word and -1 lies before the first, so both are
        // ignored; the call for 5 sets only the overall flag.
        Assert.Equal([63, 64], Enumerable.Range(-64, 300).Where(Scouts.IsFogTileOpen));
        Assert.True(Scouts.IsUnLockAllFog);
    }
}
