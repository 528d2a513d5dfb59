/*
 * Brings a march that was picked elsewhere in the interface into view, then selects it or opens
 * the place where it stays. A request for one of the player's armies enters at
 * OnRefreshSelcetTroop and is split by army status: an army in the open goes to MarchSelection,
 * one that gathers, waits for a rally or garrisons goes to its resource point or its host. Scouts
 * and caravans enter at OnSelectUnarmed. Both entries cancel the running follow first, and what is
 * selected or opened after a flight is wrapped by UnlessCancelled.
 */
using static Client.ArmyStatus;

namespace Client;

/// <summary>Shows a march that was chosen in a list: the camera flies to it, and it is selected or the place that holds it opens.</summary>
internal sealed class MarchLocator(CommandSource source, MarchSelection selection, MarchFollow follow)
{
    /// <summary>
    /// One of these flags is enough to keep a march out of the plain selection below.
    /// </summary>
    private const ArmyStatus Indoors = COLLECTING | RALLY_WAIT | GARRISONING;

    private static WorldMainCamera Camera => WorldMainCamera.Instance!;

    private static float Tactical => Camera.getCameraDxf(MarchFollow.Tactical);

    public void OnRefreshSelcetTroop(TouchTroopSelectParam request)
    {
        follow.CancelFollow();
        // An id without data and a march of somebody else both end here. The old follow is already
        // cancelled by then, but the command source is still untouched.
        if (TroopHelp.GetArmyLandObjData(request.armyObjectId) is not { isPlayerHave: true } chosen)
            return;

        var army = chosen.Leading;
        (source.IsFromInterface, source.MarchId) = (false, army.objectId);
        // With isSelect set, an indoor march still falls through to the window branch, and there
        // it needs isOpenWin.
        if (request.isSelect && !TroopHelp.IsHaveAnyState(army.armyStatus, Indoors))
        {
            if (request.isCameraFollow)
                FlyAndFollow(army, request.isMultSelect);

            // Selects at once, without waiting for the camera. FlyAndFollow selects a single march
            // once more on arrival.
            selection.SelectTroopByTouchParam(army, request);
            return;
        }

        if (!request.isOpenWin || (request.isMultSelect && Proxy<TroopProxy>().IsArmyPopUITargetMarch))
            return;

        // Gathering is tested first because only this case opens the point by collectEntityId. A
        // march that is on the move opens nothing.
        if (TroopHelp.IsHaveState(army.armyStatus, COLLECTING))
            FlyTo(army.objectPos, () => OpenGatheredPoint(army));
        else if (TroopHelp.GetTroopState(army.armyStatus) != ENMU_FORMATION_STATE.MOVE)
            SkipPanel(army, request);
    }

    /// <summary>A scout or a caravan. One that is far away has no formation to be selected by.</summary>
    public void OnSelectUnarmed(MovingLandObjData? march, TouchNotTroopSelect request)
    {
        follow.CancelFollow();
        if (march == null)
            return;

        // A caravan can be selected without a formation on the map, a scout cannot.
        if (march is TransportLandObjData || march.gameobject.Exists())
        {
            selection.SelectTroopByArmId(march, isDrag: false);
            if (request.isShowSelectHud)
                MarchSelection.ShowHud(march.objectId);
        }

        // Runs even if nothing was selected, so that the player at least sees where the march is.
        follow.AdjustCameraHeightForLookAtObject(march);
    }

    private void FlyAndFollow(ArmyLandObjData army, bool isInGroup)
    {
        var place = army.gameobject.OrNull()?.Position.XZ() ?? army.GetMovePos();
        // A new object for each flight, so that Release names the same holder as Hold.
        var flight = new object();
        // Release stands outside UnlessCancelled, so a cancelled follow does not keep it from
        // running on arrival. A march in a group adds no selection of its own.
        var arrived = (() => Camera.Release(flight)) + (isInGroup ? null : follow.UnlessCancelled(Select));
        Camera.Hold(flight);
        // From farther out than the tactical level the camera only moves. Otherwise it zooms
        // first, and the move starts from the zoom's callback.
        if (Global<GlobalViewLevelMediator>().GetViewLevel() <= MapViewLevel.Tactical)
            Camera.SetCameraDxf(Tactical, MarchFollow.FlightTime, Move);
        else
            Move();

        void Move() => Camera.ViewTerrainPos(place.X, place.Y, MarchFollow.FlightTime, arrived);

        void Select()
        {
            follow.LocationToTargetObejct(army);
            selection.SelectTroopByArmId(army, isDrag: false);
            MarchSelection.ShowHud(army.objectId);
        }
    }

