/*
 * Fills one captain's block in the enemy tooltip from the hero table and from the star, level and
 * awakening values passed in by the caller.
 */
namespace Client;

/// <summary>One captain of an enemy, with his stars and skills.</summary>
public partial class UI_Item_BattleTroopsTipsCaptain_SubView
{
    private const int LevelText = 300003;

    private UI_Model_HeadStar_SubView[] Stars =>
    [
        m_UI_Model_HeadStar1, m_UI_Model_HeadStar2, m_UI_Model_HeadStar3, m_UI_Model_HeadStar4, m_UI_Model_HeadStar5, m_UI_Model_HeadStar6,
    ];

    private UI_Item_CaptainSkill_SubView[] Skills =>
        [m_UI_Item_CaptainSkill1, m_UI_Item_CaptainSkill2, m_UI_Item_CaptainSkill3, m_UI_Item_CaptainSkill4, m_UI_Item_CaptainSkill5];

    public void Show(BattleTroopsTipHeroData captain)
    {
        // A hero ID without a row in the table leaves the block as it was.
        if (Data.Find<HeroDefine>(captain.HeroId) is not { } hero)
            return;

        m_UI_Model_CaptainHead.SetHero(captain.HeroId);
        m_lbl_name_LanguageText.Set(hero.l_nameID);
        m_lbl_level_LanguageText.Set(LevelText, captain.HeroLevel);
        foreach (var (index, star) in Stars.Index())
            star.SetVisible(captain.HeroStar > index);

        // The awakened skill follows the others.
        List<(int Id, int Level)> skills = [.. (hero.skill ?? []).Zip(captain.HeroSkillLevel)];
        // Zip stops at the shorter list, so four levels give at most four skills; the awakened one
        // goes after them at level 1 or 0, which fills the fifth cell at most.
        if (hero.awakening_skills != 0)
            skills.Add((hero.awakening_skills, captain.HeroAwake ? 1 : 0));
        Skills.Fill(skills.Count, (cell, index) =>
            cell.SetSkillInfo(captain.HeroId, skills[index].Id, skills[index].Level, captain.HeroAwake, needShowLevel: false));
    }
}
