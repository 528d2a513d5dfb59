using Google.Protobuf;
using Protocol;

namespace Server;

/// <summary>Takes a frame to its handler, in one transaction, and answers it whatever happens. World thread only.</summary>
internal sealed class Dispatcher(Func<World> openWorld, ServerFaults faults, Action<string> log) : IDisposable
{
    private World? _world;

    // A world that cannot be opened is tried again by each request, which then fails with a code that the player sees.
    private World World => _world ??= openWorld();

    /// <summary>Does now what the first request would otherwise wait for.</summary>
    public void Prepare()
    {
        _ = World.Tables.Config;
        _ = Handler.ById;
        Tick();
    }

    public void Rehearse()
    {
        if (_world != null)
            Rehearsal.Run(_world);
    }

    /// <summary>Runs what has fallen due, if the world is open.</summary>
    public void Tick()
    {
        if (_world == null)
            return;

        DueEvents.Drain(_world);
        _world.Saving.TryAgain();
    }

    public void Serve(Link link, int id, byte[] body)
    {
        if (link.IsClosed || link.IsMuted)
            return;

        if (!Handler.ById.TryGetValue(id, out var handler) || link.Stage < handler.Stage)
        {
            log($"Message {id} is not accepted and is dropped.");

            // What speaks another language is no client: a web page can have the browser send anything to any port.
            if (link.Stage == Stage.Connected && MessageCatalog.Find(id) == null)
                link.Abort();
            return;
        }

        var fault = faults.Take(handler.Request.Type);
        if (fault?.Kind is FaultKind.Drop or FaultKind.LoseReply)
            link.Abort();
        if (fault?.Kind == FaultKind.Refuse)
            Refuse(link, handler.NewReply(), (ErrorCode)fault.ErrorCode);
        else if (fault?.Kind is null or FaultKind.LoseReply)
            CarryOut(link, handler, body);
    }

    public void Run(Action<Turn> rule)
    {
        DueEvents.Drain(World);
        World.Run(rule);
    }

    /// <summary>Null for an unknown account.</summary>
    public byte[]? SaltOf(long account) => _world?.Db.Find<Account>(account)?.Salt;

    public void Dispose()
    {
        _world?.Dispose();
        _world = null;
    }

    private static void Refuse(Link link, IMessage? reply, ErrorCode code)
    {
        if (reply == null)
            return;

        // A few replies have no code.
        if (reply is IReply refusal)
            refusal.ErrorCode = (int)code;
        link.Send(reply);
    }

    private void CarryOut(Link link, Handler handler, byte[] body)
    {
        var reply = handler.NewReply();
        Turn turn;
        try
        {
            var request = handler.Request.Parse(body, isStrict: true) ?? throw new Refusal(ErrorCode.KEcgeneralInvalidMessage);
            DueEvents.Drain(World);
            turn = new Turn(World, link);
            World.Saving.Commit(() =>
            {
                handler.Run(turn, request, reply);
                turn.Finish();
            });
        }
        catch (Refusal refusal)
        {
            Refuse(link, reply, refusal.Code);
            return;
        }
        catch (Exception error)
        {
            log($"{handler.Request.Name} has failed: {error}");
            Refuse(link, reply, ErrorCode.KEcgeneralServiceNotReady);
            return;
        }

        turn.Deliver(reply);
    }
}
