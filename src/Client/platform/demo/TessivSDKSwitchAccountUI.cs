/*
 * Wires each button to one login route, all of which report to OnSwitched. onShow fills the two
 * labels from the profile and installs Confirm as the login's check, and onHide takes it away
 * again, so the two must stay paired. After a finished login the screen closes and the main UI
 * opens; otherwise it stays up for another try.
 */
using Engine.UI;
using static Client.DemoKit;

namespace Client;

/// <summary>The demo's screen for logging in by another route. While it is shown, it confirms every switch.</summary>
public sealed class TessivSDKSwitchAccountUI : TessivSDKBaseUITemplate<TessivSDKSwitchAccountUI>
{
    public Button mFaceBook = null!;
    public Button mGooglePlay = null!;
    public Button mGameCenter = null!;
    public Button mDevice = null!;
    public Button mTessivPassport = null!;
    public Text mTessivID = null!;
    public Text mLoginType = null!;

    protected override void onBindUI()
    {
        mFaceBook.Clicked.AddListener(() => Login.SwitchToFacebook(OnSwitched));
        mGooglePlay.Clicked.AddListener(() => Login.SwitchToGooglePlay(OnSwitched));
        mGameCenter.Clicked.AddListener(() => Login.SwitchToGameCenter(OnSwitched));
        mDevice.Clicked.AddListener(() => Login.GuestLogin(OnSwitched));
        mTessivPassport.Clicked.AddListener(() => Login.SwitchToTessivPassport(OnSwitched));
        mGameCenter.Object.SetActive(false);
    }

    protected override void onShow()
    {
        var profile = Profile;
        // An empty TessivID counts as no known account, and both labels are then blanked instead
        // of showing a bare prefix.
        var isKnown = profile.getTessivID().Length > 0;
        mTessivID.text = isKnown ? $"TessivID:{profile.getTessivID()}" : "";
        mLoginType.text = isKnown ? $"LoginType:{profile.getLoginType()}" : "";
        Login.setCheckStateBox(Confirm);
    }

    protected override void onHide() => Login.setCheckStateBox(null);

    /// <summary>
    /// The order of the cases matters: CreateAccount is asked about whatever the session, and a
    /// switch without a valid session is accepted unasked, before the session's id is compared.
    /// </summary>
    private static void Confirm(string userId, AccountState state, TessivLoginType loginType, CheckStateReturn reply)
    {
        var session = TessivSession.currentSession;
        if (state == AccountState.CreateAccount)
            Ask("没有绑定过TessivID 要以全新Tessiv ID进入游戏吗？");
        else if (!session.isValid())
            reply(true);
        else if (session.getTessivId() == userId)
            Toast("已经是当前账号，无需切换");
        else
            Ask($"是否以TessivID {userId} 进入游戏吗？");

        // The box's answer goes straight to reply, so cancelling replies false.
        void Ask(string question) => Utils.ShowMsgBox(question, "提示", "确认", "取消", sure => reply(sure));
    }

    private static void OnSwitched(TessivException? error, TessivSession? session)
    {
        if (!FinishLogin(error, session))
            return;

        CloseUI();
        TessivSDKMainUI.ShowUI();
    }
}
