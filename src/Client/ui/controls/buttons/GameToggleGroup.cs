namespace Client;

/// <summary>A tab bar: keeps exactly one of its tabs selected and reports changes.</summary>
public class GameToggleGroup : Component
{
    public List<GameToggleTab> m_tabs = [];

    private int m_selectedIndex;
    private int m_prevSelectedIndex;
    private bool m_isTabsInited;

    /// <summary>Told the index of the newly selected tab.</summary>
    public event Action<int>? ToggleEvent;

    /// <summary>Joins the tabs and selects one, without telling the group's listeners. An index of no tab selects nothing.</summary>
    /// <param name="startIndex">The tab to select.</param>
    /// <param name="isToggle">Whether the tabs' own listeners are told.</param>
    public void CreateGroup(int startIndex, bool isToggle)
    {
        JoinTabs();
        if (startIndex < 0 || startIndex >= m_tabs.Count)
            return;

        if (startIndex != m_selectedIndex)
            TabAt(m_selectedIndex)?.Toggle(false, isToggle);
        Select(startIndex, isToggle);
    }

    public void AddTab(GameToggleTab tab)
    {
        JoinTabs();
        m_tabs.Add(tab);
        tab.SetIndex(m_tabs.Count - 1, OnToggle);
    }

    /// <summary>The other tabs keep their indices, so it suits the last tab.</summary>
    public void RemoveTab(GameToggleTab tab) => m_tabs.Remove(tab);

    public void OnToggle(int toggleIndex, bool needInvoke)
    {
        if (toggleIndex == m_selectedIndex)
            return;

        TabAt(m_selectedIndex)?.Toggle(false, needInvoke);
        Select(toggleIndex, needInvoke);
        Guard.Each(ToggleEvent, m_selectedIndex);
    }

    public void ToggleCurrentTab() => TabAt(m_selectedIndex)?.Toggle(true, true);

    public int GetCurrentTabIndex() => m_selectedIndex;

    public int GetPrevTabIndex() => m_prevSelectedIndex;

    public void AddListener(Action<int>? callback) => ToggleEvent += callback;

    public void RemoveAllListener() => ToggleEvent = null;

    private GameToggleTab? TabAt(int index) => m_tabs.ElementAtOrDefault(index);

    private void Select(int index, bool needInvoke)
    {
        m_prevSelectedIndex = m_selectedIndex;
        m_selectedIndex = index;
        TabAt(index)?.Toggle(true, needInvoke);
    }

    private void JoinTabs()
    {
        if (m_isTabsInited)
            return;

        m_isTabsInited = true;
        for (var i = 0; i < m_tabs.Count; i++)
            m_tabs[i].SetIndex(i, OnToggle);
    }
}
