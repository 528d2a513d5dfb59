/*
 * Turns the server's hero message into a record that can then be changed in place. The constructor
 * reads the whole message, while Apply sets a single attribute from a later change. Both put
 * skills through SetSkill, which keeps the list and the map in step. Nothing here reaches the
 * power stored in Hero, so that has to be refreshed after Apply.
 */
using Protomsg;

namespace Client;

public sealed partial class HeroProxy
{
    /// <summary>What the server knows of an owned hero.</summary>
    public sealed class HeroInfo
    {
        /// <summary>
        /// The parameter's type needs its namespace, because plain HeroInfo means this class here.
        /// A message without kill figures gives 0 for both counts.
        /// </summary>
        public HeroInfo(Protomsg.HeroInfo info)
        {
            (heroId, level, exp, star, starExp) = ((int)info.HeroId, (int)info.HeroLv, (long)info.Exp, (int)info.Star, (long)info.StarExp);
            (summonTime, soldierKillNum, savageKillNum) =
                ((long)info.CreateTime, (long)(info.Kill?.KillArmy ?? 0), (long)(info.Kill?.KillNpc ?? 0));
            (talentIndex, talentPoint) = ((int)info.TalentIndex, (int)info.TalentPoint);
            // A skill id that comes twice keeps its first place in the list and takes the later
            // level.
            foreach (var skill in info.Skills)
                SetSkill((int)skill.SkillId, (int)skill.SkillLv);
            // Pages are stored by their own number, not by position, and a repeated number
            // replaces the earlier page.
            foreach (var page in info.Talents)
                talents[(int)page.TalentIndex] = page;
        }

        public int heroId { get; }

        public int level { get; set; }

        public long exp { get; set; }

        public int star { get; set; }

        public long starExp { get; set; }

        public long summonTime { get; }

        public long soldierKillNum { get; }

        public long savageKillNum { get; }

        /// <summary>The unlocked skills, in the order of their slots.</summary>
        public List<SkillInfo> skills { get; } = [];

        /// <summary>
        /// Holds the same objects as the list, by skill id, so a new level shows in both. Add
        /// skills through SetSkill only, or the two drift apart.
        /// </summary>
        public Dictionary<int, SkillInfo> skillsMap { get; } = [];

        /// <summary>The talent pages, by their numbers.</summary>
        public Dictionary<int, TalentInfo> talents { get; } = [];

        /// <summary>The page in use.</summary>
        public int talentIndex { get; set; }

        /// <summary>What is left to spend on the page in use.</summary>
        public int talentPoint { get; set; }

        /// <summary>The worn items. No message of the live protocol fills them.</summary>
        public int head, breastPlate, weapon, gloves, pants, accessories1, accessories2, shoes;

        /// <summary>
        /// The value replaces the old one and is not added to it: experience 50 followed by a value
        /// of 80 gives 80. The skill id matters only for a skill's level, and an attribute without
        /// a case changes nothing.
        /// </summary>
        internal void Apply(HeroAttributes attribute, int skillId, long value)
        {
            switch (attribute)
            {
                case HeroAttributes.KHeroAttrLv:
                    level = (int)value;
                    break;
                case HeroAttributes.KHeroAttrStar:
                    star = (int)value;
                    break;
                case HeroAttributes.KHeroAttrExp:
                    exp = value;
                    break;
                case HeroAttributes.KHeroSkillLv:
                    // A skill that the record lacks is added, so this also serves to unlock one.
                    SetSkill(skillId, (int)value);
                    break;
                case HeroAttributes.KHeroAttrStarExp:
                    starExp = value;
                    break;
                case HeroAttributes.KHeroTalentPoint:
                    talentPoint = (int)value;
                    break;
            }
        }

        private void SetSkill(int id, int skillLevel)
        {
            if (skillsMap.TryGetValue(id, out var known))
                known.skillLevel = skillLevel;
            else
                skills.Add(skillsMap[id] = new SkillInfo(id, skillLevel));
        }
    }

    /// <summary>
    /// A class, not a struct, because the list and the map must share one object whose level can
    /// change.
    /// </summary>
    public sealed class SkillInfo(int id, int level)
    {
        public int skillId { get; } = id;

        public int skillLevel { get; set; } = level;
    }
}
