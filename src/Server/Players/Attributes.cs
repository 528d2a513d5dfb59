namespace Server;

/// <summary><c>IEnumerable&lt;Amount&gt; Name(Turn, Player)</c>: what the feature adds to a player's attributes.</summary>
internal sealed class BonusesAttribute : HookAttribute;

/// <summary><c>void Name(Turn, Player)</c>: a player's attributes have changed; what follows from them is worked out anew.</summary>
internal sealed class BonusesChangedAttribute : HookAttribute;

/// <summary>The sums of a player's bonuses, as the client adds them up. Heroes add theirs only where they lead.</summary>
internal static class Attributes
{
    /// <summary>For whoever needs many sums: <see cref="AttributeRules.Sum"/> picks from it.</summary>
    public static List<Amount> Of(Turn turn, Player player) =>
        [.. Hook<BonusesAttribute, Func<Turn, Player, IEnumerable<Amount>>>.All.SelectMany(hook => hook.Run(turn, player))];

    /// <summary>In the table's unit: thousandths for a percentage.</summary>
    public static long Sum(Turn turn, Player player, int attribute) => AttributeRules.Sum(Of(turn, player), attribute);

    /// <summary>A fraction for a percentage, else the sum itself.</summary>
    public static float Value(Turn turn, Player player, int attribute) =>
        AttributeRules.ValueOf(turn.Tables.Find<BuffTypeDefine>(attribute), Sum(turn, player, attribute));

    /// <summary>Called after the change, by the rule that has made it.</summary>
    public static void Changed(Turn turn, Player player)
    {
        foreach (var (_, run) in Hook<BonusesChangedAttribute, Action<Turn, Player>>.All)
            run(turn, player);
    }

    [Bonuses]
    public static IEnumerable<Amount> OfCity(Turn turn, Player player) =>
    [
        .. Building.Of(turn, player).SelectMany(building => AttributeRules.OfBuilding(turn.Tables, building.Type, building.Level)),
        .. AttributeRules.OfVip(turn.Tables, VipRules.LevelOf(turn.Tables, player.VipPoints)),
        .. AttributeRules.OfCivilisation(turn.Tables, player.CampId),
    ];
}
