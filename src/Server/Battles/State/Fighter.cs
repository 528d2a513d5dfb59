using System.Text.Json.Serialization;

namespace Server;

/// <summary>One entity in a battle: a march, a monster, a city or a stronghold, with all who fight under its banner.</summary>
internal sealed class Fighter
{
    public long Id { get; set; }
    public EntityType Type { get; set; }

    /// <summary>Whom it has been ordered to attack; 0 while it only defends itself.</summary>
    public long TargetId { get; set; }

    /// <summary>It defends a city or a stronghold.</summary>
    public bool IsGarrison { get; set; }

    /// <summary>It fights on the land of its alliance.</summary>
    public bool IsOnOwnLand { get; set; }

    /// <summary>It is a fort, or a monster that only a rally can attack.</summary>
    public bool NeedsRally { get; set; }

    /// <summary>The first one leads: its heroes cast the skills, and its bonuses count for all.</summary>
    public List<Contingent> Armies { get; set; } = [];

    public List<Stack> Stacks { get; set; } = [];
    public Dictionary<int, long> Bonuses { get; set; } = [];

    /// <summary>The rows of the heroes' active skills, the captain's first.</summary>
    public List<int> Skills { get; set; } = [];

    public int Rage { get; set; }

    /// <summary>The place in <see cref="Skills"/> of a deputy's skill that follows in the next round; 0 for none.</summary>
    public int FollowingSkill { get; set; }

    public List<SkillEffect> Statuses { get; set; } = [];

    /// <summary>Its strength over time, and the reports of the bouts that have ended.</summary>
    public List<Sample> Samples { get; set; } = [];

    public List<StrengthChange> Changes { get; set; } = [];
    public List<byte[]> Reports { get; set; } = [];

    /// <summary>Of a monster: how many of its soldiers each player has felled, in the bouts that have ended.</summary>
    public Dictionary<long, double> FelledBy { get; set; } = [];

    /// <summary>The player whose fighter has felled most of it, once it has fallen.</summary>
    [JsonIgnore]
    public long BeatenBy { get; set; }

    [JsonIgnore]
    public bool IsBeaten => BeatenBy != 0;

    [JsonIgnore]
    public long Strength => Stacks.Sum(stack => stack.Alive);

    [JsonIgnore]
    public bool IsMonster => Armies[0].PlayerId == 0;

    /// <summary>Adds an army and its soldiers.</summary>
    public Fighter With(Contingent army, IEnumerable<Amount> soldiers)
    {
        Stacks.AddRange(soldiers.Select(kind =>
            new Stack { Army = Armies.Count, TroopId = kind.Id, Alive = kind.Count, Booked = kind.Count }));
        Armies.Add(army);
        return this;
    }

    /// <summary>Counts by kind, of one army or of all.</summary>
    public List<Amount> Count(Func<Stack, long> of, int? army = null) =>
    [
        .. Stacks.Where(stack => army == null || stack.Army == army).GroupBy(stack => stack.TroopId)
            .Select(kind => new Amount(kind.Key, kind.Sum(of))),
    ];
}

/// <summary>Who has brought soldiers to a fighter. A monster's player is 0.</summary>
internal sealed record Contingent(long EntityId, long PlayerId, int Hero1, int Hero1Level, int Hero2 = 0, int Hero2Level = 0);

/// <summary>The soldiers of one kind in one army, with their losses since the fighter has joined the battle.</summary>
internal sealed class Stack
{
    public int Army { get; set; }
    public int TroopId { get; set; }
    public long Alive { get; set; }

    /// <summary>How many a watch tower's crew has in peace; 0 for other soldiers.</summary>
    public long Posts { get; set; }

    /// <summary>They can be healed in the battle, and recover at home.</summary>
    public long Slight { get; set; }

    public long Serious { get; set; }
    public long Dead { get; set; }

    /// <summary>
    /// For soldiers who are also counted elsewhere, as those in a city are: how many that count had when it was last compared.
    /// </summary>
    public long Booked { get; set; }
}

/// <summary>A row of <see cref="SkillStatusDefine"/> that is in force.</summary>
internal sealed record SkillEffect(int StatusId, long CasterId, int HeroId, long EndTime);

/// <summary>A struct, because a battle's many samples are read faster through setters than through a constructor.</summary>
internal record struct Sample(long Time, long Strength);

/// <summary>Soldiers of a player have joined a fighter, or left it.</summary>
internal sealed record StrengthChange(long Time, long PlayerId, long By, BRTroopDeltaType Reason = 0);
