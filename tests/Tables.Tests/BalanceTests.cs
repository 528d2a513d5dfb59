/*
 * Checks that the rows of the content tables fit together, so that a bad edit of a table fails
 * here. The facts read typed rows through one TableSet, and several play the growth of a new city:
 * StartingLevels gives its buildings, and each fact then raises levels in its own dictionary. A
 * building or technology missing from such a dictionary counts as level 0. Cells that pack several
 * numbers into a string go through Numbers and are read by position.
 */
namespace Tables.Tests;

/// <summary>Rules that the shipped rows must keep for the game to be playable.</summary>
public sealed class BalanceTests
{
    /// <summary>
    /// These numbers belong to different columns, so equal values do not clash: TownHall is a
    /// building id, Currency and Item are types of a reward drop, Chest is a type of item, and Food
    /// and Wood are currency ids that key the stock.
    /// </summary>
    private const int TownHall = 1;
    private const int Currency = 1;
    private const int Item = 2;
    private const int Chest = 2;
    private const int Food = 3;
    private const int Wood = 4;

    private readonly TableSet _tables = new(ContentFolder.Find());

    [Fact]
    public void EveryLevelOfEveryBuildingCanBeReached()
    {
        var levels = StartingLevels();
        // Levels that already stand need no building, so only the rows above them are open; for a
        // building that does not stand yet these are all its rows.
        var open = _tables.All<CityBuildingLevelDefine>().Where(row => row.level > levels.GetValueOrDefault(row.id)).ToList();
        // Each raise can open rows that were refused before, so the search starts again from the
        // front after every one. Each pass removes a row, so the loop ends, and what remains then
        // can never be reached.
        while (open.Find(row => CanBuild(levels, row)) is { } next)
        {
            levels[next.id] = next.level;
            open.Remove(next);
        }

        Assert.Empty(open.Select(row => row.client_id));
    }

    [Fact]
    public void EveryTechnologyCanBeReachedAndIsKeyedAsTheClientExpects()
    {
        var levels = new Dictionary<int, int>();
        foreach (var row in _tables.All<ScienceDefine>())
        {
            // The division drops the last two digits of the id before it is scaled: id 205 at
            // level 3 gives 20,500 + 200,000 + 3 = 220,503.
            Assert.Equal((row.id * 100) + (row.id / 100 * 100_000) + row.lv, row.clientid);
            // The rows of a technology must stand in the table from level 1 upwards without a gap,
            // because the dictionary holds only what earlier rows have reached.
            Assert.Equal(levels.GetValueOrDefault(row.id) + 1, row.lv);
            // The needed levels must come from earlier rows as well, so the order of the table is
            // itself a possible order of research.
            Assert.All(row.request_science.Select(Numbers), needed => Assert.True(levels.GetValueOrDefault(needed[0]) >= needed[1]));
            levels[row.id] = row.lv;
        }
    }

    [Fact]
    public void TheBuildingTasksOfTheMainLinePayForEachOtherAndTakeAboutAnHour()
    {
        var start = _tables.Get<DefaultStatsDefine>(1);
        // Only food and wood are there from the start. A cost in a currency that no reward has
        // brought yet finds no key and fails the test by its exception.
        var stock = new Dictionary<int, long> { [Food] = start.food, [Wood] = start.wood };
        var levels = StartingLevels();
        var seconds = 0;

        void Pay(CityBuildingLevelDefine row)
        {
            // Times are added as if one building were raised after another, without any bonus.
            seconds += row.time;
            foreach (var cost in row.request_resource.Select(Numbers))
                Assert.True((stock[cost[1]] -= cost[2]) >= 0, $"Currency {cost[1]} runs out at {row.client_id}.");
        }

        // Brings a building up to a level one step at a time and pays for each step. What a step
        // needs is raised first by the same method, so its cost and time count too. A building
        // that already stands high enough costs nothing.
        void Raise(int type, int level)
        {
            while (levels.GetValueOrDefault(type) < level)
            {
                // The key is the type times 100 plus the next level: type 6 at level 1 reads row
                // 602.
                var row = _tables.Get<CityBuildingLevelDefine>((type * 100) + levels.GetValueOrDefault(type) + 1);
                foreach (var needed in row.request_building.Select(Numbers))
                    Raise(needed[0], needed[1]);
                Pay(row);
                levels[type] = row.level;
            }
        }

        // Later on, the farms and mines of the city pay.
        foreach (var task in _tables.All<TaskMainDefine>().TakeWhile(_ => levels[TownHall] < 5))
        {
            // Only these two types of task name a building, in param1, and its level, in param2,
            // where 0 counts as level 1. Other tasks cost nothing here but still pay out below.
            if (task.type is 8 or 13)
                Raise(task.param1, Math.Max(task.param2, 1));
            // The reward comes in after the building is paid for, so a task cannot finance itself,
            // only the ones after it.
            foreach (var drop in _tables.All<RewardDropDefine>().Where(drop => drop.groupid == task.rewardGroup && drop.type == Currency))
                stock[drop.itemid] = stock.GetValueOrDefault(drop.itemid) + drop.num;
        }

        Assert.InRange(seconds, 40 * 60, 80 * 60);
    }

