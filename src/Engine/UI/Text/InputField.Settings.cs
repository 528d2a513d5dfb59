namespace Engine.UI;

public partial class InputField
{
    private Text? m_TextComponent;
    private ContentType m_ContentType;
    private InputType m_InputType;
    private LineType m_LineType;
    private CharacterValidation m_CharacterValidation;
    private char m_AsteriskChar = '*';
    private int m_CharacterLimit;
    private Color m_CaretColor = Color.FromBytes(50, 50, 50);
    private bool m_CustomCaretColor;
    private Color m_SelectionColor = Color.FromBytes(168, 206, 255, 192);
    private float m_CaretBlinkRate = 0.85f;
    private int m_CaretWidth = 1;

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
        get => m_TextComponent;
        set
        {
            m_TextComponent = value;
            UpdateLabel();
        }
    }

    /// <summary>Shown while the text is empty.</summary>
    public Graphic? placeholder { get; set; }

    /// <summary>Takes the place of the built-in validation.</summary>
    public OnValidateInput? onValidateInput { get; set; }

    public bool readOnly { get; set; }

    /// <summary>In UTF-16 units; 0 is no limit.</summary>
    public int characterLimit
    {
        get => m_CharacterLimit;
        set => m_CharacterLimit = Math.Max(0, value);
    }

    public ContentType contentType
    {
        get => m_ContentType;
        set
        {
            if (Change(ref m_ContentType, value))
                EnforceContentType();
        }
    }

    public LineType lineType
    {
        get => m_LineType;
        set
        {
            if (!Change(ref m_LineType, value))
                return;
            if (m_ContentType is not (ContentType.Standard or ContentType.Autocorrected))
                SetToCustom();
            UpdateLabel();
        }
    }

    public bool multiLine => m_LineType != LineType.SingleLine;

    public InputType inputType
    {
        get => m_InputType;
        set
        {
            if (!Change(ref m_InputType, value))
                return;
            SetToCustom();
            UpdateLabel();
        }
    }

    public CharacterValidation characterValidation
    {
        get => m_CharacterValidation;
        set
        {
            if (Change(ref m_CharacterValidation, value))
                SetToCustom();
        }
    }

    /// <summary>What a password shows for each character.</summary>
    public char asteriskChar
    {
        get => m_AsteriskChar;
        set
        {
            if (Change(ref m_AsteriskChar, value))
                UpdateLabel();
        }
    }

    /// <summary>Blinks a second; at 0 the caret is steady.</summary>
    public float caretBlinkRate
    {
        get => m_CaretBlinkRate;
        set
        {
            if (Change(ref m_CaretBlinkRate, value))
                SetCaretActive();
        }
    }

    public int caretWidth
    {
        get => m_CaretWidth;
        set => SetCaretLook(ref m_CaretWidth, value);
    }

    /// <summary>The label's colour, unless <see cref="customCaretColor"/> is set.</summary>
    public Color caretColor
    {
        get => m_CustomCaretColor || m_TextComponent == null ? m_CaretColor : m_TextComponent.Color;
        set => SetCaretLook(ref m_CaretColor, value);
    }

    public bool customCaretColor
    {
        get => m_CustomCaretColor;
        set => SetCaretLook(ref m_CustomCaretColor, value);
    }

    public Color selectionColor
    {
        get => m_SelectionColor;
        set => SetCaretLook(ref m_SelectionColor, value);
    }

    private void SetCaretLook<T>(ref T field, T value)
    {
        if (Change(ref field, value))
            MarkGeometryAsDirty();
    }

    private void SetToCustom() => m_ContentType = ContentType.Custom;

    private void EnforceContentType()
    {
        (m_LineType, m_InputType, m_CharacterValidation) = m_ContentType switch
        {
            ContentType.Standard => (m_LineType, InputType.Standard, CharacterValidation.None),
            ContentType.Autocorrected => (m_LineType, InputType.AutoCorrect, CharacterValidation.None),
            ContentType.IntegerNumber => (LineType.SingleLine, InputType.Standard, CharacterValidation.Integer),
            ContentType.DecimalNumber => (LineType.SingleLine, InputType.Standard, CharacterValidation.Decimal),
            ContentType.Alphanumeric => (LineType.SingleLine, InputType.Standard, CharacterValidation.Alphanumeric),
            ContentType.Name => (LineType.SingleLine, InputType.Standard, CharacterValidation.Name),
            ContentType.EmailAddress => (LineType.SingleLine, InputType.Standard, CharacterValidation.EmailAddress),
            ContentType.Password => (LineType.SingleLine, InputType.Password, CharacterValidation.None),
            ContentType.Pin => (LineType.SingleLine, InputType.Password, CharacterValidation.Integer),
            _ => (m_LineType, m_InputType, m_CharacterValidation),
        };
        UpdateLabel();
    }
}
