/*
 * Draws the account twice: at once from the session, and again from the user profile when that has
 * been loaded. BindUIData makes the first drawing and asks for the profile, and the message that
 * answers sets m_bHasLoadUserProfile and calls Refresh. A tap on a binding button sends
 * BindindAccount, and its finished message leads back to Refresh.
 */
namespace Client;

/// <summary>The account centre: who is logged in and by which route, what is bound to the account, and the way to another.</summary>
public sealed class UI_Win_AccountMgrMediator(SceneObject go) : WindowMediator<UI_Win_AccountMgrView>(go)
{
    private bool m_bHasLoadUserProfile;

    protected override void Listen()
    {
        On(CmdConstant.LoadAccountProfileFinished, () => m_bHasLoadUserProfile = true);
        // Refresh reads the flag set by the handler above, so for the shared message the flag has
        // to be set first.
        On([CmdConstant.LoadAccountProfileFinished, CmdConstant.BindindAccountFinished], Refresh);
    }

    protected override void BindUIData()
    {
        Refresh();
        Notify(CmdConstant.LoadAccountProfile);
    }

    protected override void BindUIEvent()
    {
        view.m_UI_BindingTessiv.AddBindClickEvent(() => Bind(TessivLoginType.Tessiv_PASSPORT));
        view.m_UI_BindingGameCenter.AddBindClickEvent(() => Bind(TessivLoginType.GAMECENTER));
        view.m_UI_Change.OnClick(() => UI.s_AccountSwitch.Show());
        view.m_UI_Model_Window_Type2.setCloseHandle(Close);
    }

    private static void ShowBinding(UI_Item_accountMgrBinding_SubView item, TessivUserBindingProfile? binding)
    {
        // A null binding compares as not true, so it counts as unbound: the name is empty and the
        // bind button shows.
        var isBound = binding?.isHasBound() == true;
        item.SetBindInfo(isBound, isBound ? binding!.getDisplayName() : "");
    }

    private void Refresh()
    {
        LoginRoute.ShowCurrent(view.m_lbl_accountID_LanguageText, view.m_lbl_logName_LanguageText, view.m_img_logIcon_PolygonImage);
        // Until a load has finished the profile is taken as null, which hides the binding rows and
        // the warning and leaves only the session's data.
        var profile = m_bHasLoadUserProfile ? TessivAccountManagementGuideline.shareInstance().getUserProfile() : null;
        view.m_UI_BindingMachine.SetVisible(profile != null);
        view.m_UI_BindingTessiv.SetVisible(profile != null);
        view.m_UI_BindingGameCenter.SetVisible(profile != null && LoginRoute.HasGameCenter);

        // A passport is kept in the data folder too, so the warning holds with one.
        view.m_safe.SetVisible(profile != null);
        if (profile != null)
            ShowProfile(profile);
    }

    private void ShowProfile(TessivUserProfile profile)
    {
        // Replaces the id that ShowCurrent has just written from the session with the one in the
        // profile.
        view.m_lbl_accountID_LanguageText.text = Text(100102, profile.getTessivID());
        // Passed as bound in every state, so this row never offers a bind button; only its text
        // tells the states apart, such as 100106 for BIND_CURRENT_DEVICE.
        view.m_UI_BindingMachine.SetBindInfo(true, Text(profile.getDeviceBindState() switch
        {
            GuestBindState.BIND_CURRENT_DEVICE => 100106,
            GuestBindState.BIND_NO_CURRENT_DEVICE => 100107,
            _ => 570029,
        }));

        ShowBinding(view.m_UI_BindingTessiv, profile.getBindingProfile(TessivLoginType.Tessiv_PASSPORT));
        if (LoginRoute.HasGameCenter)
            ShowBinding(view.m_UI_BindingGameCenter, profile.getBindingProfile(TessivLoginType.GAMECENTER));
    }

    private void Bind(TessivLoginType type)
    {
        // The time spent in the platform's screens must not count against the connection.
        FindProxy<NetProxy>()?.SetHeartSend();
        Notify(CmdConstant.BindindAccount, type);
    }
}
