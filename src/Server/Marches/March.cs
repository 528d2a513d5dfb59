using Google.Protobuf;
using SQLite;
using static Protomsg.CurrencyType;
using static Protomsg.PlayerExtendAttribute;

namespace Server;

/// <summary>An army that is out. Its id is that of its entity, which holds place, path, errand and target.</summary>
[Table("marches")]
internal sealed class March : KeyedRow
{
    /// <summary>In the order of the kinds of mines.</summary>
    public static readonly CurrencyType[] Resources =
        [KCurrencyTypeFood, KCurrencyTypeWood, KCurrencyTypeStone, KCurrencyTypeGold, KCurrencyTypeEmoney];

    [Indexed]
    public long PlayerId { get; set; }

    /// <summary>By which its player's commands name it, from 1.</summary>
    public int Slot { get; set; }

    public MarchCommandStatus Status { get; set; }

    /// <summary>After a fight it stays where it is, in place of going home.</summary>
    public bool Stays { get; set; }

    /// <summary>The monster for which action points have been paid, and those that come back if no fight begins.</summary>
    public long PaidTargetId { get; set; }

    public long RefundablePoints { get; set; }

    /// <summary>Each monster that it has beaten makes the next one cheaper.</summary>
    public int MonstersBeaten { get; set; }

    /// <summary>
    /// The city, building or rally of the alliance that it is in or goes to; 0 for none. The lowest seniority leads there.
    /// </summary>
    public long HostId { get; set; }

    /// <summary>Whether it has been anywhere yet.</summary>
    public bool HasArrived { get; set; }

    public long ArrivedAt { get; set; }
    public long Seniority { get; set; }

    /// <summary>It stands for the armies of a <see cref="Rally"/>, and has no soldiers of its own.</summary>
    public bool IsRally { get; set; }

    public byte[] ArmyBytes
    {
        get => Army.ToByteArray();
        set => Army = ArmyData.Parser.ParseFrom(value);
    }

    public byte[] LoadBytes
    {
        get => Load.ToByteArray();
        set => Load = ResourceData.Parser.ParseFrom(value);
    }

    /// <summary>In a battle, as it was at the beginning.</summary>
    [Ignore]
    public ArmyData Army { get; set; } = new();

    [Ignore]
    public ResourceData Load { get; private set; } = new();

    /// <summary>Those who can fight.</summary>
    public List<Amount> Soldiers => Army.CurrentTroops.ToAmounts();

    public long Strength => Army.CurrentTroops.Sum(kind => kind.TroopUints);

    /// <summary>With the slightly wounded, who go along.</summary>
    public List<Amount> Everybody => Army.CurrentTroops.Concat(Army.SlightWoundTroops).ToAmounts();

    /// <summary>In a mine, a city, a stronghold or a rally.</summary>
    public bool IsInside => Status is MarchCommandStatus.KMarchCommandStatusCollect or MarchCommandStatus.KMarchCommandStatusReenforce;

    public static int WeightOf(ITables tables, CurrencyType resource) => MarchRules.Weight(tables, Array.IndexOf(Resources, resource) + 1);

    public Entity Entity(Turn turn) => turn.Find<Entity>(Id)!;

    public Leaders Leaders(Turn turn) => new(turn, turn.PlayerOf(PlayerId), Army.Hero1, Army.Hero2);

    public long Speed(Turn turn)
    {
        var of = Leaders(turn);
        var bonus = new SpeedBonus(of[KExtendBattleAttrTroopSpeedAll], of[KExtendBattleAttrTroopSpeedInfantry],
            of[KExtendBattleAttrTroopSpeedCavalry], of[KExtendBattleAttrTroopSpeedArcher], of[KExtendBattleAttrTroopSpeedSiege]);
        var player = turn.PlayerOf(PlayerId);
        var onOwnLand = Territory.IsOwnLand(turn, player, Castles.Of(turn, player).Place) ? of[KExtendGuildAttrTerrSpeedIncrease] : 0;
        var kinds = Army.InitTroops.ToAmounts().Select(kind => KeyValuePair.Create(kind.Id, kind.Count));
        return Math.Max(1, (long)MarchRules.Speed(turn.Tables, kinds, bonus, onOwnLand));
    }

