using System.Text;
using System.Text.Json;
using Tables;

namespace Content;

/// <summary>Reads what people write. A text in another encoding would build, and show marks in place of letters.</summary>
public static class SourceFile
{
    private static readonly UTF8Encoding s_strict = new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);

    private static readonly JsonDocumentOptions s_json = new() { CommentHandling = JsonCommentHandling.Skip };

    /// <exception cref="ContentException">The file is empty, or not UTF-8.</exception>
    public static string ReadText(string file)
    {
        var bytes = File.ReadAllBytes(file);
        try
        {
            var text = s_strict.GetString(bytes).TrimStart('\uFEFF');
            return string.IsNullOrWhiteSpace(text) ? throw new ContentException(file, 1, "the file is empty: write it, or delete it") : text;
        }
        catch (DecoderFallbackException fault)
        {
            throw new ContentException(file, 1 + bytes.AsSpan(0, fault.Index).Count((byte)'\n'), "the letters are not UTF-8: save the file in that encoding");
        }
    }

    /// <summary>Reads a JSON file once, because the game would meet its faults only when it is played.</summary>
    /// <param name="file">The file.</param>
    /// <param name="parse">What else must succeed, with a <see cref="JsonException"/> if it does not.</param>
    public static void VerifyJson(string file, Action<string>? parse = null)
    {
        var text = ReadText(file);
        try
        {
            (parse ?? (json => JsonDocument.Parse(json, s_json).Dispose()))(text);
        }
        catch (JsonException fault)
        {
            var (line, problem) = JsonFault.Of(text, fault);
            throw new ContentException(file, line, problem);
        }
    }

    public static string[] ReadLines(string file) => ReadText(file).ReplaceLineEndings("\n").Split('\n');
}