    /// <summary>
    /// Move and zoom take the same time, so the callback of the zoom can stand for the arrival of
    /// both.
    /// </summary>
    private void FlyTo(Vector2 place, Action arrived) => Notify(CmdConstant.MoveCameraCmd, new CameraCmd.Param
    {
        terrainPos = place, moveTime = MarchFollow.FlightTime, cameraId = MarchFollow.Tactical, zoomTime = MarchFollow.FlightTime,
        zoomCallback = follow.UnlessCancelled(arrived),
    });

    private void OpenGatheredPoint(ArmyLandObjData army)
    {
        if (UI.s_Email.IsOpen)
        {
            Notify(CmdConstant.OnCloseSelectMainTroop);
            return;
        }

        // The pop-up needs the name of the map object, so it has to wait until the point is
        // loaded.
        follow.WaitMapObjectLoaded(army.collectEntityId, point =>
        {
            if (TroopHelp.GetLandObjData(army.collectEntityId) is GuildFortLandObjData)
                UI.s_AllianceBuildInfoTip.Show(army.collectEntityId);
            else
                UI.s_Pop_WorldInfo.Show(point.Name);

            Notify(CmdConstant.OnOpenSelectMainTroop, army.objectId);
        });
    }

    private void SkipPanel(ArmyLandObjData army, TouchTroopSelectParam request)
    {
        // The caller has dealt with COLLECTING, so only RALLY_WAIT and GARRISONING get past this
        // line.
        if (!TroopHelp.IsHaveAnyState(army.armyStatus, Indoors))
            return;

        selection.SelectTroopByArmId(army, isDrag: false);
        if (request.isCameraFollow && army.gameobject.Exists())
        {
            Camera.ViewTerrainPos(army.gameobject.Position.X, army.gameobject.Position.Z, MarchFollow.FlightTime);
            MarchSelection.ShowHud(army.objectId);
        }
        else if (request.isCameraFollow && TroopHelp.GetTroopState(army.armyStatus) == ENMU_FORMATION_STATE.IDLE)
        {
            FlyTo(army.objectPos, () => OpenHost(army));
        }
        else
        {
            // Reached without a camera request, or when the march has no formation on the map and
            // is not idle either.
            Notify(CmdConstant.MoveToPosAndOpen, Vector2.Truncate(army.objectPos));
        }
    }

    /// <summary>The pop-up of the city or building in which a march waits.</summary>
    private void OpenHost(ArmyLandObjData army)
    {
        Notify(CmdConstant.OnCloseSelectMainTroop);
        if (UI.s_Email.IsOpen || UI.s_WinArmyShow.IsOpen || UI.s_eventDate.IsOpen)
            return;

        // HostOf can come back with null, so it is handed over as a function and not called once
        // here.
        follow.Await(() => HostOf(army), host =>
        {
            if (host is CastleLandObjData)
                UI.s_pop_WorldObjectPlayer.Show(host);
            else if (host.objectType is RssType.CheckPoint or RssType.HolyLand)
                UI.s_WorldObjectInfoBuild.Show(host.objectId);
            else
                UI.s_AllianceBuildInfoTip.Show(host.objectId);
        });

        static LandObjDataBase? HostOf(ArmyLandObjData army)
        {
            // For a waiting rally marchTargetId is the key of the rally, and the host is the
            // castle of the player who leads it. Otherwise it is the id of the host itself.
            if (!TroopHelp.IsHaveState(army.armyStatus, RALLY_WAIT))
                return TroopHelp.GetLandObjData(army.marchTargetId);

            return Proxy<RallyTroopsProxy>().GetGuildMarchInfo(army.marchTargetId) is { } rally
                ? Proxy<CityBuildingProxy>().GetCastleDataByRid((long)rally.PlayerId)
                : null;
        }
    }
}
