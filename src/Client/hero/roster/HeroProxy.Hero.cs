/*
 * Joins a hero's fixed table row, config, with the server's record, data, and answers questions
 * about growth, skills, talents and equipment from both. Without a record the properties fall back
 * to starting values, such as level 1 and the initial star. Nearly everything is worked out anew
 * at each call, mostly through HeroRules, so it follows changes made inside the record. Only power
 * is stored: whoever changes level, skills or talents in place must call UpdatePower afterwards,
 * while UpdateData does so itself.
 */
using Protomsg;

namespace Client;

public sealed partial class HeroProxy
{
    /// <summary>One hero of the table with the rules of growth. One who is not owned answers as a new one would.</summary>
    public sealed class Hero
    {
        /// <summary>
        /// Tree places run from 1 to this number; GetActiveTalentCountByIndex leaves out a tree
        /// with another type.
        /// </summary>
        private const int Trees = 3;

        public Hero(HeroDefine config)
        {
            // The row has to be set before UpdatePower, which reads it. With no record yet, this
            // gives the power of a hero who is not owned.
            this.config = config;
            UpdatePower();
        }

        public HeroDefine config { get; }

        /// <summary>Null while the hero is not owned.</summary>
        public HeroInfo? data { get; private set; }

        /// <summary>
        /// A stored result, which can be older than the scores below until UpdatePower runs.
        /// </summary>
        public int power { get; private set; }

        public HeroUpDefine? levelConfig => HeroRules.LevelRow(Data, config, level);

        /// <summary>Null at the highest level.</summary>
        public HeroUpDefine? nextLevelConfig => HeroRules.LevelRow(Data, config, level + 1);

        /// <summary>The hero's crest.</summary>
        public ItemDefine? itemConfig => Data.Find<ItemDefine>(config.hero_debris);

        public long itemCount => Proxy<BagProxy>().GetItemNum(config.hero_debris);

        public int level => data?.level ?? 1;

        public long exp => data?.exp ?? 0;

        public int star => data?.star ?? config.initStar;

        public long starExp => data?.starExp ?? 0;

        public int talentIndex => data?.talentIndex ?? 0;

        public int talentPoint => data?.talentPoint ?? 0;

        public int baseScore => config.score;

        public int levelScore => levelConfig?.power ?? 0;

        public int skillScore => HeroRules.SkillPower(Data, CountedSkills);

        public int talentScore => HeroRules.TalentPower(Data, TalentsOn(talentIndex));

        /// <summary>Kept out of the lists and the total power.</summary>
        public bool IsHidden => config.listDisplay == 1;

        /// <summary>
        /// Empty for a hero who is not owned, so the counts and sums built on it are 0.
        /// </summary>
        private List<SkillInfo> Skills => data?.skills ?? [];

        /// <summary>
        /// An owned hero counts the skills in his record; one who is not owned counts those of his
        /// table skills whose row has open at 1, each at level 1.
        /// </summary>
        private IEnumerable<(int, int)> CountedSkills => data?.skills.Select(skill => (skill.skillId, skill.skillLevel))
            ?? config.skill.Where(id => Data.Find<HeroSkillDefine>(id)?.open == 1).Select(id => (id, 1));

        /// <param name="record">Null for a hero who is no longer owned.</param>
        public void UpdateData(HeroInfo? record)
        {
            // The record goes in first, since level, skills and talents are all read through it.
            data = record;
            UpdatePower();
        }

        public void UpdatePower() => power = HeroRules.Power(Data, config, level, CountedSkills, TalentsOn(talentIndex));

        public bool CanSummon() => data == null && itemCount >= config.hero_debris_num;

        /// <summary>
        /// The table sets the end: the highest level is the one with no row after it.
        /// </summary>
        public bool IsMaxLevel() => nextLevelConfig == null;

        /// <summary>
        /// A missing star row counts as a limit of 0, which holds the hero back.
        /// </summary>
        public bool IsLevelLimitByStar() => level >= (HeroRules.StarRow(Data, config, star)?.starLimit ?? 0);

        public bool IsStarMaxLevel() => star >= config.star;

        public int GetSkillCount() => Skills.Count;

        public int GetSkillAllLevel() => Skills.Sum(skill => skill.skillLevel);

        public int GetMaxLevelSkillCount() => Skills.Count(skill => skill.skillLevel >= HeroRules.MaxSkillLevel);

        /// <summary>
        /// Skills at level 0 are passed over. An owned hero with no skills answers true, one who is
        /// not owned false.
        /// </summary>
        public bool IsAllUnlockSkillMax() => data != null && !Skills.Exists(skill => skill.skillLevel is > 0 and < HeroRules.MaxSkillLevel);

        /// <summary>
        /// Compares the sum of levels with the maximum for all skills in the table row, so skills
        /// still locked keep this false, unlike IsAllUnlockSkillMax.
        /// </summary>
        public bool IsAllSkillMax() => GetSkillAllLevel() >= HeroRules.MaxSkillLevel * config.skill.Count;

