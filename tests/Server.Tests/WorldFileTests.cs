/*
 * Tests what the server does with its database file: files it cannot use, a folder already in use,
 * interrupted starts, copies, failed commits, a full file, clocks that run back, and worlds saved
 * by older or newer versions. A test usually lets the server build a world, stops it, alters the
 * file directly or with Execute, and restarts. Server.Ready then tells whether the world opened,
 * and entering again shows what survived. The order matters: the server is stopped before its file
 * is replaced, and started again before anything is asked of it.
 */
using Google.Protobuf;

namespace Server.Tests;

public sealed class WorldFileTests : WorldTest
{
    [Theory]
    [InlineData("newer", "newer version")]
    [InlineData("foreign", "something else")]
    [InlineData("cut", "malformed")]
    [InlineData("scratched", "damaged")]
    [InlineData("empty", "empty")]
    [InlineData("text", "not a database")]
    public async Task A_file_that_holds_no_playable_world_is_named_and_left_as_it_is(string kind, string reason)
    {
        Enter();
        Server.Dispose();
        var content = File.ReadAllBytes(DatabasePath);
        switch (kind)
        {
            case "newer":
                // Far above the version that the server writes, so the file counts as one from a
                // newer server.
                Execute("pragma user_version = 1000");
                break;
            case "foreign":
                File.Delete(DatabasePath);
                // The file is gone at this point, so SQLite creates a fresh and valid database
                // that merely holds another program's table.
                Execute("create table recipes (Name)");
                break;
            case "cut":
                File.WriteAllBytes(DatabasePath, content[..(content.Length / 2)]);
                break;
            case "scratched":
                // Overwrites 5000 bytes from a third of the way in. The start of the file stays
                // whole, so it still looks like a database and the damage lies deeper.
                Array.Fill(content, (byte)0x5A, content.Length / 3, 5000);
                File.WriteAllBytes(DatabasePath, content);
                break;
            default:
                File.WriteAllText(DatabasePath, kind == "empty" ? "" : new string('x', 5000));
                break;
        }

        // Read again after the change: this is the state that neither the failed start nor the
        // stop may alter.
        content = File.ReadAllBytes(DatabasePath);
        Restart();

        var error = await Assert.ThrowsAsync<IOException>(() => Server.Ready);
        Assert.Contains(DatabasePath, error.Message);
        Assert.Contains(reason, error.Message);

        // Windows lets nobody move the folder away while the lock is held.
        new FolderLock(Folder).Dispose();

        // The game would advise to make the folder writable.
        Assert.IsNotType<IOException>(error.InnerException);
        // The server goes on answering although it has no world, and hands out an error code
        // instead of a ticket.
        Assert.Equal(103, Ticket().ErrorCode);
        // Stopped before the comparison, so that anything written while closing would be noticed
        // too.
        Server.Dispose();
        Assert.Equal(content, File.ReadAllBytes(DatabasePath));
    }

    [Fact]
    public async Task A_second_server_keeps_out_of_the_world_until_the_first_has_ended()
    {
        // The first server must have taken the folder before the second one tries, or the second
        // could win.
        await Server.Ready;
        using (var second = new GameServer(Options with { DatabasePath = DatabasePath }))
        {
            var error = await Assert.ThrowsAsync<IOException>(() => second.Ready);
            Assert.IsType<FolderInUseException>(error.InnerException);
        }

        // The second server's failure and disposal must not have harmed the world, which opens
        // again once the first has stopped.
        Restart();
        await Server.Ready;
    }

