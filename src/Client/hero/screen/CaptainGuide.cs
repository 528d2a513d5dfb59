using static Client.HeroProxy;

namespace Client;

/// <summary>Where a task's "go" leads in the hero screen: the button to point at, and the heroes for whom it would work.</summary>
internal sealed record CaptainGuide(Func<Hero, SceneObject> TargetFor, Func<Hero, bool> IsPreferred, Func<Hero, bool>? TakesPart = null)
{
    /// <summary>Null for a task that has nothing to do with heroes.</summary>
    public static CaptainGuide? For(GOScrptGuide task, UI_Item_CaptainData_SubView details)
    {
        return task.taskType switch
        {
            // If every hero has reached the limit of his stars, only a star leads on.
            EnumTaskType.ImposingAura or EnumTaskType.UseItem => new(Growth, hero => !hero.IsLevelLimitByStar()),
            EnumTaskType.MasterTactician => new(_ => details.m_UI_Model_StandardButton_skillup.gameObject, hero => hero.IsCanUpSkill()),

            // Whoever has come farthest gets there first, although he may need levels before the star.
            EnumTaskType.ALegendaryPerson => new(
                Growth, hero => task.param1 == 0 || hero.star < task.param1,
                hero => HeroRules.StarRow(Data, hero.config, hero.star) != null),
            EnumTaskType.TheTalentedOne =>
                new(_ => details.m_UI_Model_StandardButton_gift.gameObject, hero => hero.GetCurPageRemainPoint(hero.talentIndex) > 0),
            _ => null,
        };

        SceneObject Growth(Hero hero) => hero.IsLevelLimitByStar()
            ? details.m_btn_starUp_GameButton.Object : details.m_UI_Model_CaptainExpBar.m_btn_add_GameButton.Object;
    }

    /// <summary>The owned hero of the highest level among the preferred, else among the others; of equals the one with more stars.</summary>
    public Hero? Pick(IEnumerable<Hero> listed) =>
        listed.Where(hero => hero.data != null && TakesPart?.Invoke(hero) != false).MaxBy(hero => (IsPreferred(hero), hero.level, hero.star));
}
