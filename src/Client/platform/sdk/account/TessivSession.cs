namespace Client;

/// <summary>A login at the platform. Its user id and access key are the account and the password at the login server.</summary>
public sealed class TessivSession(ISdkObject? handle) : TessivObject(handle)
{
    /// <summary>Never null, but without a handle before a login.</summary>
    public static TessivSession currentSession => new(SessionClass.Field<ISdkObject>("currentSession"));

    private static ISdkObject SessionClass => SdkBridge.Class("com.tessiv.sdk.account.TessivSession");

    public static void invalidateCurrentSession() => SessionClass.Call("invalidateCurrentSession");

    public string getTessivId() => CallText("getTessivId");

    public string getAccesskey() => CallText("getAccesskey");

    public TessivLoginType getLoginType() => (TessivLoginType)ObjectToEnum(CallObject("getLoginType"));

    public bool isHasBind() => mObject.Call<bool>("isHasBind");

    public string getThirdPlatformId() => CallText("getThirdPlatformId");

    public string getThirdPlatformAccessKey() => CallText("getThirdPlatformAccessKey");

    public bool isValid() => !isNull() && !mObject.Call<bool>("isSessionExpired");

    /// <summary>Leaves the keys out.</summary>
    public override string ToString() =>
        $"TessivSession Session loginType: {getLoginType()}\n"
        + $"TessivSession Session Tessiv Id: {getTessivId()}\n"
        + $"TessivSession Session bind state: {isHasBind()}\n"
        + $"TessivSession Session thirdPlatformId: {getThirdPlatformId()}\n";
}
