/*
 * Owns the parsed JSON that the values read from. The ways to parse all run through Read, which
 * wraps bad JSON and unreadable files in one kind of error. Values keep a reference to their
 * document and call CheckDisposed before reading, so disposing it ends them all together.
 */
using System.Text;
using System.Text.Json;

namespace rapidjson;

/// <summary>A parsed, read-only JSON text. Its values can be used until it is disposed.</summary>
public sealed class Document : IDisposable
{
    private JsonDocument? _parsed;

    private Document(JsonDocument parsed)
    {
        _parsed = parsed;
        Root = new JsonValue(this, parsed.RootElement);
    }

    public JsonValue Root { get; }

    /// <summary>Parses UTF-8 bytes, which the caller may reuse afterwards.</summary>
    public static Document Parse(byte[] bytes) => Read(() => JsonDocument.Parse(new MemoryStream(bytes, writable: false)));

    public static Document Parse(string text) => Read(() => JsonDocument.Parse(Encoding.UTF8.GetBytes(text)));

    public static Document ParseFromFile(string filepath) => Read(() =>
    {
        // The parser reads the stream to its end, so the file can be closed before the document is
        // used.
        using var file = File.OpenRead(filepath);
        return JsonDocument.Parse(file);
    });

    public void CheckDisposed()
    {
        if (_parsed == null)
            throw new AlreadyDisposedDocumentError();
    }

    public void Dispose()
    {
        _parsed?.Dispose();
        // Null marks the document as disposed, and makes a second call harmless.
        _parsed = null;
    }

    /// <summary>
    /// Takes a delegate so that opening the file and parsing both happen inside the try.
    /// </summary>
    private static Document Read(Func<JsonDocument> parse)
    {
        try
        {
            return new Document(parse());
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            throw new DocumentParseError(error);
        }
    }
}
