/*
 * Runs the drag hint from Show to End. Show loads a marker at the configured place, opens the
 * finger window and starts a looped timer; Follow then watches the first troop and calls End when
 * it reaches the marker. End may also be called from outside at any stage of this.
 */
namespace Client;

/// <summary>In the first stage a finger shows how a troop is dragged to a place.</summary>
internal sealed class DragGuide
{
    private const string Asset = "build_guide_on_ground";

    private SceneObject? m_marker;
    private Timer? m_check;
    private AddressAssetInstance m_load = new();

    private static ExpeditionProxy Expedition => Proxy<ExpeditionProxy>();

    /// <summary>It begins at the first troop.</summary>
    public void Show()
    {
        // Without a player troop or both configured coordinates there is no guide.
        if (Expedition.GetAllPlayerTroopData() is not [var troop, ..] || Data.Config.guideTroopsMove is not [var x, var y, ..])
            return;

        CoreUtils.assetService.Instantiate(
            Asset,
            marker =>
            {
                m_marker = marker;
                marker.Position = PosHelper.UnitV2ToClientUnitV3(Expedition.ExpeditionPosToWorldPos(x, y));
                UI.s_finger2.Show(new Finger2ViewData
                {
                    BeginWorldPos = PosHelper.UnitV2ToClientUnitV3(troop.BornPosisiton), EndWorldPos = marker.Position,
                });
                m_check = Timer.Start(0, () => Follow(troop.Index), looped: true);
            },
            m_load);
    }

    public void End()
    {
        // Marks a load that may still be under way as outdated; the new instance lets a later Show
        // load again.
        m_load.IsDeprecated = true;
        m_load = new();
        m_check?.Cancel();
        // Nothing is left to remove if the marker has not arrived or End has already run.
        if (m_marker == null)
            return;

        CoreUtils.assetService?.Destroy(m_marker);
        m_marker = null;
        UI.s_finger2.Close();
    }

    /// <summary>The finger goes when the troop has set out, and the mark when it has arrived.</summary>
    private void Follow(long index)
    {
        // While the troop has no army on the map, the tick ends below and the next one tries
        // again.
        var id = SummonerTroopMgr.Instance.ExpeditionTroop.GetArmyData(isPlayer: true, index)?.objectId ?? 0;
        if (TroopHelp.GetArmyLandObjData(id) is not { } army || army.gameobject.OrNull() is not { } figure)
            return;

        if (army.state == ENMU_FORMATION_STATE.MOVE && UI.s_finger2.IsOpen)
            UI.s_finger2.Close();
        // Arrival means that the troop's box collider overlaps the marker's, not that the
        // positions match.
        if (figure.GetInChildren<BoxCollider>() is { } body && m_marker?.GetInChildren<BoxCollider>() is { } goal && body.Overlaps(goal))
            End();
    }
}
