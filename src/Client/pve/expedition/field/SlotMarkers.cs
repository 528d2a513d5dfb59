/*
 * Puts a marker at the start position of each player slot and shows it while the slot is empty and
 * the battle has not begun. Create starts one asynchronous load per slot; each callback places its
 * marker and files it under the slot number. Refresh must be called when troops or the status
 * change, since markers do not watch the proxy.
 */
namespace Client;

/// <summary>The marks on the ground where the player's troops will stand.</summary>
internal sealed class SlotMarkers
{
    /// <summary>The markers' template, and with a slot the name of each.</summary>
    public const string Asset = "build_create_troop_on_ground";

    private readonly Dictionary<long, SceneObject> m_markers = [];
    private AddressAssetInstance m_loads = new();

    private static ExpeditionProxy Expedition => Proxy<ExpeditionProxy>();

    public void Create(int count)
    {
        for (var slot = 1; slot <= count; slot++)
            Load(slot);
    }

    /// <summary>Each marks an empty slot.</summary>
    public void Refresh()
    {
        foreach (var (slot, marker) in m_markers)
            marker.SetActive(IsShown(slot));
    }

    public void Destroy()
    {
        // The old handle is flagged and replaced, so a later Create loads under a fresh one.
        m_loads.IsDeprecated = true;
        m_loads = new();
        foreach (var marker in m_markers.Values)
            CoreUtils.assetService?.Destroy(marker);
        m_markers.Clear();
    }

    /// <summary>
    /// Relies on the enum's order: None to WatingForStart pass, Fightting and WatingForFinish hide
    /// the marker.
    /// </summary>
    private static bool IsShown(long slot) =>
        Expedition.ExpeditionStatus <= ExpeditionFightStatus.WatingForStart && Expedition.GetPlayerTroopData(slot) == null;

    private void Load(int slot) => CoreUtils.assetService.Instantiate(
        Asset,
        marker =>
        {
            Expedition.GetPlayerTroopInitParam(slot, out var x, out var y, out _);
            marker.SetParent(Global<WorldMgrMediator>().GetTroopsRoot());
            (marker.Name, marker.LocalScale) = ($"{Asset}_{slot}", Vector3.One);
            marker.Position = PosHelper.UnitV2ToClientUnitV3(Expedition.ExpeditionPosToWorldPos(x, y));
            marker.SetActive(IsShown(slot));
            m_markers[slot] = marker;
        },
        m_loads);
}
