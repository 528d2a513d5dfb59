namespace Server;

/// <summary>Now and then a foreign neighbour spies on a grown player who has no shield, and sometimes an attack follows.</summary>
internal static class Raiders
{
    private const string RaidEvent = "raid";
    private const long Period = 20 * TimeSpan.SecondsPerMinute, RaidDelay = 5 * TimeSpan.SecondsPerMinute;

    /// <summary>Of the power of the soldiers whom the player has at home: a raid is a nuisance, not a ruin.</summary>
    private const double RaidShare = 0.4;

    [Due("raiders", Period = Period)]
    public static void LookAround(Turn turn, long subject)
    {
        foreach (var player in turn.People.FindAll(player => IsFairGame(turn, player)))
        {
            if (turn.Dice.Next(3) == 0 && Spy(turn, player) && turn.Dice.Next(2) == 0)
                turn.Schedule(RaidEvent, player.Id, turn.Now + RaidDelay);
        }
    }

    [Due(RaidEvent)]
    public static void Raid(Turn turn, long playerId)
    {
        var player = turn.PlayerOf(playerId);
        if (IsFairGame(turn, player)
            && ComputerMarches.EnemyOf(turn, player) is { } lord
            && ComputerMarches.Muster(turn, lord, (long)(Troops.PowerOf(turn, player) * RaidShare)) is { } march)
            Marches.Order(turn, march, MarchCommandTarget.KMarchCommandTargetBattle, player.CastleEntityId);
    }

    [Gm("scoutme", "a foreign neighbour's scout comes to the city, whose shield falls")]
    public static void SpyByCommand(Turn turn, Player player, GmWords words)
    {
        Statuses.DropShield(turn, player);
        Refusal.Unless(Spy(turn, player), ErrorCode.KEcGeneralConditionsNotMet);
    }

    private static bool IsFairGame(Turn turn, Player player) =>
        Building.TownHallLevel(turn.Db, player.Id) >= turn.Tables.Config.attackCityLevel && !Statuses.HasShield(turn, player);

    private static bool Spy(Turn turn, Player player)
    {
        var hall = Building.TownHallLevel(turn.Db, player.Id);
        var lord = ComputerMarches.EnemyOf(turn, player, each =>
            Scouts.CampLevel(turn, each) > 0 && Scouts.Of(turn, each).Count == 0
                && hall - Building.TownHallLevel(turn.Db, each.Id) <= turn.Tables.Config.detectedLv);
        if (lord == null)
            return false;

        turn.Grant(lord, Goods.Of(CurrencyType.KCurrencyTypeGold,
            ScoutRules.CityCost(turn.Tables, hall - Building.TownHallLevel(turn.Db, lord.Id))));
        Scouts.Order(turn, lord, 1,
            new ScoutCommand { TargetType = ScoutCommandTarget.KScoutCommandTargetDoScout, TargetId = (ulong)player.CastleEntityId });
        return true;
    }
}
