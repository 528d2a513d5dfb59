/*
 * Fills one line from a single TroopDelta: whose soldiers they were, how many, and a title that
 * depends on the kind of change.
 */
using static Protomsg.BRTroopDeltaType;

namespace Client;

/// <summary>Soldiers of one player who came or went.</summary>
public partial class UI_Item_MailWarTips_SubView
{
    public const float Height = 84;

    private const int SoldiersText = 570025;

    public void Refresh(TroopDelta change)
    {
        m_UI_Model_PlayerHead.LoadPlayerIcon2(change.Head);
        m_lbl_playername_LanguageText.text = change.PlayerName;
        m_lbl_troopsnum_LanguageText.Set(SoldiersText, ClientUtils.FormatComma(change.TroopNumDelta));
        // Joining has no case of its own and takes the default, as would any other kind.
        m_lbl_title_LanguageText.Set(change.TroopDeltaType switch
        {
            KBrtroopDeltaTypeLeave => 570028,
            KBrtroopDeltaTypeTrain => 200561,
            KBrtroopDeltaTypeCure => 570115,
            _ => 570027,
        });
    }
}
