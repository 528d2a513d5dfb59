using SQLite;

namespace Server;

/// <summary>
/// Now and then a foreign neighbour of the player's own size spies on a grown player who has no shield, and comes to plunder. Who burns
/// a neighbour's city is paid back.
/// </summary>
internal static class Raiders
{
    private const string RaidEvent = "raid", RevengeEvent = "revenge";
    private const long RaidDelay = TimeSpan.SecondsPerMinute, RevengeDelay = 5 * TimeSpan.SecondsPerMinute;

    /// <summary>They look around when a player has just come, and then every so many minutes. One time in so many they come.</summary>
    private const int LookPeriod = 40, Odds = 8;

    /// <summary>Of the power of the soldiers whom the player has at home: a raid is a nuisance, not a ruin. Revenge is meant.</summary>
    private const double RaidShare = 0.4, RevengeShare = 0.8;

    /// <summary>Nobody takes revenge on one whose town hall is so much higher; a stronger ally does it for him.</summary>
    private const int Reach = 2;

    [Played]
    public static void LookAround(Turn turn, Player player, PlayTime time)
    {
        if (time.MinutesHere % LookPeriod == 1 && IsFairGame(turn, player) && turn.Dice.Next(Odds) == 0 && Spy(turn, player))
            turn.Schedule(RaidEvent, player.Id, turn.Now + RaidDelay);
    }

    [Due(RaidEvent)]
    public static void Raid(Turn turn, long playerId)
    {
        var player = turn.PlayerOf(playerId);
        if (IsFairGame(turn, player) && ComputerMarches.EqualOf(turn, player) is { } lord)
            Attack(turn, lord, player, RaidShare);
    }

    /// <summary>A neighbour's city has burnt. He remembers by whom.</summary>
    public static void Resent(Turn turn, Player lord, Player burner)
    {
        if (!ComputerPlayers.Includes(turn, lord) || ComputerPlayers.Includes(turn, burner))
            return;

        turn.Save(new Grudge { Id = burner.Id, LordId = lord.Id });
        turn.Schedule(RevengeEvent, burner.Id, turn.Now + RevengeDelay);
    }

    /// <summary>It waits for one who is away, and a shield settles it.</summary>
    [Due(RevengeEvent)]
    public static void TakeRevenge(Turn turn, long playerId)
    {
        if (turn.Find<Grudge>(playerId) is not { } grudge || turn.People.Find(player => player.Id == playerId) is not { } player)
            return;

        turn.Drop(grudge);
        var (victim, hall) = (turn.PlayerOf(grudge.LordId), HallOf(player));
        var friends = ComputerPlayers.Neighbours(turn)
            .Where(lord => lord.Id != victim.Id && lord.AllianceId != 0 && lord.AllianceId == victim.AllianceId)
            .OrderByDescending(lord => lord.Power).Prepend(victim).Where(lord => Math.Abs(HallOf(lord) - hall) <= Reach);
        if (friends.FirstOrDefault(lord => ComputerMarches.MayAttack(turn, lord, player)) is not { } avenger)
            return;

        ComputerGrowth.Recruit(turn, avenger, HallOf(avenger));
        if (Attack(turn, avenger, player, RevengeShare))
            ComputerTalk.Threaten(turn, avenger, player, victim);

        int HallOf(Player lord) => Building.TownHallLevel(turn.Db, lord.Id);
    }

    [OnDeed]
    public static void Remember(Turn turn, Player player, Deed deed)
    {
        if (deed.Kind == DeedKind.Entered && turn.Find<Grudge>(player.Id) != null)
            turn.Schedule(RevengeEvent, player.Id, turn.Now + RaidDelay);
    }

    [Gm("scoutme", "a foreign neighbour's scout comes to the city, whose shield falls")]
    public static void SpyByCommand(Turn turn, Player player, GmWords words)
    {
        Statuses.DropShield(turn, player);
        Refusal.Unless(Spy(turn, player), ErrorCode.KEcGeneralConditionsNotMet);
    }

    private static bool IsFairGame(Turn turn, Player player) =>
        Building.TownHallLevel(turn.Db, player.Id) >= turn.Tables.Config.attackCityLevel && !Statuses.HasShield(turn, player);

    private static bool Attack(Turn turn, Player lord, Player player, double share)
    {
        if (ComputerMarches.Muster(turn, lord, (long)(Troops.PowerOf(turn, player) * share)) is not { } march)
            return false;

        Marches.Order(turn, march, MarchCommandTarget.KMarchCommandTargetBattle, player.CastleEntityId);
        return true;
    }

    private static bool Spy(Turn turn, Player player)
    {
        var hall = Building.TownHallLevel(turn.Db, player.Id);
        var lord = ComputerMarches.EqualOf(turn, player, each =>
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

/// <summary>A neighbour whose city somebody has burnt last. The id is that one's.</summary>
[Table("grudges")]
internal sealed class Grudge : KeyedRow
{
    public long LordId { get; set; }
}
