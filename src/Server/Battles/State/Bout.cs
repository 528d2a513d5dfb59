namespace Server;

/// <summary>Two fighters who exchange blows. Each of them gets a report of it.</summary>
internal sealed class Bout
{
    public BoutSide Attacker { get; set; } = new();
    public BoutSide Defender { get; set; } = new();
    public BattleType Type { get; set; }
    public long StartTime { get; set; }

    public bool Involves(long fighterId) => Attacker.Id == fighterId || Defender.Id == fighterId;

    public BoutSide SideOf(long fighterId) => Attacker.Id == fighterId ? Attacker : Defender;

    public BoutSide Against(long fighterId) => Attacker.Id == fighterId ? Defender : Attacker;

    public long LossesOf(long fighterId) => SideOf(fighterId).Tallies.Sum(tally => tally.Slight + tally.Serious + tally.Dead);
}

/// <summary>What one fighter has brought to a bout, lost in it and won.</summary>
internal sealed class BoutSide
{
    public long Id { get; set; }

    /// <summary>One for each stack of the fighter.</summary>
    public List<Tally> Tallies { get; set; } = [];

    /// <summary>Goods, as <see cref="Goods.ToBytes"/> writes them, by the number of the army that has got them.</summary>
    public Dictionary<int, byte[]> Loot { get; set; } = [];

    public Dictionary<int, byte[]> Plunder { get; set; } = [];

    /// <summary>What the leader's heroes have learned, by their ids.</summary>
    public Dictionary<int, long> Learned { get; set; } = [];

    public static BoutSide Of(Fighter fighter) =>
        new() { Id = fighter.Id, Tallies = fighter.Stacks.ConvertAll(stack => new Tally { Start = stack.Alive }) };

    /// <summary>A stack that has come after the bout began gets its tally when it is first asked for.</summary>
    public Tally TallyOf(Fighter fighter, int stack)
    {
        while (Tallies.Count <= stack)
            Tallies.Add(new Tally { Start = fighter.Stacks[Tallies.Count].Alive });

        return Tallies[stack];
    }
}

internal sealed class Tally
{
    public long Start { get; set; }
    public long Slight { get; set; }
    public long Serious { get; set; }
    public long Dead { get; set; }
    public long Healed { get; set; }
}
