/*
 * Shows who is logged in and lets that user bind further login routes. The buttons are wired once
 * at creation, while onShow redraws all texts from the cached user profile each time the screen is
 * enabled. A bind button starts the SDK's flow, whose answer arrives in OnBound; a success reloads
 * the user and runs onShow again, so the new binding appears without reopening the screen.
 */
using Engine.UI;
using static Client.DemoKit;

namespace Client;

/// <summary>The demo's screen of the account and of the routes that are bound to it.</summary>
public sealed class TessivSDKAccountInfoUI : TessivSDKBaseUITemplate<TessivSDKAccountInfoUI>
{
    public Button mSwitch = null!;
    public Text mTessivID = null!;
    public Text mLoginType = null!;
    public Button mFacebookBind = null!;
    public Button mGooglePlayBind = null!;
    public Button mGameCenterBind = null!;
    public Button mTessivPassportBind = null!;
    public Text mBinTipText = null!;
    public Text mDeviceName = null!;
    public Text mFacebookName = null!;
    public Text mGooglePlayName = null!;
    public Text mGameCenterName = null!;
    public Text mTessivPassportName = null!;

    protected override void onBindUI()
    {
        mSwitch.Clicked.AddListener(() => TessivSDKSwitchAccountUI.ShowUI());
        mFacebookBind.Clicked.AddListener(() => Login.BindToFacebook(OnBound));
        mGooglePlayBind.Clicked.AddListener(() => Login.BindToGooglePlay(OnBound));
        mGameCenterBind.Clicked.AddListener(() => Login.BindToGameCenter(OnBound));
        mTessivPassportBind.Clicked.AddListener(() => Login.BindToTessivPassport(OnBound));
    }

    /// <summary>
    /// Reads the profile but does not load it, so a user must have been loaded before the screen
    /// opens.
    /// </summary>
    protected override void onShow()
    {
        Log.Info($"TessivSession currentSession:{TessivSession.currentSession}");
        var profile = Profile;
        mTessivID.text = $"TessivID:{profile.getTessivID()}";
        mLoginType.text = $"LoginType:{profile.getLoginType()}";
        mDeviceName.text = profile.getDeviceBindState() switch
        {
            GuestBindState.BIND_CURRENT_DEVICE => "已绑定(当前设备)",
            GuestBindState.BIND_NO_CURRENT_DEVICE => "已绑定(其它设备)",
            _ => "无",
        };

        // A binding's key is left out of the log: a guest's is all that its login needs.
        var bindings = profile.getBindingProfiles();
        Log.Info($"bindings:{bindings.Count} {string.Join(' ', bindings.Select(binding => binding.getType()))}");

        var hasFacebook = ShowBinding(profile.getBindingProfile(TessivLoginType.FACEBOOK), mFacebookName, mFacebookBind);
        var hasGooglePlay = ShowBinding(profile.getBindingProfile(TessivLoginType.GOOGLE_PLAY), mGooglePlayName, mGooglePlayBind);
        var hasPassport = ShowBinding(profile.getBindingProfile(TessivLoginType.Tessiv_PASSPORT), mTessivPassportName, mTessivPassportBind);
        // The name's parent is hidden, and with it the whole Game Center row, so that route has no
        // part in the tip below.
        mGameCenterName.Object.Parent!.SetActive(false);
        mBinTipText.Object.SetActive(!hasFacebook && !hasGooglePlay && !hasPassport);
    }

    /// <returns>Whether the route is bound.</returns>
    private static bool ShowBinding(TessivUserBindingProfile? binding, Text name, Button bind)
    {
        // A missing profile compares as false, just like an unbound one, so the binding is not
        // null wherever isBound is true.
        var isBound = binding?.isHasBound() == true;
        name.text = isBound ? binding!.getDisplayName() : "";
        bind.Object.SetActive(!isBound);
        return isBound;
    }

    /// <summary>
    /// The order of the cases matters: a null error means no answer came and must be caught before
    /// isNone is called. An owner ID beside an error names the Tessiv ID that already holds the
    /// account, which tells the user more than the bare code.
    /// </summary>
    private void OnBound(TessivException? error, string? ownerId)
    {
        if (error == null)
        {
            Toast("获取Token失败，请重新绑定！");
        }
        else if (error.isNone())
        {
            Toast("绑定成功!");
            // The result of the reload is ignored: onShow draws whatever profile is there
            // afterwards.
            TessivAccountManagementGuideline.shareInstance().loadUser((_, _) => onShow());
        }
        else if (!string.IsNullOrEmpty(ownerId))
        {
            Utils.ShowMsgBox($"绑定失败。改账号在游戏内已经绑定了Tessiv ID：{ownerId}", "账号绑定", "确认");
        }
        else
        {
            Toast(error.getCode() == "111405" ? GameCenterRefused : $"操作失败 错误码:{error.getCode()}");
        }
    }
}
