/*
 * Show finds the hero by the number in the row's foreground and fills in name, skills and talent;
 * a text that is no number counts as no hero.
 */
namespace Client;

/// <summary>The hero whom a contest features, with skills and talent. An event without one hides the plate.</summary>
public partial class UI_Item_EventHero_SubView
{
    private const int FullSkill = 5;

    public void Show(ActivityDefine row)
    {
        var hero = int.TryParse(row.foreground, out var id) ? Data.Find<HeroDefine>(id) : null;
        this.SetVisible(hero != null);
        if (hero == null)
            return;

        // The awakening skill follows the others without a gap: after only three normal skills it
        // takes the fourth cell.
        List<int> skills = [.. hero.skill.Take(4), hero.awakening_skills];
        UI_Item_CaptainSkill_SubView[] cells =
            [m_UI_Item_CaptainSkill_1, m_UI_Item_CaptainSkill_2, m_UI_Item_CaptainSkill_3, m_UI_Item_CaptainSkill_4, m_UI_Item_CaptainSkill_5];
        m_lbl_hero_name_LanguageText.Set(hero.l_nameID);
        cells.Fill(skills.Count, (cell, slot) =>
            cell.SetSkillInfo(id, skills[slot], FullSkill, isHeroAwaken: true, needShowLevel: false));
        m_UI_Model_CaptainTalent.SetTalentId(hero.talent[0]);
    }
}
