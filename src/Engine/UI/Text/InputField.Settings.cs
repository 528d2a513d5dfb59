/*
 * Holds the field's settings and passes each change on to what shows it: UpdateLabel for the
 * displayed text, MarkGeometryAsDirty for the looks of caret and selection, SetCaretActive for
 * blinking. contentType is a preset over line type, input type and validation, which
 * EnforceContentType writes in one go. Changing one of those three by hand turns the preset into
 * Custom, except that Standard and Autocorrected leave the line type free. Setters that go through
 * Change do nothing when the value is equal.
 */
namespace Engine.UI;

public partial class InputField
{
    private Text? _textComponent;
    /// <summary>
    /// This and the next three start at the first members of their enums, which together are what
    /// the Standard preset sets, so a new field needs no EnforceContentType. Putting another member
    /// first in one of these enums would break that match.
    /// </summary>
    private ContentType _contentType;
    private InputType _inputType;
    private LineType _lineType;
    private CharacterValidation _characterValidation;
    private char _asteriskChar = '*';
    private int _characterLimit;
    private Color _caretColor = Color.FromBytes(50, 50, 50);
    private bool _customCaretColor;
    private Color _selectionColor = Color.FromBytes(168, 206, 255, 192);
    private float _caretBlinkRate = 0.85f;
    private int _caretWidth = 1;

    /// <summary>Gives the character to insert in place of the typed one, or 0 to drop it.</summary>
    public delegate char OnValidateInput(string text, int charIndex, char addedChar);

    /// <summary>Presets of line type, masking and validation.</summary>
    public enum ContentType
    {
        Standard,
        Autocorrected,
        IntegerNumber,
        DecimalNumber,
        Alphanumeric,
        Name,
        EmailAddress,
        Password,
        Pin,
        Custom,
    }

    public enum InputType
    {
        Standard,
        AutoCorrect,
        Password,
    }

    public enum CharacterValidation
    {
        None,
        Integer,
        Decimal,
        Alphanumeric,
        Name,
        EmailAddress,
    }

    /// <summary>Whether the text wraps, and whether Return ends the edit or the line.</summary>
    public enum LineType
    {
        SingleLine,
        MultiLineSubmit,
        MultiLineNewline,
    }

    /// <summary>The label that shows the text.</summary>
    public Text? textComponent
    {
        get => _textComponent;
        set
        {
            _textComponent = value;
            UpdateLabel();
        }
    }

    /// <summary>Shown while the text is empty.</summary>
    public Graphic? placeholder { get; set; }

    /// <summary>What Return leads to, the first that is shown: another field, or a button, which it presses.</summary>
    public SceneObject[] onReturn { get; set; } = [];

    /// <summary>Takes the place of the built-in validation.</summary>
    public OnValidateInput? onValidateInput { get; set; }

    public bool readOnly { get; set; }

    /// <summary>In UTF-16 units; 0 is no limit.</summary>
    public int characterLimit
    {
        get => _characterLimit;
        // A negative value lifts the limit: -5 is stored as 0. Text already in the field is not
        // shortened here.
        set => _characterLimit = Math.Max(0, value);
    }

    public ContentType contentType
    {
        get => _contentType;
        set
        {
            if (Change(ref _contentType, value))
                EnforceContentType();
        }
    }

    public LineType lineType
    {
        get => _lineType;
        set
        {
            if (!Change(ref _lineType, value))
                return;
            // Standard and Autocorrected leave the line type open, so they survive: Password set
            // to MultiLineNewline becomes Custom, while Standard stays Standard.
            if (_contentType is not (ContentType.Standard or ContentType.Autocorrected))
                SetToCustom();
            UpdateLabel();
        }
    }

    /// <summary>
    /// True for MultiLineSubmit too. MarksAll depends on it, so such a field starts its edit with a
    /// placed caret and not with all of its text selected.
    /// </summary>
    public bool multiLine => _lineType != LineType.SingleLine;

    public InputType inputType
    {
        get => _inputType;
        set
        {
            if (!Change(ref _inputType, value))
                return;
            // Each preset fixes the input type, so even Standard gives way here; line type and
            // validation keep their present values.
            SetToCustom();
            UpdateLabel();
        }
    }

    public CharacterValidation characterValidation
    {
        get => _characterValidation;
        set
        {
            // The label is left alone, since text already entered is not validated again here.
            if (Change(ref _characterValidation, value))
                SetToCustom();
        }
    }

    /// <summary>What a password shows for each character.</summary>
    public char asteriskChar
    {
        get => _asteriskChar;
        set
        {
            if (Change(ref _asteriskChar, value))
                UpdateLabel();
        }
    }

    /// <summary>Blinks a second; at 0 the caret is steady.</summary>
    public float caretBlinkRate
    {
        get => _caretBlinkRate;
        set
        {
            if (Change(ref _caretBlinkRate, value))
                SetCaretActive();
        }
    }

    public int caretWidth
    {
        get => _caretWidth;
        set => SetCaretLook(ref _caretWidth, value);
    }

    /// <summary>The label's colour, unless <see cref="customCaretColor"/> is set.</summary>
    public Color caretColor
    {
        get => _customCaretColor || _textComponent == null ? _caretColor : _textComponent.Color;
        // Stored even while the label's colour rules: with a white label, a caret set to red still
        // reads back white until customCaretColor is switched on.
        set => SetCaretLook(ref _caretColor, value);
    }

    public bool customCaretColor
    {
        get => _customCaretColor;
        set => SetCaretLook(ref _customCaretColor, value);
    }

    public Color selectionColor
    {
        get => _selectionColor;
        set => SetCaretLook(ref _selectionColor, value);
    }

    private void SetCaretLook<T>(ref T field, T value)
    {
        if (Change(ref field, value))
            MarkGeometryAsDirty();
    }

    private void SetToCustom() => _contentType = ContentType.Custom;

    /// <summary>
    /// Writes the fields and not the properties, whose setters would call SetToCustom and lose the
    /// preset just chosen. Pin, for example, gives SingleLine, Password and Integer. Custom reaches
    /// the last arm, which keeps all three values.
    /// </summary>
    private void EnforceContentType()
    {
        (_lineType, _inputType, _characterValidation) = _contentType switch
        {
            ContentType.Standard => (_lineType, InputType.Standard, CharacterValidation.None),
            ContentType.Autocorrected => (_lineType, InputType.AutoCorrect, CharacterValidation.None),
            ContentType.IntegerNumber => (LineType.SingleLine, InputType.Standard, CharacterValidation.Integer),
            ContentType.DecimalNumber => (LineType.SingleLine, InputType.Standard, CharacterValidation.Decimal),
            ContentType.Alphanumeric => (LineType.SingleLine, InputType.Standard, CharacterValidation.Alphanumeric),
            ContentType.Name => (LineType.SingleLine, InputType.Standard, CharacterValidation.Name),
            ContentType.EmailAddress => (LineType.SingleLine, InputType.Standard, CharacterValidation.EmailAddress),
            ContentType.Password => (LineType.SingleLine, InputType.Password, CharacterValidation.None),
            ContentType.Pin => (LineType.SingleLine, InputType.Password, CharacterValidation.Integer),
            _ => (_lineType, _inputType, _characterValidation),
        };
        UpdateLabel();
    }
}
