namespace Client;

/// <summary>The activity that hosts the game: its results, its permissions and its local notifications.</summary>
public static class ActivityBridge
{
    public const int REQUEST_PERMISSION_CODE = 100001;

    public static ISdkObject? currentActivity => SdkBridge.Class("engine.Player").Field<ISdkObject>("currentActivity");

    public static ISdkObject? getIntent() => currentActivity.Call<ISdkObject>("getIntent");

    public static ISdkObject? getApplication() => currentActivity.Call<ISdkObject>("getApplication");

    public static void startActivityForResult(ISdkObject? intent, int requestCode) =>
        currentActivity.Call("startActivityForResult", intent, requestCode);

    /// <summary>Replaces the activity's listener, and forgets who asked for permissions.</summary>
    public static void setActivityListener(Action<int, int, TessivObject>? onActivityResult, Action<TessivObject>? onNewIntent)
    {
        ActivityListener.m_callback1 = null;
        currentActivity.Call("setActivityListener", new ActivityListener(onActivityResult, onNewIntent));
    }

    /// <summary>A second request before the first answer takes that answer over.</summary>
    public static void requestPermissions(string[] permissions, PermissionsCallback? callback)
    {
        ActivityListener.m_callback1 = callback;
        SdkBridge.Class("android.support.v4.app.ActivityCompat")
            .Call("requestPermissions", currentActivity, permissions, REQUEST_PERMISSION_CODE);
    }

    /// <summary>An answer without results is a cancelled request, and grants nothing.</summary>
    public static bool IsPermissionsGranted(int requestCode, string[] permissions, int[] grantResults) =>
        requestCode == REQUEST_PERMISSION_CODE && grantResults.Length > 0 && grantResults.All(result => result == 0);

    /// <param name="delayTime">In seconds.</param>
    public static void ShowNotification(int notificationID, string content, int delayTime) =>
        currentActivity.Call("ShowNotification", notificationID, content, delayTime);

    public static void ClearAllNotifications() => currentActivity.Call("ClearAllNotifications");

    private sealed class ActivityListener(Action<int, int, TessivObject>? onResult, Action<TessivObject>? onNewIntent) : SdkListener(
        "ActivityBridgeListener",
        ("onRequestPermissionsResult", new PermissionsCallback((code, names, results) => m_callback1?.Invoke(code, names, results))),
        ("onActivityResult", onResult),
        ("onNewIntent", onNewIntent))
    {
        public static PermissionsCallback? m_callback1;
    }
}
