/*
 * Gives marches on the same side of the same enemy the ranks 0, 1, 2 and so on.
 * UpdateTargetStanceInfo refreshes who stands where, Remove takes a panel out, and both then
 * renumber all through UpdateStanceLayer.
 */
namespace Client;

/// <summary>Ranks the marches that fight one enemy from one side, in the order of their coming, so that their panels stand apart.</summary>
internal sealed class StanceLayers
{
    private const long Standing = (long)(ArmyStatus.BATTLEING | ArmyStatus.STATIONING);

    /// <summary>Whoever changes its side or its enemy goes to the end.</summary>
    private readonly OrderedDictionary<PlayerFightUiHudView, StanceInfo> m_stances = [];

    private readonly Dictionary<(long Target, int Side), int> m_taken = [];

    public void Remove(PlayerFightUiHudView panel)
    {
        if (m_stances.Remove(panel))
            UpdateStanceLayer();
    }

    public void UpdateTargetStanceInfo(IEnumerable<PlayerFightUiHudView> panels)
    {
        foreach (var panel in panels)
        {
            var status = TroopHelp.GetArmyLandObjData(panel.TroopId)?.armyStatus ?? 0;
            // Adding the STATIONING bit to the status makes it optional: fighting alone passes,
            // and so does fighting while stationed, but any further state bit fails.
            var isStanding = panel.targetId != 0 && (status | (long)ArmyStatus.STATIONING) == Standing;
            var side = WorldMapLogicMgr.Instance.TroopMgr?.CalStanceIndex(panel.targetId, panel.stanceAngle) ?? 0;
            if (isStanding && m_stances.GetValueOrDefault(panel) is { } known
                && (known.targetId, known.stanceIndex) == (panel.targetId, side))
                continue;

            // Removing before adding moves the panel to the end of the order. One that no longer
            // stands is left out with rank 0.
            m_stances.Remove(panel);
            panel.stanceLayer = 0;
            if (isStanding)
                m_stances.Add(panel, new StanceInfo { troopId = panel.TroopId, targetId = panel.targetId, stanceIndex = side });
        }

        UpdateStanceLayer();
    }

    private void UpdateStanceLayer()
    {
        m_taken.Clear();
        foreach (var (panel, stance) in m_stances)
        {
            var group = (stance.targetId, stance.stanceIndex);
            // Stores the next free rank of the group. If the first of three leaves, the others
            // move from 1 and 2 to 0 and 1.
            m_taken[group] = (panel.stanceLayer = m_taken.GetValueOrDefault(group)) + 1;
        }
    }
}
