using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Tables;

/// <summary>Why a JSON file cannot be read, for whoever has to mend it.</summary>
public readonly partial record struct JsonFault(int Line, string Problem)
{
    public static JsonFault Of(string text, JsonException fault)
    {
        var line = (int)(fault.LineNumber ?? 0);
        var message = Unknown().Replace(Place().Replace(fault.Message, ""), "$1 means nothing here");

        // The reader stops at what follows the gap, which is most often in the next line.
        return message.Contains("invalid after a value")
            ? new(LineBefore(text, line, (int)(fault.BytePositionInLine ?? 0)) + 1, "after this a comma or a closing bracket is missing")
            : new(line + 1, message);
    }

    /// <summary>The number of the line in which the text before a place ends.</summary>
    private static int LineBefore(string text, int line, int bytes)
    {
        var lines = text.Split('\n');
        var rest = Encoding.UTF8.GetString(Encoding.UTF8.GetBytes(lines[line]).AsSpan(0, bytes));
        while (line > 0 && string.IsNullOrWhiteSpace(rest))
            rest = lines[--line];
        return line;
    }

    [GeneratedRegex(@"^The JSON property ('[^']*') could not be mapped.*$", RegexOptions.Singleline)]
    private static partial Regex Unknown();

    [GeneratedRegex(@"( Path: .*?\|)? LineNumber: .*$", RegexOptions.Singleline)]
    private static partial Regex Place();
}
