namespace Tables;

/// <summary>What a hero's growth amounts to.</summary>
public static partial class HeroRules
{
    /// <summary>The power of the hero's row, level and skills. A missing row adds nothing.</summary>
    public static long Power(ITables tables, int heroId, int level, IEnumerable<(int Id, int Level)> skills)
    {
        var hero = tables.Get<HeroDefine>(heroId);
        return hero.score + (tables.Find<HeroUpDefine>((hero.hero_quality * 10000) + level - 1)?.power ?? 0)
            + skills.Sum(skill => (long)(tables.Find<SkillsGroupDefine>((skill.Id * 1000) + skill.Level)?.power ?? 0));
    }
}
