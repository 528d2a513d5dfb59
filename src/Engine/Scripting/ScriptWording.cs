using System.Text.RegularExpressions;

namespace Engine;

/// <summary>Lets scripts, which quote English texts, play a program that shows another language.</summary>
public static class ScriptWording
{
    /// <summary>
    /// Gives what a piece of English may read as, or null if it is no known text; with true, only what reads so as a whole.
    /// Without it the program shows English.
    /// </summary>
    public static Func<string, bool, Regex?>? Translate { get; set; }

    /// <summary>Whether the program writes 1234.5 as "1.234,5".</summary>
    public static bool HasDecimalComma { get; set; }

    /// <summary>A shown text with its numbers as English has them.</summary>
    public static string WithEnglishNumbers(string shown) => HasDecimalComma
        ? string.Concat(shown.Select(letter => letter switch { ',' => '.', '.' => ',', _ => letter }))
        : shown;

    /// <summary>Whether a label that shows a text can be meant by a piece of it, or by the whole, in English.</summary>
    public static bool Says(string? shown, string english, bool asWhole) => shown != null
        && ((asWhole ? shown == english : shown.Contains(english)) || Translate?.Invoke(english, asWhole)?.IsMatch(shown) == true);

    /// <summary>The same for a text that is expected in a place: what is no known text may be anything in another language.</summary>
    public static bool Fulfils(string shown, string english) => Says(shown, english, asWhole: false)
        || (Translate != null && shown.Length > 0 && Translate(english, false) == null);
}
