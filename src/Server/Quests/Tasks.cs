/*
 * Looks after each player's TaskLog: Of loads or creates it and fills up the three lines, Count
 * moves open tasks on when a deed happens, and the claim handlers pay for what is done. A task
 * goes from Execute to Award when its goal is reached, and to Complete when it is claimed. New
 * tasks come in through Give, progress goes through Advance, and Tell pushes a changed task to the
 * client. Apart from Of, the private helpers change the log only in memory, so their callers must
 * save it.
 */
using Google.Protobuf;
using static Protomsg.TaskStatus;

namespace Server;

/// <summary>Gives players their tasks, counts what they do for them, and pays.</summary>
internal static class Tasks
{
    /// <summary>The client moves on by itself when it claims a main task, so it knows the next ones in advance.</summary>
    private const int MainTasksAhead = 3;

    /// <summary>The text with the name of the day's tasks.</summary>
    private const string DailyTasks = "700003";

    private const MailType EndOfMainLine = MailType.KMailNoobMail2;

    [Entry(EntryOrder.Tasks)]
    public static IMessage[] OnEntry(Turn turn, Player player)
    {
        // The notice is a copy, so that adding the claimed tasks below does not write them into
        // the log.
        var (open, log) = (new MsgGS2CLTaskInfoNotice(), Of(turn, player));
        open.MergeFrom(log.Open);
        open.Chapter.Tasks.Clear();
        // Claimed main tasks are not stored. They are rebuilt from the count in MainLine, each
        // with its full goal, and come before the open ones.
        open.Chapter.Tasks.Add(TaskBook.Of(turn.Tables).Main.Take(log.MainLine)
            .Select(row => new TaskData { TaskId = (uint)row.Id, Status = (uint)KTaskStatusComplete, Value = (ulong)row.Goal }));
        open.Chapter.Tasks.Add(log.Open.Chapter.Tasks);
        return [open];
    }

    [Handler]
    public static void Info(Turn turn, MsgCL2GSTaskInfoRequest request, MsgGS2CLTaskInfoReply reply)
    {
        var open = (MsgGS2CLTaskInfoNotice)OnEntry(turn, turn.Player)[0];
        (reply.Chapter, reply.Branch, reply.Daily) = (open.Chapter, open.Branch, open.Daily);
    }

    /// <summary>Computer players have no tasks.</summary>
    [OnDeed]
    public static void Count(Turn turn, Player player, Deed deed)
    {
        // Find is used and not Of, so a deed never creates a log.
        if (ComputerPlayers.Includes(turn, player) || turn.Find<TaskLog>(player.Id) is not { } log)
            return;

        var (book, hasChanged) = (TaskBook.Of(turn.Tables), false);
        foreach (var task in log.Tasks.Where(task => task.Status == (uint)KTaskStatusExecute))
        {
            var row = book.Find(task.TaskId);
            // A task whose id is no longer in the tables is passed over and stays as it is.
            if (row != null && Advance(task, row, ValueAfter(turn, player, row, task, deed)))
            {
                hasChanged = true;
                Tell(turn, player, row.Line, task);
            }
        }

        // Side tasks hang on the town hall and other buildings, so only this deed can open new
        // ones. They are given after the loop, so that the deed which opens a task is not also
        // counted towards it.
        if (deed.Kind == DeedKind.Built)
            hasChanged |= GiveSideTasks(turn, player, log, isTold: true);
        if (hasChanged)
            log.Save(turn);
    }

    [DayChange]
    public static void BeginDay(Turn turn, Player player)
    {
        if (turn.Find<TaskLog>(player.Id) is not { } log)
            return;

        // This must come first, because GiveDailyTasks replaces the old day with its tasks, score
        // and opened chests.
        SendUnclaimed(turn, player, log.Open.Daily);
        GiveDailyTasks(turn, player, log);
        log.Save(turn);
        turn.Push(player, new MsgGS2CLTaskDailyTaskInfoNotice { Data = log.Open.Daily });
    }

