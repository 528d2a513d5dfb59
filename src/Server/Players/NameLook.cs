using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Server;

/// <summary>
/// Keeps one player or alliance from looking like another. <see cref="string.Normalize()"/> does nothing in a program without the system's
/// language data, so what can be written in two ways is told by its place among the characters.
/// </summary>
internal static partial class NameLook
{
    private const int FullWidthA = 0xFF21, FullWidthZ = 0xFF5A, FullWidth = 0xFEE0;

    /// <summary>Letters of other alphabets, each followed by the one that looks the same.</summary>
    private const string Twins =
        "АAВBЕEЅSІIЈJКKМMНHОOРPСCТTУYХXаaеeоoрpсcуyхxѕsіiјjԁdԛqԝwһhӏl"
        + "ΑAΒBΕEΖZΗHΙIΚKΜMΝNΟOΡPΤTΥYΧXοoνvϲc"
        + "\u0649\u064A\u06CC\u064A\u06A9\u0643\u06C1\u0647\u06D5\u0647";

    /// <summary>Letters and vowels of southern Asia that can also be written as two, each followed by the two.</summary>
    private const string Joined =
        "\u0929\u0928\u093C\u0931\u0930\u093C\u0934\u0933\u093C\u0958\u0915\u093C\u0959\u0916\u093C\u095A\u0917\u093C"
        + "\u095B\u091C\u093C\u095C\u0921\u093C\u095D\u0922\u093C\u095E\u092B\u093C\u095F\u092F\u093C\u09CB\u09C7\u09BE"
        + "\u09CC\u09C7\u09D7\u09DC\u09A1\u09BC\u09DD\u09A2\u09BC\u09DF\u09AF\u09BC\u0A33\u0A32\u0A3C\u0A36\u0A38\u0A3C"
        + "\u0A59\u0A16\u0A3C\u0A5A\u0A17\u0A3C\u0A5B\u0A1C\u0A3C\u0A5E\u0A2B\u0A3C\u0B48\u0B47\u0B56\u0B4B\u0B47\u0B3E"
        + "\u0B4C\u0B47\u0B57\u0B5C\u0B21\u0B3C\u0B5D\u0B22\u0B3C\u0B94\u0B92\u0BD7\u0BCA\u0BC6\u0BBE\u0BCB\u0BC7\u0BBE"
        + "\u0BCC\u0BC6\u0BD7\u0C48\u0C46\u0C56\u0CC0\u0CBF\u0CD5\u0CC7\u0CC6\u0CD5\u0CC8\u0CC6\u0CD6\u0CCA\u0CC6\u0CC2"
        + "\u0CCB\u0CCA\u0CD5\u0D4A\u0D46\u0D3E\u0D4B\u0D47\u0D3E\u0D4C\u0D46\u0D57\u0DDA\u0DD9\u0DCA\u0DDC\u0DD9\u0DCF"
        + "\u0DDD\u0DDC\u0DCA\u0DDE\u0DD9\u0DDF\u0E33\u0E4D\u0E32\u0E41\u0E40\u0E40\u0EB3\u0ECD\u0EB2\u0EC1\u0EC0\u0EC0"
        + "\u0F43\u0F42\u0FB7\u0F4D\u0F4C\u0FB7\u0F52\u0F51\u0FB7\u0F57\u0F56\u0FB7\u0F5C\u0F5B\u0FB7\u0F69\u0F40\u0FB5"
        + "\u0F73\u0F71\u0F72\u0F75\u0F71\u0F74\u0F76\u0FB2\u0F80\u0F78\u0FB3\u0F80\u0F81\u0F71\u0F80\u0F93\u0F92\u0FB7"
        + "\u0F9D\u0F9C\u0FB7\u0FA2\u0FA1\u0FB7\u0FA7\u0FA6\u0FB7\u0FAC\u0FAB\u0FB7\u0FB9\u0F90\u0FB5\u1026\u1025\u102E"
        + "\u1B06\u1B05\u1B35\u1B08\u1B07\u1B35\u1B0A\u1B09\u1B35\u1B0C\u1B0B\u1B35\u1B0E\u1B0D\u1B35\u1B12\u1B11\u1B35"
        + "\u1B3B\u1B3A\u1B35\u1B3D\u1B3C\u1B35\u1B40\u1B3E\u1B35\u1B41\u1B3F\u1B35\u1B43\u1B42\u1B35";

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
        (0x34F, 0x34F), (0x653, 0x655), (0x1100, 0x11FF), (0x17B4, 0x17B5), (0x180B, 0x180F), (0x2100, 0x214F), (0x302A, 0x302F),
        (0x3099, 0x309A), (0x3164, 0x3164), (0xA960, 0xA97F), (0xD7B0, 0xD7FF), (0xF900, 0xFDFF), (0xFE00, 0xFE0F), (0xFE70, 0xFEFF),
        (0xFFA0, 0xFFA0), (0x16FE4, 0x16FE4), (0x1D400, 0x1D7FF), (0x2F800, 0x2FA1F), (0xE0100, 0xE01EF),
    ];

    private static readonly Dictionary<char, char> s_twins = Twins.Chunk(2).ToDictionary(pair => pair[0], pair => pair[1]);

    private static readonly Dictionary<char, char[]> s_parts = Joined.Chunk(3).ToDictionary(entry => entry[0], entry => entry[1..]);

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
        var (alphabet, marked) = (-1, 0);
        foreach (var rune in name.EnumerateRunes())
        {
            if (IsIn(s_refused, rune))
                return false;

            if (Rune.GetUnicodeCategory(rune) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark)
            {
                if (BlockOf(rune.Value) != marked)
                    return false;
                continue;
            }

            var own = Rune.IsLetter(rune) ? Array.FindIndex(s_alphabets, ranges => IsIn(ranges, rune)) : -1;
            marked = Rune.IsLetter(rune) && own < 0 ? BlockOf(rune.Value) : 0;
            if (own >= 0 && alphabet >= 0 && own != alphabet)
                return false;
            alphabet = Math.Max(alphabet, own);
        }

        return true;
    }

    /// <summary>The marks of a letter look the same in any order.</summary>
    private static string Letters(string name) => Marks().Replace(
        string.Concat(name.SelectMany(Parts).Select(Plain)), marks => string.Concat(marks.Value.Distinct().Order()));

    private static IEnumerable<char> Parts(char letter) =>
        s_parts.TryGetValue(letter, out var parts) ? [.. Parts(parts[0]), parts[1]] : [letter];

    private static char Plain(char letter) => letter switch
    {
        >= (char)FullWidthA and <= (char)FullWidthZ => (char)(letter - FullWidth),
        _ when char.IsDigit(letter) => (char)('0' + (int)char.GetNumericValue(letter)),
        _ => s_twins.GetValueOrDefault(letter, letter),
    };

    /// <summary>Letters and their marks stand in one block. From the first Indian script to Lao the blocks are short.</summary>
    private static int BlockOf(int character) => character & (character is >= 0x900 and < 0xF00 ? ~0x7F : ~0xFF);

    [GeneratedRegex(@"\p{M}{2,}")]
    private static partial Regex Marks();

    private static bool IsIn((int First, int Last)[] ranges, Rune rune) =>
        Array.Exists(ranges, range => rune.Value >= range.First && rune.Value <= range.Last);
}
