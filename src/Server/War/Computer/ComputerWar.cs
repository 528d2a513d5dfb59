/*
 * Makes computer lords take part in war, for their allies and against players. Support and
 * StandDown run at fixed periods and send helpers out and home again; RallyAllies, RallyRivals and
 * Provoke depend on how long a player has been playing; ActByCommand sets off the same actions by
 * hand. Each picks a target and then the nearest idle lord through Idle, musters a march, and
 * gives it its order in SendOne, Open or AttackFlag. These three return false when no lord or no
 * march can be had, and nothing is sent then.
 */
using static Protomsg.MarchCommandTarget;

namespace Server;

/// <summary>Computer allies rally, join, reinforce and build for those who are playing, and a rival alliance gives them cause to.</summary>
internal static class ComputerWar
{
    /// <summary>
    /// The period is in seconds. The range limits the search for a fort around a player; a lord may
    /// by default live twice as far from the target, 320,000.
    /// </summary>
    private const long Period = 10, Range = 160_000;

    /// <summary>
    /// Allies call one who has been here for so many minutes, every so many seconds; a rival comes after so many minutes of play.
    /// </summary>
    private const long FirstCall = 2, CallPeriod = 30 * TimeSpan.SecondsPerMinute, RivalPeriod = 180;
    /// <summary>
    /// In seconds, with two uses: how long a rally opened here gathers, and how long a guard stays
    /// after arriving before StandDown may send it home.
    /// </summary>
    private const long Wait = 300;

    /// <summary>So many of them go to one host, which leaves room for people.</summary>
    private const int MostInOne = 3;

    /// <summary>From this town hall on, the rival alliance takes a player seriously.</summary>
    private const int GrownHall = 12;

    /// <summary>The computer's lords attack nobody who is away, nor what belongs to an alliance of which nobody is there.</summary>
    public static bool Spares(Turn turn, Player attacker, Entity target) =>
        ComputerPlayers.Includes(turn, attacker) && (target.OwnerId != 0
            ? turn.People.TrueForAll(player => player.Id != target.OwnerId)
            : Hosts.AllianceOf(turn, target) is not 0 and var alliance && turn.People.TrueForAll(player => player.AllianceId != alliance));

    /// <summary>
    /// Each run sends at most one lord for each call to SendOne, so help for a host comes one march
    /// after another, ten seconds or more apart, until SendOne finds it has enough.
    /// </summary>
    [Due("allies at war", Period = Period)]
    public static void Support(Turn turn, long subject)
    {
        var people = turn.People;
        // Rallies of all alliances are looked at, not only those of the people present, so a
        // rival's rally is joined by its own lords too. When nobody is there, nothing is done.
        foreach (var rally in people.Count == 0
            ? [] : Rally.All(turn).FindAll(rally => rally.Phase == GuildMarchStatus.KGuildMarchStatusBuildUp))
            SendOne(turn, rally.AllianceId, turn.Find<Entity>(rally.Id)!, KMarchCommandTargetJoinMarch);

        foreach (var player in people.Where(player => player.AllianceId != 0))
        {
            var city = Castles.Of(turn, player);
            if (IsThreatened(turn, city))
                SendOne(turn, player.AllianceId, city, KMarchCommandTargetJoinReenforce);

            // A building site is left alone for its first 30 seconds: one founded at 1000 gets its
            // first helper at 1030 at the earliest.
            foreach (var site in Stronghold.Of(turn, player.AllianceId)
                .Where(building => !building.IsFinished && building.FoundedAt + (3 * Period) <= turn.Now))
                SendOne(turn, player.AllianceId, site.Entity(turn), KMarchCommandTargetJoinReenforce);
        }
    }

    /// <summary>Those who stand guard where nothing happens go home, so that they are free for the next call.</summary>
    [Due("allies stand down", Period = 5 * TimeSpan.SecondsPerMinute)]
    public static void StandDown(Turn turn, long subject)
    {
        var guards = turn.Db.QueryScalars<long>(
            "select Id from marches where HostId != 0 and PlayerId in (select PlayerId from computer_players) order by Id");
        foreach (var march in guards.Select(id => turn.Find<March>(id)!)
            .Where(march => march.IsInside && march.ArrivedAt + Wait <= turn.Now))
        {
            // Marches in a rally stay, as do those with a threatened host. The last test is null
            // for a host that is no stronghold, such as a city, and passes then; only an
            // unfinished building keeps its builders.
            if (turn.Find<Entity>(march.HostId) is { Type: not EntityType.KEntityTypeGuildMarch } host && !IsThreatened(turn, host)
                && turn.Find<Stronghold>(host.Id)?.IsFinished != false)
                Marches.TurnBack(turn, march);
        }
    }

