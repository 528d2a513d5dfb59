/*
 * Raises a player's technologies one level at a time. Start lets NextLevel check the demands and
 * begins a timed work; when that is done, Collect removes it and Advance raises the level. Buy
 * pays and advances at once, and Cancel gives up a work that still runs. The stored levels feed
 * the player's power and bonuses, so they are written through Store, which has both worked out
 * again.
 */
using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>The level that a player has in a type of technology.</summary>
[Table("technologies")]
internal sealed class Technology : PlayerRow
{
    /// <summary>
    /// One row for a player and type. A type without a row stands at level 0.
    /// </summary>
    public int Type { get; set; }

    public int Level { get; set; }

    public TechInfoData ToInfo() => new() { TechId = (uint)Type, Level = (uint)Level };
}

/// <summary>The academy. It researches one level at a time, which counts once it is collected.</summary>
internal static class Research
{
    /// <summary>
    /// Gives 0 for a technology never researched, as RowOf then makes an empty row.
    /// </summary>
    public static int LevelOf(Turn turn, Player player, int type) => RowOf(turn, player, type).Level;

    /// <summary>
    /// A higher level includes the lower ones: at level 5, level 3 is had as well.
    /// </summary>
    public static bool Has(Turn turn, Player player, ScienceDefine level) => LevelOf(turn, player, level.id) >= level.lv;

    /// <summary>Nothing is left to find out.</summary>
    public static bool IsComplete(Turn turn, Player player) =>
        turn.RowsOf<Technology>(player).Sum(row => row.Level) >= turn.Tables.All<ScienceDefine>().Count;

    [Handler]
    public static void Start(Turn turn, MsgCL2GSResearchRequest request, MsgGS2CLResearchnReply reply)
    {
        // A level that waits to be collected blocks the academy like a running one, but is refused
        // with a code of its own.
        if (WorkOf(turn, turn.Player) is { } running)
            throw new Refusal(running.IsDone ? ErrorCode.KEctechnologyNoneDeal : ErrorCode.KEctechnologyWorking);

        var order = NextLevel(turn, turn.Player, (int)request.TechId);
        // The work names the technology but not the level, as Advance simply adds one. This holds
        // because the level cannot move meanwhile: Buy finishes this very work, and the command
        // refuses the type.
        var work = new Work { Kind = WorkKind.Research, Subject = request.TechId };
        TimedWork.Start(turn, turn.Player, work, order.Seconds, Goods.Of(order.Cost));
    }

    /// <summary>Buys the rest of the running research, or a whole level of another technology.</summary>
    [Handler]
    public static void Buy(Turn turn, MsgCL2GSInstantResearchRequest request, MsgGS2CLInstantResearchnReply reply)
    {
        var (player, type) = (turn.Player, (int)request.TechId);
        // If another technology is being researched, that work goes on untouched and a whole level
        // is bought beside it.
        if (WorkOf(turn, player) is { } work && work.Subject == type)
        {
            Refusal.Unless(!work.IsDone, ErrorCode.KEctechnologyNoneDeal);
            // Just the remaining time is paid for, since the cost was handed over at the start.
            turn.PayAtOnce(player, EnumSpeedUpType.research, work.EndTime - turn.Now);
            TimedWork.Remove(turn, work);
        }
        else
        {
            var order = NextLevel(turn, player, type);
            // NextLevel has made the same checks as for a normal start, so paying does not get
            // round the academy's level or the required technologies.
            turn.PayAtOnce(player, EnumSpeedUpType.research, order.PricedSeconds, order.Cost);
        }

        reply.Info = Advance(turn, player, type);
    }

    [Handler]
    public static void Cancel(Turn turn, MsgCL2GSCancelResearchRequest request, MsgGS2CLCancelResearchReply reply)
    {
        var work = WorkOf(turn, turn.Player);
        // The pattern fails for no work as well as for a finished one, so a level that is ready
        // can be collected but not cancelled.
        Refusal.Unless(work is { IsDone: false }, ErrorCode.KEctechnologyNotWorking);
        TimedWork.Cancel(turn, work, turn.Tables.Config.studyTerminate);
    }

    [Handler]
    public static void Collect(Turn turn, MsgCL2GSDealResearchRequest request, MsgGS2CLDealResearchReply reply)
    {
        var work = WorkOf(turn, turn.Player);
        Refusal.Unless(work is { IsDone: true }, ErrorCode.KEctechnologyNotNoneDeal);
        // Removed before Advance, which announces the work: the client then sees the academy idle.
        TimedWork.Remove(turn, work);
        reply.Info = Advance(turn, turn.Player, (int)work.Subject);
    }

    [Entry(EntryOrder.Research)]
    public static IMessage[] OnEntry(Turn turn, Player player) =>
    [
        new MsgGS2CLAllTechNotice { Infos = { turn.RowsOf<Technology>(player).Select(row => row.ToInfo()) }, Work = InfoOf(turn, player) },
    ];

    /// <summary>
    /// As the world opens: nobody could collect what a later version of the game has dropped, and it would hold the academy for ever.
    /// </summary>
    public static void PayBackDropped(Turn turn)
    {
        // A type without a level 1 is taken as dropped, the same test by which NextLevel calls it
        // unknown.
        foreach (var work in turn.Db.Query<Work>("select * from works where Kind = ?", WorkKind.Research)
            .Where(work => ResearchRules.Level(turn.Tables, (int)work.Subject, 1) == null))
        {
            TimedWork.Remove(turn, work);
            // Gives back what the work itself has recorded as paid, since the tables no longer
            // have a price for it.
            turn.GrantStored(turn.PlayerOf(work.PlayerId), Goods.FromBytes(work.Paid));
        }
    }

