/*
 * Place moves the views that hold at the level and collects their labels, then Arrange sorts these
 * and turns the order into sibling indices. Later siblings are drawn on top, so near labels cover
 * far ones. The list and the counts serve a single call and start afresh in the next.
 */
namespace Client;

/// <summary>Moves the labels and icons to their objects, and orders the labels from the far side of the screen to the near one.</summary>
internal sealed class TinyHudOrder
{
    private readonly List<(LodPopDataContent Data, int Row, SceneObject Label, PopViewType Layer)> m_labels = [];
    /// <summary>
    /// Indexed by the enum's value, so PopViewType must run from 0 without gaps.
    /// </summary>
    private readonly int[] m_counts = new int[Enum.GetValues<PopViewType>().Length];

    public void Arrange(Dictionary<long, LodPopViewData> elements, MapViewLevel level)
    {
        foreach (var element in elements.Values)
            Place(element, level);

        // Swapped operands reverse a key: Z and id descend, type and row ascend. Labels at Z 30
        // and 10 get indices 0 and 1.
        m_labels.Sort(static (a, b) => (b.Data.cacheZ, (int)a.Data.objectType, b.Data.cacheObjectId, a.Row)
            .CompareTo((a.Data.cacheZ, (int)b.Data.objectType, a.Data.cacheObjectId, b.Row)));
        Array.Clear(m_counts);
        foreach (var (_, _, label, layer) in m_labels)
        {
            var index = m_counts[(int)layer]++;
            // Indices rise, so a move shifts only siblings not yet placed.
            if (label.Parent is { } parent && parent.GetChild(index) != label)
                label.SiblingIndex = index;
        }

        m_labels.Clear();
    }

    private void Place(LodPopViewData element, MapViewLevel level)
    {
        var data = element.dataContent;
        Vector3? place = null;
        for (var row = 0; row < element.lstViewContent.Length; row++)
        {
            var view = element.lstViewContent[row];
            // A fixed view is placed once, then again only when CheckView returns true.
            if (view.obj == null || !view.config.Holds(level) || (view.config.staticPos && view.gotStaticPos && !view.CheckView(data)))
                continue;

            view.gotStaticPos = true;
            view.RePosition(place ??= data.GetPosValue());
            if (view.config.popType == PopViewType.Obj)
                continue;

            data.cacheZ = place.Value.Z;
            m_labels.Add((data, row, view.obj, view.config.popType));
        }
    }
}
