namespace Client;

/// <summary>Tells the game of the screenshots that the player takes, where the device reports them.</summary>
public sealed class ScreenShotManager : Component
{
    private const string ClassName = "com.game.androidplugin.ScreenShotListenManager";

    private static ScreenShotManager? _instance;

    private readonly ISdkObject? mObject = SdkBridge.Class(ClassName).Call<ISdkObject>("getInstance");
    private bool mHasListener;

    public static ScreenShotManager shareInstance() => _instance = _instance.OrNull()
        ?? new SceneObject(nameof(ScreenShotManager), TessivSDK.shareInstance().Object).Add<ScreenShotManager>();

    /// <summary>Listens once the player has allowed it.</summary>
    public void startListen() => ActivityBridge.requestPermissions(["android.permission.READ_EXTERNAL_STORAGE"], (code, names, results) =>
    {
        if (!ActivityBridge.IsPermissionsGranted(code, names, results))
            return;

        mObject.Call("startListen");
        mHasListener = true;
    });

    public void stopListen()
    {
        if (mHasListener)
            mObject.Call("stopListen");
        mHasListener = false;
    }

    /// <summary>Replaces the callback, which gets the picture's path.</summary>
    public void setListener(Action<string>? callback) => mObject.Call("setListener", new OnScreenShotListener(callback));

    private sealed class OnScreenShotListener(Action<string>? callback)
        : SdkListener($"{ClassName}$OnScreenShotListener", ("onShot", callback));
}
