namespace Client;

/// <summary>Binds the platform's push messages to the user who is logged in.</summary>
public sealed class TessivPushNotification : TessivObject
{
    private bool _isInitialized;

    private TessivPushNotification()
        : base(SdkBridge.Class("com.tessiv.sdk.push.TessivFCMPushNotification").Call<ISdkObject>("sharedInstance"))
    {
    }

    public static bool IsInitialized => shareInstance()._isInitialized;

    public static TessivPushNotification shareInstance() => SdkBridge.Shared(() => new TessivPushNotification());

    public void initialize()
    {
        uninitialize();
        mObject.Call("initialize", TessivSession.currentSession.getTessivId());
        _isInitialized = true;
    }

    public void uninitialize()
    {
        mObject.Call("uninitialize");
        _isInitialized = false;
    }

    public void onMessageUpdateState(TessivObject intent) =>
        SdkBridge.Class("com.tessiv.sdk.push.TessivMessageMarker").Call("onMessageUpdateState", intent.GetObject());
}
