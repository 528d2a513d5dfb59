/*
 * Checks the reminders a device shows while the player is away from the game. The constructor
 * registers the proxies and the mediator and gives the player one building for each producer. A
 * test then fills queues, stores or activities and calls Leave, which takes the focus away and
 * runs the clock second by second. Note records each message with the seconds since leaving, and
 * the tests compare these pairs. State has to be set before Leave, since the reminders are worked
 * out from what the player leaves behind.
 */
using Protomsg;

namespace Client.Tests;

public sealed class LocalPushTests : PlatformTest
{
    private const int Farm = 2;
    /// <summary>
    /// An index at which the constructor places no building, so a queue entry that uses it points
    /// nowhere.
    /// </summary>
    private const uint Gone = 8;
    private const int Day = 24 * 3600;

    private readonly NotificationGlobalMediator _mediator = new();
    private readonly PlayerProxy _player = new();
    private readonly List<(long After, string Text)> _shown = [];
    /// <summary>
    /// Server time in seconds at which the player left; Leave sets it and Note subtracts it.
    /// </summary>
    private long _start;

    public LocalPushTests()
    {
        Facade.RegisterProxy(_player);
        _player.PlayerName = "Ada";
        Facade.RegisterMediator(_mediator);
        Facade.RegisterProxy(new CityBuildingProxy());
        Facade.RegisterProxy(new BuildingResourcesProxy());
        Facade.RegisterProxy(new CityBuffProxy());
        Facade.RegisterProxy(new PlayerAttributeProxy());
        // The index is the type less one, so the farm, type 2, stands at index 1. The queue
        // entries and the store records below rely on the same relation.
        foreach (var type in ProductionRules.Producers.Select(producer => producer.Type))
            Proxy<CityBuildingProxy>().AddBuild(new CityBuildingInfo((int)type - 1, type, isPlayer: true) { level = 1 }, null);
        Device.MessageShown += Note;
    }

    private static long Now => ServerTimeModule.Instance.GetServerTime();

    public override void Dispose()
    {
        // The handler is taken off before the base class shuts the client down, so messages during
        // the shutdown don't reach this test.
        Device.MessageShown -= Note;
        base.Dispose();
    }

    [Fact]
    public void Queues_are_announced_when_they_end_and_a_failing_entry_costs_no_other()
    {
        // Mixes good entries with a null, a missing building, an unknown army and a work that has
        // already ended. Seconds 3, 5 and 7 must come through, while 0, 4 and 6 must not.
        Fill(_player.GetBuildQueue(), null!, Build(1, 3), Build(Gone, 4), Build(1, 0));
        Fill(_player.GetTrainQueue(), new() { ArmyId = 10101, EndTime = Now + 5 }, new() { ArmyId = 1, EndTime = Now + 6 });
        _player.SyncResearchQueueInfo(new ReserchWorkInfo { TechId = 101, EndTime = Now + 7 });

        Leave(seconds: 10);

        Assert.Equal([3, 5, 7], _shown.Select(reminder => reminder.After));
        Assert.Equal("The builders have finished: Farm.", _shown[0].Text);
        Assert.Equal("Your scholars have mastered Quarrying.", _shown[2].Text);
        Assert.Single(Logged, line => line.Contains("推送通知报错"));
    }

    [Theory]
    [InlineData("comes back")]
    [InlineData("switches off")]
    [InlineData("logs out")]
    public void Nothing_is_announced_to_a_player_who(string does)
    {
        Fill(_player.GetBuildQueue(), Build(1, 3));
        // Clears bit 0, which stands for the building queue, and leaves the other kinds switched
        // on.
        if (does == "switches off")
            _player.SetOpenPushInfo(~1L);
        if (does == "logs out")
            Facade.RemoveMediator(NotificationGlobalMediator.NameMediator);

        Leave(seconds: 1);
        if (does == "comes back")
            GameLoop.SetFocus(true);
        // Time has to pass the third second, when the farm would be done; otherwise the empty list
        // would prove nothing.
        Step(5 * 60);

        Assert.Empty(_shown);
    }

    /// <summary>
    /// The numbers are seconds until each store is full, 0 meaning full already. In the first row
    /// wood at 4 wins over food at 12, and since 14 seconds pass, the test also shows that food
    /// gets no reminder of its own. In the last row food is full from the start and nothing is
    /// announced, though wood has 4 seconds left.
    /// </summary>
    [Theory]
    [InlineData(12, 4, 0, 40, 4)]
    [InlineData(8, 0, 0, 0, 8)]
    [InlineData(0, 4, 0, 0, 0)]
    public void The_store_that_fills_first_is_announced(long food, long wood, long stone, long gold, long expected)
    {
        foreach (var (producer, seconds) in ProductionRules.Producers.Zip([food, wood, stone, gold]))
        {
            var level = ProductionRules.Level(Data, producer.Type, 1)!;
            // Works back from the time wanted to the amount stored. The yield is per hour, so a
            // yield of 7200 and 4 seconds would leave the store 8 short of its maximum.
            var stored = level.resources_max - (seconds * level.resources_basics / 3600);
            var store = new CollectInfo { BuildingId = (uint)producer.Type - 1, Store = (ulong)stored };
            Proxy<BuildingResourcesProxy>().UpdateCollectionInfo(new MsgGS2CLCollectInfoNotice { Info = store });
        }

        Leave(seconds: 14);

        Assert.Equal(expected == 0 ? [] : [(expected, "Ada, a store is full. Come and collect!")], _shown);
    }

