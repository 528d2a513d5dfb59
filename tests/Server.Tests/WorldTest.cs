using System.Collections.Concurrent;

namespace Server.Tests;

/// <summary>Gives a test a server with a world file of its own and a clock that stands still.</summary>
public abstract class WorldTest : IDisposable
{
    protected const string Key = "a key that only the player knows";

    private readonly List<Caller> _callers = [];

    protected WorldTest() => Server = Start();

    protected static TableSet Tables { get; } = new(ContentFolder.Find());

    protected static DefaultStatsDefine Defaults => Tables.Get<DefaultStatsDefine>(1);

    protected GameServer Server { get; private set; }

    protected TestClock Clock { get; } = new();

    protected ConcurrentQueue<string> Logged { get; } = new();

    protected string Folder { get; } = Directory.CreateTempSubdirectory("server-test-").FullName;

    protected string DatabasePath => Path.Combine(Folder, ServerOptions.DatabaseName);

    public void Dispose()
    {
        _callers.ForEach(caller => caller.Dispose());
        Server.Dispose();
        Directory.Delete(Folder, recursive: true);
    }

    /// <summary>What the server is started with, from its next start on.</summary>
    protected ServerOptions Options { get; set; } = new() { DeveloperMode = true, Seed = 1, IsPopulated = false };

    protected static void Gm(Caller player, params string[] lines)
    {
        foreach (var line in lines)
            Assert.Equal(0, player.Ask<MsgGS2CLPMCommandReply>(new MsgCL2GSPMCommandRequest { Command = line }).ErrorCode);
    }

    protected void Restart(long downSeconds = 0)
    {
        Server.Dispose();
        Clock.Advance(downSeconds);
        Server = Start();
    }

    protected Caller Connect()
    {
        _callers.Add(new Caller(Server.Port));
        return _callers[^1];
    }

    protected MsgLS2CLLoginReply Ticket(ulong account = 7, uint camp = 101, string key = Key) =>
        Connect().Ask<MsgLS2CLLoginReply>(new MsgCL2LSLoginRequest { Account = account, CampId = camp, WebSession = key });

    /// <summary>Logs in from the start, creating the player the first time.</summary>
    protected Caller Enter(ulong account = 7) => Connect().Enter(Ticket(account));

    /// <summary>Runs SQL on the world's file from outside.</summary>
    protected void Execute(string sql)
    {
        using var db = new SQLite.SQLiteConnection(DatabasePath);
        db.Execute(sql);
    }

    /// <summary>Adds a table to a hot fix, with other rows than the present ones, whose cells are in the order of the columns.</summary>
    /// <returns>The folder of the hot fix.</returns>
    protected string HotfixOf(Type record, Action<List<string[]>, List<string>> change)
    {
        var name = TableNames.PathOf(TableNames.Of(record));
        var bytes = File.ReadAllBytes(Path.Combine(ContentFolder.Find(), name));
        Scramble.Apply(bytes);
        var keys = TableFile.ReadHeader(bytes, out var start);
        var rows = TableFile.ReadRows(bytes.AsSpan(start)).ToList();
        var columns = RecordSchema.Columns(record).Select(column => column.Name).ToList();
        change(rows, columns);

        var folder = Path.Combine(Folder, "hotfix");
        var file = Path.Combine(folder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, TableFile.Write(keys, columns.Count, rows));
        return folder;
    }

    private GameServer Start() => new(Options with { DatabasePath = DatabasePath, Clock = Clock, Log = Logged.Enqueue });

    protected sealed class TestClock : TimeProvider
    {
        private long _slept;
        private long _ticks = new DateTime(2026, 3, 2, 10, 0, 0).Ticks;

        public override long TimestampFrequency => TimeSpan.TicksPerSecond;

        public long Seconds => GetUtcNow().ToUnixTimeSeconds();

        public override long GetTimestamp() => Interlocked.Read(ref _ticks);

        public override DateTimeOffset GetUtcNow() => new(GetTimestamp() + Interlocked.Read(ref _slept), TimeSpan.Zero);

        /// <summary>The date goes on alone, as while the computer sleeps.</summary>
        public void Sleep(long seconds) => Interlocked.Add(ref _slept, seconds * TimeSpan.TicksPerSecond);

        public void Advance(long seconds) => Interlocked.Add(ref _ticks, seconds * TimeSpan.TicksPerSecond);
    }
}
