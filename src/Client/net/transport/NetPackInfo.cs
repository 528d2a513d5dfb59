namespace Client;

/// <summary>Cuts the first frame off the received bytes; null while it is incomplete. Runs on the receive thread.</summary>
public delegate NetPackInfo? ProtocolResolverDelegate(ArraySegment<byte> received);

/// <summary>One received frame.</summary>
/// <param name="packet_size">The bytes that it takes in the stream. 0 says that the stream cannot be cut, which ends the link.</param>
/// <param name="msg_size">How much of the content is valid.</param>
/// <param name="packet_content">Rented from the shared pool; the connector gives it back.</param>
public readonly record struct NetPackInfo(int packet_size, int msg_size, byte[] packet_content);

/// <summary>One frame that waits to be sent, in an array of the shared pool.</summary>
public readonly record struct Packet(byte[] Data, int Size);
