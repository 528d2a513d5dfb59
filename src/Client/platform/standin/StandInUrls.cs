/*
 * Answers each request for a page with an address built from the settings' site and a fixed page
 * name.
 */
namespace Client;

/// <summary>The platform's web pages, all below the site that the settings name.</summary>
internal sealed class StandInUrls(StandInSdk sdk) : StandInService
{
    /// <summary>
    /// Closing slashes of the site are cut, so it may be set with or without one. LocalPages
    /// compares addresses with this result for equality.
    /// </summary>
    public static string Page(string name) => $"{GameSettings.Current.PlatformSite.TrimEnd('/')}/{name}";

    public void ForumURL(SdkListener listener) => Answer(listener, "forum");

    public void LivechatURL(SdkListener listener) => Answer(listener, "chat");

    public void PaymentLivechatURL(SdkListener listener) => Answer(listener, "chat/payment");

    public void ServiceURL(SdkListener listener) => Answer(listener, "support");

    private void Answer(SdkListener listener, string page) => sdk.Answer(SdkRequest.Url, listener, "onComplete", () => Page(page));
}