    /// <summary>
    /// The warning comes two hours ahead if that moment is still to come, else ten minutes ahead,
    /// else not at all. So 7201 seconds give 1 (7201 - 7200), 7200 give 6600 (7200 - 600), 601 give
    /// 1, and 600 give midnight alone.
    /// </summary>
    [Theory]
    [InlineData(7201, 1)]
    [InlineData(7200, 6600)]
    [InlineData(601, 1)]
    [InlineData(600, 0)]
    public void The_daily_supplies_are_announced_at_midnight_and_before_they_expire(int toMidnight, long warning)
    {
        _player.SetOpenPushInfo(1 << 8);
        // A whole number of days since the epoch is a midnight, and the time is set that many
        // seconds before it. The long literal matters because the product in milliseconds is too
        // large for an int.
        ServerTimeModule.Instance.UpdateServerTime((20_000L * Day - toMidnight) * 1000, clientTime: 0);

        Leave(toMidnight + 1);

        Assert.Equal(warning == 0 ? [toMidnight] : [warning, toMidnight], _shown.Select(reminder => reminder.After));
    }

    /// <summary>
    /// Two days ahead is the last second that still counts as near. A hide time equal to the
    /// present hides the event, one second in the past doesn't.
    /// </summary>
    [Theory]
    [InlineData(2 * Day, -1, 1, true)]
    [InlineData(2 * Day + 1, -1, 1, false)]
    [InlineData(5, 0, 1, false)]
    [InlineData(5, -1, 0, false)]
    public void An_event_is_announced_if_it_is_near_and_not_hidden(int begins, int hiddenFor, int ifShow, bool announced)
    {
        // Borrows the farm's name for the event, which is why the expected text speaks of "the
        // event Farm".
        var farm = CoreUtils.dataService.QueryRecord<CityBuildingDefine>(Farm)!;
        var activity = new ActivityDefine { id = 1, ifShow = ifShow, l_nameID = farm.l_nameId };
        CoreUtils.dataService = new TablesWith(activity, CoreUtils.dataService);
        _player.GetActivityTimeInfo()[1] = new ActivityTime(1, Now + begins, long.MaxValue) { HideTime = Now + hiddenFor };

        Leave(begins + 1);

        Assert.Equal(announced ? [(begins, "Ada, the event Farm has begun!")] : [], _shown);
    }

    /// <summary>
    /// The one parameter itself looks like a placeholder. It has to appear unchanged, and the place
    /// of the absent second parameter stays empty instead of failing.
    /// </summary>
    [Theory]
    [InlineData(SystemLanguage.ChineseSimplified, "A%s，活动“”已经开始！")]
    [InlineData(SystemLanguage.Korean, "A%s, the event  has begun!")]
    [InlineData(SystemLanguage.German, "A%s, das Event „“ hat begonnen!")]
    public void A_text_is_in_the_language_of_the_game_and_takes_parameters_as_they_are(SystemLanguage language, string expected)
    {
        LanguageUtils.SetLanguage((int)language);
        Assert.Equal(expected, NotificationGlobalMediator.GetContent((int)EnumNotificationType.NewActivity, ["A%s"]));
    }

    private static BuildWorkInfo Build(uint index, int seconds) => new() { BuildingId = index, EndTime = Now + seconds };

    private void Note(string text) => _shown.Add((Now - _start, text));

    /// <summary>
    /// Runs a step after the focus is lost and then takes the start time. The clock moves one
    /// second at a time so that each message is noted at its own second; a single jump would blur
    /// them.
    /// </summary>
    private void Leave(int seconds)
    {
        GameLoop.SetFocus(false);
        Step();
        _start = Now;
        for (; seconds > 0; seconds--)
            Clock.Step(1);
    }

    /// <summary>The game's tables and one more record.</summary>
    private sealed class TablesWith(object record, IDataService tables) : Module, IDataService
    {
        /// <summary>
        /// Hands out the extra record for any id as long as the type fits, and asks the real tables
        /// otherwise.
        /// </summary>
        public T? QueryRecord<T>(int id) where T : class => record as T ?? tables.QueryRecord<T>(id);

        public T? QueryRecord<T>(int id1, int id2) where T : class => tables.QueryRecord<T>(id1, id2);

        public List<T> QueryRecords<T>() where T : class => tables.QueryRecords<T>();

        public ITable<T>? QueryTable<T>() where T : class => tables.QueryTable<T>();

        public DataMode GetDataMode() => tables.GetDataMode();

        public void RemoveRecord(Type type) => tables.RemoveRecord(type);

        public void SetSplitLanguage(int language) => tables.SetSplitLanguage(language);
    }

    /// <summary>
    /// Uses the position as the key, so works land at 0, 1, 2 and replace what was there.
    /// </summary>
    private static void Fill<T>(Dictionary<long, T> queue, params T[] works)
    {
        foreach (var (index, work) in works.Index())
            queue[index] = work;
    }
}
