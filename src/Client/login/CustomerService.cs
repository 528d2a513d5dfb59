namespace Client;

/// <summary>Opens the customer service's page in the browser. An instance serves one button and asks once at a time.</summary>
public sealed class CustomerService
{
    private bool m_clickService;

    /// <param name="done">Always runs; true if the platform knew the address.</param>
    public static void Open(Action<bool>? done = null) => TessivURLBundle.shareInstance().serviceURL((error, url) =>
    {
        var found = error.isNone() && Device.IsWebAddress(url);
        if (found)
            TessivSDKUtils.shareInstance().OpenBrowser(url);
        done?.Invoke(found);
    });

    public void OnClick()
    {
        if (m_clickService)
            return;

        m_clickService = true;
        Open(_ => m_clickService = false);
    }
}
