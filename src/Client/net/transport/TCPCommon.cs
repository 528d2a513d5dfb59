namespace Client;

/// <summary>The sizes, limits and failure codes of a TCP connection.</summary>
public static class TCPCommon
{
    public const int RECV_BUFFERQUEUE_POWER = 18;
    public const int RECV_BUFFER_SIZE = 65536;

    /// <summary>The frames handed to the main thread in one of its frames, while the game runs at full rate.</summary>
    public const int PACKET_PROCESS_PERFRAME = 100;

    /// <summary>Milliseconds, for each address of the host.</summary>
    public const int CONNECT_TIMEOUT = 10000;

    /// <summary>The host name gave no address.</summary>
    public const int ErrorDNS = 101;

    /// <summary>None of the host's addresses could be connected.</summary>
    public const int ErrorConnectTimeout = 199;

    /// <summary>While this many frames wait for the main thread nothing is read, so a flood backs up at its sender.</summary>
    public const int MaxQueuedFrames = 16384;

    /// <summary>As <see cref="MaxQueuedFrames"/>, for long frames.</summary>
    public const int MaxQueuedBytes = 8 << 20;
}
