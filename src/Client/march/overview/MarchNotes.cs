/*
 * Shows the picture pages one at a time in a list that a drag or the wheel moves. Both ways end in
 * Turn, which clamps the page number, has Mark record it and light its dot, and then scrolls the
 * list there. Open fills the list and goes back to page 0, so it has to run before any turning.
 */
using Engine.UI;

namespace Client;

/// <summary>The pictured pages on commanding troops. A swipe or a stroke of the wheel turns one page.</summary>
internal sealed class MarchNotes
{
    private const float LeastSwipe = 0.125f, DimDot = 100 / 255f;

    private readonly ListView m_list;
    private readonly PolygonImage[] m_dots;
    private int m_page;
    private float m_dragStart;

    public MarchNotes(ListView list, PolygonImage[] dots)
    {
        (m_list, m_dots) = (list, dots);
        list.onDragBegin += _ => m_dragStart = list.GetContainerPos();
        list.onDragEnd += _ => EndSwipe();
        list.Get<ScrollRect>()?.WheelTurned = stroke => Turn(-stroke);
    }

    /// <summary>
    /// The shortest of the three tables sets the count, so one index is valid in each of them.
    /// </summary>
    private static int Count =>
        Math.Min(Data.Config.marchnote1.Count, Math.Min(Data.Config.marchnote2.Count, Data.Config.marchnote3.Count));

    public void Open()
    {
        m_list.Fill<UI_Item_Introduce_SubView>(Count, FillPage, rewind: true);
        Mark(0);
    }

    /// <summary>So many pages on, as far as there are any.</summary>
    public void Turn(int pages)
    {
        Mark(Math.Clamp(m_page + pages, 0, Count - 1));
        m_list.ScrollPanelToItemIndex(m_page);
    }

    private void FillPage(UI_Item_Introduce_SubView page, int index)
    {
        page.Show(Data.Config.marchnote1[index], Data.Config.marchnote2[index], null);
        CoreUtils.assetService.LoadAssetAsync<SceneObject>(Data.Config.marchnote3[index], record =>
        {
            // The picture may arrive after the window has gone or the row has been reused, so it
            // is placed only while this row still shows the page it was loaded for.
            if (m_list.Exists() && m_list.GetItemByIndex(index)?.go == page.gameObject && record.asset() is SceneObject picture)
                page.UpdateTimeline(picture.Copy(page.m_pl_position.Object));
        }, page.gameObject);
    }

    private void EndSwipe()
    {
        if (m_list.GetItemByIndex(m_page) is not { } page)
            return;

        // The pages of a right-to-left list lie the other way.
        var share = (m_dragStart - m_list.GetContainerPos()) / (page.endPos - page.startPos);
        // The share is the drag measured in pages. On a page 800 long a drag of 100 gives 0.125
        // and turns one page, as does any longer one; a drag of 80 gives 0.1 and turns 0 pages,
        // which scrolls the list back into place.
        Turn(Math.Abs(share) >= LeastSwipe ? Math.Sign(share) : 0);
    }

    private void Mark(int page)
    {
        m_page = page;
        foreach (var (index, dot) in m_dots.Index())
            dot.Color = dot.Color with { A = index == page ? 1 : DimDot };
    }
}
