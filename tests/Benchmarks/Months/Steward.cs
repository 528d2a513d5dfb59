using Google.Protobuf;
using Protomsg;
using Server;
using Tables;
using static Tables.EnumCityBuildingType;

namespace Benchmarks;

/// <summary>How a sensible player runs his city: he builds towards the next town hall, and lets nobody stand idle.</summary>
internal sealed class Steward(SwiftWorld world, Satchel satchel)
{
    private const int Main = 1, Second = 2;
    private const long HireSeconds = 2 * TimeSpan.SecondsPerDay, HirePrice = 150;
    private const int Contract = 502020001;

    /// <summary>What a speed-up or two ends while he is here.</summary>
    private const long Trifle = 2700;

    /// <summary>
    /// Of all that comes in so much goes to the army, as does what is left when everything has been paid that comes next. Other work than that
    /// on the way to the next town hall takes no more of the stock while there is a next one.
    /// </summary>
    private const double ArmyShare = 0.3, SideShare = 0.3;

    /// <summary>He has too little of a resource if it covers so much less of what comes next than another.</summary>
    private const double Lack = 0.2;

    private static readonly CurrencyType[] s_resources = [CurrencyType.KCurrencyTypeFood, CurrencyType.KCurrencyTypeWood,
        CurrencyType.KCurrencyTypeStone, CurrencyType.KCurrencyTypeGold];

    private static readonly EnumCityBuildingType[] s_wanted =
    [
        Farm, Sawmill, Quarry, SilverMine, Academy, EnumCityBuildingType.Tavern, ScoutCamp, EnumCityBuildingType.Hospital, Barracks,
        ArcheryRange, Stable, SiegeWorkshop, AllianceCenter, Castel, Market, CourierStation, TradingPost, Monument, Storage,
    ];

    private Cost _stock, _forArmy;

    /// <summary>For how long the player will still be here, and then away.</summary>
    private long _presence, _absence;

    /// <summary>Works that builders have begun.</summary>
    public int Begun { get; private set; }

    /// <param name="hasBegun">Whether a builder has begun something in this visit.</param>
    /// <param name="presence">For how many seconds the player stays.</param>
    /// <param name="absence">For how long he is away after that.</param>
    public void Manage(bool hasBegun, long presence, long absence)
    {
        (_presence, _absence, var before) = (presence, absence, Begun);
        Array.ForEach(s_resources, type => world.Do(new MsgCL2GSCollectResourceRequest { Type = type }));
        var stock = world.Read((_, player) => StockOf(player));
        var gain = stock.Each(_stock, (now, before) => Math.Max(0, now - before));
        _forArmy = _forArmy.Each(gain, (sum, more) => sum + (long)(more * ArmyShare));
        CollectWork();
        do
            Build();
        while (satchel.HurryBuilders(hasBegun || Begun > before, presence + absence));
        Heal();
        Study();
        Build();
        Train();
        _stock = world.Read((_, player) => StockOf(player));
    }

    /// <summary>Food, wood, stone and gold, each as a share of what all costs that can be built or studied next.</summary>
    public static double[] Supplies(Turn turn, Player player)
    {
        var needed = NextCosts(turn, player);
        return [player.Food / (double)needed.Food, player.Wood / (double)needed.Wood, player.Stone / (double)needed.Stone,
            player.Gold / (double)needed.Gold];
    }

    /// <summary>What all costs that can be built or studied next; 1 of each if nothing can.</summary>
    private static Cost NextCosts(Turn turn, Player player)
    {
        var city = new CityGround(turn, player);
        var known = turn.RowsOf<Technology>(player).ToDictionary(row => row.Type, row => row.Level);
        var buildings = city.Buildings.Where(building => BuildingRules.CanUpgrade(building.Kind))
            .Select(building => BuildingRules.Level(turn.Tables, building.Kind, building.Level + 1)).OfType<CityBuildingLevelDefine>()
            .Where(row => BuildingRules.AreMet(BuildingRules.Requirements(row), city.HighestLevel)).Select(BuildingRules.CostOf);
        var studies = turn.Tables.All<ScienceDefine>()
            .Where(row => known.GetValueOrDefault(row.id) == row.lv - 1 && row.request_college_lv <= city.HighestLevel(Academy))
            .Select(row => ResearchRules.Research(row, 0).Cost);
        return buildings.Concat(studies).Aggregate(new Cost(1, 1, 1, 1), (sum, cost) => sum.Each(cost, (all, more) => all + more));
    }