    /// <summary>The weight that these soldiers of it can take on top of what it carries.</summary>
    public long FreeLoad(Turn turn, List<Amount> bearers)
    {
        var bare = MarchRules.BareLoad(turn.Tables, bearers.Select(kind => KeyValuePair.Create(kind.Id, kind.Count)));
        var carried = Load.CollectRes.Select(each => each.Res).Concat(Load.BattleRes)
            .Sum(good => (long)good.Value * WeightOf(turn.Tables, (CurrencyType)good.SubType));
        return Math.Max(0, MarchRules.Load(bare, MarchRules.LoadFactor(Leaders(turn)[KExtendAttrkIncRateBurden])) - carried);
    }

    /// <summary>Pays action points for a monster, unless it has done so for this one.</summary>
    public void Pay(Turn turn, Entity monster, int price, int monstersBeaten)
    {
        if (monster.Id == PaidTargetId)
            return;

        var discount = Leaders(turn).OfCaptain((int)KExtendAttrkNeutralCostApDecrease);
        var points = MarchRules.ActionPoints(turn.Tables, price, monstersBeaten, discount);
        ActionPoints.Spend(turn, turn.PlayerOf(PlayerId), points);
        (PaidTargetId, RefundablePoints) = (monster.Id, points);
    }

    /// <summary>It has got to where it was sent for the first time. Until then a recall undoes all.</summary>
    public void NoteArrival(Turn turn)
    {
        if (HasArrived || IsRally)
            return;

        HasArrived = true;
        turn.Save(this);
        turn.Raise(turn.PlayerOf(PlayerId), new Deed(DeedKind.SentMarch));
    }

    /// <summary>No action points come back from now on, and a shield falls that its lord has raised since it set out.</summary>
    public void BeginFight(Turn turn, Entity target)
    {
        NoteArrival(turn);
        if (AttackErrand.IsWar(turn, target))
            Statuses.GoToWar(turn, turn.PlayerOf(PlayerId));

        if (RefundablePoints > 0)
            turn.Raise(turn.PlayerOf(PlayerId), new Deed(DeedKind.Spent, RefundablePoints, (long)KCurrencyTypeAp));
        ActionPoints.Keep(turn, this);
        turn.Save(this);
    }

    public void Refund(Turn turn)
    {
        if (RefundablePoints == 0)
            return;

        ActionPoints.Return(turn, this);
        PaidTargetId = 0;
    }

    /// <summary>A fighter that it leads.</summary>
    public Fighter Muster(Turn turn) => WithWounded(Leaders(turn).Muster(Id, Soldiers));

    public void JoinFighter(Turn turn, Fighter fighter) => WithWounded(fighter.With(Leaders(turn).Contingent(Id), Soldiers));

    /// <summary>Takes over what a battle has left of it, as one of the armies of a fighter.</summary>
    public void TakeLosses(Turn turn, Fighter fighter, int army)
    {
        Army.CurrentTroops.Clear();
        Army.CurrentTroops.Add(fighter.Count(stack => stack.Alive, army).ToWire());
        Army.SlightWoundTroops.Clear();
        Army.SlightWoundTroops.Add(fighter.Count(stack => stack.Slight, army).ToWire());
        turn.Save(this);
        turn.Touch(Id);
        Casualties.Book(turn, fighter, army);
        Troops.TellOut(turn, turn.PlayerOf(PlayerId));
    }

    private Fighter WithWounded(Fighter fighter)
    {
        foreach (var wounded in Army.SlightWoundTroops)
            fighter.Stacks.FindLast(stack => stack.TroopId == wounded.TroopId)!.Slight += wounded.TroopUints;

        return fighter;
    }
}
