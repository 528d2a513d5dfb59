/*
 * Shows one captain's post from a hero or null: null swaps to the vacant panel and stops there,
 * while a hero fills the head, level, name and skill icons.
 */
namespace Client;

/// <summary>A post on the wall: empty, or with its captain's head, name and skills.</summary>
public partial class UI_Item_WallCaptain_SubView
{
    private const int PlainSkills = 4, SkillTipKind = 2;

    private UI_Item_CaptainSkill_SubView[] Skills => field ??= [m_img_skill_1, m_img_skill_2, m_img_skill_3, m_img_skill_4, m_img_skill_5];

    public void Show(HeroProxy.Hero? hero)
    {
        m_pl_captain.SetVisible(hero != null);
        m_pl_vacant.SetVisible(hero == null);
        if (hero == null)
            return;

        m_UI_CaptainHead.SetHero(hero);
        m_UI_CaptainHead.SetLevel(hero.level);
        m_lbl_name_LanguageText.Set(hero.config.l_nameID);
        // awakening_skills of 1 or more adds one icon, so count is 4 or 5 and stays within the
        // five entries of Skills.
        var count = PlainSkills + (hero.config.awakening_skills >= 1 ? 1 : 0);
        Skills.Fill(count, (skill, slot) => skill.SetSkillInfo(hero, slot, SkillTipKind));
    }
}
