using System.Net;
using SQLite;

namespace Server;

/// <summary>What every turn works on: the database, the tables, the time and who is connected. World thread only.</summary>
internal sealed class World : IDisposable
{
    private readonly IReadOnlyList<Link> _links;
    private readonly Dictionary<SystemLanguage, TableSet> _texts = [];
    private long _timeOffset;
    private long _lastLook;

    public World(ServerOptions options, IPEndPoint address, IReadOnlyList<Link> links)
    {
        (Options, Address, _links) = (options, address, links);
        Tables = new TableSet(options.Content);
        Names = new PlayerNames(options.Content);
        Db = Database.Open(options);
        Rows = new RowFinder(Db);
        _timeOffset = Kingdom.Of(Db).TimeOffset;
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

    /// <summary>World time: the shared clock plus the stored offset.</summary>
    public long NowMilliseconds => Options.Clock.GetUtcNow().ToUnixTimeMilliseconds() + (_timeOffset * 1000);

    /// <summary>When the computer has last woken up, or the server was started.</summary>
    public long AwakeSince { get; private set; }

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
            _texts.Add(language, tables = new TableSet(Options.Content, language));
        return tables.Get<LanguageSplitDefine>(id).SplitValue;
    }

    /// <summary>Takes a turn without a request, in a transaction of its own.</summary>
    public void Run(Action<Turn> rule)
    {
        var turn = new Turn(this);
        Db.RunInTransaction(() =>
        {
            rule(turn);
            turn.Save();
        });
        turn.Deliver();
    }

    /// <summary>The present second. It is asked ten times a second, so after a long pause the computer must have slept.</summary>
    public long LookAtClock()
    {
        const long LongestPause = 60;
        var now = NowMilliseconds / 1000;
        if (now - _lastLook > LongestPause)
            AwakeSince = now;
        return _lastLook = now;
    }

    /// <summary>Takes over a new offset. The clients learn the time first, so that nothing ends in what they think is the future.</summary>
    public void MoveTime(long offset)
    {
        _lastLook += offset - _timeOffset;
        _timeOffset = offset;
        foreach (var link in Playing)
            link.Send(new MsgGS2CLKeepLiveReply { ClientTime = link.ClientTime, ServerTime = NowMilliseconds });
        DueEvents.Drain(this);
    }

    public void Dispose()
    {
        Rows.Dispose();
        Db.Dispose();
    }
}
