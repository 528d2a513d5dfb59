/*
 * Keeps the ordered list of selected troops and the marks that show it. The first troop leads, and
 * FieldTouch gives orders through it. Select adds to the list and Clear or Remove lets go, while
 * rings and lines are made on first use, hidden between uses and freed only by Destroy. Lines are
 * independent of the list, since a march can be previewed for a troop that is not selected.
 */
namespace Client;

/// <summary>The troops that the player has in hand on the expedition's field, with their rings and the lines to where they would go.</summary>
internal sealed class FieldSelection
{
    private const string LineAsset = "troop_line_drag_move";

    /// <summary>
    /// Order counts: the first id is the leader, and the last decides which side the selection is
    /// on.
    /// </summary>
    private readonly List<long> m_selectTroopIds = [];
    private readonly Dictionary<long, MapObjectSelectEffect> m_rings = [];
    private readonly Dictionary<long, TroopLineInfo> m_lines = [];
    private readonly MapObjectSelectEffect m_enemyRing = new(RS.EnemySelectEffectName);

    /// <summary>
    /// A copy, so a caller may go on using it after the selection has changed.
    /// </summary>
    public List<long> Ids => [.. m_selectTroopIds];

    public bool IsEmpty => m_selectTroopIds.Count == 0;

    /// <summary>0 for nobody.</summary>
    public long Leader => m_selectTroopIds.FirstOrDefault();

    public bool Has(long id) => m_selectTroopIds.Contains(id);

    public bool IsOnly(long id) => m_selectTroopIds is [var only] && only == id;

    /// <param name="army">One's own, or an enemy. Those of the other side are let go.</param>
    /// <param name="isPress">It may become a drag, so it gets no commands yet.</param>
    public void Select(ArmyLandObjData army, bool isPress)
    {
        if (Has(army.objectId))
            return;

        // Comparing with the last troop is enough, as the list holds one side at a time. If that
        // troop no longer exists, null differs from either side and the list is cleared too.
        if (m_selectTroopIds is [.., var last] && TroopHelp.GetArmyLandObjData(last)?.isPlayerHave != army.isPlayerHave)
            Clear();
        m_selectTroopIds.Add(army.objectId);
        if (army.isPlayerHave)
            AttachRing(army);
        // Only the leader gets the HUD, so adding a second troop brings up no further one.
        if (!isPress && Leader == army.objectId)
            Notify(CmdConstant.MapCreateTroopSelectHud, army.objectId);
    }

    public void Clear()
    {
        // Rings and HUD go, but lines stay until HideLines or HideLine is called.
        foreach (var id in m_selectTroopIds)
            LetGo(id);
        m_selectTroopIds.Clear();
    }

    public void Remove(long id)
    {
        if (!m_selectTroopIds.Remove(id))
            return;

        HideLine(id);
        LetGo(id);
    }

    /// <summary>Null for no enemy.</summary>
    public void MarkEnemy(ArmyLandObjData? enemy)
    {
        if (enemy?.gameobject.OrNull() is { } figure)
            m_enemyRing.AttachTransform(figure, enemy.armyRadius);
        else
            m_enemyRing.UnAttach();
    }

    /// <summary>
    /// The troops stay selected; only their rings vanish, as during a drag.
    /// </summary>
    public void DropRings()
    {
        foreach (var ring in m_rings.Values)
            ring.UnAttach();
        m_enemyRing.UnAttach();
    }

    public void DrawLines(Vector2 end)
    {
        foreach (var id in m_selectTroopIds)
        {
            if (TroopHelp.GetArmyLandObjData(id)?.gameobject.OrNull() is not { } figure)
                return;

            DrawLine(id, figure.Position.XZ(), end);
        }
    }

    public void DrawLine(long id, Vector2 start, Vector2 end)
    {
        // The line is loaded once for each troop and reused, since a drag redraws it on every
        // move.
        if (!m_lines.TryGetValue(id, out var line))
        {
            m_lines[id] = line = new TroopLineInfo();
            line.LoadTroopLine(false, LineAsset, isAddLinePart: true);
            line.ChangeLineColor(RS.white);
        }

        // The conversion changes the array in place, so the ends are compared only afterwards. If
        // they coincide, there is no length to draw and the line is hidden.
        Vector2[] path = [start, end];
        TroopHelp.ConvertMovePathToLinePath(id, path);
        line.SetActive(path[0] != path[1]);
        if (path[0] != path[1])
            line.SetTroopLinePath(path);
    }

    public void HideLine(long id) => m_lines.GetValueOrDefault(id)?.SetActive(false);

    public void HideLines()
    {
        foreach (var line in m_lines.Values)
            line.SetActive(false);
    }

    public void Destroy()
    {
        // Clear comes first because it still detaches rings and sends the notices for the selected
        // ids.
        Clear();
        foreach (var ring in m_rings.Values)
            ring.Destroy();
        m_rings.Clear();
        m_enemyRing.Destroy();
        foreach (var line in m_lines.Values)
            line.Destroy();
        m_lines.Clear();
    }

    private void AttachRing(ArmyLandObjData army)
    {
        if (army.gameobject.OrNull() is not { } figure)
            return;

        // A ring from an earlier selection is attached again instead of being made anew.
        if (!m_rings.TryGetValue(army.objectId, out var ring))
            m_rings[army.objectId] = ring = new MapObjectSelectEffect(RS.TroopSelectEffectName);
        ring.AttachTransform(figure, army.armyRadius);
    }

    private void LetGo(long id)
    {
        m_rings.GetValueOrDefault(id)?.UnAttach();
        Notify(CmdConstant.MapRemoveTroopSelectHud, id);
        // The march hints of the touch handler belong to the troop in hand, so they end with it.
        WorldMapLogicMgr.Instance.MapTouchHandler?.StopSpace();
        WorldMapLogicMgr.Instance.MapTouchHandler?.Stop();
    }
}