    private static Cost StockOf(Player player) => new(player.Food, player.Wood, player.Stone, player.Gold);

    /// <summary>With the academy, without which research comes to an end.</summary>
    private static (CityGround City, HashSet<(EnumCityBuildingType, int)> Way) WayToNextHall(Turn turn, Player player)
    {
        var (city, way) = (new CityGround(turn, player), new HashSet<(EnumCityBuildingType, int)>());
        AddWay(turn, city, TownCenter, city.HallLevel + 1, way);
        if (!Research.IsComplete(turn, player))
            AddWay(turn, city, Academy, Math.Min(city.HallLevel, city.HighestLevel(Academy) + 1), way);
        return (city, way);
    }

    /// <summary>All levels that have to be built for one of them.</summary>
    private static void AddWay(Turn turn, CityGround city, EnumCityBuildingType kind, int level, HashSet<(EnumCityBuildingType, int)> way)
    {
        for (var next = city.HighestLevel(kind) + 1; next <= level; next++)
        {
            if (!way.Add((kind, next)) || BuildingRules.Level(turn.Tables, kind, next) is not { } row)
                continue;

            foreach (var (needed, neededLevel) in BuildingRules.Requirements(row))
                AddWay(turn, city, (EnumCityBuildingType)needed, neededLevel, way);
        }
    }

    /// <summary>What ends while he is here comes first, and then what lasts about until he comes back.</summary>
    private double Order(long seconds) => seconds <= _presence ? (double)seconds / int.MaxValue
        : 1 + Math.Abs(Math.Log((double)seconds / (_presence + _absence)));

    /// <summary>
    /// What leads to the next town hall comes first. But one builder should be free when he comes back, so if the other will not be, what
    /// takes longer waits. If he will be, this one gets the longest of the other works. What leaves him idle for long comes last.
    /// </summary>
    private double Order(long seconds, bool isOnWay, bool isOtherFree)
    {
        const double ForSide = 100, ForLong = 200, ForBrief = 300, Briefest = 0.4;
        var untilNext = _presence + _absence;
        var isLong = seconds > untilNext && !isOtherFree;
        if (isOnWay)
            return Order(seconds) + (isLong ? ForLong : 0);
        if (_presence > 0 && seconds <= Math.Max(_presence, Trifle))
            return ForSide + Order(seconds);

        return ForSide + (seconds < Briefest * untilNext ? ForBrief : isLong ? ForLong : 0) + (isOtherFree ? -Math.Log(seconds) : Order(seconds));
    }

    /// <summary>
    /// Whether such a building could be enlarged. Then it gets no more work than it can do until the player comes back, or it would never
    /// be free for the builders.
    /// </summary>
    private static bool CanGrow(Turn turn, Player player, EnumCityBuildingType kind)
    {
        var (city, stock) = (new CityGround(turn, player), StockOf(player));
        return city.Buildings.Any(building => building.Kind == kind && BuildingRules.Level(turn.Tables, kind, building.Level + 1) is { } row
            && BuildingRules.AreMet(BuildingRules.Requirements(row), city.HighestLevel) && stock.Covers(BuildingRules.CostOf(row)));
    }

    private void CollectWork()
    {
        foreach (var work in world.Read((turn, player) => turn.RowsOf<Work>(player).FindAll(work => work.IsDone)))
        {
            world.Do(work.Kind switch
            {
                WorkKind.Training => new MsgCL2GSDealArmyRequest { ArmyId = (uint)work.Subject },
                WorkKind.Research => new MsgCL2GSDealResearchRequest(),
                _ => new MsgCL2GSHospitalAwardTreatmentRequest(),
            });
        }
    }

    private void Heal()
    {
        var wounded = world.Read((turn, player) =>
        {
            if (TimedWork.Of(turn, player, WorkKind.Healing).Count > 0)
                return [];

            var waiting = turn.RowsOf<Wounded>(player).Where(row => row.Waiting > 0).Select(row => new Amount(row.TroopId, row.Waiting));
            var rules = new HealingRules(turn.Tables, Attributes.Value(turn, player, HealingRules.DiscountBonus), 0);
            var paid = rules.Affordable(waiting, StockOf(player));
            var share = CanGrow(turn, player, EnumCityBuildingType.Hospital)
                ? Math.Min(1, (_presence + _absence) / (double)Math.Max(1, rules.Heal(paid).Seconds)) : 1;
            return paid.ConvertAll(kind => kind with { Count = (long)(kind.Count * share) });
        });
        if (wounded.Exists(kind => kind.Count > 0) && world.Do(new MsgCL2GSHospitalTreatmentRequest { TreatmentQueue =
            { wounded.Where(kind => kind.Count > 0).Select(kind => new ArmyInfo { ArmyId = (uint)kind.Id, Count = (ulong)kind.Count }) } }))
            satchel.Hurry(WorkKind.Healing, 0);
    }

