namespace Client;

/// <summary>The network module: ticks its clients in the order in which they were made.</summary>
public sealed class NetService : Module, INetServcice
{
    private readonly List<NetClient> m_netClients = [];

    public IEnumerable<LinkTraffic> Traffic => m_netClients.Select(client => client.Traffic).OfType<LinkTraffic>();

    public INetClient CreateClient(
        Action<NetEvent, int>? connectEvent, Action<byte[], int>? reciveEvent, ProtocolResolverDelegate protocolResolver)
    {
        var client = new NetClient(connectEvent, reciveEvent, protocolResolver);
        m_netClients.Add(client);
        return client;
    }

    public override void Update()
    {
        // By index: a handler may make a client.
        for (var i = 0; i < m_netClients.Count; i++)
            m_netClients[i].Update();
    }

    /// <summary>A restart keeps the process, so sockets and their threads must not wait for its end.</summary>
    public override void Shut()
    {
        base.Shut();
        foreach (var client in m_netClients)
            client.Disconnect();
    }
}
