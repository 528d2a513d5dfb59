/*
 * Fills a window from the view data it is opened with: the skill's slot, its old and new level,
 * its name and its effect. Closing it sends HeroSkillUpSuccess, so the skill-up panel celebrates
 * only after the player has dismissed the window.
 */
namespace Client;

/// <summary>A skill that has just reached this level.</summary>
public sealed record CaptainSkillUpSuccessViewData(HeroProxy.Hero Hero, int SkillId, int SkillLevel);

/// <summary>Shows which skill has risen, and what it does now.</summary>
public sealed class UI_IF_CaptainSkillUpSuccessMediator(SceneObject go) : WindowMediator<UI_IF_CaptainSkillUpSuccessView>(go)
{
    public override void WinClose() => Notify(CmdConstant.HeroSkillUpSuccess);

    protected override void BindUIData()
    {
        if (view.data is not CaptainSkillUpSuccessViewData(var hero, var skillId, var level))
            return;

        AudioManager.Instance.PlaySound(AudioEvent.FxSkillsUpdate);
        var skills = hero.config.skill;
        // The awakening skill takes the slot after those of the list, so with four skills it gets
        // slot 4. An id found nowhere falls back to slot 0.
        view.m_UI_Item_CaptainSkill.SetSkillInfo(
            hero, skillId == hero.config.awakening_skills ? skills.Count : Math.Max(0, skills.IndexOf(skillId)));
        view.m_lbl_levelBefore_LanguageText.text = $"{level - 1}";
        view.m_lbl_levelAfter_LanguageText.text = $"{level}";
        if (Data.Find<HeroSkillDefine>(skillId) is not { } skill)
            return;

        view.m_lbl_name_LanguageText.Set(skill.l_nameID);
        view.m_lbl_text_LanguageText.text = new SkillTip(IsBrief: false).getSkillEffect(skill, level);
    }
}
