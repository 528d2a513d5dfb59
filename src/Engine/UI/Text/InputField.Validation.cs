/*
 * Decides for one character at a time what goes into the text, without changing the text itself.
 * RunValidator asks onValidateInput if it is set, and otherwise Validate, which picks a rule by
 * _characterValidation. The rules see the text before the insertion, with pos as the index where
 * the character would land.
 */
namespace Engine.UI;

public partial class InputField
{
    private const string kEmailSpecialCharacters = "!#$%&'*+-/=?^_`{|}~";
    private const char Refused = '\0';

    /// <summary>Keyboards of some languages write digits of their own, and numbers are read and shown in the usual ones.</summary>
    public static char ToUsualDigit(char ch) => char.IsDigit(ch) ? (char)('0' + (int)char.GetNumericValue(ch)) : ch;

    /// <summary>The built-in validation: the character to put at <paramref name="pos"/>, or 0.</summary>
    protected char Validate(string text, int pos, char ch)
    {
        if (!Enabled)
            return ch;
        // The result may differ from what was typed: the Arabic-Indic digit three is stored as
        // '3', while signs and separators pass ToUsualDigit unchanged.
        return _characterValidation switch
        {
            CharacterValidation.None => ch,
            CharacterValidation.Integer or CharacterValidation.Decimal => FitsNumber(text, pos, ch) ? ToUsualDigit(ch) : Refused,
            CharacterValidation.Alphanumeric => char.IsAsciiLetterOrDigit(ch) ? ch : Refused,
            CharacterValidation.Name => FitName(text, pos, ch),
            CharacterValidation.EmailAddress => FitsEmailAddress(text, pos, ch) ? ch : Refused,
            _ => Refused,
        };
    }

    private static char FitName(string text, int pos, char ch)
    {
        // At either end of the text the missing neighbour is '\0', which counts as neither space
        // nor apostrophe.
        var previous = pos > 0 ? text[pos - 1] : default;
        var next = pos < text.Length ? text[pos] : default;
        if (char.IsLetter(ch))
        {
            if (pos == 0 || previous == ' ')
                return char.ToUpperInvariant(ch);
            // After an apostrophe the typed case stands, so both O'Brien and O'brien can be
            // written.
            return previous == '\'' ? ch : char.ToLowerInvariant(ch);
        }

        var standsBetweenLetters = previous is not (' ' or '\'') && next is not (' ' or '\'');
        var isWanted = (ch == '\'' && !text.Contains('\'')) || (ch == ' ' && pos > 0);
        return isWanted && standsBetweenLetters ? ch : Refused;
    }

    /// <summary>
    /// The test for empty text must come first, because the clamped index would be -1 there.
    /// </summary>
    private static bool FitsEmailAddress(string text, int pos, char ch) => ch switch
    {
        '@' => !text.Contains('@'),
        '.' => text.Length == 0 || (text[Math.Min(pos, text.Length - 1)] != '.' && text[Math.Min(pos + 1, text.Length - 1)] != '.'),
        _ => char.IsAsciiLetterOrDigit(ch) || kEmailSpecialCharacters.Contains(ch),
    };

    private bool FitsNumber(string text, int pos, char ch)
    {
        // A selection that touches the start covers a leading dash. Without one, typing 3 at
        // position 0 of "-5" is refused, as it would land before the dash.
        var touchesStart = caretPositionInternal == 0 || caretSelectPositionInternal == 0;
        var isDashSelected = touchesStart && hasSelection;
        if (pos == 0 && text.StartsWith('-') && !isDashSelected)
            return false;

        return ch switch
        {
            '-' => pos == 0 || touchesStart,
            '.' or ',' => _characterValidation == CharacterValidation.Decimal && !text.AsSpan().ContainsAny('.', ','),
            _ => char.IsDigit(ch),
        };
    }

    /// <summary>
    /// Only a missing delegate leads to Validate; a '\0' from the delegate is not null and stands
    /// as a refusal.
    /// </summary>
    private char RunValidator(string text, int pos, char ch) => onValidateInput?.Invoke(text, pos, ch) ?? Validate(text, pos, ch);
}
