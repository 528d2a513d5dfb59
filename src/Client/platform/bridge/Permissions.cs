namespace Client;

/// <summary>The answer to a request for permissions; a grant result of 0 means granted.</summary>
public delegate void PermissionsCallback(int requestCode, string[] permissions, int[] grantResults);

/// <summary>The framework's own way to runtime permissions. It shares no state with <see cref="ActivityBridge"/>.</summary>
public static class Permissions
{
    public const int REQUEST_PERMISSION_CODE = ActivityBridge.REQUEST_PERMISSION_CODE;

    private static ISdkObject Plugin => SdkBridge.Class("com.game.androidplugin.PermissionActivity");

    /// <summary>The callback of the latest request gets every answer, on the thread that brings it.</summary>
    public static void requestPermissions(string[] permissions, PermissionsCallback? callback)
    {
        PermissionActivityListener.m_callback1 = callback;
        Plugin.Call("requestPermissions", permissions, REQUEST_PERMISSION_CODE, new PermissionActivityListener());
    }

    public static bool IsPermissionsGranted(int requestCode, string[] permissions, int[] grantResults) =>
        ActivityBridge.IsPermissionsGranted(requestCode, permissions, grantResults);

    public static void GotoSetting(string message) => Plugin.Call("GotoSetting", message);

    private sealed class PermissionActivityListener()
        : SdkListener("PermissionActivityListener", ("onRequestPermissionsResult", new PermissionsCallback(OnResult)))
    {
        public static PermissionsCallback? m_callback1;

        protected override bool IsDirect => true;

        private static void OnResult(int requestCode, string[] permissions, int[] grantResults)
        {
            if (m_callback1 is not { } callback)
                return;

            Log.Info("onRequestPermissionsResult");
            callback(requestCode, permissions, grantResults);
        }
    }
}
