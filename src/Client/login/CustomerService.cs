namespace Client;

/// <summary>Opens the customer service's page. An instance serves one button and asks once at a time.</summary>
public sealed class CustomerService
{
    private bool m_clickService;

    /// <param name="done">Always runs; true if the page has gone to the browser.</param>
    public static void Open(Action<bool>? done = null) => TessivURLBundle.shareInstance().serviceURL((error, url) =>
    {
        var isInBrowser = error.isNone() && LocalPages.Visit(url);
        done?.Invoke(isInBrowser);
    });

    public void OnClick()
    {
        if (m_clickService)
            return;

        m_clickService = true;
        Open(_ => m_clickService = false);
    }
}
