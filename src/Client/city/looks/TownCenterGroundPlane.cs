namespace Client;

/// <summary>Switches between the ground under a town hall seen in its city and the one seen from the map.</summary>
public sealed class TownCenterGroundPlane : Component
{
    public SceneObject? GroundPlaneInCity, GroundPlaneInMap;

    private TownCenterStatus m_cur_state;

    public enum TownCenterStatus
    {
        NONE,
        INCITY,
        INMAP,
    }

    public void BuildingGroundChange(TownCenterStatus state)
    {
        if (state == m_cur_state)
            return;

        m_cur_state = state;
        GroundPlaneInCity?.SetActive(state == TownCenterStatus.INCITY);
        GroundPlaneInMap?.SetActive(state == TownCenterStatus.INMAP);
    }
}
