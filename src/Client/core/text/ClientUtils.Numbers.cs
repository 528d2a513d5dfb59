using System.Globalization;

namespace Client;

// Numbers and ids as text.
public static partial class ClientUtils
{
    private static CultureInfo Invariant => CultureInfo.InvariantCulture;

    /// <summary>Grouped as the player's language has it.</summary>
    public static string FormatComma(long value) => value.ToString("N0", LanguageUtils.Culture);

    public static string FormatComma(ulong value) => value.ToString("N0", LanguageUtils.Culture);

    /// <summary>Two decimals, cut and not rounded, in single precision.</summary>
    public static string FormatF2(float value) => ((long)(value * 100f) / 100f).ToString("f2", LanguageUtils.Culture);

    /// <summary>A fraction as a percentage without its sign: 0.1234 with one decimal is "12.3".</summary>
    public static string FormatDecimal(decimal value, int decimals)
    {
        var format = new NumberFormatInfo { PercentDecimalDigits = decimals, PercentPositivePattern = 1 };
        return value.ToString("P", format).Replace("%", "");
    }

    /// <summary>A percentage without its sign, as every bonus is written: 12, 0.5.</summary>
    public static string FormatPercent(decimal percent) => percent.ToString("0.##", LanguageUtils.Culture);

    /// <summary>"12.5%" is 0.125. A text that is no number gives 0, no text at all 1.</summary>
    public static decimal PerctangleToDecimal(string? text) =>
        text == null ? 1 : ConvertToDecimal(text.Replace("%", "").Replace("+", "")) / 100;

    /// <summary>A text that is no number gives 0.</summary>
    public static decimal ConvertToDecimal(string? text) =>
        decimal.TryParse(text, NumberStyles.Number, Invariant, out var value) ? value : 0;

    /// <summary>The tables hold fractions in thousandths.</summary>
    public static float ConfigUintToFloat(int value) => value / 1000f;

    /// <summary>Where bit <paramref name="v"/> lies in an array of 64-bit words.</summary>
    public static void ValueToLongBit(long v, out int longIndex, out int bitIndex) => longIndex = Math.DivRem((int)v, 64, out bitIndex);

    public static string GetHeadIconStr(int headId, int frameId) => string.Format(Invariant, "{0}|{1}", headId, frameId);

    /// <summary>The digits of the type followed by at least two of the level: type 1010 at level 5 is 101005.</summary>
    public static int GetResId(long buildType, long buildLevel) =>
        int.Parse(string.Format(Invariant, buildLevel < 10 ? "{0}0{1}" : "{0}{1}", buildType, buildLevel), Invariant);
}
