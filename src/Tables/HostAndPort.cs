/*
 * Checks a server address while the settings are read, so that a malformed one fails there as a
 * JSON error; an empty text passes unchecked.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Tables;

/// <summary>The address of a server as people write it, "host:port". An empty text names none.</summary>
public sealed class HostAndPort : JsonConverter<string>
{
    /// <summary>
    /// The last colon splits: "localhost:80" gives a host and port 80. ":80" fails for want of a
    /// host, "localhost:0" and "localhost:65536" for their ports.
    /// </summary>
    public static bool IsAddress(string text) =>
        text.LastIndexOf(':') is > 0 and var colon
        && Uri.CheckHostName(text[..colon]) != UriHostNameType.Unknown
        && ushort.TryParse(text.AsSpan(colon + 1), out var port) && port > 0;

    public override string Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        var text = reader.GetString() ?? "";
        return text.Length == 0 || IsAddress(text) ? text : throw new JsonException($"\"{text}\" is no HOST:PORT.");
    }

    public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options) => writer.WriteStringValue(value);
}
