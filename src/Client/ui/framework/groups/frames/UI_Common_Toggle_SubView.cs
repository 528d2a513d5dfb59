using Engine.UI;

namespace Client;

/// <summary>A column of tabs, one for each text. It grows as needed and hides what is left over.</summary>
public partial class UI_Common_Toggle_SubView
{
    public readonly List<UI_Common_ToggleItem_SubView> m_toggles = [];

    /// <param name="onIndex">The tab that starts on, without a call.</param>
    /// <param name="txts">The tabs' texts.</param>
    /// <param name="callback">Hears a tab's new state and its index.</param>
    public void SetToggleInfo(int onIndex, IReadOnlyList<string> txts, Action<bool, int>? callback)
    {
        DisableToggle();

        // A tab that is shown while it is still on would switch the others off, and they would tell their listeners.
        foreach (var item in m_toggles)
            item.m_UI_Common_ToggleItem_GameToggle.SetIsOnWithoutNotify(false);
        while (m_toggles.Count < txts.Count)
            m_toggles.Add(new(m_UI_Common_Toggle.gameObject.Copy(m_pl_rect_VerticalLayoutGroup.Object).Rect()!));

        for (var i = 0; i < txts.Count; i++)
        {
            m_toggles[i].gameObject.SetActive(true);
            m_toggles[i].SetInfo(i == onIndex, i, txts[i], callback);
        }
    }

    public void DisableToggle()
    {
        foreach (var item in m_toggles)
            item.gameObject.SetActive(false);
    }

    protected override void BindEvent() => m_toggles.Add(m_UI_Common_Toggle);
}
