namespace Client;

/// <summary>The window of a web page that fills the screen.</summary>
public sealed class UI_Win_HyperlinksMediator(SceneObject go) : WindowMediator<UI_Win_HyperlinksView>(go)
{
    public const string NameMediator = nameof(UI_Win_HyperlinksMediator);

    // The window is not on the window stack, so it takes the back key as an alert does.
    private readonly BackKey m_backKey = new();

    public override void OnRemove()
    {
        base.OnRemove();
        CoreUtils.uiManager?.RemoveUIPopStack(m_backKey);
    }

    protected override void InitData()
    {
        if (view.gameObject.GetInChildren<WebView>() is not { } webView)
            return;

        webView.Load((view.data as WebViewParam)?.url);
        webView.OnShouldClose += Close;
        Log.Info($"Frame:{webView.Frame}");
    }

    protected override void BindUIEvent() => CoreUtils.uiManager.AddUIPopStack(m_backKey);

    private sealed class BackKey : UIPopValue
    {
        public override bool InvokePopMethod()
        {
            UI.s_WebFullView.Close();
            return true;
        }
    }
}
