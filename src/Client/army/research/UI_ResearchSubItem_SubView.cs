/*
 * Draws one technology's cell and its connecting lines. setData takes name, icon, level and
 * prerequisites from ResearchProxy and keeps the row for a later click. IsLit decides whether the
 * lines are lit, and DrawConnectors leads them from this cell's slot to those of the technologies
 * that need it.
 */
namespace Client;

/// <summary>A technology of the academy.</summary>
public partial class UI_ResearchSubItem_SubView
{
    private ScienceDefine m_res = null!;

    private static ResearchProxy Research => Proxy<ResearchProxy>();

    /// <summary>Its lines are lit once it is complete, or high enough for all that need it.</summary>
    public static bool IsLit(ScienceDefine row)
    {
        // At level 3 of 10, dependents that ask for 2 and 3 leave the lines lit, and one that asks
        // for 4 does not. Without dependents the test holds even at level 0.
        var level = Research.GetCrrTechnologyLv(row.id);
        return (level >= 1 && level == Research.GetTechnologyMaxLv(row.id)) || (Research.GetTechnologySub(row.id) ?? [])
            .TrueForAll(dependent => Amount.ParseAll(dependent.request_science).Find(needed => needed.Id == row.id).Count <= level);
    }

    public void setData(ScienceDefine row, bool hasFinger)
    {
        m_res = row;
        var looks = Research.LooksOf(row);
        m_pl_arrow.SetVisible(hasFinger);
        m_pl_effect.SetVisible(Research.Running?.technologyType == row.id);
        Show(
            looks.Name, looks.Icon, Research.GetCrrTechnologyLv(row.id), Research.GetTechnologyMaxLv(row.id),
            isOpen: Research.CheckPreAllTechnology(row).Count == 0);
        DrawConnectors(row, Research.GetTechnologySub(row.id) ?? [], IsLit(row));
    }

    /// <summary>
    /// Reads m_res at the click, so a cell that is filled again opens its new row.
    /// </summary>
    protected override void BindEvent() => m_btn_research_GameButton.OnClick(() => UI.s_ResearchUpdate.Show(m_res));

    internal void DrawConnectors(ScienceDefine row, List<ScienceDefine> dependents, bool isLit) => DrawConnectors(
        SlotOf(row), dependents.Select(SlotOf), RS.ResearchLine[row.index == EResearchType.military ? 1 : 0], isLit);

    private static TechnologySlot SlotOf(ScienceDefine row) => new(row.id, row.columns, row.location, ResearchItemView.HeightOf(row));
}
