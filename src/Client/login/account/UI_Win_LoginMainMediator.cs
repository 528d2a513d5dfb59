namespace Client;

/// <summary>Offers the route of the session that has ended, which is the window's data, and the way to the others.</summary>
public sealed class UI_Win_LoginMainMediator(SceneObject go) : WindowMediator<UI_Win_LoginMainView>(go)
{
    public override void WinFocus() => CoreUtils.uiManager.SetGuideStatus(this, true);

    public override void WinClose() => CoreUtils.uiManager.SetGuideStatus(this, false);

    private TessivLoginType Route => (TessivLoginType)view.data!;

    public override bool onMenuBackCallback() => true;

    protected override void Listen() => On(CmdConstant.LoginAccountFinished, Close);

    protected override void BindUIData()
    {
        view.m_UI_MainLogin.SetText(LoginRoute.NameOf(Route));
        ClientUtils.LoadSprite(view.m_img_logo_PolygonImage, HotfixUtil.getLanguageImage(LoadingMediator.LogoImage));
    }

    protected override void BindUIEvent()
    {
        view.m_UI_MainLogin.OnClick(() => Notify(CmdConstant.LoginAccount, Route));
        view.m_UI_OtherLogin.OnClick(() => UI.s_AccountLoginOther.Show());
    }
}
