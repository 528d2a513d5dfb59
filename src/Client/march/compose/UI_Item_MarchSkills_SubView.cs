namespace Client;

/// <summary>The skills of one hero of a march in a row, the awakening last.</summary>
public partial class UI_Item_MarchSkills_SubView
{
    private const int MostSkills = 5;

    public void Show(HeroProxy.Hero? hero) => m_UI_Item_CaptainSkill_M1.Repeat(
        hero == null ? 0 : Math.Min(hero.config.skill.Count + 1, MostSkills),
        (cell, slot) => cell.SetSkillInfo(hero!, slot, isCreateTroop: true));
}
