/*
 * Wraps the Java community portal singleton in a component that is made on first use. CheckState
 * drives the usual path: it fills a PalvoSDKParams, hands it over, starts the initialisation and
 * registers the red-dot listener. The other public methods pass straight through to the Java
 * object, and results come back through the two listener classes at the end.
 */
namespace Client;

/// <summary>The community portal: registers the player, tells whether its entrance and its red dot show, and opens it.</summary>
public sealed class PalvoSDK : Component
{
    private const string ClassName = "com.tessiv.android.PalvoSDK";

    private static PalvoSDK? s_instance;

    private readonly ISdkObject? m_object = SdkBridge.Class(ClassName).Call<ISdkObject>("getInstance");

    public static PalvoSDK shareInstance() =>
        s_instance = s_instance.OrNull() ?? new SceneObject("Palvo", TessivSDK.shareInstance().Object).Add<PalvoSDK>();

    /// <summary>The first callback hears once whether to show the entrance, the second of every change of the red dot.</summary>
    public void CheckState(
        string accountId, string name, string sdkid, string key, PalvoSDKParams.SkinType type,
        Action<bool>? onEntrance, Action<bool>? onRedDot)
    {
        // The order counts: the parameters go over before initialize, so that the portal starts
        // with this player's account and session key.
        Log.Info("PalvoSDK CheckState");
        var parameters = new PalvoSDKParams();
        parameters.setGameAccountId(accountId);
        parameters.setLandscape(true);
        parameters.setNickName(name);
        parameters.setSdkId(sdkid);
        parameters.setSessionkey(key);
        parameters.setSkinType(type);
        setSdkParams(parameters);
        initialize(
            () =>
            {
                // Asked for only in the ready callback, because the notice check needs an
                // initialised portal.
                checkNewNoticeMessage();
                Log.Info("PalvoSDK Init Successed");
            },
            show =>
            {
                onEntrance?.Invoke(show);
                Log.Info($"PalvoSDK Show Entrace={show}");
            });
        // Registered right after the initialize call, without waiting for its ready callback.
        setPalvoMsgReddotListener(hasRed =>
        {
            Log.Info($"PalvoSDK Has Red={hasRed}");
            onRedDot?.Invoke(hasRed);
        });
    }

    public void setSdkParams(PalvoSDKParams parameters) => m_object.Call("setSdkParams", parameters.GetObject());

    public void setPalvoMsgReddotListener(Action<bool>? listener) =>
        m_object.Call("setPalvoMsgReddotListener", new PalvoMsgReddotListener(listener));

    public void initialize(Action? onReady, Action<bool>? onEntrance) =>
        m_object.Call("initialize", ActivityBridge.currentActivity, new PalvoSDKInitListener(onReady, onEntrance));

    public void startBrowser() => m_object.Call("startBrowser", ActivityBridge.currentActivity);

    public void checkNewNoticeMessage() => m_object.Call("checkNewNoticeMessage", ActivityBridge.currentActivity);

    public void setInComBat(bool fighting) => m_object.Call("setInComBat", fighting);

    public void onResume() => m_object.Call("onResume");

    public void onPause() => m_object.Call("onPause");

    public void onDestroy() => m_object.Call("onDestroy");

    /// <summary>
    /// Passes the end of the game on to the Java side, so quitting needs no separate call of
    /// onDestroy.
    /// </summary>
    protected override void OnQuit() => onDestroy();

    /// <summary>
    /// Pairs each Java callback name with the action it runs. The names and the nested class name
    /// after the $ must match the Java interface exactly, as the compiler cannot check them.
    /// </summary>
    private sealed class PalvoSDKInitListener(Action? onReady, Action<bool>? onEntrance)
        : SdkListener($"{ClassName}$PalvoSDKInitListener", ("onInitComplete", onReady), ("onShowEntrance", onEntrance));

    private sealed class PalvoMsgReddotListener(Action<bool>? callback)
        : SdkListener($"{ClassName}$PalvoMsgReddotListener", ("onMsgReddot", callback));
}
