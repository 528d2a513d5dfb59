using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Google.Protobuf;

namespace Server;

/// <summary>The login and game server, both on one loopback port. It runs on threads of its own until it is disposed.</summary>
public sealed class GameServer : IDisposable
{
    private const int MaxLinks = 64;

    private static readonly TimeSpan s_longestSilence = TimeSpan.FromSeconds(60);
    private static readonly TimeSpan s_farewell = TimeSpan.FromSeconds(1);

    private readonly TcpListener _listener;
    private readonly WebServer _web;
    private readonly Thread _accepting;
    private readonly WorldThread _thread;
    private readonly Dispatcher _dispatcher;
    private readonly List<Link> _links = [];
    private ServerOptions _options;
    private FolderLock? _folderLock;
    private volatile bool _disposed;

    /// <summary>Somebody steps the clock. What falls due then does so between two frames, and never within one, by chance.</summary>
    private volatile bool _isStepped;

    /// <summary>Returns as soon as the port is open; what connects while the world is still loading waits for it.</summary>
    /// <exception cref="IOException">One of its two ports is taken.</exception>
    public GameServer(ServerOptions options)
    {
        _options = options;

        // A longer queue would only make everybody wait behind a flood of connections.
        _listener = Listen(options.Port, MaxLinks);
        var endPoint = (IPEndPoint)_listener.LocalEndpoint;
        Port = endPoint.Port;
        Address = endPoint.ToString();
        _web = new WebServer(options, form => Run(turn => GiftCodes.Redeem(turn, form)));

        _thread = new WorldThread(TickUnlessStepped, options.Log);
        Faults = new ServerFaults(_thread, _links);
        _dispatcher = new Dispatcher(() => LoadWorld(endPoint), Faults, options.Log);
        Ready = OpenWorld();

        // Nobody waits in a world that tests or scripts play.
        if (options.Seed == null)
            _thread.Post(_dispatcher.Rehearse);
        _accepting = new Thread(Accept) { IsBackground = true, Name = "Server accept" };
        _accepting.Start();
    }

    /// <summary>Ends when the world is open; if it cannot be, with an <see cref="IOException"/> that names its file.</summary>
    public Task Ready { get; private set; }

    public int Port { get; }

    /// <summary>"host:port".</summary>
    public string Address { get; }

    /// <summary>"http://host:port" of the notices and hot fixes.</summary>
    public string Site => _web.Site;

    /// <summary>Makes the server misbehave, for tests.</summary>
    public ServerFaults Faults { get; }

    /// <summary>Closes the world and opens it with the files of a hot fix. What connects meanwhile waits for it, as at the start.</summary>
    public void Reopen(string? hotfix)
    {
        _thread.Post(() =>
        {
            _dispatcher.Dispose();
            _folderLock?.Dispose();
            _options = _options with { Hotfix = hotfix };
        });
        Ready = OpenWorld();
    }

    /// <summary>Moves the world's time on without a player's command, as if everybody had been away for so long.</summary>
    public void SkipTime(long seconds) => Run(turn =>
    {
        turn.OnCommitted(() => turn.World.SkipTime(seconds));
        return seconds;
    });

    /// <summary>The payment gateway's call. The player need not be connected.</summary>
    /// <param name="order">The store's number of the purchase.</param>
    /// <param name="playerId">Who gets the goods.</param>
    /// <param name="product">What has been bought.</param>
    /// <returns>False, with nothing granted, if the product cannot be had or the world cannot be changed at the moment.</returns>
    public bool Purchase(long order, long playerId, int product)
    {
        if (_disposed)
            return false;

        try
        {
            return Run(turn =>
            {
                Mall.Deliver(turn, order, playerId, product);
                return true;
            });
        }
        catch (Exception error)
        {
            _options.Log($"The purchase of {product} has failed: {(error as Refusal)?.Code.ToString() ?? error.ToString()}");
            return false;
        }
    }

    /// <summary>Whether the goods of a purchase have been granted; null while there is no world that could tell.</summary>
    public bool? HasDelivered(long order)
    {
        try
        {
            return _disposed ? null : Run(turn => turn.Find<DeliveredOrder>(order) != null);
        }
        catch (Exception error) when (Ready.IsFaulted || error is Refusal)
        {
            return null;
        }
    }

    /// <summary>Sends a notice to everybody who is in the game.</summary>
    public void Broadcast(IMessage notice) => _thread.Run(() =>
    {
        foreach (var link in _links.Where(link => link.Stage == Stage.InGame))
            link.Send(notice);
    });

    /// <summary>Tells everybody who has logged in why the session ends, and hangs up.</summary>
    public void Kick(KickoutReason reason) => _thread.Run(() =>
    {
        foreach (var link in _links.Where(link => link.Stage != Stage.Connected))
            link.Kick(reason);
    });

    /// <summary>
    /// Runs what has fallen due, and tells whether every frame between a client and the server has arrived and been served. From the first
    /// call on, the world goes on only by these and by requests.
    /// </summary>
    /// <param name="clientPort">The port of the client's end.</param>
    /// <param name="sent">The bytes that the client has queued on this connection.</param>
    /// <param name="received">The bytes that it has read.</param>
    public bool IsInStep(int clientPort, long sent, long received)
    {
        var isInStep = false;
        _isStepped = true;
        _thread.Run(() =>
        {
            Tick();
            isInStep = _links.Find(link => link.ClientPort == clientPort) is { IsClosed: false } link
                && (link.BytesServed, link.BytesQueued) == (sent, received);
        });
        return isInStep;
    }

    /// <inheritdoc cref="GmCommands.UsageOf"/>
    public static string UsageOf(string gmCommand) => GmCommands.UsageOf(gmCommand.Split(' ')[0]);

