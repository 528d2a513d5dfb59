namespace Client;

/// <summary>A rank of a barracks with the player's soldiers of it, and the button that dismisses them.</summary>
public partial class UI_Item_ArmyInBuildingDesc_SubView
{
    public void Show(TroopDefine kind, long count, bool isLocked)
    {
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, SoldierProxy.GetArmyHeadIcon(kind));
        m_lbl_count_LanguageText.text = ClientUtils.FormatComma(count);
        m_btn_des_GameButton.SetVisible(count > 0);
        m_btn_des_GameButton.OnClick(() => UI.s_trainDissolve.Show(new TrainDissolveParam(kind.id, int.CreateSaturating(count))));
        if (isLocked)
            m_img_icon_MakeChildrenGray.Gray();
        else
            m_img_icon_MakeChildrenGray.Normal();
    }
}
