namespace Client;

/// <summary>The window of a web page that fills the screen.</summary>
public sealed class UI_Win_HyperlinksMediator(SceneObject go) : WindowMediator<UI_Win_HyperlinksView>(go)
{
    public const string NameMediator = nameof(UI_Win_HyperlinksMediator);

    public override bool onMenuBackCallback()
    {
        Close();
        return true;
    }

    protected override void InitData()
    {
        if (view.gameObject.GetInChildren<WebView>() is not { } webView)
            return;

        webView.Load((view.data as WebViewParam)?.url);
        webView.OnShouldClose += Close;
        CoreUtils.logService.Info($"Frame:{webView.Frame}");
    }

    protected override void BindUIEvent() => view.m_btn_close_GameButton.AddClickEvent(Close);

    private static void Close() => CoreUtils.uiManager.CloseUI(UI.s_WebFullView);
}
