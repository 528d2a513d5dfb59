using Google.Protobuf;

namespace Client;

/// <summary>What a record holds. The numbers stand in the files.</summary>
public enum RecordKind : byte
{
    Sent = 1,
    Received = 2,
    View = 3,
}

/// <summary>A recorded message and its id.</summary>
public sealed record MsgContent(int msgId, IMessage msg);

/// <summary>One record of a session.</summary>
/// <param name="time">A Windows file time: 100 ns since 1601.</param>
/// <param name="mode">What it holds.</param>
/// <param name="view">The middle of the view and its zoom.</param>
/// <param name="message">Null for a view.</param>
public sealed record RecordCmd(long time, RecordKind mode, Vector3 view, MsgContent? message);
