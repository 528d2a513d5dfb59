namespace Client;

/// <summary>The data of the two windows that show a web page.</summary>
public sealed class WebViewParam
{
    public string url = "";
    public string title = "";
}