    private void Build()
    {
        for (var isGoingOn = true; isGoingOn;)
        {
            foreach (var work in world.Read((turn, player) => TimedWork.Of(turn, player, WorkKind.Building)))
                world.Do(new MsgCL2GSVipFreeAccelerateRequest { Type = VipFreeAccelerateType.Building, Param = (uint)work.Subject });

            var order = world.Read(NextWork);
            isGoingOn = order != null && world.Do(order);
            if (isGoingOn && order is MsgCL2GSCityCreateBuildingRequest or MsgCL2GSCityUpgradeBuidlingRequest)
            {
                Begun++;
                AskForHelp(WorkKind.Building);
            }
        }
    }

    private void AskForHelp(WorkKind kind)
    {
        foreach (var work in world.Read((turn, player) => player.AllianceId == 0 ? [] : TimedWork.Of(turn, player, kind)))
        {
            world.Do(new MsgCL2GSGuildAssistAskForAssistRequest { Item = new GuildAssistItem
            {
                Type = kind == WorkKind.Building ? AssistType.KAssistTypeBuilding : AssistType.KAssistTypeScience, Id = (uint)work.Subject,
            } });
        }
    }

    /// <summary>A request that brings the city on, or that makes the next one possible; null if nobody is free or nothing can be paid.</summary>
    private IMessage? NextWork(Turn turn, Player player)
    {
        var works = TimedWork.Of(turn, player, WorkKind.Building);
        if (works.Count == 2)
            return null;

        var ((city, way), hasMain) = (WayToNextHall(turn, player), !works.Exists(work => work.Queue == Main));
        var bonus = Attributes.Sum(turn, player, (int)PlayerExtendAttribute.KExtendAttrTimeIncRateBuilding);
        long SecondsFor(CityBuildingLevelDefine row) => BuildingRules.Seconds(row.time, bonus);

        var hiredUntil = Builders.QueuesOf(turn, player).Works[1].ExpiredTime;
        var isOtherFree = works.Exists(work => work.EndTime <= turn.Now + _presence + _absence);
        var steps = way.Where(step => step.Item2 == city.HighestLevel(step.Item1) + 1)
            .Select(step => BuildingRules.Level(turn.Tables, step.Item1, step.Item2)).OfType<CityBuildingLevelDefine>()
            .Select(row => new Plan(row, city.Buildings.Where(each => each.Type == row.id).MaxBy(each => each.Level), IsOnWay: true)).ToList();
        // Of what he has far less than of the rest, and too little for everything, he sees to it that more comes in: one builder is always
        // at that. More of what he has most of waits as long as there is enough of it for everything.
        var supplies = Supplies(turn, player);
        var isUneven = supplies.Min() < Lack * supplies.Max();
        var scarce = isUneven && supplies.Min() < 1 ? Farm + Array.IndexOf(supplies, supplies.Min()) : default;
        var ample = isUneven && supplies.Max() >= 1 ? Farm + Array.IndexOf(supplies, supplies.Max()) : default;
        var missing = s_wanted.Where(kind => city.CountOf((int)kind) < BuildingRules.CountLimit(turn.Tables, kind, city.HallLevel))
            .Select(kind => new Plan(BuildingRules.Level(turn.Tables, kind, 1)!, null, IsOnWay: true));
        var rest = city.Buildings
            .Where(building => building.Type != Building.TownHall && building.Kind != ample && BuildingRules.CanUpgrade(building.Kind))
            .Select(building => (building, BuildingRules.Level(turn.Tables, building.Kind, building.Level + 1)))
            .Where(each => each.Item2 != null).Select(each => new Plan(each.Item2!, each.building,
                IsOnWay: steps.Count == 0 || each.building.Kind == scarce));
        var isEnlarged = works.Exists(work => city.Buildings.Any(building => building.Number == work.Subject && building.Kind == scarce));
        return steps.Concat(missing).Concat(rest).OrderBy(plan => isEnlarged || plan.Site == null || plan.Site.Kind != scarce)
            .ThenBy(plan => Order(SecondsFor(plan.Row), plan.IsOnWay, isOtherFree))
            .Select(plan => Try(plan.Row, plan.Site, plan.IsOnWay ? 1 : SideShare)).FirstOrDefault(order => order != null);

        IMessage? Try(CityBuildingLevelDefine row, Building? site, double share)
        {
            var (cost, kind) = (BuildingRules.CostOf(row), (EnumCityBuildingType)row.id);
            if (!BuildingRules.AreMet(BuildingRules.Requirements(row), city.HighestLevel)
                || (site != null && (works.Exists(work => work.Subject == site.Number) || Workplaces.IsWorking(turn, player, site))))
                return null;
            if (!StockOf(player).Each(amount => (long)(amount * share)).Covers(cost))
                return share < 1 ? null : Satchel.PackFor(turn, player, cost);

            var seconds = SecondsFor(row);
            if (!hasMain && turn.Now + seconds >= hiredUntil)
            {
                var hires = 1 + ((turn.Now + seconds - Math.Max(hiredUntil, turn.Now)) / HireSeconds);
                return Bag.CountOf(turn, player, Contract) is > 0 and var held
                    ? new MsgCL2GSItemUseRequest { Id = Contract, Count = (uint)Math.Min(held, hires) }
                    : player.Gems >= hires * HirePrice ? new MsgCL2GSCityBuyBuildQueueTimeRequest { Count = (uint)hires } : null;
            }

            if (site != null)
                return new MsgCL2GSCityUpgradeBuidlingRequest { BuildingId = (uint)site.Number };

            var place = new CityPlanner(turn, player).Add(turn.Tables.Get<CityBuildingDefine>((int)kind));
            return place == null ? null : new MsgCL2GSCityCreateBuildingRequest
                { ConstructionType = (uint)kind, Coord = new CityCoord { X = place.X, Y = place.Y } };
        }
    }

