using static Protomsg.MarchCommandTarget;

namespace Server;

/// <summary>The neighbours gather and hunt near their cities while somebody is there to see it.</summary>
internal static class ComputerMarches
{
    private const long Range = 40_000;

    /// <summary>Of the neighbours, so many are out at most: the land round the start is left to the player.</summary>
    private const int MostOut = 8;

    [Due("neighbours march", Period = 20)]
    public static void SendOne(Turn turn, long subject)
    {
        var neighbours = turn.People.Count > 0 ? ComputerPlayers.Neighbours(turn) : [];
        var idle = neighbours.FindAll(lord => Marches.Of(turn, lord).Count == 0);
        if (idle.Count == 0 || neighbours.Count - idle.Count >= MostOut)
            return;

        var lord = idle[turn.Dice.Next(idle.Count)];
        var watched = turn.People.ConvertAll(player => Castles.Of(turn, player).Place);
        bool IsSpare(Entity wild) =>
            watched.TrueForAll(city => city.DistanceTo(wild.Place) > 2 * HomeGround.Near) && !Wilds.IsBusy(turn, wild);
        if (turn.Dice.Next(2) == 0)
            Gather(turn, lord, IsSpare);
        else
            Hunt(turn, lord, IsSpare);
    }

    /// <summary>As much of the lord's army as one march holds, up to a power and a number; null if nobody can go.</summary>
    public static March? Muster(Turn turn, Player lord, long power = long.MaxValue, long most = long.MaxValue)
    {
        var heroId = turn.Tables.Get<ChooseInfluenceDefine>(lord.CampId).hero;
        if (Heroes.Find(turn, lord, heroId) == null)
            GmCommands.Run(turn, lord, $"hero own {Building.TownHallLevel(turn.Db, lord.Id)}");

        var troops = turn.RowsOf<Troops>(lord);
        var room = Math.Min(most, new Leaders(turn, lord, heroId, 0).Capacity);
        var share = Math.Min(1, Math.Min((double)room / troops.Sum(row => row.Count), (double)power / Troops.PowerOf(turn, lord)));
        var soldiers = troops.ConvertAll(row => new Amount(row.TroopId, (long)(row.Count * share))).FindAll(kind => kind.Count > 0);
        return soldiers.Count == 0 || !Marches.HasFreeSlot(turn, lord) || Marches.HeroesOut(turn, lord).Contains(heroId)
            ? null
            : Marches.Muster(turn, lord, heroId, 0, soldiers);
    }

    /// <summary>Of the neighbours who may attack the player's city, the one whose town hall is most like the player's.</summary>
    public static Player? EqualOf(Turn turn, Player player, Func<Player, bool>? suits = null)
    {
        var hall = Building.TownHallLevel(turn.Db, player.Id);
        return Foreigners(turn, player).OrderBy(lord => Math.Abs(Building.TownHallLevel(turn.Db, lord.Id) - hall))
            .FirstOrDefault(lord => suits?.Invoke(lord) != false && MayAttack(turn, lord, player));
    }

    /// <summary>He has nobody out, and nothing is between him and the player's city.</summary>
    public static bool MayAttack(Turn turn, Player lord, Player player) => Castles.Of(turn, player) is var city
        && Marches.Of(turn, lord).Count == 0 && Combatant.Hindrance(turn, city, lord, isRally: false) == null
        && Ways.Find(turn, lord, Castles.Of(turn, lord).Place, city.Place) != null;

    [Gm("attackme [POWER]", "the nearest foreign neighbour who may attack a city marches on this one, whose shield falls")]
    public static void AttackMe(Turn turn, Player player, GmWords words)
    {
        var city = Castles.Of(turn, player);
        Statuses.DropShield(turn, player);
        var lord = Foreigners(turn, player).FirstOrDefault(each => MayAttack(turn, each, player));
        Marches.Order(turn, (lord == null ? null : Muster(turn, lord, words))
            ?? throw new Refusal(ErrorCode.KEcGeneralConditionsNotMet), KMarchCommandTargetBattle, city.Id);
    }

    [Gm("gatherer [POWER]", "a foreign neighbour's march is at work in the nearest free mine")]
    public static void PutGatherer(Turn turn, Player player, GmWords words)
    {
        var mine = MapSearch.Nearest(turn, player, HomeGround.Reach, wild => wild.Type == EntityType.KEntityTypeCollect
            && Mines.RowOf(turn, wild).scienceReq == 0 && !Wilds.IsBusy(turn, wild));
        var march = Foreigners(turn, player).Select(lord => Muster(turn, lord, words)).FirstOrDefault(each => each != null);
        Refusal.Unless(mine != null && march != null, ErrorCode.KEcGeneralConditionsNotMet);
        Marches.Order(turn, march, KMarchCommandTargetCollect, mine.Id);
        Entities.Arrive(turn, march.Id);
    }

    private static IEnumerable<Player> Foreigners(Turn turn, Player player) => ComputerPlayers.Neighbours(turn)
        .Where(lord => (lord.AllianceId == 0 || lord.AllianceId != player.AllianceId) && Marches.Of(turn, lord).Count == 0)
        .OrderBy(lord => Castles.Of(turn, lord).Place.DistanceTo(Castles.Of(turn, player).Place));

    /// <summary>Whom the lord has, or a march of the power that a GM command names: for that he is given soldiers and a hero.</summary>
    private static March? Muster(Turn turn, Player lord, GmWords words)
    {
        if (words.Count == 0)
            return Muster(turn, lord);

        var power = words.Number(0, 1, int.MaxValue);
        var champion = turn.Tables.Get<TroopDefine>(SoldierRules.StandardId(1, SoldierRules.Ranks));
        turn.Pay(lord, new Goods(turn.RowsOf<Troops>(lord).Select(row => new Good(GoodKind.Soldiers, row.TroopId, row.Count))));
        turn.Grant(lord, Goods.Soldiers(champion.id, (power / champion.power) + 1));
        GmCommands.Run(turn, lord, "hero own 50 5");
        return Muster(turn, lord, power);
    }

    private static void Gather(Turn turn, Player lord, Func<Entity, bool> isSpare)
    {
        const long PartyPower = 400;
        var mine = MapSearch.Nearest(turn, lord, Range, wild => wild.Type == EntityType.KEntityTypeCollect
            && Gathering.IsOpen(turn, lord, Mines.RowOf(turn, wild)) && isSpare(wild));
        if (mine != null && Muster(turn, lord, PartyPower) is { } march)
            Marches.Order(turn, march, KMarchCommandTargetCollect, mine.Id);
    }

    /// <summary>They leave no wounded lying, and hunt only what they will beat.</summary>
    private static void Hunt(Turn turn, Player lord, Func<Entity, bool> isSpare)
    {
        var (highest, power) = (Records.Of(turn, lord).HighestMonster + 1, Troops.PowerOf(turn, lord));
        var band = MapSearch.Nearest(turn, lord, Range, wild => wild.Type == EntityType.KEntityTypeBarbarians && wild.Level <= highest
            && Barbarians.RowOf(turn, wild).powerAdvise < power && isSpare(wild));
        if (band == null || Muster(turn, lord, 2L * Barbarians.RowOf(turn, band).powerAdvise) is not { } march)
            return;

        turn.Grant(lord, Goods.Of(CurrencyType.KCurrencyTypeAp, Barbarians.RowOf(turn, band).ap));
        Marches.Order(turn, march, KMarchCommandTargetBattle, band.Id);
    }
}
