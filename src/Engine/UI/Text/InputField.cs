using System.Diagnostics.CodeAnalysis;

namespace Engine.UI;

/// <summary>
/// A control that edits one or several lines of text in place and shows them through a separate label. Positions count UTF-16 units.
/// A subclass can store the text in a form of its own through the conversion hooks.
/// </summary>
public partial class InputField : Selectable, IUpdateSelectedTarget, IClickTarget, ISubmitTarget, IBeginDragTarget, IDragTarget,
    IEndDragTarget, ILayoutItem
{
    private string m_Text = "";
    private string m_OriginalText = "";
    private int m_CaretPosition;
    private int m_CaretSelectPosition;
    private bool m_AllowInput;
    private bool m_ShouldActivateNextUpdate;
    private bool m_WasCanceled;
    private bool m_HasDoneFocusTransition;

    /// <summary>Raised with the text after every change.</summary>
    public Signal<string> onValueChanged { get; } = new();

    /// <summary>Another name for <see cref="onValueChanged"/>.</summary>
    public Signal<string> onValueChange => onValueChanged;

    /// <summary>Raised with the text whenever an edit ends, cancelled or not.</summary>
    public Signal<string> onEndEdit { get; } = new();

    [AllowNull]
    public string text
    {
        get => m_Text;
        set => SetText(value, sendCallback: true);
    }

    /// <summary>Whether it is being edited.</summary>
    public bool isFocused => m_AllowInput;

    /// <summary>Whether the current or last edit was ended with Escape.</summary>
    public bool wasCanceled => m_WasCanceled;

    public bool hasSelection => m_CaretPosition != m_CaretSelectPosition;

    /// <summary>The moving end of the selection; setting it collapses the selection there.</summary>
    public int caretPosition
    {
        get => caretSelectPositionInternal;
        set => selectionAnchorPosition = selectionFocusPosition = value;
    }

    /// <summary>The fixed end of the selection. It cannot be set while an input method composes.</summary>
    public int selectionAnchorPosition
    {
        get => caretPositionInternal;
        set => PlaceFromOutside(ref m_CaretPosition, value);
    }

    /// <summary>The moving end of the selection. It cannot be set while an input method composes.</summary>
    public int selectionFocusPosition
    {
        get => caretSelectPositionInternal;
        set => PlaceFromOutside(ref m_CaretSelectPosition, value);
    }

    /// <summary>What an input method is composing in this field; it is shown at the caret and is no part of the text yet.</summary>
    protected string compositionString => m_AllowInput && !readOnly ? Input.Composition : "";

    private int caretPositionInternal
    {
        get => m_CaretPosition + compositionString.Length;
        set
        {
            m_CaretPosition = Clamp(value);
            OnCaretPlaced();
        }
    }

    private int caretSelectPositionInternal
    {
        get => m_CaretSelectPosition + compositionString.Length;
        set => m_CaretSelectPosition = Clamp(value);
    }

    public int GetTextLength() => m_Text.Length;

    /// <summary>Starts editing at the next late update, with everything selected.</summary>
    public void ActivateInputField()
    {
        if (m_TextComponent.Exists() && IsRunning && AcceptsInput)
            m_ShouldActivateNextUpdate = true;
    }

    /// <summary>Ends the edit, if there is one. A cancelled edit first gets its old text back.</summary>
    public void DeactivateInputField()
    {
        m_ShouldActivateNextUpdate = false;
        if (!m_AllowInput)
            return;

        m_HasDoneFocusTransition = false;
        m_AllowInput = false;
        m_UpdateDrag = false;
        Input.TextEntry = false;
        if (m_TextComponent.Exists() && AcceptsInput)
        {
            if (m_WasCanceled)
                SetText(m_OriginalText, sendCallback: true);
            SendOnSubmit();
        }

        m_CaretPosition = m_CaretSelectPosition = 0;
        UpdateLabel();
    }

    public override void OnSelect(UIEvent e)
    {
        base.OnSelect(e);
        ActivateInputField();
    }

    public override void OnDeselect(UIEvent e)
    {
        DeactivateInputField();
        base.OnDeselect(e);
    }

    public virtual void OnSubmit(UIEvent e) => ActivateInputField();

    /// <summary>Turns text that is assigned, typed or pasted into what the field stores.</summary>
    protected virtual string ToStoredForm(string text) => text;

    /// <summary>Turns stored text into what goes to the clipboard.</summary>
    protected virtual string ToOutsideForm(string stored) => stored;

    /// <summary>Turns stored text into what is laid out, unit for unit.</summary>
    protected virtual string ToLayoutForm(string stored) => stored;

    /// <summary>Hands the visible part of the text to the label, which gets the layout form.</summary>
    protected virtual void ShowText(Text label, string stored, string shown) => label.text = shown;

    /// <summary>Follows everything that is typed or pasted, whether it was accepted or not.</summary>
    protected virtual void OnTyped(string input)
    {
    }

    /// <summary>The player has moved the selection's anchor.</summary>
    protected virtual void OnCaretPlaced()
    {
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        UpdateLabel();
    }

    protected override void OnRunningChanged()
    {
        if (!IsRunning)
            DeactivateInputField();
        base.OnRunningChanged();
    }

    protected internal override void OnLateUpdate()
    {
        if (m_ShouldActivateNextUpdate && !m_AllowInput)
            ActivateInputFieldInternal();
        m_ShouldActivateNextUpdate = false;
    }

    /// <summary>A field flashes for the press that starts an edit, not for those that place the caret.</summary>
    protected override void Show(ControlState state)
    {
        if (m_HasDoneFocusTransition && state != ControlState.Disabled)
            state = ControlState.Selected;
        else if (state == ControlState.Pressed)
            m_HasDoneFocusTransition = true;
        base.Show(state);
    }

    private void ActivateInputFieldInternal()
    {
        Select();
        SelectAll();
        Input.TextEntry = true;
        m_AllowInput = true;
        m_WasCanceled = false;
        m_OriginalText = m_Text;
        SetCaretVisible();
        UpdateLabel();
    }

    private void PlaceFromOutside(ref int position, int value)
    {
        if (compositionString.Length == 0 && Change(ref position, Clamp(value)))
            MarkGeometryAsDirty();
    }

    private int Clamp(int position) => Math.Clamp(position, 0, m_Text.Length);

    private void SendOnValueChanged() => onValueChanged.Invoke(m_Text);

    private void SendOnSubmit() => onEndEdit.Invoke(m_Text);
}
