using Protomsg;
using Server;
using Tables;
using static Protomsg.MarchCommandTarget;

namespace Benchmarks;

/// <summary>
/// How a sensible player leads his marches: against the hardest barbarians that he can bear while he plays, and to the mines when he leaves.
/// </summary>
internal sealed class Captain(SwiftWorld world, Diary diary)
{
    private const int Parties = 3, MostWorkers = 3;
    private const int ActionPotion = (int)ItemFunctionSubType.KItemSubTypeAp;

    /// <summary>A fight in which more of a march falls is not sought, but for the first against a new level.</summary>
    private const double Bearable = 0.25, BearableOnce = 0.6;

    /// <summary>A march of which less is left goes home.</summary>
    private const double Spent = 0.7;

    /// <summary>How the soldiers that fall shrink as a march's power grows.</summary>
    private const double Slope = 1.85;

    /// <summary>What fell in the last fight against a level, and the power of the march.</summary>
    private readonly Dictionary<int, (double Fallen, double Power)> _lessons = [];

    /// <summary>The level against which a march is sent.</summary>
    private readonly Dictionary<long, int> _goals = [];

    /// <summary>The highest level of each kind of mine that lies about, as far as this visit has shown.</summary>
    private readonly Dictionary<int, int> _highestMine = [];

    private long _restUntil;

    /// <summary>The best first.</summary>
    public static List<HeroInfo> Ranked(Turn turn, Player player) => [.. turn.RowsOf<OwnedHero>(player).Select(hero => hero.Read())
        .OrderByDescending(hero => hero.HeroLv).ThenByDescending(hero => turn.Tables.Get<HeroDefine>((int)hero.HeroId).hero_quality)
        .ThenBy(hero => hero.HeroId)];

    /// <summary>Gives everybody who is idle something to do.</summary>
    /// <returns>Whether anybody is out against barbarians.</returns>
    public bool Fight()
    {
        Learn();
        var (now, marches, points) = world.Read((turn, player) =>
        {
            ActionPoints.CatchUp(turn, player);
            return (turn.Now, Marches.Of(turn, player).ConvertAll(march => (March: march, march.Entity(turn).Errand)), player.ActionPoints);
        });
        if (points < 50 && !Drink())
            _restUntil = Math.Max(_restUntil, now + 60);

        foreach (var (march, errand) in marches.Where(each => each.Errand == KMarchCommandTargetStation))
        {
            if (now < _restUntil || march.Strength < Spent * march.Army.InitTroops.Sum(kind => kind.TroopUints) || !Attack(march))
                SendHome(march);
        }

        if (now >= _restUntil && marches.Count(each => each.Errand != KMarchCommandTargetCollect) < Parties && !Attack(null))
            _restUntil = now + 30;
        if (marches.Count(each => each.Errand != KMarchCommandTargetCollect) >= Parties || now < _restUntil)
            SendToMine(null);
        return now >= _restUntil || marches.Exists(each => each.Errand == KMarchCommandTargetBattle);
    }

    /// <summary>Whoever is at home or stands about goes to a mine, first for what the city has least of.</summary>
    public void Gather()
    {
        var idle = world.Read((turn, player) =>
            Marches.Of(turn, player).FindAll(march => march.Entity(turn).Errand == KMarchCommandTargetStation));
        idle.ForEach(march => SendToMine(march));
        while (SendToMine(null))
        {
        }
    }

    /// <summary>Those who are out come home.</summary>
    public void Recall()
    {
        _highestMine.Clear();
        world.Read(Marches.Of).ForEach(SendHome);
    }

    /// <summary>The scouts open the nearest fog.</summary>
    public void Explore()
    {
        foreach (var (slot, tile) in world.Read(NearestFog))
        {
            world.Do(new MsgCL2GSScoutRequest { ScoutIndex = (uint)slot, Command = new()
                { TargetType = ScoutCommandTarget.KScoutCommandTargetClearFog, FogIndex = (uint)tile } });
        }
    }

