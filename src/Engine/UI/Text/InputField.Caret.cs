/*
 * Draws the caret or the selection highlight over the label's text and runs the blink.
 * MarkGeometryAsDirty makes the caret graphic when an edit first needs it and flags its mesh; the
 * graphic's BuildMesh then calls back into OnFillVBO, which adds either the caret's quad or the
 * boxes of the selection. CaretBlink only flips _caretVisible and asks for a new mesh. Positions
 * in the text become positions in the label by subtracting _drawStart, so the label has to hold
 * the current range before the mesh is built.
 */
using System.Collections;

namespace Engine.UI;

// The caret and the selection are drawn by a sibling of the label that lies behind it and is made at the first edit.
public partial class InputField
{
    [Copied]
    private CaretGraphic? _cachedInputRenderer;

    private Routine? _blinkRoutine;
    private double _blinkStartTime;
    private bool _caretVisible;

    private void MarkGeometryAsDirty()
    {
        // The graphic is made only during an edit, but an existing one is flagged outside an edit
        // too: OnFillVBO then adds nothing, which is how the caret disappears.
        if (_allowInput && _cachedInputRenderer.IsMissing() && _textComponent.Exists())
            _cachedInputRenderer = CreateCaret(_textComponent);
        _cachedInputRenderer.OrNull()?.SetMeshDirty();
    }

    private CaretGraphic CreateCaret(Text label)
    {
        var caretObject = new SceneObject($"{Object.Name} Input Caret", label.Object.Parent) { Layer = Object.Layer, SiblingIndex = 0 };
        caretObject.Add<LayoutElement>().IgnoreLayout = true;
        var caret = caretObject.Add<CaretGraphic>();
        caret.RaycastTarget = false;
        caret.Field = this;
        return caret;
    }

    /// <summary>
    /// The quads are built from the label's layout, so this rectangle, scale and rotation must
    /// match the label's, or caret and highlight would be drawn beside the text.
    /// </summary>
    private void AssignPositioningIfNeeded()
    {
        if (_cachedInputRenderer.IsMissing() || _textComponent.IsMissing())
            return;

        var label = _textComponent.RectTransform;
        var caretRectTrans = _cachedInputRenderer.RectTransform;
        caretRectTrans.Pivot = label.Pivot;
        caretRectTrans.Set(label.AnchorMin, label.AnchorMax, label.AnchoredPosition, label.SizeDelta);
        if (caretRectTrans.Object.LocalScale != label.Object.LocalScale)
            caretRectTrans.Object.LocalScale = label.Object.LocalScale;
        if (caretRectTrans.Object.LocalRotation != label.Object.LocalRotation)
            caretRectTrans.Object.LocalRotation = label.Object.LocalRotation;
    }

    /// <summary>Starts the blink over, so that the caret is seen while the player types.</summary>
    private void SetCaretVisible()
    {
        _caretVisible = true;
        _blinkStartTime = Time.UnscaledNow;
        SetCaretActive();
    }

    private void SetCaretActive()
    {
        // The pattern matches both null and a finished routine, so a second blink never runs
        // beside the first. One that is still running picks up the new _blinkStartTime by itself.
        if (_allowInput && _blinkRoutine is not { IsDone: false })
            _blinkRoutine = StartRoutine(CaretBlink());
    }

    private IEnumerator CaretBlink()
    {
        while (_allowInput)
        {
            // The caret shows in the first half of each period. At a rate of 2, 0.3 s after the
            // start gives 0.6, hidden; 0.5 s gives 1.0 % 1 = 0, shown again. A rate of 0 or less
            // keeps it shown.
            var isVisible = _caretBlinkRate <= 0 || (Time.UnscaledNow - _blinkStartTime) * _caretBlinkRate % 1 < 0.5;
            if (Change(ref _caretVisible, isVisible) && !hasSelection)
                MarkGeometryAsDirty();
            yield return null;
        }
    }

    private void OnFillVBO(GraphicMesh mesh)
    {
        if (!_allowInput || _textComponent.IsMissing())
            return;

        var caret = CaretRect(_textComponent);
        Input.CaretPosition = _textComponent.RectTransform.LocalToScreen(caret.Min);
        // A selection takes the caret's place. In a multi-line field the wheel can turn the
        // caret's line out of view; CaretRect would clamp it to an end of the shown text, so it is
        // left out instead.
        if (hasSelection)
            GenerateHighlight(mesh, _textComponent);
        else if (_caretVisible && (!multiLine || (caretPositionInternal >= _drawStart && caretPositionInternal <= _drawEnd)))
            mesh.AddQuad(caret.Min, caret.Max, caretColor, default, default);
    }

    private Rect CaretRect(Text label)
    {
        var layout = label.Layout;
        var index = Math.Clamp(caretPositionInternal - _drawStart, 0, layout.VisibleCount);
        var line = layout.Lines[layout.LineOf(index)];
        var x = Math.Max(layout.Extents.X, Math.Min(layout.Characters[index].CursorX, layout.Extents.XMax));

        // Thinner than a pixel it could fall between two and vanish.
        return new Rect(x, line.Bottom, Math.Max(_caretWidth, 1 / label.PixelsPerUnit), line.Top - line.Bottom);
    }

    private void GenerateHighlight(GraphicMesh mesh, Text label)
    {
        // The composition is part of the shown text but not of _text, hence its length is added.
        // With no composition, _drawStart 10 and a selection of 8 to 15, the boxes run from Max(0,
        // -2) = 0 to 5.
        var offset = compositionString.Length - _drawStart;
        using var lease = PooledList.Rent<Rect>(out var boxes);
        label.Layout.GetBoxes(Math.Max(0, SelectionStart + offset), SelectionEnd + offset, boxes);
        foreach (var box in boxes)
            mesh.AddQuad(box.Min, box.Max with { X = Math.Min(box.XMax, label.Layout.Extents.XMax) }, _selectionColor, default, default);
    }

    private sealed class CaretGraphic : Graphic
    {
        public InputField? Field { get; set; }

        protected override void BuildMesh(GraphicMesh mesh) => Field?.OnFillVBO(mesh);
    }
}
