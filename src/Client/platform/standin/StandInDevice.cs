/*
 * Answers requests for device functions, push messages and the community portal from the desktop's
 * own functions or with fixed values. Listeners are called directly, before the method returns,
 * without the request handling of StandInSdk. The three services share no state; sharing and the
 * portal's browser both end in the toast of StandInTexts.
 */
namespace Client;

/// <summary>The device's small services, as far as a desktop has them.</summary>
internal sealed class StandInDevice(StandInSdk sdk) : ISdkObject
{
    public string GuestDeviceId => sdk.Store.DeviceId;

    /// <summary>
    /// Depends on the token in the switches alone. FetchGoogleToken passes it as the success flag,
    /// so an empty token is answered with false.
    /// </summary>
    public bool IsGooglePlayServicesAvailable => sdk.Switches.ExternalToken.Length > 0;

    public bool IsNetworkConnected(ISdkObject? application) => Device.IsNetworkReachable;

    public string GetCountryCode(ISdkObject? application) => Device.Country;

    public void ShowToast(string message) => Device.ShowToast(message);

    public void ShowMsgBox(string message, string title, string button, SdkListener listener)
    {
        Device.ShowMessageBox(title, message, button);
        // A single button leaves no choice, so the result of the box is ignored and the answer is
        // true.
        listener.Receive("onComplete", true);
    }

    /// <summary>
    /// The result 0 stands for the confirm button, whose label is passed first; any other result is
    /// answered with false.
    /// </summary>
    public void ShowMsgBox(string message, string title, string confirm, string cancel, SdkListener listener) =>
        listener.Receive("onComplete", Device.ShowMessageBox(title, message, confirm, cancel) == 0);

    public void OpenBrowser(string address) => Device.OpenUrl(address);

    public void ShareMore(string title, string message, string imagePath) => StandInTexts.ToastNotAvailable();

    public void FetchGoogleToken(SdkListener listener) =>
        listener.Receive("onComplete", IsGooglePlayServicesAvailable, sdk.Switches.ExternalToken);
}

/// <summary>There are no push messages on a desktop: no token, and nothing to bind.</summary>
internal sealed class StandInPush : StandInService
{
    public string? UserId { get; private set; }

    public void FetchToken(SdkListener listener) => listener.Receive("onComplete", "");

    public void Initialize(string userId) => UserId = userId;

    public void Uninitialize() => UserId = null;

    public void OnMessageUpdateState(ISdkObject? intent)
    {
    }
}

/// <summary>There is no community portal on a desktop: it is ready at once, hides its entrance and has no messages.</summary>
internal sealed class StandInPortal : ISdkObject
{
    public ISdkObject Instance => this;

    public SdkPortalParams? SdkParams { get; set; }

    public SdkListener? PalvoMsgReddotListener { get; set; }

    public bool InComBat { get; set; }

    public bool IsRunning { get; private set; }

    public void Initialize(ISdkObject? activity, SdkListener listener)
    {
        // Set before the listener is called, so a callback that reads IsRunning already sees true.
        // Completion is reported before the entrance is hidden.
        IsRunning = true;
        listener.Receive("onInitComplete");
        listener.Receive("onShowEntrance", false);
    }

    public void StartBrowser(ISdkObject? activity) => StandInTexts.ToastNotAvailable();

    /// <summary>
    /// The answer goes to PalvoMsgReddotListener, so without one set beforehand the check passes
    /// silently.
    /// </summary>
    public void CheckNewNoticeMessage(ISdkObject? activity) => PalvoMsgReddotListener?.Receive("onMsgReddot", false);

    public void OnResume() => IsRunning = true;

    public void OnPause() => IsRunning = false;

    public void OnDestroy() => IsRunning = false;
}

/// <summary>What the stand-in tells the player itself.</summary>
internal static class StandInTexts
{
    public static void ToastNotAvailable() => TessivSDKUtils.shareInstance().ShowToast(Text(1906010));
}
