/*
 * Evaluates the sums and comparisons in a script's lines. ScriptFile passes a command's words
 * through Expand first, so the $names are already digits when WaitFor or Check gets them. Both
 * give the driver a condition built on Sum, which takes each operand from Term: a literal, an @
 * reading or the first number in a label's text. Null means "no number" all the way up and keeps
 * the condition false.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>The whole numbers that a script reads from labels or from the program, remembers and compares.</summary>
public sealed partial class ScriptNumbers(ScriptDriver driver)
{
    private readonly Dictionary<string, long> _remembered = [];

    /// <summary>What the program can tell, as <c>@name</c> or <c>@name:argument</c>.</summary>
    public Dictionary<string, Func<string, long>> Readings { get; } = new()
    {
        ["objects"] = path => path.Length == 0
            ? Scene.Roots.Sum(root => root.SelfAndDescendants().Count) : LoosePath.Find(path)?.SelfAndDescendants().Count ?? 0,
        ["timers"] = _ => Timer.Running,
    };

    /// <summary>
    /// A name starts with a letter, so $1 is no match here; ScriptFile fills in such arguments
    /// before Expand runs.
    /// </summary>
    [GeneratedRegex(@"\$(?<name>[A-Za-z]\w*)")]
    private static partial Regex Variable { get; }

    /// <summary>
    /// Tags go before the search for digits, or "&lt;size=20&gt;7" would read as 20.
    /// </summary>
    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Tag { get; }

    /// <summary>
    /// The rest group catches what makes a number inexact: "12.5" gives digits 12 and rest ".5",
    /// "3K" gives 3 and "K".
    /// </summary>
    [GeneratedRegex(@"(?<digits>-?\d{1,3}(,\d{3})+|-?\d+)(?<rest>\.\d|[KMBG]\b|:\d)?")]
    private static partial Regex Number { get; }

    public void Remember(string name, long value) => _remembered[name] = value;

    /// <summary>Puts the remembered numbers in place of their <c>$names</c>.</summary>
    public string Expand(string word) => Variable.Replace(word, match => _remembered.TryGetValue(match.Groups["name"].Value, out var value)
        ? value.ToString(CultureInfo.InvariantCulture)
        : throw new ScriptException($"{match.Value} has not been remembered."));

    /// <summary>The value of "TERM [+|-|* TERM]…", from left to right, once its labels are there.</summary>
    public long WaitFor(string[] sum)
    {
        driver.WaitUntil(() => Sum(sum) != null, () => "a label is missing or shows no number.");
        return Sum(sum)!.Value;
    }

    /// <summary>Waits until "SUM =|!=|&lt;|&gt; SUM" holds.</summary>
    public void Check(string[] words)
    {
        var at = Array.FindIndex(words, word => word is "=" or "!=" or "<" or ">");
        if (at < 0)
            throw new FormatException("Compare with =, !=, < or >.");

        var (left, right) = (words[..at], words[(at + 1)..]);
        // The message is a function, so Show reads both sums when it is called, not before the
        // wait.
        driver.WaitUntil(Holds, () => $"it is not so that {Show(left)} {words[at]} {Show(right)}.");

        string Show(string[] sum) => Sum(sum)?.ToString(CultureInfo.InvariantCulture) ?? "(no number)";

        // Without a number on both sides nothing holds, not even "!=".
        bool Holds() => Sum(left) is { } a && Sum(right) is { } b
            && words[at] switch { "=" => a == b, "!=" => a != b, "<" => a < b, _ => a > b };
    }

    /// <summary>
    /// Has no precedence: "2 + 3 * 4" gives 20. One null term makes the whole sum null.
    /// </summary>
    private long? Sum(string[] words)
    {
        var sum = Term(words[0]);
        for (var i = 1; i < words.Length; i += 2)
        {
            sum = words[i] switch
            {
                "+" => sum + Term(words[i + 1]),
                "-" => sum - Term(words[i + 1]),
                "*" => sum * Term(words[i + 1]),
                _ => throw new FormatException($"\"{words[i]}\" is none of +, - and *."),
            };
        }

        return sum;
    }

    private long? Term(string word)
    {
        if (long.TryParse(word, CultureInfo.InvariantCulture, out var number))
            return number;
        if (word is ['@', .. var reading] && reading.Split(':') is [var name, .. var argument])
            return (Readings.GetValueOrDefault(name)
                ?? throw new ScriptException($"There is no reading @{name}."))(string.Concat(argument));

        // A comparison with a rounded number would hold for a wrong price too.
        var match = Number.Match(ScriptWording.WithEnglishNumbers(Tag.Replace(driver.TextOf(word), "")));
        if (match.Groups["rest"].Success)
            throw new ScriptException($"\"{word}\" shows \"{driver.TextOf(word)}\", which is no exact whole number.");
        // "1,234" becomes 1234; text without digits gives null.
        return match.Success ? long.Parse(match.Groups["digits"].Value.Replace(",", ""), CultureInfo.InvariantCulture) : null;
    }
}
