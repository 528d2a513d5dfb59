namespace Client;

/// <summary>Makes network clients, and lets each deliver what it has received once a frame.</summary>
public interface INetServcice : IModule
{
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
}
