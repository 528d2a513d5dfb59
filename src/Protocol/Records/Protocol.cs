using Protocol;

namespace SprotoType;

/// <summary>Pairs the tag of each protocol of the record schema with its request and response. The rows are generated.</summary>
public sealed partial class Protocol
{
    private readonly Dictionary<int, (Type Request, Type? Response)> _byTag = [];

    private Protocol() => AddAll();

    public static Protocol Instance { get; } = new();

    public IReadOnlyCollection<int> Tags => _byTag.Keys;

    public Type? RequestType(int tag) => _byTag.GetValueOrDefault(tag).Request;

    public Type? ResponseType(int tag) => _byTag.GetValueOrDefault(tag).Response;

    public bool HasResponse(int tag) => ResponseType(tag) is not null;

    /// <summary>The request in the unpacked bytes; null, and a line in the log, for an unknown tag.</summary>
    public SprotoRecord? DecodeRequest(int tag, ReadOnlySpan<byte> bytes) => Decode(RequestType(tag), "request", tag, bytes);

    /// <summary>The response in the unpacked bytes; null, and a line in the log, if the tag has none.</summary>
    public SprotoRecord? DecodeResponse(int tag, ReadOnlySpan<byte> bytes) => Decode(ResponseType(tag), "response", tag, bytes);

    private partial void AddAll();

    private void Add(int tag, Type request, Type? response) => _byTag.Add(tag, (request, response));

    private static SprotoRecord? Decode(Type? type, string side, int tag, ReadOnlySpan<byte> bytes)
    {
        if (type is null)
        {
            ProtocolLog.Error($"no {side} record has the protocol tag {tag}");
            return null;
        }

        var record = (SprotoRecord)Activator.CreateInstance(type)!;
        record.Decode(bytes);
        return record;
    }
}
