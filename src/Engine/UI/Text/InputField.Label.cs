using Engine.Typography;

namespace Engine.UI;

// The label gets only the part of the text that fits it, from m_DrawStart up to m_DrawEnd.
public partial class InputField
{
    private readonly TextLayout m_InputTextCache = new();
    private string _shownComposition = "";
    private TextSettings? _shownSettings;
    private int m_DrawStart;
    private int m_DrawEnd;

    int ILayoutItem.LayoutPriority => 1;

    private bool ReadsRightToLeft => m_InputTextCache.Characters is [{ IsRightToLeft: true }, ..];

    public void ForceLabelUpdate() => UpdateLabel();

    /// <summary>Asks for the room of the whole stored text.</summary>
    public virtual LayoutSize Measure(Axis axis)
    {
        if (m_TextComponent.IsMissing())
            return new LayoutSize(0, 0, -1);

        var settings = m_TextComponent.Settings;
        var shown = ToLayoutForm(m_Text);
        var preferred = axis == Axis.Horizontal
            ? TextMeasure.Width(shown, settings)
            : TextMeasure.Height(shown, settings, settings.Extents.X);
        return new LayoutSize(0, preferred, -1);
    }

    /// <summary>Works out what the label shows, so that the caret, or outside an edit the end of the text, is in view.</summary>
    protected void UpdateLabel()
    {
        if (m_TextComponent.IsMissing() || Object is not { ActiveInHierarchy: true })
            return;

        EnforceTextHOverflow(m_TextComponent);
        _shownComposition = compositionString;
        _shownSettings = m_TextComponent.Settings;
        var processed = m_Text.Insert(m_CaretPosition, _shownComposition);
        if (m_InputType == InputType.Password)
            processed = new string(m_AsteriskChar, processed.Length);
        if (placeholder.Exists())
            placeholder.Enabled = processed.Length == 0;

        var layoutText = ToLayoutForm(processed);
        if (m_InputTextCache.Update(layoutText, m_TextComponent.Settings with { Truncate = false }))
            LayoutPass.MarkDirty(RectTransform);
        if (!m_AllowInput)
            m_DrawStart = m_DrawEnd = 0;
        SetDrawRangeToContainCaretPosition(m_AllowInput ? caretSelectPositionInternal : layoutText.Length);
        ShowText(m_TextComponent, processed[m_DrawStart..m_DrawEnd], layoutText[m_DrawStart..m_DrawEnd]);
        SetCaretVisible();
        MarkGeometryAsDirty();
    }

    protected internal override void OnBeforeDraw()
    {
        if (m_TextComponent.Exists() && m_TextComponent.Settings != _shownSettings)
            UpdateLabel();
        AssignPositioningIfNeeded();
    }

    /// <summary>What a player types is shown as typed: tags would hide characters from under the caret.</summary>
    private void EnforceTextHOverflow(Text label)
    {
        label.Wrap = multiLine;
        label.RichText = false;
    }

    private void SetDrawRangeToContainCaretPosition(int caretPos)
    {
        if (multiLine)
            ShowLinesAround(m_InputTextCache.LineOf(caretPos));
        else
            ShowCharactersAround(caretPos);
    }

    private void ShowCharactersAround(int caretPos)
    {
        var characters = m_InputTextCache.Characters;
        var room = m_InputTextCache.Settings.Extents.X + LineBreaker.Tolerance;
        m_DrawEnd = Math.Min(m_DrawEnd, m_InputTextCache.VisibleCount);
        if (caretPos > m_DrawEnd || (caretPos == m_DrawEnd && m_DrawStart > 0))
        {
            m_DrawStart = m_DrawEnd = caretPos;
            while (m_DrawStart > 0 && characters[m_DrawStart - 1].Width <= room)
                room -= characters[--m_DrawStart].Width;
        }
        else
        {
            m_DrawStart = m_DrawEnd = Math.Min(m_DrawStart, caretPos);
        }

        while (m_DrawEnd < m_InputTextCache.VisibleCount && characters[m_DrawEnd].Width <= room)
            room -= characters[m_DrawEnd++].Width;

        // Wide characters inserted before the caret can push it out of a range that held it before.
        if (caretPos > m_DrawEnd)
            ShowCharactersAround(caretPos);
    }

    private void ShowLinesAround(int caretLine)
    {
        var layout = m_InputTextCache;
        var first = Math.Min(layout.LineOf(m_DrawStart), caretLine);
        var last = first;
        while (last + 1 < layout.Lines.Length && Fit(first, last + 1))
            last++;

        first = last = Math.Max(last, caretLine);
        while (first > 0 && Fit(first - 1, last))
            first--;

        m_DrawStart = layout.Lines[first].Start;
        m_DrawEnd = layout.LineEnd(last);

        // Where a line wraps between ideographs or inside a word, its last character is no separator and has to be shown.
        if (m_DrawEnd < layout.VisibleCount && layout.Text[m_DrawEnd] != '\n')
            m_DrawEnd++;

        bool Fit(int top, int bottom) =>
            layout.Lines[top].Top - layout.Lines[bottom].Bottom <= layout.Settings.Extents.Y + LineBreaker.Tolerance;
    }
}