    [Handler]
    public static void ClaimMain(Turn turn, MsgCL2GSTaskMainTaskAwardRequest request, MsgGS2CLTaskMainTaskAwardReply reply)
    {
        reply.TaskId = request.TaskId;
        var log = Of(turn, turn.Player);
        // Several main tasks are open at once, but only the first can be claimed, which keeps the
        // line in order even if a later one is done already.
        Refusal.Unless(log.Open.Chapter.Tasks.FirstOrDefault()?.TaskId == request.TaskId, ErrorCode.KEctaskInvalidTaskStatus);
        Claim(turn, log, TaskLine.Main, request.TaskId);
        // Set before GiveMainTasks, which goes by it when no main task is left open. After the
        // last task of the line this makes MainLine equal to the line's length, and the mail below
        // is sent.
        log.LastMainTask = (int)request.TaskId;
        GiveMainTasks(turn, turn.Player, log, isTold: true);
        if (log.MainLine == TaskBook.Of(turn.Tables).Main.Length)
            Post.Send(turn, turn.Player, EndOfMainLine, new NormalMailContent());
        log.Save(turn);
    }

    [Handler]
    public static void ClaimSide(Turn turn, MsgCL2GSTaskBranchTaskAwardRequest request, MsgGS2CLTaskBranchTaskAwardReply reply)
    {
        reply.TaskId = request.TaskId;
        var log = Of(turn, turn.Player);
        Claim(turn, log, TaskLine.Side, request.TaskId);
        // Claim has taken the task off the open list, so without this record GiveSideTasks would
        // offer it again.
        log.Claimed.AcceptBranches.Add(request.TaskId);
        log.Save(turn);
    }

    [Handler]
    public static void ClaimDaily(Turn turn, MsgCL2GSTaskDailyTaskAwardRequest request, MsgGS2CLTaskDailyTaskAwardReply reply)
    {
        reply.TaskId = request.TaskId;
        var log = Of(turn, turn.Player);
        var row = Claim(turn, log, TaskLine.Daily, request.TaskId);
        log.Open.Daily.Score += (uint)row.Score;
        log.Save(turn);
        turn.Push(turn.Player, new MsgGS2CLTaskDailyScoreNotice { Score = log.Open.Daily.Score });
    }

    [Handler]
    public static void OpenChest(Turn turn, MsgCL2GSTaskDailyTaskAwardBoxRequest request, MsgGS2CLTaskDailyTaskAwardBoxReply reply)
    {
        reply.Stage = request.Stage;
        var log = Of(turn, turn.Player);
        var day = log.Open.Daily;
        // CastleLv was fixed when the day's tasks were given, so raising the town hall during the
        // day does not change the chests.
        var chest = turn.Tables.Find<TaskActivityRewardDefine>((int)day.CastleLv, (int)request.Stage);
        Refusal.Unless(chest != null, ErrorCode.KEcgeneralInvalidParameter);
        Refusal.Unless(day.Score >= chest!.activePoints && !day.ReceivedRecord.Contains(request.Stage), ErrorCode.KEctaskInvalidTaskStatus);
        // Marks the stage as opened, so that a second request for it is refused.
        day.ReceivedRecord.Add(request.Stage);
        log.Save(turn);
        turn.Grant(turn.Player, turn.Draw(chest.reward));
    }

    [Gm("tasks done [ID]", "reaches the goals of all open tasks, or of one")]
    public static void FinishByCommand(Turn turn, Player player, GmWords words)
    {
        Refusal.Unless(words.Text(0) == "done", ErrorCode.KEcpmInvalidCommand);
        var log = Of(turn, player);
        foreach (var task in log.Tasks.Where(task => words.Count < 2 || task.TaskId == words.Number(1, 1, uint.MaxValue)))
        {
            // Advancing to the goal itself sets the task to Award. The player still has to claim
            // it.
            if (TaskBook.Of(turn.Tables).Find(task.TaskId) is { } row && Advance(task, row, row.Goal))
                Tell(turn, player, row.Line, task);
        }

        log.Save(turn);
    }

    [Gm("mainline ID", "moves the main line to a task; the client learns it at its next entry")]
    public static void MoveByCommand(Turn turn, Player player, GmWords words)
    {
        var (log, row) = (Of(turn, player), words.Row<TaskMainDefine>(turn, 0));
        // The task before the chosen one counts as the last claimed, or 0 if the chosen one is the
        // first.
        log.LastMainTask = TaskBook.Of(turn.Tables).Main.LastOrDefault(task => task.Id < row.id)?.Id ?? 0;
        // With LastMainTask at 0 and no open task, a MainLine above 0 would be taken for a
        // finished line. Moving to the first task would then give nothing.
        log.MainLine = 0;
        log.Open.Chapter.Tasks.Clear();
        GiveMainTasks(turn, player, log, isTold: true);
        log.Save(turn);
    }

