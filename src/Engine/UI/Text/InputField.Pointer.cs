/*
 * Places the caret, drags out a selection and scrolls lines with the pointer. OnPointerDown
 * selects the field and places the caret, OnBeginDrag sets the anchor back to the press, and
 * OnDrag moves the focus. Once the pointer leaves the label, MouseDragOutsideRect keeps moving the
 * focus, reading the _pointer that the last event stored. The label's layout counts from its first
 * shown character, so _drawStart is added to get a position in the text.
 */
using System.Collections;

namespace Engine.UI;

public partial class InputField
{
    /// <summary>Seconds for each character, and for each line, by which a drag beyond the label extends the selection.</summary>
    private const float kHScrollSpeed = 0.05f;

    private const float kVScrollSpeed = 0.1f;

    /// <summary>For each notch.</summary>
    private const float WheelLines = 3;

    private float _turnedLines;
    private bool _updateDrag;
    private bool _dragPositionOutOfBounds;
    private Vector2 _pointer;
    private Routine? _dragRoutine;

    public override void OnPointerDown(PointerEvent e)
    {
        if (!MayDrag())
            return;

        Select();
        base.OnPointerDown(e);
        // While a composition is shown, the label holds characters that _text lacks and its
        // indices would not fit the text, so the press leaves the caret alone. OnDrag holds back
        // for the same reason.
        if (compositionString.Length == 0 && ScreenToLocal(e))
            Place(GetCharacterIndexFromPosition(_pointer) + _drawStart, isDoubleClick: e.ClickCount == 2);
        e.Used = true;
    }

    public virtual void OnPointerClick(PointerEvent e) => ActivateInputField();

    public virtual void OnBeginDrag(PointerEvent e)
    {
        _updateDrag = MayDrag();

        // The press may have selected all or a word.
        if (_updateDrag && _allowInput && _textComponent!.RectTransform.ScreenToLocal(e.PressPosition, e.Camera, ref _pointer))
            MoveTo(GetCharacterIndexFromPosition(_pointer) + _drawStart, shift: false);
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (!MayDrag() || compositionString.Length > 0 || !ScreenToLocal(e))
            return;

        caretSelectPositionInternal = GetCharacterIndexFromPosition(_pointer) + _drawStart;
        MarkGeometryAsDirty();
        // Set anew by each drag event, so the routine stops once the pointer is back inside. The
        // test below keeps a second one from starting beside it.
        _dragPositionOutOfBounds = !_textComponent!.RectTransform.Rect.Contains(_pointer);
        if (_dragPositionOutOfBounds && _dragRoutine is not { IsDone: false })
            _dragRoutine = StartRoutine(MouseDragOutsideRect());
        e.Used = true;
    }

    public virtual void OnEndDrag(PointerEvent e) => _updateDrag = false;

    /// <summary>The wheel moves the lines, and leaves the caret where it is.</summary>
    public virtual void OnScroll(PointerEvent e)
    {
        // Fractions of a line are kept for the next event, as fine wheels send small deltas. A
        // delta of 0.5 makes -1.5: one line is turned and -0.5 stays; the next makes -2, which
        // turns two.
        _turnedLines -= e.ScrollDelta.Y * WheelLines;
        var lines = (int)_turnedLines;
        _turnedLines -= lines;
        if (lines != 0)
            UpdateLabel(lines);
    }

    /// <summary>
    /// True only while text is hidden on the side the wheel turns to: before _drawStart for a
    /// positive delta, after _drawEnd for a negative one.
    /// </summary>
    bool IScrollTarget.WouldScroll(PointerEvent e) => multiLine && e.ScrollDelta.Y switch
    {
        > 0 => _drawStart > 0,
        < 0 => _drawEnd < _inputTextCache.VisibleCount,
        _ => false,
    };

    private void Place(int position, bool isDoubleClick)
    {
        // Before the edit has begun the position is only noted in _resumeAt, and with MarksAll not
        // even that.
        if (!_allowInput)
        {
            if (!MarksAll)
                _resumeAt = position;
            return;
        }

        if (isDoubleClick)
            SelectWordAt(position);
        else
            MoveTo(position, shift: false);
        UpdateLabel();
    }

    private bool MayDrag() => IsRunning && AcceptsInput && _textComponent.Exists();

    /// <summary>Keeps the pointer's place in the label, which the scrolling of a drag goes on reading.</summary>
    private bool ScreenToLocal(PointerEvent e) => _textComponent!.RectTransform.ScreenToLocal(e.Position, e.Camera, ref _pointer);

    private IEnumerator MouseDragOutsideRect()
    {
        var wait = Wait.RealSeconds(multiLine ? kVScrollSpeed : kHScrollSpeed);
        while (_updateDrag && _dragPositionOutOfBounds && _textComponent.Exists())
        {
            var rect = _textComponent.RectTransform.Rect;
            // In left-to-right text a pointer left of the label gives true == false, so -1, and
            // one to the right gives +1. Right-to-left text swaps the two.
            if (!multiLine && (_pointer.X < rect.X || _pointer.X > rect.XMax))
                MoveTo(Neighbour(_caretSelectPosition, (_pointer.X < rect.X) == ReadsRightToLeft ? +1 : -1), shift: true);
            else if (multiLine && _pointer.Y > rect.YMax)
                MoveUp(shift: true, goToFirstChar: true);
            else if (multiLine && _pointer.Y < rect.Y)
                MoveDown(shift: true, goToLastChar: true);
            // Brings the moved focus into view, which shifts _drawStart and so scrolls the text
            // under the resting pointer. In a multi-line field a pointer that is only off to the
            // side moves nothing, but the loop waits on.
            UpdateLabel();
            yield return wait;
        }
    }

    /// <summary>The caret position in the label's own text that is nearest to a point of the label.</summary>
    private int GetCharacterIndexFromPosition(Vector2 point)
    {
        var layout = _textComponent!.Layout;
        var line = GetUnclampedCharacterLineFromPosition(point);
        if (line < 0)
            return 0;
        return line < layout.Lines.Length ? layout.IndexAt(line, point.X) : layout.VisibleCount;
    }

    private int GetUnclampedCharacterLineFromPosition(Vector2 point) => multiLine ? _textComponent!.Layout.LineAt(point.Y) : 0;
}
