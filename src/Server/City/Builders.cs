/*
 * Runs a player's building work in two queues on top of TimedWork. Start reckons the time, picks a
 * queue and hands the job over; Finish takes the ended work away and raises the building's level.
 * The second queue depends on a stored end of hire, and both ways of hiring, for gems or by item,
 * meet in Hire, which moves that end and sends the client its queues again.
 */
using SQLite;

namespace Server;

/// <summary>The two queues of building work. The second builder is hired, and takes only a job that ends within his hire.</summary>
internal static class Builders
{
    private const int Main = 1, Second = 2;
    private const int MostHiresAtOnce = 100;

    public static Work? WorkOn(Turn turn, Player player, Building building) =>
        TimedWork.Of(turn, player, WorkKind.Building).Find(work => work.Subject == building.Number);

    /// <summary>With the player's bonus.</summary>
    public static long SecondsFor(Turn turn, Player player, CityBuildingLevelDefine level) =>
        BuildingRules.Seconds(level.time, Attributes.Sum(turn, player, (int)PlayerExtendAttribute.KExtendAttrTimeIncRateBuilding));

    /// <summary>Pays for the level and sets a free builder to it.</summary>
    public static void Start(Turn turn, Player player, Building building, CityBuildingLevelDefine level)
    {
        var seconds = SecondsFor(turn, player, level);
        // FreeQueue refuses when neither builder can take the job, and does so before the building
        // is stored as under work.
        var work = new Work { Kind = WorkKind.Building, Queue = FreeQueue(turn, player, seconds), Subject = building.Number };
        // The work is not registered until the next call, so the state is passed in; left to look
        // it up, Store would find no work and report the building as normal.
        Buildings.Store(turn, player, building, isUnderWork: true);
        TimedWork.Start(turn, player, work, seconds, Goods.Of(BuildingRules.CostOf(level)));
    }

    public static BuildQueueInfo QueuesOf(Turn turn, Player player)
    {
        var (main, second) = (Describe(turn, player, Main), Describe(turn, player, Second));
        second.ExpiredTime = HireOf(turn, player).Until;
        return new BuildQueueInfo { Works = { main, second } };
    }

    [WorkDone(WorkKind.Building)]
    public static void Finish(Turn turn, Player player, Work work)
    {
        // The work goes first, because SetLevel ends in Store, which looks for work on the
        // building; were it still there, the building would be reported as upgrading and its
        // production treated as busy.
        TimedWork.Remove(turn, work);
        var building = Buildings.Get(turn, player, work.Subject);

        // The towns of computer players grow at night, also under their builders' hands.
        var next = BuildingRules.Level(turn.Tables, building.Kind, building.Level + 1);
        // Without a next row in the table the level is set to what it already is.
        Buildings.SetLevel(turn, player, building, next?.level ?? building.Level);
    }

    [WorkChanged(WorkKind.Building)]
    public static void Tell(Turn turn, Player player) =>
        turn.Push(player, new MsgGS2CLCityBuildQueueNotice { Queue = QueuesOf(turn, player) });

    [Handler]
    public static void HireForGems(Turn turn, MsgCL2GSCityBuyBuildQueueTimeRequest request, MsgGS2CLCityBuyBuildQueueTimeReply reply)
    {
        reply.Count = request.Count;
        // Bounds the count before it multiplies both the price and the time.
        Refusal.Unless(request.Count is > 0 and <= MostHiresAtOnce, ErrorCode.KEccityQueueExtendFail);
        turn.Pay(turn.Player, Goods.Gems(turn.Tables.Config.workQueueDenar) * request.Count);
        Hire(turn, turn.Player, turn.Tables.Config.workQueueTime * request.Count);
    }

    [ItemEffect(ItemType.KItemTypeFunction, (int)ItemFunctionSubType.KItemSubTypeEmploymentContracts)]
    public static Goods UseContract(Turn turn, ItemUse use)
    {
        Hire(turn, use.Player, use.Total);
        return Goods.None;
    }

    private static void Hire(Turn turn, Player player, long seconds)
    {
        var hire = HireOf(turn, player);
        // A running hire is lengthened from its end, a lapsed one from now: with now at 1000 and
        // 600 seconds bought, an end of 1500 becomes 2100 and an end of 900 becomes 1600.
        hire.Until = Math.Max(hire.Until, turn.Now) + seconds;
        turn.Save(hire);
        Tell(turn, player);
    }

    private static int FreeQueue(Turn turn, Player player, long seconds)
    {
        if (TimedWork.In(turn, player, WorkKind.Building, Main) == null)
            return Main;

        Refusal.Unless(TimedWork.In(turn, player, WorkKind.Building, Second) == null, ErrorCode.KEccityWorkQueueBusy);
        Refusal.Unless(turn.Now + seconds <= HireOf(turn, player).Until, ErrorCode.KEccityWorkNotAvailable);
        return Second;
    }

    private static BuildWorkInfo Describe(Turn turn, Player player, int queue) =>
        TimedWork.In(turn, player, WorkKind.Building, queue) is { } work
            ? new BuildWorkInfo
            {
                Id = (uint)queue,
                BuildingId = (uint)work.Subject,
                StartTime = work.StartTime,
                EndTime = work.EndTime,
                FirstEndTime = work.FirstEndTime,
            }
            : new BuildWorkInfo { Id = (uint)queue };

    /// <summary>
    /// Before the first hire this gives a new row in memory, so callers need no null case; Hire is
    /// what saves it.
    /// </summary>
    private static BuilderHire HireOf(Turn turn, Player player) =>
        turn.RowsOf<BuilderHire>(player).FirstOrDefault() ?? new BuilderHire { PlayerId = player.Id };
}

[Table("builder_hires")]
internal sealed class BuilderHire : PlayerRow
{
    /// <summary>Long past at first: to the client 0 is a hire that never ends.</summary>
    public long Until { get; set; } = 1;
}
