namespace Client;

/// <summary>A column of a tree of research, with up to four technologies.</summary>
public partial class ResearchItemView
{
    private static readonly float[] s_economySlots = [0, 210, 105, 0, -105, -210, 160];
    private static readonly float[] s_militarySlots = [0, 228, 158, 150, 76, 0, -76, -150, -158, -228];

    private UI_ResearchSubItem_SubView[] Nodes => field ??= [m_item1, m_item2, m_item3, m_item4];

    /// <summary>How far above the middle of its column a technology stands.</summary>
    public static float HeightOf(ScienceDefine technology) =>
        (technology.index == EResearchType.military ? s_militarySlots : s_economySlots).ElementAtOrDefault(technology.location);

    /// <param name="pointedAt">The type of technology that has the finger.</param>
    public void Show(List<ScienceDefine> technologies, int pointedAt)
    {
        // Later nodes draw on top: lit lines cover unlit ones where they run together.
        var rows = technologies.OrderBy(UI_ResearchSubItem_SubView.IsLit).ThenByDescending(HeightOf).ToList();
        Nodes.Fill(rows.Count, (node, i) =>
        {
            node.m_root_RectTransform.AnchoredPosition = node.m_root_RectTransform.AnchoredPosition with { Y = HeightOf(rows[i]) };
            node.setData(rows[i], hasFinger: rows[i].id == pointedAt);
        });
    }
}
