using System.Text.RegularExpressions;

namespace Content;

/// <summary>A note of a part. Times are in steps; the pitch is in semitones, 69 being the a at 440 Hz.</summary>
internal readonly record struct Stroke(float Start, float Length, float Pitch, float Force);

/// <summary>Reads written notes: <c>d5 f#5*2 - d4+a4! |</c>, or degrees of a row of chords such as <c>Dm Bb F C</c>.</summary>
internal static partial class Notation
{
    /// <summary>
    /// Reads a row of notes and gives its length in steps. <c>|</c> must fall on a bar line, if the bar's length is given.
    /// </summary>
    /// <exception cref="FormatException">A word is no note, or a bar is not full.</exception>
    public static float Read(string text, float bar, Func<string, float, float> pitchOf, List<Stroke> strokes, float start = 0)
    {
        var time = start;
        foreach (var word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (word == "|")
            {
                if (bar > 0 && MathF.Abs(MathF.IEEERemainder(time - start, bar)) > 0.01f)
                    throw new FormatException($"bar {MathF.Round((time - start) / bar)} is not {bar} steps long");
                continue;
            }

            var match = Word().Match(word) is { Success: true } found ? found : throw new FormatException($"'{word}' is no note");
            var length = match.Groups["length"].Success ? RecipeLine.ToNumber(match.Groups["length"].Value) : 1;
            var force = match.Groups["force"].Value switch { "!" => 1.5f, "?" => 0.55f, _ => 1 };
            foreach (var name in match.Groups["notes"].Value.Split('+').Where(name => name != "-"))
                strokes.Add(new Stroke(time, length, pitchOf(name, time), force));
            time += length;
        }

        return time - start;
    }

    /// <summary>Whether a word can stand in a phrase: notes, degrees, chords or a bar line.</summary>
    /// <exception cref="FormatException">It is none of them.</exception>
    public static bool Verify(string word)
    {
        if (word == "|" || Array.TrueForAll(word.Split(','), ChordName().IsMatch))
            return true;
        if (Word().Match(word) is not { Success: true } match)
            throw new FormatException($"'{word}' is no note, degree or chord");
        foreach (var name in match.Groups["notes"].Value.Split('+').Where(name => name != "-" && !name.All(char.IsAsciiDigit)))
            Pitch(name);
        return true;
    }

    /// <summary>The pitch of a name such as <c>f#4</c> or <c>bb3</c>.</summary>
    public static float Pitch(string name) => NoteName().Match(name) is { Success: true } match
        ? Semitone(match) + (12 * (int.Parse(match.Groups["rest"].Value) + 1))
        : throw new FormatException($"'{name}' is no note");

    /// <summary>
    /// The pitch of a chord's 1, 3, 5, 8, 10, 12 or 15, with its root in the octave that starts at <paramref name="lowest"/>.
    /// </summary>
    public static float Degree(string chord, string degree, float lowest)
    {
        var match = ChordName().Match(chord) is { Success: true } found ? found : throw new FormatException($"'{chord}' is no chord");
        var steps = int.Parse(degree) - 1;
        var interval = (steps % 7) switch
        {
            0 => 0,
            2 => match.Groups["rest"].Value == "m" ? 3 : 4,
            4 => 7,
            _ => throw new FormatException($"{degree} is no tone of a chord"),
        };
        return lowest + ((Semitone(match) - lowest + 120) % 12) + interval + (12 * (steps / 7));
    }

    private static int Semitone(Match match) => "c d ef g a b".IndexOf(char.ToLowerInvariant(match.Groups["letter"].Value[0]))
        + match.Groups["sign"].Value switch { "#" => 1, "b" => -1, _ => 0 };

    [GeneratedRegex(@"^(?<notes>[\w#+-]+)(?<force>[!?])?(?:\*(?<length>[\d.]+))?$")]
    private static partial Regex Word();

    [GeneratedRegex(@"^(?<letter>[a-g])(?<sign>[#b])?(?<rest>\d)$")]
    private static partial Regex NoteName();

    [GeneratedRegex("^(?<letter>[A-G])(?<sign>[#b])?(?<rest>m?)$")]
    private static partial Regex ChordName();
}
