/*
 * Holds the labels that are in use under ids it hands out itself. Labels enter through AddItem
 * when they are placed or faded, and leave when they are pooled or destroyed. UpdateJob reads the
 * zoom curves once for the whole set, pins the labels and then advances their fades and glides.
 */
namespace Client;

/// <summary>Pins all labels of the map to their points, once a frame and after the camera has moved.</summary>
public sealed class TerrainUIItemManager
{
    private readonly Dictionary<int, TerrainUIItem> m_items = [];
    /// <summary>
    /// Indexed by the enum's value, which works while its members run from 0 without gaps.
    /// </summary>
    private readonly float[] m_offsets = new float[Enum.GetValues<TerrainUIItem.TerrainUIType>().Length];
    private int m_nextId = 1;

    public static TerrainUIItemManager? Current => TerrainManager.Instance?.Labels;

    public bool IsNeedUpdate => m_items.Count > 0;

    public void AddItem(TerrainUIItem? item)
    {
        // Labels call this at each placement, so a repeat has to cost little. A new label has id
        // 0, which is never handed out.
        if (item == null || m_items.GetValueOrDefault(item.Id) == item)
            return;

        m_items.Add(item.Id = m_nextId++, item);
        item.UpdateItem(Common.GetLodDistance());
    }

    public void RemoveItem(TerrainUIItem? item)
    {
        if (item != null && m_items.GetValueOrDefault(item.Id) == item)
            m_items.Remove(item.Id);
    }

    /// <summary>A label that is still used enters itself again when it is next placed or faded.</summary>
    public void Clear() => m_items.Clear();

    public void UpdateJob()
    {
        if (!IsNeedUpdate || UIZoomCurve.Current is not { } curves)
            return;

        var view = new HudProjection(Common.GetLodDistance());
        var (flat, standing) = (UIZoomCurve.At(curves.AllUIScaleCurve, view.Zoom), UIZoomCurve.At(curves.AllUIScaleCurve3D, view.Zoom));
        for (var kind = 0; kind < m_offsets.Length; kind++)
            m_offsets[kind] = UIZoomCurve.At(curves.OffsetOf((TerrainUIItem.TerrainUIType)kind), view.Zoom);

        foreach (var item in m_items.Values)
        {
            if (item.IsMissing())
                continue;

            (item.ConfigScale, item.ConfigScale3D) = (flat, standing);
            // Pin reads the scales set just above, so they must come first.
            if (!item.IsTroop)
                item.Pin(view, m_offsets[(int)item.UIType]);
            // A step of the sideways glide shows at the next placement.
            item.Advance(Time.Delta);
        }
    }
}
