/*
 * Fills one tab and replaces its listeners, so a reused tab reports only its latest index; the
 * starting state is set without a call.
 */
namespace Client;

/// <summary>One tab of the column.</summary>
public partial class UI_Common_ToggleItem_SubView
{
    public void SetInfo(bool isOn, int index, string? txt, Action<bool, int>? callback)
    {
        var toggle = m_UI_Common_ToggleItem_GameToggle;
        m_lbl_label_LanguageText.text = txt;
        toggle.ValueChanged.RemoveAllListeners();
        toggle.ValueChanged.AddListener(value => callback?.Invoke(value, index));
        toggle.SetIsOnWithoutNotify(isOn);
    }
}
