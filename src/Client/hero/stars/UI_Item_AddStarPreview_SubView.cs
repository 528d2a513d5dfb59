namespace Client;

/// <summary>What one of a hero's stars brings.</summary>
public partial class UI_Item_AddStarPreview_SubView
{
    public void Show(HeroProxy.Hero hero, int star)
    {
        var row = HeroRules.StarRow(Data, hero.config, star);
        gameObject.SetActive(row != null);
        if (row == null)
            return;

        var isSkill = (StarEffect)row.starEffect == StarEffect.Skill;
        m_stars.Show(star, hero.config.star);
        m_lbl_effect_LanguageText.Set(row.l_starEffectID);
        m_lbl_plus_LanguageText.text = isSkill ? "" : $"+{row.starEffectData}";
        m_pl_skill.SetVisible(isSkill);
        if (isSkill)
            m_UI_Item_CaptainSkill.SetPreviewSkillInfo(hero, star - 1);
    }
}

/// <summary>What a star brings beside a higher level.</summary>
public enum StarEffect
{
    None,
    Skill,
    TalentPoints,
}
