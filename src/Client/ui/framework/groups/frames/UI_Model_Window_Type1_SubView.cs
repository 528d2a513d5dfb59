namespace Client;

/// <summary>The large frame whose side tabs switch pages. Tabs count from 0; one that is not registered is ignored.</summary>
public partial class UI_Model_Window_Type1_SubView
{
    private readonly UI_Model_SideToggle_SubView?[] m_pageItems = new UI_Model_SideToggle_SubView?[4];

    /// <summary>Registers a tab, with its only listener.</summary>
    public void AddPageListener(int index, Action<bool>? call)
    {
        UI_Model_SideToggle_SubView[] tabs = [m_pl_side1, m_pl_side2, m_pl_side3, m_pl_side4];
        if (tabs.ElementAtOrDefault(index) is not { } tab)
            return;

        m_pageItems[index] = tab;
        tab.m_ck_ck_GameToggle.ValueChanged.RemoveAllListeners();
        tab.m_ck_ck_GameToggle.ValueChanged.AddListener(call);
    }

    public void ActivePage(int index) => m_pageItems.ElementAtOrDefault(index)?.m_ck_ck_GameToggle.IsOn = true;

    public void ShowRedDotInPageSide(int index, int num) => m_pageItems.ElementAtOrDefault(index)?.m_UI_Common_Redpoint.ShowRedPoint(num);
}
