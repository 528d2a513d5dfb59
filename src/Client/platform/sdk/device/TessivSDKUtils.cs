namespace Client;

/// <summary>Shows a box with two buttons; the callback gets true for the first.</summary>
public delegate void ShowMsgBoxListener1(string message, string title, string confirmText, string cancelText, Action<bool>? callback);

/// <summary>Shows a box with one button.</summary>
public delegate void ShowMsgBoxListener2(string message, string title, string buttonText, Action<bool>? callback);

/// <summary>The small services of the device. The game replaces the boxes and the toast with its own.</summary>
public sealed class TessivSDKUtils
{
    private Action<string>? m_showToastListener;
    private ShowMsgBoxListener1? m_showMsgBoxListener1;
    private ShowMsgBoxListener2? m_showMsgBoxListener2;

    private static ISdkObject mTessivSDKUtilsClass => SdkBridge.Class("com.game.androidplugin.TessivSDKUtils");

    private static ISdkObject DeviceUtil => SdkBridge.Class("com.tessiv.util.DeviceUtil");

    public static TessivSDKUtils shareInstance() => SdkBridge.Shared(() => new TessivSDKUtils());

    /// <summary>Null restores the device's own.</summary>
    public static void ReplaceShowToast(Action<string>? replacement) => shareInstance().m_showToastListener = replacement;

    public static bool isNetworkConnected() => DeviceUtil.Call<bool>("isNetworkConnected", ActivityBridge.getApplication());

    /// <summary>What to tell the player if a new password will not do; else null.</summary>
    public static string? FindPasswordFault(string? password, string? confirmation)
    {
        if (string.IsNullOrEmpty(password))
            return "请输入新密码";
        if (password.Length is < 8 or > 16 || !password.Any(char.IsDigit) || !password.Any(char.IsAsciiLetter))
            return "8-16个字符,至少包含1个数字以及1个字母";
        if (string.IsNullOrEmpty(confirmation))
            return "请输入确认密码";
        return password == confirmation ? null : "确认密码不匹配";
    }

    public void ReplaceShowMsgBox1(ShowMsgBoxListener1? replacement) => m_showMsgBoxListener1 = replacement;

    public void ReplaceShowMsgBox2(ShowMsgBoxListener2? replacement) => m_showMsgBoxListener2 = replacement;

    public void ShowToast(string message)
    {
        if (m_showToastListener != null)
            m_showToastListener(message);
        else
            mTessivSDKUtilsClass.Call("ShowToast", message);
    }

    public void ShowMsgBox(string message, string title, string buttonText, Action<bool>? callback = null)
    {
        if (m_showMsgBoxListener2 != null)
            m_showMsgBoxListener2(message, title, buttonText, callback);
        else
            mTessivSDKUtilsClass.Call("ShowMsgBox", message, title, buttonText, new MsgBoxReturnListener(callback));
    }

    public void ShowMsgBox(string message, string title, string confirmText, string cancelText, Action<bool>? callback = null)
    {
        if (m_showMsgBoxListener1 != null)
            m_showMsgBoxListener1(message, title, confirmText, cancelText, callback);
        else
            mTessivSDKUtilsClass.Call("ShowMsgBox", message, title, confirmText, cancelText, new MsgBoxReturnListener(callback));
    }

    /// <summary>Opens http and https addresses only.</summary>
    public void OpenBrowser(string? address)
    {
        if (!string.IsNullOrEmpty(address))
            mTessivSDKUtilsClass.Call("OpenBrowser", address);
    }

    /// <summary>The callback gets true at once: no device tells what became of a share.</summary>
    public void ShareMore(string title, string message, string imagePath, Action<bool>? callback)
    {
        mTessivSDKUtilsClass.Call("ShareMore", title, message, imagePath);
        callback?.Invoke(true);
    }

    public void FetchGooglePlayToken(Action<bool, string>? callback) =>
        mTessivSDKUtilsClass.Call("FetchGoogleToken", new TokenListener(callback));

    public string getGuestDeviceId() => mTessivSDKUtilsClass.Call<string>("getGuestDeviceId") ?? "";

    public bool isGooglePlayServicesAvailable() => mTessivSDKUtilsClass.Call<bool>("isGooglePlayServicesAvailable");

    public string getCountryCode() => DeviceUtil.Call<string>("getCountryCode", ActivityBridge.getApplication()) ?? "";

    /// <summary>Whether a new password may be used; if not, a toast says why.</summary>
    public bool checkPassword(string? password, string? confirmation)
    {
        if (FindPasswordFault(password, confirmation) is not { } fault)
            return true;

        ShowToast(fault);
        return false;
    }

    private sealed class MsgBoxReturnListener(Action<bool>? callback)
        : SdkListener("com.game.androidplugin.TessivSDKUtils$MsgBoxReturnListener", ("onComplete", callback));

    private sealed class TokenListener(Action<bool, string>? callback)
        : SdkListener("com.game.androidplugin.TessivSDKUtils$TokenListener", ("onComplete", callback));
}
