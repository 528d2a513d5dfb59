/*
 * Draws four small trees in a grid of two by two, to show how connectors run from one technology
 * to its dependents. NodesOf turns each entry of s_trees into a root and its dependents, and
 * BindUIData places and draws them. The Light button flips m_isLit and binds again, which redraws
 * the connectors.
 */
namespace Client;

/// <summary>Made-up trees of research with the lines that the real ones do without: those that pass over a column.</summary>
public sealed class UI_Sample_ResearchMediator(SceneObject go) : WindowMediator<UI_Sample_ResearchView>(go)
{
    public static readonly UIInfo Window = new(UI_Sample_ResearchView.VIEW_NAME, typeof(UI_Sample_ResearchView), UI.s_popWin);

    private const float ColumnWidth = 340, TreeWidth = 1120, TreeHeight = 580;

    /// <summary>The slots of those that need the first technology, in the next column and in the one after.</summary>
    private static readonly (int Id, int[] Next, int[] Cross)[] s_trees =
        [(1, [2], [5]), (2, [2, 8], [5]), (TechnologySubView.SpecialFork, [2, 8], [5]), (4, [], [1, 4, 6, 9])];

    private bool m_isLit;

    protected override void BindUIData()
    {
        var nodes = s_trees.SelectMany(NodesOf).ToList();
        view.m_node.Repeat(nodes.Count, (node, i) =>
        {
            var (tree, row, dependents) = nodes[i];
            // The remainder picks the side and the whole-number division the row: tree 0 lies at
            // (-560, 290), tree 3 at (560, -290).
            var corner = new Vector2(((tree % 2) - 0.5f) * TreeWidth, (0.5f - (tree / 2)) * TreeHeight);
            node.m_root_RectTransform.AnchoredPosition = corner + new Vector2(row.columns * ColumnWidth, ResearchItemView.HeightOf(row));
            node.m_btn_research_GameButton.OnClick(null);
            node.DrawConnectors(row, dependents, m_isLit);
        });
    }

    protected override void BindUIEvent()
    {
        view.m_frame.setCloseHandle(Close);
        view.m_frame.setWindowTitle("Research");
        UI_Sample_HubMediator.Offer(view.m_btn_light, "Light", () =>
        {
            m_isLit = !m_isLit;
            BindUIData();
        });
    }

    /// <summary>
    /// SelectMany passes the entry's index as number, which becomes its place in the grid.
    /// </summary>
    private static IEnumerable<(int Tree, ScienceDefine Row, List<ScienceDefine> Dependents)> NodesOf(
        (int Id, int[] Next, int[] Cross) tree, int number)
    {
        List<ScienceDefine> dependents = [.. tree.Next.Select(slot => At(0, slot)), .. tree.Cross.Select(slot => At(1, slot))];
        // The root sits one column left of the centre, in slot 5. Dependents get empty lists, so
        // they add no connectors of their own.
        return [(number, At(-1, 5), dependents), .. dependents.Select(row => (number, row, new List<ScienceDefine>()))];

        ScienceDefine At(int column, int slot) => new() { id = tree.Id, index = EResearchType.military, columns = column, location = slot };
    }
}
