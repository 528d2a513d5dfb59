namespace Server;

/// <summary>The neighbours keep up with the players: each night their towns grow, and their armies make good what they have lost.</summary>
internal static class ComputerGrowth
{
    /// <summary>The weakest neighbour follows the leading player at this distance, and the strongest stays so far ahead.</summary>
    private const int LevelsBehind = 6, LevelsAhead = 2;

    [DayChange]
    public static void Grow(Turn turn, Player player)
    {
        if (turn.Db.Find<ComputerPlayer>(player.Id) is not { IsNear: true })
            return;

        var (hall, wanted) = (Building.TownHallLevel(turn.Db, player.Id), WantedHall(turn, player));
        if (hall < wanted)
            CityPlanner.Grow(turn, player, ++hall);
        if (Marches.Of(turn, player).Count == 0)
            Recruit(turn, player, hall);
    }

    private static int WantedHall(Turn turn, Player lord)
    {
        var leading = turn.Db.ExecuteScalar<int>(
            "select max(Level) from buildings where Type = ? and PlayerId not in (select PlayerId from computer_players)", Building.TownHall);
        var neighbours = ComputerPlayers.Neighbours(turn);
        var strength = (LevelsBehind + LevelsAhead) * neighbours.IndexOf(lord) / Math.Max(1, neighbours.Count - 1);
        return Math.Min(leading - LevelsBehind + strength, turn.Tables.All<CityCastleLvDefine>()[^1].castle_lv);
    }

    private static void Recruit(Turn turn, Player lord, int hall)
    {
        turn.RowsOf<Wounded>(lord).ForEach(wounded => turn.Drop(wounded));
        foreach (var kind in ComputerPlayers.ArmyOf(hall).Entries)
        {
            var own = Troops.OwnKind(turn, lord, kind.Id);
            var present = turn.RowsOf<Troops>(lord).Find(troops => troops.TroopId == own)?.Count ?? 0;
            turn.Grant(lord, Goods.Soldiers(own, Math.Max(0, kind.Count - present)));
        }
    }
}
