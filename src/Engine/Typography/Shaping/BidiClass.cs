/*
 * Sorts code points into the classes from which Bidi works out levels. Of names the exceptions one
 * by one and leaves the rest to OfCategory, which goes by block and Unicode category.
 */
using System.Globalization;

namespace Engine.Typography;

/// <summary>How a character behaves in text of mixed directions.</summary>
internal enum BidiClass : byte
{
    /// <summary>
    /// The order of the members matters: Bidi takes everything up to ArabicLetter as a strong
    /// direction and turns what is left after ArabicNumber into Neutral.
    /// </summary>
    LeftToRight,
    RightToLeft,
    ArabicLetter,
    EuropeanNumber,
    ArabicNumber,
    Sign,
    Terminator,
    Separator,
    Mark,
    Neutral,
}

/// <summary>Derives the bidirectional class from blocks and general categories.</summary>
internal static class BidiClasses
{
    /// <summary>
    /// These cases must come before the categories, which would make a digit LeftToRight and a
    /// direction mark a Mark.
    /// </summary>
    public static BidiClass Of(int codePoint) => codePoint switch
    {
        (>= '0' and <= '9') or (>= 0x06F0 and <= 0x06F9) or (>= 0xFF10 and <= 0xFF19) => BidiClass.EuropeanNumber,
        (>= 0x0660 and <= 0x0669) or 0x066B or 0x066C => BidiClass.ArabicNumber,
        '+' or '-' or '×' or 0x2212 => BidiClass.Sign,
        '#' or '%' or 0x00B0 or 0x00B1 or 0x066A or 0x2030 => BidiClass.Terminator,
        ',' or '.' or '/' or ':' or 0x00A0 or 0x060C or 0x202F => BidiClass.Separator,
        0x200E => BidiClass.LeftToRight,
        0x200F => BidiClass.RightToLeft,
        0x061C => BidiClass.ArabicLetter,
        _ => OfCategory(codePoint, CharUnicodeInfo.GetUnicodeCategory(codePoint)),
    };

    private static BidiClass OfCategory(int codePoint, UnicodeCategory category)
    {
        // Tested before the blocks, so that an Arabic vowel sign follows its letter instead of
        // counting as one.
        if (category is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.Format)
            return BidiClass.Mark;
        if (codePoint is (>= 0x0600 and <= 0x08FF) or (>= 0xFB50 and <= 0xFDFF) or (>= 0xFE70 and <= 0xFEFF))
            return BidiClass.ArabicLetter;
        if (codePoint is (>= 0x0590 and <= 0x05FF) or (>= 0xFB1D and <= 0xFB4F))
            return BidiClass.RightToLeft;

        return category switch
        {
            UnicodeCategory.CurrencySymbol => BidiClass.Terminator,
            <= UnicodeCategory.LetterNumber => BidiClass.LeftToRight,
            _ => BidiClass.Neutral,
        };
    }
}