    private void Study()
    {
        while (world.Read(NextStudy) is { } study && world.Do(study))
        {
            AskForHelp(WorkKind.Research);
            satchel.Hurry(WorkKind.Research, study.TechId);
            CollectWork();
        }
    }

    /// <summary>
    /// What the main task asks for, after the last town hall the next rank of soldiers, then by the time. Until then an academy that is to grow
    /// gets nothing that outlasts the absence.
    /// </summary>
    private MsgCL2GSResearchRequest? NextStudy(Turn turn, Player player)
    {
        var academy = Building.LevelOf(turn, player, Academy);
        if (academy == 0 || TimedWork.Of(turn, player, WorkKind.Research).Count > 0)
            return null;

        var works = TimedWork.Of(turn, player, WorkKind.Building);
        // Helpers and speed-ups shorten it, and it does no harm if it still runs when he comes.
        const double Overrun = 1.5;
        var hasLastHall = BuildingRules.Level(turn.Tables, TownCenter, Building.TownHallLevel(turn.Db, player.Id) + 1) == null;
        var isBuilderFree = works.Count < 2 || works.Min(work => work.EndTime) <= turn.Now + _presence + _absence;
        var limit = isBuilderFree && !hasLastHall && CanGrow(turn, player, Academy) ? _presence + _absence : long.MaxValue;
        var bonus = Attributes.Sum(turn, player, ResearchRules.SpeedBonus);
        var known = turn.RowsOf<Technology>(player).ToDictionary(row => row.Type, row => row.Level);
        var goal = turn.Find<TaskLog>(player.Id)?.Open.Chapter.Tasks.FirstOrDefault() is { } task
            && TaskBook.Of(turn.Tables).Find(task.TaskId) is { Kind: TaskConditionType.KTaskConditionTechLevel } wanted ? wanted.First : 0;
        var wish = new HashSet<int>();
        Want(goal, 1);
        for (var arm = 1; arm < SoldierRules.Types && hasLastHall && wish.Count == 0; arm++)
        {
            if (Ranks(turn, player, arm).FirstOrDefault(kind => !IsOpen(turn, player, kind)) is { } next)
                Want(turn.Tables.Get<ScienceDefine>(next.class_unlock).id, 1);
        }

        var study = turn.Tables.All<ScienceDefine>()
            .Where(row => known.GetValueOrDefault(row.id) == row.lv - 1 && row.request_college_lv <= academy
                && Amount.ParseAll(row.request_science).TrueForAll(needed => known.GetValueOrDefault(needed.Id) >= needed.Count))
            .Select(row => (Row: row, Order: ResearchRules.Research(row, bonus)))
            .Where(each => each.Order.Seconds <= limit && StockOf(player).Covers(each.Order.Cost))
            .OrderBy(each => !wish.Contains(each.Row.id)).ThenBy(each => Order((long)(each.Order.Seconds / Overrun))).FirstOrDefault().Row;
        return study == null ? null : new MsgCL2GSResearchRequest { TechId = (uint)study.id };

        void Want(int type, long level)
        {
            if (type == 0 || known.GetValueOrDefault(type) >= level || !wish.Add(type))
                return;

            Amount.ParseAll(ResearchRules.Level(turn.Tables, type, known.GetValueOrDefault(type) + 1)?.request_science)
                .ForEach(needed => Want(needed.Id, needed.Count));
        }
    }