    /// <summary>One call is for all who are there.</summary>
    [Played]
    public static void RallyAllies(Turn turn, Player player, PlayTime time)
    {
        if (player.AllianceId == 0 || time.MinutesHere < FirstCall || turn.Now - time.CalledAt < CallPeriod)
            return;

        // The time is written for each ally present, the player included, so when their own turn
        // comes they find the call made and return. It counts even if no rally comes of it, and
        // the next try is 30 minutes later.
        foreach (var ally in turn.People.Where(ally => ally.AllianceId == player.AllianceId))
        {
            var called = PlayTime.Of(turn, ally);
            called.CalledAt = turn.Now;
            turn.Save(called);
        }

        // A fort is tried only if no rally on a holy site could be opened.
        _ = RallyOnHolySite(turn, player.AllianceId) || RallyOnFort(turn, player);
    }

    /// <summary>The alliances in which nobody is playing reach for the kingdom as often.</summary>
    [Played]
    public static void RallyRivals(Turn turn, Player player, PlayTime time)
    {
        // The period is 30 minutes here, so this passes at minutes 2, 32, 62 and so on of the
        // player's stay.
        if (time.MinutesHere % (CallPeriod / TimeSpan.SecondsPerMinute) != FirstCall)
            return;

        // Only alliances led by a computer lord and with nobody playing in them; those with people
        // are served by RallyAllies.
        foreach (var rival in Alliances.All(turn).Where(alliance => ComputerPlayers.Includes(turn, turn.PlayerOf(alliance.LeaderId))
            && !turn.People.Exists(person => person.AllianceId == alliance.Id)))
            _ = RallyOnHolySite(turn, rival.Id);
    }

    [Played]
    public static void Provoke(Turn turn, Player player, PlayTime time)
    {
        // Passes at each multiple of 180 minutes. There is no second choice: if the one drawn
        // finds no target or no lord, nothing happens until the next multiple.
        if (time.Minutes % RivalPeriod == 0 && Building.TownHallLevel(turn.Db, player.Id) >= GrownHall)
            _ = turn.Dice.Next(2) == 0 ? AttackFlag(turn, player) : RallyOn(turn, player);
    }

    [Gm("war fort|flag|rally|guard",
        "allies rally on a fort; a rival attacks the nearest flag, or rallies on the city; an ally comes to guard it")]
    public static void ActByCommand(Turn turn, Player player, GmWords words)
    {
        // The shield is dropped before RallyOn looks for a lord, since that search asks whether a
        // rally on the city is forbidden.
        if (words.Text(0) == "rally")
            Statuses.DropShield(turn, player);

        var isDone = words.Text(0) switch
        {
            "fort" => RallyOnFort(turn, player),
            "flag" => AttackFlag(turn, player),
            "rally" => RallyOn(turn, player),
            "guard" => SendOne(turn, player.AllianceId, Castles.Of(turn, player), KMarchCommandTargetJoinReenforce),
            _ => throw new Refusal(ErrorCode.KEcpmInvalidCommand),
        };
        Refusal.Unless(isDone, ErrorCode.KEcGeneralConditionsNotMet);
    }

    /// <summary>
    /// In battle, about to be attacked, or the target of a rally. Support and StandDown share this
    /// test, so a guard is not sent home while the reason for sending it lasts.
    /// </summary>
    private static bool IsThreatened(Turn turn, Entity host) =>
        host.BattleId != 0 || Approaches.To(turn, host).Exists(mover => mover.Errand == KMarchCommandTargetBattle)
            || Rally.All(turn).Exists(rally => rally.TargetId == host.Id);

    /// <summary>The neighbours who have nobody out and can get there, the nearest first.</summary>
    private static IEnumerable<Player> Idle(Turn turn, MapPoint place, Func<Player, bool> suits, long range = 2 * Range) =>
        ComputerPlayers.Neighbours(turn).Where(lord => suits(lord) && Marches.Of(turn, lord).Count == 0)
            .Select(lord => (Lord: lord, Home: Castles.Of(turn, lord).Place)).Where(each => each.Home.DistanceTo(place) <= range)
            .OrderBy(each => each.Home.DistanceTo(place)).Where(each => Ways.Find(turn, each.Lord, each.Home, place) != null)
            .Select(each => each.Lord);

