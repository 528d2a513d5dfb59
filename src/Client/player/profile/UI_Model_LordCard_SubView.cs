/*
 * Fills the card from a PlayerLordInfo, no matter whether it was built locally or sent by the
 * server. The windows that contain the card call Show again for each new record, while BindEvent
 * gives the portrait button its tip, which needs no record.
 */
using Protomsg;

namespace Client;

/// <summary>The card at the top of a profile: portrait, name, civilisation, alliance, power and kills.</summary>
public partial class UI_Model_LordCard_SubView
{
    private const int IdText = 300086, AllianceText = 300030, NoAllianceText = 1928015, NotOpenYetText = 100045;

    private readonly KillTip m_kills = new();

    public void Show(PlayerLordInfo lord)
    {
        m_lbl_roleid_LanguageText.Set(IdText, Proxy<PlayerProxy>().GetEncryptId((long)lord.PlayerId));
        m_lbl_playerName_LanguageText.text = lord.Name;
        m_UI_Model_PlayerHead.LoadPlayerIcon2(lord.Head);
        // An empty name, not a GuildId of 0, selects the text for having no alliance.
        m_lbl_guild_LanguageText.text =
            lord.GuildName == "" ? Text(NoAllianceText) : Text(AllianceText, lord.GuildShortName, lord.GuildName);
        m_lbl_power_LanguageText.text = ClientUtils.FormatComma(lord.Power);
        m_lbl_kill_LanguageText.text = ClientUtils.FormatComma(lord.KillCount);
        m_btn_killHelp_GameButton.OnClick(() => m_kills.Show((long)lord.PlayerId, m_btn_killHelp_GameButton));
        // An id without a row ends the method, leaving the icon and name of the civilisation as
        // they were.
        if (Data.Find<ChooseInfluenceDefine>((int)lord.CampId) is not { } civilisation)
            return;

        ClientUtils.LoadSprite(m_img_civiIcon_PolygonImage, civilisation.civilizationMark);
        m_lbl_civil_LanguageText.Set(civilisation.l_civilizationID);
    }

    protected override void BindEvent() =>
        m_btn_picture_GameButton.OnClick(() => Tip.CreateTip(NotOpenYetText, Tip.TipStyle.Middle).Show());
}
