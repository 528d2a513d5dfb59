namespace Client;

/// <summary>A column of a tree of research, with up to four technologies.</summary>
public partial class ResearchItemView
{
    private static readonly float[] s_economySlots = [0, 210, 105, 0, -105, -210, 160];

    private UI_ResearchSubItem_SubView[] Nodes => field ??= [m_item1, m_item2, m_item3, m_item4];

    /// <summary>How far above the middle of its column a technology stands.</summary>
    public static float HeightOf(ScienceDefine technology) => technology.index == EResearchType.military
        ? TechnologySubView.HeightOf(technology.location)
        : s_economySlots.ElementAtOrDefault(technology.location);

    /// <param name="pointedAt">The type of technology that has the finger.</param>
    public void Show(List<ScienceDefine> technologies, int pointedAt) => TechnologySubView.FillColumn(
        Nodes, technologies, UI_ResearchSubItem_SubView.IsLit, HeightOf,
        (node, technology) => node.setData(technology, hasFinger: technology.id == pointedAt));
}
