namespace Client;

/// <summary>Makes network clients, and lets each deliver what it has received once a frame.</summary>
public interface INetServcice : IModule
{
    /// <summary>Of every connection that is open.</summary>
    IEnumerable<LinkTraffic> Traffic { get; }

    INetClient CreateClient(
        Action<NetEvent, int>? connectEvent, Action<byte[], int>? reciveEvent, ProtocolResolverDelegate protocolResolver);
}

public static partial class CoreUtils
{
    private static INetServcice? s_netService;

    public static INetServcice netService
    {
        get => Service(ref s_netService)!;
        set => s_netService = value;
    }

    /// <summary>
    /// Whether a server on this machine, asked with the client's port and its bytes sent and received, agrees with every link.
    /// </summary>
    public static bool IsInStepWith(int serverPort, Func<int, long, long, bool> agrees) =>
        s_netService?.Traffic.All(link => link.ServerPort != serverPort || agrees(link.ClientPort, link.Sent, link.Received)) != false;
}
