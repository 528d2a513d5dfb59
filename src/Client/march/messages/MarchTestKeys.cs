/*
 * Polls the keys in Update and sends the player's own formations on short random walks or halts
 * them, by calling the troop manager directly and without changing the march data.
 */
namespace Client;

/// <summary>
/// The developers' keys for formations: F6 adds a march and F7 allows another, F8 moves, F9 halts, F10 and F11 switch a pop-up.
/// </summary>
internal sealed partial class MarchTestKeys
{
    private const float WalkSpeed = 1.2f;

    /// <summary>
    /// Cleared by F6 and set again by F7, so repeated presses of F6 add one march until F7 is
    /// released.
    /// </summary>
    private bool m_isAdd = true;

    public void Update()
    {
        if (Input.KeyReleased(Key.F6) && m_isAdd)
        {
            m_isAdd = false;
            AddMarch();
        }

        m_isAdd |= Input.KeyReleased(Key.F7);
        if (Input.KeyReleased(Key.F8))
            SetFormations(ENMU_FORMATION_STATE.MOVE);
        if (Input.KeyReleased(Key.F9))
            SetFormations(ENMU_FORMATION_STATE.IDLE);
        if (Input.KeyReleased(Key.F10))
            UI.s_Pop_WorldArmySimple.Show();
        if (Input.KeyReleased(Key.F11))
            UI.s_Pop_WorldArmySimple.Close();
    }

    static partial void AddMarch();

    private static void SetFormations(ENMU_FORMATION_STATE state)
    {
        var isMoving = state == ENMU_FORMATION_STATE.MOVE;
        foreach (var id in Proxy<TroopProxy>().MyTroopList)
        {
            var from = Proxy<TroopProxy>().GetTroopFormationPos(id).XZ();
            // The upper bound of Next is exclusive, so each offset is a whole number from -3 to 2:
            // from (10, 10) the goal lies between 7 and 12 on both axes.
            var to = isMoving ? from + new Vector2(Random.Shared.Next(-3, 3), Random.Shared.Next(-3, 3)) : from;
            WorldMapLogicMgr.Instance.TroopMgr?.ChangeFormationState(
                ENMU_FORMATION_TYPE.COMMON, id, state, from, to, isMoving ? WalkSpeed : 0, false);
        }
    }
}