    /// <summary>A tile for each scout at home.</summary>
    private static List<(int Slot, int Tile)> NearestFog(Turn turn, Player player)
    {
        const int Far = 16;
        var camp = turn.Tables.Find<BuildingScoutCampDefine>(Scouts.CampLevel(turn, player));
        var slots = Enumerable.Range(1, camp?.scoutnumber ?? 0).Except(Scouts.Of(turn, player).Select(scout => scout.Slot)).ToList();
        if (slots.Count == 0)
            return [];

        var (fog, city, side) = (Server.Fog.Of(turn, player), Castles.Of(turn, player).Place, ScoutRules.View(turn.Tables, camp!.level));
        return [.. slots.Zip(Server.Fog.Around(city, Far).Where(tile => !fog.IsOpen(tile))
            .OrderBy(tile => Server.Fog.MiddleOf(tile).DistanceTo(city)).DistinctBy(tile => Server.Fog.BlockOf(tile, side).First()))];
    }

    private void SendHome(March march) => world.Do(new MsgCL2GSMarchCommandRequest
        { MarchIndex = (uint)march.Slot, Command = new() { TargetType = KMarchCommandTargetMoveBack } });

    /// <summary>Sends a march, or a new one, against the best enemy that it can bear.</summary>
    private bool Attack(March? march)
    {
        var army = march?.Army ?? world.Read((turn, player) => Muster(turn, player, isWorker: false));
        if (army == null)
            return false;
        if (world.Read((turn, player) => Prey(turn, player, army)) is { } city)
            return Send(march, army, new() { TargetType = KMarchCommandTargetBattle, TargetId = city, IsQuarter = 1 });
        if (world.Read((turn, player) => Choose(turn, player, army)) is not { } level)
            return false;

        return Find(MapSearchType.KMapSearchTypeBarbarians, level) is { } band
            && Send(march, army, new() { TargetType = KMarchCommandTargetBattle, TargetId = band, IsQuarter = 1 }, level);
    }

    /// <summary>While a contest counts fallen enemies, the strongest neighbour whose city is worth its price.</summary>
    private static ulong? Prey(Turn turn, Player player, ArmyData army)
    {
        const double Least = 0.03;
        if (!ActivityPlan.Of(turn.Tables).InterestsIn(DeedKind.Killed).Any(contest => ActivityRun.Counting(turn, contest.Row) is { } run
            && Stages.Begun(turn, contest.Row, run).LastOrDefault() is { } stage && contest.Points.Any(row => row.group == stage.stageid)))
            return null;

        var leaders = new Leaders(turn, player, (long)army.Hero1, (long)army.Hero2);
        var soldiers = army.CurrentTroops.Select(kind => new Amount((int)kind.TroopId, (long)kind.TroopUints)).ToList();
        return ComputerPlayers.Neighbours(turn)
            .Where(lord => lord.AllianceId == 0 || lord.AllianceId != player.AllianceId)
            .Select(lord => (lord.CastleEntityId, Price: Trials.Storm(turn, leaders, soldiers, lord)))
            .Where(city => city.Price is >= Least and < Bearable)
            .OrderByDescending(city => city.Price).Select(city => (ulong?)city.CastleEntityId).FirstOrDefault();
    }

    private ulong? Find(MapSearchType kind, int level) =>
        world.Ask<MsgGS2CLMapSearchReply>(new MsgCL2GSMapSearchRequest { SearchType = kind, SearchLevel = (uint)level })
            is { ErrorCode: 0 } found ? found.EntityId : null;

    private bool Send(March? march, ArmyData army, MarchCommand command, int level = 0)
    {
        if (march != null)
        {
            _goals[march.Id] = level;
            return world.Do(new MsgCL2GSMarchCommandRequest { MarchIndex = (uint)march.Slot, Command = command });
        }

        var reply = world.Ask<MsgGS2CLCreateMarchReply>(new MsgCL2GSCreateMarchRequest { Army = army, Command = command });
        if (reply.ErrorCode != 0)
            return false;

        _goals[(long)reply.March.EntityId] = level;
        return true;
    }

    /// <summary>The highest level whose price is bearable; the next one after the best so far may cost more, once.</summary>
    private int? Choose(Turn turn, Player player, ArmyData army)
    {
        const double MostLying = 0.25, HardlyAnything = 0.05;
        var (power, best) = (PowerOf(turn, army.CurrentTroops), Records.Of(turn, player).HighestMonster);
        var next = Math.Min(best + 1, turn.Tables.Config.barbarianLevelLimit);
        var lying = turn.RowsOf<Wounded>(player).Sum(row => row.Waiting + row.Healing);
        var standing = turn.RowsOf<Troops>(player).Sum(row => row.Count) + army.CurrentTroops.Sum(kind => kind.TroopUints);
        var isFull = lying > MostLying * (lying + standing);
        if (next > best && Price(next) < BearableOnce)
            return next;

        for (var level = best; level > 0; level--)
        {
            if (Price(level) < (isFull ? HardlyAnything : Bearable))
                return level;
        }

        return null;

        double Price(int level)
        {
            // What is not known yet goes by what is, and by the power that the game advises.
            const double AtAdvisedPower = 0.3, Least = 0.01;
            var known = _lessons.Keys.Where(each => each <= level).DefaultIfEmpty().Max();
            return _lessons.TryGetValue(known, out var lesson)
                ? Math.Max(Least, lesson.Fallen) * Math.Pow(Advised(level) / (double)Advised(known) * lesson.Power / power, Slope)
                : AtAdvisedPower * Math.Pow(Advised(level) / power, Slope);
        }

        int Advised(int level) => Math.Max(1, turn.Tables.Get<WorldBarbarianDefine>(Barbarians.Bands + level).powerAdvise);
    }

