/*
 * Turns the frame's key events into edits, caret moves and the end of an edit. OnUpdateSelected
 * gathers events that carry only text, flushes them before each real key so that the typed order
 * holds, and passes the key to KeyPressed. KeyPressed does the work through the erasing, moving
 * and appending methods and answers whether the edit is to finish. OnUpdateSelected acts on that
 * answer by closing the field and, except after Escape, calling GoOn; ProcessEvent ignores it.
 */
namespace Engine.UI;

public partial class InputField
{
    private const char EndOfText = '\u0003';

    private static readonly KeyModifiers s_ctrl = OperatingSystem.IsMacOS() ? KeyModifiers.Command : KeyModifiers.Control;

    protected enum EditState
    {
        Continue,
        Finish,
    }

    /// <summary>Takes this frame's keys. Text between two keys is appended in one piece, so that an emoji arrives whole.</summary>
    public virtual void OnUpdateSelected(UIEvent e)
    {
        if (!_allowInput)
            return;

        e.Used = true;
        var pending = "";
        foreach (var key in Input.KeyEvents)
        {
            if (key.Key == Key.None)
            {
                pending += key.Character;
                continue;
            }

            Flush(ref pending);
            // _allowInput is read again because the flushed text raises change callbacks, and
            // these can end the edit.
            if (_allowInput && KeyPressed(key) == EditState.Finish)
            {
                DeactivateInputField();
                if (key.Key != Key.Escape)
                    GoOn();
            }

            // The rest of the frame's keys must not reach a field whose edit is over.
            if (!_allowInput)
                return;
        }

        Flush(ref pending);
        // A composition can change without any key event, so it is compared with the one last
        // shown.
        if (!Input.KeyEvents.IsEmpty || compositionString != _shownComposition)
            UpdateLabel();
    }

    /// <summary>Acts on a key as if it had been typed, but never ends the edit.</summary>
    public void ProcessEvent(KeyEvent key) => KeyPressed(key);

    protected EditState KeyPressed(KeyEvent key)
    {
        var ctrl = key.Modifiers.HasFlag(s_ctrl);
        var shift = key.Modifiers.HasFlag(KeyModifiers.Shift);
        // Alt is ruled out because AltGr is reported as Ctrl+Alt on Windows, where it types
        // characters. A letter that fails this test falls through to the default case and is
        // typed.
        var ctrlOnly = ctrl && !shift && !key.Modifiers.HasFlag(KeyModifiers.Alt);
        switch (key.Key)
        {
            case Key.Backspace:
                // With a selection, Erase ignores the position and removes just the selection,
                // whether ctrl is held or not.
                Erase(ctrl ? FindtPrevWordBegin() : Neighbour(_caretPosition, -1));
                break;
            case Key.Delete:
                Erase(ctrl ? FindtNextWordBegin() : Neighbour(_caretPosition, +1));
                break;
            case Key.Home:
                MoveTextStart(shift);
                break;
            case Key.End:
                MoveTextEnd(shift);
                break;
            case Key.A when ctrlOnly:
                SelectAll();
                break;
            case Key.C when ctrlOnly:
                CopySelection();
                break;
            case Key.V when ctrlOnly:
                // A multi-line field accepts both '\r' and '\n', so an unconverted line end could
                // come in as two characters.
                Append(Device.Clipboard.Replace("\r\n", "\n"));
                UpdateLabel();
                break;
            case Key.X when ctrlOnly:
                CopySelection();
                Delete();
                SendOnValueChanged();
                UpdateLabel();
                break;
            // True for Left in left-to-right text and for Right in right-to-left text: both go
            // towards the start. The next case takes the two others.
            case Key.Left or Key.Right when (key.Key == Key.Left) != ReadsRightToLeft:
                MoveBack(shift, ctrl);
                break;
            case Key.Left or Key.Right:
                MoveOn(shift, ctrl);
                break;
            case Key.Up:
                MoveUp(shift, goToFirstChar: true);
                break;
            case Key.Down:
                MoveDown(shift, goToLastChar: true);
                break;
            // With MultiLineNewline the key falls through to the default case, where TypeCharacter
            // enters it as a line break.
            case Key.Return or Key.KeypadEnter when _lineType != LineType.MultiLineNewline:
                // Held a little too long it would end the next edit, which the first press may have begun.
                return key.IsRepeat ? EditState.Continue : EditState.Finish;
            case Key.Escape:
                // Nobody wants to lose a letter, or a line of the chat, by leaving it.
                _wasCanceled = MarksAll;
                return EditState.Finish;
            // The key types nothing, though a multi-line field still takes tabs from pasted text.
            case Key.Tab:
                break;
            default:
                TypeCharacter(key.Character);
                break;
        }

        return EditState.Continue;
    }

    /// <summary>Return leads to the next field, or does what the form is for.</summary>
    private void GoOn()
    {
        // Entries that are gone or inactive are passed over, so the first usable one decides. An
        // input field on it wins over a button, which may also sit on a child.
        var next = Array.Find(onReturn, static next => next.Exists() && next.ActiveInHierarchy);
        if (next?.Get<InputField>() is { } field)
            field.Select();
        else if (next?.GetInChildren<Button>() is { } button)
            EventDispatcher.Click(button.Object, new PointerEvent { ClickCount = 1 });
    }

    private void Flush(ref string pending)
    {
        // Without this test, keys that follow each other directly would call OnTyped with an empty
        // string.
        if (pending.Length > 0)
            Append(pending);
        pending = "";
    }

    private void CopySelection()
    {
        // Without a selection, what was copied elsewhere stays.
        if (_inputType == InputType.Password)
            Device.Clipboard = "";
        else if (hasSelection)
            Device.Clipboard = GetSelectedString();
    }

    private void TypeCharacter(char character)
    {
        if (character is '\r' or EndOfText)
            character = '\n';
        // The pattern covers tab and line break together, so a single-line field takes neither.
        // Other characters need a glyph in the label's font, and without a label none pass.
        if ((!multiLine && character is '\t' or '\n') || !IsValidChar(character))
            return;
        Append(character);
        OnTyped(character.ToString());
    }

    private bool IsValidChar(char character) => character is '\t' or '\n' || (_textComponent?.Font.HasGlyph(character) ?? false);
}
