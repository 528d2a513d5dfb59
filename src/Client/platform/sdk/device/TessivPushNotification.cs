/*
 * Registers the current session's user id with the Java push service and remembers whether that
 * was done, so a session must exist before initialize is called.
 */
namespace Client;

/// <summary>Binds the platform's push messages to the user who is logged in.</summary>
public sealed class TessivPushNotification : TessivObject
{
    private bool m_isInitialized;

    private TessivPushNotification()
        : base(SdkBridge.Class("com.tessiv.sdk.push.TessivFCMPushNotification").Call<ISdkObject>("sharedInstance"))
    {
    }

    public static bool IsInitialized => shareInstance().m_isInitialized;

    public static TessivPushNotification shareInstance() => SdkBridge.Shared(() => new TessivPushNotification());

    public void initialize()
    {
        // Drops any earlier binding first, so calling this again after a change of user binds only
        // the new id.
        uninitialize();
        mObject.Call("initialize", TessivSession.currentSession.getTessivId());
        m_isInitialized = true;
    }

    public void uninitialize()
    {
        mObject.Call("uninitialize");
        m_isInitialized = false;
    }

    public void onMessageUpdateState(TessivObject intent) =>
        SdkBridge.Class("com.tessiv.sdk.push.TessivMessageMarker").Call("onMessageUpdateState", intent.GetObject());
}
