using System.Text;
using System.Text.RegularExpressions;

namespace Client;

/// <summary>
/// What an alliance may be called: its name counts in UTF-8 bytes, its tag in characters. No signs but dashes: the server takes no others,
/// as names travel inside markup.
/// </summary>
internal static partial class AllianceNameRules
{
    private const int BannedText = 300128, TagSignsText = 730041, TagLengthText = 730039, NameSignsText = 730221, NameLengthText = 730042;

    /// <summary>How much longer the tag can become, and what is wrong with it.</summary>
    public static (int Left, string? Error) CheckTag(string tag)
    {
        var (min, max) = (Data.Config.allianceAbbreviationMin, Data.Config.allianceAbbreviationMax);
        var error = tag.Length < min || tag.Length > max ? Text(TagLengthText, min, max) : null;
        if (NotInTags().IsMatch(tag) && tag.Length <= max)
            error = Text(TagSignsText, min, max);
        return (max - tag.Length, error ?? (BannedWord.ChackHasBannedWord(tag) ? Text(BannedText) : null));
    }

    /// <inheritdoc cref="CheckTag"/>
    public static (int Left, string? Error) CheckName(string name)
    {
        var (min, max) = (Data.Config.allianceNameMin, Data.Config.allianceNameMax);
        var length = Encoding.UTF8.GetByteCount(name);
        var error = NotInNames().IsMatch(name) ? Text(NameSignsText, min, max)
            : length < min || length > max ? Text(NameLengthText, min, max)
            : BannedWord.ChackHasBannedWord(name) ? Text(BannedText)
            : null;
        return (max - length, error);
    }

    [GeneratedRegex(@"[^a-zA-Z0-9_\-]")]
    private static partial Regex NotInTags();

    [GeneratedRegex(@"[^\w\-]")]
    private static partial Regex NotInNames();
}