    /// <summary>The soldiers of an arm, the lowest rank first.</summary>
    private static IEnumerable<TroopDefine> Ranks(Turn turn, Player player, int arm) => Enumerable.Range(1, SoldierRules.Ranks)
        .Select(rank => turn.Tables.Find<TroopDefine>(SoldierRules.IdFor(turn.Tables, player.CampId, arm, rank))).OfType<TroopDefine>();

    private static bool IsOpen(Turn turn, Player player, TroopDefine kind) =>
        kind.class_unlock < 1 || Research.Has(turn, player, turn.Tables.Get<ScienceDefine>(kind.class_unlock));

    private void Train()
    {
        for (var type = 1; type <= SoldierRules.Types; type++)
        {
            var arm = type;
            if (world.Read((turn, player) => NextBatch(turn, player, arm)) is not { } batch || !world.Do(batch.Request))
                continue;

            _forArmy = _forArmy.Each(batch.Cost, (held, spent) => Math.Max(0, held - spent));
            satchel.Hurry(WorkKind.Training, batch.Request.Army.ArmyId);
        }

        CollectWork();
    }

    /// <summary>Null too for an arm that would cost food while there is plenty of wood only, or the other way round.</summary>
    private (MsgCL2GSTrainRequest Request, Cost Cost)? NextBatch(Turn turn, Player player, int type)
    {
        const long FewSiegeEngines = 3000;
        if (Building.LevelOf(turn, player, (EnumCityBuildingType)SoldierRules.BarracksOf(type)) == 0
            || TimedWork.In(turn, player, WorkKind.Training, type) != null
            || (type == SoldierRules.Types && turn.RowsOf<Troops>(player).Where(row => turn.Tables.Get<TroopDefine>(row.TroopId).type == type)
                .Sum(row => row.Count) >= FewSiegeEngines))
            return null;

        var kind = Ranks(turn, player, type).Last(kind => IsOpen(turn, player, kind));
        var (price, stock) = (Cost.Parse(kind.resource_cost), StockOf(player));
        var (main, other) = price.Food > price.Wood ? (0, 1) : (1, 0);
        if (Supplies(turn, player) is var supplies && supplies[main] < Lack * supplies[other])
            return null;

        var budget = stock.Each(NextCosts(turn, player), (held, needed) => held - needed).Each(_forArmy.Each(stock, Math.Min), Math.Max);
        var count = new[] { (budget.Food, price.Food), (budget.Wood, price.Wood), (budget.Stone, price.Stone), (budget.Gold, price.Gold) }
            .Where(each => each.Item2 > 0).Select(each => each.Item1 / each.Item2)
            .Append(Attributes.Sum(turn, player, TrainingRules.CapacityOf(type))).Min();
        if (CanGrow(turn, player, (EnumCityBuildingType)SoldierRules.BarracksOf(type)))
            count = Math.Min(count, (_presence + _absence) / Math.Max(1, kind.time_cost));
        const int Least = 5;
        return count < Least ? null
            : (new MsgCL2GSTrainRequest { Army = new ArmyInfo { ArmyId = (uint)kind.id, Count = (ulong)count } },
                price.Each(one => one * count));
    }

    /// <param name="Row">The level to build.</param>
    /// <param name="Site">Null for a new building.</param>
    /// <param name="IsOnWay">It leads to the next town hall, or is wanted as much.</param>
    private sealed record Plan(CityBuildingLevelDefine Row, Building? Site, bool IsOnWay);
}
