/*
 * Takes the head and name from the friendly side of the first battle, so the report needs at least
 * one, and the counts from the curve.
 */
namespace Client;

/// <summary>The own army: how many soldiers it had, and how many are left.</summary>
public partial class UI_Item_MailWarSelf_SubView
{
    private const int TotalText = 570024, RemainingText = 570026;

    public void Refresh(BattleMailInfo report, TroopCurve curve)
    {
        var party = BattleParty.Of(report.BattleReportContents[0].FriendlyEntity);
        m_UI_Model_PlayerHead.LoadPlayerIcon2(party.Picture);
        m_lbl_selfname_LanguageText.text = party.Name;
        // Soldiers who joined later count too: 1000 at the start and 200 joined make 1200.
        m_lbl_armyTotal_LanguageText.Set(TotalText, ClientUtils.FormatComma(curve.GetBeginArmyCount() + report.Joined));
        m_lbl_armyLast_LanguageText.Set(RemainingText, ClientUtils.FormatComma(curve.GetEndArmyCount()));
    }
}
