namespace Client;

public enum ConnectState
{
    None,
    Connecting,
    Connected,
    Disconnected,
}

/// <summary>One connection, used once. Its events are raised on the main thread, inside <see cref="Tick"/>.</summary>
public interface INetConnector
{
    event Action? OnConnected;

    /// <summary>The link was lost and all that came before has been delivered. <see cref="Close"/> does not raise it.</summary>
    event Action? OnDisconnected;

    /// <summary>A frame and its length. The array goes back to the pool afterwards, so handlers must not keep it.</summary>
    event Action<byte[], int>? OnReceived;

    ConnectState State { get; }

    void Connect(string ipOrName, int port);

    /// <summary>Ends the link and drops what has not been sent or delivered.</summary>
    void Close();

    /// <summary>Takes over an array of the shared pool and queues it. Without a link it does neither.</summary>
    void Send(byte[]? data, int size);

    void Tick();
}
