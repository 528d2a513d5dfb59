namespace Server;

/// <summary>The neighbours keep up with the players: each night their towns grow, and their armies and stores fill up again.</summary>
internal static class ComputerGrowth
{
    /// <summary>The weakest neighbour follows the leading player at this distance, and the strongest stays so far ahead.</summary>
    private const int LevelsBehind = 6, LevelsAhead = 2;

    /// <summary>Of what a town lacks it gains this part in a night, and a level at least.</summary>
    private const int NightsBehind = 3;

    [DayChange]
    public static void Grow(Turn turn, Player player)
    {
        if (turn.World.Rows.Find<ComputerPlayer>(player.Id) is not { IsNear: true })
            return;

        var (hall, wanted) = (Building.TownHallLevel(turn.Db, player.Id), WantedHall(turn, player));
        if (hall < wanted)
            CityPlanner.Grow(turn, player, hall += Math.Max(1, (wanted - hall) / NightsBehind));
        if (Marches.Of(turn, player).Count == 0)
            Recruit(turn, player, hall);
        Restock(turn, player, hall);
    }

    /// <summary>He has the army that a lord of his keeps again, and nobody lies in his hospital.</summary>
    public static void Recruit(Turn turn, Player lord, int hall)
    {
        turn.RowsOf<Wounded>(lord).ForEach(wounded => turn.Drop(wounded));
        foreach (var kind in ComputerPlayers.ArmyOf(hall).Entries)
        {
            var own = Troops.OwnKind(turn, lord, kind.Id);
            var present = turn.RowsOf<Troops>(lord).Find(troops => troops.TroopId == own)?.Count ?? 0;
            turn.Grant(lord, Goods.Soldiers(own, Math.Max(0, kind.Count - present)));
        }
    }

    /// <summary>The highest town hall that a person has.</summary>
    public static int LeadingHall(Turn turn) => turn.Db.ExecuteScalar<int>(
        "select max(Level) from buildings where Type = ? and PlayerId not in (select PlayerId from computer_players)", Building.TownHall);

    private static int WantedHall(Turn turn, Player lord)
    {
        var neighbours = ComputerPlayers.Neighbours(turn);
        var strength = (LevelsBehind + LevelsAhead) * neighbours.IndexOf(lord) / Math.Max(1, neighbours.Count - 1);
        return Math.Min(LeadingHall(turn) - LevelsBehind + strength, turn.Tables.All<CityCastleLvDefine>()[^1].castle_lv);
    }

    /// <summary>Beyond what the storehouse keeps safe there is something to carry off.</summary>
    private static void Restock(Turn turn, Player lord, int hall)
    {
        var (safe, size) = (CityCombatant.SafeStock(turn, lord), hall * hall);
        var wanted = safe.Each(new Cost(300 * size, 300 * size, 150 * size, 60 * size), (kept, open) => kept + open);
        turn.Grant(lord, Goods.Of(wanted.Each(new Cost(lord.Food, lord.Wood, lord.Stone, lord.Gold), (full, held) => Math.Max(0, full - held))));
    }
}