    /// <summary>A lost digit would make an upgrade a loss. Only the tax of deliveries is meant to fall.</summary>
    [Fact]
    public void NoLevelGivesLessThanTheOneBefore()
    {
        // A constant kind makes the whole table one sequence, while an id or type splits it into
        // one sequence for each value. Without column names every int field is checked; tables
        // with fields that may fall or vary name theirs.
        Check<CityHospitalLvDefine>(_ => 0);
        Check<BuildingStorageDefine>(_ => 0);
        Check<BuildingCastleDefine>(_ => 0);
        Check<BuildingScoutCampDefine>(_ => 0);
        Check<CityArrowtowerLvDefine>(_ => 0);
        Check<BuildingFreightDefine>(_ => 0, "level", "capacity", "transportSpeedMulti");
        Check<ResourceGatherTypeDefine>(row => row.type, "level", "collectSpeed", "resAmount");
        Check<CityBuildingLevelDefine>(row => row.id, "level", "time", "power");
        Check<ScienceDefine>(row => row.id, "lv", "time", "power");

        void Check<T>(Func<T, int> kind, params string[] columns) where T : class, new()
        {
            var numbers = typeof(T).GetFields().Where(field => columns is [] ? field.FieldType == typeof(int) : columns.Contains(field.Name));
            foreach (var levels in _tables.All<T>().GroupBy(kind))
            {
                foreach (var column in numbers)
                {
                    var values = levels.Select(row => Convert.ToInt64(column.GetValue(row))).ToList();
                    // Values pass if sorting leaves them as they are, so equal neighbours are
                    // allowed: 10, 20, 20 passes and 10, 20, 2 fails.
                    Assert.True(values.Order().SequenceEqual(values), $"{typeof(T).Name} {levels.Key}: {column.Name} is {string.Join(", ", values)}.");
                }
            }
        }
    }

    /// <summary>Or it would count for nothing in the comparison of rewards.</summary>
    [Fact]
    public void EveryItemThatIsGivenHasAPrice() => Assert.Empty(
        from drop in _tables.All<RewardDropDefine>()
        where drop.type == Item && RewardWorth.OfItem(_tables.Get<ItemDefine>(drop.itemid)) == 0
        select drop.itemid);

    /// <summary>
    /// The worth comes from the reward group that the first number of data1 names. Chests without a
    /// gem price and those that let the player choose are left out.
    /// </summary>
    [Fact]
    public void AChestThatIsSoldHoldsItsPriceOnAverage() => Assert.All(
        _tables.All<ItemDefine>().Where(item => item.type == Chest && item.price_gem > 0 && !ItemRules.IsChoiceChest(item)),
        chest => Assert.True(RewardWorth.OfGroup(_tables, chest.data1[0]) >= chest.price_gem));

    [Fact]
    public void NoOfferPromisesMoreThanItHolds()
    {
        // The four tables name their columns differently, so each row becomes a pair of package
        // and promised worth. A daily special gives one pair for each of its packages, and each
        // must hold the full promise alone.
        var offers = _tables.All<RechargeFirstDefine>().Select(row => (row.item_package, row.giftValue))
            .Concat(_tables.All<RechargeSaleDefine>().Select(row => (row.itemPackage, row.desData2)))
            .Concat(_tables.All<RechargeLimitTimeBagDefine>().Select(row => (row.item_package, row.desData2)))
            .Concat(_tables.All<RechargeDailySpecialDefine>().SelectMany(row => row.item_package.Select(package => (package, row.giftValue))));

        // The lower bound of 1 also catches an offer that promises nothing and a package that is
        // worth nothing.
        Assert.All(offers, offer => Assert.InRange(offer.Item2, 1, RewardWorth.OfGroup(_tables, offer.Item1)));
    }