    /// <summary>The log, with whatever the tables offer the player by now.</summary>
    private static TaskLog Of(Turn turn, Player player)
    {
        var log = turn.Find<TaskLog>(player.Id) ?? new TaskLog { Id = player.Id };
        // The single | runs both calls. With || the side tasks would be left out whenever a main
        // task was added.
        var hasChanged = GiveMainTasks(turn, player, log) | GiveSideTasks(turn, player, log);
        // An empty list means that no day has been set up. Claimed daily tasks stay listed, so
        // claiming them all does not bring a new day with a fresh score.
        if (log.Open.Daily.Tasks.Count == 0)
        {
            GiveDailyTasks(turn, player, log);
            hasChanged = true;
        }

        if (hasChanged)
            log.Save(turn);
        return log;
    }

    /// <summary>
    /// Works out MainLine anew from the ids, which must therefore rise along the line. With ids 10,
    /// 20, 30 and 40 and an open task 30, MainLine is 2. If the tables gain a 25, it becomes 3, and
    /// 25 is passed over as claimed.
    /// </summary>
    private static bool GiveMainTasks(Turn turn, Player player, TaskLog log, bool isTold = false)
    {
        var (line, open) = (TaskBook.Of(turn.Tables).Main, log.Open.Chapter.Tasks);

        // A newer version can have more tasks. Those before the one that the player is at count as claimed, the others come in their place.
        log.MainLine = open.FirstOrDefault() is { } current ? line.Count(row => row.Id < current.TaskId)
            : log.LastMainTask > 0 ? line.Count(row => row.Id <= log.LastMainTask)
            : log.MainLine > 0 ? line.Length
            : 0;
        var hasChanged = Give(turn, player, log, TaskLine.Main, line.Skip(log.MainLine).Take(1 + MainTasksAhead), isTold);
        // Give appends at the end, so a task that belongs between two open ones would stand in the
        // wrong place. This puts them in the order of the line, and has to be a finished array
        // before the list is cleared.
        TaskData[] ordered = [.. line.Skip(log.MainLine).Select(row => open.FirstOrDefault(task => task.TaskId == row.Id)).OfType<TaskData>()];
        open.Clear();
        open.Add(ordered);
        return hasChanged;
    }

    private static bool GiveSideTasks(Turn turn, Player player, TaskLog log, bool isTold = false)
    {
        // A building at level 0 neither opens a task nor counts as the town hall. Without a hall
        // the level is 0.
        var buildings = Building.Of(turn, player).Where(building => building.Level > 0).ToList();
        var hall = buildings.Find(building => building.Type == Building.TownHall)?.Level ?? 0;
        var wanted = TaskBook.Of(turn.Tables).Side.Where(row => row.HallLevel <= hall
            && (row.Building == 0 || buildings.Exists(building => building.Type == row.Building))
            && !log.Claimed.AcceptBranches.Contains((uint)row.Id));
        return Give(turn, player, log, TaskLine.Side, wanted, isTold);
    }

    private static void GiveDailyTasks(Turn turn, Player player, TaskLog log)
    {
        var hall = Building.TownHallLevel(turn.Db, player.Id);
        var chests = turn.Tables.All<TaskActivityRewardDefine>().Select(chest => chest.castleLevel).Where(level => level <= hall);
        // Takes the highest chest level that the hall has reached: with chests for levels 1, 5 and
        // 10 and a hall at 7, it is 5. If none is reached it is 1. The new day must be in place
        // before Give, which adds to the list it finds in the log.
        log.Open.Daily = new DailyData { Date = (uint)(turn.Now / TimeSpan.SecondsPerDay), CastleLv = (uint)chests.DefaultIfEmpty(1).Max() };
        // Once research is complete, tasks that wait for a Researched deed are left out.
        var isLearned = Research.IsComplete(turn, player);
        Give(turn, player, log, TaskLine.Daily, TaskBook.Of(turn.Tables).Daily[(int)AgeRules.AgeOf(turn.Tables, hall)]
            .Where(row => !isLearned || !TaskKinds.DeedsOf(row.Kind).Contains(DeedKind.Researched)));
    }

    /// <summary>The tasks that are done, and the chests that they and the claimed ones fill.</summary>
    private static void SendUnclaimed(Turn turn, Player player, DailyData day)
    {
        var done = day.Tasks.Where(task => task.Status == (uint)KTaskStatusAward).Select(task => TaskBook.Of(turn.Tables).Find(task.TaskId))
            .OfType<TaskRow>().ToList();
        // Tasks that are done but unclaimed count as if they had been claimed. With a score of 40
        // and two such tasks worth 10 and 20, the points are 70, and an unopened chest that needs
        // 60 is sent too.
        var points = day.Score + done.Sum(row => row.Score);
        var chests = turn.Tables.All<TaskActivityRewardDefine>().Where(chest => chest.castleLevel == day.CastleLv
            && chest.activePoints <= points && !day.ReceivedRecord.Contains((uint)chest.stage));
        var goods = done.Select(row => row.RewardFor(player)).Concat(chests.Select(chest => chest.reward)).Select(turn.Draw);
        Unclaimed.Send(turn, player, MailType.KMailActivityOpenServerReward, goods.Aggregate(Goods.None, (all, each) => all + each), DailyTasks);
    }

