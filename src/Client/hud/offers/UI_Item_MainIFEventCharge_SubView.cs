namespace Client;

/// <summary>The button of the mall, with the picture of its first page.</summary>
public partial class UI_Item_MainIFEventCharge_SubView
{
    public void Refresh()
    {
        var mall = Proxy<RechargeProxy>();
        var count = mall.GetTotalReddot();
        m_img_redpoint_PolygonImage.SetVisible(count > 0);
        m_lbl_redpoint_LanguageText.text = $"{count}";
        if (mall.GetRechargeListItemCfgIds() is [var first, ..])
            ClientUtils.LoadSprite(m_btn_eventIcon_PolygonImage, first.icon);
    }

    protected override void BindEvent() => m_btn_eventIcon_GameButton.OnClick(() => UI.s_Charge.Show());
}
