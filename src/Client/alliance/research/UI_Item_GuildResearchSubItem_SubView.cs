namespace Client;

/// <summary>A technology of the alliance in its tree.</summary>
public partial class UI_Item_GuildResearchSubItem_SubView
{
    private const int ActiveSkill = 1;

    private AllianceStudyDefine m_res = null!;

    private static AllianceResarchProxy Research => Proxy<AllianceResarchProxy>();

    /// <summary>Its lines are lit once it is complete, or high enough for all that need it.</summary>
    public static bool IsLit(AllianceStudyDefine row)
    {
        var level = Research.GetCrrTechnologyLv(row.studyType);
        return (level > 0 && level == Research.GetTechnologyMaxLv(row.studyType)) || CheckSonReachPreStudy(
            Research.GetTechnologySub(row.studyType) ?? [], row, Research);
    }

    /// <summary>Whether every technology that the row needs is high enough. An entry that cannot be read is not met.</summary>
    public static bool HasReachPreStudy(AllianceStudyDefine row, AllianceResarchProxy research) => row.preconditionStudy.TrueForAll(
        entry => Amount.TryParse(entry, out var needed) && research.GetCrrTechnologyLv(needed.Id) >= needed.Count);

    /// <summary>Whether the row's technology is as high as all of its dependents need it.</summary>
    public static bool CheckSonReachPreStudy(
        IReadOnlyList<AllianceStudyDefine> dependents, AllianceStudyDefine row, AllianceResarchProxy research) =>
        dependents.SelectMany(dependent => Amount.ParseAll(dependent.preconditionStudy)).Where(needed => needed.Id == row.studyType)
            .All(needed => research.GetCrrTechnologyLv(row.studyType) >= needed.Count);

    public void setData(AllianceStudyDefine row, bool hasFinger)
    {
        m_res = row;
        m_pl_arrow.SetVisible(hasFinger);
        m_pl_mark.SetVisible(Research.GetMarkType() == row.studyType);
        m_pl_effect.SetVisible(Research.GetTechEndTime() > 0 && Research.GetCrrTechnologying() == row.studyType);
        m_img_initiativeSkill_PolygonImage.SetVisible(row.skillType == ActiveSkill);
        Show(
            Text(row.l_nameID), row.icon, Research.GetCrrTechnologyLv(row.studyType), Research.GetTechnologyMaxLv(row.studyType),
            isOpen: HasReachPreStudy(row, Research));
        DrawConnectors(
            SlotOf(row), (Research.GetTechnologySub(row.studyType) ?? []).Select(SlotOf), RS.GuildResearchLine[row.type - 1], IsLit(row));
    }

    protected override void BindEvent() => m_btn_research_GameButton.OnClick(OnUpdateResource);

    private static TechnologySlot SlotOf(AllianceStudyDefine row) =>
        new(row.studyType, row.columns, row.location, HeightOf(row.location));

    private void OnUpdateResource() => UI.s_AllianceResearchUpdate.Show(m_res);
}
