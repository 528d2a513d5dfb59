/*
 * Sends LoginAccount with the type of the tapped route and stays open until LoginAccountFinished
 * arrives, so the choice remains on screen while a login is not finished. The Game Center button
 * shows only where the platform supports that type.
 */
namespace Client;

/// <summary>Offers every route of logging in.</summary>
public sealed class UI_Win_LoginTypeMediator(SceneObject go) : WindowMediator<UI_Win_LoginTypeView>(go)
{
    protected override void Listen() => On(CmdConstant.LoginAccountFinished, Close);

    protected override void BindUIEvent()
    {
        view.m_UI_GameCenter.SetVisible(LoginRoute.HasGameCenter);
        view.m_UI_GameCenter.AddClickEvent(() => LogIn(TessivLoginType.GAMECENTER));
        view.m_UI_Tessiv.AddClickEvent(() => LogIn(TessivLoginType.Tessiv_PASSPORT));
        view.m_UI_Machine.AddClickEvent(() => LogIn(TessivLoginType.GUEST));
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
    }

    private void LogIn(TessivLoginType type) => Notify(CmdConstant.LoginAccount, type);
}
