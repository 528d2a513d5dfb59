using System.Net;

namespace Client;

public enum NetEvent
{
    /// <summary>A connect or a reconnect has succeeded.</summary>
    ConnectComplete,

    /// <summary>The link was lost. A disconnect that was asked for raises nothing.</summary>
    DisconnectedComplete,
    ConnectFail,
    ReconnectFail,
}

/// <summary>One logical connection, which outlives its sockets. Main thread only.</summary>
public interface INetClient
{
    /// <summary>The frames that have arrived and are not delivered yet.</summary>
    int Backlog { get; }

    /// <inheritdoc cref="TCPConnector.ServerAddress"/>
    IPAddress? ServerAddress { get; }

    /// <summary>Replaces the current connection, if there is one.</summary>
    void Connect(string host, int port);

    void Disconnect();

    /// <summary>Connects again to the host and port of the last <see cref="Connect"/>.</summary>
    void Reconnect();

    /// <summary>Takes over one frame in an array of the shared pool. Without a connection it is dropped.</summary>
    void Send(byte[] packet, int length);
}
