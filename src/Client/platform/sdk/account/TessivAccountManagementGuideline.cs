/*
 * Wraps the platform SDK's account management singleton and keeps a managed reference to the
 * compat proxy that is handed to it. The supported login types reach the SDK indirectly:
 * setSupportTypes stores a list in the proxy, and getSupportedLoginTypes converts that list when
 * it is asked. loadUser refreshes the list before its request, while loadUserFromServerOrCache
 * tries the held profile first and falls back to loadUser. TessivLogin takes its login and binding
 * scenes from here.
 */
namespace Client;

/// <summary>The SDK's account management: the user's profile, expired sessions, and the scenes of login and binding.</summary>
public sealed class TessivAccountManagementGuideline : TessivObject
{
    private const string Package = "com.tessiv.sdk.accountmanagementguideline";

    private TessivAccountManagerGuidelineCompatProxy? m_compatProxy;

    private TessivAccountManagementGuideline() : base(mClass.Call<ISdkObject>("sharedInstance"))
    {
    }

    private static ISdkObject mClass => SdkBridge.Class($"{Package}.TessivAccountManagementGuideline");

    public static TessivAccountManagementGuideline shareInstance() => SdkBridge.Shared(() => new TessivAccountManagementGuideline());

    public void setAccountManagementGuidelineDelegate(Action<TessivSession>? onSessionExpired) =>
        mObject.Call("setAccountManagementGuidelineDelegate", new TessivAccountManagementGuidelineDelegate(onSessionExpired));

    public void loadUser(Action<TessivException, TessivUserProfile>? callback)
    {
        // The types go in before the request. This also installs a proxy if there is none yet, so
        // no earlier call to setCompatProxy is needed.
        setSupportTypes(TessivSDK.shareInstance().supportTypes);
        mObject.Call("loadUser", new SceneListener("TessivAccountManagementGuideline$TessivAccountManagementGuidelineListener", callback));
    }

    /// <summary>Calls back inside the call if the held profile is that of the current session.</summary>
    public void loadUserFromServerOrCache(Action<TessivException, TessivUserProfile>? callback)
    {
        var profile = getUserProfile();
        var session = TessivSession.currentSession;
        // A profile left from another account fails the id or login type comparison and is loaded
        // anew. The profile holds a platform name, so "facebook" (index 4, plus 1) becomes 5,
        // which is FACEBOOK, before it is compared.
        if (profile.getBindingProfiles().Count > 0
            && profile.getTessivID() == session.getTessivId()
            && profile.getLoginTypeEnum() == session.getLoginType())
            callback?.Invoke(new TessivException(), profile);
        else
            loadUser(callback);
    }

    public TessivAccountLoginScene getAccountLoginScene() => new(CallObject("getAccountLoginScene", ActivityBridge.getApplication()));

    public TessivAccountBindScene getAccountBindScene() => new(CallObject("getAccountBindScene", ActivityBridge.getApplication()));

    /// <summary>The profile that was loaded last; without a handle before that.</summary>
    public TessivUserProfile getUserProfile() => new(CallObject("getUserProfile"));

    public string localStringByKey(string key) => mClass.Call<string>("localStringByKey", ActivityBridge.currentActivity, key) ?? "";

    public TessivAccountManagerGuidelineCompatProxy setCompatProxy(TessivAccountManagerGuidelineCompatProxy? proxy = null)
    {
        // A fresh proxy starts with an empty type list; types set on the previous proxy are not
        // carried over.
        m_compatProxy = proxy ?? new TessivAccountManagerGuidelineCompatProxy();
        mObject.Call("setCompatProxy", m_compatProxy);
        return m_compatProxy;
    }

    public TessivAccountManagerGuidelineCompatProxy? getCompatProxy() => m_compatProxy;

    /// <summary>
    /// Stores the caller's list itself, not a copy, so later changes to it show in the next
    /// getSupportedLoginTypes.
    /// </summary>
    public void setSupportTypes(List<string>? names) => (m_compatProxy ?? setCompatProxy()).mSupportLoginTypes = names;

    private sealed class TessivAccountManagementGuidelineDelegate(Action<TessivSession>? callback)
        : SdkListener($"{Package}.TessivAccountManagementGuidelineDelegate", ("onSessionExpired", callback));
}

/// <summary>Answers the account management's questions about the session and the login types of the edition.</summary>
public sealed class TessivAccountManagerGuidelineCompatProxy : ISdkObject
{
    public List<string>? mSupportLoginTypes = [];

    /// <summary>
    /// Reads the session on each call, so a new login needs no new proxy.
    /// </summary>
    public ISdkObject? getTessivSession() => TessivSession.currentSession.GetObject();

    public ISdkObject? getSupportedLoginTypes() => TessivObject.ListToList(mSupportLoginTypes);
}
