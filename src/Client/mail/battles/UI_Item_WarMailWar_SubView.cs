/*
 * Fills the entry of one battle with its time, its place and the two sides; the opponent is drawn
 * as a monster in a PvE battle and as an enemy, possibly an unknown one, in any other.
 */
namespace Client;

/// <summary>One battle: when and where it was fought, and both sides.</summary>
public partial class UI_Item_WarMailWar_SubView
{
    private const int NotOpenText = 100045;

    public void Refresh(BattleMailInfo report, BattleReportContent battle)
    {
        m_lbl_date_LanguageText.text = UIHelper.GetAstTimeFormat(battle.StartTime);
        m_lbl_position.SetPlace(battle.Position);
        m_UI_Item_MailWarPersonInfo_self.ShowOwnSide(battle);
        if (battle.BattleTypeIsPVE)
            m_UI_Item_MailWarPersonInfo_left.ShowMonster(battle);
        else
            m_UI_Item_MailWarPersonInfo_left.ShowEnemy(battle, isUnknown: report.IsOneRoundFailed(battle));
        Lock(m_UI_btn_buff);
        Lock(m_UI_btn_log);
    }

    /// <summary>
    /// Greys the button but keeps it answering: a tap shows the NotOpenText tip.
    /// </summary>
    private static void Lock(MiniButtonSubView button)
    {
        button.SetGray(true);
        button.m_btn_languageButton_GameButton.OnClick(() => Tip.CreateTip(NotOpenText, Tip.TipStyle.Middle).Show());
    }
}