    private static bool SendOne(Turn turn, long allianceId, Entity host, MarchCommandTarget errand)
    {
        // A lord brings at most a third of the room: with room for 90,000, no more than 30,000.
        var share = Hosts.RoomIn(turn, host) / MostInOne;
        // Once three computer marches are with the host the search is skipped. Otherwise a lord
        // must belong to the alliance and be allowed in with at least one unit.
        var lord = Hosts.Guests(turn, host)
            .Count(march => ComputerPlayers.Includes(turn, turn.PlayerOf(march.PlayerId))) >= MostInOne ? null
            : Idle(turn, host.Place, each => each.AllianceId == allianceId && Hosts.Forbids(turn, host, each, 1) == null).FirstOrDefault();
        if (lord == null || ComputerMarches.Muster(turn, lord, most: share) is not { } march)
            return false;

        Refresh(turn, lord);
        Marches.Order(turn, march, errand, host.Id);
        return true;
    }

    /// <summary>The hardest fort that suits the player, and that his allies can beat without him.</summary>
    private static bool RallyOnFort(Turn turn, Player player)
    {
        if (player.AllianceId == 0)
            return false;

        const double Surely = 1.3;
        var highest = HomeGround.FortLevelFor(turn, player);
        // The strongest four idle allies count: the one who opens the rally and the three who may
        // join. The player's own troops are left out.
        var power = ComputerPlayers.Neighbours(turn).Where(lord => lord.AllianceId == player.AllianceId && Marches.Of(turn, lord).Count == 0)
            .Select(lord => Troops.PowerOf(turn, lord)).OrderDescending().Take(1 + MostInOne).Sum();
        // Levels are tried from the highest down, and the search stops at the first with a fort in
        // range. A fort with an advised power of 1,000,000 needs allies with 1,300,000; level 1 is
        // tried whatever their power. If the highest level is 0 there is nothing to try and the
        // result is false.
        return Enumerable.Range(1, highest).Reverse().Select(level => MapSearch.Nearest(turn, player, Range, wild =>
                wild.Type == EntityType.KEntityTypeBarbarianFort && wild.Level == level
                && (level == 1 || Barbarians.RowOf(turn, wild).powerAdvise * Surely <= power))).OfType<Entity>().FirstOrDefault() is { } fort
            && Open(turn, fort, lord => lord.AllianceId == player.AllianceId);
    }

    /// <summary>
    /// Distance does not matter for a holy site, but a lord must still have a way to it.
    /// </summary>
    private static bool RallyOnHolySite(Turn turn, long allianceId) => ComputerConquest.Goal(turn, allianceId) is { } site
        && Open(turn, site, lord => lord.AllianceId == allianceId, range: long.MaxValue);

    private static bool RallyOn(Turn turn, Player player) => Open(turn, Castles.Of(turn, player), lord => IsRival(lord, player));

    private static bool AttackFlag(Turn turn, Player player)
    {
        var home = Castles.Of(turn, player).Place;
        // The flag nearest to the player's city, or null if the alliance has none.
        var flag = Stronghold.Of(turn, player.AllianceId).Select(building => building.Entity(turn))
            .Where(entity => entity.Type == EntityType.KEntityTypeGuildFlag).MinBy(entity => entity.Place.DistanceTo(home));
        if (flag == null || Idle(turn, flag.Place, lord => IsRival(lord, player)).FirstOrDefault() is not { } rival
            || ComputerMarches.Muster(turn, rival) is not { } march)
            return false;

        Marches.Order(turn, march, KMarchCommandTargetBattle, flag.Id);
        return true;
    }

    /// <summary>
    /// A lord without an alliance is nobody's rival, but a player without one has a rival in each
    /// lord who has.
    /// </summary>
    private static bool IsRival(Player lord, Player player) => lord.AllianceId != 0 && lord.AllianceId != player.AllianceId;

    private static bool Open(Turn turn, Entity target, Func<Player, bool> suits, long range = 2 * Range)
    {
        // Idle sorts by distance before it looks for ways, and taking only the first stops it
        // there, so no way is sought for lords farther off than the one chosen.
        var lord = Idle(turn, target.Place, each => suits(each) && Rallies.Forbids(turn, each, target) == null, range).FirstOrDefault();
        // The opener fills at most a third of his own rally capacity, 100,000 of 300,000 for
        // example, which leaves the rest to those who join.
        if (lord == null || ComputerMarches.Muster(turn, lord,
            most: Attributes.Sum(turn, lord, AttributeRules.RallyCapacity) / MostInOne) is not { } march)
            return false;

        Refresh(turn, lord);
        Rallies.Open(turn, march, target, Wait);
        return true;
    }

    /// <summary>They are never too tired to answer a call.</summary>
    private static void Refresh(Turn turn, Player lord) => lord.ActionPoints = Math.Max(lord.ActionPoints, turn.Defaults().vitalitylimit);
}
