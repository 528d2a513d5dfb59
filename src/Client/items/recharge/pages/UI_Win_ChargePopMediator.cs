namespace Client;

/// <summary>The first purchase in a pop-up of its own, which has nothing left to offer once that is made.</summary>
public sealed class UI_Win_ChargePopMediator(SceneObject go) : WindowMediator<UI_Win_ChargePopView>(go)
{
    protected override void Listen() => On(CmdConstant.OnServerCallbackChangedRecharge, () =>
    {
        if (Proxy<RechargeProxy>().IsFirstRechargeDone())
            Close();
    });

    protected override void BindUIEvent() => view.m_btn_close_GameButton.OnClick(Close);
}
