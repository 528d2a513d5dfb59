using Google.Protobuf;

namespace Protocol;

/// <summary>Makes a new, empty message of one class.</summary>
public delegate IMessage MessageCreator();

/// <summary>A message class that has an id.</summary>
public sealed class MessageData
{
    private MessageParser? _parser;

    internal MessageData(int id, string name, Type type)
    {
        Id = id;
        Name = name;
        Type = type;
        Creator = () => (IMessage)Activator.CreateInstance(type)!;
    }

    public int Id { get; }

    /// <summary>The class name, which is also the name of the notification that publishes the message.</summary>
    public string Name { get; }

    public Type Type { get; }

    public MessageCreator Creator { get; }

    /// <summary>The message in a frame's body; null, and a line in the log, if the body is none. The message keeps no part of it.</summary>
    /// <param name="body">What follows the frame's header.</param>
    /// <param name="isStrict">Leaves out what the schema does not know. Otherwise the message carries it on.</param>
    public IMessage? Parse(ReadOnlySpan<byte> body, bool isStrict = false)
    {
        // Fetching a parser runs its class's static constructor: a session meets too few of them to pay for all at the start.
        _parser ??= (MessageParser)Type.GetProperty("Parser")!.GetValue(null)!;
        try
        {
            return (isStrict ? _parser.WithDiscardUnknownFields(true) : _parser).ParseFrom(body);
        }
        catch (InvalidProtocolBufferException)
        {
            ProtocolLog.Error($"can not parse msgType:{Id} msgLen:{body.Length}");
            return null;
        }
    }
}
