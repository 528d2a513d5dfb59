namespace Client;

/// <summary>The alliance has a new leader or officer.</summary>
public partial class UI_Item_MailType5_SubView : IMailBody
{
    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        m_UI_Item_MailTitle.Refresh(kind, mails[0]);
        m_lbl_mes_LanguageText.text = MailTexts.BodyOf(mails[0], kind);
        m_pl_player.SetVisible(mails[0].mailPlayerDatas.Count > 0);
        if (mails[0].mailPlayerDatas is not [var member, ..])
            return;

        m_lbl_name_LanguageText.text = MailBody.Plain(member.Name);
        m_UI_Model_PlayerHead.LoadPlayerIcon2(member.Head);
        m_btn_check.m_btn_languageButton_GameButton.OnClick(() => UI.s_OtherPlayerInfo.Show((long)member.PlayerId));
    }
}
