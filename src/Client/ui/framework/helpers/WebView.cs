using Engine.UI;

namespace Client;

/// <summary>Shows one of the <see cref="LocalPages"/>. Of any other it shows the address and a button for the browser.</summary>
public sealed class WebView : Component
{
    public SceneObject? Reader;
    public LanguageText? PageText;
    public SceneObject? Referral;
    public LanguageText? Address;
    public GameButton? OpenButton;

    private const int BadAddressText = 1900012;

    /// <summary>Raised when the page has gone to the browser, so that its window can close.</summary>
    public event Action? OnShouldClose;

    /// <summary>Null until an http or https address is loaded that a browser could open.</summary>
    public string? Url { get; private set; }

    public Rect Frame => Object.Rect()!.Rect;

    public void Load(string? url)
    {
        var page = LocalPages.Read(url);
        Url = Device.IsWebAddress(url) && !LocalPages.IsPlaceholder(url) ? url : null;
        PageText?.text = page;
        Reader?.SetActive(page != null);
        Referral?.SetActive(page == null);

        // The query can hold the player's session, so it is not shown.
        Address?.text = Url == null
            ? Text(BadAddressText)
            : new Uri(Url).GetComponents(UriComponents.SchemeAndServer | UriComponents.Path, UriFormat.UriEscaped);
        OpenButton?.Object.SetActive(Url != null);
    }

    protected override void OnCreate() => OpenButton?.Clicked.AddListener(OpenInBrowser);

    private void OpenInBrowser()
    {
        if (Device.OpenUrl(Url))
            OnShouldClose?.Invoke();
        else
            Tip.CreateTip(BadAddressText).Show();
    }
}
