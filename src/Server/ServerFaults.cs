using Google.Protobuf;

namespace Server;

/// <summary>The ways in which a test can make the server fail. Each call has taken effect when it returns.</summary>
public sealed class ServerFaults
{
    private readonly WorldThread _thread;
    private readonly List<Link> _links;
    private readonly List<(Type Request, Fault Fault)> _planned = [];

    internal ServerFaults(WorldThread thread, List<Link> links)
    {
        _thread = thread;
        _links = links;
    }

    /// <summary>Closes every connection without a word.</summary>
    public void DropLinks() => _thread.Run(() => _links.ForEach(link => link.Abort()));

    /// <summary>The connections that are open now stay open, but nothing on them is answered any more. New ones work.</summary>
    public void MuteLinks() => _thread.Run(() => _links.ForEach(link => link.IsMuted = true));

    /// <summary>The next request of this class gets an empty reply with this code, and changes nothing. Calls add up.</summary>
    public void RefuseNext<TRequest>(int errorCode) where TRequest : IMessage => RefuseNext(typeof(TRequest), errorCode);

    /// <inheritdoc cref="RefuseNext{TRequest}"/>
    public void RefuseNext(Type request, int errorCode) =>
        _thread.Run(() => _planned.Add((request, new Fault(FaultKind.Refuse, errorCode))));

    /// <summary>The next request of this class is neither carried out nor answered.</summary>
    public void IgnoreNext<TRequest>() where TRequest : IMessage => Plan<TRequest>(new Fault(FaultKind.Ignore));

    /// <summary>The connection closes when the next request of this class comes, before it is carried out.</summary>
    public void DropOnNext<TRequest>() where TRequest : IMessage => Plan<TRequest>(new Fault(FaultKind.Drop));

    /// <summary>The connection closes when the next request of this class comes. It is carried out all the same.</summary>
    public void LoseReply(Type request) => _thread.Run(() => _planned.Add((request, new Fault(FaultKind.LoseReply))));

    internal Fault? Take(Type request)
    {
        var index = _planned.FindIndex(plan => plan.Request == request);
        if (index < 0)
            return null;

        var fault = _planned[index].Fault;
        _planned.RemoveAt(index);
        return fault;
    }

    private void Plan<TRequest>(Fault fault) => _thread.Run(() => _planned.Add((typeof(TRequest), fault)));
}

internal enum FaultKind
{
    Refuse,
    Ignore,
    Drop,
    LoseReply,
}

internal sealed record Fault(FaultKind Kind, int ErrorCode = 0);
