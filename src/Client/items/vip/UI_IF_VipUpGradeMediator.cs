namespace Client;

/// <summary>Announces a new VIP level, and leads to its page.</summary>
public sealed class UI_IF_VipUpGradeMediator(SceneObject go) : WindowMediator<UI_IF_VipUpGradeView>(go)
{
    private const string Sound = "fx_vip_update";

    public override void WinClose() => Notify(CmdConstant.VipUpGradeViewClose);

    protected override void BindUIData()
    {
        AudioManager.Instance.PlayEvent(Sound);
        if (Proxy<PlayerProxy>().GetCurVipInfo() is not { } level)
            return;

        ClientUtils.LoadSprite(view.m_img_VIP_PolygonImage, level.icon);
        view.m_lbl_vipLevel_LanguageText.text = $"{level.level}";
    }

    protected override void BindUIEvent()
    {
        view.m_btn_close_GameButton.OnClick(Close);
        view.m_UI_Model_StandardButton_Blue.OnClick(GotoVipPage);
    }

    // Forced, because a VIP window that is still playing its closing clip could not be shown again.
    private static void GotoVipPage()
    {
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowLayer, isForceClose: true);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowPopLayer, isForceClose: true);
        UI.s_Vip.Show();
    }
}