    private static double PowerOf(Turn turn, IEnumerable<TroopData> soldiers) =>
        Math.Max(1, soldiers.Sum(kind => (double)kind.TroopUints * turn.Tables.Get<TroopDefine>((int)kind.TroopId).power));

    private void Learn()
    {
        const double Defeat = 1.5;
        foreach (var (march, fallen, isWon) in diary.TakeFights())
        {
            if (_goals.GetValueOrDefault((long)march.EntityId) is > 0 and var level)
                _lessons[level] = (isWon ? fallen : Defeat, world.Read((turn, _) => PowerOf(turn, march.InitTroops)));
        }
    }

    private bool Drink() => world.Read((turn, player) => turn.RowsOf<ItemStack>(player).Find(stack =>
        turn.Tables.Get<ItemDefine>(stack.ItemId) is { type: (int)ItemType.KItemTypeFunction, subType: ActionPotion })) is { } potion
        && world.Do(new MsgCL2GSItemUseRequest { Id = (uint)potion.ItemId, Count = 1 });

    /// <summary>The best heroes who are at home, with the best soldiers; workers with those who carry most.</summary>
    private static ArmyData? Muster(Turn turn, Player player, bool isWorker)
    {
        var heroes = Ranked(turn, player).Select(hero => (int)hero.HeroId).Except(Marches.HeroesOut(turn, player)).ToList();
        var troops = turn.RowsOf<Troops>(player).Select(row => (Row: turn.Tables.Get<TroopDefine>(row.TroopId), row.Count)).ToList();
        if (heroes.Count == 0 || !Marches.HasFreeSlot(turn, player))
            return null;

        var (captain, deputy) = (heroes[0], isWorker ? 0 : heroes.ElementAtOrDefault(1));
        var room = new Leaders(turn, player, captain, deputy).Capacity;
        if (isWorker)
            room = Math.Min(room, 1 + (troops.Sum(kind => kind.Count) / Math.Min(heroes.Count, MostWorkers)));
        var army = new ArmyData { Hero1 = (uint)captain, Hero2 = (uint)deputy };
        var order = isWorker ? troops.OrderByDescending(kind => kind.Row.capacity)
            : troops.Where(kind => kind.Row.type < SoldierRules.Types).OrderByDescending(kind => kind.Row.rank).ThenBy(kind => kind.Row.type);
        foreach (var (row, count) in order)
        {
            var taken = Math.Min(room, count);
            room -= taken;
            if (taken > 0)
                army.CurrentTroops.Add(new TroopData { TroopId = (uint)row.id, TroopUints = (uint)taken });
        }

        return army.CurrentTroops.Count == 0 ? null : army;
    }

    private bool SendToMine(March? march)
    {
        const int HighestMine = 6;
        var army = march?.Army ?? world.Read((turn, player) => Muster(turn, player, isWorker: true));
        if (army == null)
            return false;

        var kinds = world.Read((turn, player) => Steward.Supplies(turn, player).Index()
            .OrderBy(each => each.Item).Select(each => each.Index + 1)
            .Where(type => Gathering.IsOpen(turn, player, turn.Tables.Get<ResourceGatherTypeDefine>(Mines.RowId(type, 1)))).ToList());
        foreach (var kind in kinds)
        {
            for (var level = _highestMine.GetValueOrDefault(kind, HighestMine); level > 0; _highestMine[kind] = --level)
            {
                if (Find((MapSearchType)kind, level) is { } mine
                    && Send(march, army, new() { TargetType = KMarchCommandTargetCollect, TargetId = mine }))
                    return true;
            }
        }

        return false;
    }
}
