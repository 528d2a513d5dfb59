/*
 * Checks the text of a line before its escapes are replaced, and throws at the given place on the
 * first mistake. Brackets of placeholders come first, then the tags from left to right against a
 * stack of open names, so tags must close in reverse order. The patterns at the end decide what
 * counts as a placeholder, tag or colour.
 */
using System.Text.RegularExpressions;

namespace Content;

/// <summary>The placeholders and tags of a text, which the game would show as they are if they were badly written.</summary>
internal static partial class TextMarkup
{
    /// <summary>It stands for itself and holds no text.</summary>
    private const string Blank = "quad";

    public static void Verify(SourcePlace place, string text)
    {
        // One pass removes the well-formed placeholders, so nested ones fail too: {a{b}} leaves
        // {a}.
        if (Placeholder().Replace(text, "").AsSpan().IndexOfAny('{', '}') >= 0)
            throw place.Error("a bracket of a placeholder is missing: write it like {0}");

        var open = new Stack<string>();
        foreach (Match tag in Tag().Matches(text))
        {
            var name = tag.Groups["name"].Value;
            if (!tag.Groups["end"].Success)
                throw place.Error($"the tag {tag.Value} has no closing bracket");
            if (name == Blank)
                continue;
            if (!tag.Groups["isClosing"].Success)
                open.Push(name);
            else if (!open.TryPop(out var opened) || opened != name)
                throw place.Error($"{tag.Value} closes no <{name}>");
            if (name == "color" && !tag.Groups["isClosing"].Success && !Colour().IsMatch(tag.Groups["value"].Value))
                throw place.Error($"{tag.Value} names no colour: write it like <color=#ffd08a>");
        }

        if (open.TryPeek(out var left))
            throw place.Error($"<{left}> is not closed: </{left}> is missing");
    }

    [GeneratedRegex(@"\{[^{}]*\}")]
    private static partial Regex Placeholder();

    /// <summary>
    /// The end is optional so that a tag cut short still matches and can be reported.
    /// </summary>
    [GeneratedRegex("<(?<isClosing>/)?(?<name>[A-Za-z]+)(?:=(?<value>[^<>]*))?[^<>]*(?<end>>)?")]
    private static partial Regex Tag();

    [GeneratedRegex(@"^(?:#(?:[0-9a-fA-F]{6}|[0-9a-fA-F]{8})|\{[^{}]*\})$")]
    private static partial Regex Colour();
}
