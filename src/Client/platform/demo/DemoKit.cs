using Engine.UI;

namespace Client;

/// <summary>What the demo's screens share.</summary>
internal static class DemoKit
{
    public const string GameCenterRefused = "多次取消登陆，需要到账号中心去登陆GameCenter！";

    public static TessivSDKUtils Utils => TessivSDKUtils.shareInstance();

    public static TessivLogin Login => TessivLogin.shareInstance();

    public static TessivUserProfile Profile => TessivAccountManagementGuideline.shareInstance().getUserProfile();

    public static void Toast(string text) => Utils.ShowToast(text);

    /// <summary>A copy of the template, which is an inactive button with a label.</summary>
    public static Button AddItem(Button template, SceneObject parent, string label, Action onClick)
    {
        var item = template.CopyObject(parent);
        item.Object.SetActive(true);
        item.Object.GetInChildren<Text>()!.text = label;
        item.Clicked.AddListener(onClick);
        return item;
    }

    /// <summary>Binds the push messages to the new user after a login, or tells why it failed.</summary>
    /// <returns>Whether somebody is logged in now.</returns>
    public static bool FinishLogin(TessivException? error, TessivSession? session)
    {
        if (error == null || (error.isNone() && session == null))
        {
            Toast("获取Token失败，请重新登陆！");
            return false;
        }

        if (error.isNone())
            TessivPushNotification.shareInstance().initialize();
        else if (error.getCode() == "111303")
            Toast(GameCenterRefused);
        else if (error.getUnderlyingException().getCode() == TessivSDKConstant.ErrorCode.Banned)
            Toast("账号被封！");
        else
            Toast($"登陆失败 错误码:{error.getCode()}");
        return error.isNone();
    }
}
