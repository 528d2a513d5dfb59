/*
 * Fills one row with the enemy's portrait, name and remaining soldiers, and greys the portrait
 * once the enemy is beaten.
 */
namespace Client;

/// <summary>An enemy in the list of a battle.</summary>
public partial class UI_Item_ExpeditionFightWarQueue_SubView
{
    public void Show(ArmyData army, Action clicked)
    {
        // Without a hero row there is no name to show, so the row keeps its former content and
        // click handlers.
        if (Data.Find<HeroDefine>(army.heroId) is not { } hero)
            return;

        m_UI_Model_CaptainHead.SetHero(army.heroId);
        // Both branches are needed: a row that is filled again for another enemy must lose its
        // grey.
        if (TroopHelp.IsHaveState(army.armyStatus, ArmyStatus.FAILED_MARCH))
            m_UI_Model_CaptainHead.m_UI_Model_CaptainHead_MakeChildrenGray.Gray();
        else
            m_UI_Model_CaptainHead.m_UI_Model_CaptainHead_MakeChildrenGray.Normal();
        m_lbl_name_LanguageText.Set(hero.l_nameID);
        m_lbl_num_LanguageText.text = ClientUtils.FormatComma(army.troopNums);
        m_btn_ck_GameButton.OnClick(clicked);
        m_img_bg_GameButton.OnClick(clicked);
    }
}
