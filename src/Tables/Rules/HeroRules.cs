using System.Text;

namespace Tables;

/// <summary>What a hero's growth amounts to. A missing row adds nothing.</summary>
public static class HeroRules
{
    public const int MaxSkillLevel = 5;

    /// <summary>How many items a star can be fed at once.</summary>
    public const int StarSlots = 6;

    /// <summary>Null above the highest level.</summary>
    public static HeroUpDefine? LevelRow(ITables tables, HeroDefine hero, int level) =>
        tables.Find<HeroUpDefine>((hero.hero_quality * 10_000) + level - 1);

    public static HeroStarupDefine? StarRow(ITables tables, HeroDefine hero, int star) =>
        tables.Find<HeroStarupDefine>((hero.hero_quality * 1000) + star);

    /// <summary>The star experience that leads from this star to the next; 0 at the last.</summary>
    public static int StarPrice(ITables tables, HeroDefine hero, int star) =>
        star >= hero.star ? 0 : StarRow(tables, hero, star + 1)?.exp ?? 0;

    /// <summary>The limits of a talent page's name are bytes.</summary>
    public static bool FitsTalentPage(ITables tables, string name) =>
        tables.Config.heroNameLimit is [var least, var most]
        && Encoding.UTF8.GetByteCount(name) is var size && size >= least && size <= most;

    /// <summary>The crests for the next skill upgrade after so many.</summary>
    public static int SkillPrice(ITables tables, HeroDefine hero, int upgradesDone) =>
        tables.Find<SkillUpDefine>((hero.hero_quality * 1000) + upgradesDone)?.neednum ?? 0;

    public static int SkillPower(ITables tables, IEnumerable<(int Id, int Level)> skills) =>
        skills.Sum(skill => tables.Find<SkillsGroupDefine>((skill.Id * 1000) + skill.Level)?.power ?? 0);

    public static int TalentPower(ITables tables, IEnumerable<(int Id, int Level)> talents) =>
        talents.Sum(talent => (tables.Find<HeroTalentGainTreeDefine>(talent.Id, talent.Level)?.score ?? 0) * talent.Level);

    public static int Power(ITables tables, HeroDefine hero, int level, IEnumerable<(int, int)> skills, IEnumerable<(int, int)> talents) =>
        hero.score + (LevelRow(tables, hero, level)?.power ?? 0) + SkillPower(tables, skills) + TalentPower(tables, talents);

    /// <summary>All talent points that levels and stars have brought.</summary>
    public static int TalentPoints(ITables tables, HeroDefine hero, int level, int star) =>
        tables.All<HeroUpDefine>().Where(row => row.hero_quality == hero.hero_quality && row.lv <= level)
            .Sum(row => Math.Max(0, row.starEffectData))
        + tables.All<HeroStarupDefine>().Where(row => row.hero_quality == hero.hero_quality && row.starlv <= star)
            .Sum(row => Math.Max(0, row.starEffectData));

    /// <summary>The levels that talents must reach so that one reaches a level: itself, and all that it needs and the page lacks.</summary>
    /// <param name="tables">The talents' rows.</param>
    /// <param name="levelOf">The present level of a talent on the page.</param>
    /// <param name="talentId">The talent to raise.</param>
    /// <param name="level">Its level afterwards.</param>
    public static Dictionary<int, int> TalentsToRaise(ITables tables, Func<int, int> levelOf, int talentId, int level)
    {
        var wanted = new Dictionary<int, int>();
        Want(talentId, level);
        return wanted;

        void Want(int id, int target)
        {
            var isKnown = wanted.TryGetValue(id, out var before);
            wanted[id] = Math.Max(before, target);
            foreach (var (needed, neededLevel) in isKnown ? [] : Amount.ParseAll(tables.Find<HeroTalentGainTreeDefine>(id, 1)?.pre_id))
            {
                if (levelOf(needed) < neededLevel)
                    Want(needed, (int)neededLevel);
            }
        }
    }
}
