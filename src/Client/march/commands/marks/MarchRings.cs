namespace Client;

/// <summary>The rings under the selected marches.</summary>
internal sealed class MarchRings
{
    /// <summary>Null while a ring is loading.</summary>
    private readonly Dictionary<long, SceneObject?> m_rings = [];

    private static bool IsNear =>
        Global<GlobalViewLevelMediator>() is var view && !view.IsInCity() && view.GetViewLevel() <= MapViewLevel.Tactical;

    /// <summary>A march without a formation gets none.</summary>
    public void Add(long id)
    {
        if (FormationOf(id) == null || !m_rings.TryAdd(id, null))
            return;

        CoreUtils.assetService.Instantiate(RS.TroopSelectEffectName, ring =>
        {
            if (!m_rings.TryGetValue(id, out var earlier) || earlier != null || FormationOf(id) is not { } formation)
            {
                CoreUtils.assetService.Destroy(ring);
                return;
            }

            ring.SetParent(formation);
            ring.SetAsFirstSibling();
            (ring.LocalPosition, ring.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
            m_rings[id] = ring;
            Fit(id, ring);
        });
    }

    public void Remove(long id)
    {
        if (m_rings.Remove(id, out var ring))
            CoreUtils.assetService?.Destroy(ring.OrNull());
    }

    public void Clear() => Array.ForEach([.. m_rings.Keys], Remove);

    /// <summary>Gives each the size of its march, and hides them from afar and inside a city.</summary>
    public void Refresh()
    {
        foreach (var (id, ring) in m_rings)
            Fit(id, ring.OrNull());
    }

    /// <summary>A formation goes back to a pool when its march enters a building, and must not take the ring along.</summary>
    public void DropOrphans()
    {
        foreach (var id in m_rings.Keys)
        {
            if (FormationOf(id) == null)
                Remove(id);
        }
    }

    private static SceneObject? FormationOf(long id) => WorldMapLogicMgr.Instance.TroopMgr?.GetTroop(id)?.Object;

    private static void Fit(long id, SceneObject? ring)
    {
        ring?.LocalScale = TroopHelp.GetSelectEffectScale(SelectEffectObjectType.SelfTroop, TroopHelp.GetRssRadius(id));
        ring?.SetActive(IsNear);
    }
}
