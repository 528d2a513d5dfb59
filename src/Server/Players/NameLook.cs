using System.Globalization;
using System.Text;

namespace Server;

/// <summary>
/// Keeps one player or alliance from looking like another. <see cref="string.Normalize()"/> does nothing in a program without the system's
/// language data, so what can be written in two ways is told by its place among the characters.
/// </summary>
internal static class NameLook
{
    private const int FullWidthA = 0xFF21, FullWidthZ = 0xFF5A, FullWidth = 0xFEE0;

    /// <summary>Letters of other alphabets, each followed by the one that looks the same.</summary>
    private const string Twins =
        "АAВBЕEЅSІIЈJКKМMНHОOРPСCТTУYХXаaеeоoрpсcуyхxѕsіiјjԁdԛqԝwһhӏl"
        + "ΑAΒBΕEΖZΗHΙIΚKΜMΝNΟOΡPΤTΥYΧXοoνvϲc"
        + "\u0649\u064A\u06CC\u064A\u06A9\u0643\u06C1\u0647\u06D5\u0647";

    /// <summary>Alphabets that share the looks of many letters. A name is written in one of them at most, beside any other script.</summary>
    private static readonly (int First, int Last)[][] s_alphabets =
    [
        [('A', 'Z'), ('a', 'z'), (0xAA, 0x2AF), (0x1D00, 0x1DBF), (0x1E00, 0x1EFF), (0x2C60, 0x2C7F), (0xA720, 0xA7FF), (0xAB30, 0xAB6F),
            (FullWidthA, FullWidthZ)],
        [(0x370, 0x3FF), (0x1F00, 0x1FFF)],
        [(0x400, 0x52F), (0x1C80, 0x1C8F), (0xA640, 0xA69F)],
        [(0x530, 0x58F)],
        [(0x13A0, 0x13FF), (0xAB70, 0xABBF)],
        [(0x2C80, 0x2CFF)],
        [(0xA4D0, 0xA4FF)],
    ];

    /// <summary>What draws nothing, and second ways to write what has a character of its own.</summary>
    private static readonly (int First, int Last)[] s_refused =
    [
        (0x34F, 0x34F), (0x653, 0x655), (0x1100, 0x11FF), (0x17B4, 0x17B5), (0x180B, 0x180F), (0x3099, 0x309A), (0x3164, 0x3164),
        (0xA960, 0xA97F), (0xD7B0, 0xD7FF), (0xF900, 0xFA0D), (0xFA2E, 0xFDFF), (0xFE00, 0xFE0F), (0xFE70, 0xFEFF), (0xFFA0, 0xFFA0),
        (0x16FE4, 0x16FE4), (0x1D400, 0x1D7FF), (0x2F800, 0x2FA1F), (0xE0100, 0xE01EF),
    ];

    private static readonly Dictionary<char, char> s_twins = Twins.Chunk(2).ToDictionary(pair => pair[0], pair => pair[1]);

    /// <summary>Whether a reader would take one for the other.</summary>
    public static bool AreAlike(string name, string other)
    {
        var (letters, others) = (Letters(name), Letters(other));
        return letters.Equals(others, StringComparison.OrdinalIgnoreCase)
            || Bars(letters).Equals(Bars(others), StringComparison.OrdinalIgnoreCase);

        // A capital i and a small L are the same stroke.
        static string Bars(string text) => text.Replace('I', '|').Replace('l', '|');
    }

    /// <summary>Whether all of it can be seen and was written in the one usual way.</summary>
    public static bool IsPlain(string name)
    {
        var (alphabet, mayHaveMark) = (-1, false);
        foreach (var rune in name.EnumerateRunes())
        {
            if (IsIn(s_refused, rune))
                return false;

            if (Rune.GetUnicodeCategory(rune) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark)
            {
                if (!mayHaveMark)
                    return false;
                continue;
            }

            var own = Rune.IsLetter(rune) ? Array.FindIndex(s_alphabets, ranges => IsIn(ranges, rune)) : -1;
            mayHaveMark = Rune.IsLetter(rune) && own < 0;
            if (own >= 0 && alphabet >= 0 && own != alphabet)
                return false;
            alphabet = Math.Max(alphabet, own);
        }

        return true;
    }

    private static string Letters(string name) => string.Concat(name.Select(static letter => letter switch
    {
        >= (char)FullWidthA and <= (char)FullWidthZ => (char)(letter - FullWidth),
        _ when char.IsDigit(letter) => (char)('0' + (int)char.GetNumericValue(letter)),
        _ => s_twins.GetValueOrDefault(letter, letter),
    }));

    private static bool IsIn((int First, int Last)[] ranges, Rune rune) =>
        Array.Exists(ranges, range => rune.Value >= range.First && rune.Value <= range.Last);
}
