namespace Client;

/// <summary>What an open connection has moved so far, in bytes. A server that has moved as much owes the client nothing.</summary>
public readonly record struct LinkTraffic(int ServerPort, int ClientPort, long Sent, long Received);