    /// <summary>
    /// Adds the rows that are not yet listed and returns whether there were any. Tasks that are
    /// listed keep their progress.
    /// </summary>
    private static bool Give(Turn turn, Player player, TaskLog log, TaskLine line, IEnumerable<TaskRow> rows, bool isTold = false)
    {
        var list = log.ListOf(line);
        var known = list.Select(task => task.TaskId).ToHashSet();
        foreach (var row in rows.Where(row => !known.Contains((uint)row.Id)))
        {
            var task = new TaskData { TaskId = (uint)row.Id, Status = (uint)KTaskStatusExecute, AcceptTime = (ulong)turn.Now };
            // A task that goes by state starts from what the player already has, so it can be done
            // at once: a goal of 3 heroes with 5 owned gives the value 3 and the status Award.
            if (TaskStates.Has(row.Kind))
                Advance(task, row, TaskStates.Read(turn, player, row));
            list.Add(task);
            if (isTold)
                Tell(turn, player, line, task);
        }

        return list.Count > known.Count;
    }

    /// <summary>
    /// Refuses a task that is not listed or not at Award, so a claimed task cannot be paid twice.
    /// Saving the log is left to the caller.
    /// </summary>
    private static TaskRow Claim(Turn turn, TaskLog log, TaskLine line, uint id)
    {
        var list = log.ListOf(line);
        var task = list.FirstOrDefault(task => task.TaskId == id) ?? throw new Refusal(ErrorCode.KEctaskInvalidTaskStatus);
        Refusal.Unless(task.Status == (uint)KTaskStatusAward, ErrorCode.KEctaskInvalidTaskStatus);
        task.Status = (uint)KTaskStatusComplete;

        // The day's claimed tasks stay listed, or they would be given anew.
        if (line != TaskLine.Daily)
            list.Remove(task);
        Tell(turn, turn.Player, line, task);
        var row = TaskBook.Of(turn.Tables).Find(id)!;
        turn.Grant(turn.Player, turn.Draw(row.RewardFor(turn.Player)));
        return row;
    }

    /// <summary>
    /// For a kind that goes by state, the value is read afresh and replaces the old one, so it can
    /// also fall. A deed that does not concern it gives back the old value, which Advance takes as
    /// no change. For other kinds the deed's count is added.
    /// </summary>
    private static long ValueAfter(Turn turn, Player player, TaskRow row, TaskData task, Deed deed)
    {
        if (TaskStates.Has(row.Kind))
            return TaskStates.DependsOn(row.Kind, deed.Kind) ? TaskStates.Read(turn, player, row) : (long)task.Value;

        return (long)task.Value + TaskKinds.Count(turn.Tables, row.Kind, deed, row.First, row.Second);
    }

    /// <returns>Whether that has changed the task. A goal that is reached stays reached.</returns>
    private static bool Advance(TaskData task, TaskRow row, long value)
    {
        if (task.Status != (uint)KTaskStatusExecute || value == (long)task.Value)
            return false;

        // The stored value stays between 0 and the goal, but the test below uses the full one:
        // with a goal of 5, a value of 7 is stored as 5 and the task goes to Award.
        task.Value = (ulong)Math.Clamp(value, 0, row.Goal);
        if (value >= row.Goal)
            task.Status = (uint)KTaskStatusAward;
        return true;
    }

    /// <summary>
    /// Each notice carries a clone, so later changes to the log's task do not alter a message that
    /// has been pushed.
    /// </summary>
    private static void Tell(Turn turn, Player player, TaskLine line, TaskData task) => turn.Push(player, line switch
    {
        TaskLine.Main => new MsgGS2CLTaskMainTaskUpdateNotice { MainTask = task.Clone() },
        TaskLine.Side => new MsgGS2CLTaskBranchTaskUpdateNotice { BranchTask = task.Clone() },
        _ => new MsgGS2CLTaskDailyTaskUpdateNotice { DailyTask = task.Clone() },
    });
}
