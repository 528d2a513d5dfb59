using static Client.ArmyStatus;

namespace Client;

/// <summary>A march among those that can be chosen for a target.</summary>
public partial class UI_Item_ArmyQueueHeadView
{
    public const float Height = 112;

    public void Show(HeroProxy.Hero? captain, long status, long soldiers, bool isGray)
    {
        var isFighting = TroopHelp.IsHaveAnyState(status, BATTLEING | FOLLOWUP | MOVE | RALLY_BATTLE);
        var icon = status == 0 || isFighting ? "" : TroopHelp.GetIcon(status);
        m_UI_Model_CaptainHead.SetHero(captain, captain?.level ?? 0);
        m_img_fight_Animator.SetVisible(isFighting);
        m_img_state_PolygonImage.SetVisible(icon != "");
        ClientUtils.LoadSprite(m_img_state_PolygonImage, icon);
        m_lbl_count_LanguageText.text = ClientUtils.FormatComma(soldiers);

        m_btn_Info_GameButton.Interactable = !isGray && soldiers > 0;
        if (m_btn_Info_GameButton.Interactable)
            m_UI_Model_CaptainHead.m_UI_Model_CaptainHead_MakeChildrenGray.Normal();
        else
            m_UI_Model_CaptainHead.m_UI_Model_CaptainHead_MakeChildrenGray.Gray();
    }

    /// <param name="isChosen">Whether it is to go.</param>
    /// <param name="isOneOfMany">Gives it a check box, and while it is chosen its own time.</param>
    /// <param name="seconds">To the target.</param>
    public void ShowChoice(bool isChosen, bool isOneOfMany, int seconds)
    {
        m_img_select_PolygonImage.SetVisible(isChosen);
        m_ck_Hero_Choose.SetVisible(isOneOfMany);
        m_img_choose_PolygonImage.SetVisible(isChosen);
        m_img_Time_Bg_PolygonImage.SetVisible(isOneOfMany && isChosen);
        m_lbl_Time_LanguageText.text = ClientUtils.FormatCountDown(seconds);
    }
}
