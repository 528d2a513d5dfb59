/*
 * Enters the sample expedition, brings it to one of four statuses and then announces a lost link.
 * The camera's view and bounds are recorded before entering and compared after the return,
 * together with the locks on dragging and events, the visible troops and the closed field windows.
 * GoTo does the steps that lead to each status.
 */
using Engine.UI;

namespace Client.Tests;

/// <summary>The sample's expedition, whose link is lost at each of its stations.</summary>
public class ExpeditionLeavingTests : WindowTest
{
    private static readonly UIInfo[] s_field =
        [UI.s_expeditionFightTask, UI.s_expeditionFightReady, UI.s_expeditionFightWar, UI.s_battleTroopsTips];

    private static WorldMainCamera Camera => WorldMainCamera.Instance!;

    private static ExpeditionProxy Expedition => Shortcuts.Proxy<ExpeditionProxy>();

    [Theory]
    [InlineData(ExpeditionFightStatus.PrepareNormal)]
    [InlineData(ExpeditionFightStatus.PreparePreview)]
    [InlineData(ExpeditionFightStatus.WatingForStart)]
    [InlineData(ExpeditionFightStatus.Fightting)]
    public void A_lost_link_leads_back_to_the_world_and_leaves_nothing_locked(ExpeditionFightStatus station)
    {
        SampleExpedition.Open(won: 3);
        Driver.Patience = 20;
        Driver.PointOf("UI_IF_ExpeditionFight/btn_challage");
        // This has to be read before the tap, because the expedition moves the camera and changes
        // its bounds.
        var view = (Camera.GetViewCenter(), Camera.getCurrentCameraDxf(), Camera.worldMaxX);
        Driver.Tap("UI_IF_ExpeditionFight/btn_challage");
        GoTo(station);
        Assert.Equal(station, Expedition.ExpeditionStatus);

        Notify(CmdConstant.NetWorkReconnecting);
        StepUntil(() => GameModeManager.Instance.CurGameMode == GameModeType.World);
        // In the Fightting case GoTo leaves the finger pressed, so the link is lost in the middle
        // of a drag. The finger is lifted only when the world is back.
        InputFeed.Release();
        Settle();

        Assert.Equal(view, (Camera.GetViewCenter(), Camera.getCurrentCameraDxf(), Camera.worldMaxX));
        Assert.True(Camera.canDrag && Camera.enableReboundXY && EventDispatcher.Enabled);
        Assert.True(Global<WorldMgrMediator>().GetTroopsRoot()!.ActiveInHierarchy);
        Assert.DoesNotContain(s_field, window => window.IsOpen);
        Assert.Equal(ExpeditionFightStatus.None, Expedition.ExpeditionStatus);
    }

    /// <summary>
    /// Relies on the order of the enum: Fightting comes after WatingForStart and so passes through
    /// the start button too, while PrepareNormal needs neither button.
    /// </summary>
    private void GoTo(ExpeditionFightStatus station)
    {
        Driver.PointOf("UI_Item_ExpeditionFightList1/img_normal");
        // The troop is put in place before start is tapped, so that there is a formation to fight
        // with and to drag.
        Expedition.AddPlayerTroop(1, 1001, 0, new() { [10102] = SoldierInfos.Of(Shortcuts.Data.Get<TroopDefine>(10102), 3000) });
        if (station == ExpeditionFightStatus.PreparePreview)
            Driver.Tap("UI_IF_ExpeditionFightTask/btn_preview");
        if (station >= ExpeditionFightStatus.WatingForStart)
            Driver.Tap("pl_center/btn_start1");
        if (station != ExpeditionFightStatus.Fightting)
            return;

        // A troop is in hand.
        var troop = Driver.WaitFor("Formation_9001");
        Settle();
        Driver.Press(Camera.GetCamera().WorldToScreenPoint(troop.Position).AsVector2());
        Driver.Move(new Vector2(700, 400), 0.3);
        // Shows that the drag has really locked the camera; without this the later check of
        // canDrag would prove nothing for this case.
        Assert.False(Camera.canDrag);
    }
}
