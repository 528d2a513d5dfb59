using System.Net;
using Google.Protobuf.WellKnownTypes;
using SQLite;

namespace Server;

/// <summary>What every turn works on: the database, the tables, the time and who is connected. World thread only.</summary>
internal sealed class World : IDisposable
{
    private readonly IReadOnlyList<Link> _links;
    private readonly Dictionary<SystemLanguage, TableSet> _texts = [];

    public World(ServerOptions options, IPEndPoint address, IReadOnlyList<Link> links)
    {
        (Options, Address, _links) = (options, address, links);
        Tables = new TableSet(options.Content, hotfix: options.Hotfix);
        Names = new PlayerNames(options);
        Db = Database.Open(options, Tables);
        Rows = new RowFinder(Db);
        Time = new WorldTime(options.Clock, Db);
        Saving = new Saving(this);
        Saving.Commit(Time.Store);
        Run(DroppedRows.Replace);
        Run(Research.PayBackDropped);
        Run(Hospital.Recall);
        Run(DueEvents.StartJobs);
        Run(DueEvents.TryAgain);
        Run(AttackErrand.RouseIdle);
        Run(Landmarks.Raise);
        Run(Castles.MoveStranded);
    }

    public ServerOptions Options { get; }

    public TableSet Tables { get; }

    public PlayerNames Names { get; }

    public SQLiteConnection Db { get; }

    public RowFinder Rows { get; }

    /// <summary>Kept for its arrays.</summary>
    public WaySearch? WaySearch { get; set; }

    /// <summary>Where the login sends a client for the game itself.</summary>
    public IPEndPoint Address { get; }

    public WorldTime Time { get; }

    public long NowMilliseconds => Time.NowMilliseconds;

    public Saving Saving { get; }

    /// <summary>The connections that are in the game.</summary>
    public IEnumerable<Link> Playing => _links.Where(link => link is { Stage: Stage.InGame, IsClosed: false });

    public bool IsPlaying(long playerId) => Playing.Any(link => link.PlayerId == playerId);

    public IEnumerable<Link> LinksOf(long playerId) => _links.Where(link => link.PlayerId == playerId);

    public void Log(string text) => Options.Log(text);

    /// <summary>A text in the language of <see cref="ServerOptions.Language"/>.</summary>
    public string Text(int id)
    {
        var language = Options.Language();
        if (!_texts.TryGetValue(language, out var tables))
            _texts.Add(language, tables = new TableSet(Options.Content, language, Options.Hotfix));
        return tables.Get<LanguageSplitDefine>(id).SplitValue;
    }

    /// <summary>Takes a turn without a request, in a transaction of its own.</summary>
    public void Run(Action<Turn> rule)
    {
        var turn = new Turn(this);
        Saving.Commit(() =>
        {
            rule(turn);
            turn.Finish();
        });
        turn.Deliver();
    }

    /// <summary>Shows a text to everybody who plays, once, above whatever is open.</summary>
    public void Announce(int text)
    {
        var notice = new MsgGS2CLMagicLampNotice
        {
            Type = MagicLampType.KMagicLampTypeKingdom,
            Content = Any.Pack(new MagicLampAnnouncementContent { Content = Text(text), EndTime = (ulong)NowMilliseconds / 1000 }),
        };
        foreach (var link in Playing)
            link.Send(notice);
    }

    /// <summary>Moves the time on. The clients learn it first, so that nothing ends in what they think is the future.</summary>
    public void SkipTime(long seconds)
    {
        Time.Skip(seconds);
        Saving.TryCommit(Time.Store);
        foreach (var link in Playing)
            link.Send(new MsgGS2CLKeepLiveReply { ClientTime = link.ClientTime, ServerTime = NowMilliseconds });
        DueEvents.Drain(this);
    }

    public void Dispose()
    {
        Rows.Dispose();
        Database.Copy(Db, Options);
        Db.Dispose();
    }
}
