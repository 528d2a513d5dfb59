/*
 * Hands one hero to five skill icons, each with its slot from 0 to 4 and the same tip setting, and
 * leaves it to SetSkillInfo what an icon shows.
 */
namespace Client;

/// <summary>All skills of a hero in a row.</summary>
public partial class UI_Item_SkillInSummon_SubView
{
    private const int TipAbove = 1;

    public void SetHero(HeroProxy.Hero hero)
    {
        UI_Item_CaptainSkill_SubView[] icons =
        [
            m_UI_Item_CaptainSkill_1, m_UI_Item_CaptainSkill_2, m_UI_Item_CaptainSkill_3, m_UI_Item_CaptainSkill_4,
            m_UI_Item_CaptainSkill_5,
        ];
        foreach (var (slot, icon) in icons.Index())
            icon.SetSkillInfo(hero, slot, TipAbove);
    }
}
