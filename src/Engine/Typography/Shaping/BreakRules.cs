namespace Engine.Typography;

/// <summary>
/// Where a line may break: after spaces, after hyphens that a longer word follows, and between ideographs unless that would strand
/// punctuation.
/// </summary>
internal static class BreakRules
{
    /// <summary>The em quad keeps a place for a picture, so it wraps like an ideograph and is never dropped like a space.</summary>
    public const char EmQuad = '\u2001';

    public const char NoBreakSpace = '\u00A0';

    /// <summary>The "up" of a "speed-up" stays with its word.</summary>
    private const int ShortestPart = 4;

    private const string NeverFirst =
        "!%),.:;?]}’”…‥、。〉》」』】〕〗々〜・ー！％），．：；？］｝～ぁぃぅぇぉっゃゅょゎゝゞァィゥェォッャュョヮヵヶヽヾ\u00A0\u2060";

    private const string NeverLast = "$([{£¥‘“〈《「『【〔〖＄（［｛￥\u00A0\u2060";

    public static void Mark(Span<ShapedUnit> units)
    {
        for (var i = 1; i < units.Length; i++)
        {
            var beforeLast = i > 1 ? units[i - 2].Character : ' ';
            units[i].BreakBefore = units[i].Part == 0 && Allows(beforeLast, units[i - 1].Character, units[i].Character)
                && (!IsHyphen(units[i - 1].Character) || BeginsPart(units[i..]));
        }
    }

    /// <summary>Spaces at which a line breaks hang over its end and take no room.</summary>
    public static bool IsSpace(char character) => character is ' ' or '\t' or '\u3000' or '\u200B' or '\r';

    private static bool Allows(char beforeLast, char last, char next)
    {
        if (IsSpace(next) || next == '\n')
            return false;
        if (IsSpace(last))
            return next is not ('!' or '?' or ':' or ';');
        if (IsHyphen(last))
            return char.IsLetter(beforeLast) && char.IsLetter(next);
        return (StandsAlone(last) || StandsAlone(next)) && !NeverFirst.Contains(next) && !NeverLast.Contains(last);
    }

    private static bool IsHyphen(char character) => character is '-' or '\u2010' or '\u2013' or '\u2014';

    private static bool BeginsPart(ReadOnlySpan<ShapedUnit> rest)
    {
        var letters = 0;
        while (letters < rest.Length && char.IsLetter(rest[letters].Character))
            letters++;
        return letters >= ShortestPart;
    }

    // Hangul is left out: Korean is written with spaces and reads best when its words stay whole.
    private static bool StandsAlone(char character) =>
        character is (>= '\u2E80' and <= '\u312F') or (>= '\u3190' and <= '\u9FFF') or (>= '\uF900' and <= '\uFAFF')
            or (>= '\uFF00' and <= '\uFFEF') or EmQuad or RichText.ObjectMark
        || char.IsSurrogate(character);
}
