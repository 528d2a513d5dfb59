namespace Client;

/// <summary>Makes network clients, and lets each deliver what it has received once a frame.</summary>
public interface INetServcice : IModule
{
    /// <summary>Of every connection that is open.</summary>
    IEnumerable<LinkTraffic> Traffic { get; }

    INetClient CreateClient(
        Action<NetEvent, int>? connectEvent, Action<byte[], int>? reciveEvent, ProtocolResolverDelegate protocolResolver);
}
