using Google.Protobuf;

namespace Protocol;

/// <summary>The client's view of the message ids: what it receives, what it sends, and which request a reply answers.</summary>
public sealed class ProtobufFactory
{
    private readonly Dictionary<int, MessageData> _messageIdToCreator = [];
    private readonly Dictionary<Type, int> _messageTypeToId = [];
    private readonly Dictionary<int, int> _messageReplyToRequestId = [];
    private readonly Lock _filling = new();
    private volatile bool _inited;

    private ProtobufFactory()
    {
    }

    public static ProtobufFactory Instance { get; } = new();

    /// <summary>
    /// Fills the tables on a worker; nobody has to wait for it. The messages' descriptors, which take half a second and some megabytes,
    /// are left to whoever asks for a message's text.
    /// </summary>
    public static Task WarmUp() => Task.Run(Instance.Initialize);

    /// <summary>Fills the tables, once. A look-up does so itself if nobody has; any thread may call either.</summary>
    public void Initialize()
    {
        if (_inited)
            return;

        lock (_filling)
        {
            if (_inited)
                return;

            InitCreator();
            InitType();
            _inited = true;
        }
    }

    /// <summary>The entry of an id that the client receives, else null.</summary>
    public MessageData? GetMessageData(int id)
    {
        Initialize();
        return _messageIdToCreator.TryGetValue(id, out var data) ? data : null;
    }

    /// <summary>The id of a class that the client may send, else 0.</summary>
    public int GetMessageTypeId(Type type)
    {
        Initialize();
        return _messageTypeToId.GetValueOrDefault(type);
    }

    /// <summary>The id against which a reply is timed, else 0: the id just below, though for a few that is not their request.</summary>
    public int GetMessageRequestId(int replyId)
    {
        Initialize();
        return _messageReplyToRequestId.GetValueOrDefault(replyId);
    }

    /// <summary>The message that the client has received; null, and a line in the log, for an unknown id or an unreadable body.</summary>
    public IMessage? Parse(int id, ReadOnlySpan<byte> body)
    {
        if (GetMessageData(id) is { } data)
            return data.Parse(body);

        ProtocolLog.Error($"can not parse msgType:{id}");
        return null;
    }

    private void InitCreator()
    {
        foreach (var data in MessageCatalog.All)
        {
            if (MessageRules.IsReceivable(data.Name))
                AddMessageData(data);
        }
    }

    private void InitType()
    {
        foreach (var data in MessageCatalog.All)
        {
            if (MessageRules.IsSendable(data.Name))
                _messageTypeToId.Add(data.Type, data.Id);
        }
    }

    private void AddMessageData(MessageData data)
    {
        _messageIdToCreator.Add(data.Id, data);
        if (MessageRules.IsReply(data.Name) && MessageCatalog.IsDeclared(data.Id - 1))
            _messageReplyToRequestId.Add(data.Id, data.Id - 1);
    }
}
