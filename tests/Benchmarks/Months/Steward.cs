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

    /// <summary>
    /// Of all that comes in so much goes to the army, and other work than that on the way to the next town hall takes no more of the stock
    /// while there is a next one.
    /// </summary>
    private const double ArmyShare = 0.3, SideShare = 0.3;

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
        Heal();
        do
            Build();
        while (satchel.HurryBuilders(hasBegun || Begun > before, presence + absence));
        Study();
        Build();
        Train();
        _stock = world.Read((_, player) => StockOf(player));
    }

    private static Cost StockOf(Player player) => new(player.Food, player.Wood, player.Stone, player.Gold);

    private static (CityGround City, HashSet<(EnumCityBuildingType, int)> Way) WayToNextHall(Turn turn, Player player)
    {
        var (city, way) = (new CityGround(turn, player), new HashSet<(EnumCityBuildingType, int)>());
        AddWay(turn, city, TownCenter, city.HallLevel + 1, way);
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

    /// <summary>A building that is to be enlarged next is not to be at work when the player comes back.</summary>
    private static bool IsDue(Turn turn, Player player, CityGround city, HashSet<(EnumCityBuildingType, int)> way, EnumCityBuildingType kind) =>
        way.Contains((kind, city.HighestLevel(kind) + 1)) && BuildingRules.Level(turn.Tables, kind, city.HighestLevel(kind) + 1) is { } row
        && BuildingRules.AreMet(BuildingRules.Requirements(row), city.HighestLevel) && StockOf(player).Covers(BuildingRules.CostOf(row));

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
            var waiting = turn.RowsOf<Wounded>(player).Where(row => row.Waiting > 0).Select(row => new Amount(row.TroopId, row.Waiting));
            var rules = new HealingRules(turn.Tables, Attributes.Value(turn, player, HealingRules.DiscountBonus), 0);
            var (city, way) = WayToNextHall(turn, player);
            return TimedWork.Of(turn, player, WorkKind.Healing).Count > 0 || IsDue(turn, player, city, way, EnumCityBuildingType.Hospital)
                ? [] : rules.Affordable(waiting, StockOf(player));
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
        var rows = way.Where(step => step.Item2 == city.HighestLevel(step.Item1) + 1)
            .Select(step => BuildingRules.Level(turn.Tables, step.Item1, step.Item2)).OfType<CityBuildingLevelDefine>()
            .OrderBy(row => Order(SecondsFor(row))).ToList();
        var missing = s_wanted.Where(kind => city.CountOf((int)kind) < BuildingRules.CountLimit(turn.Tables, kind, city.HallLevel))
            .Select(kind => BuildingRules.Level(turn.Tables, kind, 1)!).ToList();
        var rest = city.Buildings.Where(building => building.Type != Building.TownHall && BuildingRules.CanUpgrade(building.Kind))
            .Select(building => (Building: building, Row: BuildingRules.Level(turn.Tables, building.Kind, building.Level + 1)))
            .Where(each => each.Row != null).OrderBy(each => Order(SecondsFor(each.Row!))).ToList();

        var sideShare = rows.Count == 0 ? 1 : SideShare;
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

        Building? Best(CityBuildingLevelDefine row) =>
            city.Buildings.Where(building => building.Type == row.id).MaxBy(building => building.Level);

        // Before he leaves, he begins what lasts, and rather on the way to the next town hall.
        if (_presence == 0)
        {
            return rows.Select(row => (Row: row, Site: Best(row), Share: 1d))
                .Concat(rest.Select(each => (Row: each.Row!, Site: (Building?)each.Building, Share: sideShare)))
                .OrderBy(each => Order(SecondsFor(each.Row)) + (each.Share < 1 ? 1 : 0))
                .Select(each => Try(each.Row, each.Site, each.Share)).FirstOrDefault(order => order != null);
        }

        return rows.Select(row => Try(row, Best(row), 1)).FirstOrDefault(order => order != null)
            ?? missing.Select(row => Try(row, null, 1)).FirstOrDefault(order => order != null)
            ?? rest.Select(each => Try(each.Row!, each.Building, sideShare)).FirstOrDefault(order => order != null);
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

    /// <summary>What the main task asks for, then by the time. An academy that is to grow gets nothing that outlasts the absence.</summary>
    private MsgCL2GSResearchRequest? NextStudy(Turn turn, Player player)
    {
        var academy = Building.LevelOf(turn, player, Academy);
        if (academy == 0 || TimedWork.Of(turn, player, WorkKind.Research).Count > 0)
            return null;

        var (city, way) = WayToNextHall(turn, player);
        var works = TimedWork.Of(turn, player, WorkKind.Building);
        // Helpers and speed-ups shorten it, and it does no harm if it still runs when he comes.
        const double Overrun = 1.5;
        var isBuilderFree = works.Count < 2 || works.Min(work => work.EndTime) <= turn.Now + _presence + _absence;
        var limit = isBuilderFree && IsDue(turn, player, city, way, Academy) ? _presence + _absence : long.MaxValue;
        var bonus = Attributes.Sum(turn, player, ResearchRules.SpeedBonus);
        var known = turn.RowsOf<Technology>(player).ToDictionary(row => row.Type, row => row.Level);
        var goal = turn.Find<TaskLog>(player.Id)?.Open.Chapter.Tasks.FirstOrDefault() is { } task
            && TaskBook.Of(turn.Tables).Find(task.TaskId) is { Kind: TaskConditionType.KTaskConditionTechLevel } wanted ? wanted.First : 0;
        var wish = new HashSet<int>();
        Want(goal);
        var next = turn.Tables.All<ScienceDefine>()
            .Where(row => known.GetValueOrDefault(row.id) == row.lv - 1 && row.request_college_lv <= academy
                && Amount.ParseAll(row.request_science).TrueForAll(needed => known.GetValueOrDefault(needed.Id) >= needed.Count))
            .Select(row => (Row: row, Order: ResearchRules.Research(row, bonus)))
            .Where(each => each.Order.Seconds <= limit && StockOf(player).Covers(each.Order.Cost))
            .OrderBy(each => !wish.Contains(each.Row.id)).ThenBy(each => Order((long)(each.Order.Seconds / Overrun))).FirstOrDefault().Row;
        return next == null ? null : new MsgCL2GSResearchRequest { TechId = (uint)next.id };

        void Want(int type)
        {
            if (type == 0 || known.ContainsKey(type) || !wish.Add(type))
                return;

            Amount.ParseAll(ResearchRules.Level(turn.Tables, type, 1)?.request_science).ForEach(needed => Want(needed.Id));
        }
    }

    private void Train()
    {
        for (var type = 1; type <= SoldierRules.Types; type++)
        {
            var arm = type;
            if (world.Read((turn, player) => NextBatch(turn, player, arm)) is not { } batch || !world.Do(batch.Request))
                continue;

            _forArmy = _forArmy.Each(batch.Cost, (held, spent) => held - spent);
            satchel.Hurry(WorkKind.Training, batch.Request.Army.ArmyId);
        }

        CollectWork();
    }

    private (MsgCL2GSTrainRequest Request, Cost Cost)? NextBatch(Turn turn, Player player, int type)
    {
        const long FewSiegeEngines = 3000;
        if (Building.LevelOf(turn, player, (EnumCityBuildingType)SoldierRules.BarracksOf(type)) == 0
            || TimedWork.In(turn, player, WorkKind.Training, type) != null
            || (type == SoldierRules.Types && turn.RowsOf<Troops>(player).Where(row => turn.Tables.Get<TroopDefine>(row.TroopId).type == type)
                .Sum(row => row.Count) >= FewSiegeEngines))
            return null;

        var kind = Enumerable.Range(1, SoldierRules.Ranks)
            .Select(rank => turn.Tables.Find<TroopDefine>(SoldierRules.IdFor(turn.Tables, player.CampId, type, rank))).OfType<TroopDefine>()
            .Last(kind => kind.class_unlock < 1 || Research.Has(turn, player, turn.Tables.Get<ScienceDefine>(kind.class_unlock)));
        var (price, stock) = (Cost.Parse(kind.resource_cost), StockOf(player));
        var budget = _forArmy.Each(stock, Math.Min);
        var count = new[] { (budget.Food, price.Food), (budget.Wood, price.Wood), (budget.Stone, price.Stone), (budget.Gold, price.Gold) }
            .Where(each => each.Item2 > 0).Select(each => each.Item1 / each.Item2)
            .Append(Attributes.Sum(turn, player, TrainingRules.CapacityOf(type))).Min();
        var (city, way) = WayToNextHall(turn, player);
        if (IsDue(turn, player, city, way, (EnumCityBuildingType)SoldierRules.BarracksOf(type)))
            count = Math.Min(count, (_presence + _absence) / Math.Max(1, kind.time_cost));
        const int Least = 5;
        return count < Least ? null
            : (new MsgCL2GSTrainRequest { Army = new ArmyInfo { ArmyId = (uint)kind.id, Count = (ulong)count } },
                price.Each(one => one * count));
    }
}
