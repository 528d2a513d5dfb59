namespace Client;

/// <summary>The buttons that repeat the last mixing or resolving on many pieces.</summary>
internal sealed class QuickOperation(UI_Win_MaterialView window)
{
    private const int CountText = 145048, AllText = 200024;
    private const int Few = 10;

    private int m_itemId;

    public void Remember(int itemId) => m_itemId = itemId;

    public void Forget() => m_itemId = 0;

    public void Hide() => window.m_pl_quick.SetVisible(false);

    /// <param name="itemId">Nothing is offered unless it is the remembered one.</param>
    /// <param name="most">How often it could be done.</param>
    /// <param name="action">Gets the count, and whether that is all.</param>
    public void Offer(int itemId, long most, Action<long, bool> action)
    {
        if (itemId != m_itemId)
            Forget();
        window.m_pl_quick.SetVisible(m_itemId != 0 && most >= 2);
        window.m_btn_quick2.SetVisible(most > Few);
        Bind(window.m_btn_quick1, Text(CountText, Math.Min(most, Few)), Math.Min(most, Few), isMax: false);
        Bind(window.m_btn_quick2, Text(AllText), most, isMax: true);

        void Bind(MiniButtonSubView button, string caption, long count, bool isMax)
        {
            button.SetText(caption);
            button.m_btn_languageButton_GameButton.OnClick(() =>
            {
                action(count, isMax);
                Hide();
            });
        }
    }
}
