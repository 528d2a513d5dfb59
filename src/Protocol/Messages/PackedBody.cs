using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;

namespace Protocol;

/// <summary>Reads a message that travels as bytes inside another: an entity component, an alarm, the body of a mail.</summary>
public static class PackedBody
{
    /// <summary>The message in the bytes; null, and a line in the log, if they are none.</summary>
    public static T? Read<T>(this ByteString bytes) where T : class, IMessage<T>, new()
    {
        try
        {
            var message = new T();
            message.MergeFrom(bytes.Span);
            return message;
        }
        catch (InvalidProtocolBufferException error)
        {
            ProtocolLog.Error($"can not parse {typeof(T).Name} of {bytes.Length} bytes: {error.Message}");
            return null;
        }
    }

    /// <summary>The same for an <see cref="Any"/>, null if absent. The carrier says what it holds, so the type URL is ignored.</summary>
    public static T? Read<T>(this Any? body) where T : class, IMessage<T>, new() => body?.Value.Read<T>();
}