    /// <summary>Prepares a further player by the lines of a scenario, as the first login would, to see whether they are sound.</summary>
    /// <returns>The index of the line that is refused or fails, and of which the log tells more; -1 if none does.</returns>
    public int FindRefusal(IReadOnlyList<string> scenario) => Run(turn =>
    {
        var player = NewPlayer.Create(turn, turn.Tables.All<ChooseInfluenceDefine>()[0].id);
        Guide.End(turn, player);
        for (var line = 0; line < scenario.Count; line++)
        {
            try
            {
                GmCommands.Run(turn, player, scenario[line]);
            }
            catch (Refusal)
            {
                return line;
            }
            catch (Exception error)
            {
                _options.Log($"\"{scenario[line]}\" has failed: {Describe(error)}");
                return line;
            }
        }

        return -1;
    });

    /// <summary>What has gone wrong, and the rule in which it did: for those who write tables, and have no use for a whole trace.</summary>
    public static string Describe(Exception error)
    {
        var cause = error.GetBaseException();
        var rule = new StackTrace(cause, fNeedFileInfo: true).GetFrames()
            .FirstOrDefault(frame => frame.GetMethod()?.Module == typeof(GameServer).Module && frame.GetFileName() != null);
        return rule == null ? cause.Message : $"{cause.Message} ({Path.GetFileName(rule.GetFileName())}:{rule.GetFileLineNumber()})";
    }

    /// <summary>Takes a turn of the world and waits for it. What the rule throws reaches the caller.</summary>
    internal T Run<T>(Func<Turn, T> rule)
    {
        var result = new TaskCompletionSource<T>();
        _thread.Run(() =>
        {
            try
            {
                T value = default!;
                _dispatcher.Run(turn => value = rule(turn));
                result.SetResult(value);
            }
            catch (Exception error)
            {
                result.SetException(error);
            }
        });
        return result.Task.GetAwaiter().GetResult();
    }

    public void Dispose()
    {
        if (_disposed)
            return;

        _disposed = true;
        _web.Dispose();
        _listener.Dispose();
        _accepting.Join();
        _thread.Run(() =>
        {
            _links.ForEach(link => link.Close());
            _links.ForEach(link => link.Abort(after: s_farewell));
            _dispatcher.Dispose();
        });
        _thread.Dispose();
        _folderLock?.Dispose();
    }

    /// <exception cref="IOException">The port is taken.</exception>
    internal static TcpListener Listen(int port, int longestQueue)
    {
        var listener = new TcpListener(IPAddress.Loopback, port);
        try
        {
            listener.Start(longestQueue);
            return listener;
        }
        catch (SocketException error)
        {
            throw new IOException($"Port {port} cannot be used: {error.Message}", error);
        }
    }

    /// <summary>Two servers would finish the same works and move the same marches, so the first keeps the folder until it ends.</summary>
    private World LoadWorld(IPEndPoint address)
    {
        if (_options.Folder is { } folder)
            _folderLock = new FolderLock(folder);
        try
        {
            return new World(_options, address, _links);
        }
        catch
        {
            // Whoever is told to move a damaged world away must be able to.
            _folderLock?.Dispose();
            throw;
        }
    }

    private Task OpenWorld()
    {
        var ready = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        _thread.Post(() =>
        {
            try
            {
                _dispatcher.Prepare();
                ready.SetResult();
            }
            catch (Exception error)
            {
                // Whoever gives advice goes by what the file has said.
                var cause = error.GetBaseException();
                ready.SetException(new IOException($"The world in {_options.DatabasePath} cannot be opened: {cause.Message}", cause));
            }
        });
        return ready.Task;
    }

    private void Accept()
    {
        while (!_disposed)
        {
            try
            {
                var socket = _listener.AcceptSocket();
                _thread.Run(() => Admit(socket));
            }
            catch (Exception error) when (error is SocketException or InvalidOperationException)
            {
                // The listener has been closed, or a peer gave up before it was accepted.
                Thread.Sleep(_disposed ? 0 : 10);
            }
        }
    }

    private void Admit(Socket socket)
    {
        Sweep();
        var open = _links.FindAll(link => !link.IsClosed);
        if (open.Count >= MaxLinks && open.Where(link => link.Stage == Stage.Connected).MinBy(link => link.HasSpoken) is { } idler)
        {
            // The oldest that has not logged in takes the place of somebody who wants to play, above all if it has said nothing.
            idler.Abort();
        }
        else if (open.Count >= MaxLinks)
        {
            _options.Log($"A connection is refused: {MaxLinks} are open.");
            socket.Dispose();
            return;
        }

        // The link waits for each request before it reads the next, so one that floods holds up nobody but itself.
        _links.Add(new Link(socket, _options, Serve));
    }

    private void Serve(Link link, int id, byte[] body)
    {
        var key = SentKey.Read(id, body, SaltOf);
        _thread.Run(() =>
        {
            link.Key = key ?? link.Key;
            _dispatcher.Serve(link, id, body);
        });
    }

    private byte[]? SaltOf(long account)
    {
        byte[]? salt = null;
        _thread.Run(() => salt = _dispatcher.SaltOf(account));
        return salt;
    }

    private void TickUnlessStepped()
    {
        if (!_isStepped)
            Tick();
    }

    private void Tick()
    {
        Sweep();

        // The thread ticks before the constructor has ended.
        _dispatcher?.Tick();
    }

    private void Sweep()
    {
        foreach (var link in _links)
        {
            if (link.Silence > s_longestSilence)
                link.Abort();
        }

        _links.RemoveAll(link => link.HasEnded);
    }
}
