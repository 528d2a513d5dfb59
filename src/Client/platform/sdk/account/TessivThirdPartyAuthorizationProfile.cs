namespace Client;

/// <summary>An identity at an outside service: the service's name and the token that it gave.</summary>
public sealed class TessivThirdPartyAuthorizationProfile(ISdkObject? handle) : TessivObject(handle)
{
    public TessivThirdPartyAuthorizationProfile() : this(SdkBridge.New("com.tessiv.sdk.account.bean.TessivThirdPartyAuthorizationProfile"))
    {
    }

    public void setPlatform(string platform) => mObject.Call("setPlatform", platform);

    public string getPlatform() => CallText("getPlatform");

    public void setToken(string token) => mObject.Call("setToken", token);

    public string getToken() => CallText("getToken");

    public override string ToString() => $"platform:{getPlatform()} token:{(getToken().Length > 0 ? "***" : "")}";
}
