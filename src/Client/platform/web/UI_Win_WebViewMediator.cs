/*
 * Loads the address from the window's data into the web view and closes the window on the page's
 * request, the frame's close button or the back key.
 */
namespace Client;

/// <summary>A web page in a framed window, above everything else.</summary>
public sealed class UI_Win_WebViewMediator(SceneObject go) : WindowMediator<UI_Win_WebViewView>(go)
{
    public const string NameMediator = nameof(UI_Win_WebViewMediator);

    public override bool onMenuBackCallback()
    {
        Close();
        return true;
    }

    protected override void InitData()
    {
        var page = view.data as WebViewParam;
        // Without a web view inside, the window still gets its title and close button.
        if (view.gameObject.GetInChildren<WebView>() is { } webView)
        {
            webView.Load(page?.url);
            webView.OnShouldClose += Close;
            Log.Info($"Frame:{webView.Frame}");
        }

        view.m_bg.setWindowTitle(page?.title);
        view.m_bg.setCloseHandle(Close);
    }

}
