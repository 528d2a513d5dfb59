using System.Globalization;

namespace Client;

/// <summary>
/// Fills the placeholders of texts. One may hold a word's forms for different counts: "{0:# village|# villages}", where "#" is the
/// number. The forms follow the language's kinds of numbers: 1 and the rest; in Arabic 0, 1, 2, 3 to 10 and the rest.
/// </summary>
public sealed class CountForms(CultureInfo culture, bool isArabic) : IFormatProvider, ICustomFormatter
{
    private const char Separator = '|', Number = '#';

    public object? GetFormat(Type? formatType) => formatType == typeof(ICustomFormatter) ? this : culture.GetFormat(formatType);

    public string Format(string? format, object? argument, IFormatProvider? formatProvider)
    {
        if (format?.Contains(Separator) != true)
            return (argument as IFormattable)?.ToString(format, culture) ?? argument?.ToString() ?? "";

        var forms = format.Split(Separator);
        var written = Format(null, argument, formatProvider);
        var form = decimal.TryParse(written, NumberStyles.Number, culture, out var count) ? KindOf(count) : forms.Length;
        return forms[Math.Min(form, forms.Length - 1)].Replace($"{Number}", written);
    }

    private int KindOf(decimal count) => (isArabic, count) switch
    {
        (false, 1) => 0,
        (false, _) => 1,
        (true, 0 or 1 or 2) => (int)count,
        (true, _) => count % 100 is >= 3 and <= 10 ? 3 : 4,
    };
}
