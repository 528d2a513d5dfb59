/*
 * Shows the current account and turns a tap on a route into a SwitchAccount message carrying that
 * route's type; the listener to that message does the switching.
 */
namespace Client;

/// <summary>Offers the routes into another account. A switch that succeeds reloads the game, which closes the window.</summary>
public sealed class UI_Win_AccountChangeMediator(SceneObject go) : WindowMediator<UI_Win_AccountChangeView>(go)
{
    protected override void BindUIData() =>
        LoginRoute.ShowCurrent(view.m_lbl_accountID_LanguageText, view.m_lbl_logName_LanguageText, view.m_img_logIcon_PolygonImage);

    protected override void BindUIEvent()
    {
        view.m_UI_GameCenter.SetVisible(LoginRoute.HasGameCenter);
        view.m_UI_GameCenter.OnClick(() => Switch(TessivLoginType.GAMECENTER));
        view.m_UI_Tessiv.OnClick(() => Switch(TessivLoginType.Tessiv_PASSPORT));
        view.m_UI_Machine.OnClick(() => Switch(TessivLoginType.GUEST));
        view.m_UI_Model_Window_Type2.setCloseHandle(Close);
        view.m_UI_Model_Window_Type2.setBackHandle(Close);
        // A guest session is already on this route, so the button is dead for it. The other two
        // buttons are not disabled for the type in use.
        view.m_UI_Machine.SetEnabled(TessivSession.currentSession.getLoginType() != TessivLoginType.GUEST);
    }

    private void Switch(TessivLoginType type) => Notify(CmdConstant.SwitchAccount, type);
}