        public bool IsHaveAwakeningSkill() => config.awakening_skills > 0;

        /// <summary>
        /// Tells that the conditions for awakening are met, judged from the skill levels and the
        /// table.
        /// </summary>
        public bool IsAwakening() => IsAllSkillMax() && IsHaveAwakeningSkill();

        /// <summary>
        /// The price depends on the raises already made, with each unlocked skill starting at level
        /// 1. Levels 3, 2 and 1 add up to 6, less 3 skills, which makes 3 raises.
        /// </summary>
        public int GetSkillLevelUpCostItemNum() => HeroRules.SkillPrice(Data, config, GetSkillAllLevel() - GetSkillCount());

        /// <summary>
        /// When all unlocked skills are full this is false even if others are still locked, as
        /// there is nothing to raise.
        /// </summary>
        public bool IsCanUpSkill() =>
            data != null && !IsAllUnlockSkillMax() && !IsAllSkillMax() && itemConfig != null && itemCount >= GetSkillLevelUpCostItemNum();

        /// <summary>
        /// Null when the hero is not owned or his record has no such page; TalentsOn turns that
        /// into an empty list.
        /// </summary>
        public TalentInfo? GetTalentByPageIndex(int index) => data?.talents.GetValueOrDefault(index);

        /// <summary>The talents that have a level on a page.</summary>
        public IEnumerable<(int Id, int Level)> TalentsOn(int index) => (GetTalentByPageIndex(index)?.TalentProgramme ?? [])
            .Where(talent => talent.TalentLv > 0).Select(talent => ((int)talent.TalentId, (int)talent.TalentLv));

        public int GetTotalTalentPoint() => HeroRules.TalentPoints(Data, config, level, star);

        /// <summary>
        /// The record holds the remainder for the page in use only. For another page it is the
        /// total less the levels spent there: 20 points with 12 spent leave 8.
        /// </summary>
        public int GetCurPageRemainPoint(int index) =>
            index == talentIndex ? talentPoint : GetTotalTalentPoint() - TalentsOn(index).Sum(talent => talent.Level);

        /// <summary>
        /// A talent without a level on the page yields the default tuple, and so 0.
        /// </summary>
        public int GetTalentLevel(int index, int id) => TalentsOn(index).FirstOrDefault(talent => talent.Id == id).Level;

        /// <summary>
        /// Adds up levels, not talents: two of the tree's talents at levels 3 and 2 give 5. One
        /// whose row is missing is not counted.
        /// </summary>
        public int GetTalentTreeActiveCountByIndex(int index, int gainTree) => TalentsOn(index)
            .Where(talent => Data.Find<HeroTalentGainTreeDefine>(talent.Id, talent.Level)?.gainTree == gainTree)
            .Sum(talent => talent.Level);

        /// <summary>
        /// Keeps the order and length of config.talent, with null where the table has no such tree.
        /// </summary>
        public List<HeroTalentTypeDefine?> GetTalentDefines() => config.talent.ConvertAll(id => Data.Find<HeroTalentTypeDefine>(id));

        /// <summary>The points that a page has spent on the trees in places 1, 2 and 3.</summary>
        public List<int> GetActiveTalentCountByIndex(int index) =>
        [
            .. Enumerable.Range(1, Trees).Select(place =>
                GetTalentDefines().Where(tree => tree?.type == place).Sum(tree => GetTalentTreeActiveCountByIndex(index, tree!.ID))),
        ];

        /// <summary>
        /// A null or empty list asks for nothing and passes. An entry that cannot be parsed counts
        /// as not met.
        /// </summary>
        public bool IsPreTalentUnlock(int index, List<string>? preIds) =>
            preIds?.TrueForAll(entry => Amount.TryParse(entry, out var needed) && GetTalentLevel(index, needed.Id) >= needed.Count) ?? true;

        /// <summary>The points for raising a talent by so many levels, with all that it needs and the page lacks.</summary>
        public int GetUnlockPreTalentPoints(int index, int talentId, int upLevel) =>
            HeroRules.TalentsToRaise(Data, id => GetTalentLevel(index, id), talentId, GetTalentLevel(index, talentId) + upLevel)
                .Sum(talent => talent.Value - GetTalentLevel(index, talent.Key));

        /// <summary>The item in a slot; 0 for none.</summary>
        public int GetHeroEquipByType(int type) => (EquipSubType)type switch
        {
            _ when data == null => 0,
            EquipSubType.Head => data.head,
            EquipSubType.BreastPlate => data.breastPlate,
            EquipSubType.Weapon => data.weapon,
            EquipSubType.Gloves => data.gloves,
            EquipSubType.Pants => data.pants,
            EquipSubType.accessories1 => data.accessories1,
            EquipSubType.accessories2 => data.accessories2,
            EquipSubType.shoes => data.shoes,
            _ => 0,
        };
    }
}
