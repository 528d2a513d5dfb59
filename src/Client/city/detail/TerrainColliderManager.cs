/*
 * Works in two steps. SetScale records the wanted scale and level and slides the first item;
 * OnLateUpdate then scales the items once, collects those that may be shown and has Thin choose
 * among them. The list is sorted by priority, so a thing already placed is at least as important
 * as the one being tested, and a single pass is enough.
 */
namespace Client;

/// <summary>Scales the things of a city with the zoom, and thins them out so that the important ones stay readable.</summary>
public sealed class TerrainColliderManager : Component
{
    /// <summary>The city's ground.</summary>
    public Vector2 m_size = new(0.5f);

    /// <summary>From this priority on a thing is hidden only by a higher one that it overlaps.</summary>
    public int m_always_show_priority = 100;

    private const float NoScale = -1, Tolerance = 0.00001f;

    /// <summary>The highest priority first.</summary>
    private readonly List<TerrainCollider> m_items = [];
    /// <summary>
    /// Refilled for each layout; Thin gathers the placed things at its front.
    /// </summary>
    private readonly List<TerrainCollider> m_candidates = [];
    private readonly RotateRect m_rect = new(Vector3.Zero, Vector2.One);
    /// <summary>
    /// The scale of the last finished layout, and the one asked for last.
    /// </summary>
    private float m_lastScale = NoScale, m_scale = NoScale;
    private int m_level;
    private bool m_hasNewItem, m_isLayoutDue;

    public float targetAlpha { get; set; } = 1;

    public IReadOnlyList<TerrainCollider> GetListTileCollideItem() => m_items;

    public void Add(TerrainCollider? collider)
    {
        if (collider is not { Enabled: true } || m_items.Contains(collider))
            return;

        collider.SetTileCollideManager(this);
        // Something that joins during a fade takes on the opacity of the rest.
        if (targetAlpha < 1)
            collider.SetAlpha(targetAlpha);
        // It goes behind its equals: a 5 joining 9, 5, 5, 1 lands at index 3. If none is as high,
        // -1 + 1 puts it first. The place is chosen only here, so a later change of priority does
        // not move it.
        m_items.Insert(m_items.FindLastIndex(item => item.m_priority >= collider.m_priority) + 1, collider);
        m_hasNewItem = true;
    }

    public void Remove(TerrainCollider collider) => m_items.Remove(collider);

    public void RemoveAll() => m_items.Clear();

    public void SetTargetAlpha(float alpha)
    {
        targetAlpha = alpha;
        foreach (var item in m_items)
            item.SetAlpha(alpha);
    }

    public void SetSize(float x, float y) => m_size = new Vector2(x, y);

    /// <summary>
    /// Scales are not negative, so the next request differs from this and is let through.
    /// </summary>
    public void ResetScale() => m_lastScale = NoScale;

    /// <summary>The requests of a frame become one layout after its updates.</summary>
    public void SetScale(float scale, int curCityLevel, bool isforce = false)
    {
        if (!isforce && !IsNeedUpdateLod(scale, curCityLevel))
            return;

        (m_scale, m_level, m_isLayoutDue) = (scale, curCityLevel, true);
        ShiftPos(scale);
    }

    public bool IsNeedUpdateLod(float scale, int viewLevel)
    {
        // Asking uses up the mark of a new item, so a caller that gets true should go on to
        // SetScale.
        var hasNewItem = m_hasNewItem;
        m_hasNewItem = false;
        // Both scales count. After a layout at 2, a request for 3 and then 2 again in the same
        // frame equals the last layout, but must still replace the 3.
        return hasNewItem || Math.Abs(m_lastScale - scale) > Tolerance || Math.Abs(m_scale - scale) > Tolerance || viewLevel != m_level;
    }

    public void ShiftPos(float scale)
    {
        // Only the first item, the one of highest priority, ever slides.
        if (m_items is [{ m_shift_pos: true } first, ..] && first.Exists())
            first.ShiftPos(scale);
    }

    public RotateRect GetGlobalRect()
    {
        m_rect.UpdateRect(Object.Position, m_size);
        return m_rect;
    }

    protected override void OnLateUpdate()
    {
        if (!m_isLayoutDue)
            return;

        m_isLayoutDue = false;
        m_items.RemoveAll(static item => item.IsMissing());

        // What had no room at a smaller scale has none at a larger one.
        var hasGrown = m_scale > m_lastScale && m_level >= 1;
        m_candidates.Clear();
        foreach (var item in m_items)
        {
            // The scale comes before thinning, which measures the scaled rectangles. While the
            // city grows, hidden things are scaled but not tested again.
            item.SetScale(m_scale, m_level);
            if (item.m_is_active || !hasGrown)
                m_candidates.Add(item);
        }

        if (m_level >= 0)
            Thin();
        // Set last, since the test for growth above needs the scale of the layout before.
        m_lastScale = m_scale;
    }

    private void Thin()
    {
        var showsOrnaments = GraphicManager.QualitySetData.DisplayOrnamentsLod;
        var (ground, placed) = (GetGlobalRect(), 0);
        for (var i = 0; i < m_candidates.Count; i++)
        {
            var item = m_candidates[i];
            var isImportant = item.m_priority >= m_always_show_priority;
            // Level 0 shows every candidate, and from level 2 on only the important ones stay;
            // level 1 is decided below.
            var isShown = m_level == 0 || isImportant;
            if (m_level == 1)
            {
                // Important things may reach beyond the city's ground, others must lie within it.
                // Neither may overlap one already placed.
                isShown = (isImportant || ground.Contains(item.GetGlobalRect())) && !OverlapsFirst(placed, item);
                // The count of placed things never passes i, so this overwrites only entries that
                // have been read.
                if (isShown)
                    m_candidates[placed++] = item;
                // Comes after placing, so an ornament hidden by the quality setting still keeps
                // its ground from those of lower rank.
                isShown &= isImportant || showsOrnaments || item.Get<CityBuildingLogic>() != null;
            }

            if (isShown)
                item.Activate();
            else
                item.Deactivate();
        }
    }

    private bool OverlapsFirst(int count, TerrainCollider item)
    {
        for (var i = 0; i < count; i++)
        {
            if (m_candidates[i].GetGlobalRect().Overlaps(item.GetGlobalRect()))
                return true;
        }

        return false;
    }
}
