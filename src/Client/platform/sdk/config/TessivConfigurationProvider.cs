/*
 * Wraps the Java configuration object. The constructor gives it the application and the game
 * delegate, and the setters then write the edition's values straight into it.
 */
namespace Client;

/// <summary>Carries the chosen edition's configuration to the SDK.</summary>
public sealed class TessivConfigurationProvider : TessivObject
{
    /// <summary>
    /// The $ is Java's notation for a nested class.
    /// </summary>
    private const string Families = "com.tessiv.sdk.TessivSDKConstant$TessivFamily";
    private const string Centers = "com.tessiv.sdk.TessivSDKConstant$TessivIDC";

    /// <summary>
    /// Needs the running application and the shared TessivSDK, whose game delegate is handed over
    /// before any setter can be called.
    /// </summary>
    public TessivConfigurationProvider() : base(SdkBridge.New("com.tessiv.sdk.TessivConfigurationProvider", null, "", "", "", null))
    {
        mObject.Call("setApplication", ActivityBridge.getApplication());
        mObject.Call("setGameDelegate", TessivSDK.shareInstance().getGameDelegate());
    }

    /// <summary>
    /// The enum travels by its member name, so TessivFamily.Zorvel looks for a Java constant
    /// "Zorvel". Renaming a member on one side only breaks the lookup; the two centre setters work
    /// the same way with TessivIDC.
    /// </summary>
    public void setFamily(TessivFamily family) => mObject.Call("setFamily", EnumToObject(family.ToString(), Families));

    public void setGameId(string gameId) => mObject.Call("setGameId", gameId);

    public string getGameId() => CallText("getGameId");

    public void setSecretKey(string key) => mObject.Call("setSecretKey", key);

    public void setRegionalCenter(TessivIDC center) => mObject.Call("setRegionalCenter", EnumToObject(center.ToString(), Centers));

    public void setDataCenter(TessivIDC center) => mObject.Call("setDataCenter", EnumToObject(center.ToString(), Centers));

    public void setAppId(string appId) => mObject.Call("setAppId", appId);

    public void setPaymentKey(string key) => mObject.Call("setPaymentKey", key);

    public void setSwitchHttps(bool on) => mObject.Call("setSwitchHttps", on);

    public void setChinaMainland(bool on) => mObject.Call("setChinaMainland", on);

    public void setUseExternalStorage(bool on) => mObject.Call("setUseExternalStorage", on);

    public void setPushMessageCustomHandle(bool on) => mObject.Call("setPushMessageCustomHandle", on);
}