    [WorkChanged(WorkKind.Research)]
    public static void Announce(Turn turn, Player player) =>
        turn.Push(player, new MsgGS2CLReserchWorkNotice { Work = InfoOf(turn, player) });

    /// <summary>
    /// Takes the power of the level reached, not a sum over the levels below it. A level that the
    /// tables lack counts as 0.
    /// </summary>
    [Power]
    public static long PowerOf(Turn turn, Player player) =>
        turn.RowsOf<Technology>(player).Sum(row => (long)(ResearchRules.Level(turn.Tables, row.Type, row.Level)?.power ?? 0));

    [Bonuses]
    public static IEnumerable<Amount> BonusesOf(Turn turn, Player player) =>
        turn.RowsOf<Technology>(player).SelectMany(row => AttributeRules.OfResearch(turn.Tables, row.Type, row.Level));

    /// <summary>
    /// Costs, times and the academy's level are not looked at; required technologies are raised
    /// along with the one named.
    /// </summary>
    [Gm("tech TYPE [LEVEL]", "raises a technology to that level, with all that it needs")]
    public static void GiveByCommand(Turn turn, Player player, GmWords words)
    {
        Give((int)words.Number(0, 1, 999), words.Number(1, 1, 99, fallback: 1));

        // Calls itself for each requirement. To go from level 1 to 3 it first gives what level 2
        // needs, then what level 3 needs, and stores the technology last.
        void Give(int type, int level)
        {
            Refusal.Unless(ResearchRules.Level(turn.Tables, type, level) != null, ErrorCode.KEcpmInvalidCommand);
            var row = RowOf(turn, player, type);
            // Ends the recursion where a requirement is met already, and keeps the command from
            // lowering a level.
            if (row.Level >= level)
                return;

            // A work on this type would add one more level when collected. The check applies to
            // required technologies too.
            Refusal.Unless(WorkOf(turn, player)?.Subject != type, ErrorCode.KEctechnologyWorking);
            while (row.Level < level)
            {
                // The level is raised before the lookup, so the requirements are those of the
                // level being entered.
                foreach (var needed in Amount.ParseAll(ResearchRules.Level(turn.Tables, type, ++row.Level)?.request_science))
                    Give(needed.Id, (int)needed.Count);
            }

            // Stored once after the loop, so power and bonuses are worked out once for this
            // technology and not for each level.
            Store(turn, player, row);
            turn.Push(player, new MsgGS2CLTechInfoUpdateNotice { TechId = (uint)type, Level = (uint)level });
        }
    }

    private static Work? WorkOf(Turn turn, Player player) => TimedWork.In(turn, player, WorkKind.Research, 0);

    /// <summary>
    /// Never null: a new row at level 0 stands in, and is not saved until Store is called.
    /// </summary>
    private static Technology RowOf(Turn turn, Player player, int type) =>
        turn.RowsOf<Technology>(player).Find(row => row.Type == type) ?? new Technology { PlayerId = player.Id, Type = type };

    /// <summary>
    /// Checks what the next level demands and returns its price and time, without changing
    /// anything.
    /// </summary>
    private static Order NextLevel(Turn turn, Player player, int type)
    {
        // Tells an unknown type from a finished one. If the last level is 10, a player at 10 finds
        // no 11 and gets the refusal for the highest level, while a type without level 1 is
        // refused here.
        Refusal.Unless(ResearchRules.Level(turn.Tables, type, 1) != null, ErrorCode.KEctechnologyUnknown);
        var level = ResearchRules.Level(turn.Tables, type, LevelOf(turn, player, type) + 1)
            ?? throw new Refusal(ErrorCode.KEctechnologyMaxLevel);
        var academy = Workplaces.Require(turn, player, EnumCityBuildingType.Academy);
        Refusal.Unless(academy.Level >= level.request_college_lv, ErrorCode.KEctechnologyCollegeLevelLimit);
        // A requirement is a pair of technology and lowest level. Stored levels count, so one that
        // waits to be collected does not help yet.
        Refusal.Unless(Amount.ParseAll(level.request_science).TrueForAll(needed => LevelOf(turn, player, needed.Id) >= needed.Count),
            ErrorCode.KEctechnologyRequestScienceLimit);
        return ResearchRules.Research(level, Attributes.Sum(turn, player, ResearchRules.SpeedBonus));
    }

    /// <summary>
    /// Adds a level without checking anything, so callers must have finished a work or passed
    /// NextLevel. A work that was finished must be removed first, as the announcement shows what is
    /// still there.
    /// </summary>
    private static TechInfoData Advance(Turn turn, Player player, int type)
    {
        var row = RowOf(turn, player, type);
        row.Level++;
        Store(turn, player, row);
        Announce(turn, player);
        // Raised after the increment, so Detail is the level just reached.
        turn.Raise(player, new Deed(DeedKind.Researched, Subject: type, Detail: row.Level));
        return row.ToInfo();
    }

    /// <summary>
    /// Saves first, because PowerOf and BonusesOf read the player's rows and have to find the new
    /// level there.
    /// </summary>
    private static void Store(Turn turn, Player player, Technology row)
    {
        turn.Save(row);
        turn.PowerChanged(player);
        Attributes.Changed(turn, player);
    }

    /// <summary>An end of 0 tells the client that the level waits to be collected.</summary>
    private static ReserchWorkInfo InfoOf(Turn turn, Player player) => WorkOf(turn, player) is not { } work ? new() : new()
    {
        TechId = (uint)work.Subject,
        StartTime = work.StartTime,
        EndTime = work.IsDone ? 0 : work.EndTime,
        OriginEndTime = work.FirstEndTime,
    };
}