    [Fact]
    public void NoTaskOfTheMainLineNeedsALargerTownHallThanTheTasksBeforeIt()
    {
        var hall = 1;
        foreach (var task in _tables.All<TaskMainDefine>().Where(task => task.type is 8 or 13))
        {
            var level = Math.Max(task.param2, 1);
            // The first row that allows as many buildings as the task requires tells the town hall
            // level for that number. If no row allows them, First throws and the test fails.
            var room = _tables.All<QuantityDefine>().First(limit => limit.building_id == task.param1 && limit.quantities >= task.require);
            hall = task.param1 == TownHall ? level : hall;
            // A town hall task has already raised hall to its own level, but what it needs must be
            // possible one level lower. For level 5, a need that itself asks for hall 4 passes
            // with 4 + 1, and one that asks for hall 5 fails.
            var isNext = task.param1 == TownHall ? 1 : 0;
            Assert.True(Math.Max(HallFor(task.param1, level) + isNext, room.castle_lv) <= hall, $"Task {task.id} comes too early.");
        }

        // Finds the highest town hall level that a building needs on its way up to a level,
        // directly or through the buildings it requires in turn. Without any requirement the
        // result is 0.
        int HallFor(int type, int level) => _tables.All<CityBuildingLevelDefine>().Where(row => row.id == type && row.level <= level)
            .SelectMany(row => row.request_building).Select(Numbers)
            .Select(needed => needed[0] == TownHall ? needed[1] : HallFor(needed[0], needed[1])).DefaultIfEmpty().Max();
    }

    /// <summary>Buildings that stand from the start or are in the build menu, and barbarians that the search offers at the edge of the land.</summary>
    [Fact]
    public void TasksAskOnlyForWhatAPlayerCanBuildAndFind()
    {
        const int Beat = 1, Outermost = 1;
        var standing = StartingLevels();
        // The first number of a weight entry is the barbarian's level, so the largest one is the
        // strongest that the last row of the outermost land offers.
        var strongest = _tables.All<RefreshBarbarianDefine>().Last(row => row.kingdom_refresh_id == Outermost).weight
            .Max(band => Numbers(band)[0]);
        var tasks = _tables.All<TaskMainDefine>().Select(row => (row.type, row.param1))
            .Concat(_tables.All<TaskSideDefine>().Select(row => (row.type, row.param1)))
            .Concat(_tables.All<TaskDailyDefine>().Select(row => (row.type, row.param1)));

        // A param1 of 0 names no particular building and passes. Any other building must stand at
        // the start or have a group other than 0.
        Assert.DoesNotContain(tasks, task => task.type switch
        {
            Beat => task.param1 > strongest,
            8 or 13 => task.param1 != 0 && !standing.ContainsKey(task.param1) && _tables.Get<CityBuildingDefine>(task.param1).group == 0,
            _ => false,
        });
    }

    /// <summary>The tip that tells of a task's reward has words for five things.</summary>
    [Fact]
    public void NoTaskOfTheMainLinePaysMoreThanATipCanName() => Assert.Empty(
        from task in _tables.All<TaskMainDefine>()
        where _tables.All<RewardDropDefine>().Count(drop => drop.groupid == task.rewardGroup) is 0 or > 5
        select task.id);

