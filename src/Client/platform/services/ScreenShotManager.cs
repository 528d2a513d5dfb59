namespace Client;

/// <summary>Tells the game of the screenshots that the player takes, where the device reports them.</summary>
public sealed class ScreenShotManager : Component
{
    private const string ClassName = "com.game.androidplugin.ScreenShotListenManager";

    private static ScreenShotManager? s_instance;

    private readonly ISdkObject? m_object = SdkBridge.Class(ClassName).Call<ISdkObject>("getInstance");
    private bool m_hasListener;

    public static ScreenShotManager shareInstance() => s_instance = s_instance.OrNull()
        ?? new SceneObject(nameof(ScreenShotManager), TessivSDK.shareInstance().Object).Add<ScreenShotManager>();

    /// <summary>Listens once the player has allowed it.</summary>
    public void startListen() => ActivityBridge.requestPermissions(["android.permission.READ_EXTERNAL_STORAGE"], (code, names, results) =>
    {
        if (!ActivityBridge.IsPermissionsGranted(code, names, results))
            return;

        m_object.Call("startListen");
        m_hasListener = true;
    });

    public void stopListen()
    {
        if (m_hasListener)
            m_object.Call("stopListen");
        m_hasListener = false;
    }

    /// <summary>Replaces the callback, which gets the picture's path.</summary>
    public void setListener(Action<string>? callback) => m_object.Call("setListener", new OnScreenShotListener(callback));

    private sealed class OnScreenShotListener(Action<string>? callback)
        : SdkListener($"{ClassName}$OnScreenShotListener", ("onShot", callback));
}
