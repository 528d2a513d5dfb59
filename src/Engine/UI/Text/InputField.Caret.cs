using System.Collections;

namespace Engine.UI;

// The caret and the selection are drawn by a sibling of the label that lies behind it and is made at the first edit.
public partial class InputField
{
    [Copied]
    private CaretGraphic? m_CachedInputRenderer;

    private Routine? m_BlinkRoutine;
    private double m_BlinkStartTime;
    private bool m_CaretVisible;

    private void MarkGeometryAsDirty()
    {
        if (m_AllowInput && m_CachedInputRenderer.IsMissing() && m_TextComponent.Exists())
            m_CachedInputRenderer = CreateCaret(m_TextComponent);
        m_CachedInputRenderer.OrNull()?.SetMeshDirty();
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

    private void AssignPositioningIfNeeded()
    {
        if (m_CachedInputRenderer.IsMissing() || m_TextComponent.IsMissing())
            return;

        var label = m_TextComponent.RectTransform;
        var caretRectTrans = m_CachedInputRenderer.RectTransform;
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
        m_CaretVisible = true;
        m_BlinkStartTime = Time.UnscaledNow;
        SetCaretActive();
    }

    private void SetCaretActive()
    {
        if (m_AllowInput && m_BlinkRoutine is not { IsDone: false })
            m_BlinkRoutine = StartRoutine(CaretBlink());
    }

    private IEnumerator CaretBlink()
    {
        while (m_AllowInput)
        {
            var isVisible = m_CaretBlinkRate <= 0 || (Time.UnscaledNow - m_BlinkStartTime) * m_CaretBlinkRate % 1 < 0.5;
            if (Change(ref m_CaretVisible, isVisible) && !hasSelection)
                MarkGeometryAsDirty();
            yield return null;
        }
    }

    private void OnFillVBO(GraphicMesh mesh)
    {
        if (!m_AllowInput || m_TextComponent.IsMissing())
            return;

        var caret = CaretRect(m_TextComponent);
        Input.CaretPosition = m_TextComponent.RectTransform.LocalToScreen(caret.Min);
        if (hasSelection)
            GenerateHighlight(mesh, m_TextComponent);
        else if (m_CaretVisible)
            mesh.AddQuad(caret.Min, caret.Max, caretColor, default, default);
    }

    private Rect CaretRect(Text label)
    {
        var layout = label.Layout;
        var index = Math.Clamp(caretPositionInternal - m_DrawStart, 0, layout.VisibleCount);
        var line = layout.Lines[layout.LineOf(index)];
        var x = Math.Max(layout.Extents.X, Math.Min(layout.Characters[index].CursorX, layout.Extents.XMax));

        // Thinner than a pixel it could fall between two and vanish.
        return new Rect(x, line.Bottom, Math.Max(m_CaretWidth, 1 / label.PixelsPerUnit), line.Top - line.Bottom);
    }

    private void GenerateHighlight(GraphicMesh mesh, Text label)
    {
        var offset = compositionString.Length - m_DrawStart;
        using var lease = PooledList.Rent<Rect>(out var boxes);
        label.Layout.GetBoxes(Math.Max(0, SelectionStart + offset), SelectionEnd + offset, boxes);
        foreach (var box in boxes)
            mesh.AddQuad(box.Min, box.Max with { X = Math.Min(box.XMax, label.Layout.Extents.XMax) }, m_SelectionColor, default, default);
    }

    private sealed class CaretGraphic : Graphic
    {
        public InputField? Field { get; set; }

        protected override void BuildMesh(GraphicMesh mesh) => Field?.OnFillVBO(mesh);
    }
}
