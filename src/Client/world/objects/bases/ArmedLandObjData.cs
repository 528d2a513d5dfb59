using Google.Protobuf.Collections;
using Protomsg;

namespace Client;

/// <summary>An entity with an army, which marches or is its garrison. The path of a garrison is always empty.</summary>
public abstract class ArmedLandObjData : OwnedLandObjData, IArmyData
{
    private const int SkillLevels = 5, LevelIdsOfSkill = 100, IdsOfStatusGroup = 1000;

    /// <summary>Bits of <see cref="ArmyStatus"/>.</summary>
    public long armyStatus;
    public int mainHeroId, deputyHeroId;
    public long armyCount, armyCountMax;
    public long anger, angerMax;

    /// <summary>Of the formation, in client units.</summary>
    public float armyRadius;
    public float attackAngle;

    private static readonly Dictionary<HeroDefine, List<int>> s_skills = [];

    /// <summary>Units by troop id.</summary>
    public readonly Dictionary<int, int> soldiers = [], woundSoldiers = [];

    /// <summary>The ids of every level of the hero's skills; null until a known hero has been named.</summary>
    public List<int>? mainHeroSkills, deputyHeroSkills;

    /// <summary>The statuses that are still to be shown; whoever shows them clears this and <see cref="IsSkillStatusUpdated"/>.</summary>
    public readonly List<LandObjSkillStatus> LstSkillStatusDatas = [];
    public bool IsSkillStatusUpdated;

    /// <summary>In client units, from where the army stood when the path was given.</summary>
    public readonly List<Vector2> movePath = [];

    /// <summary>The point of the path that has been reached.</summary>
    public int autoMoveIndex;

    /// <summary>Of the path, in server milliseconds.</summary>
    public long startMillTime, arrivalMillTime;

    /// <summary>Where the formation looks at first.</summary>
    public Vector2 FormationInitTargetPos;

    /// <summary>Every write of <see cref="targetId"/> sets it.</summary>
    public bool isNeedUpdateTargetId;

    /// <summary>In client units a second.</summary>
    public virtual float moveSpeed { get; set; }

    public virtual bool IsBattle { get; set; }

    /// <summary>The entity that it attacks, or that a scout or caravan is sent to; 0 for none.</summary>
    public long targetId
    {
        get;
        set => (field, isNeedUpdateTargetId) = (value, true);
    }

    public virtual ENMU_FORMATION_STATE state => TroopHelp.GetTroopState(armyStatus);

    public long startTime => startMillTime / 1000;

    public long arrivalTime => arrivalMillTime / 1000;

    public bool isFight => IsBattle;

    public long ArmyCount { get => armyCount; set => armyCount = value; }

    public long ArmyCountMax => armyCountMax;

    public long Anger { get => anger; set => anger = value; }

    public long AngerMax => angerMax;

    public Dictionary<int, int> Soldiers => soldiers;

    public float AttackAngle => attackAngle;

    public long EnumArmyStatus => armyStatus;

    public virtual long TargetId => targetId;

    public virtual int MainHeroId => mainHeroId;

    public int DeputyHeroId => deputyHeroId;

    public float ArmyRadius => armyRadius;

    public ENMU_FORMATION_STATE State => state;

    public List<Vector2> MovePath => movePath;

    public int AutoMoveIndex => autoMoveIndex;

    public float MoveSpeed => moveSpeed;

    public long StartTime => startTime;

    public long ArrivalTime => arrivalTime;

    public Vector2 InitTarget => FormationInitTargetPos;

    public List<int>? MainHeroSkills => mainHeroSkills;

    public List<int>? DeputyHeroSkills => deputyHeroSkills;

    public virtual void Set(Protomsg.ArmyData data)
    {
        SetHero((int)data.Hero1, ref mainHeroId, ref mainHeroSkills);
        SetHero((int)data.Hero2, ref deputyHeroId, ref deputyHeroSkills);
        armyRadius = PosHelper.ServerUnitToClientUnit((float)data.Radius);
        SetSoldiers(data.CurrentTroops);
        Count(data.SlightWoundTroops, woundSoldiers);
        angerMax = data.MaxRage;
        armyCountMax = data.MaxTroopNum;
    }

    public void SetSoldiers(RepeatedField<Protomsg.TroopData> troops) => armyCount = Count(troops, soldiers);

    public void Set(AttackTargetData data) => targetId = (long)data.TarEntityId;

    /// <summary>Rage does not outlast a fight.</summary>
    public void Set(BattleStatusData data)
    {
        IsBattle = data.IsBattle == 1;
        anger = IsBattle ? anger : 0;
    }

    /// <summary>
    /// Keeps what was cast within the last second. The first status that is older, unknown or of a kept group ends the list.
    /// </summary>
    public void Set(SkillStatusData data)
    {
        LstSkillStatusDatas.Clear();
        foreach (var status in data.StatusSet)
        {
            if (LstSkillStatusDatas.Exists(kept => kept.StatusID / IdsOfStatusGroup == status.StatusId / IdsOfStatusGroup)
                || Data.Find<SkillStatusDefine>(status.StatusId) is not { } row
                || (long)status.StatusExpireTime - ServerNow < row.remain_time - 1)
                return;

            IsSkillStatusUpdated = true;
            LstSkillStatusDatas.Add(new LandObjSkillStatus
            {
                CasterEntityID = status.CasterEntityId,
                StatusID = status.StatusId,
                StatusExpireTime = status.StatusExpireTime,
                Overlap = status.Overlap,
                CasterHeroID = status.CasterHeroId,
            });
        }
    }

    /// <summary>A troop that is named twice is added up.</summary>
    private static long Count(RepeatedField<Protomsg.TroopData> troops, Dictionary<int, int> units)
    {
        units.Clear();
        var sum = 0L;
        for (var i = 0; i < troops.Count; i++)
        {
            var (id, count) = ((int)troops[i].TroopId, (long)troops[i].TroopUints);
            units[id] = int.CreateSaturating(units.GetValueOrDefault(id) + count);
            sum += count;
        }

        return sum;
    }

    private static void SetHero(int id, ref int heroId, ref List<int>? skills)
    {
        var isKnown = id == heroId && skills != null;
        heroId = id;
        if (isKnown || Data.Find<HeroDefine>(id) is not { } hero)
            return;

        // Hundreds of armies follow the same few heroes.
        if (!s_skills.TryGetValue(hero, out skills))
            s_skills[hero] = skills = SkillsOf(hero);
    }

    private static List<int> SkillsOf(HeroDefine hero)
    {
        var skills = new List<int>((hero.skill.Count + 1) * SkillLevels);
        foreach (var skill in hero.skill)
            AddLevels(skills, skill);
        AddLevels(skills, hero.awakening_skills);
        return skills;
    }

    private static void AddLevels(List<int> skills, int skill)
    {
        for (var level = 1; level <= SkillLevels; level++)
            skills.Add((skill * LevelIdsOfSkill) + level);
    }
}
