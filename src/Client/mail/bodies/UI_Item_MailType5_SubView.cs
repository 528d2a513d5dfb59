/*
 * Shows title and text from the first mail and the first player that it carries; when it carries
 * none, the player panel is hidden and left unfilled.
 */
namespace Client;

/// <summary>The alliance has a new leader or officer.</summary>
public partial class UI_Item_MailType5_SubView : IMailBody
{
    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        m_UI_Item_MailTitle.Refresh(kind, mails[0]);
        m_lbl_mes_LanguageText.text = MailTexts.BodyOf(mails[0], kind);
        var member = mails[0].mailPlayerDatas.FirstOrDefault();
        m_pl_player.SetVisible(member != null);
        if (member != null)
            m_pl_player.Refresh(member.PlayerId, MailBody.Plain(member.Name), member.Head);
    }
}