    [Fact]
    public async Task A_first_start_that_was_cut_short_is_repeated()
    {
        Server.Dispose();
        // Leaves no database, only an empty file under the name with .new, as a start that broke
        // off while building the world would. The next start must not trip over it.
        File.Move(DatabasePath, DatabasePath + ".new");
        File.WriteAllBytes(DatabasePath + ".new", []);

        Restart();

        await Server.Ready;
        Enter();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_damaged_or_missing_world_goes_on_from_its_copy(bool isMissing)
    {
        Options = Options with { CopyFolder = Path.Combine(Folder, "copy") };
        Restart();
        // The food is given after both restarts, so the final comparison passes only if the copy
        // also takes in what happened in the last run.
        Restart();
        Gm(Enter(), "give food 5000");
        var state = Enter().Notice<MsgGS2CLPlayerBaseNotice>();
        Server.Dispose();
        File.WriteAllText(DatabasePath, "scratched");
        if (isMissing)
            File.Delete(DatabasePath);

        // What fails to open leaves the copy as it is.
        Restart();
        // This also holds when the file is missing: with a copy at hand the server refuses to
        // start and does not quietly begin an empty world.
        await Assert.ThrowsAsync<IOException>(() => Server.Ready);
        Server.Dispose();
        // Putting the copy in place is done by hand here, and it must hold the same state as the
        // player last saw.
        File.Move(Path.Combine(Folder, "copy", ServerOptions.DatabaseName), DatabasePath, overwrite: true);
        Restart();

        Assert.Equal(state, Enter().Notice<MsgGS2CLPlayerBaseNotice>());
    }

    [Fact]
    public async Task A_new_world_takes_nothing_over_from_one_that_was_killed_and_then_moved_away()
    {
        Enter();
        var log = DatabasePath + "-wal";
        // SQLite keeps recent changes in this log and normally removes it on a clean close. The
        // copy, taken while the server runs, stands for the log that a killed server leaves
        // behind.
        File.Copy(log, DatabasePath + ".left");
        Server.Dispose();
        File.Delete(DatabasePath);
        // Now there is an old log without its database. If the new world read it, the account
        // entered above would come back.
        File.Move(DatabasePath + ".left", log);

        Restart();

        await Server.Ready;
        Assert.Equal(0, Server.Run(turn => turn.Db.ExecuteScalar<int>("select count(*) from accounts")));
    }

    [Fact]
    public void After_a_commit_that_fails_all_that_follows_is_saved()
    {
        var player = Enter();
        Server.Run(turn => turn.Db.Execute("create table plots (Id integer primary key)"));
        // The deferred reference is checked at the commit and not at the insert, so the statement
        // below succeeds and the commit of its turn fails.
        Server.Run(turn => turn.Db.Execute("create table huts (Plot references plots (Id) deferrable initially deferred)"));
        var before = player.Notice<MsgGS2CLPlayerBaseNotice>().PlayerId;

        Assert.ThrowsAny<SQLite.SQLiteException>(() => Server.Run(turn => turn.Db.Execute("insert into huts values (1)")));
        Gm(player, "give food 5000");
        var food = Food();
        // The food has to be read from the file again. If the failed commit had left its
        // transaction open, the later gift would be lost here.
        Restart();

        Assert.Equal(food, Food());
        Assert.Equal(0, Server.Run(turn => turn.Db.ExecuteScalar<int>("select count(*) from huts")));

        long Food() => Server.Run(turn => turn.PlayerOf((long)before).Food);
    }

    [Fact]
    public void While_the_file_has_no_room_players_are_refused_and_told_and_told_again_when_it_has()
    {
        var player = Enter();
        var pages = Server.Run(turn => turn.Db.ExecuteScalar<int>("pragma page_count"));
        // Caps the file at its present size, so that a change needing a new page fails as on a
        // full disk. The limit belongs to the connection, hence the call through the server's own.
        Server.Run(turn => turn.Db.ExecuteScalar<int>($"pragma max_page_count = {pages}"));

        var growth = new MsgCL2GSPMCommandRequest { Command = "lords 9" };
        Assert.Equal((int)ErrorCode.KEcgeneralDbStopService, player.Ask<MsgGS2CLPMCommandReply>(growth).ErrorCode);
        player.Notice<MsgGS2CLMagicLampNotice>();
        // Requests that need no room are still answered while changes are refused.
        Assert.NotEqual(0L, player.Ask<MsgGS2CLKeepLiveReply>(new MsgCL2GSKeepLiveRequest()).ServerTime);

        // There is room again. Five seconds later the players are told without having asked, and
        // the command that was refused goes through.
        Server.Run(turn => turn.Db.ExecuteScalar<int>("pragma max_page_count = 1000000"));
        Clock.Advance(5);
        player.Await<MsgGS2CLMagicLampNotice>();
        Gm(player, "lords 9");
    }

    [Fact]
    public void When_the_clock_runs_back_the_worlds_time_goes_on()
    {
        var player = Enter();
        var time = Clock.Seconds;
        // The clock falls back a day, but the world keeps its time and counts on from there: 60
        // seconds later it is 60 seconds further.
        Clock.Advance(-TimeSpan.SecondsPerDay);
        Assert.Equal(time * 1000, Time());

        Clock.Advance(60);
        Enter(8);
        // The clock loses another hour while the server is down. The world stays at 60, and the
        // 100 seconds of the next stop bring it to 160.
        Restart(downSeconds: -3600);
        Assert.Equal((time + 60) * 1000, Time());
        Restart(downSeconds: 100);
        Assert.Equal((time + 160) * 1000, Time());

        // Once it is right again, the world follows it, and has not leapt ahead by all that it was behind.
        Clock.Advance(TimeSpan.SecondsPerDay + 7200);
        Assert.Equal(Clock.Seconds * 1000, Time());

        time = Clock.Seconds;
        // After a setback of one hour the world stands still until the clock has caught up. 3590
        // seconds later 10 are missing, so its time is unchanged.
        Clock.Advance(-3600);
        Assert.Equal(time * 1000, Time());
        Clock.Advance(3590);
        Assert.Equal(time * 1000, Time());

        // A battery is empty, and the clock is put right but for its time zone.
        Clock.Advance(10 - (6000 * TimeSpan.SecondsPerDay));
        Assert.Equal(time * 1000, Time());
        // The clock leaps forward by almost 6000 days and is then two hours behind the world. The
        // world must not leap along: it waits, and 7260 seconds later it is 60 further.
        Restart(downSeconds: (6000 * TimeSpan.SecondsPerDay) - 7200);
        Assert.Equal(time * 1000, Time());
        Clock.Advance(7260);
        Assert.Equal((time + 60) * 1000, Time());

        // Asks over a new connection without entering, and gets the world's time in milliseconds.
        long Time() => Connect().Ask<MsgGS2CLKeepLiveReply>(new MsgCL2GSKeepLiveRequest()).ServerTime;
    }

    [Fact]
    public void A_world_of_the_first_layout_gets_its_keys_its_cities_and_the_ends_of_its_statuses()
    {
        var before = Enter();
        var (castle, items) = (before.Notice<MsgGS2CLMapDataNotice>().Castle, before.Notice<MsgGS2CLAllItemNotice>());
        Server.Dispose();
        foreach (var table in (string[])["items", "statuses"])
        {
            // A table created from a select has the named columns but no keys, which is how the
            // first layout is imitated here.
            Execute($"create table old as select PlayerId, {(table == "items" ? "ItemId, Count" : "StatusId, EndTime")} from {table}");
            Execute($"drop table {table}");
            Execute($"alter table old rename to {table}");
        }

        // In this layout the city's place is kept with the player. The default fills the new
        // column in the rows that exist.
        Execute($"alter table players add column CastleX default {castle.Position.X}");
        Execute($"alter table players add column CastleY default {castle.Position.Y}");
        // Without these tables the cities and the scheduled ends have to be rebuilt from the
        // players and the statuses, and version 0 makes the server do so.
        Array.ForEach(["drop table entities", "drop table due", "pragma user_version = 0"], Execute);
        Restart();

        var after = Enter();
        Assert.Equal((castle, items), (after.Notice<MsgGS2CLMapDataNotice>().Castle, after.Notice<MsgGS2CLAllItemNotice>()));
        // Giving an item the player may already have needs the restored key, and the jump in time
        // shows that the old status still ends.
        Gm(after, "give 101030001 1", "time +300000");
        after.Notice<MsgGS2CLRemoveStatusNotice>();
    }

    [Fact]
    public void Whoever_has_what_a_later_version_has_no_row_for_plays_on()
    {
        // Finds the player by a subquery, which works because this world has a single account.
        const string Me = "(select PlayerId from accounts)";
        var hero = Convert.ToHexString(new HeroInfo { HeroId = 9999, HeroLv = 5, Star = 1, TalentIndex = 1, Kill = new() }.ToByteArray());
        // Prepares buildings, stock, an alliance, gifts and treasures, so that the rows added
        // below meet features that are in use.
        Gm(Enter(), "townhall 12", "build 9", "build 10", "build 11", "build 14", "build 16 10", "build 18", "give food 99999", "give wood 99999",
            "alliance HAWK", "gift 1", "gift 13", "keys 1000");
        Server.Dispose();
        // Each step stores an id, type or level that the tables do not have, such as item 999999
        // or a building of level 90.
        string[] steps =
        [
            $"insert into items (ItemId, Count, PlayerId) values (999999, 5, {Me})",
            $"insert into technologies (Type, Level, PlayerId) values (999, 3, {Me}), (105, 99, {Me})",
            $"insert into buildings (Number, Type, Level, X, Y, PlayerId) values (900, 99, 1, 3, 3, {Me})",
            $"update buildings set Level = 90 where Type = 2 and PlayerId = {Me}",
            $"insert into heroes (HeroId, Info, PlayerId) values (9999, x'{hero}', {Me})",
            $"insert into troops (TroopId, Count, PlayerId) values (99999, 5, {Me})",
            $"insert into wounded (TroopId, Waiting, Healing, PlayerId) values (99999, 5, 5, {Me})",
            $"insert into statuses (StatusId, EndTime, PlayerId) values (99999, 2000000000, {Me})",
            $"insert into offers (Mall, Key, Count, BuyTime, EndTime, PlayerId) values (105, 99999, 1, 1, 2000000000, {Me})",
            "insert into activity_runs (Id, Begin, End) values (9999, 1772400000, 1772600000)",
            "update gifts set Type = 99 where Type = 13",
            "update treasures set Type = 99",
            Batch(10101, Goods.Item(999999)), Batch(10202, Goods.Soldiers(99999, 10)), Batch(99399, Goods.Soldiers(10301, 10)),
        ];
        Array.ForEach(steps, Execute);
        Restart();

        var player = Enter();
        Gm(player, "townhall 13", "troops 10103 10", "wound 10103 5", "tech 106");
        // Ordinary requests that touch the same queues, troops and alliance as the odd rows. Each
        // must succeed, and none may stumble over its unknown neighbour.
        IMessage[] requests =
        [
            new MsgCL2GSCancelTrainRequest { ArmyId = 10101 }, new MsgCL2GSCancelTrainRequest { ArmyId = 10202 },
            new MsgCL2GSTrainRequest { Army = new() { ArmyId = 10301, Count = 1 } },
            new MsgCL2GSHospitalTreatmentRequest { TreatmentQueue = { new ArmyInfo { ArmyId = 10103, Count = 5 } } },
            new MsgCL2GSRecruitRequest { Type = RecruitType.KRecruitTypeNormal }, new MsgCL2GSGuildDismissRequest(),
        ];
        Assert.All(requests, request => Assert.Equal(default, player.CodeOf(request)));
        // About eight days, so that scheduled work also meets the unknown rows. An event that
        // failed would be logged.
        Gm(player, "time +700000");
        Assert.Empty(Logged);

        // The queue is the third digit of the troop id: 10101 / 100 % 10 is 1 and 99399 gives 3.
        // The unknown troop 99399 thus sits in the queue of 10301, which is trained above.
        static string Batch(int troop, Goods paid) => "insert into works (Kind, Queue, Subject, Count, StartTime, EndTime, FirstEndTime, IsDone, "
            + $"Paid, PlayerId) values ({(int)WorkKind.Training}, {troop / 100 % 10}, {troop}, 10, 0, 2000000000, 2000000000, 0, "
            + $"x'{Convert.ToHexString(paid.ToBytes())}', {Me})";
    }

    /// <summary>
    /// One case stands before the added task 675 and one is already past it.
    /// </summary>
    [Theory]
    [InlineData(670)]
    [InlineData(700)]
    public void The_main_line_goes_on_where_the_player_is_when_it_has_got_a_task_more(int current)
    {
        const int Added = 675;
        var player = Enter();
        var id = (long)player.Notice<MsgGS2CLPlayerBaseNotice>().PlayerId;
        Gm(player, $"mainline {current}");
        Server.Run(turn =>
        {
            var log = turn.Find<TaskLog>(id)!;
            // Rebuilds the record of a world that did not know task 675. A player past it has
            // counted one task fewer, while one before it has the same count.
            log.MainLine -= current > Added ? 1 : 0;
            // The list is copied first because tasks are removed from it inside the loop.
            foreach (var task in log.Open.Chapter.Tasks.Where(task => task.TaskId == Added).ToList())
                log.Open.Chapter.Tasks.Remove(task);
            log.Save(turn);
            return 0;
        });
        Restart();

        player = Enter();
        Gm(player, "tasks done");
        for (var claims = 0; claims < 3; claims++)
        {
            var next = player.Ask<MsgGS2CLTaskInfoReply>(new MsgCL2GSTaskInfoRequest()).Chapter.Tasks
                .Where(task => task.Status != (uint)Protomsg.TaskStatus.KTaskStatusComplete).Min(task => task.TaskId);
            // The lowest unfinished task must lie between the starting one and 30 above it. For
            // 700 this fails if the player is sent back to 675.
            Assert.InRange(next, (uint)current, (uint)current + 30);
            Assert.Equal(0, player.Ask<MsgGS2CLTaskMainTaskAwardReply>(new MsgCL2GSTaskMainTaskAwardRequest { TaskId = next }).ErrorCode);
        }
    }

    /// <summary>In a world that is older than the record of the last claimed task, too.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_was_through_with_the_main_line_is_not_called_back_when_it_has_got_a_task_more(bool isOld)
    {
        var player = Enter();
        var id = (long)player.Notice<MsgGS2CLPlayerBaseNotice>().PlayerId;
        // Task 1060 is the end of the main line here: once it is claimed, no unfinished task may
        // be left.
        Gm(player, "mainline 1060", "tasks done");
        Assert.Equal(0, player.Ask<MsgGS2CLTaskMainTaskAwardReply>(new MsgCL2GSTaskMainTaskAwardRequest { TaskId = 1060 }).ErrorCode);
        Server.Run(turn =>
        {
            // The count is lowered by one, as if the line had been a task shorter. In the older
            // world the last claimed task is unknown as well and is stored as 0.
            var log = turn.Find<TaskLog>(id)!;
            (log.MainLine, log.LastMainTask) = (log.MainLine - 1, isOld ? 0 : log.LastMainTask);
            log.Save(turn);
            return 0;
        });
        Restart();

        var tasks = Enter().Ask<MsgGS2CLTaskInfoReply>(new MsgCL2GSTaskInfoRequest()).Chapter.Tasks;
        // Nothing may be open again, and the last task must still be listed as complete.
        Assert.All(tasks, task => Assert.Equal((uint)Protomsg.TaskStatus.KTaskStatusComplete, task.Status));
        Assert.Contains(tasks, task => task.TaskId == 1060);
    }
}
