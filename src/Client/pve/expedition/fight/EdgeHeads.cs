/*
 * Keeps one icon for each troop that has an object on the map and turns it towards that troop.
 * Refresh both starts missing loads and re-aims the loaded heads, so it has to run whenever the
 * camera or the troops change. A finished load adds its head and calls Refresh again to aim it at
 * once.
 */
using Engine.UI;

namespace Client;

/// <summary>Heads at the screen's edge that point to the troops out of view.</summary>
internal sealed class EdgeHeads
{
    private readonly Dictionary<long, UI_Pop_CaptainSet_SubView> m_heads = [];
    /// <summary>
    /// Ids stay here after loading, so a troop is requested once at most, even after Remove has
    /// taken its head away.
    /// </summary>
    private readonly HashSet<long> m_loading = [];
    private readonly AddressAssetInstance m_loads = new();

    private static ExpeditionTroop Troops => SummonerTroopMgr.Instance.ExpeditionTroop;

    /// <summary>A troop gets its head once it is on the map.</summary>
    public void Refresh()
    {
        foreach (var troop in Troops.GetEnemyDatas().Concat(Troops.GetPlayerTroopDatas()))
        {
            if (TroopHelp.GetArmyLandObjData(troop.objectId) is { } army && army.gameobject.Exists() && !m_heads.ContainsKey(army.objectId))
                Load(army);
        }

        foreach (var head in m_heads.Values)
            TroopIconShowMediator.Point(
                head.gameObject, head.m_img_arrow_PolygonImage, head.ArmyData!.GetMovePos(), head.ArmyData.armyRadius);
    }

    public void Remove(long id)
    {
        if (m_heads.Remove(id, out var head))
            CoreUtils.assetService?.Destroy(head.gameObject);
    }

    public void Destroy()
    {
        m_loads.IsDeprecated = true;
        // Removing entries while enumerating a Dictionary is allowed in current .NET, so the keys
        // need no copy.
        foreach (var id in m_heads.Keys)
            Remove(id);
    }

    private static void Show(ArmyLandObjData army)
    {
        // A head can outlive its troop's object; a click then does nothing.
        if (army.gameobject.OrNull()?.Position is { } place)
            WorldMainCamera.Instance?.ViewTerrainPos(place.X, place.Z, UI_IF_ExpeditionFightWarMediator.FlightMilliseconds);
    }

    private void Load(ArmyLandObjData army)
    {
        if (!m_loading.Add(army.objectId))
            return;

        CoreUtils.assetService.Instantiate(
            "UI_Pop_CaptainSet",
            icon =>
            {
                icon.SetParent(CoreUtils.uiManager.GetUILayer(UILayer.FullViewLayer).Object);
                icon.LocalScale = Vector3.One;
                (m_heads[army.objectId] = new(icon.Rect()!)).Show(army, Show);
                Refresh();
            },
            m_loads);
    }
}
