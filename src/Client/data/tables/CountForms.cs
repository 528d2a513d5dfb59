using System.Globalization;
using System.Text.RegularExpressions;

namespace Client;

/// <summary>
/// Fills the placeholders of texts. One may hold a word's forms for different counts: "{0:# village|# villages}", where "#" is the
/// number. The forms follow the language's kinds of numbers: 1 and the rest; in Arabic 0, 1, 2, 3 to 10, 11 to 99 and full hundreds.
/// A form that is not given is like the one before.
/// </summary>
public sealed partial class CountForms(CultureInfo culture, bool isArabic) : IFormatProvider, ICustomFormatter
{
    private const char Separator = '|', Number = '#';
    private const string Grouped = "#,0.##";

    public object? GetFormat(Type? formatType) => formatType == typeof(ICustomFormatter) ? this : culture.GetFormat(formatType);

    public string Format(string? format, object? argument, IFormatProvider? formatProvider)
    {
        if (format?.Contains(Separator) != true)
            return (argument as IFormattable)?.ToString(format, culture) ?? argument?.ToString() ?? "";

        var forms = format.Split(Separator);
        var written = Format(Grouped, argument, formatProvider);
        var figure = Tags().Replace(written, "");
        var form = decimal.TryParse(figure, NumberStyles.Number, culture, out var count) ? KindOf(count) : forms.Length;
        return forms[Math.Min(form, forms.Length - 1)].Replace($"{Number}", written);
    }

    /// <summary>Fills a placeholder that has a name: "{p3}" or "{p3:# village|# villages}".</summary>
    public string Fill(string text, string name, string value) => Regex.Replace(text, $@"\{{{name}(?::(?<forms>[^{{}}]*))?\}}",
        placeholder => placeholder.Groups["forms"] is { Success: true } forms ? Format(forms.Value, value, this) : value);

    // A count can be coloured.
    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Tags();

    private int KindOf(decimal count) => (isArabic, count) switch
    {
        (false, 1) => 0,
        (false, _) => 1,
        (true, 0 or 1 or 2) => (int)count,
        (true, _) => (count % 100) switch
        {
            < 3 => 5,
            <= 10 => 3,
            _ => 4,
        },
    };
}
