namespace Client;

/// <summary>A hero who has just risen, and the stars before that.</summary>
public sealed record CaptainStarUpSuccessViewData(HeroProxy.Hero Hero, int OldHeroStar);

/// <summary>Lights a hero's new stars one after another, and tells what they bring.</summary>
public sealed class UI_IF_CaptainStarUpSuccessMediator(SceneObject go) : WindowMediator<UI_IF_CaptainStarUpSuccessView>(go)
{
    private const float SecondsForStar = 0.8f, GatheringSeconds = 0.5f;

    protected override void BindUIData()
    {
        if (view.data is not CaptainStarUpSuccessViewData(var hero, var oldStar))
            return;

        view.m_UI_CaptainHead.SetHero(hero);
        view.m_pl_stars.Show(oldStar, hero.config.star);
        foreach (var (i, star) in view.m_pl_stars.Stars[oldStar..hero.star].Index())
            After(i * SecondsForStar, () => Light(star));

        if (HeroRules.StarRow(Data, hero.config, oldStar) is not { } before
            || HeroRules.StarRow(Data, hero.config, hero.star) is not { } now)
            return;

        view.m_lbl_levelBefore_LanguageText.text = $"{before.starLimit}";
        view.m_lbl_levelAfter_LanguageText.text = $"{now.starLimit}";
        view.m_pl_point.SetVisible((StarEffect)now.starEffect == StarEffect.TalentPoints);
        view.m_lbl_giftPoint_LanguageText.text = $"{now.starEffectData}";
        view.m_pl_newskill.SetVisible((StarEffect)now.starEffect == StarEffect.Skill);
        view.m_UI_Item_CaptainSkill.Repeat(hero.star - oldStar, (skill, i) => skill.SetPreviewSkillInfo(hero, oldStar + i));
    }

    private void Light(UI_Model_CaptainStar_SubView star)
    {
        GrowthEffects.Play(RS.HeroStarLevelUpStarEffectName, star.gameObject);
        After(GatheringSeconds, () =>
        {
            AudioManager.Instance.PlaySound(AudioEvent.UIWuJiangShengXingStar);
            star.setHight(true);
            star.m_img_starHighlight_Animator.Play("Show");
        });
    }
}
