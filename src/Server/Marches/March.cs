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

    /// <summary>With the slightly wounded, who go along.</summary>
    public List<Amount> Everybody => Army.CurrentTroops.Concat(Army.SlightWoundTroops).ToAmounts();

    /// <summary>In a mine, a city, a stronghold or a rally.</summary>
    public bool IsInside => Status is MarchCommandStatus.KMarchCommandStatusCollect or MarchCommandStatus.KMarchCommandStatusReenforce;

    public static int WeightOf(ITables tables, CurrencyType resource) => MarchRules.Weight(tables, Array.IndexOf(Resources, resource) + 1);

    public Entity Entity(Turn turn) => turn.Find<Entity>(Id)!;

    public Leaders Leaders(Turn turn) => new(turn, turn.PlayerOf(PlayerId), Army.Hero1, Army.Hero2);

    // Later(war): the bonus of a city on its alliance's land, in place of the 0.
    public long Speed(Turn turn)
    {
        var of = Leaders(turn);
        var bonus = new SpeedBonus(of[KExtendBattleAttrTroopSpeedAll], of[KExtendBattleAttrTroopSpeedInfantry],
            of[KExtendBattleAttrTroopSpeedCavalry], of[KExtendBattleAttrTroopSpeedArcher], of[KExtendBattleAttrTroopSpeedSiege]);
        return Math.Max(1,
            (long)MarchRules.Speed(turn.Tables, Army.InitTroops.ToAmounts().ToDictionary(kind => kind.Id, kind => kind.Count), bonus, 0));
    }

    /// <summary>The weight that these soldiers of it can take on top of what it carries.</summary>
    public long FreeLoad(Turn turn, List<Amount> bearers)
    {
        var bare = MarchRules.BareLoad(turn.Tables, bearers.Select(kind => KeyValuePair.Create(kind.Id, kind.Count)));
        var carried = Load.CollectRes.Select(each => each.Res).Concat(Load.BattleRes)
            .Sum(good => (long)good.Value * WeightOf(turn.Tables, (CurrencyType)good.SubType));
        return Math.Max(0, MarchRules.Load(bare, MarchRules.LoadFactor(Leaders(turn)[KExtendAttrkIncRateBurden])) - carried);
    }

    /// <summary>Takes over what a battle has left of it, as one of the armies of a fighter.</summary>
    public void TakeLosses(Turn turn, Fighter fighter, int army)
    {
        Army.CurrentTroops.Clear();
        Army.CurrentTroops.Add(fighter.Count(stack => stack.Alive, army).ToWire());
        Army.SlightWoundTroops.Clear();
        Army.SlightWoundTroops.Add(fighter.Count(stack => stack.Slight, army).ToWire());
        turn.Keep(this);
        turn.Touch(Id);
        Casualties.Book(turn, fighter, army);
        Troops.TellOut(turn, turn.PlayerOf(PlayerId));
    }
}