    [Fact]
    public void TheBuildingsOfANewCityLieInsideItsWallAndApart()
    {
        // The landform rows form a square, so the root of their count is its side: 1,600 rows
        // would give a side of 40 and a middle of 20. Subtracting the middle puts the origin at
        // the centre of the city.
        var middle = (int)Math.Ceiling(Math.Sqrt(_tables.All<DefaultLandformDefine>().Count) / 2);
        var half = _tables.Get<CityAgeSizeDefine>(1).size / 2;
        var cells = (
            from building in _tables.All<DefaultBuildingDefine>()
            let type = _tables.Get<CityBuildingDefine>(building.building_id)
            where type.isMove == 1
            from x in Enumerable.Range(building.x - middle, type.size)
            from y in Enumerable.Range(building.y - middle, type.size)
            select (x, y)).ToList();

        Assert.Distinct(cells);
        // The range leaves out the upper end, since cells are counted by their lower corner: a
        // size of 40 allows -20 to 19.
        Assert.All(cells.SelectMany(cell => new[] { cell.x, cell.y }), coordinate => Assert.InRange(coordinate, -half, half - 1));
    }

    /// <summary>
    /// The key joins the three numbers as digits instead of adding them: building 12, civilisation
    /// 3 and age 1 read row 1231.
    /// </summary>
    [Fact]
    public void EveryBuildingHasAModelForEveryCivilisationAndAge() => Assert.Empty(
        from building in _tables.All<CityBuildingDefine>()
        from civilisation in _tables.All<ChooseInfluenceDefine>()
        from age in _tables.All<CityAgeSizeDefine>()
        let key = int.Parse($"{building.id}{civilisation.id}{age.age}")
        where _tables.Find<CityModelDataDefine>(key) == null
        select key);

    [Fact]
    public void EveryHeroHasTheRowsThatItsGrowthReads()
    {
        foreach (var hero in _tables.All<HeroDefine>().Where(hero => hero.listDisplay == 0))
        {
            var quality = hero.hero_quality;
            // Each star has its own level limit, and the highest of them decides how many level
            // rows must exist.
            var limits = Enumerable.Range(1, hero.star).Select(star => _tables.Get<HeroStarupDefine>((quality * 1000) + star).starLimit);
            Assert.All(
                Enumerable.Range(1, limits.Max()),
                level => Assert.Equal(level, _tables.Get<HeroUpDefine>((quality * 10_000) + level - 1).lv));
            // A skill that opened only after the hero's highest star could never be used.
            Assert.All(hero.skill, skill => Assert.InRange(_tables.Get<HeroSkillDefine>(skill).open, 1, hero.star));
            Assert.All(hero.skill, skill => Assert.NotNull(_tables.Find<SkillsDefine>((skill * 100) + 5)));
            // This is the last row that the hero's skills reach: with quality 4 and four skills,
            // 4000 + 16 - 1 = 4015.
            Assert.NotNull(_tables.Find<SkillUpDefine>((quality * 1000) + (hero.skill.Count * 4) - 1));
            Assert.Equal([1, 2, 3], hero.talent.Select(tree => _tables.Get<HeroTalentTypeDefine>(tree).type));
        }
    }

    [Fact]
    public void CameraPresetsAscendAndTheirZoomIsExact()
    {
        var presets = _tables.All<CameraParamLodDefine>();

        Assert.Equal(presets.OrderBy(preset => preset.dxf), presets);
        // The numbers are divided before they are multiplied and compared without tolerance, so a
        // product that is off by the smallest float step fails.
        Assert.All(presets, preset => Assert.Equal(preset.dxf / 1000f, preset.dist / 1000f * (preset.fov / 1000f)));
    }

    /// <summary>
    /// A part that is not a number throws, so a malformed cell fails the fact that reads it.
    /// </summary>
    private static int[] Numbers(string entry) => Array.ConvertAll(entry.Split(Cell.PartSeparator), int.Parse);

    /// <summary>
    /// A building can stand more than once in a new city, and ToDictionary would throw on the
    /// second one without Distinct.
    /// </summary>
    private Dictionary<int, int> StartingLevels() =>
        _tables.All<DefaultBuildingDefine>().Select(building => building.building_id).Distinct().ToDictionary(type => type, _ => 1);

    /// <summary>
    /// A row can be built only as the very next level, with its requirements met and with the
    /// present town hall allowing at least one such building.
    /// </summary>
    private bool CanBuild(Dictionary<int, int> levels, CityBuildingLevelDefine row) =>
        row.level == levels.GetValueOrDefault(row.id) + 1
        && row.request_building.Select(Numbers).All(needed => levels.GetValueOrDefault(needed[0]) >= needed[1])
        && BuildingRules.CountLimit(_tables, (EnumCityBuildingType)row.id, levels[TownHall]) > 0;
}
