using Engine.UI;

namespace Client;

/// <summary>The input field of every window. It can keep the caret out of stretches of its text, such as mentions.</summary>
public class GameInput : InputField
{
    private List<int>? m_charGroups;
    private int m_lastCarePos;

    /// <summary>What it held when its window has given it the keyboard.</summary>
    private string? m_givenText;

    /// <summary>Its window has given it the keyboard, and nothing has been typed: there is no edit that Escape or a tap could end.</summary>
    public bool IsUntouched => m_givenText == text && compositionString == "";

    /// <summary>Has the keyboard from the start, since its window has opened for it.</summary>
    public void TakeKeyboard()
    {
        m_givenText = text;
        Select();
    }

    /// <summary>Names the stretches as consecutive pairs of first and last position.</summary>
    public void SetCharGroup(List<int>? groups) => m_charGroups = groups;

    public int GetLastCarePos() => m_lastCarePos = Math.Min(m_lastCarePos, text.Length);

    public void SetLastCarePos(int pos)
    {
        m_lastCarePos = pos;
        ChangeSelectionPos(pos);
    }

    /// <summary>Moves the caret; a selection keeps its anchor.</summary>
    public void ChangeSelectionPos(int pos)
    {
        if (!hasSelection)
            selectionAnchorPosition = pos;
        selectionFocusPosition = pos;
        UpdateLabel();
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (!isFocused || selectionFocusPosition == m_lastCarePos)
            return;

        LeaveGroupAt(selectionFocusPosition);
        m_lastCarePos = selectionFocusPosition;
    }

    private void LeaveGroupAt(int caret)
    {
        if (m_charGroups == null)
            return;

        for (var i = m_charGroups.Count - 2; i >= 0; i -= 2)
        {
            var (start, end) = (m_charGroups[i], m_charGroups[i + 1]);
            if (caret <= start || caret > end)
                continue;

            ChangeSelectionPos(caret < m_lastCarePos ? start : end + 1);
            return;
        }
    }
}
