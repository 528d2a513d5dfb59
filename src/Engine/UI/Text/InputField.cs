using System.Diagnostics.CodeAnalysis;

namespace Engine.UI;

/// <summary>
/// A control that edits one or several lines of text in place and shows them through a separate label. Positions count UTF-16 units.
/// A subclass can store the text in a form of its own through the conversion hooks.
/// </summary>
public partial class InputField : Selectable, IUpdateSelectedTarget, IClickTarget, ISubmitTarget, IBeginDragTarget, IDragTarget,
    IEndDragTarget, IScrollTarget, ILayoutItem
{
    private string _text = "";
    private string _originalText = "";
    private int _caretPosition;
    private int _caretSelectPosition;
    private bool _allowInput;
    private bool _shouldActivateNextUpdate;
    private int? _resumeAt;
    private bool _wasCanceled;
    private bool _hasDoneFocusTransition;

    /// <summary>Raised with the text after every change.</summary>
    public Signal<string> onValueChanged { get; } = new();

    /// <summary>Another name for <see cref="onValueChanged"/>.</summary>
    public Signal<string> onValueChange => onValueChanged;

    /// <summary>Raised with the text whenever an edit ends, cancelled or not.</summary>
    public Signal<string> onEndEdit { get; } = new();

    [AllowNull]
    public string text
    {
        get => _text;
        set => SetText(value, sendCallback: true);
    }

    /// <summary>
    /// Whether the tap that begins an edit marks all of a single line, which is written anew as often as not, and Escape gives its old text
    /// back. Otherwise the tap puts the caret, and Escape keeps what was written.
    /// </summary>
    public bool marksAllAtFirst { get; set; } = true;

    /// <summary>Whether it is being edited.</summary>
    public bool isFocused => _allowInput;

    /// <summary>Whether the current or last edit was undone with Escape.</summary>
    public bool wasCanceled => _wasCanceled;

    public bool hasSelection => _caretPosition != _caretSelectPosition;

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
        set => PlaceFromOutside(ref _caretPosition, value);
    }

    /// <summary>The moving end of the selection. It cannot be set while an input method composes.</summary>
    public int selectionFocusPosition
    {
        get => caretSelectPositionInternal;
        set => PlaceFromOutside(ref _caretSelectPosition, value);
    }

    /// <summary>What an input method is composing in this field; it is shown at the caret and is no part of the text yet.</summary>
    protected string compositionString => _allowInput && !readOnly ? Input.Composition : "";

    private bool MarksAll => marksAllAtFirst && !multiLine;

    private int caretPositionInternal
    {
        get => _caretPosition + compositionString.Length;
        set
        {
            _caretPosition = Clamp(value);
            OnCaretPlaced();
        }
    }

    private int caretSelectPositionInternal
    {
        get => _caretSelectPosition + compositionString.Length;
        set => _caretSelectPosition = Clamp(value);
    }

    public int GetTextLength() => _text.Length;

    /// <summary>Starts editing at the next late update: a single line with all of it selected, several at their end.</summary>
    public void ActivateInputField()
    {
        if (_textComponent.Exists() && IsRunning && AcceptsInput)
            _shouldActivateNextUpdate = true;
    }

    /// <summary>Goes on editing at the next late update, with the caret there and nothing selected.</summary>
    public void ResumeInputField(int caret)
    {
        _resumeAt = caret;
        ActivateInputField();
    }

    /// <summary>Ends the edit, if there is one. A cancelled edit first gets its old text back.</summary>
    public void DeactivateInputField()
    {
        _shouldActivateNextUpdate = false;
        _resumeAt = null;
        if (!_allowInput)
            return;

        _hasDoneFocusTransition = false;
        _allowInput = false;
        _updateDrag = false;
        Input.TextEntry = false;
        if (_textComponent.Exists() && AcceptsInput)
        {
            if (_wasCanceled)
                SetText(_originalText, sendCallback: true);
            SendOnSubmit();
        }

        _caretPosition = _caretSelectPosition = 0;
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
        if (_shouldActivateNextUpdate && !_allowInput)
        {
            ActivateInputFieldInternal();
        }
        else if (_allowInput && _resumeAt is { } caret)
        {
            MoveTo(caret, shift: false);
            UpdateLabel();
        }

        _resumeAt = null;
        _shouldActivateNextUpdate = false;
    }

    /// <summary>A field flashes for the press that starts an edit, not for those that place the caret.</summary>
    protected override void Show(ControlState state)
    {
        if (_hasDoneFocusTransition && state != ControlState.Disabled)
            state = ControlState.Selected;
        else if (state == ControlState.Pressed)
            _hasDoneFocusTransition = true;
        base.Show(state);
    }

    private void ActivateInputFieldInternal()
    {
        Select();

        // With a letter the next key would replace all of it.
        if (_resumeAt != null || !MarksAll)
            MoveTo(_resumeAt ?? _text.Length, shift: false);
        else
            SelectAll();
        Input.TextEntry = true;
        _allowInput = true;
        _wasCanceled = false;
        _originalText = _text;
        SetCaretVisible();
        UpdateLabel();
    }

    private void PlaceFromOutside(ref int position, int value)
    {
        if (compositionString.Length == 0 && Change(ref position, Clamp(value)))
            MarkGeometryAsDirty();
    }

    private int Clamp(int position) => Math.Clamp(position, 0, _text.Length);

    private void SendOnValueChanged() => onValueChanged.Invoke(_text);

    private void SendOnSubmit() => onEndEdit.Invoke(_text);
}
