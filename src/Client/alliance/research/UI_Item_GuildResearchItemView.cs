namespace Client;

/// <summary>A column of the alliance's research, with up to four technologies.</summary>
public partial class UI_Item_GuildResearchItemView
{
    private UI_Item_GuildResearchSubItem_SubView[] Nodes => field ??= [m_item1, m_item2, m_item3, m_item4];

    /// <param name="pointedAt">The technology that has the finger.</param>
    public void Show(List<AllianceStudyDefine> technologies, int pointedAt) => TechnologySubView.FillColumn(
        Nodes, technologies, UI_Item_GuildResearchSubItem_SubView.IsLit, row => TechnologySubView.HeightOf(row.location),
        (node, row) => node.setData(row, hasFinger: row.studyType == pointedAt));
}
