/*
 * Draws a hero's skills with their lines and lights, and plays the effects when one is mastered or
 * awakened. ShowSkills sets icons and names, ShowProgress sets lights and lines, and the Play
 * methods add an effect with its sound. All of it reads the hero at the time of the call, so the
 * hero's data must have changed before a step is played. ShowProgress needs an owned hero, as
 * hero.data is read without a check.
 */
namespace Client;

/// <summary>A hero's skills around the awakening skill. Each mastered one lights its line to the middle, and one of four lights.</summary>
internal sealed class SkillWheel(UI_Win_CaptainSkillUpView view, HeroProxy.Hero hero)
{
    private const string DimLine = "UI_10055_1", LitLine = "UI_10055_2";
    private const string MasteredEffect = "UI_10015", AwakenedEffect = "UI_10053", LightEffect = "UI_10054";

    private readonly UI_Item_CaptainSkill_SubView[] m_slots =
    [
        view.m_UI_Item_CaptainSkill1, view.m_UI_Item_CaptainSkill2, view.m_UI_Item_CaptainSkill3, view.m_UI_Item_CaptainSkill4,
        view.m_UI_Item_CaptainSkill5,
    ];

    private readonly UI_Item_awaken_SubView[] m_lights =
        [view.m_UI_Item_awaken1, view.m_UI_Item_awaken2, view.m_UI_Item_awaken3, view.m_UI_Item_awaken4];

    private readonly SceneObject[] m_lines =
        [view.m_pl_effect_line1.Object, view.m_pl_effect_line2.Object, view.m_pl_effect_line3.Object, view.m_pl_effect_line4.Object];

    public bool IsAwakened => hero.data!.skillsMap.ContainsKey(hero.config.awakening_skills);

    /// <summary>
    /// A slot past the end of the list gives null, and null &gt;= a number is false, so it counts
    /// as not mastered.
    /// </summary>
    public bool IsMastered(int slot) => hero.data!.skills.ElementAtOrDefault(slot)?.skillLevel >= HeroRules.MaxSkillLevel;

    public void ShowSkills()
    {
        // The awakening skill comes after the ordinary ones: with four of them it has index 4, the
        // fifth slot. A slot past the list looks up id 0, and where no row is found the name stays
        // as it is.
        int[] skills = [.. hero.config.skill, hero.config.awakening_skills];
        foreach (var (slot, icon) in m_slots.Index())
        {
            icon.SetSkillInfo(hero, slot);
            if (Data.Find<HeroSkillDefine>(skills.ElementAtOrDefault(slot)) is { } skill)
                icon.gameObject.Find("lbl_skillName")!.Get<LanguageText>()!.Set(skill.l_nameID);
        }

        // The third of three stands alone in its row.
        var third = m_slots[2].gameObject.Parent!;
        if (hero.config.skill.Count == 3)
            third.LocalPosition = third.LocalPosition with { X = 0 };
        view.m_img_cover_PolygonImage.SetVisible(!hero.IsAllSkillMax());
    }

    /// <summary>Lights and lines as they are, without a show.</summary>
    public void ShowProgress()
    {
        view.m_pl_awaken.SetVisible(!IsAwakened);
        // Lights only count: at a count of 2 the first two are lit, whichever skills were
        // mastered. The lines below belong each to their own slot.
        foreach (var (i, light) in m_lights.Index())
            light.m_img_awakenlight_PolygonImage.SetVisible(i < hero.GetMaxLevelSkillCount());
        foreach (var (slot, anchor) in m_lines.Index())
        {
            anchor.SetActive(hero.IsHaveAwakeningSkill());
            anchor.Find(DimLine)!.SetActive(!IsMastered(slot));
            anchor.Find(LitLine)!.SetActive(IsMastered(slot));
        }
    }

    public void PlayMastered(int slot) => Play(MasteredEffect, m_slots[slot].gameObject, AudioEvent.FxSkillsUpdateFull);

    public void PlayNewLight()
    {
        // Drawn first, so that the new light is already on under its effect. A count of 2 then
        // picks index 1, while a count of 0 asks for index -1, finds nothing and plays nothing.
        ShowProgress();
        if (m_lights.ElementAtOrDefault(hero.GetMaxLevelSkillCount() - 1) is { } light)
            Play(LightEffect, light.gameObject, AudioEvent.FxSkillsAwakeBarAdd);
    }

    public void PlayAwakening()
    {
        // The icons are renewed before the effect starts on the last slot. Lights, lines and
        // m_pl_awaken change only with ShowProgress, which is not called here.
        ShowSkills();
        Play(AwakenedEffect, m_slots[^1].gameObject, AudioEvent.FxSkillsAwakeUnlock);
    }

    private static void Play(string effect, SceneObject holder, AudioEvent sound)
    {
        GrowthEffects.Play(effect, holder);
        AudioManager.Instance.PlaySound(sound);
    }
}
